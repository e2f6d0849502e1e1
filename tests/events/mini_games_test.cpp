// The four games of the mini events, played by taps.
#include "MiniEventTest.h"
#include "app/ui/UIManager.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "core/tables/events/SlotMachineEventConfig.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/events/EasterEggWalk.h"
#include "data/operations/events/SlotMachineSpin.h"
#include "engine/controls/Slider.h"
#include "engine/number/Random.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"
#include "events/mini_events/easter_egg/EasterEggGameplaySheet.h"
#include "events/mini_events/slot_machine/SlotMachineGameplaySheet.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "events/mini_events/zombie_hunt/ZombieHuntGameplayModal.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/routes/Route.h"

namespace Runtime {
namespace {

// Shared base for the tests of the boat, dice and slot games, and for ZombieHuntTest below. Many
// tests tap through the real windows, then restart the app at an awkward moment and compare
// owned() with a figure taken before, so that a reward lost or paid twice shows up as a wrong sum.
class MiniGamesTest : public MiniEventTest {
protected:
    static UIManager& windows() { return Get<UIManager>(); }
    // Moves the game on in steps of 0.05 s rather than in one leap, so that timed animations pass
    // through their middle states. The count is rounded up: pass(0.12f) takes three steps, 0.15 s
    // in all.
    void pass(float seconds) {
        for (float time = 0; time < seconds; time += 0.05f) step(0.05f);
    }
    // Finds a component below the object of the topmost modal. CurrentModal() is dereferenced
    // unchecked, so a window must be open, and the wanted one must lie on top.
    template <class Part>
    static engine::Ref<Part> top() {
        return windows().CurrentModal()->object().findBelow<Part>();
    }
    // Builds the name of an element in a serialized list, counted from zero: nth("_slots", 3)
    // gives "_slots[3]".
    static std::string nth(const std::string& name, int index) { return name + "[" + std::to_string(index) + "]"; }
};

// Digs part of the board, restarts, digs the rest and claims it. The sums fit one coin a dig and
// one gem a boat slot: one water slot and four boat slots take 40 coins to 35 and add 4 gems, then
// the 15 boat slots left take 35 to 20 and the gems to 19.
TEST_F(MiniGamesTest, BoatsAreDugClaimedAndLaidAnew) {
    enterGame(EventId::BoatBreaker, 2);
    // A lambda and not a stored reference, so that each use asks the player for the operation held
    // at that time, also after restart().
    const auto board = [] { return player().PlayerBoatBreakerEventOperation; };
    const auto dig = [&](int slot) { tap(nth("_slots", slot)); };
    // A copy of the row, which stays valid for the sums at the end whatever the restarts replace.
    const BoatBreakerEventConfigItem season = board()->Row();
    const engine::BigInt gems = owned(MoneyType::Gem);
    setOwned(season.playMoneyType, 40);
    EXPECT_TRUE(Get<TutorialManager>().TryGetButton("BOAT_BREAKER_SLOT_1"));

    // BoatAt() is negative where no boat lies, so this stops at the first water slot. The loop has
    // no upper bound and relies on the board having water.
    int water = 0;
    while (board()->BoatAt(water) >= 0) ++water;
    dig(water);
    // The same slot again: a dug slot must not cost a second coin, or the 35 below would be 34.
    dig(water);
    // Boats are numbered from 1 here, while the pictures in "_boats" are counted from 0.
    for (const int slot : board()->BoatPositions().at(1)) dig(slot);
    dig(board()->BoatPositions().at(5)[0]);
    pass(0.5f);
    dig(board()->BoatPositions().at(5)[1]);
    pass(0.15f);
    savePicture("boats-digging");
    restart();
    EXPECT_EQ(owned(season.playMoneyType), 35);
    EXPECT_EQ(owned(MoneyType::Gem), gems + 4);

    closeWindows();
    openEvent(EventId::BoatBreaker);
    // Slots dug before the restart are skipped, which also shows that they came back as revealed.
    for (int slot = 0; slot < 64; ++slot)
        if (board()->BoatAt(slot) >= 0 && !board()->IsRevealedSlot(slot)) dig(slot);
    pass(3);
    savePicture("boats-found");
    // Compares the picture with the board in both directions: a slot's centre lies inside the
    // rectangle of _boats[index] exactly when BoatAt() gives index + 1. A boat drawn a cell too
    // far fails twice, at the slot it leaves and at the one it covers.
    for (int index = 0; index < 5; ++index) {
        const auto corners = find(nth("_boats", index))->get<engine::Rect>()->worldCorners();
        // Two opposite corners are sorted by min and max, because in a turned boat corner 0 need
        // not be the lower left one.
        const engine::vec3 low = glm::min(corners[0], corners[2]), high = glm::max(corners[0], corners[2]);
        for (int slot = 0; slot < 64; ++slot) {
            const engine::vec3 at = find(nth("_slots", slot))->position();
            EXPECT_EQ(at.x > low.x && at.x < high.x && at.y > low.y && at.y < high.y,
                      board()->BoatAt(slot) == index + 1);
        }
    }
    tap("_boats[0]");
    pass(0.4f);
    savePicture("boats-cleared");
    EXPECT_EQ(owned(season.milestoneMoneyType), 5);
    press("_claimCompleteBoardRewardButton");
    // Restarting straight after the press checks that the claim is already booked and does not
    // hang on the animation that follows it.
    restart();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 19 + 50);
    EXPECT_EQ(owned(season.playMoneyType), 20 + 5 * season.findingBoatCoinReward);
    // No slot is revealed any more, so the claim has laid a new board.
    EXPECT_EQ(board()->PositionRevealed().size(), 0);
}

// One coin and eight taps on different slots: the first tap spends the coin, the others must
// reveal nothing, and the offer of packs has to open.
TEST_F(MiniGamesTest, AFastHandWithoutCoinsBuysNothing) {
    enterGame(EventId::BoatBreaker);
    setOwned(player().PlayerBoatBreakerEventOperation->PlayGameMoneyType(), 1);
    for (int slot = 24; slot < 32; ++slot) {
        tap(nth("_slots", slot));
        pass(0.5f);
    }
    EXPECT_EQ(player().PlayerBoatBreakerEventOperation->PositionRevealed().size(), 1);
    waitFor("ui-sheet-mini-event-packs");
}

// Plays one roll to its end, then quits during a second one. The first roll shows 6 and leads from
// slot 1 to slot 7.
TEST_F(MiniGamesTest, ARollWalksOnceAndIsPaidThoughThePlayerQuits) {
    enterGame(EventId::EasterEgg);
    const MoneyType coin = EasterEggOperation().Row().playMoneyType;
    const MoneyType point = EasterEggOperation().Row().milestoneMoneyType;
    tap("_rollButton");
    pass(1.4f);
    savePicture("dice-shown");
    EXPECT_EQ(text("_currentDiceValueText"), "6");
    EXPECT_TRUE(isLocked());
    tap("_clickOpenDiceButton");
    pass(0.9f);
    savePicture("dice-hopping");
    runUntil([] { return !isLocked(); });
    EXPECT_EQ(EasterEggOperation().CurrentCharSlotId(), 7);
    EXPECT_EQ(owned(point), 1);

    press("_setButton");
    savePicture("dice-sets");
    press("ui-modal-easter-egg-set-rewards-1/_closeButton");
    press("_chooseDiceButton");
    savePicture("dice-choice");
    press("_selectButton#3");
    EXPECT_EQ(text("_priceRollText"), "2");

    // Slot 24 is the last before the start, so any roll from here passes the start and ends on the
    // slot with the rolled number: 24 + 3 gives slot 3.
    EasterEggOperation().JumpToSlotId(24);
    const engine::BigInt points = owned(point);
    tap("_rollButton");
    waitFor("_currentDiceValueText");
    // This roll's number is not known beforehand, so it is read from the screen, which needs the
    // wait above. The checks after the restart are derived from it.
    const int number = std::stoi(text("_currentDiceValueText"));
    restart();
    EXPECT_EQ(EasterEggOperation().CurrentCharSlotId(), number);
    EXPECT_EQ(owned(coin), 17);
    // Passing the start brings 5 points and the slot landed on 1 more, except slot 4, which holds
    // a hidden reward instead. A roll of 3 therefore adds 6, a roll of 4 adds 5.
    EXPECT_EQ(owned(point), points + 5 + (number == 4 ? 0 : 1));
}

// Checks that the reward the player sees in the middle of the stopped reel is the one that is
// paid.
TEST_F(MiniGamesTest, TheHiddenReelStopsOnWhatItPays) {
    enterGame(EventId::EasterEgg, 2);
    pass(0.1f);
    savePicture("dice-board-2");
    // Three steps from slot 1 lead to slot 4, a hidden slot, without depending on the dice.
    top<EasterEggGameplaySheet>()->JumpWithSpecificNumber(3);
    waitFor("_hiddenActiveRewardGameObject");
    pass(0.4f);
    savePicture("dice-hidden");
    const float middle = find("_hiddenActiveRewardGameObject")->position().x;
    engine::Ref<ResourceItemControl::Data> shown;
    // Picks the cell whose box spans the middle of the reward frame. Between two cells nothing
    // matches, shown stays null and the assertion after the loop ends the test before it is
    // dereferenced.
    for (const auto& cell : find("_hiddenReel")->findAllBelow<ResourceItemControl>()) {
        const CatchBox box = CatchBox::Of(*cell->get<engine::Rect>());
        if (box.low.x < middle && middle < box.high.x) shown = cell->ControlData();
    }
    ASSERT_TRUE(shown);
    ASSERT_EQ(shown->resourceId.ResourceType(), ResourceType::Money) << "chance is the same in every run";
    const engine::BigInt before = owned(shown->resourceId);
    press("_claimHiddenRewardButton");
    EXPECT_FALSE(isLocked());
    restart();
    EXPECT_EQ(owned(shown->resourceId), before + shown->resourceVale);
}

TEST_F(MiniGamesTest, ARollThatAKillCutShortIsPaidOnce) {
    enterGame(EventId::EasterEgg);
    const MoneyType point = EasterEggOperation().Row().milestoneMoneyType;
    EasterEggOperation().JumpToSlotId(22);  // six steps lead past the start to a hidden slot
    tap("_rollButton");
    waitFor("_skipAnimation");
    tap("_skipAnimation");
    // Stops at the moment the points are in while the hidden reward is still owed, the half-paid
    // state this test is about.
    runUntil([&] { return owned(point) > 0; });
    const auto owed = EasterEggOperation().Owed();
    // Reward ids count from 1, the list from 0. With no hidden reward owed, the id would not fit
    // and at() would throw.
    const ResourceData hidden = EasterEggOperation().Row().hiddenRewards.at(owed.hiddenRewardId - 1).reward;
    ASSERT_EQ(hidden.resourceType, ResourceType::Money) << "chance is the same in every run";
    const engine::BigInt before = owned(hidden.ResourceId());
    // Written out by hand before the kill, so that the next run starts from the half-paid turn.
    player().Save(true, false);
    killAndRestart();
    // The first opening may settle what is owed; the second shows that settling cleared the debt.
    // Points must stay at 5, since they were paid before the kill. Slot 4 is 22 + 6 on a ring of
    // 24.
    for (int opening = 0; opening < 2; ++opening) {
        closeWindows();
        openEvent(EventId::EasterEgg);
        EXPECT_EQ(EasterEggOperation().CurrentCharSlotId(), 4);
        EXPECT_EQ(owned(point), 5);
        EXPECT_EQ(owned(hidden.ResourceId()), before + hidden.resourceNumber);
    }
}

// The clock jumps 18 days while the dice are on show. The roll must neither move the figure nor
// give points in the season that runs afterwards.
TEST_F(MiniGamesTest, ATurnBelongsToItsSeasonThoughTheClockLeadsOnWhileItIsShown) {
    enterGame(EventId::EasterEgg);
    tap("_rollButton");
    waitFor("_skipAnimation");
    skipHours(24 * 18);
    pass(7);
    tap("_clickOpenDiceButton");
    runUntil([] { return !windows().IsOpenedAModal(); });
    // Makes sure a season is running, for otherwise the start values checked below would prove
    // little.
    ASSERT_TRUE(EasterEggOperation().IsCanShow());
    EXPECT_EQ(EasterEggOperation().CurrentCharSlotId(), 1);
    EXPECT_EQ(EasterEggOperation().GetCurrentMilestonePoint(), 0);
}

// Kills the app right after the tap, when the spin is saved but not yet shown as won. Two openings
// must bring 5 gems and one piece of set 1 just once.
TEST_F(MiniGamesTest, ASpinThatAKillCutShortIsPaidOnce) {
    enterGame(EventId::SlotMachine);
    const engine::BigInt gems = owned(MoneyType::Gem);
    tap("_rollButton");
    player().Save(true, false);
    killAndRestart();
    for (int opening = 0; opening < 2; ++opening) {
        closeWindows();
        openEvent(EventId::SlotMachine);
        EXPECT_EQ(owned(MoneyType::Gem), gems + 5);
        EXPECT_EQ(SlotMachineOperation().NumberUnlockedOfSet(1), 1);
    }
    // A further spin is run to its end, so that the list of owed dishes is seen to empty in normal
    // play too and not only after a kill.
    engine::run(top<SlotMachineGameplaySheet>()->StartScrollingPresentAsync(true));
    runUntil([] { return !isLocked(); });
    EXPECT_TRUE(SlotMachineOperation().OwedDishes().empty());
}

// Here the window is never opened again: the restart itself has to pay the owed turn once the
// season has ended. The second restart, at a later date, must not pay again, and the pieces of the
// old season must be gone.
TEST_F(MiniGamesTest, ATurnThatAKillCutShortIsPaidThoughItsSeasonIsOver) {
    enterGame(EventId::SlotMachine);
    const engine::BigInt gems = owned(MoneyType::Gem);
    tap("_rollButton");
    player().Save(true, false);
    killAndRestart();
    restart(engine::TimeSpan::fromDays(7));
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5);
    restart(engine::TimeSpan::fromDays(11));
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5);
    EXPECT_EQ(SlotMachineOperation().NumberUnlockedOfSet(1), 0) << "the next season begins anew";

    startEvent(EventId::EasterEgg);
    const ResourceData hidden = EasterEggOperation().Row().hiddenRewards.at(0).reward;
    const engine::BigInt before = owned(hidden.ResourceId());
    // Sets the debt directly instead of rolling, with nothing owed but the first hidden reward.
    EasterEggOperation().SetOwed({0, EasterEggOperation().Row().hiddenRewards.at(0).hiddenRewardId});
    restart(engine::TimeSpan::fromDays(18));
    EXPECT_EQ(owned(hidden.ResourceId()), before + hidden.resourceNumber);
}

