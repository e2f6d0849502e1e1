/*
 * Works the developer tools as a person would, by keys, taps and typing, and reads the outcome
 * from the words on the screen and from the fields of PurseCheats. The fixture installs the
 * developer build, loads a host scene with the tools and adds PurseCheats to their object, which
 * puts a "Purse" page into the panel. Tests of that page begin with openPurse(). The others open
 * the panel or the overlays directly.
 */
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/debug/DebugPanel.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/debug/LogConsole.h"
#include "engine/graphics/Text.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

// The numbers have a gap, so the place of an option in the picker differs from its value: Gem is
// third but has the value 7.
ENUM(Coin, int32_t, None = 0, Gold = 1, Gem = 7)

struct PurseCheats : DebugGroup {
    Coin coin = Coin::None;
    int32_t amount = 5, day = 1;
    std::string note = "10ba";
    bool twice = false;
    std::string granted;

    void describePage(DebugPage& page) override {
        page.title = "Purse";
        // With EveryFrame the control follows the variable while the page is open. An input
        // without it reads the variable only when the page opens.
        page.input("Money Type", coin, DebugPage::EveryFrame);
        page.input("Amount", amount, DebugPage::EveryFrame);
        page.input("Day", day);
        page.input("Note", note);
        page.input("Twice", twice);
        // The amount is read when the command runs, not when the page is described.
        page.command("AddMoney", [this] { granted = std::to_string(amount); });
        page.command("AddLater", [this] { return addLater(); });
        page.command("Fail", [] { throw std::runtime_error("no such coin"); });
    }
    Task<> addLater() {
        co_await delay(1);
        granted = "later";
    }
};

struct DebugTools : EngineTest {
    // Optional, so that a test can take the developer build away again and stand where a player
    // does.
    std::optional<Installed<DeveloperBuild>> developer{std::in_place};
    Ref<DeveloperScene> tools;
    Ref<PurseCheats> purse;

    DebugTools() {
        engine.define("host", R"(<template><DeveloperScene address="b__debug-scene"/></template>)");
        tools = engine.load("host")->get<DeveloperScene>();
        purse = tools->object().add<PurseCheats>();
        step();
    }
    void press(Key key) {
        input().keyDown(key);
        run(0.1f);
    }
    void type(const std::string& text) {
        input().type(text);
        step();
    }
    static std::string wordsOf(const std::string& control) { return find(control)->findBelow<Text>()->text(); }
    // An input's text field lies below the control that bears its label, hence the path.
    static std::string field(const std::string& label) { return find(label + "/field")->get<InputField>()->text(); }
    void openPurse() {
        press(Key::F1);
        tap("Purse");
    }
};

TEST_F(DebugTools, PlayersCannotOpenThem) {
    // Without the developer build neither the key nor a direct toggle() makes a panel. Loading the
    // scene by its address does bring one, but the button leaves it hidden.
    developer.reset();
    press(Key::F1);
    tools->toggle();
    EXPECT_FALSE(scene().find<DebugPanel>(true));
    engine.load("b__debug-scene");
    tap("cheat");
    EXPECT_FALSE(scene().find<DebugPanel>()->isShown());
}

TEST_F(DebugTools, ThePanelOpensByKeyButtonAndGesture) {
    press(Key::F1);
    const Ref<DebugPanel> panel = scene().find<DebugPanel>();
    ASSERT_TRUE(panel && panel->isShown());
    savePicture("debug-index");
    press(Key::F1);
    EXPECT_FALSE(panel->isShown());
    tap("cheat");
    EXPECT_TRUE(panel->isShown());
    tap("panel/close");
    // One second in the corner is too short and the middle of the screen is the wrong place. Only
    // the long hold in the corner opens the panel.
    hold("60 60", 1);
    hold("540 900", 3);
    EXPECT_FALSE(panel->isShown());
    hold("60 60", 5);
    EXPECT_TRUE(panel->isShown());
    tools->toggle();
    step();
    // Switching the tools off destroys the panel rather than hiding it, so the reference has
    // become empty.
    EXPECT_FALSE(panel);
}

