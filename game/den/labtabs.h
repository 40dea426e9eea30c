#pragma once

#include "game/den/upgradescript.h"

namespace den {

enum class LabTab { mutation, armament, bestiary };

// The lab's column of buttons, and which of its three pages lies beside it.
class LabTabs : public DenRoom {
public:
    NEEDED_PART(mcmutationparent);
    NEEDED_PART(mcuiarmament);
    NEEDED_PART(mcbestiary);

    void begin();
    void open(LabTab tab);
    void hide();
    void enable(bool enabled);  // off behind a detail

private:
    NEEDED_PART(btnmutationbacktoidle);
    NEEDED_PART(btnvorlmutations);
    NEEDED_PART(btncustomize);
    NEEDED_PART(btnvorlarmament);
    NEEDED_PART(btnvorlstats);
    NEEDED_PART(btnbestiary);
    LabTab mutationarmamenttype = LabTab::mutation;
};

}  // namespace den