// A turn can be settled by the operation or by the open window. Whichever comes second must find
// nothing left: a dice turn settled twice would stand on slot 13 with 2 points, not on slot 7 with
// 1.
TEST_F(MiniGamesTest, ATurnThatItsSeasonsEndHasPaidIsNotPaidByItsWindowToo) {
    enterGame(EventId::SlotMachine);
    const engine::BigInt gems = owned(MoneyType::Gem);
    tap("_rollButton");
    EXPECT_TRUE(SlotMachineOperation().SettleOwedTurn());
    top<SlotMachineGameplaySheet>()->SettleEarly();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5);

    enterGame(EventId::EasterEgg);
    tap("_rollButton");
    EXPECT_TRUE(EasterEggOperation().SettleOwedTurn());
    top<EasterEggGameplaySheet>()->SettleEarly();
    EXPECT_EQ(EasterEggOperation().CurrentCharSlotId(), 7);
    EXPECT_EQ(EasterEggOperation().GetCurrentMilestonePoint(), 1);
}

// Needs no running app, hence TEST and not TEST_F. Each case gives the 3 by 3 window as seen, row
// by row from the top, and the lines expected in the order in which Find() returns them.
TEST(SlotLines, AreFoundInRowsAndDiagonals) {
    const auto lines = [](std::array<std::array<int, 3>, 3> rowsFromTop) {
        std::array<SlotDishes, 3> reels{};
        // A reel is a ring of six dishes: index 0 is the middle row, 1 the row above and 5, one
        // back around the ring, the row below. The zeros at 2 to 4 are out of sight and must not
        // form lines.
        for (int reel = 0; reel < 3; ++reel)
            reels[reel] = {rowsFromTop[1][reel], rowsFromTop[0][reel], 0, 0, 0, rowsFromTop[2][reel]};
        std::string found;
        for (const SlotLine& line : SlotLine::Find(reels))
            found += (line.IsThree() ? "three" : "two") + std::to_string(line.index) + " ";
        return found;
    };
    // The two 1s in the top row are not neighbours, so they make no pair.
    EXPECT_EQ(lines({{{1, 2, 1}, {3, 4, 5}, {5, 6, 2}}}), "");
    EXPECT_EQ(lines({{{1, 1, 1}, {2, 2, 2}, {3, 3, 3}}}), "three0 three2 three3 ");
    // A pair counts at either end of a row: 1 1 and 3 3 on the left, 4 4 on the right. Pairs are
    // numbered apart from threes: two4 is a pair in a row here, while three4 below is a diagonal.
    EXPECT_EQ(lines({{{1, 1, 2}, {2, 4, 4}, {3, 3, 5}}}), "two0 two2 two4 ");
    // The 1s climb from bottom left through the middle to top right, which is line three1; three4
    // in the next case is the other diagonal.
    EXPECT_EQ(lines({{{2, 2, 1}, {3, 1, 4}, {1, 5, 5}}}), "two2 two3 three1 ");
    EXPECT_EQ(lines({{{1, 2, 3}, {4, 1, 5}, {5, 6, 1}}}), "three4 ");
}

