// The arena's queries in a local database with a busy season.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include "engine/cloud/LocalDocuments.h"
#include "engine/frame/Core.h"
#include "engine/number/Random.h"
#include "pvp/service/PVPSeasonStore.h"

using namespace engine;
using namespace Runtime;

namespace {

constexpr int Profiles = 10'000, InATable = 110;

/// All in the first arena, so that only the table's id tells them apart; as large as those of the middle game.
json::Value someProfile(int number, SeededRandom& random) {
    const auto player = make<PVPPlayer>();
    player->PlayerName = "Player " + std::to_string(number);
    player->SeasonTableId = 1 + number / InATable;
    player->Elo = random.range(900, 1400);
    player->MMS = float(player->Elo) * 0.7f;
    const PVPPlayerEquipmentData gear{1, 1001, 20, 310, 42, {{Looting::StatType::Crit, 0.02f}}, RarityType::Epic, 1};
    player->Equipments = decltype(player->Equipments)::make(std::vector(6, gear));
    player->TacticalEquipments = decltype(player->TacticalEquipments)::make({12, {-1, 3, 5, false}});
    player->Survivors = decltype(player->Survivors)::make({12, {4, 3, 0, 0}});
    return cloud::toFields(*player);
}

void ArenaLobbyQueries(benchmark::State& state) {
    const auto folder = std::filesystem::temp_directory_path() / ("gravelot-arena-" + std::to_string(getpid()));
    {
        Core core;
        cloud::LocalDocuments client(folder / "documents.db");
        const cloud::Collection season(client, "pvp_season/pvp_season_1", "pvp_col");
        const auto wait = [&](const auto& task) {
            while (!task.isDone()) core.step();
            return task.result();
        };
        SeededRandom random(1);
        for (int i = 0; i < Profiles; ++i)
            wait(season.document(std::to_string(1'000'000'007ll * i)).set(someProfile(i, random)));

        const PVPTable table{40, 1, 0, 0};
        for (auto _ : state) {
            size_t found = size_t(wait(season.count(table.Members())));
            for (const cloud::Query& query :
                 {table.NewestOfItsKind(), table.Closest(800, true), table.Closest(800, false), table.Ranking()})
                found += wait(season.find(query)).size();
            state.counters["found"] = double(found);
        }
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(ArenaLobbyQueries)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(20);

}  // namespace
