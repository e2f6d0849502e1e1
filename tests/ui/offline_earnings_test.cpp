/*
 * Checks that earnings for time away are shown in one window and paid once, after a restart as
 * well as after a loss of focus. The fixture gives DateTime a clock of its own, made of a fixed
 * noon, the absence a test sets and the running frame time, so three hours pass without a wait.
 */
#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/scene/Scene.h"
#include "engine/time/DateTime.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

using engine::DateTime;
using engine::TimeSpan;

struct OfflineEarnings : GameTest {
    OfflineEarnings() {
        DateTime::setClock([this] { return noon + away + TimeSpan::fromSeconds(engine::frameTime().unscaledTime); });
    }
    ~OfflineEarnings() override {
        // The game ends first because the clock reads members of this fixture, which must still
        // exist while it can be asked.
        end();
        DateTime::setClock({});  // it asks for what is gone from here on
    }

    void raiseStall() {
        GameplayManager& stage = Get<GameplayManager>();
        stage.AddStall(1);
        stage.AddLevelToStall(1, stage.GetStallConfig(1), 10);
        run(21);  // every 20 seconds the game notes that the player is there
    }
    void leaveFor(double hours) {
        engine::scene().tellFocus(false);
        // The clock leaps only between the loss and the return of focus, so the hours count as
        // absence.
        away += TimeSpan::fromHours(hours);
        engine::scene().tellFocus(true);
        run(1);
    }
    void collect() {
        runUntil([] { return find(ModalIds::OFFLINE_REWARDS) && !Get<UIManager>().IsTransitioning(); });
        run(1);
        savePicture("offline-earnings");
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
    end();
    start();
    run(2);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "the player was here a moment ago";

    tap("ui-screen-home/_settingBtn");
    run(1);
    leaveFor(0);
    // With the settings open these three hours bring no window, but they aren't lost: collect
    // finds it once the settings are closed.
    leaveFor(3);
    EXPECT_FALSE(find(ModalIds::OFFLINE_REWARDS)) << "a window is open";
    tap("ui-modal-settings/_closeBtn");
    collect();
}

}  // namespace
}  // namespace Runtime