// Follows one spin from the tap to the payout, then cuts a second one short by a restart, and last
// tries to spin without coins.
TEST_F(MiniGamesTest, ASpinPaysOnceAtTheTapOrWhenThePlayerQuits) {
    enterGame(EventId::SlotMachine);
    const MoneyType point = SlotMachineOperation().Row().milestoneMoneyType;
    const engine::BigInt gems = owned(MoneyType::Gem);
    tap("_rollButton");
    pass(1.8f);
    savePicture("slots-spinning");
    press("_infoButton");
    // The first back closes the rules, the second meets the game's own window while a spin is
    // under way and must leave it open.
    for (int twice = 0; twice < 2; ++twice) {
        pressBack();
        settle();
        EXPECT_EQ(windows().CurrentModal()->path(), ModalIds::GetSlotMachineEvent(1));
    }
    waitFor("_winPanel");
    pass(0.4f);
    savePicture("slots-won");
    EXPECT_EQ(owned(MoneyType::Gem), gems);
    // Nothing is paid yet while the win is on show; losing the focus pays at once, as the player
    // may not come back. The tap on the claim button afterwards must add nothing.
    top<SlotMachineGameplaySheet>()->onFocus(false);
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5);
    tap("_claimBlackMaskButton");
    pass(1.2f);
    savePicture("slots-star");
    EXPECT_FALSE(isLocked());
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5);
    EXPECT_EQ(owned(point), 5);
    EXPECT_EQ(SlotMachineOperation().NumberUnlockedOfSet(1), 1);

    // A spin whose dishes are known, cut short.
    engine::Random::seed(3);
    // Draws the three reels in advance to learn the payout. Seeding again with the same number
    // makes the game draw the same dishes, as long as it shuffles the three reels in this order
    // and draws nothing before them.
    const SlotMachineSpin expected(
        {SlotMachineSpin::Shuffled(), SlotMachineSpin::Shuffled(), SlotMachineSpin::Shuffled()});
    // With a payout of zero the check after the restart would pass even if nothing were paid.
    ASSERT_GT(expected.payout.resourceNumber, 0);
    engine::Random::seed(3);
    engine::run(top<SlotMachineGameplaySheet>()->StartScrollingPresentAsync(false));
    pass(0.5f);
    restart();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 5 + expected.payout.resourceNumber);
    EXPECT_EQ(owned(SlotMachineOperation().PlayGameMoneyType()), 19);

    closeWindows();
    setOwned(SlotMachineOperation().PlayGameMoneyType(), 0);
    openEvent(EventId::SlotMachine);
    press("_rollButton");
    waitFor("ui-sheet-mini-event-packs");
}

