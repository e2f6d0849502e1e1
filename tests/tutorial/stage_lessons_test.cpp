/*
 * Plays the game's own lessons, from the greeting to the fourth stage, as a player meets them. A
 * test brings the stage to the point where a lesson is due, by stall level, gold or stage number.
 * It then hears the talk and follows the hand, or acts on its own, and looks at what was recorded
 * and whether the screen is free again. Lessons recorded beforehand clear the way for a later one.
 */
#include "app/world/InputManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/app/Finger.h"
#include "engine/camera/Camera.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "shop/ui/ShopWindowData.h"
#include "tutorial/LessonTest.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

struct StageLessons : LessonTest {
    static GameplayManager& game() { return Get<GameplayManager>(); }
    static MainStageTarget& target() { return *game().StageContainer()->MainStageTarget(); }
    static bool isTargetSeen() { return bool(find("_mainStageTarget/body")); }

    // The greeting has to be heard first. Then the stall is raised to level 2 and the gold set to
    // exactly the price of the first upgrade, which makes its lesson due.
    void reachTheFirstUpgrade() {
        hearTalk();
        raiseStall(1, 2);
        setOwned(MoneyType::Gold, game().UpgradeConfigItems()[0].goldRequiredBigInt);
    }
    void sellUntil(const std::function<bool()>& condition) {
        // At most 900 steps of 0.1, which is 90 seconds of play, with the crates clicked as they
        // come. The condition is asked once more at the end, so it must still hold then.
        for (int frame = 0; frame < 900 && !condition(); ++frame) {
            for (const auto& box : engine::scene().findAll<NewBox>()) box->Click();
            step(0.1f);
        }
        EXPECT_TRUE(condition());
    }
};

TEST_F(StageLessons, TheGreetingIsTypedAndShownOnce) {
    runUntil([] { return text("_first/_talkText").starts_with("The zombies"); });
    // While a line is being typed its unseen rest stands behind the typed part inside a colour
    // tag, so the text ends in that tag and not in the words.
    EXPECT_FALSE(text("_first/_talkText").ends_with("ours!"));
    tap("_nextConversationButton");
    run(0.5f);
    EXPECT_TRUE(text("_first/_talkText").ends_with("ours!"));
    EXPECT_FALSE(find("_second/_bubble"));
    savePicture("lesson-greeting-1");
    tap("_nextConversationButton");
    runUntil([] { return bool(find("_second/_goOnSign")); });
    fit.savePictures("lesson-greeting-2");

    // The talk was cut off before its end, so it comes again; once heard, it stays away after the
    // next restart.
    killAndRestart();
    hearTalk();
    expectFreeScreen();
    restart();
    run(1);
    expectFreeScreen();
}

TEST_F(StageLessons, TheFirstStageTeachesUpgradesMapAndBoostAndEndsWithAFilm) {
    fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
    reachTheFirstUpgrade();
    runUntil([] { return !Pupil::PointedAt().empty(); });
    tap("1000 70");  // the menu
    run(0.5f);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    followHand("_upgradesBtn", "lesson-upgrade-1");
    settle();
    // Neither the back key nor a tap beside the window gets the player out of the lesson: the hand
    // must still lead to the purchase.
    pressBack();
    tap("540 60");  // beside the window
    followHand("_upgradeBtn", "lesson-upgrade-2");
    EXPECT_EQ(player().PlayerWorldOperation->GetUpgrades().size(), 1);
    EXPECT_TRUE(knows(TutorialId::UNLOCK_UPGRADE));
    EXPECT_FALSE(knows(TutorialId::INTRODUCE_NEXT_MAP));

    raiseStall(1, 15);
    hearTalk("lesson-map-1");
    followHand("_visual", "lesson-map-2");
    hearTalk("lesson-map-3");
    run(0.5f);
    savePicture("lesson-map-4");
    runUntil([] { return knows(TutorialId::INTRODUCE_NEXT_MAP); }, 2);

    // Level 20 makes the boost lesson due, but it holds back while a window is open and starts
    // after the back press.
    raiseStall(1, 20);
    run(1);
    EXPECT_FALSE(Pupil::IsBlocked()) << "the list is still open";
    pressBack();
    hearTalk("lesson-boost-1");
    followHand("_boostProfitAdsBtn", "lesson-boost-2");
    EXPECT_GT(game().GetBoostMultiplierProfit(), 1);
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_BOOST_ADS));
    expectFreeScreen();

    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, 2, false, true});
    run(2);
    EXPECT_TRUE(find("cut-scenes/film2"));
    // Recorded when the film is over, not when it starts, so the check is made on both sides of
    // the skip.
    EXPECT_FALSE(knows(TutorialId::MAP1_END_MAP_CUTSCENE));
    tap("cut-scenes/_skipButton");
    runUntil([] { return Get<UIManager>().IsOpenedAModal(); }, 20);
    EXPECT_TRUE(knows(TutorialId::MAP1_END_MAP_CUTSCENE));
    EXPECT_FALSE(find("cut-scenes/film2"));
}

