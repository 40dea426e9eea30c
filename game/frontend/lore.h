#pragma once

#include "engine/engine.h"

namespace frontend {

// Dr. Fizzwick's file on one vorl: a stack of pages that can be turned, zoomed and moved.
// tables/lore.yaml says which pages; they are made anew at each opening.
class Lore : public Room {
public:
    FIELD(bool, onpaper, false);
    FIELD(int, paperindex, 0);  // of the page on top
    bool lorezoomhold = false, loremovehold = false;

    void open(int vorl);
    void hidepaper();
    void nextdoc(int ke);
    void zoompaper();
    void unzoompaper();
    void followKnobs();
    void followWheelOrStick();

private:
    void addPage(Data page, int vorl);
    void showPageButtons();
    void defaultloreslider();
    void adjustloreposition();
    void pan();

    NEEDED_PART(mclore);
    NEEDED_PART(mcpaper);  // the stack
    NEEDED_PART(mcpages);
    NEEDED_PART(btnnextdoc);
    NEEDED_PART(btnprevdoc);
    NEEDED_PART(btnloresliderzoom);
    NEEDED_PART(btnloreslidermove);
    List<Obj> paperlist;
};

}  // namespace frontend