TEST_F(MiniGamesTest, AllSetsPayTogetherAndBeginAnew) {
    enterGame(EventId::SlotMachine, 2);
    press("_infoButton");
    savePicture("slots-rules");
    press("_percentButton");
    savePicture("slots-matches");
    press("_toggles[1]");
    pass(0.4f);
    savePicture("slots-payouts");
    press("ui-modal-slot-machine-matches-rewards-2/_closeButton");
    press("ui-modal-slot-machine-info-2/_closeButton");

    // Six sets with three pieces each: piece 0 goes to set 1, piece 5 to set 6, piece 6 to set 1
    // again.
    for (int piece = 0; piece < 18; ++piece) SlotMachineOperation().LevelUpSet(piece % 6 + 1);
    savePicture("slots-2");
    const engine::BigInt gems = owned(MoneyType::Gem);
    press("_setButton");
    press("_setRewardItemControls[0]/_claimButton");
    savePicture("slots-sets");
    // One set was claimed alone just before. The total after the restart holds that reward once,
    // and with everything claimed the sets begin again from none.
    press("_claimAllSetButton");
    EXPECT_FALSE(windows().FindModal("ui-modal-slot-machine-set-rewards-2"));
    restart();
    EXPECT_EQ(owned(MoneyType::Gem), gems + 20 + 80 + 150 + 200);
    EXPECT_EQ(SlotMachineOperation().NumberSetUnlocked(), 0);
}

