#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The area to the left of the den, with the vorl's three quests and the pages of secrets. It only shows them.
class QuestBoard : public DenRoom {
public:
    FIELD(int, secretpage, 0);

    void loadquests();
    void hidequests();
    void loadquestdetail();
    void cancelquestdetail();
    void openSecrets();
    void nextsecret(int ke);
    void closesecret();

private:
    void loadsecret();
    void drawSecret(Object& row, int secret) const;
    void enableButtons(bool enabled);
    int pages() const;

    NEEDED_PART(btnquesttoidle);
    NEEDED_PART(btnquest);
    NEEDED_PART(btnsecret);
    NEEDED_PART(mcuiquests);
    PARTS(mcquestslist);
    NEEDED_PART(mcuisecret);
    PARTS(mcsecretobj);
    NEEDED_PART(btnnextsecret);
    NEEDED_PART(btnprevsecret);
    NEEDED_PART(txtsecretpage);
    List<std::string> secretdesc;
};

}  // namespace den
