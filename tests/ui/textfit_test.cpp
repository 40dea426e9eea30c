// Walks the screens in every language on every shape of display, and reads each label. By pad it also
// tries which buttons the cursor can have.
#include "engine/drawing/fonts.h"
#include "engine/input/pointer.h"
#include "engine/services/gameservices.h"
#include "game/battle/loop/helppages.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/story.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/den/valuetexts.h"
#include "game/state/display.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"
#include "game/ui/cursorscript.h"
#include "tests/support/scratch.h"
#include "tests/support/smallbattle.h"
#include "tests/ui/menus.h"

#include <set>
#include <sstream>

namespace {

using state::splashscript;

constexpr float smallestPixels = 11;  // on the display
constexpr float mostShrunk = 0.6f;    // of the size that the label was given

struct Display {
    int width, height;
    bool chosen;  // in the video options, which shows another part of the world than automatic mode
    bool byPad = false;
};
constexpr Display displays[]{
    {1280, 720, false}, {1920, 1080, true}, {1024, 768, false}, {800, 600, true}, {800, 600, true, true}};

float shareBefore(Label::Align align) {
    return align == Label::Align::start ? 0 : align == Label::Align::centre ? 0.5f : 1;
}

Box coveredBy(const Object& object) {
    const Label& label = object.label();
    const Vec2 size = TextLayout::of(label).extent * 0.01f;
    const Vec2 first{-size.x * shareBefore(label.align), size.y * shareBefore(label.valign)};
    const Vec3 a = object.toWorld({first.x, first.y}), b = object.toWorld({first.x + size.x, first.y - size.y});
    Box box;
    std::tie(box.left, box.right) = std::minmax(a.x, b.x);
    std::tie(box.bottom, box.top) = std::minmax(a.y, b.y);
    return box;
}

// Empty when all is well. Of a label that is hidden or out of sight only the box counts.
std::string flawOf(const Object& object, bool scrolls) {
    const Label& label = object.label();
    const TextLayout& layout = TextLayout::of(label);
    if ((label.box.x > 0 && layout.extent.x > label.box.x) || (label.box.y > 0 && layout.extent.y > label.box.y))
        return "leaves its box";
    if (layout.size < mostShrunk * label.size)
        return "is shrunk from " + numText(label.size) + " to " + numText(ceilwhole(layout.size));
    if (!object.active()) return "";

    const Box view = Camera::view(), box = coveredBy(object);
    if (box.right < view.left || box.left > view.right || box.top < view.bottom || box.bottom > view.top) return "";
    if (!scrolls && (box.left < view.left || box.right > view.right || box.bottom < view.bottom || box.top > view.top))
        return "leaves the view";
    const float pixelsPerUnit = Screen::pictureSize(Screen::displayWidth(), Screen::displayHeight()).y / view.height();
    const float pixels = layout.size / 100 * std::abs(object.worldScale().y) * pixelsPerUnit;
    return pixels < smallestPixels ? "is only " + numText(static_cast<int>(pixels)) + " pixels high" : "";
}

class TextFits : public tests::Menus, public testing::WithParamInterface<std::tuple<int, int>> {
protected:
    void SetUp() override {
        const Display display = displays[std::get<1>(GetParam())];
        Screen::setDisplay(display.width, display.height);
        player.step();
        settings.vorllanguageselected = std::get<0>(GetParam());
        if (display.byPad) player.usePad();
        if (!display.chosen) return;
        settings.vorlresolutionratio = display.width == 800 ? List<int>{4, 3} : List<int>{16, 9};
        settings.vorlresolutionresolution = {display.width, display.height};
        state::Display::adoptChoice();
        splashscript::loadresolution();
    }