TEST_F(StageLessons, WaitForTheFingerThatHoldsUpgrade) {
    hearTalk();
    record({TutorialId::UNLOCK_UPGRADE});
    // 13 lies short of the 15 that brings the map lesson. The hold raises the stall past it, and
    // the look at 0.65 falls just before the finger lifts at 0.7.
    raiseStall(1, 13);
    restart();
    closeWindows();
    setOwned(MoneyType::Gold, 1000000000);
    game().CurrentStalls().at(0)->Click();
    const engine::Task<> holding = engine::finger::hold("_panelContainer/_upgradeButton", 0.7f);
    run(0.65f);
    EXPECT_GT(game().TryGetStallData(1)->Level, 15) << "a lesson is due";
    EXPECT_FALSE(Pupil::IsBlocked());
    finish(holding);
    EXPECT_TRUE(game().CurrentStalls().at(0)->UI()->IsShowing());
    hearTalk();
}

TEST_F(StageLessons, TheFirstUpgradeComesBeforeTheStallAlsoForWhoKeepsHoldingIt) {
    hearTalk();
    raiseStall(1, 2);
    game().CurrentStalls().at(0)->Click();
    const engine::Task<> holding = engine::finger::hold("_panelContainer/_upgradeButton", 3);
    run(0.5f);
    // The gold arrives half a second into a hold of 3, so the finger is still down when the lesson
    // must take over.
    setOwned(MoneyType::Gold, game().UpgradeConfigItems()[0].goldRequiredBigInt);
    run(0.5f);
    EXPECT_EQ(Pupil::PointedAt(), "_upgradesBtn") << "the stall's button no longer answers";
    finish(holding);
    followHand("_upgradesBtn");
    followHand("_upgradeBtn");
    EXPECT_TRUE(knows(TutorialId::UNLOCK_UPGRADE));
}

TEST_F(StageLessons, TheFirstUpgradeClosesNoPanelThatIsRead) {
    hearTalk();
    raiseStall(1, 2);
    Get<InputManager>().ForceClick(game().CurrentStalls().at(0));
    run(0.5f);
    setOwned(MoneyType::Gold, game().UpgradeConfigItems()[0].goldRequiredBigInt);
    // The gold is there but the panel was merely opened, not used, so for these 3 seconds nothing
    // may close it.
    run(3);
    EXPECT_TRUE(game().CurrentStalls().at(0)->UI()->IsShowing() && !Pupil::IsBlocked());
    finish(engine::finger::hold("_panelContainer/_upgradeButton", 0.1f));  // it needs the gold for the lesson
    followHand("_upgradesBtn");
}

TEST_F(StageLessons, TheFirstUpgradeComesThoughACrateWasTappedLast) {
    hearTalk();
    const auto stall = game().CurrentStalls().at(0);
    runUntil([&] { return stall->UI()->object().active(); });
    Get<InputManager>().ForceClick(stall);
    run(0.5f);
    press("_panelContainer/_upgradeButton");
    const auto crate = [] { return engine::scene().find<NewBox>(); };
    runUntil([&] { return bool(crate()); });
    tapAt(crate()->object().position());
    EXPECT_FALSE(crate());
    setOwned(MoneyType::Gold, game().UpgradeConfigItems()[0].goldRequiredBigInt);
    followHand("_upgradesBtn");
}

