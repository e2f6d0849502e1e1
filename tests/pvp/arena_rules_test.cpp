// The arena's rules and its hosted side, without windows.
#include <set>

#include "ArenaTest.h"
#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/pvp/DailyRewardsBattleRankConfig.h"
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "core/tables/pvp/PVPFakePlayerConfig.h"
#include "core/tables/pvp/SeasonalRewardsBattleRankConfig.h"
#include "data/operations/QuestManager.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

// The fixture of the tests that call the arena and its service directly. Its helpers run a hosted
// request to its end and hand back the result, so a test reads like a sequence of finished steps.
struct ArenaRules : ArenaTest {
    static constexpr auto Successful = PVPResultType::Successful, Failed = PVPResultType::Failed;

    static PVPService& service() {
        // The newest season is set again before each use, because tests move the clock: after a
        // skipped week the same call has to work with the season that the clock now gives.
        Get<PVPService>().SetNewestSeason(Get<PVPService>().GetNewestSeasonId());
        return Get<PVPService>();
    }
    PVPResultType enter() { return hosted(service().CheckAndInitPlayerInNewSeason({})); }
    PVPResultType findOpponents() {
        // Rerolls first, like a player who asks for other opponents, so those found before are
        // passed over. A test that wants to keep the present opponents calls the service itself.
        arena().Reroll();
        return hosted(service().RunFindOpponentPlayersAndUpdateCurrentPlayerAsync({}));
    }
    // Reads the fields from the hosted document, so that a test sees what was really written there
    // and not the local copy.
    engine::json::Value stored(const std::string& id) { return hosted(documentOf(id).get()).fields; }
    static std::string realOpponents() {
        // Each id is followed by a space and the service's order is kept, so one string comparison
        // checks who was found, in which order, and that nobody else was.
        std::string ids;
        for (const auto& opponent : arena().OpponentPlayersPVP())
            if (!opponent->IsBot) ids += opponent->PlayerId + " ";
        return ids;
    }
};

// The rows hold the borders of moving between arenas. In arena 1 place 30 still moves up and 31
// stays, but a power of 300001 moves up even from place 99. In arena 3 place 90 stays and 91
// drops. Arena 6 is the top, so even its first place stays. Place 0 changes nothing, and the ranks
// 0 and 7, which lie outside, lead to arena 1.
TEST_F(ArenaRules, PlacesAndPowerDecideTheNextArena) {
    const struct {
        int rank, place;
        float power;
        int next;
    } cases[] = {{0, 1, 0, 1},  {7, 1, 0, 1},  {1, 99, 300001, 2}, {1, 30, 0, 2}, {1, 31, 0, 1}, {1, 200, 0, 1},
                 {3, 90, 0, 3}, {3, 91, 0, 2}, {6, 1, 0, 6},       {2, 0, 0, 2},  {4, 20, 0, 5}, {4, 71, 0, 3}};
    for (const auto& c : cases)
        EXPECT_EQ(arena().GetNewSeasonRank(c.rank, c.place, c.power), c.next) << c.rank << " " << c.place;
    // The first border is inclusive: 10000 still gives 1 and 10001 gives 2. With 2 as the second
    // argument 10001 gives 0.
    EXPECT_EQ(arena().GetRankRangeType(10000, 1), 1);
    EXPECT_EQ(arena().GetRankRangeType(10001, 1), 2);
    EXPECT_EQ(arena().GetRankRangeType(10001, 2), 0);
    EXPECT_EQ(arena().GetCurrentRankWarning(30),
              "At <color=#c1ff9c>#30</color> you will move up to <color=#c1ff9c>Scrap Pit</color>");
    EXPECT_NE(arena().GetCurrentRankWarning(500).find("stay"), std::string::npos);

    // A piece with 4e5 lifts the power beyond the limit of the first arena, so the text for the
    // same place 500 changes from staying to moving up.
    PlayerLootingOperation& looting = *player().PlayerLootingOperation;
    looting.AddLootingEquipment(looting.CreateNewLootingEquipmentData(1001, 1, RarityType::Common, 1, 4e5, 1, {}),
                                false);
    EXPECT_NE(arena().GetCurrentRankWarning(500).find("move up"), std::string::npos) << "who has outgrown the first";
}

