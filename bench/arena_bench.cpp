// The arena's queries in a busy season, in the local database and in a hosted one; a crowd at one leaderboard.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <deque>

#include "engine/cloud/LocalDocuments.h"
#include "engine/cloud/PostgresDocuments.h"
#include "engine/frame/Core.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "pvp/service/PVPSeasonStore.h"
#include "support/TestHost.h"

using namespace engine;
using namespace Runtime;

namespace {

// Numbers 0 to 9999 fill tables 1 to 91: ninety with 110 players each and the last with 100.
constexpr int Profiles = 10'000, InATable = 110;

/// All in the first arena, so that only the table's id tells them apart; as large as those of the middle game.
json::Value someProfile(int number, SeededRandom& random) {
    const auto player = make<PVPPlayer>();
    player->PlayerName = "Player " + std::to_string(number);
    // Whole division keeps neighbours together: numbers 4290 to 4399 all land in table 40.
    player->SeasonTableId = 1 + number / InATable;
    player->Elo = random.range(900, 1400);
    player->MMS = float(player->Elo) * 0.7f;
    const PVPPlayerEquipmentData gear{1, 1001, 20, 310, 42, {{Looting::StatType::Crit, 0.02f}}, RarityType::Epic, 1};
    player->Equipments = decltype(player->Equipments)::make(std::vector(6, gear));
    player->TacticalEquipments = decltype(player->TacticalEquipments)::make({12, {-1, 3, 5, false}});
    player->Survivors = decltype(player->Survivors)::make({12, {4, 3, 0, 0}});
    return cloud::toFields(*player);
}

// Drives the frame loop until the task is done, since nothing else moves it on in these
// benchmarks. Each turn counts as a sixtieth of a second for the loop, whatever the clock says.
template <class T>
T resultOf(const Task<T>& task) {
    while (!task.isDone()) the<FrameLoop>().step(1 / 60.f);
    return task.result();
}

void ArenaLobbyQueries(benchmark::State& state) {
    // The process id keeps two runs at the same time out of each other's database.
    const auto folder = std::filesystem::temp_directory_path() / ("gravelot-arena-" + std::to_string(getpid()));
    {
        Core core;
        cloud::LocalDocuments client(folder / "documents.db");
        const cloud::Collection season(client, "pvp_season/pvp_season_1", "pvp_col");
        SeededRandom random(1);
        // The factor is a long long because the ids reach about ten to the power of 13, far beyond
        // an int.
        for (int i = 0; i < Profiles; ++i)
            resultOf(season.document(std::to_string(1'000'000'007ll * i)).set(someProfile(i, random)));

        const PVPTable table{40, 1, 0, 0};
        for (auto _ : state) {
            // One round stands for a whole visit to the lobby: a count and four searches, one
            // after the other. Their sum goes into the counter, which shows whether the queries
            // found anything.
            size_t found = size_t(resultOf(season.count(table.Members())));
            for (const cloud::Query& query :
                 {table.NewestOfItsKind(), table.Closest(800, true), table.Closest(800, false), table.Ranking()})
                found += resultOf(season.find(query)).size();
            state.counters["found"] = double(found);
        }
    }
    // The block above has closed the client and the core by now, so no database is open when its
    // folder goes.
    std::filesystem::remove_all(folder);
}
BENCHMARK(ArenaLobbyQueries)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(20);

// Leaves the token on the client and returns the user's id. Callers do this before they touch any
// document.
std::string signIn(cloud::PostgresDocuments& client) {
    const json::Value user = resultOf(client.call("sign_in", {""}));
    client.token = user["token"].text();
    return user["id"].text();
}

/// The same profile again and again, with other ratings; the members of a table lie far apart.
std::unique_ptr<TestHost> hostWithABusySeason() {
    auto host = std::make_unique<TestHost>();
    SeededRandom random(1);
    // The right side of || wins, so the generated table and ratings replace those of the profile.
    // 100,000 rows over 909 tables give 110 or 111 members each, 909 rows apart, and md5 scatters
    // their ids. Ratings run from 900 to 1398. The dollar quotes spare the JSON any escaping, and
    // analyze gives the planner fresh statistics.
    host->run(
        "set search_path = inside; insert into documents (collection, id, fields) "
        "select 'pvp_season/pvp_season_1/pvp_col', md5(n::text), $$" +
        someProfile(0, random).toJson() +
        "$$::jsonb || jsonb_build_object('season_table', 1 + n % 909, 'elo', 900 + n % 499, 'mms', "
        "(900 + n % 499) * 0.7) from generate_series(1, 100000) n; analyze");
    return host;
}

void HostedArenaQuery(benchmark::State& state) {
    // Static, so the costly filling happens once, outside the timed loop, and the three queries
    // share one host.
    static const auto host = hostWithABusySeason();
    const Core core;
    cloud::PostgresDocuments client(host->player);
    signIn(client);
    const cloud::Collection season(client, "pvp_season/pvp_season_1", "pvp_col");
    const PVPTable table{40, 1, 0, 0};
    const cloud::Query queries[] = {table.Closest(800, true), table.Ranking(), table.NewestOfItsKind()};
    for (auto _ : state) state.counters["found"] = double(resultOf(season.find(queries[state.range()])).size());
}
BENCHMARK(HostedArenaQuery)->DenseRange(0, 2)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(50);

void FiftyJoinAHostedLeaderboard(benchmark::State& state) {
    const TestHost host;
    const Core core;
    std::deque<cloud::PostgresDocuments> clients;
    std::vector<std::string> ids;
    // 51 clients: the first creates the leaderboard, the other fifty join it. A deque leaves its
    // elements where they are as it grows.
    for (int i = 0; i <= 50; ++i) ids.push_back(signIn(clients.emplace_back(host.player)));
    const std::string path = "general_rank/rush/data/first";
    resultOf(clients[0].set(
        path, cloud::Fields{{"count_joined", 1}, {"platform", 0}, {"member", cloud::Fields{{ids[0], 0}}}}));
    for (auto _ : state) {
        std::vector<Task<>> joins;
        // All fifty updates are begun before the first is waited for, so they compete for one
        // document. Each adds to the count by an increment and sets its own key under member,
        // instead of writing back a whole it has read.
        for (size_t i = 1; i < clients.size(); ++i)
            joins.push_back(clients[i].update(path, {cloud::increment({"count_joined"}, 1), {{"member", ids[i]}, 0}}));
        for (const Task<>& join : joins) resultOf(join);
    }
    const json::Value table = resultOf(clients[0].get(path)).fields;
    // Without the creator both counters read 50 when no join was lost. A second iteration would
    // raise the count again but not the members, hence the single one below.
    state.counters["counted"] = double(table["count_joined"].integer() - 1);
    state.counters["members"] = double(table["member"].as<cloud::Fields>()->size() - 1);
}
BENCHMARK(FiftyJoinAHostedLeaderboard)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(1);

}  // namespace
