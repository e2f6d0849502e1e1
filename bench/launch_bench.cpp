/*
 * Measures the real game from its start to the home screen, on a fully bought stage and in a boss
 * fight. Where a certain save is needed, a first game without a picture prepares the folder and
 * ends, and a second one on the same folder is measured. The folder is declared outside the games,
 * so it outlives them. Before a frame is timed, stage and fight are played until they are busy.
 */
#include <benchmark/benchmark.h>

#include "RunningGame.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/SceneMessages.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "play/player/SimplePlayer.h"
#include "support/LatePlayer.h"

using namespace Runtime;

namespace {

// The game ends with this function, so the time includes its unloading.
void start(const std::filesystem::path& folder) { const RunningGame game(folder, true); }

void StartToHomeScreen(benchmark::State& state) {
    const DeviceFolder folder("gravelot-start-bench");
    // 0 leaves the folder empty, 1 lets a game start and end in it once, and 2 also makes the late
    // player. The earlier game is gone before the clock runs.
    if (state.range(0)) {
        const RunningGame before(folder.path, false);
        if (state.range(0) == 2) LatePlayer::Make();
    }
    // Runs once per player, as the first start would turn a new player into a returning one.
    for (auto _ : state) start(folder.path);
}
BENCHMARK(StartToHomeScreen)
    ->ArgName("player")  // a new, a returning, a late one
    ->DenseRange(0, 2)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kSecond);

/// A real stage with everything bought, under the home screen.
void FrameOfAFullStageDrawn(benchmark::State& state) {
    const DeviceFolder folder("gravelot-stage-bench");
    {
        const RunningGame game(folder.path, false);
        // The stage is set and saved in a game of its own, so the one below starts on it like any
        // other.
        Get<SaveLoadManager>().PlayerWorldOperation->SetStageIdForCheat(1, int(state.range(0)));
        Get<SaveLoadManager>().Save(true, false);
    }
    {
        RunningGame game(folder.path, true);
        SimplePlayer player;
        for (int second = 0; second < 120; ++second) {
            // Refilled to ten to the power of 40 before the player acts, so that no price stops a
            // purchase. After 120 such seconds, 7200 frames, the measurement begins.
            Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::Gold, engine::BigInt::pow(10, 40),
                                                                        true);
            player.Act();
            for (int frame = 0; frame < 60; ++frame) game.engine.step();
        }
        game.engine.picture();
        for (auto _ : state) {
            game.engine.step();
            game.draw();
        }
    }
}
BENCHMARK(FrameOfAFullStageDrawn)
    ->ArgName("stage")
    ->Arg(7)
    ->Iterations(300)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// A boss fight at eight times the speed in which everything happens, with the stalls working behind it.
void FrameOfAFight(benchmark::State& state) {
    using enum Looting::StatType;
    const bool isDrawn = state.range(0);
    const DeviceFolder folder("gravelot-fight-bench");
    {
        RunningGame game(folder.path, isDrawn);
        PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
        for (int slot = 0; slot < 6; ++slot) looting.AddLootingEquipment(looting.CreateNewLootingEquipmentData());
        // Equipping goes by the Uid, so the pet has to be created first.
        looting.EquipLootingPet(looting.CreateNewLootingPetData(1, RarityType::Common, 1)->Uid);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::LootingGame, false});
        // Gives the window two seconds to open. If its visuals are still not there, the benchmark
        // stops with an error instead of timing an empty scene.
        for (int frame = 0; frame < 120; ++frame) game.engine.step();

        LootingPVPArenaEntitiesManager& scene = Get<LootingPVPArenaEntitiesManager>();
        if (!scene.IsHaveVisual) return state.SkipWithError("the looting window has not opened");
        engine::run(scene.StartFightBoss());
        WorldMessenger::Publish(LootingScope{}, FightBossStartedMessage{});
        while (!scene.LootingFightManager().FinishedPrepared) game.engine.step();
        // Both sides get the same stats, with health 10,000 times the attack, so that the fight
        // outlasts the measurement while all effects keep occurring.
        const LootingStats stats{{Health, 1e6f}, {Attack, 100},  {Crit, 0.3f},  {Dodge, 0.2f}, {Combo, 0.3f},
                                 {Stun, 0.2f},   {Poison, 0.1f}, {Steal, 0.1f}, {Regen, 0.2f}};
        scene.HeroBridge->UpdateStats(stats);
        scene.CurrentBossBridge->UpdateStats(stats);
        // These presses bring the eightfold speed.
        for (int press = 0; press < 3; ++press) scene.LootingFightManager().IncreaseSpeedUp();
        // Shared by the warming and the measured loop, so both do the same work.
        const auto frame = [&] {
            game.engine.step();
            if (isDrawn) game.draw();
        };
        for (int warming = 0; warming < 600; ++warming) frame();
        for (auto _ : state) frame();
        // Checked at the end because a fight that was over early would have filled the average
        // with idle frames.
        if (!scene.CurrentBossBridge || scene.HeroBridge->IsDead()) state.SkipWithError("the fight has ended");
    }
}
BENCHMARK(FrameOfAFight)
    ->ArgName("drawn")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1500)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
