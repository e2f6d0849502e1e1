/*
 * Follows the memory of a late player who sees every window and mode, twice over. Tour plays each
 * part to its end and comes back to the home stage, driving the game through messages and waiting
 * by frames. The benchmark notes the resident memory after each round, and the second figure shows
 * what still grows once everything has been seen before.
 */
#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "LateGame.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/EveryWindow.h"
#include "support/LatePlayer.h"

using namespace Runtime;

namespace {

// The file gives pages, first the total and then the resident ones: 25,600 pages of 4096 bytes are
// 100 MB.
double MegabytesInUse() {
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

/// Goes through all there is to see.
struct Tour {
    // Only borrowed, so the game has to outlive the tour.
    LateGame& game;

    void SeeWindows(const std::vector<OpenableWindow>& windows) {
        for (const OpenableWindow& window : windows) game.finish(Visit(window, 0.5f));
    }

    void GoTo(GameSceneType mode) {
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{mode, false});
        game.play(1);
    }

    void SeeLooting() {
        LootingPVPArenaEntitiesManager& road = Get<LootingPVPArenaEntitiesManager>();
        GoTo(GameSceneType::LootingGame);
        engine::run(road.StartFightBoss());
        WorldMessenger::Publish(LootingScope{}, FightBossStartedMessage{});
        game.play(15);
        // Fifteen seconds pass at the usual pace, then the rest is hurried through until the state
        // is back at None.
        road.LootingFightManager().SpeedUp = 8;
        while (road.LootingStateType != LootingStateType::None) game.step();
        game.closeWindows();
        GoTo(GameSceneType::DefaultGame);
        game.closeWindows();
    }

    void SeeArena() {
        GoTo(GameSceneType::PVPArenaGame);
        game.play(3);
        game.startArenaFight();
        Looting::CharacterBattleFightingManager& fight = Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
        game.play(15);
        // startArenaFight returned with FinishedPrepared set, so the loop below waits for it to be
        // cleared again and takes that as the end of the fight.
        fight.SpeedUp = 8;
        while (fight.FinishedPrepared) game.step();
        game.play(5);
        GoTo(GameSceneType::DefaultGame);
        game.closeWindows();
    }

    void SeeEventMap() {
        // Must come before the windows, which belong to the map.
        game.enterEventMap();
        std::vector<OpenableWindow> windows = EveryWindowOfEventMap();
        std::erase_if(windows, [](const OpenableWindow& window) {  // no season has ended yet
            return window.id == ModalIds::EVENT_OFFER_RECEIVE_REWARDS;
        });
        SeeWindows(windows);
        // Mirrors the way in: first the event itself, then the message to the stage.
        RunningEvent().ExitEvent();
        WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{false});
        AwaitStage();
    }

    void Travel(int world, int stage) {
        // Read before the message goes out, as the current world changes with the journey. The
        // comparison tells the receiver whether another world is meant.
        const int from = Get<GameplayManager>().CurrentWorldId();
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{from, world, stage, from != world, true});
        AwaitStage();
        // Comes after the wait, so it applies to the new stage and not to the one left behind.
        LatePlayer::FinishStage();
        for (int turn = 0; turn < 3; ++turn) game.openCrates();
        game.play(20);
    }

    void AwaitStage() {
        // Without these 600 frames the loop below could be satisfied by guests of the old stage.
        game.play(10);  // behind the cover
        game.closeWindows();
        while (Get<GameplayManager>().CurrentGuests().empty()) game.step();
    }
};

/// After every window and mode was seen once, and once more.
void MemoryOfALatePlayer(benchmark::State& state) {
    const DeviceFolder folder("gravelot-memory-bench");
    LateGame game(folder.path, true);
    // Draws one frame in ten, so what drawing needs is in memory without the cost of drawing them
    // all.
    game.framesPerPicture = 10;
    const GameplayManager& stage = Get<GameplayManager>();
    // Taken before the tour starts. The last journey of a round returns here, so both rounds begin
    // at the same place.
    const int world = stage.CurrentWorldId(), last = stage.CurrentStageId();
    Tour tour{game};
    const auto report = [&](const char* what) {
        if (!std::getenv("BENCH_REPORT")) return;
        // Splits the heap into used and free, because memory that was freed can still count as
        // resident. Blocks mapped on their own are added to the used part.
        const auto heap = mallinfo2();
        std::printf("%6.1f MB, %5.1f used and %5.1f free on the heap: %s\n", MegabytesInUse(),
                    double(heap.uordblks + heap.hblkhd) / (1 << 20), double(heap.fordblks) / (1 << 20), what);
    };
    // Both rounds lie in one iteration; another would start with everything already loaded, and
    // its "first MB" would mean something else.
    for (auto _ : state)
        for (const char* round : {"first MB", "second MB"}) {
            report("home");
            tour.SeeWindows(EveryWindow());
            report("windows");
            tour.SeeLooting();
            report("looting");
            tour.SeeArena();
            report("arena");
            tour.SeeEventMap();
            report("event map");
            tour.Travel(world, last - 1);
            report("another stage");
            tour.Travel(world - 1, last);
            report("another world");
            tour.Travel(world, last);
            state.counters[round] = MegabytesInUse();
        }
}
BENCHMARK(MemoryOfALatePlayer)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
