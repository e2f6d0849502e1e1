// A player who has everything open: tests/support/LatePlayer.h.
#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "Allocations.h"
#include "RunningGame.h"
#include "app/launch/GameManager.h"
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/pvp/SimulateBattleConfig.h"
#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/EveryWindow.h"
#include "support/LatePlayer.h"
#include "support/Pupil.h"

using namespace Runtime;

namespace {

/// At home, with no window open.
struct LateGame : RunningGame {
    LateGame(const std::filesystem::path& folder, bool isSeen)
        : RunningGame(Prepared(folder), isSeen, LatePlayer::Events()) {
        LatePlayer::FinishStage();
        play(5);
        CloseWindows();
        for (int turn = 0; turn < 3; ++turn) OpenCrates();
    }

    void play(float seconds) {
        for (float frame = 0; frame < seconds * 60; ++frame) engine.step();
    }
    void CloseWindows() { finish(Visit({}, 0)); }
    double StepTimed() {  ///< seconds
        const double before = engine::the<engine::FrameLoop>().realTime();
        engine.step();
        return engine::the<engine::FrameLoop>().realTime() - before;
    }
    void OpenCrates() {  ///< in which machines and workers come
        play(0.5f);
        for (const auto& crate : engine::scene().findAll<NewBox>()) crate->Click();
    }
    template <class T>
    T finish(engine::Task<T> task) {
        while (!task.isDone()) engine.step();
        return task.result();
    }

private:
    static const std::filesystem::path& Prepared(const std::filesystem::path& folder) {
        const RunningGame game(folder, false);
        LatePlayer::Make();
        return folder;
    }
};

void LootByItself() {
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerResourceOperation->SetResource(MoneyType::LootingTicket, 1000000000, true);
    PlayerLootingAutoLootSettingsData settings;
    settings.crowbarNumber = 1;
    settings.rarityType = RarityType::Mythic;
    settings.matchAllSelectedSettings = true;
    player.PlayerLootingOperation->UpdateAutoLootSettings(settings);
    player.PlayerLootingOperation->IsInAutoLootMode = true;
    engine::run(Get<LootingPVPArenaEntitiesManager>().StartLooting(true, true));
}

void EnterEventMap(LateGame& game) {
    RunningEvent().EnterEvent();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    GameplayManager& stage = Get<GameplayManager>();
    while (!stage.EventOfferStageContainer() || stage.CurrentGuests().empty()) game.engine.step();
    Pupil pupil;  // the map greets newcomers
    for (int frame = 0; frame < 1200; ++frame) {
        if (frame % 30 == 0) pupil.Follow();
        game.engine.step();
    }
    game.CloseWindows();
    for (int stallId = 1; stage.TryGetEventOfferStall(stallId); ++stallId) {
        stage.AddLevelToStallEventOffer(stallId, 50);
        WorldMessenger::Publish(EventOfferScope{}, UpdatedStallLevelMessage{stallId, 50});
    }
    game.OpenCrates();
    game.play(20);
}

void StartArenaFight(LateGame& game) {
    const auto table = game.finish(Get<DataConfigManager>().Load<SimulateBattleConfig>());
    Looting::CharacterBattleFightingManager& fight = Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
    fight.IsSimulate = true;
    fight.FirstSimulateCharacterData = table->GetItem(1).GetCharacterData(false);
    fight.SecondSimulateCharacterData = table->GetItem(2).GetCharacterData(true);
    Get<GameManager>().SetCurrentStateType(GameSceneType::PVPArenaBattle);
    Get<GameManager>().SetupArenaBattleScene();
    while (!fight.FinishedPrepared) game.engine.step();
}

void FrameOfALatePlayer(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, false);
    LootByItself();
    game.play(60);
    const uint64_t before = allocations();
    for (auto _ : state) game.engine.step();
    state.counters["allocations"] =
        benchmark::Counter(double(allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameOfALatePlayer)->Iterations(3600)->Unit(benchmark::kMillisecond);

enum Place : int { Stage, EventMap, ArenaFight };

void FrameOfALatePlayerDrawn(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, true);
    if (state.range(0) == EventMap) EnterEventMap(game);
    if (state.range(0) == ArenaFight) StartArenaFight(game);
    if (state.range(0) == Stage) LootByItself();
    game.play(5);
    game.draw();
    if (const char* picture = std::getenv("BENCH_PICTURE")) engine::writePng(game.engine.picture(), picture);
    for (auto _ : state) {
        game.engine.step();
        game.draw();
    }
}
BENCHMARK(FrameOfALatePlayerDrawn)
    ->ArgName("place")
    ->DenseRange(Stage, ArenaFight)
    ->Iterations(300)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// The longest frame of each first opening; BENCH_REPORT lists them all.
void LongestFrameOfAnOpening(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, false);
    double longest = 0;
    for (auto _ : state) {
        for (const OpenableWindow& window : EveryWindow()) {
            double worst = 0;
            const engine::Task<bool> visit = Visit(window, 0.5f);
            while (!visit.isDone()) worst = std::max(worst, game.StepTimed());
            if (std::getenv("BENCH_REPORT")) std::printf("%7.2f ms %s\n", worst * 1000, window.id.c_str());
            longest = std::max(longest, worst);
        }
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfAnOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void MeetRivals(PlayerData& player) {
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

/// In which all documents are compared and the changed ones handed to the disk.
void FrameThatSavesALatePlayer(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, false);
    SaveLoadManager& manager = Get<SaveLoadManager>();
    engine::Preferences& store = engine::the<engine::Preferences>();
    MeetRivals(*manager.PlayerData);
    std::vector<double> frames;
    for (auto _ : state) {
        manager.PlayerData->Resource()->AddResource(MoneyType::Gold, 1);
        manager.SaveAtEndOfFrame();
        frames.push_back(game.StepTimed());
        state.SetIterationTime(frames.back());
        store.finishBackground();
    }
    state.counters["longest ms"] = std::ranges::max(frames) * 1000;
    for (const auto& [key, text] : store.texts()) state.counters["bytes"] += double(text.size());
}
BENCHMARK(FrameThatSavesALatePlayer)->Iterations(200)->UseManualTime()->Unit(benchmark::kMillisecond);

double MegabytesInUse() {
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

/// After every window and mode was seen once, and once more.
void MemoryOfALatePlayer(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, true);
    for (auto _ : state)
        for (const char* round : {"first MB", "second MB"}) {
            for (const OpenableWindow& window : EveryWindow()) {
                const engine::Task<bool> visit = Visit(window, 0.5f);
                for (int frame = 0; !visit.isDone(); ++frame) {
                    game.engine.step();
                    if (frame % 10 == 0) game.draw();
                }
            }
            state.counters[round] = MegabytesInUse();
        }
}
BENCHMARK(MemoryOfALatePlayer)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