TEST_F(StageLessons, WhoBoostsByHimselfIsNotSentIntoAnAd) {
    hearTalk();
    record({TutorialId::UNLOCK_UPGRADE, TutorialId::INTRODUCE_NEXT_MAP});
    // One level short of the 20 at which the boost lesson falls due; the tap on the upgrade button
    // is meant to close the gap.
    raiseStall(1, 19);
    restart();
    setOwned(MoneyType::Gold, 1000000000);
    Get<InputManager>().ForceClick(game().CurrentStalls().at(0));
    run(0.5f);
    finish(engine::finger::tap("_panelContainer/_upgradeButton"));
    tap("_boostProfitAdsBtn");
    run(2);
    expectFreeScreen();
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_BOOST_ADS));
}

TEST_F(StageLessons, AControlThatGoesOrAReloadFreesTheScreen) {
    reachTheFirstUpgrade();
    runUntil([] { return !Pupil::PointedAt().empty(); });
    EXPECT_TRUE(finish(GameReload::Run(nullptr)));
    runUntil([] { return !Pupil::PointedAt().empty(); });

    find("_upgradesBtn")->setActive(false);
    // The lesson gives a vanished control some time to return: still blocked after 2.5 seconds,
    // given up by 3.5. It is then left unrecorded and the next one gets its turn.
    run(2.5f);
    EXPECT_TRUE(Pupil::IsBlocked());
    run(1);
    expectFreeScreen();
    EXPECT_FALSE(knows(TutorialId::UNLOCK_UPGRADE));
    EXPECT_TRUE(runner().IsRunning(int(TutorialId::INTRODUCE_NEXT_MAP)));
}

TEST_F(StageLessons, TheSecondStageTeachesQuestsAndTheShop) {
    goToStage(1, 2);
    EXPECT_TRUE(knows(TutorialId::UNLOCK_UPGRADE));
    hearTalk();
    raiseStall(1, 1);
    sellUntil(Pupil::IsBlocked);
    followHand("_clickGuideButton", "lesson-quest");
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_STAGE_QUEST));

    raiseStall(1, 10);
    closeWindows();
    hearTalk("lesson-shop-1");
    followHand("_entryBtn", "lesson-shop-2");
    const engine::BigInt gold = owned(MoneyType::Gold);
    // The gems are set so that a purchase by the extra tap would show: that tap lands where the
    // free gold is taken, and the count must stay 5.
    setOwned(MoneyType::Gem, 5);
    followHand("_freeButton", "lesson-shop-3");
    tap("280 998");  // the second half of a double tap
    EXPECT_EQ(owned(MoneyType::Gem), 5);
    EXPECT_GT(owned(MoneyType::Gold), gold + 100);
    expectFreeScreen();
    restart();
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_BUY_GOLD));
}

TEST_F(StageLessons, FreeGoldIsGivenOnceAlsoToWhoFindsItAlone) {
    record({TutorialId::INTRODUCE_STAGE_QUEST});
    goToStage(1, 2);
    hearTalk();
    open(ModalIds::SHOP, engine::make<ShopModalData>(ShopOpenType::BuyGold));
    raiseStall(1, 10);
    const engine::BigInt gold = owned(MoneyType::Gold);
    press("280 998");
    EXPECT_GT(owned(MoneyType::Gold), gold + 100);
    pressBack();
    run(1);
    expectFreeScreen();
    restart();
    closeWindows();
    open(ModalIds::SHOP, engine::make<ShopModalData>(ShopOpenType::BuyGold));
    // Once the gold is taken the free button is no longer offered under its key, even after a
    // restart.
    EXPECT_FALSE(runner().TryGetButton("BUY_GOLD_FREE_BUTTON"));
}