// Adds the way to the hunt's map and helpers for visits and timed presses. Each test starts on the
// map with the start reward claimed and 20 gems.
class ZombieHuntTest : public MiniGamesTest {
protected:
    ZombieHuntTest() {
        startEvent(EventId::ZombieHunt);
        // Marked as done before the scene loads, so that the introduction is not still due when
        // the tests begin to tap.
        player().PlayerTrackingOperation->CompleteTutorialId(TutorialId::INTRODUCE_ZOMBIE_HUNT, false);
        engine::run(Route::Follow(Route::Scene(GameSceneType::LootingGame)));
        waitFor("_zombieHuntEventControl/_clickButton");
        press("_zombieHuntEventControl/_clickButton");
        waitUntilLoaded();
        press("_claimStartRewardButton");
        // Set after the start reward is claimed, so that the gem sums do not depend on what that
        // reward holds.
        setOwned(MoneyType::Gem, 20);
    }

    void explore() {
        press("_startExploreButton");
        waitFor(ModalIds::ZOMBIE_HUNT_EVENT_ZONE);
    }
    // Waits until a press would give the wanted result, then stops the game before the tap, so
    // that the moment cannot slip by between the look and the press. ResetAfterTut() has to
    // follow, or the game would stay halted. The gameplay modal must be on top.
    void pressOn(CatchResult result) {
        const auto game = top<ZombieHuntGameplayModal>();
        runUntil([&] { return game->ResultOfPress() == result; });
        game->StopForTut();
        tap("_pauseButton");
        game->ResetAfterTut();
    }
};

