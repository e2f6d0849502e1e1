/*
 * Checks that a player is paid once for the time away, through restarts, lost focus, sleeping
 * desktops, clocks set back and windows in the way. The fixture replaces the clock by a fixed noon
 * plus `away` plus the running time, so a test passes hours by changing `away`. Most tests start
 * the game, raise a stall so that there is something to earn, leave for a while and collect. The
 * game also notes the player's presence at intervals, and several tests run past such a note on
 * purpose.
 */
#include <set>

#include "app/ui/UIManager.h"
#include "app/ui/WindowData.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/DesktopEvents.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"
#include "engine/scene/Scene.h"
#include "engine/services/Notifications.h"
#include "engine/time/DateTime.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

using engine::DateTime;
using engine::TimeSpan;

struct OfflineEarnings : GameTest {
    OfflineEarnings() {
        // Reads `away` at each call, so a change to it moves the game's clock at once, even while
        // the game runs.
        DateTime::setClock([this] { return noon + away + TimeSpan::fromSeconds(engine::frameTime().unscaledTime); });
    }
    ~OfflineEarnings() override {
        // Ends the game while the clock still works, as the clock reads members of this fixture.
        end();
        DateTime::setClock({});  // it asks for what is gone from here on
    }

    void raiseStall() {
        GameplayManager& stage = Get<GameplayManager>();
        stage.AddStall(1);
        stage.AddLevelToStall(1, stage.GetStallConfig(1), 10);
        run(21);  // every 20 seconds the game notes that the player is there
    }
    // The clock moves between losing and regaining focus, as it does for a real absence. Zero
    // hours is a glance elsewhere, and a negative number sets the clock back.
    void leaveFor(double hours) {
        engine::scene().tellFocus(false);
        away += TimeSpan::fromHours(hours);
        engine::scene().tellFocus(true);
        run(1);
    }
    void collect() {
        runUntil([] { return find(ModalIds::OFFLINE_REWARDS) && !Get<UIManager>().IsTransitioning(); });
        run(1);
        savePicture("offline-earnings");
        // Read just before the tap and compared right after it, so the payment has to be made by
        // the tap itself and not by a later animation.
        const engine::BigInt before = gold();
        tap("ui-modal-offline-rewards/_closeButton");
        EXPECT_GT(gold(), before + 100);
        run(2);
        EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS));
    }
    static engine::BigInt gold() {
        return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::Gold);
    }

    const DateTime noon{2026, 6, 3, 12, 0, 0, DateTime::Mark::Utc};
    TimeSpan away;
};

TEST_F(OfflineEarnings, ArePaidOnce) {
    start();
    raiseStall();
    end();
    away = TimeSpan::fromHours(3);
    start();
    collect();
    // Stops the game by kill() where other restarts use end(); the offer must not return, so the
    // payment has to be on record by then.
    kill();
    start();
    run(2);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "the player was here a moment ago";

    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, engine::make<EmptyModalData>()));
    run(1);
    // The short absence comes first and the long one second, both behind the open settings; the
    // earnings have to wait until that window closes.
    leaveFor(0);
    leaveFor(3);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "a window is open";
    tap("ui-modal-settings/_closeBtn");
    collect();
}

TEST_F(OfflineEarnings, GrowWhileTheGameStarts) {
    start();
    raiseStall();
    end();
    prepare();
    engine.load("game");
    // Half a second into loading the player leaves, so the absence falls between the start and the
    // home screen.
    run(0.5f);
    leaveFor(3);
    reachHome();
    collect();
}

TEST_F(OfflineEarnings, ArePaidToWhoLetsADesktopSleepWithTheGameOpen) {
    start();
    raiseStall();
    engine::DesktopEvents desktop(engine);
    // The clock jumps with no change of focus, as it would during sleep; it is left to
    // desktop.take() to pass the absence on.
    away = TimeSpan::fromHours(3);
    desktop.take();
    collect();

    engine::scene().tellFocus(false);  // it stands behind the lock screen
    away += TimeSpan::fromHours(3);
    // Runs past a presence note while the game has no focus. That note must not count the player
    // as present and use up the three hours.
    run(21);
    engine::scene().tellFocus(true);
    collect();
}

TEST_F(OfflineEarnings, ArePaidAlsoForAsLongAsTheClockOnceRanAhead) {
    start();
    raiseStall();
    leaveFor(8);
    collect();
    // The clock goes from about 20:00 back to 12:00, so times noted before lie eight hours ahead.
    // After the restart it is about 20:00 again, and the eight hours must be paid although that
    // hour was noted once before.
    leaveFor(-8);
    run(21);
    end();
    away += TimeSpan::fromHours(8);
    start();
    collect();
}

TEST_F(OfflineEarnings, ArePaidForBothAbsencesOfWhoFollowsTheWayToGemsAndLeavesAgain) {
    start();
    raiseStall();
    // Without gems the gem button can't be paid for and leads to the money guide instead.
    Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::Gem, 0, true);
    leaveFor(3);
    run(1);
    const engine::BigInt before = gold();
    tap("ui-modal-offline-rewards/_gemPriceButton");
    run(1);
    tap("ui-modal-money-guide/_goToButton");
    run(1);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS));
    // Following the guide closes the offer, and the plain earnings are paid on the way. The second
    // absence is then collected separately.
    EXPECT_GT(gold(), before + 100);
    leaveFor(3);
    pressBack();
    collect();
}