// Entering a season has three outcomes here: joining an open table, using the present document
// again, and starting anew in the next table. The remote settings ask for 2 players a table, yet a
// table with eleven rivals still takes the player.
TEST_F(ArenaRules, AFullTableIsFollowedByANewOne) {
    restartWithRemote(R"({"pvp_ranking_config": {"elo_rate": 1, "ranks": [{"rank_id": 1, "number_player": 2}]},
        "pvp_season": {"seasons": {"first": "2026-01-05T00:00:00Z", "every_days": 7}}})");
    for (int i = 0; i < 11; ++i) addRival("r" + std::to_string(i), 1000, R"({"season_table": 3})");
    // Table 9 has the higher number but belongs to arena 2, so a player of arena 1 must not be led
    // there. The expected table is 3.
    addRival("higher-arena", 1000, R"({"season_table": 9, "season_start_rank": 2})");
    EXPECT_EQ(enter(), Successful);
    EXPECT_EQ(arena().SeasonTableId(), 3);

    hosted(documentOf(ownId()).update({{{"elo"}, 1234}}));
    EXPECT_EQ(enter(), Successful);
    EXPECT_EQ(arena().Elo(), 1234) << "a document of this season is used again";

    // A start rank that isn't the player's makes the document unfit for this season, so the next
    // entry replaces it: the rating is 1000 again and not 1234. With the twelfth rival added,
    // table 3 is full and the new place is in table 4.
    hosted(documentOf(ownId()).update({{{"season_start_rank"}, 7}}));
    addRival("twelfth", 1000);
    EXPECT_EQ(enter(), Successful);
    EXPECT_EQ(std::pair(arena().SeasonTableId(), arena().Elo()), std::pair(4, 1000));
}

TEST_F(ArenaRules, AFightIsNotRatedForWhoSignsInMeanwhile) {
    enter();
    const int elo = arena().Elo();
    auto rating = service().UpdateLocalPlayerEloOnServer(50, false, "0");
    // The request has to be under way still when the user changes. Had it already finished, the
    // rest of the test would prove nothing.
    ASSERT_FALSE(rating.isDone());
    player().SetUserId("another");
    // The rating was begun for the former user, so it reports false, and the 50 points go to
    // nobody.
    EXPECT_FALSE(hosted(std::move(rating)));
    EXPECT_EQ(arena().Elo(), elo);
}

// A read that fails must not be taken for a document that doesn't exist, because the game would
// then write a fresh one over the player's rating. The test breaks one kind of request after
// another and checks that each step fails without a trace and works when tried again.
TEST_F(ArenaRules, AFailedReadIsNoMissingDocument) {
    enter();
    arena().ClaimPreviousSeasonRewards();
    // The rating is changed on the host, and the search that follows brings it into the local
    // data. That makes 1300 the value that must survive the failures below.
    hosted(documentOf(ownId()).update({{{"elo"}, 1300}}));
    findOpponents();
    FailingCloud cloud;
    for (int requests = 0; requests < 3; ++requests) expectTrouble("refused on purpose");
    // Entering, searching and rating each begin with a read, so all three have to report the
    // failure. The empty list of written documents shows that none went on to write.
    cloud.fail(Request::Get);
    EXPECT_EQ(enter(), Failed);
    EXPECT_EQ(findOpponents(), Failed);
    EXPECT_FALSE(hosted(service().UpdateLocalPlayerEloOnServer(12, false, "0")));
    // A week later the season is over, and the check of the old season has to fail in the same way
    // instead of closing it with a made-up result.
    skipHours(7 * 24);
    EXPECT_EQ(hosted(service().CheckRankOldSeason({})), Failed);
    EXPECT_TRUE(cloud.written.empty());
    EXPECT_EQ(arena().Elo(), 1300);

    // Now the read works and the query for the old table's players fails. The final place can't be
    // known without them, so this is a failure as well.
    cloud.fail(Request::Find);
    EXPECT_EQ(hosted(service().CheckRankOldSeason({})), Failed);
    cloud.mend();
    EXPECT_EQ(hosted(service().CheckRankOldSeason({})), Successful);
    // Entering the new season needs a query for a table and then a write of the new document.
    // Whichever of them fails, the entry fails as a whole and can be repeated.
    for (const Request failing : {Request::Find, Request::Set}) {
        cloud.fail(failing);
        EXPECT_EQ(enter(), Failed);
    }
    cloud.mend();
    EXPECT_EQ(enter(), Successful);
    // First place with 1300 moves the player to arena 2, and the old place and rating are kept for
    // the reward in spite of the failed tries.
    EXPECT_EQ(std::tuple(arena().Rank(), arena().PreviousSeasonRankOrder(), arena().PreviousSeasonElo()),
              std::tuple(2, 1, 1300));
    EXPECT_FALSE(arena().CollectPreviousSeasonReward().empty());
    // The first call used up the reward, so the second has nothing to pay.
    EXPECT_TRUE(arena().CollectPreviousSeasonReward().empty());
}