TEST_F(DebugTools, InputsReachTheGroupAndFollowIt) {
    openPurse();
    tap("Money Type/picker");
    savePicture("debug-picker");
    // Options count from 1, so this is Gem.
    tap("option#3");
    tap("Twice/tick");
    tap("Note/field");
    // Typing adds to what is there: "10ba" becomes "10baz", and the 0 further down turns 5 into
    // 50.
    type("z");
    tap("Day/field");
    type("x");
    tap("Amount/field");
    type("0");
    EXPECT_EQ(std::tuple(purse->coin, purse->twice, purse->note, purse->day, purse->amount),
              std::tuple(Coin::Gem, true, "10baz", 1, 50));
    EXPECT_EQ(field("Day"), "1") << "what is no number doesn't stay";
    press(Key::Enter);
    savePicture("debug-page");

    // Changed behind the panel's back: Amount and the picker follow, Day goes on showing 1. That
    // stale 1 must not be written back over the 9.
    purse->amount = purse->day = 9;
    purse->coin = Coin::Gold;
    run(0.1f);
    EXPECT_EQ(field("Amount"), "9");
    EXPECT_EQ(wordsOf("picker"), "Gold");
    EXPECT_EQ(field("Day"), "1") << "read only when the page opens";
    EXPECT_EQ(purse->day, 9);

    scene().tellFocus(true);
    EXPECT_FALSE(find("Day/field")->get<InputField>()->isTypedInto()) << "the window's focus is not the field's";
}

TEST_F(DebugTools, APickerAtTheLowerEdgeUnfoldsUpwardsWithItsChoiceInView) {
    engine.define("low", R"(<template><Rect/><Canvas/><RayReceiver/>
                              <dropdown name="picker" width="400" anchor="bottom"/></template>)");
    const Ref<Dropdown> picker = engine.load("low")->findBelow<Dropdown>();
    picker->addOptions(std::vector<std::string>(60, "choice"));
    // The choice sits at the far end of a long list, which only helps if the list opens scrolled
    // to it.
    picker->select(59);
    tap("picker");
    // Number 59 counted from 1 is index 58, the neighbour of the choice. It can be tapped only if
    // it is on the screen.
    tap("option#59");
    EXPECT_EQ(picker->selected(), 58);
}

TEST_F(DebugTools, CommandsRunAndTheirFailuresAreLogged) {
    openPurse();
    // The failure has to be announced before the tap that causes it.
    expectTrouble("no such coin");
    tap("Fail");
    tap("AddLater");
    // AddLater is still waiting out its second, so "5" shows that a running command doesn't hold
    // up the next one.
    tap("AddMoney");
    EXPECT_EQ(purse->granted, "5");
    run(1);
    EXPECT_EQ(purse->granted, "later");
    purse->object().remove(*purse);
    step();
    EXPECT_EQ(wordsOf("panel/title"), "Debug") << "the page goes with its group";
}

TEST_F(DebugTools, TheConsoleHearsTheLogAndTheOverlaysSwitch) {
    tools->toggle();
    log::info("the stage is built");
    for (int i = 0; i < 2; ++i) {
        expectTrouble("no way");
        // The same words twice, so that the console can fold them into one entry marked "(2
        // times)".
        log::error("a guest finds no way from the door of the third house to the counter of the burger stall");
    }
    run(1);
    // A frame of a sixtieth of a second lasts 16.7 ms, shown rounded as 17.
    EXPECT_TRUE(wordsOf("monitor").starts_with("60 fps, longest 17 ms"));
    savePicture("debug-overlays");
    // One tap takes all overlays away, the next brings them back.
    tap("overlays");
    EXPECT_FALSE(find("popup") || find("monitor"));
    tap("overlays");
    tap("popup");
    EXPECT_NE(wordsOf("console/words").find("burger stall (2 times)"), std::string::npos);
    savePicture("debug-log");
    tap("clear");
    EXPECT_EQ(wordsOf("console/words"), "");
}

}  // namespace
