#include <benchmark/benchmark.h>

#include <thread>

#include "app/ui/VideoPlayerManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/SceneMessages.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Engine.h"
#include "engine/app/Finger.h"
#include "engine/services/Services.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/BossBridge.h"
#include "looting/fighters/HeroBridge.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "play/player/SimplePlayer.h"

using namespace Runtime;

namespace {

/// From nothing to the home screen, in real time and drawn, as a player sees it.
struct RunningGame {
    engine::Engine engine;
    const engine::Services services;
    const engine::Installed<Singles> singles;

    RunningGame(const std::filesystem::path& folder, bool isSeen)
        : services(engine::Settings(), {folder / "data", folder / "hosted"}) {
        if (isSeen) engine.openWindow({.title = "start", .size = {540, 960}, .offscreen = true});
        engine.load("game");
        const auto isShown = [](const char* name) { return bool(engine::finger::find(name)); };
        double last = engine::the<engine::FrameLoop>().realTime();
        while (!isShown(ScreenIds::HOME) || isShown(ActivityIds::LOADING)) {
            if (isShown("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
            const double now = engine::the<engine::FrameLoop>().realTime();
            engine.step(float(now - last));
            if (isSeen) engine.draw();
            last = now;
            const double left = 1 / 60.0 - (engine::the<engine::FrameLoop>().realTime() - now);
            if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
        }
    }
    ~RunningGame() { engine.unload(); }
};

void start(const std::filesystem::path& folder, bool isSeen) { const RunningGame game(folder, isSeen); }

void StartToHomeScreen(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-start-bench";
    std::filesystem::remove_all(folder);
    if (state.range(0)) start(folder, false);  // a returning player
    for (auto _ : state) start(folder, true);
    std::filesystem::remove_all(folder);
}
BENCHMARK(StartToHomeScreen)
    ->ArgName("returning")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1)
    ->UseRealTime()
    ->Unit(benchmark::kSecond);

/// A real stage with everything bought, under the home screen.
void FrameOfAFullStageDrawn(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-stage-bench";
    std::filesystem::remove_all(folder);
    {
        const RunningGame game(folder, false);
        Get<SaveLoadManager>().PlayerWorldOperation->SetStageIdForCheat(1, int(state.range(0)));
        Get<SaveLoadManager>().Save(true, false);
    }
    {
        RunningGame game(folder, true);
        SimplePlayer player;
        for (int second = 0; second < 120; ++second) {
            Get<SaveLoadManager>().PlayerResourceOperation->SetResource(MoneyType::Gold, engine::BigInt::pow(10, 40),
                                                                        true);
            player.Act();
            for (int frame = 0; frame < 60; ++frame) game.engine.step();
        }
        game.engine.picture();
        for (auto _ : state) {
            game.engine.step();
            game.engine.draw();
            engine::readPicture({1, 1});  // waits until it is drawn
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(FrameOfAFullStageDrawn)
    ->ArgName("stage")
    ->Arg(7)
    ->Iterations(300)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// Hundreds of costumes and pets, and the profiles of 30 rivals.
void makeLate(PlayerData& player) {
    for (int i = 1; i <= 400; ++i) {
        const auto costume = player.Resource()->Equipments[i] = engine::make<PlayerCostumeData>();
        costume->CostumeUid = costume->CostumeId = costume->CurrentExp = costume->Level = costume->Number = i;
        if (i > 100) continue;
        const auto pet = player.Resource()->Pets[i] = engine::make<PlayerPetData>();
        pet->PetUid = pet->PetId = pet->CurrentExp = pet->Level = i;
    }
    for (int i = 0; i < 30; ++i) {
        const auto rival = engine::make<PVPPlayer>();
        rival->Equipments = decltype(rival->Equipments)::make();
        for (uint8_t slot = 1; slot <= 12; ++slot) {
            PVPPlayerEquipmentData gear{slot, 100 + i, 50, 1234.5f * float(slot), 77.7f * float(slot)};
            gear.EffectStatsData = decltype(gear.EffectStatsData)::make();
            for (const int stat : {1, 2}) gear.EffectStatsData.add({Looting::StatType(stat), 0.037f * float(slot)});
            rival->Equipments.add(gear);
        }
        player.PVPArena()->LogPlayers.add(rival);
    }
}

/// The frame in which all documents are compared and the changed ones handed to the disk.
void FrameThatSavesALatePlayer(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-save-bench";
    std::filesystem::remove_all(folder);
    {
        RunningGame game(folder, false);
        SaveLoadManager& manager = Get<SaveLoadManager>();
        engine::Preferences& store = engine::the<engine::Preferences>();
        makeLate(*manager.PlayerData);
        for (auto _ : state) {
            manager.PlayerData->Resource()->AddResource(MoneyType::Gold, 1);
            manager.SaveAtEndOfFrame();
            game.engine.step();
            state.PauseTiming();
            store.finishBackground();
            state.ResumeTiming();
        }
        for (const auto& [key, text] : store.texts()) state.counters["bytes"] += double(text.size());
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(FrameThatSavesALatePlayer)->Iterations(200)->Unit(benchmark::kMillisecond);

/// A boss fight at eight times the speed in which everything happens, with the stalls working behind it.
void FrameOfAFight(benchmark::State& state) {
    using enum Looting::StatType;
    const bool isDrawn = state.range(0);
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-fight-bench";
    std::filesystem::remove_all(folder);
    {
        RunningGame game(folder, isDrawn);
        PlayerLootingOperation& looting = *Get<SaveLoadManager>().PlayerLootingOperation;
        for (int slot = 0; slot < 6; ++slot) looting.AddLootingEquipment(looting.CreateNewLootingEquipmentData());
        looting.EquipLootingPet(looting.CreateNewLootingPetData(1, RarityType::Common, 1)->Uid);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::LootingGame, false});
        for (int frame = 0; frame < 120; ++frame) game.engine.step();

        LootingPVPArenaEntitiesManager& scene = Get<LootingPVPArenaEntitiesManager>();
        if (!scene.IsHaveVisual) return state.SkipWithError("the looting window has not opened");
        engine::run(scene.StartFightBoss());
        WorldMessenger::Publish(LootingScope{}, FightBossStartedMessage{});
        while (!scene.LootingFightManager().FinishedPrepared) game.engine.step();
        const LootingStats stats{{Health, 1e6f}, {Attack, 100},  {Crit, 0.3f},  {Dodge, 0.2f}, {Combo, 0.3f},
                                 {Stun, 0.2f},   {Poison, 0.1f}, {Steal, 0.1f}, {Regen, 0.2f}};
        scene.HeroBridge->UpdateStats(stats);
        scene.CurrentBossBridge->UpdateStats(stats);
        for (int press = 0; press < 3; ++press) scene.LootingFightManager().IncreaseSpeedUp();
        const auto frame = [&] {
            game.engine.step();
            if (!isDrawn) return;
            game.engine.draw();
            engine::readPicture({1, 1});
        };
        for (int warming = 0; warming < 600; ++warming) frame();
        for (auto _ : state) frame();
        if (!scene.CurrentBossBridge || scene.HeroBridge->IsDead()) state.SkipWithError("the fight has ended");
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(FrameOfAFight)
    ->ArgName("drawn")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(1500)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