    void read(const Object& object, bool scrolls = false) {
        scrolls = scrolls || object.key() == "mcticker" || object.key() == "txtcredits";
        if (object.hasLabel() && object.label().visible && !object.label().text().empty()) {
            const std::string flaw = flawOf(object, scrolls);
            const std::string label = object.key() + " \"" + object.label().text() + "\" ";
            if (!flaw.empty() && reported.insert(label).second) ADD_FAILURE() << label << flaw;
        }
        for (const Object* part : object.inside()) read(*part, scrolls);
    }
    void readAll(float secondsBefore = 0.5f) {
        player.run(secondsBefore);
        for (const Object* root : World::roots()) read(*root);
        if (player.byPad) reachAll();
    }
    // The pad's cursor must take just those buttons that the mouse would.
    void reachAll() {
        ui::cursorscript& cursor = ui::cursorscript::shared();
        if (!cursor.object.active() || !cursor.object.sprite().visible) return;
        List<Obj> buttons;
        for (const Collider* collider : Contacts::colliders())
            if (collider->object.find<ui::btnscript>()) buttons.add(collider->object);
        for (const Obj& button : buttons) {
            const auto centre = [&] { return button->collider().bounds().centre(); };
            const auto there = [&] {
                return button && button->active() && button->collider().enabled() && Camera::view().contains(centre());
            };
            if (!there()) continue;
            const Obj open = Pointer::objectAt(centre());
            if (!tried.emplace(button->birth(), open ? open->birth() : 0).second) continue;
            flickTo(centre());
            if (!there() || Pointer::objectAt(centre()) != open.get()) continue;
            if ((cursor.objbtn == button) != (open == button))
                ADD_FAILURE() << button->name() << " in " << Scenes::current() << ": the mouse has " << open->name()
                              << ", the pad " << (cursor.objbtn ? cursor.objbtn->name() : "nothing");
        }
    }
    // In one frame, by a stick that has no rim.
    void flickTo(Vec2 world) {
        const Vec2 way = (world - ui::cursorscript::shared().object.position().xy()) * (1 / ui::cursorscript::stride());
        for (const Vec2 stick : {way, Vec2{}}) {
            Input::reportAxis("Horizontal", stick.x);
            Input::reportAxis("Vertical", stick.y);
            player.step();
        }
        player.step(5);
    }
    void press(const std::string& button, float seconds = 0.4f, int which = 1) {
        player.click(button, which);
        readAll(seconds);
    }
    void pressEach(const List<std::string>& buttons) {
        for (const std::string& button : buttons) press(button);
    }
    void readWith(Object& label, const List<std::string>& texts) {
        ASSERT_TRUE(label.active()) << label.key();
        for (const std::string& text : texts) {
            label.setText(state::replaceAll(state::replaceAll(text, "[vorlname]", "Zividodur"), "[name1]",
                                            splashscript::texts.storyname[1]));
            read(label);
        }
    }
    void readHelp() {
        ASSERT_TRUE(battle::battle->helppages.shown());
        while (battle::battle->helppages.shown()) {
            player.run(1.2f);  // until the button comes
            readAll();
            press("btntutorialok");
        }
    }