// The player stands at 1000 with seven rivals below, from 990 to 930, and two above, at 1010 and
// 1020. A search brings seven real players, and bots take the places that are left.
TEST_F(ArenaRules, OpponentsAreTheClosestAndBotsFillUp) {
    for (const int id : {1001, 2008, 3003}) wear(id, 100, 20);
    enter();
    for (int i = 1; i <= 7; ++i) addRival("below" + std::to_string(i), 1000 - 10 * i);
    for (int i = 1; i <= 2; ++i) addRival("above" + std::to_string(i), 1000 + 10 * i);
    // At 1001 this rival would be the closest of all, but it plays at another table and must not
    // appear.
    addRival("elsewhere", 1001, R"({"season_table": 2})");
    EXPECT_EQ(hosted(service().GetPlayersRankingInNewestSeasonAsync({})), Successful);
    EXPECT_EQ(findOpponents(), Successful);
    EXPECT_EQ(realOpponents(), "above1 above2 below1 below2 below3 below4 below5 ");

    std::set<std::string> names;
    std::set<int> faces, ratings;
    for (const auto& bot : arena().GetAllBots()) {
        names.insert(bot->PlayerName);
        faces.insert(bot->PlayerAvatarId);
        ratings.insert(bot->Elo);
        // The weakest rival, below7, has 1000 - 70 = 930, so no bot pushes a real player down.
        EXPECT_LT(bot->Elo, 930) << "not above the table's weakest";
        EXPECT_EQ(bot->Equipments.size(), 3u);
        EXPECT_GT(bot->Power, 90);
    }
    // Sets drop duplicates, so a size of eight means that the eight bots differ in name, in face
    // and in rating.
    EXPECT_EQ(std::tuple(names.size(), faces.size(), ratings.size()), std::tuple(8u, 8u, 8u));
    // Bots are dressed after the three pieces that the player wears. Their values have to be
    // changed on copies, or the player's own piece would lose its 100 health.
    EXPECT_EQ(looting().GetLootingEquipmentData(1)->Hp, 100) << "the player's own gear is untouched";

    // With seven real opponents found, ten cards need bots as well. The closest from above come
    // first, then the closest from below.
    const PVPPlayers cards = arena().ChooseOpponents(10);
    ASSERT_EQ(cards.size(), 10u);
    EXPECT_EQ(cards[0]->PlayerId + cards[1]->PlayerId + cards[2]->PlayerId, "above1above2below1");
    arena().UpdateCurrentPlayerRankOrder();
    // Above the player's 1000 stand 1010 and 1020, which makes this the third place.
    EXPECT_EQ(arena().RankOrder(), 3);
    EXPECT_FALSE(arena().ShouldUpdateCurrentDataAndOpponentsData());
    // The helper rerolls, so the seven shown before are passed over and just below6 and below7 are
    // left at this table.
    EXPECT_EQ(findOpponents(), Successful);
    EXPECT_EQ(realOpponents(), "below6 below7 ") << "who pays for others doesn't get the same again";
    // Opponents count as fresh right after a search and as outdated after 480 seconds.
    skip(engine::TimeSpan::fromSeconds(480));
    EXPECT_TRUE(arena().ShouldUpdateCurrentDataAndOpponentsData());
}

