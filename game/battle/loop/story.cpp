#include "game/battle/loop/story.h"

#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/stage.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"
#include "game/ui/cursorscript.h"
#include "game/ui/parentscript.h"

namespace battle {
namespace {

using state::replaceAll;
using state::splashscript;
using ui::parentscript;

constexpr int nobody = -1, speakerOfName1 = 1;
constexpr float lingerSeconds = 0.5f, readingSecondsPerLetter = 0.025f;

Data scenes() { return Content::table("stories")[currentStage()]; }

std::string yellow(const std::string& name) { return "<color=yellow>" + name + "</color>"; }

// In the order of the template `speaker`.
constexpr std::array<std::string_view, 3> faces{"usual", "loud", "low"};

int faceNamed(std::string_view name) { return static_cast<int>(std::ranges::find(faces, name) - faces.begin()); }

void portray(Object& portrait, int speaker, int face) {
    portrait.setState(speaker);
    portrait.animator().setParameter("face", face);
}

}  // namespace

void Story::setUp() {
    if (!scenes()) return;
    storynametextread = splashscript::readthis("csvstoryname");
    storytextread = splashscript::readthis(scenes()[0]["text"].text());
}

void Story::goloadnextstoryassets() {
    storytextread = splashscript::readthis(scenes()[++storyindex]["text"].text());
    textindex = 0;
}

void Story::gostory(bool automatic) {
    // While the fight goes on the box is small, and keeps above the street and what flies over it.
    if (!automatic) battle->cinema.gocinematicbardropdown();
    mcstorybg->setScale(automatic ? 0.85f : 1);
    const float boxHeight = 1.5f * mcstorybg->worldScale().y;
    mcstorybg->setY((automatic ? View::top() - boxHeight : View::bottom() + 0.03f) +
                    mcstorybg->posed().y * mcstorybg->worldScale().y);
    const Data scene = scenes()[storyindex];
    showSpeaker(scene["speakers"][textindex].whole(nobody), faceNamed(scene["faces"][textindex].text()));
    btnnextstory->setActive(!automatic);
    btnskipstory->setActive(!automatic);
    if (automatic) ui::setAvailable(*battle->hud.btnpause, false);  // no pause while somebody speaks

    const std::string& line = storytextread[textindex];
    const std::string& vorl = splashscript::texts.vorlname[splashscript::handover.vorlused];
    const std::string& villain = storynametextread[speakerOfName1];
    talktext = replaceAll(replaceAll(line, "[vorlname]", vorl), "[name1]", villain);
    talktextreal = replaceAll(replaceAll(line, "[vorlname]", yellow(vorl)), "[name1]", yellow(villain));
    battle->sounds.channelthisaudio(155);
    txtstorytext->setText("");
    talktimer(automatic);
    mcstorybg->setState(1);
}

void Story::showSpeaker(int speaker, int face) {
    mcstorychar->setActive(speaker != nobody);
    txtstoryname->setActive(speaker != nobody);
    if (speaker == nobody) return;
    txtstoryname->setText(storynametextread[speaker]);
    portray(*mcstorychar, speaker, face);
    if (inTutorial() && storyindex == 0) portray(battle->tutorial.showCellScreen(), speaker, face);
}

void Story::talktimer(bool automatic) {
    const int letters = characterCount(talktext);
    talkwait.stop();
    talkwait = every(0.01f, [this, automatic, letters, typed = 0,
                             linger = lingerSeconds + letters * readingSecondsPerLetter]() mutable {
        if (typed < letters) {
            ++typed;
            txtstorytext->setText(typed < letters ? firstCharacters(talktext, typed) : talktextreal);
        } else if (!automatic) {
            talkwait.stop();
        } else if (runsOut(linger)) {
            nextstory(true);
        }
    });
}

void Story::nextstory(bool automatic) {
    if (++textindex < storytextread.size()) return gostory(automatic);
    close();
    if (automatic) ui::setAvailable(*battle->hud.btnpause, true);
    else ui::cursorscript::shared().backToTheStreet();
    if (inTutorial()) battle->tutorial.sceneEnded(storyindex, automatic);
    else leadToBoss();
}

void Story::skipstory() {
    textindex = storytextread.size() - 1;
    onskipstory = true;
    nextstory(false);
}

void Story::close() {
    talkwait.stop();
    textindex = 0;
    showSpeaker(nobody, 0);
    txtstorytext->setText("");
    mcstorybg->setState(3);
    btnnextstory->hide();
    btnskipstory->hide();
}

void Story::leadToBoss() {
    if (battle->defeat.bossdefeated) BossRow::current().lastWordsHeard(battle->fight.boss());
    else if (onskipstory && !battle->fight.onbossfight) battle->cinema.gobossfight();
    else BossRow::current().spoken(battle->fight.boss());
}

RELAY(parentscript, storystart) { battle->story.gostory(false); }
RELAY(ingamescript, nextstory) { self.story.nextstory(false); }
RELAY(ingamescript, skipstory) { self.story.skipstory(); }

// The tutorial's next scene and the pause button both wait for a closed box.
CONTENT_CHECK(storybox) {
    const Data closing = Check::part(Content::scenes()["ingame"], "mcstorybg")["states"]["3"];
    if (closing["next"].whole(-1) != 0) check.complain(closing, "clip 3 of mcstorybg must end in state 0");
}

CONTENT_CHECK(stories) {
    for (const Data stage : Content::table("stories"))
        for (const Data scene : stage) {
            const Data lines = Content::texts()[scene["text"].text()];
            if (!lines) check.complain(scene, "no text table is called " + scene["text"].text());
            else if (scene["speakers"] && scene["speakers"].size() != lines.size())
                check.complain(scene, scene["text"].text() + " needs one speaker for each line");
            else if (scene["faces"].size() != scene["speakers"].size())
                check.complain(scene, scene["text"].text() + " needs one face for each speaker");
            for (const Data face : scene["faces"])
                if (faceNamed(face.text()) == std::ssize(faces)) check.complain(face, "a face is usual, loud or low");
        }
}

}  // namespace battle