TEST_F(ZombieHuntTest, AVisitCatchesByTimingAndEndsWithItsTries) {
    savePicture("hunt-map");
    press("_zoneButtons[1]");
    EXPECT_TRUE(lastToast.starts_with("Unlocks at"));
    press("_zoneButtons[0]");
    savePicture("hunt-detail");
    explore();
    EXPECT_EQ(owned(MoneyType::Gem), 12);
    EXPECT_EQ(owned(MoneyType::ZombieHuntTicket), 4);
    savePicture("hunt-zone");

    press("_catchButtons[0]");
    savePicture("hunt-catch-1");
    pressOn(CatchResult::Closer);
    pass(0.9f);
    EXPECT_NEAR(find("_distanceSlider")->get<engine::Slider>()->value(), 1 / 3.f, 0.01f);
    pressOn(CatchResult::Success);
    pass(0.35f);
    savePicture("hunt-catch-2");
    tap("_pauseButton");
    waitFor("_notiContainer");
    pass(0.15f);
    savePicture("hunt-catch-3");
    waitFor(ModalIds::ZOMBIE_HUNT_RESULT_SINGLE);
    savePicture("hunt-caught");
    press("ui-modal-zombie-hunt-result-single/_closeButton");
    EXPECT_EQ(ZombieHunt::Operation().CurrentFoundZombie(), 1);

    // One of three tries is used by the catch above. The first miss leads back to the zone, the
    // second uses the last try and leads to the result. CurrentCatchTime picks the button of the
    // next try.
    for (const char* next : {ModalIds::ZOMBIE_HUNT_EVENT_ZONE, ModalIds::ZOMBIE_HUNT_RESULT}) {
        press(nth("_catchButtons", ZombieHunt::Operation().CurrentCatchTime));
        pressOn(CatchResult::Miss);
        runUntil([] { return !windows().FindModal(ModalIds::ZOMBIE_HUNT_GAMEPLAY); });
        waitFor(next);
    }
    EXPECT_TRUE(find("_caughtSomethingObject"));
    EXPECT_FALSE(windows().FindModal(ModalIds::ZOMBIE_HUNT_EVENT_ZONE));
    pressBack();
    settle();
    EXPECT_EQ(windows().CurrentModal()->path(), ModalIds::ZOMBIE_HUNT_EVENT);

    press("_zoneButtons[0]");
    explore();
    press("_catchButtons[0]");
    pressOn(CatchResult::Success);
    // Quits straight after the successful press, before any result is shown; the catch must count
    // all the same, the second over both visits.
    restart();
    EXPECT_EQ(ZombieHunt::Operation().CurrentFoundZombie(), 2);
}