    std::set<std::string> reported;
    std::set<std::pair<uint64_t, uint64_t>> tried;  // a button, and what lay on top of it
};

TEST_P(TextFits, BeforeTheDen) {
    openTitle();
    readAll(1);
    pressEach({"btnmainmenucredits", "btncreditsokay", "btnmainmenuoptions", "btnresetgame", "btnnextactreset",
               "btnnextactreset", "btnnextactreset", "btnreset1"});
    openSelection();
    pressEach({"btnoptionstats", "btnnextdestroystats", "btnnextdestroystats", "btndestroystatscancel",
               "btnoptionselection", "btnselectionexit", "btnselectionexitcancel", "btnselectionclose"});
    for (int act = 0; act < 3; ++act) {
        if (act > 0) press("btnnextact");
        for (int panel = 1; panel <= 3; ++panel) {
            press("btnselectvorl", 0.4f, panel);
            press("btncancelselect");
        }
    }
}

TEST_P(TextFits, OfTheLore) {
    openSelection();
    for (int act = 0; act < 3; ++act) {
        if (act > 0) press("btnnextact");
        for (int panel = 1; panel <= 3; ++panel) {
            press("btnselectvorl", 0.4f, panel);
            pressEach({"btnlore", "btncancellore", "btncancelselect"});  // every page lies in the open stack
        }
    }
}

TEST_P(TextFits, InTheSkinShop) {
    for (int vorl = 0; vorl < battle::Vorl::count; ++vorl) {
        player.play("set vorlused " + numText(vorl) + "\nset vorlskinpurchased[" + numText(vorl) + "][1] 1");
        player.open("customize");
        readAll(1);
        press("btnnextskin", 0.05f);
        press("btnpreviewskin", 0.3f);
        readWith(shown("txtskinname"), splashscript::texts.vorlskinlist[vorl]);
        List<std::string> effects = splashscript::texts.vorlskindesc[vorl];
        for (std::string& effect : effects) effect = state::replacethexwords(effect, 200);
        readWith(shown("txtskineffect"), effects);
    }
    pressEach({"btnawesomeskinads", "btnoptioncustomize", "btnshopwarning"});
}

TEST_P(TextFits, OfVideoAndControls) {
    openOptions();
    pressEach({"btnmainmenuoptionsetting", "btnnexteffectquality", "btnnexteffectquality", "btnmainmenusettingback",
               "btnmainmenucontrollersetting"});
    if (!player.byPad) {
        pressEach({"btnkeyboardedit", "btneditkeyboard7"});
        player.play("key RightControl\nrun 0.1");
        pressEach({"btnmainmenumappingback", "btngamepad"});
    }
    pressEach({"btngamepadedit", "btneditgamepad1"});
}

TEST_P(TextFits, OfTheGameServices) {
    player.play("account shared Ada\nservices slow\nscene \"main menu\"\nuntil object btngooglecloudcancel 3");
    readAll();
    pressEach({"btngooglecloudcancel", "btngooglecloudokay", "btnmainmenuoptions", "btnswitchsaves", "btnsavecloud"});
    readAll(6);
    pressEach({"btngooglecloudokay", "btnmainmenuoptions", "btnswitchsaves"});
    for (const char* sheet : {"showachievements", "showleaderboards"}) {
        shown("btnsavelocal").call(sheet);
        readAll(2);
        if (Object::find("txtwords")) readWith(shown("txtwords"), splashscript::texts.vorlsecretnamelist);
        press("btnsheetback");
    }
}

TEST_P(TextFits, InTheDen) {
    player.play("scene upgrade");
    readAll(1);
    pressEach({"btntutorialupgradeok", "btnoption", "btntoexit", "btnupgradeexitcancel", "btncloseupgradeoption"});
    progress.vorlcityreached[0] = 6;
    press("btnquestoption", 1.5f);
    handover.questcompletedfx[0] = 1;
    press("btnquest", 1);
    pressEach({"btnquestcancel", "btnsecret"});
    pointAt(shown("btnachievementsymbol").position());
    readAll();
    while (player.canClick("btnnextsecret")) press("btnnextsecret", 0.05f);
    press("btnclosesecret");
    press("btnquesttoidle", 1.5f);
    press("btncities", 2);
    for (int city = 1; city <= 7; ++city) pressEach({"btncity" + numText(city), "btncitycancel"});
    shown("MADER").call("showpumpkininfo");
    readAll();
    press("btntutorialpumpkinok");
}

TEST_P(TextFits, OfEachVorlsLabSkyAndHelp) {
    for (int vorl = 0; vorl < battle::Vorl::count; ++vorl) {
        player.open("vorl selection");
        player.play("set vorlused " + numText(vorl) + "\nscene upgrade\nrun 1");
        if (player.canClick("btntutorialupgradeok")) press("btntutorialupgradeok");
        progress.vorlpts[vorl] = 99999;
        const auto eachDetail = [this](const std::string& kind, List<float>& levels, const List<float>& tried,
                                       const char* close) {
            for (const float level : tried)
                for (int ke = 0; ke < levels.size(); ++ke) {
                    levels[ke] = level;
                    press(kind + numText(ke + 1), 0.2f);
                    press(close, 0.02f);
                }
        };
        for (int& level : progress.vorldecorowned[vorl]) level = std::max(level, vorl % 2 - 1);
        press("btntamadecor");
        while (player.canClick("btnnextdecor")) press("btnnextdecor", 0.05f);
        press("btndecorclose");
        press("btnmutations", 2);
        pressEach({"btnvorlstats", "btnvorlstatscancel"});
        eachDetail("btnmutation", progress.vorlmutationlvl[vorl], {-1, 3, 4}, "btnmutationcancel");
        press("btnmutationbackidle", 1);
        press("btnskills", 1.5f);
        eachDetail("btnskillshow", progress.vorlskilllvl[vorl], {-1, 7, 9}, "btnskillclose");
        press("btnskilltoidle", 1);

        tests::openBattle(player, 0, vorl);
        player.run(1);
        battle::battle->helppages.showtutorial();
        readHelp();
    }
}

TEST_P(TextFits, OfEachArmament) {
    player.play("set vorlpts[0] 9\nset vorlarmamentequippedlist[0][0] 0\nscene upgrade\nrun 1");
    std::ranges::fill(progress.vorlarmamentowned, 1);
    progress.vorlarmamentlist[0][0] = 0;
    press("btnmutations", 2);
    pressEach({"btnvorlarmament", "btnunlockpet2", "btnpetclose", "btndetailpetinv1", "btnpetrelease", "btnnorelease"});
    List<std::string> descriptions;
    for (int type = 0; type < progress.vorlarmamentowned.size(); ++type)
        descriptions.add(den::ValueTexts::armament(type, 3) + "\n" + den::ValueTexts::armamentNext(type, 3));
    readWith(shown("txtpetdescdesc"), descriptions);
    readWith(shown("txtpetdescname"), splashscript::texts.armamentname);
    pressEach({"btnpetclose", "btnupgradepet1", "btnpetclose", "btnbeastiary"});
    while (player.canClick("btnbestiarynext")) press("btnbestiarynext", 0.1f);
}

TEST_P(TextFits, InAndAfterABattle) {
    progress.vorllevel[0] = 25;
    progress.vorlskilllvl[0] = {0, 0, 0, 0, 0};
    splashscript::createnewquest(0);
    settings.vorlcontrollermapping[0][1] = "RightControl";
    tests::openBattle(player, 0, 0);
    battle::ingamescript& fight = *battle::battle;
    readAll(3);
    for (int skill = 1; skill <= 5; ++skill) {
        pointAt(shown(("btnskilluse" + numText(skill)).c_str()).position());
        readAll(0.3f);
    }
    Camera::object().part("txtragetitle")->parent()->show();
    readWith(shown("txtragetitle"), splashscript::texts.ragetitlelist);
    for (int kind = 0; kind < 3; ++kind) fight.hud.createpopupui(0, kind);
    readAll(0.8f);
    readWith(shown("txtname"), splashscript::texts.vorlsecretnamelist);

    for (int resource = 242; resource <= 250; ++resource)
        readWith(*shown("btnskilluse1").part("txtresource"), {splashscript::getinterfacetext(resource)});

    press("btnpause");
    readWith(*shown("btnautoattack1on").part("txtattack"), splashscript::readthis("csvattackname"));
    pressEach({"btnexit", "btnexitcancel", "btnexitmainmenu", "btnexitcancel", "btnexitgame", "btnexitcancel",
               "btnnextoptions"});
    List<std::string> quests = splashscript::texts.questdesc;
    for (std::string& quest : quests) quest = state::replacethexwords(quest, 1000);
    readWith(shown("txtquestname"), quests);
    press("btnresume");

    for (int set = 0; set < Content::table("helppages")["basic"].size(); ++set) {
        fight.helppages.showbasictutorial();
        readHelp();
    }

    fight.story.gostory(false);
    readAll(1);
    readWith(*fight.story.txtstoryname, splashscript::texts.storyname);
    for (const Data stage : Content::table("stories"))
        for (const Data scene : stage)
            if (scene["speakers"]) readWith(*fight.story.txtstorytext, splashscript::readthis(scene["text"].text()));
    fight.hud.showvorlbaloontext();
    readAll();
    readWith(*battle::theVorl().txtbaloon, splashscript::readthis("csvstory12"));
    for (const char* key : {"mcbosswarning", "mcbosstitle1"}) Camera::object().part(key)->show();
    readAll(1);
    shown("mcbosstitle1").setState(2);
    readAll();
    for (const char* key : {"mcbosswarning", "mcbosstitle1"}) Camera::object().part(key)->hide();
    for (const auto& [key, states] :
         {std::pair{"mcbosstitle3", List<int>{2, 4, 5}}, {"mcbosstitle4", {2, 4, 5}}, {"mcbosstitle5", {11}}}) {
        Object& card = *Camera::object().part(key);
        card.show();
        readAll(1);
        for (const int state : states) {
            card.setState(state);
            readAll();
        }
        card.hide();
    }
    Object& pushBack = *Camera::object().part("mcbosstitle2");
    pushBack.show();
    readAll(1);
    pushBack.setState(2);
    pushBack.part("btnsmashbig")->show();
    static const Template star{"btnsmashsmall"};
    spawn(star, pushBack.position(), pushBack).setScale(1);
    pushBack.part("btnsmashsmall")->part("txt1")->setText("START");
    for (const int text : {80, 676}) {
        pushBack.part("btnsmashbig")->part("txt1")->setText(splashscript::getinterfacetext(text));
        readAll();
    }
    for (const int verdict : {3, 4}) {
        pushBack.setState(verdict);
        readAll(0.5f);
    }
    pushBack.hide();
    for (const char* key : {"mccompleted", "mcnewstageannouncement"}) Camera::object().part(key)->show();
    readAll(1.5f);
    readWith(shown("txtbtnnewstagename"), splashscript::readthis("csvcityname"));

    player.play("set ptsgained 3000\nset petgoten 1\nset petgotenno 0\nscene result");
    readAll(2);
    for (int city = 1; city <= 6; ++city)
        readWith(shown("txtnews"), splashscript::readthis("csvreportertext" + numText(city)));
    press("btnnextresult", 1);
    player.play("until object txtarmamentname 15");
    readAll(1);
    readWith(shown("txtarmamentname"), splashscript::texts.armamentname);
}

TEST_P(TextFits, InTheLobby) {
    openTitle();
    GameServices::client().reportScore("highscorestage1", 16777217);
    player.play("run 0.1\nscene endless");
    readAll(1);
    for (int city = 1; city < 6; ++city) press("btnnextendless", 0.1f);
    pressEach({"btnoptionendless", "btnendlesstoexit"});
}

TEST_P(TextFits, InEachEnding) {
    player.play("scene ending\nuntil object btnendingdone 40");
    readAll();
    for (const int text : {382, 383, 384, 385, 386, 387, 388, 389})
        readWith(shown("txtending"), {splashscript::getinterfacetext(text)});
    press("btnendingdone");
}

// As the texts' title row names them.
const List<std::string> languages = [] {
    const std::string table = tests::Scratch::read(VORL_SOURCE_DIR "/content/texts/csvvorlname.tsv");
    std::istringstream titles(table.substr(0, table.find('\n')));
    List<std::string> names;
    for (std::string name; std::getline(titles, name, '\t');) names.add(name);
    return names;
}();

std::string caseName(const testing::TestParamInfo<std::tuple<int, int>>& info) {
    return languages[std::get<0>(info.param)] + numText(displays[std::get<1>(info.param)].width);
}

INSTANTIATE_TEST_SUITE_P(, TextFits, testing::Combine(testing::Range(0, languages.size()), testing::Range(0, 4)),
                         caseName);
INSTANTIATE_TEST_SUITE_P(ByPad, TextFits, testing::Values(std::tuple(0, 4)), caseName);

}  // namespace
