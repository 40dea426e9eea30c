#pragma once

#include "game/den/upgradescript.h"

namespace den {

// Sells the decorations, six a page, at both sides of the idle view. The stickers are listed after them.
class DecorShop : public DenRoom {
public:
    FIELD(int, decorindex, 0);  // the page

    bool isOpen() const { return mcuidecor->activeSelf(); }
    void opentamadecor();
    void nextdecor(int ke);
    void buythisdecor(int cell);
    void closedecor();
    void showPoints();

private:
    void loaddecorpage();
    void drawCell(Object& cell, int entry);
    int pages() const;

    NEEDED_PART(mcuidecor);
    NEEDED_PART(txtdecorpage);
    NEEDED_PART(btnnextdecor);
    NEEDED_PART(btnprevdecor);
    NEEDED_PART(txtuidecormutationpts);
    PARTS(mcleftshelf);
    PARTS(mcrightshelf);
    List<Obj> mcuishoplist;
    List<std::string> vorldecornamelist, vorldecordesclist;
};

}  // namespace den
