/*
 * Runs the whole game on a chosen stage and counts what its guests order and pay. The path is
 * play(): build() sets the stage and the gold, buyEverything() raises the stalls and completes the
 * upgrades, and open() starts the stage. From then on each completed order raises the two totals,
 * and servesMore() waits on the first of them.
 */
#pragma once
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"

namespace Runtime {

/// The whole game on any of its stages, with everything bought that the stage sells.
struct BusyStageTest : GameTest {
    BusyStageTest() {
        start();
        player().PlayerGeneralOperation->RestartOfflineTime(false);  // nothing was earned offline
        subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{},
                                                                          [this](const CompletedOrderMessage& message) {
                                                                              ++served;
                                                                              paid += message.GuestProducedOrder->price;
                                                                          });
    }

    static GameplayManager& game() { return Get<GameplayManager>(); }
    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static engine::BigInt gold() { return player().PlayerResourceOperation->GetResource(MoneyType::Gold); }

    /// Builds a stage anew without a word to the player, and doesn't start it.
    void build(int stageId, int worldId = 1) {
        game().DeInitializeCurrentMap(true, false);
        player().PlayerWorldOperation->SetStageId(worldId, stageId, false);
        // 2^60 is about 1.15 * 10^18 gold, far more than a handful of purchases should need.
        player().PlayerResourceOperation->SetResource(MoneyType::Gold, int64_t(1) << 60, false);
        rebuild();
    }
    // The old map has to go before a stage is prepared. buyEverything() ends with this call, so
    // that the map is set up from the new levels and upgrades.
    void rebuild() {
        game().DeInitializeCurrentMap(true, false);
        finish(game().PrepareStage(false, {}));
    }
    static void open() { WorldMessenger::Publish(GameplayScope{}, StartStageMessage{}); }

    void buyEverything() {
        for (const StallConfigItem& stall : game().CurrentStallsConfig())
            while (game().TryGetStallData(stall.stallId)->Level < game().CurrentStallMaxLevel())
                game().AddLevelToStall(stall.stallId, stall, 1);
        for (const StageUpgradeConfigItem& upgrade : game().UpgradeConfigItems())
            game().CompleteUpgrade(upgrade.upgradeId);
        rebuild();
    }
    void play(int stageId, int worldId = 1) {
        build(stageId, worldId);
        buyEverything();
        open();
    }
    // The goal counts from now, so earlier orders don't help: with 7 served, servesMore(3) waits
    // for 10 and gives up after 90 seconds with false.
    bool servesMore(int items) {
        const int goal = served + items;
        return runUntil([&] { return served >= goal; }, 30.f * float(items));
    }

    int served = 0;
    engine::BigInt paid;
    // Declared last and so destroyed first, while the totals that the handler writes through its
    // captured pointer still exist.
    engine::Subscriptions subscriptions;
};

}  // namespace Runtime
