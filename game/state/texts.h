#pragma once

#include "engine/engine.h"

namespace state {

// The texts that every scene needs, in the language of the last readtextasset.
// A scene reads tables of its own with readthis.
struct Texts {
    List<std::string> interfacetext;  // through getinterfacetext
    List<std::string> ragetitlelist, vorlsecretnamelist, questdesc, vorlname, storyname;
    List<std::string> armamentname, armamentdesc, armamentdescplus;
    List<List<std::string>> vorlskinlist, vorlskindesc;  // [vorl][skin]
    float rescaletextsize = 0;                           // the share by which rescalethistext shrinks

    void readtextasset();
    std::string getinterfacetext(int ke) const;  // counted from 1; "NULL" when there is none
    void rescalethistext(Obj texte) const;
    void loadcreditstext(const List<Obj>& txte, Obj btnback, Obj txtback) const;

    static int languages();  // the columns of content/texts

    // As the player's language writes them: 1.5 or 1,5, and 50% or 50 %.
    static std::string decimalMark();
    static std::string level(std::string_view number);
    static std::string percent(int number);
    static std::string seconds(const std::string& number);

    // The selected language's column of content/texts/TABLE.tsv: readthis("csvcityname").
    static List<std::string> readthis(std::string_view table);
    static std::string cellText(std::string_view cell);  // with its line breaks and without its quotes
};

// The text with its first capital X replaced.
std::string replacethexwords(std::string text, std::string_view words);
std::string replacethexwords(std::string text, int number);
std::string replaceAll(std::string text, std::string_view what, std::string_view with);
std::string sizeText(int width, int height);  // "1280x720"

std::string twoDigits(int number);

}  // namespace state
