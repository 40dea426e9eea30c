#pragma once

#include "engine/engine.h"

namespace ui {
class SecretPopups;
}

namespace den {

class ArmamentDetail;
class ArmamentTab;
class Bestiary;
class Bubbles;
class CityMap;
class Decorations;
class DecorShop;
class DenBirds;
class DenCamera;
class DenPanels;
class DenSetup;
class LabTabs;
class MutationLab;
class Pet;
class Petting;
class Piles;
class QuestBoard;
class SkillSky;
class StatsPanel;

// The den: what is where. Progress lives in the shared state; the rooms show it and change it.
class upgradescript : public Component {
    Rooms rooms;

public:
    upgradescript();

    DenSetup& setup;
    DenCamera& camera;  // the idle view and the glides to the four areas
    DenPanels& panels;  // dim layer, options, warnings, help, leaving
    DenBirds& birds;
    LabTabs& tabs;
    MutationLab& lab;
    ArmamentTab& armaments;
    ArmamentDetail& detail;
    Bestiary& bestiary;
    StatsPanel& stats;
    SkillSky& sky;
    CityMap& map;
    QuestBoard& quests;
    Pet& pet;
    Piles& piles;
    Petting& petting;
    Bubbles& bubbles;
    Decorations& decorations;
    DecorShop& shop;
    ui::SecretPopups& popups;

    void prepsavegame();

private:
    void start() override;
    void quitting() override;
};

// A share of the den, with the way to the others.
class DenRoom : public Room {
protected:
    upgradescript& den() const { return static_cast<upgradescript&>(house); }

    // Shows the buttons one after the other, each drawn by its number.
    Routine reveal(const List<Obj>& buttons, std::function<void(int ke)> draw);
};

void hideAll(const List<Obj>& objects);
void enableColliders(const List<Obj>& buttons, bool enabled);

}  // namespace den