// The rival of the first fight is measured against the player's present power, so the share stays
// near 0.8 whatever is worn: for a power of 1000 the rival has between 790 and 810.
TEST_F(ArenaRules, TheFirstRivalIsWeakerWhateverThePlayerWears) {
    const auto share = [&] {
        // The bots are made anew at each call, since those made earlier would be measured against
        // older gear.
        hosted(arena().CreateBotsForTuts({}));
        const auto power = PlayerPVPArenaOperation::GetCombatPower;
        return power(*arena().PlayersForTut()[0]) / power(*arena().GetMyCurrentPlayer());
    };
    for (int finds = 1; finds <= 30; ++finds) {
        looting().AddLootingEquipment(looting().CreateNewLootingEquipmentData());
        EXPECT_NEAR(share(), 0.8, 0.01) << "after " << finds << " finds";
    }
    // The advanced player is made before the restart, so that the game loads it like a saved one.
    LatePlayer::Make();
    restart();
    EXPECT_NEAR(share(), 0.8, 0.01) << "with companions of every kind";
}

// Bots grow with the player's gear at each refresh but keep name, face, equipment and rating, so
// that the player meets the same opponent again.
TEST_F(ArenaRules, BotsTrainLikeThePlayerAndLookAsBefore) {
    wear(1001, 30, 5);
    enter();
    findOpponents();
    const auto bot = arena().GetAllBots().front();
    // The values are copied because the refresh changes the same bot object. Read through the
    // pointer afterwards, old and new would be equal.
    const float power = bot->Power;
    const std::tuple looks(bot->PlayerName, bot->PlayerAvatarId, bot->Equipments[0].Id, bot->Elo);
    looting().AddLootingEquipment(looting().CreateNewLootingEquipmentData(1001, 1, RarityType::Ultimate, 1));
    // The opponents have to be outdated before they are refreshed. The service is then called
    // without the reroll of findOpponents, which would ask for others.
    skip(engine::TimeSpan::fromSeconds(480));
    hosted(service().RunFindOpponentPlayersAndUpdateCurrentPlayerAsync({}));
    EXPECT_GT(bot->Power, 1.5f * power);
    EXPECT_EQ(std::tuple(bot->PlayerName, bot->PlayerAvatarId, bot->Equipments[0].Id, bot->Elo), looks);
}

// Documents of other players can hold anything, so a profile is either brought into valid ranges
// or left out, and one bad profile must not spoil the list for the rest.
TEST_F(ArenaRules, StrangersDocumentsDoNoHarm) {
    enter();
    // The field inside the document claims the player's own id. The document's name counts, so the
    // rival is still listed as thief and the player's rating stays 1000.
    addRival("thief", 5, R"({"_id": ")" + ownId() + R"("})");
    // Two queries meet the broken profile, the search for opponents and the ranking, and each
    // reports it once.
    for (int queries = 0; queries < 2; ++queries) expectTrouble("the profile broken is left out");
    addRival("broken", 1000, R"({"equipments": 5})");
    addRival("wild", 1100,
             R"({"name": "<color=red>{0}\nxxxxxxxxxxxxxxxxxxxxxxxxxxxxxx", "avatar_id": 999, "power": 1e99,
        "pet": {"id": 999}, "flag": {"id": 1, "rarity": 77}, "zombie_pet_data": [{"id": 999}], "costumes": [{"id": 7}],
        "equipments": [{"id": 9999}, {"id": 1001, "slot": 5, "hp": 1e99}, {"id": 1011}], "season_log": "[{"})");
    // One of these three entries is kept: an id shaped like a path and one of 1000 characters are
    // no ids of players.
    const std::string log =
        R"([{"id": "../x", "time": 2}, {"id": "wild", "time": 1}, {"id": ")" + std::string(1000, 'x') + "\"}]";
    hosted(documentOf(ownId()).update({{{"season_log"}, log}}));
    EXPECT_EQ(findOpponents(), Successful);
    EXPECT_EQ(hosted(service().GetPlayersRankingInNewestSeasonAsync({})), Successful);
    EXPECT_EQ(arena().Elo(), 1000);
    EXPECT_EQ(realOpponents(), "wild thief ");
    EXPECT_EQ(arena().GetLogs().size(), 1u);

    const auto wild = arena().GetOpponentDataByPlayerId("wild");
    // The opening bracket is replaced so that it can't begin a text tag, the line break becomes a
    // space, and the name is cut after 24 characters.
    EXPECT_EQ(wild->PlayerName, "‹color=red>{0} xxxxxxxxx");
    // An unknown face falls back to 1, an unknown pet or a flag of impossible rarity to -1, which
    // stands for none, and a power of 1e99 to 0.
    EXPECT_EQ(std::tuple(wild->PlayerAvatarId, wild->Pet.Id, wild->Flag.Id, wild->Power), std::tuple(1, -1, -1, 0.f));
    EXPECT_TRUE(wild->ZombiePets.empty() && wild->Costumes.empty());
    // Of three pieces one is left. It stands in slot 1 with 0 health, whatever the document
    // claimed with slot 5 and 1e99.
    ASSERT_EQ(wild->Equipments.size(), 1u);
    EXPECT_EQ(std::pair(int(wild->Equipments[0].Slot), wild->Equipments[0].Hp), std::pair(1, 0.f));
    // The stored log breaks off after its first brackets. Recording a fight starts a new log with
    // one entry instead of failing.
    hosted(service().UpdateFightPlayerEloAndRecordLogOnServer(false, "wild", -16));
    EXPECT_EQ(PVPProfiles::ReadLog(stored("wild")["season_log"].text()).size(), 1u);
}

