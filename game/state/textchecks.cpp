// The rules for content/texts. A row too few would shift every later text, and in some tables
// shorten the saved lists; tables/textrows says what each table must hold.
#include <cctype>

#include "game/state/texts.h"

namespace state {
namespace {

// In UTF-8, letters of two bytes begin with 0xc3 or more; 0xc2 begins signs.
bool beginsAccentedLetter(char byte) { return (byte & 0xe0) == 0xc0 && byte != '\xc2'; }

bool letterAt(const std::string& text, size_t at) {
    return at < text.size() && (std::isalpha(static_cast<unsigned char>(text[at])) || beginsAccentedLetter(text[at]));
}

bool letterBefore(const std::string& text, size_t at) {
    return (at >= 1 && letterAt(text, at - 1)) || (at >= 2 && beginsAccentedLetter(text[at - 2]));
}

bool hasXInAWord(const std::string& text) {
    for (size_t at = text.find('X'); at != text.npos; at = text.find('X', at + 1))
        if (letterBefore(text, at) || letterAt(text, at + 1)) return true;
    return false;
}

void checkRow(Check& check, Data row, bool takesValues) {
    if (row.size() != Texts::languages())
        check.complain(
            row, numText(row.size()) + " cells where " + numText(Texts::languages()) + " languages need one each");
    for (const Data cell : row) {
        const std::string text = Texts::cellText(cell.text());
        if (text.empty()) check.complain(row, "an empty cell");
        if (takesValues && hasXInAWord(text))
            check.complain(row, "an X stands for a value and must stand alone: " + cell.text());
    }
}

void checkTable(Check& check, Data rule) {
    const std::string& name = rule["table"].text();
    const Data table = Content::texts()[name];
    if (!table) return check.complain(rule, "there is no texts/" + name + ".tsv");
    if (table.size() != rule["rows"].whole())
        check.complain(table.size() > 0 ? table[table.size() - 1] : table,
                       name + " has " + numText(table.size()) + " rows where " + rule["rows"].text() + " belong");

    const List<std::string> withValues = rule["values"].words();
    for (int row = 0; row < table.size(); ++row)
        checkRow(check, table[row], withValues.contains("all") || withValues.contains(numText(row + 1)));
}

}  // namespace

CONTENT_CHECK(texts) {
    List<std::string> listed;
    for (const Data rule : Content::table("textrows")) {
        listed.add(rule["table"].text());
        checkTable(check, rule);
    }
    for (const auto& [name, table] : Content::texts().entries())
        if (!listed.contains(name)) check.complain(table, name + " is not listed in tables/textrows.tsv");
}

// A text that a vorl lacks would read "NULL" on the screen.
CONTENT_CHECK(vorltexts) {
    for (const Data vorl : Content::table("vorls"))
        for (const char* column : {"resourcetext", "wearytext", "endingtext"})
            if (const int number = vorl[column].whole();
                number < 1 || !Content::texts()["csvinterfacetext"][number - 1])
                check.complain(vorl, std::string("this vorl's ") + column + " is no interface text");
}

}  // namespace state