TEST_F(OfflineEarnings, TakeNoTicketOnceTheyAreCollected) {
    start();
    raiseStall();
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    purse.SetResource(MoneyType::SkipAds, 1, true);
    leaveFor(3);
    run(1);
    // Held beyond the closing of its window, so that a late click can be sent to it. The ticket
    // must still be there afterwards.
    const auto twice = find("ui-modal-offline-rewards/_confirmButton")->get<engine::Button>();
    tap("ui-modal-offline-rewards/_closeButton");
    twice->onClick();
    EXPECT_EQ(purse.GetResource(MoneyType::SkipAds), 1);
}

TEST_F(OfflineEarnings, AreOfferedTwofoldForOneAdOnly) {
    start();
    raiseStall();
    // Looks the button up each time, because the second absence brings a new offer whose button
    // must be usable again.
    const auto twice = [] { return find("ui-modal-offline-rewards/_confirmButton")->get<engine::Button>(); };
    for (int absence = 0; absence < 2; ++absence) {
        leaveFor(3);
        run(1);
        EXPECT_TRUE(twice()->interactable);
        tap("ui-modal-offline-rewards/_confirmButton");
        runUntil([] { return bool(find("test-panel/closeButton")); });
        tap("test-panel/closeButton");
        run(1);
        EXPECT_FALSE(twice()->interactable) << "it was closed early";
        collect();
    }
}

TEST_F(OfflineEarnings, AreNotOwedForATimeWithoutStalls) {
    for (const char* player : {"new", "back after hours"}) {
        start();
        // Neither round has a stall. The second begins three hours after the first ended, so a
        // long absence alone must not lead to an offer.
        run(2);
        EXPECT_FALSE(Get<SaveLoadManager>().PlayerGeneralOperation->IsEnoughTimeToShowOffline(false)) << player;
        run(21);
        end();
        away += TimeSpan::fromHours(3);
    }
}

TEST_F(OfflineEarnings, AreAnnouncedOutsideTheGameOnlyWhereStallsEarn) {
    struct Reminders : engine::Notifications {
        std::set<std::string> titles;
        bool hasPermission() const override { return true; }
        engine::Task<> requestPermission() override { return {}; }
        void schedule(const std::string& title, const std::string&, double, double, const std::string&,
                      const std::string&) override {
            titles.insert(title);
        }
        // Clearing the titles leaves only what was scheduled since the last cancelling, which the
        // exact comparison below depends on.
        void cancelAll() override { titles.clear(); }
    } reminders;
    start();
    const engine::Provided<engine::Notifications> provided(reminders);
    engine::scene().tellFocus(false);
    EXPECT_EQ(reminders.titles, (std::set<std::string>{"Back to work, boss!"})) << "on a new stage";
    engine::scene().tellFocus(true);
    raiseStall();
    engine::scene().tellFocus(false);
    EXPECT_TRUE(reminders.titles.contains("Your tills are full!"));
    engine::scene().tellFocus(true);
}

TEST_F(OfflineEarnings, AddUpWhileTheyWaitBehindAWindowOrInTheirOwn) {
    start();
    raiseStall();
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, engine::make<EmptyModalData>()));
    run(1);
    leaveFor(0.5);
    run(21);
    // The three absences of 0.5, 0.02 and 0.48 hours add up to the 1h shown. The presence note
    // after the first must not discard it, nor may the short second one replace what was gathered.
    leaveFor(0.02);
    leaveFor(0.48);
    tap("ui-modal-settings/_closeBtn");
    run(2);
    const auto timeShown = [] {
        return find("ui-modal-offline-rewards/_progressSlider/label")->get<engine::Text>()->text();
    };
    EXPECT_TRUE(timeShown().starts_with("1h/")) << timeShown();
    run(21);
    // Another half hour passes while the offer itself is open, and its label has to move on from
    // 1h to 1.5h.
    leaveFor(0.5);
    EXPECT_TRUE(timeShown().starts_with("1.5h/")) << timeShown();
    collect();
    leaveFor(0);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS));
}

TEST_F(OfflineEarnings, OutlastAClockThatIsSetBackWhileTheyWait) {
    start();
    raiseStall();
    leaveFor(3);
    // Sets the clock 69 hours before the start while three hours of earnings wait. The amount owed
    // must not be worked out again from the new time.
    leaveFor(-72);
    leaveFor(0);
    collect();
    leaveFor(-72);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "they are paid";
}

TEST_F(OfflineEarnings, OutlastAReloadAndARestartWhileTheyWait) {
    start();
    raiseStall();
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, engine::make<EmptyModalData>()));
    run(1);
    leaveFor(3);
    run(21);
    // The offer still waits behind the settings when the game reloads, so it has to be brought
    // over and shown afterwards.
    finish(DataUtils::ReloadGame());
    collect();

    leaveFor(3);
    runUntil([] { return find(ModalIds::OFFLINE_REWARDS) && !Get<UIManager>().IsTransitioning(); });
    finish(DataUtils::ReloadGame());  // which may bring another player, who is owed something else
    collect();

    leaveFor(3);
    // Runs past a presence note with the offer uncollected, then restarts: the three hours have to
    // survive in the save.
    run(21);
    end();
    start();
    collect();
}

}  // namespace
}  // namespace Runtime
