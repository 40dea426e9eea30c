#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The baby vorl in its nest: its needs, the balloon that tells them, and its meals.
class Pet : public DenRoom {
public:
    enum Activity { idle, eating, petted };
    enum Care { fed, cleaned, played };

    NEEDED_PART(mcvorlbaby);
    NEEDED_PART(mcuitama);
    Obj baby;  // its state is its activity

    void begin();
    void loaduitama();
    void gotamabaloon();
    void attend(Activity activity);  // while it eats or is petted it asks for nothing and drops nothing
    void relax();
    void cekvorlfeedcleanplaycompleted(Care done);
    void pay(float prize);

    void goprefeedvorl();
    void tamameatready(Object& meat);
    void cekvorleat();
    void gochompmeat();
    void gochompdecide();

    // Somewhere beside the baby, on the right for a side of 1: falls to the floor, and lies on what lies there.
    void drop(const Template& thing, int side, List<Obj>& lying);
    static void heapUp(const List<Obj>& lying);

private:
    void loadselisihwaktu();
    void offerMeat() const;
    void dropMeat();
    void storeMeatCount() const;
    void serveMeat();

    NEEDED_PART(mcuitamabaloon);
    NEEDED_PART(mcuitamabaloonsymbol);
    NEEDED_PART(btntamafeed);
    NEEDED_PART(txtmeat);
    List<Obj> mcmeatlist;  // the first is the one being eaten
    Obj served;
};

}  // namespace den