// A kill must not end a visit, whereas leaving it by the confirm button does, also after a
// restart.
TEST_F(ZombieHuntTest, AVisitThatAKillCutShortGoesOnUntilItIsLeft) {
    press("_zoneButtons[0]");
    explore();
    press("_catchButtons[0]");
    press("ui-modal-zombie-hunt-gameplay-main/_closeButton");
    press("_catchButtons[1]");
    tap("_slowAdsButton");
    pass(11);
    killAndRestart();
    closeWindows();
    const auto openHunt = [&] { finish(Route::Follow(Route::ZombieHuntEventGate())); };
    openHunt();
    waitFor(ModalIds::ZOMBIE_HUNT_EVENT_ZONE);
    // Of three tries, the one closed by hand is used up; the one the kill interrupted is not.
    EXPECT_EQ(text("_remainText"), "Tries left: 2");
    press("ui-modal-zombie-hunt-event-zone/_closeButton");
    press("confirmButton");
    restart();
    closeWindows();
    openHunt();
    waitUntilLoaded();
    pass(0.5f);
    EXPECT_EQ(windows().CurrentModal()->path(), ModalIds::ZOMBIE_HUNT_EVENT);
}

TEST_F(ZombieHuntTest, TheSeasonsEndClosesAZoneThatNobodyEntered) {
    press("_zoneButtons[0]");
    skipHours(24 * 7);
    // The map closing is waited for; the detail window opened from it must be gone by then as
    // well.
    runUntil([] { return !windows().FindModal(ModalIds::ZOMBIE_HUNT_EVENT); });
    EXPECT_FALSE(windows().FindModal(ModalIds::ZOMBIE_HUNT_EVENT_ZONE_DETAIL));
}

TEST_F(ZombieHuntTest, WhoLacksSerumForAnUpgradeIsToldWhereItIs) {
    const std::string upgrade = "_increaseTarget/_upgradeButton";
    setOwned(MoneyType::ZombieSerum, 0);
    press("_upgradeButton");
    press(upgrade);
    waitFor(ModalIds::MONEY_GUIDE);
    pressBack();
    settle();
    // 80 is exactly the price of this upgrade, as the zero left over shows.
    setOwned(MoneyType::ZombieSerum, 80);
    press(upgrade);
    restart();
    EXPECT_EQ(ZombieHunt::Operation().ZombieHuntCurrentIncreaseTargetLevel(), 2);
    EXPECT_EQ(owned(MoneyType::ZombieSerum), 0);
}

TEST_F(ZombieHuntTest, TheNextDayBringsTicketsBehindADot) {
    const std::string button = "_zombieHuntEventControl";
    setOwned(MoneyType::ZombieHuntTicket, 0);
    finish(engine::finger::pressBack());
    settle();
    EXPECT_EQ(dotOn(button), 0);
    skipHours(24);
    pass(1.5f);
    EXPECT_EQ(dotOn(button), 2);
    press(button + "/_clickButton");
    waitUntilLoaded();
    press("_claimDailyRewardButton");
    EXPECT_FALSE(find("_claimDailyRewardButton"));
    // The second day's tickets are offered but not claimed, so the sum at the end is a single
    // day's amount, counted from the zero set at the start.
    skipHours(24);
    pass(1.5f);
    EXPECT_TRUE(find("_claimDailyRewardButton")) << "another day came while the window was open";
    restart();
    EXPECT_EQ(owned(MoneyType::ZombieHuntTicket), ZombieHunt::Operation().DailyFreeCoin());
}

