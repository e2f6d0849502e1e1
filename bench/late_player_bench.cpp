// A player who has everything open: tests/support/LatePlayer.h.
#include <cstdio>

#include "Allocations.h"
#include "LateGame.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/save/SaveLoadManager.h"
#include "support/EveryWindow.h"

using namespace Runtime;

namespace {

void FrameOfALatePlayer(benchmark::State& state) {
    // Declared before the game and therefore cleared after it, when the game has unloaded.
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, false);
    game.lootByItself();
    // 3600 frames pass first, so what is loaded or grown only once stays out of the count.
    game.play(60);
    const uint64_t before = allocations();
    for (auto _ : state) game.engine.step();
    // Divided by the number of iterations: 36,000 allocations in 3600 frames would show as 10.
    state.counters["allocations"] =
        benchmark::Counter(double(allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameOfALatePlayer)->Iterations(3600)->Unit(benchmark::kMillisecond);

// The values double as benchmark arguments. DenseRange runs from Stage to ArenaFight, so a new
// place belongs between them, without a gap.
enum Place : int { Stage, EventMap, ArenaFight };

void FrameOfALatePlayerDrawn(benchmark::State& state) {
    const DeviceFolder folder("gravelot-late-bench");
    LateGame game(folder.path, true);
    if (state.range(0) == EventMap) game.enterEventMap();
    if (state.range(0) == ArenaFight) game.startArenaFight();
    if (state.range(0) == Stage) game.lootByItself();
    game.play(5);
    game.draw();
    // Written before the clock starts. The three places share one file name, so the last one run
    // is what stays.
    if (const char* picture = std::getenv("BENCH_PICTURE")) engine::writePng(game.engine.picture(), picture);
    for (auto _ : state) {
        // Steps the engine directly, and the draw below is then the one picture of this frame.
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
        // Windows stay on the way a player would meet them, one after another in the same game;
        // each visit is stepped to its end while its slowest frame is kept.
        for (const OpenableWindow& window : EveryWindow()) {
            double worst = 0;
            const engine::Task<bool> visit = Visit(window, 0.5f);
            while (!visit.isDone()) worst = std::max(worst, game.stepTimed());
            if (std::getenv("BENCH_REPORT")) std::printf("%7.2f ms %s\n", worst * 1000, window.id.c_str());
            longest = std::max(longest, worst);
        }
        // The reported time is this one longest frame, not the sum of the visits. A second
        // iteration would find the windows opened before, so there is just one.
        state.SetIterationTime(longest);
    }
}
BENCHMARK(LongestFrameOfAnOpening)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

// Fills the arena's log with 30 rivals of 12 pieces and two stats each, 720 stats in all, to give
// the save a large document. Values grow with the slot: slot 12 has 0.444 for each stat.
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
        // One more gold in each round, so there is a change to save every time.
        manager.PlayerData->Resource()->AddResource(MoneyType::Gold, 1);
        // Only asks for the save; the work falls into the frame that is timed next.
        manager.SaveAtEndOfFrame();
        frames.push_back(game.stepTimed());
        state.SetIterationTime(frames.back());
        // Waits outside the measured time, so the background work of one save cannot slow down the
        // next frame.
        store.finishBackground();
    }
    // Needs at least one frame in the list, which the fixed 200 iterations provide.
    state.counters["longest ms"] = std::ranges::max(frames) * 1000;
    for (const auto& [key, text] : store.texts()) state.counters["bytes"] += double(text.size());
}
BENCHMARK(FrameThatSavesALatePlayer)->Iterations(200)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
