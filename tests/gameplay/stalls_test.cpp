/*
 * Plays with the stalls by touch: buying them, holding the upgrade button, opening and closing
 * panels, and opening the crates in which machines arrive. Most tests prepare the stall with
 * processFirstOrder or buyFirst, set the gold, tap by object name and then read the stall's data
 * and its panel. Others look at costumes shown beside the panel, at the lessons that hold back
 * upgrades, at prices and at crates from the pool. Time passes only through calls such as run,
 * runUntil and finish, so their order decides which animation or closing is under way at a check.
 */
#include "StallsTest.h"

#include "app/ui/BaseControl.h"
#include "core/ids/WindowIds.h"
#include "core/messages/QuestMessages.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/characters/CostumeRarityConfig.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "engine/camera/Camera.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/IShouldInitialize.h"
#include "gameplay/stalls/NewBox.h"
#include "tutorial/TutorialManager.h"

using namespace Runtime;
using engine::Ref;

namespace {

TEST_F(StallsTest, AStallIsBoughtOnceSomebodyHasOrdered) {
    // The gold is there from the start, so it is the missing order alone that keeps the plot away.
    setGold(1000);
    EXPECT_FALSE(find("stall1/plot")) << "nothing can be bought before";
    processFirstOrder();
    tap("stall1/plot");
    runUntil([&] { return stall(1)->UI()->IsShowing(); }, 0.1f);
    // The second tap of the pair must buy nothing: the level stops at 1 and only the unlocking
    // price is gone.
    doubleTap("stall1/_upgradeButton");
    EXPECT_EQ(data(1).Level, 1);
    EXPECT_EQ(gold(), 1000 - game().GetStallConfig(1).unlockGoldRequiredBigInt);
    EXPECT_TRUE(data(2).IsUnlocked) << "the next one is offered";
    runUntil([&] { return !stall(1)->UI()->IsShowing(); }, 0.3f);

    EXPECT_FALSE(stall(1)->IsAvalable()) << "its machine is in a crate";
    // The second tap falls where the crate stood and must not reach the stall behind it.
    doubleTap("new-box-new-machine");
    runUntil([&] { return stall(1)->IsAvalable(); }, 0.2f);
    EXPECT_FALSE(stall(1)->UI()->IsShowing()) << "it was behind the crate";
    EXPECT_FALSE(game().IsJustOpened(1, 0));
}

TEST_F(StallsTest, ADoubleTapOpensItsPanelAndBuysNothing) {
    processFirstOrder();
    setGold(1000000);
    const auto tapTwice = [this] {
        // Taps a point on the screen instead of a named object, so that whatever lies on top there
        // receives the touch.
        const engine::vec2 place(engine::mainCamera()->worldToScreen(stall(1)->object().position()));
        for (int taps = 0; taps < 2; ++taps) {
            finish(engine::finger::tap(place));
            run(0.1f);
        }
        run(0.3f);
    };
    tapTwice();
    EXPECT_TRUE(stall(1)->UI()->IsShowing());
    // Level 0 means that the stall is offered but not bought. With a million in gold, a stray
    // purchase would show here.
    EXPECT_EQ(data(1).Level, 0);
    tap("stall1/_upgradeButton");
    EXPECT_EQ(data(1).Level, 1);
    run(1);
    tap("new-box-new-machine");
    run(1);
    // The same again with the machine standing, when a stray tap would raise the level to 2.
    tapTwice();
    EXPECT_TRUE(stall(1)->UI()->IsShowing());
    EXPECT_EQ(data(1).Level, 1);
}

TEST_F(StallsTest, HoldingTheButtonClimbsToTheTop) {
    buyFirst();
    setGold(1000000);
    int freeMachines = 0;
    subscriptions +=
        WorldMessenger::Subscribe<AvailableStallMachinePointMessage>(AvailablePointScope{}, [&] { ++freeMachines; });
    tap("stall1/floor");
    savePicture("stall-panel");
    // The task is kept and not finished yet, so the finger stays down while the test watches the
    // first star arrive.
    const engine::Task<> holding = engine::finger::hold("stall1/_upgradeButton", 2);
    runUntil([&] { return data(1).Star == 1; }, 0.9f);
    run(0.13f);
    savePicture("stall-holding");
    finish(holding);
    EXPECT_EQ(data(1).Star, game().CurrentStarsConfig().back().star);
    EXPECT_FALSE(find("stall1/_upgradeButton")) << "there is no more to buy";
    EXPECT_EQ(player().PlayerResourceOperation->GetResource(MoneyType::Gem), 4) << "two for each star";
    savePicture("stall-top");

    tap("new-box-new-machine");
    runUntil([&] { return freeMachines == 1; }, 0.2f);
    EXPECT_TRUE(stall(1)->Machines()[1]->IsAvailable());
    EXPECT_EQ(stall(1)->Machines()[1]->MachineContainer()->childCount(), 1u) << "one model, however often it was shown";
    // A point on the screen away from the panel, which closes it.
    tap("540 1800");
    runUntil([&] { return !stall(1)->UI()->IsShowing(); }, 0.3f);
    tap("stall1/floor");
    EXPECT_EQ(find("stall1/_panelContainer")->get<engine::CanvasGroup>()->opacity(), 1) << "it had faded";
}

TEST_F(StallsTest, AHeldButtonWaitsForGold) {
    buyFirst();
    tap("stall1/floor");
    const engine::Task<> holding = engine::finger::hold("stall1/_upgradeButton", 2);
    // The gold is taken before time moves on, so the held button finds nothing to pay with.
    setGold(0);
    run(1);
    EXPECT_EQ(data(1).Level, 1);
    // Exactly one upgrade's price. The button must notice it without being pressed anew, and ends
    // at level 2 with 0 gold.
    player().PlayerResourceOperation->SetResource(MoneyType::Gold, data(1).GetGoldUpgrade(), true);
    run(0.2f);
    EXPECT_EQ(data(1).Level, 2);
    finish(holding);
    EXPECT_EQ(gold(), 0);
}

TEST_F(StallsTest, AnOldClosingLeavesANewOpeningAlone) {
    buyFirst();
    const Ref<StallUI> panel = stall(1)->UI();
    panel->Show();
    // Two closings are started 0.06 seconds apart. The first one hides the panel, and the second
    // is still under way when the panel is shown again.
    panel->UnClick(true);
    run(0.06f);
    panel->UnClick(true);
    runUntil([&] { return !panel->IsShowing(); }, 0.1f);
    panel->Show();
    // Long enough for the second closing to run out. Had it touched the new opening, the panel
    // would be hidden or partly faded.
    run(0.3f);
    ASSERT_TRUE(panel->IsShowing());
    EXPECT_EQ(find("stall1/_panelContainer")->get<engine::CanvasGroup>()->opacity(), 1);
}

TEST_F(StallsTest, AnOpenPanelFollowsTheSpeedOfTheCooks) {
    buyFirst();
    tap("stall1/floor");
    const auto seconds = [] { return find("stall1/_timeProduceText")->get<engine::Text>()->text(); };
    const std::string usual = seconds();
    // The faster cooking lasts three seconds, so the text has to change and then return while the
    // panel stays open.
    player().PlayerWorldOperation->SetEnableProductive(3);
    runUntil([&] { return seconds() != usual; }, 2);
    runUntil([&] { return seconds() == usual; }, 5);
}

struct CostumeCell : BaseControl {
    FIELDS_AND_BASE(CostumeCell, BaseControl)
};
COMPONENT(CostumeCell);

TEST_F(StallsTest, WornCostumesStandOnTheFreeSideOfThePanel) {
    engine.define(ControlIds::EQUIPMENT_SHOW_PROFIT,
                  R"(<template height="140"><Rect/><Image sprite="frame-2"/><CostumeCell/></template>)");
    finish(Get<DataConfigManager>().Load<CostumeConfig>());
    finish(Get<DataConfigManager>().Load<CostumeRarityConfig>());
    player().PlayerCostumeOperation->AddEquipment(1001, 1, 1, false);
    player().PlayerCostumeOperation->EquipForTest(1001);
    buyFirst();
    // Opening twice shows that the cells of the first time are not left to pile up beside new
    // ones.
    for (int opening = 0; opening < 2; ++opening) {
        tap("stall1/floor");
        run(0.3f);
        EXPECT_EQ(find("stall1/_rightShowProfitControls")->childCount(), 1u);
        EXPECT_EQ(find("stall1/_leftShowProfitControls")->childCount(), 0u);
        savePicture("stall-costumes");
        tap("540 1800");
        run(0.3f);
    }
}

// Claims that every lesson exists, so a stall is held back until the lesson is marked as
// completed.
struct AllLessons : TutorialManager {
    bool HasTutorial(int) const override { return true; }
    FIELDS(AllLessons)
};
COMPONENT(AllLessons);

struct StallLessonTest : StallsTest {
    StallLessonTest() : StallsTest("AllLessons") {}
};

TEST_F(StallLessonTest, KeepsTheGoldForTheFirstUpgrade) {
    game().AddLevelToStall(1, game().GetStallConfig(1), 1);
    setGold(1000000);
    // Refused in spite of a million in gold, because the upgrade lesson is still open.
    EXPECT_FALSE(stall(1)->UI()->OnUpgrade());
    player().PlayerTrackingOperation->CompleteTutorialId(TutorialId::UNLOCK_UPGRADE, false);
    EXPECT_TRUE(stall(1)->UI()->OnUpgrade());
}

TEST_F(StallLessonTest, TheGuideLeadsToTheSecondMachine) {
    engine.define("corner", R"(<template><machine-guide position="0 0.5 -4"/></template>)");
    // The corner is loaded by the test and not with the stage, so it is initialised by hand.
    engine.load("corner")->findBelow<IShouldInitialize>()->Initialize();
    game().AddLevelToStall(1, game().GetStallConfig(1), 3);
    setGold(1000000);
    EXPECT_FALSE(find("machine-guide/_visualObject"));

    player().PlayerTrackingOperation->CompleteTutorialId(TutorialId::UNLOCK_UPGRADE, false);
    // The test publishes the message itself. After it the guide appears with the progress made so
    // far: level 3 fills 0.3 of the bar.
    WorldMessenger::Publish(TutorialScope{}, CompleteTutorialMessage{TutorialId::UNLOCK_UPGRADE});
    EXPECT_FLOAT_EQ(find("machine-guide/_progressImage")->get<engine::Image>()->fill(), 0.3f);
    // The second round proves that scale and opacity are restored after the closing animation.
    for (int opening = 0; opening < 2; ++opening) {
        tap("machine-guide/_iconObject");
        run(0.3f);
        EXPECT_EQ(find("machine-guide/_uiPanelObject")->localScale().x, 1);
        EXPECT_EQ(find("machine-guide/_uiObject")->get<engine::CanvasGroup>()->opacity(), 1);
        savePicture("machine-guide");
        tap("540 1800");
        runUntil([&] { return !find("machine-guide/_uiObject"); }, 0.3f);
    }
    while (data(1).Level < 9) ASSERT_TRUE(stall(1)->UI()->OnUpgrade());
    EXPECT_TRUE(find("machine-guide/_visualObject"));
    // The step from level 9 to level 10 completes the bar, and the guide goes away.
    stall(1)->UI()->OnUpgrade();
    EXPECT_FALSE(find("machine-guide/_visualObject"));
}

TEST_F(StallsTest, PricesMultiply) {
    buyFirst();
    const StallMachine& machine = *stall(1)->Machines()[0];
    const engine::BigInt plain = machine.GetGoldAfterProcess(false, false, false, false, false, 0);
    EXPECT_EQ(plain, data(1).GetGoldGainIncludeBonusProfit());
    // The four boosts multiply one another, together 6 * 26 * 2 * 16 = 4992 times the plain price.
    EXPECT_EQ(machine.GetGoldAfterProcess(true, true, true, true, false, 0), plain * 6 * 26 * 2 * 16);
    // A bonus of 2 is added to the whole price: 1 + 2 = 3 times.
    EXPECT_EQ(machine.GetGoldAfterProcess(false, false, false, false, true, 2), plain * 3) << "a pet's bonus is added";
}

TEST_F(StallsTest, ACrateOpensForWhoeverPlacedIt) {
    std::string opened;
    const auto place = [&](const std::string& content) {
        const Ref<engine::Object> box = finish(Get<PoolManager>().Rent("new-box"));
        // The content is captured by value, as the string passed to place is gone before the crate
        // opens.
        box->get<NewBox>()->Initialize(NewBoxType::NEW_STAFF, [&opened, content]() -> engine::Task<> {
            co_await engine::delay(0.5f);
            opened += content;
        });
        return box->get<NewBox>();
    };
    const Ref<NewBox> first = place("a");
    first->SetSubClickAction([&] { opened += "!"; });
    first->Click();
    // A second click on a crate that is opening must not run its action again, or an "a" would
    // appear twice.
    first->Click();
    const Ref<NewBox> second = place("b");
    ASSERT_EQ(first, second) << "the pool hands out the same one while the first still opens";
    run(1);
    // The crate was prepared anew during the opening, yet the first action finishes, and "b" waits
    // for its own click.
    EXPECT_EQ(opened, "a!");
    second->Click();
    run(1);
    // There is no second "!": the extra click action does not carry over to the next user of the
    // crate.
    EXPECT_EQ(opened, "a!b");
}

}  // namespace
