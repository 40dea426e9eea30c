#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The lab below the den, where mutation points buy the vorl's eleven mutations.
// Purchases count at once; they are saved when the player leaves the lab or the game.
class MutationLab : public DenRoom {
public:
    int mutationselected = 0;

    void begin();
    void loadmutation();
    void hidemutationbtn();
    void hidemutationui();
    void loadmutationpts();
    void openFromButton(int ke);
    void upgradethismutation();
    void cancelmutations();
    void enableButtons(bool enabled);

    void lumvikgoupgrade();                        // for every purchase in the den
    void createmutationprize(int prize, Vec3 at);  // does not save

private:
    void loadthismutationbtn(int ke);
    void loadthismutation(int ke);
    void showWhatCanBeBought();

    PARTS(btnmutationlist);
    NEEDED_PART(mcmutationinfo);
    NEEDED_PART(txtmutationpts);
    NEEDED_PART(mcmutationdesc);
    NEEDED_PART(mcmutationdescthumb);
    NEEDED_PART(txtmutationdescname);
    NEEDED_PART(txtmutationdesccost);
    NEEDED_PART(txtmutationdescdesc);
    NEEDED_PART(btnmutationupgrade);
    NEEDED_PART(btnmutationcancel);
    NEEDED_PART(fxlvlupmutation);
    List<std::string> mutationname;
    Routine mutationwait;
};

}  // namespace den