// The opponent of a revenge may sit at another table and so be missing from the opponents found.
// Rating has to reach that player through the id in the log.
TEST_F(ArenaRules, ARevengeReachesWhoIsOnlyInTheLog) {
    enter();
    std::vector<PVPLogItemData> full;
    // Ten entries fill the log, with old1 as the oldest, so the entry added below has to push one
    // out.
    for (int time = 1; time <= 10; ++time) full.push_back({"old" + std::to_string(time), true, 1, time});
    addRival("far", 4, R"({"season_table": 2})");
    hosted(documentOf("far").update({{{"season_log"}, PVPProfiles::WriteLog(full)}}));
    // The player's log holds one attack by far that was fended off and one that was lost. A
    // revenge settles the lost one.
    hosted(documentOf(ownId()).update(
        {{{"season_log"}, PVPProfiles::WriteLog({{"far", true, 3, 6}, {"far", false, -20, 5}})}}));
    findOpponents();

    // The lost revenge takes 3 points, from 1000 to 997, and the won one adds 6, which gives the
    // 1003 stored in the end.
    EXPECT_TRUE(hosted(service().UpdateLocalPlayerEloOnServer(-3, true, "far")));
    EXPECT_EQ(arena().GetLogs().size(), 2u) << "a lost revenge can be tried again";
    EXPECT_TRUE(hosted(service().UpdateLocalPlayerEloOnServer(6, true, "far")));
    hosted(service().UpdateFightPlayerEloAndRecordLogOnServer(false, "far", -6));
    ASSERT_EQ(arena().GetLogs().size(), 1u);
    EXPECT_TRUE(arena().GetLogs().front().IsWin) << "the defeat is avenged, and what the player had fended off stays";
    EXPECT_EQ(stored(ownId())["elo"].integer(), 1003);
    // 4 - 6 would be below zero, but a stored rating doesn't fall under 1.
    EXPECT_EQ(stored("far")["elo"].integer(), 1);
    const auto log = PVPProfiles::ReadLog(stored("far")["season_log"].text());
    ASSERT_EQ(log.size(), 10u);
    // The newest entry stands first, so the player's attack leads, old1 is gone and old2 closes
    // the list of ten.
    EXPECT_EQ(log.front().PlayerId + " " + log.back().PlayerId, ownId() + " old2");
}