TEST_F(ZombieHuntTest, AreasShrinkAndFadeAndReturnElsewhere) {
    press("_zoneButtons[0]");
    explore();
    press("_catchButtons[0]");
    // Builds an area from its template inside the running catch. It is named after the template so
    // that stripeOf() can find it, and the step lets it be laid out before it is measured.
    const auto show = [&](const std::string& name) {
        const auto area = engine::the<engine::Templates>().get(name)->create();
        area->setParent(&*find("_catchAreaContainer"), false);
        area->setName(name);
        area->get<ZombieHuntCatchArea>()->Setup();
        step(0.05f);
        return area;
    };
    const auto stripeOf = [](const std::string& name) {
        return CatchBox::Of(*find(name + "/_validRect")->get<engine::Rect>());
    };

    show("catch-area-6");
    const CatchBox small = stripeOf("catch-area-6");
    pass(1);
    // Measured early and again a second later, the stripe must have grown by more than half: a
    // width of 10 has to exceed 15.
    EXPECT_GT(stripeOf("catch-area-6").high.x - stripeOf("catch-area-6").low.x, 1.5f * (small.high.x - small.low.x));

    const auto fading = show("catch-area-8")->get<ZombieHuntCatchArea>();
    const CatchBox first = stripeOf("catch-area-8");
    // Judged against its own stripe, an area is bound to be hit while it can be caught, so Miss
    // here means that it has faded out. Half a second later it must be back at another place and
    // catchable again.
    runUntil([&] { return fading->Judge(stripeOf("catch-area-8")) == CatchResult::Miss; });
    pass(0.5f);
    EXPECT_NE(stripeOf("catch-area-8").low.x, first.low.x);
    EXPECT_EQ(fading->Judge(stripeOf("catch-area-8")), CatchResult::Success);
}

// Closes three catches without pressing, which ends the visit empty-handed, then spends serum in
// the camp and checks the next visit.
TEST_F(ZombieHuntTest, ClosedCatchesUseTriesUpAndSerumBuysMore) {
    press("_zoneButtons[0]");
    explore();
    for (int attempt = 0; attempt < 3; ++attempt) {
        press(nth("_catchButtons", attempt));
        if (attempt == 0) {
            setOwned(MoneyType::ZombieHuntSlowTicket, 1);  // delivered late
            press("_slowButtonByResource");
        }
        if (attempt == 2) watchAd("_slowAdsButton");
        // The offer to slow down goes away once it is used, by ticket in the first try and by ad
        // in the third. In the second nothing is used, so it stays.
        EXPECT_EQ(bool(find("_slowButtonContainer")), attempt == 1);
        press("ui-modal-zombie-hunt-gameplay-main/_closeButton");
    }
    EXPECT_EQ(owned(MoneyType::ZombieHuntSlowTicket), 0);
    waitFor(ModalIds::ZOMBIE_HUNT_RESULT);
    EXPECT_TRUE(find("_nothingCaughtObject"));
    press("ui-modal-zombie-hunt-result/_closeButton");

    setOwned(MoneyType::ZombieSerum, 5000);
    press("_upgradeButton");
    press("_increaseTarget/_upgradeButton");
    for (int level = 2; level <= 3; ++level) press("_rarityIncrease/_upgradeButton");
    EXPECT_NE(text("_rarityIncrease/_descriptionText").find("rare 29%"), std::string::npos);
    savePicture("hunt-camp");
    press("_itemControls[0]/_buyButton");
    EXPECT_EQ(owned(MoneyType::ZombieHuntTicket), 5);
    for (int window = 0; window < 2; ++window) {  // what was bought, and the camp
        finish(engine::finger::pressBack());
        settle();
    }

    press("_questButton");
    press("ui-modal-zombie-hunt-quests/_closeButton");
    press("_zoneButtons[0]");
    explore();
    // One more than the three tries before, owing to the single upgrade of _increaseTarget.
    EXPECT_EQ(text("_remainText"), "Tries left: 4");
    press("ui-modal-zombie-hunt-event-zone/_closeButton");
    press("confirmButton");
    EXPECT_EQ(windows().CurrentModal()->path(), ModalIds::ZOMBIE_HUNT_EVENT);
}

}  // namespace
}  // namespace Runtime
