/*
 * Plays the game through a run of days, half an hour of game time a day, and prints how far the
 * player gets. Month owns the save folder and the totals, and lives for the whole run. For each
 * day PlayHalfAnHour sets the clock, opens a Sitting on the same folder and lets a SimplePlayer
 * act once a second between steps of the engine. Since the folder outlasts the sitting, a day goes
 * on from what the day before saved. The clock has to be set before the Sitting, which already
 * loads and steps the game while it is constructed.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "app/ui/UIManager.h"
#include "app/ui/VideoPlayerManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerPVPArenaData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Engine.h"
#include "engine/app/Finger.h"
#include "engine/app/GameClock.h"
#include "engine/services/Services.h"
#include "gameplay/stage/GameplayManager.h"
#include "play/player/SimplePlayer.h"
#include "support/Pupil.h"
#include "ui/home/HomeTotalBoostItemControl.h"

using namespace Runtime;
using engine::DateTime;

namespace {

void SavePicture(engine::Engine& engine, const std::string& name) {
    std::filesystem::create_directories("build/pictures");
    engine::writePng(engine.picture(), "build/pictures/" + name + ".png");
}

/// One sitting: the game runs in no time, by a clock of its own.
struct Sitting {
    // Members are built in this order and destroyed in reverse, after the destructor body has
    // unloaded the engine.
    engine::Engine engine;
    const engine::Services services;
    const engine::Installed<Singles> singles;

    // Returns once the home screen or a talk is showing and the loading screen is gone, so the
    // caller can act at once.
    explicit Sitting(const std::filesystem::path& folder)
        : services(engine::Settings(), {folder / "data", folder / "hosted"}) {
        engine.load("game");
        const auto isShown = [](const char* name) { return bool(engine::finger::find(name)); };
        int steps = 0;
        // A talk hides the home screen until it is read.
        while (isShown(ActivityIds::LOADING) || (!isShown(ScreenIds::HOME) && !Pupil::IsTalkShown())) {
            if (isShown("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
            usleep(500);  // stores work beside the frames
            engine.step();
            // Gives up at the 10000th step. With 500 microseconds of sleep in each, that is at
            // least 5 seconds of real time.
            if (++steps < 10000) continue;
            SavePicture(engine, "month-start");
            throw std::runtime_error("the game doesn't start: build/pictures/month-start.png");
        }
    }
    ~Sitting() { engine.unload(); }
};

std::string StageName() {
    const GameplayManager& game = Get<GameplayManager>();
    return std::to_string(game.CurrentWorldId()) + "-" + std::to_string(game.CurrentStageId());
}

void PrintBalances(int day) {
    const SaveLoadManager& player = Get<SaveLoadManager>();
    const PlayerPVPArenaData& arena = *player.PlayerData->PVPArena();
    // The temporary strings live until printf returns, which keeps their c_str() pointers valid.
    std::printf("day %2d  stage %s  profit %s  power %.0f  rating %d after %d:%d ", day, StageName().c_str(),
                HomeTotalBoostItemControl::TotalText().c_str(), double(player.PlayerLootingOperation->GetCombatPower()),
                int(arena.Elo), arena.SeasonWinNumber, arena.SeasonLoseNumber);
    // Goes through the entries of the enum, so a new kind of money shows up without a change here.
    // Amounts of zero are left out.
    for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
        if (const engine::BigInt amount = player.PlayerResourceOperation->GetResource(MoneyType(money.value));
            amount > 0)
            std::printf(" %s %s", std::string(money.name).c_str(), engine::toText(amount).c_str());
    std::printf("\n");
    // A run takes long; flushing shows the day at once even when the output goes to a file or a
    // pipe.
    std::fflush(stdout);
}

/// What one player does, day after day.
struct Month {
    // The process id keeps two runs at the same time out of each other's saves.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("gravelot-month-" + std::to_string(getpid()));
    std::string stage = "1-1";
    // Seconds of game time. The count carries over from one day to the next and starts again when
    // the stage changes.
    int seconds = 0;   ///< on this stage
    int atStalls = 0;  ///< of these, with no window open and not at the event
    std::map<std::string, int> taps;
    std::set<std::string> pictured;

    // Clears what an earlier process with the same id may have left, so day 1 starts without a
    // save.
    Month() { std::filesystem::remove_all(folder); }
    ~Month() { std::filesystem::remove_all(folder); }

    void PlayHalfAnHour(int day) {
        // Day 1 is 2 June 2026, 18:00 UTC, and day 30 is 1 July at the same hour.
        const DateTime evening = DateTime(2026, 6, 1, 18, 0, 0, DateTime::Mark::Utc) + engine::TimeSpan::fromDays(day);
        const engine::GameClock clock(evening);
        Sitting game(folder);
        // Declared after the sitting and so destroyed before it; the callbacks set by Listen refer
        // to the sitting's engine.
        SimplePlayer player(SimplePlayer::Interest::Everything);
        Listen(player.Windows(), game.engine, day);
        for (int second = 0; second < 1800; ++second) {
            player.Act();
            NoteStage();
            // 30 steps of 1/30 s make one second, and 1800 of these make the half hour.
            for (int frame = 0; frame < 30; ++frame) game.engine.step(1 / 30.f);
        }
        // Must come while the sitting is open, as the balances are read from its singles.
        PrintBalances(day);
        // The player is new each day and counts from zero, so its taps are added to those of the
        // month.
        for (const auto& [name, times] : player.Windows().Taps()) taps[name] += times;
    }

private:
    void Listen(WindowPlayer& player, engine::Engine& engine, int day) {
        // The day is captured by value because it is a parameter that ends with Listen. The player
        // and the engine are references to objects that live on in PlayHalfAnHour.
        player.complain = [&, day](const std::string& trouble) {
            std::printf("  trouble: %s\n", trouble.c_str());
            for (const std::string& move : player.LastMoves()) std::printf("    %s\n", move.c_str());
            SavePicture(engine, "month-" + std::to_string(day));
        };
        if (!std::getenv("PLAY_TRACE")) return;
        player.watch = [&](const std::string& move) {
            std::printf("%6.0f %s\n", engine::frameTime().time, move.c_str());
            // insert reports true only for a move not seen before, so a window that is left many
            // times in the month is pictured once.
            if (move.starts_with("leave ") && pictured.insert(move).second) SavePicture(engine, move);
        };
    }

    // Relies on being called once per second of game time: 600 calls on a stage are printed as 10
    // minutes. The second in which the change is noticed still counts for the old stage.
    void NoteStage() {
        ++seconds;
        atStalls += !Get<UIManager>().IsOpenedAModal() && !Get<GameplayManager>().IsInEventOffer();
        const std::string now = StageName();
        if (now == stage) return;
        std::printf("        stage %s took %.0f minutes, %.0f of them at the stalls\n", stage.c_str(), seconds / 60.0,
                    atStalls / 60.0);
        stage = now;
        seconds = atStalls = 0;
    }
};

/// PLAY_DAYS, PLAY_REPORT and PLAY_TRACE in the environment are explained in the README.
void MonthOfAFreePlayer(benchmark::State& state) {
    const char* wanted = std::getenv("PLAY_DAYS");
    // Text that is not a number gives 0, and then no day is played.
    const int days = wanted ? std::atoi(wanted) : 30;
    Month month;
    for (auto _ : state)
        for (int day = 1; day <= days; ++day) month.PlayHalfAnHour(day);
    if (!std::getenv("PLAY_REPORT")) return;
    for (const auto& [name, times] : month.taps) std::printf("%6d %s\n", times, name.c_str());
}
// A single iteration, as the library would otherwise choose the number of months itself.
BENCHMARK(MonthOfAFreePlayer)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