// Quests belong to a day and master points to a week. The test crosses both borders, once with a
// restart and once in a running game.
TEST_F(ArenaRules, ANewDayStartsTheQuestsAnewAndAWeekThePoints) {
    enter();
    const QuestConfigItem fights = PlayerPVPArenaOperation::MasterRewardsBattleRankConfig().quests.at(0);
    // Looks the quest up at each call, because a new day replaces the set of quests and an entry
    // held from before keeps showing the old day.
    const auto fought = [&] { return arena().Quests().Find(fights.questId)->CurrentValue; };
    EXPECT_TRUE(arena().CollectQuest(fights).empty());
    // Four fights of the first day must not be added to the two of the next: the expected value is
    // 2 and not 6. Those two are counted before the daily update runs, which must not wipe them.
    Get<QuestManager>().UpdateQuests(QuestType::FightArena, 0, 4);
    restart(engine::TimeSpan::fromDays(1));
    Get<QuestManager>().UpdateQuests(QuestType::FightArena, 0, 2);
    hosted(service().UpdateDailyRewardAndRank());
    EXPECT_EQ(fought(), 2) << "what was done before the visit counts for the new day";

    // Kept on purpose: the old entry still reads 2 after the day has changed, while a new lookup
    // finds 1.
    const auto yesterdays = arena().Quests().Find(fights.questId);
    skipHours(24);
    Get<QuestManager>().UpdateQuests(QuestType::FightArena, 0, 1);
    EXPECT_EQ(yesterdays->CurrentValue, 2);
    EXPECT_EQ(fought(), 1);

    // 150 points reach two milestones, and both are paid by one call. The second call finds them
    // claimed.
    setOwned(MoneyType::MasterPoint, 150);
    EXPECT_EQ(arena().CollectMasterMilestones().size(), 2u);
    EXPECT_TRUE(arena().CollectMasterMilestones().empty());
    skipHours(7 * 24);
    // The running game needs a moment to notice the new week. Then the points are back at 0 and
    // the milestones can be earned again.
    run(1);
    EXPECT_EQ(owned(MoneyType::MasterPoint), 0);
    EXPECT_FALSE(arena().IsClaimedMasterMilestone(1));
}

// Checks the tables themselves, because a gap in the bands or an unknown id would otherwise show
// up late, as a missing prize or a bot that can't be dressed.
TEST_F(ArenaRules, TheTablesPayEveryPlaceAndDressEveryBot) {
    DataConfigManager& tables = Get<DataConfigManager>();
    for (const auto* tiers : {&tables.GetData<DailyRewardsBattleRankConfig>()->tiers,
                              &tables.GetData<SeasonalRewardsBattleRankConfig>()->tiers})
        for (const auto& tier : *tiers) {
            // Bands must join without gap or overlap: after one for the places 1 to 3 the next has
            // to begin at 4. The last one ends at 1000, which leaves 1001 here.
            int next = 1;
            for (const auto& row : tier.items) {
                EXPECT_EQ(row.highestRankApply, next);
                next = row.lowestRankApply + 1;
            }
            EXPECT_EQ(next, 1001) << "a band without an end would be shown and never paid";
        }
    for (const auto& bot : tables.GetData<PVPFakePlayerConfig>()->items) {
        // The lookups throw when a bot has nothing for a slot or an id, so each of the six slots
        // and each tactical piece in the table is tried.
        for (int slot = 1; slot <= 6; ++slot) EXPECT_NO_THROW(bot.GetEquipmentData(LootingEquipmentCostumeType(slot)));
        for (const auto& [id, row] : tables.GetData<LootingTacticalEquipmentConfig>()->map)
            EXPECT_NO_THROW(bot.GetTacticalEquipmentData(id));
        for (const auto& skin : bot.skinIds) EXPECT_TRUE(tables.GetData<CharacterConfig>()->map.find(skin.skinId));
        // Weak and strong sets are checked alike: each piece they name has to exist in the
        // equipment table.
        const auto expectKnown = [&](const auto& sets) {
            for (const auto& set : sets)
                for (const auto& piece : set.equipmentIds)
                    EXPECT_TRUE(tables.GetData<LootingEquipmentConfig>()->map.find(piece.equipmentId));
        };
        expectKnown(bot.weakSetIds);
        expectKnown(bot.strongSetIds);
    }
}

}  // namespace
}  // namespace Runtime
