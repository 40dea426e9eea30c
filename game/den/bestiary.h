#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The lab's cards of all armaments; those that no vorl has found yet are blank.
class Bestiary : public DenRoom {
public:
    FIELD(int, bestiarypage, 0);

    void preloadbestiary();
    void nextbestiary(int ke);

private:
    void loadbestiary();
    int pages() const;

    PARTS(mcbestiarypanel);
    NEEDED_PART(txtbestiarypage);
    NEEDED_PART(btnbestiarynext);
    NEEDED_PART(btnbestiaryprev);
};

}  // namespace den
