#include "game/state/texts.h"

#include "game/state/belongings.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

constexpr int mostRepairsInACell = 100;

void replaceFirst(std::string& text, std::string_view what, std::string_view with, int times) {
    for (size_t at = text.find(what); at != text.npos && times-- > 0; at = text.find(what, at))
        text.replace(at, what.size(), with);
}

void placeBackButton(Object& button) {
    button.setPosition(Camera::toWorld({static_cast<float>(Screen::width()), 0}) + Vec3{-0.45f, 0.3f, button.z()});
    button.wear(splashscript::belongings.buttonbigoverrider);
    const Vec3 local = button.localPosition();
    button.setLocalPosition({5.15f, local.y, local.z});
}

std::string cast(const Texts& texts) {
    std::string lines = texts.getinterfacetext(542) + "\n";
    for (const std::string& vorl : texts.vorlname) lines += vorl + "\n";
    for (int speaker = 1; speaker <= 6; ++speaker) lines += texts.storyname[speaker] + "\n";
    return lines + "\n" + texts.getinterfacetext(527) + "\n\n" + texts.getinterfacetext(526) + "\n\n";
}

}  // namespace

void Texts::readtextasset() {
    interfacetext = readthis("csvinterfacetext");
    ragetitlelist = readthis("csvragetitle");
    vorlsecretnamelist = readthis("csvvorlsecretname");
    vorlskinlist.clear();
    vorlskindesc.clear();
    for (int number = 1; number <= Content::table("vorls").size(); ++number) {
        vorlskinlist.add(readthis("csvvorlskin" + numText(number)));
        vorlskindesc.add(readthis("csvvorlskindesc" + numText(number)));
    }
    questdesc = readthis("csvquestdesc");
    vorlname = readthis("csvvorlname");
    armamentname = readthis("csvarmamentname");
    armamentdesc = readthis("csvarmamentdesc");
    armamentdescplus = readthis("csvarmamentdescplus");
    storyname = readthis("csvstoryname");
}

std::string Texts::getinterfacetext(int ke) const {
    return ke >= 1 && ke <= interfacetext.size() ? interfacetext[ke - 1] : "NULL";
}

void Texts::rescalethistext(Obj texte) const {
    int& size = texte->label().size;
    size = ceilwhole(size - rescaletextsize * size);
}

void Texts::loadcreditstext(const List<Obj>& txte, Obj btnback, Obj txtback) const {
    placeBackButton(*btnback);
    txtback->setText(getinterfacetext(37));
    txte[0]->setText(getinterfacetext(478));
    txte[1]->setText(getinterfacetext(479));
    txte[2]->setText(getinterfacetext(480));
    txte[3]->setText(getinterfacetext(477));
    txte[4]->setText(cast(*this));
    txte[5]->setText(getinterfacetext(525));
    txte[6]->setText(getinterfacetext(425));
    if (Scenes::current() == "main menu") txte[6]->label().visible = false;
}

int Texts::languages() { return Content::text("csvinterfacetext")[0].size(); }

std::string Texts::decimalMark() { return splashscript::getinterfacetext(683); }
std::string Texts::level(std::string_view number) {
    return replacethexwords(splashscript::getinterfacetext(234), number);
}
std::string Texts::percent(int number) { return replacethexwords(splashscript::getinterfacetext(682), number); }
std::string Texts::seconds(const std::string& number) { return number + splashscript::getinterfacetext(460); }

List<std::string> Texts::readthis(std::string_view table) {
    List<std::string> entries;
    for (const Data row : Content::text(table))
        if (std::string text = cellText(row[splashscript::settings.vorllanguageselected].text()); !text.empty())
            entries.add(std::move(text));
    return entries;
}

std::string Texts::cellText(std::string_view cell) {
    std::string text(cell);
    std::erase(text, '\r');
    replaceFirst(text, "\\n", "\n", mostRepairsInACell);
    if (text.size() < 2 || text.front() != '"') return text;
    text.erase(0, 1);
    if (text.back() == '"') text.pop_back();
    replaceFirst(text, "\"\"", "\"", mostRepairsInACell);
    return text;
}

std::string replacethexwords(std::string text, std::string_view words) {
    replaceFirst(text, "X", words, 1);
    return text;
}

std::string replacethexwords(std::string text, int number) {
    return replacethexwords(std::move(text), std::to_string(number));
}

std::string replaceAll(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

std::string sizeText(int width, int height) { return numText(width) + "x" + numText(height); }

std::string twoDigits(int number) { return (number >= 0 && number < 10 ? "0" : "") + std::to_string(number); }

}  // namespace state