TEST_F(StageLessons, TheFourthStageBringsItsTargetAndTeachesTheVault) {
    goToStage(1, 4);
    runUntil(Pupil::IsTalkShown);
    EXPECT_FALSE(isTargetSeen());
    EXPECT_FALSE(find(ScreenIds::HOME));
    // The camera stands at the far end during the talk; a z smaller by more than 2 later shows
    // that it has travelled back.
    const float farEnd = engine::mainCamera()->object().position().z;
    hearTalk("lesson-target-1");
    run(0.7f);
    EXPECT_TRUE(isTargetSeen());
    savePicture("lesson-target-2");
    const engine::vec3 start = target().object().position();
    runUntil([] { return knows(TutorialId::MAP4_FIRST_CONVERSATION); });
    EXPECT_LT(engine::mainCamera()->object().position().z, farEnd - 2);
    EXPECT_NE(target().object().position(), start);
    expectFreeScreen();

    raiseStall(2, 15);
    closeWindows();
    hearTalk("lesson-vault-1");
    followHand("_clickButton", "lesson-vault-2");
    followHand("_freeButton", "lesson-vault-3");
    EXPECT_TRUE(player().PlayerVaultOperation->IsUnlockedVault(1));
    closeWindows();
    sellUntil([] { return bool(game().TryGetTipPointHaveTip({})); });

    restart();
    closeWindows();
    const engine::vec3 again = target().object().position();
    run(1);
    EXPECT_NE(target().object().position(), again) << "it walks without its lesson";
    Get<InputManager>().ForceClick(game().CurrentStalls().at(0));
    // The target falls while a stall's panel is open, then a window follows. The lesson must
    // outwait both and speak when the last is closed.
    target().ForceKill();
    run(5);
    EXPECT_TRUE(game().CurrentStalls().at(0)->UI()->IsShowing()) << "the lesson closes no panel that is read";
    open(ModalIds::SETTINGS);
    run(2);
    EXPECT_TRUE(find(ModalIds::SETTINGS)) << "the lesson waits for who reads";
    closeWindows();
    hearTalk("lesson-target-3");
    EXPECT_FALSE(isTargetSeen());
    followHandTo(TutorialKey::HOME_ARENA_BUTTON);
    EXPECT_LT(engine::mainCamera()->object().position().z, farEnd - 2) << "the stalls lie behind the home buttons";
}

TEST_F(StageLessons, WhoOpensTheVaultAloneIsNotSentThere) {
    goToStage(1, 4);
    hearTalk();
    runUntil([] { return knows(TutorialId::MAP4_FIRST_CONVERSATION); });
    // Opened before level 15 makes the lesson due, so the lesson finds its work done and is
    // recorded without a hand to follow.
    open(ModalIds::VAULT);
    raiseStall(2, 15);
    press("_freeButton");
    closeWindows();
    runUntil([] { return knows(TutorialId::UNLOCK_VAULT); });
    expectFreeScreen();
}

TEST_F(StageLessons, TheFourthStagesTargetFallsThoughAnEarlierLessonWaits) {
    goToStage(1, 4);
    hearTalk();
    runUntil([] { return knows(TutorialId::MAP4_FIRST_CONVERSATION); });
    target().ForceKill();
    runUntil([] { return !isTargetSeen(); }, 4);
    // The vault lesson is still open at this point, yet the target's fall was not held up by it.
    EXPECT_TRUE(runner().IsRunning(int(TutorialId::UNLOCK_VAULT)));
}

TEST_F(StageLessons, WhoHasSettledInIsNotGreeted) {
    goToStage(1, 4);
    // A stall raised on the fourth stage marks the player as settled in. After the restart the
    // talk is dropped and the target is there at once.
    raiseStall(1, 1);
    restart();
    run(0.5f);
    expectFreeScreen();
    EXPECT_TRUE(isTargetSeen());
}

TEST_F(StageLessons, WhatWasEarnedWhileAwayComesAfterTheLesson) {
    hearTalk();
    record({TutorialId::UNLOCK_UPGRADE});
    raiseStall(1, 20);
    record({TutorialId::INTRODUCE_NEXT_MAP});
    restart(engine::TimeSpan::fromHours(1));
    hearTalk();
    // The hour before the restart and the half hour now are shown together as 1.5h, and the window
    // holds back until the lesson is over.
    leaveFor(engine::TimeSpan::fromHours(0.5));
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
    followHand("_boostProfitAdsBtn");
    waitFor(ModalIds::OFFLINE_REWARDS);
    EXPECT_TRUE(text("ui-modal-offline-rewards/_progressSlider/label").starts_with("1.5h/"));
}

TEST_F(StageLessons, UnderReviewNothingWaitsForALesson) {
    restartWithRemote(R"({"game_enable_iap_for_review": true})");
    goToStage(1, 4);
    expectFreeScreen();
    // With this remote setting the stage does not wait for lessons: the target stands there
    // without its talk and falls without a closing one.
    EXPECT_TRUE(isTargetSeen());
    target().ForceKill();
    runUntil([] { return !isTargetSeen(); });
}

}  // namespace
}  // namespace Runtime
