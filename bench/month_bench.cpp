#include <benchmark/benchmark.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "app/ui/VideoPlayerManager.h"
#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Engine.h"
#include "engine/app/Finger.h"
#include "engine/services/Services.h"
#include "gameplay/stage/GameplayManager.h"
#include "play/player/SimplePlayer.h"
#include "ui/home/HomeTotalBoostItemControl.h"

using namespace Runtime;
using engine::DateTime;

namespace {

/// One sitting: the game runs in no time, by a clock of its own.
struct Sitting {
    engine::Engine engine;
    const engine::Services services;
    const engine::Installed<Singles> singles;

    explicit Sitting(const std::filesystem::path& folder)
        : services(engine::Settings(), {folder / "data", folder / "hosted"}) {
        engine.load("game");
        const auto isShown = [](const char* name) { return bool(engine::finger::find(name)); };
        while (!isShown(ScreenIds::HOME) || isShown(ActivityIds::LOADING)) {
            if (isShown("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
            usleep(500);  // stores work beside the frames
            engine.step();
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
    std::printf("day %2d  stage %s  profit %s  power %.0f  rating %d ", day, StageName().c_str(),
                HomeTotalBoostItemControl::TotalText().c_str(), double(player.PlayerLootingOperation->GetCombatPower()),
                player.PlayerPVPArenaOperation->Elo());
    for (const engine::EnumEntry& money : engine::enumInfo<MoneyType>().entries())
        if (const engine::BigInt amount = player.PlayerResourceOperation->GetResource(MoneyType(money.value));
            amount > 0)
            std::printf(" %s %s", std::string(money.name).c_str(), engine::toText(amount).c_str());
    std::printf("\n");
    std::fflush(stdout);
}

/// Thirty days of calendar, half an hour a day; PLAY_DAYS in the environment gives another number. Prints each day's
/// end. PLAY_REPORT also tells what was tapped.
void MonthOfAFreePlayer(benchmark::State& state) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "gravelot-month-bench";
    std::filesystem::remove_all(folder);
    const char* wanted = std::getenv("PLAY_DAYS");
    const int days = wanted ? std::atoi(wanted) : 30;
    std::map<std::string, int> taps;
    std::set<std::string> left;
    std::string stage = "1-1";
    int seconds = 0;
    for (auto _ : state)
        for (int day = 1; day <= days; ++day) {
            const DateTime start =
                DateTime(2026, 6, 1, 18, 0, 0, DateTime::Mark::Utc) + engine::TimeSpan::fromDays(day);
            DateTime::setClock([start] {
                return engine::has<engine::FrameLoop>()
                           ? start + engine::TimeSpan::fromSeconds(engine::frameTime().unscaledTime)
                           : start;
            });
            Sitting game(folder);
            SimplePlayer player(SimplePlayer::Interest::Everything);
            player.Windows().complain = [&](const std::string& trouble) {
                std::printf("  trouble: %s\n", trouble.c_str());
                for (const std::string& move : player.Windows().LastMoves()) std::printf("    %s\n", move.c_str());
                const std::string picture = "build/pictures/month-" + std::to_string(day) + ".png";
                engine::writePng(game.engine.picture(), picture);
            };
            if (std::getenv("PLAY_TRACE"))
                player.Windows().watch = [&](const std::string& move) {
                    std::printf("%6.0f %s\n", engine::frameTime().time, move.c_str());
                    if (move.starts_with("leave ") && left.insert(move).second)
                        engine::writePng(game.engine.picture(), "build/pictures/" + move + ".png");
                };
            for (int second = 0; second < 1800; ++second) {
                player.Act();
                ++seconds;
                if (const std::string now = StageName(); now != stage) {
                    std::printf("        stage %s took %.0f minutes\n", stage.c_str(), seconds / 60.0);
                    stage = now;
                    seconds = 0;
                }
                for (int frame = 0; frame < 30; ++frame) game.engine.step(1 / 30.f);
            }
            PrintBalances(day);
            for (const auto& [name, times] : player.Windows().Taps()) taps[name] += times;
        }
    DateTime::setClock({});
    if (std::getenv("PLAY_REPORT"))
        for (const auto& [name, times] : taps) std::printf("%6d %s\n", times, name.c_str());
    std::filesystem::remove_all(folder);
}
BENCHMARK(MonthOfAFreePlayer)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
