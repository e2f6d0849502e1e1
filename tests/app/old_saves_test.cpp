// Players of earlier versions, who left in the middle of everything. Never change a save to make these pass: people
// have it.
#include <set>
#include <sstream>

#include "data/documents/LootingRecords.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "gameplay/actors/staff/Staff.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"
#include "support/SavedGame.h"

namespace Runtime {
namespace {

using engine::BigInt;

// Each test puts a stored save in with play(), at the moment it was closed, and compares the whole
// text of progress() with what that player had. A line too many fails as much as a missing one, so
// the expected texts also say which events neither run nor owe anything.
class OldSaves : public FeatureTest {
protected:
    /// Starts the game where the player had closed it.
    void play(const std::string& save, engine::DateTime closed) {
        // The running game is ended before its folder is wiped, so that it neither holds the old
        // store open nor writes into the folder that the save is copied to. The restart comes
        // last, because it has to read the installed save.
        end();
        std::filesystem::remove_all(dataFolder());
        std::filesystem::create_directories(dataFolder());
        installSave(save, dataFolder());
        // restart() takes the time that passes while the game is closed. The difference is
        // negative when the save was closed before the test's present, and then the clock goes
        // back to that moment.
        restart(closed - engine::DateTime::utcNow());
        closeWindows();
    }

    /// Where the player stands, and what he has in each event that runs or owes him something.
    static std::string progress() {
        // The text has one line for the stage and the gear and then one for each event that tell()
        // lets through. It ends with a newline, which is why the raw strings of the tests close on
        // a line of their own.
        const SaveLoadManager& save = player();
        const GameplayManager& stage = Get<GameplayManager>();
        std::ostringstream lines;
        lines << "stage " << stage.CurrentWorldId() << "-" << stage.CurrentStageId() << ", "
              << save.PlayerData->Resource()->OwnedCharacters.size() << " survivors, gear of the levels";
        for (const auto& [slot, gear] : save.PlayerLootingOperation->GetLootingEquipmentsDictionaryData())
            lines << " " << gear->Level;
        lines << "\n";
        // An event that is over but owes a place keeps its line, without a score. With a score of
        // 60, one claim and more to come, the line reads ": score 60, claimed 1, more to claim"
        // after the name. Zero claims and place 0 leave their parts out.
        const auto tell = [&](std::string_view event, bool isRunning, const BigInt& score, size_t claimed, bool isMore,
                              int owedPlace) {
            if (!isRunning && owedPlace == 0) return;
            lines << event << ":" << (isRunning ? " score " + score.toString() : "")
                  << (claimed ? ", claimed " + std::to_string(claimed) : "") << (isMore ? ", more to claim" : "")
                  << (owedPlace ? ", owed place " + std::to_string(owedPlace) : "") << "\n";
        };
        for (const EventId id : {EventId::BoatBreaker, EventId::EasterEgg, EventId::SlotMachine, EventId::ZombieHunt}) {
            const MiniEventSeason& event = MiniEventClaims::Season(id);
            const BigInt points = event.GetCurrentMilestonePoint();
            size_t reached = 0, claimed = 0;
            for (const auto& milestone : event.GetMilestones()) {
                // Both sums add a bool as 0 or 1. Two milestones reached and one claimed give 2 >
                // 1, which becomes "more to claim"; equal counts say nothing.
                reached += points >= milestone.milestoneRequired;
                claimed += event.IsClaimedMilestone(milestone.milestoneId);
            }
            // The place of the previous season counts as owed only until its rewards are claimed.
            // Afterwards 0 is handed over, and tell() drops the line if the event doesn't run
            // either.
            tell(engine::enumName(id), event.IsCanShow(), points, claimed, reached > claimed,
                 event.PreviousSeasonClaimedRewards() ? 0 : event.RankOrder());
        }
        for (const RushEventType type : engine::enumValues<RushEventType>()) {
            const PlayerEventRushOperation& rush = *save.GetRushOperation(type);
            tell(engine::enumName(type), rush.IsCanShow(), rush.GetCurrentRankResourceValue(),
                 rush.Quests().ClaimedCount(), rush.IsCanClaimAnyQuest(),
                 rush.PreviousSeasonClaimedRewards() ? 0 : rush.RankOrder());
        }
        const PlayerIntervalTournamentEventOperation& cups = *save.PlayerIntervalTournamentEventOperation;
        // No milestones are asked for here, so this line can hold only the score and an owed
        // place.
        tell("Tournament", cups.IsCanShow(), cups.Points(), 0, false,
             cups.ClaimedPreviousRewards() ? 0 : cups.PreviousRankOrder());
        const PlayerIntervalActivityEventOperation& activity = *save.PlayerIntervalActivityEventOperation;
        // Only milestone 1 is looked at, and the bool becomes a count: "claimed 1" says that the
        // first one is claimed, not how many are.
        for (const bool isTycoon : {true, false})
            tell(isTycoon ? "Activity" : "Activity of the map", activity.IsEventActive(isTycoon),
                 activity.GetCurrentPoints(isTycoon), activity.IsMilestoneClaimed(isTycoon, 1, false),
                 activity.CanClaimAnyReward(isTycoon), 0);
        const PlayerPVPArenaOperation& arena = *save.PlayerPVPArenaOperation;
        // The arena is passed as running without a check, so its line is there for every player.
        tell("Arena", true, arena.Elo(), arena.IsClaimedMasterMilestone(1), arena.CanClaimAnyMasterMilestone(),
             arena.ShouldClaimPreviousSeasonRewards() ? arena.PreviousSeasonRankOrder() : 0);
        const PlayerSpecialOfferEventOperation& offer = *save.PlayerSpecialOfferEventOperation;
        // What the line calls a score is the number of purchases. Without a purchase there is no
        // line, as for the player of nine days.
        const int bought = offer.GetCurrentBoughtTime(offer.ProductId());
        tell("Special offer", bought > 0, bought, 0, false, 0);
        const PlayerEventOfferOperation& map = *save.PlayerEventOfferOperation;
        size_t quests = 0;
        // Claims are kept by column, so the sizes of the columns add up to the number that is
        // printed.
        for (const auto& [column, claimed] : save.PlayerData->EventOffer()->QuestsClaimedRewards)
            quests += claimed.size();
        tell("Map with " + std::to_string(map.BuiltStallIds().size()) + " stalls", map.IsCanShow(), map.Score(), quests,
             false, map.ClaimedPreviousRewards() ? 0 : map.PreviousRankOrder());
        return lines.str();
    }

    static engine::DateTime day(int month, int day, int hour, int minute) {
        return {2026, month, day, hour, minute, 0, engine::DateTime::Mark::Utc};
    }
};

TEST_F(OldSaves, APlayerOfNineDaysGoesOn) {
    // The game starts twice in this test, in play() and in the restart() near the end, and each
    // start complains of both tables. That makes four troubles, announced before the first start.
    for (int start = 0; start < 2; ++start)
        for (const char* lostTable : {"general_rank/Looting", "general_rank/WeeklyTournament"})
            expectTrouble(lostTable);
    play("day-9", day(6, 10, 18, 31));
    EXPECT_EQ(progress(), R"(stage 3-1, 20 survivors, gear of the levels 17 18 19 19 17 19
SlotMachine: score 301, claimed 8
Looting: score 86, claimed 1
Tournament: score 1464
Activity of the map: score 0
Arena: score 1087, claimed 1
Map with 5 stalls: score 4059625584249, claimed 9
)");

    // Achievements that are newer than the player count what he did before.
    const auto reached = [] {
        // Each id is followed by a space, so the result is empty exactly when no achievement has a
        // level left to claim.
        std::string ids;
        const QuestBook quests = player().PlayerLifeTimeAchievementOperation->GetQuests();
        for (const auto& [id, quest] : player().PlayerData->Segment()->LifeTimeAchievementQuestsData)
            if (quests.HasUnclaimedLevel(*quest)) ids += std::to_string(id) + " ";
        return ids;
    };
    EXPECT_EQ(reached(), "38 57 62 75 76 79 80 81 83 88 89 91 ");
    press("_lifetimeBattlePassItemControl/_clickButton");
    const BigInt medals = owned(MoneyType::AchievementPoint);
    // One round for each of the twelve ids above; if that list changes, this count and the medals
    // below change with it. A window of received items is closed before the next tap, since it
    // would lie over the claim button.
    for (int quest = 0; quest < 12; ++quest) {
        doubleTap("_quests/_claimButton");
        settle();
        if (find(ModalIds::RECEIVED_ITEMS)) pressBack();
        settle();
    }
    EXPECT_EQ(owned(MoneyType::AchievementPoint), medals + 12);
    // The second look comes after a restart, so it is the stored claims that are checked and not
    // those in memory.
    restart();
    EXPECT_EQ(reached(), "");
}

TEST_F(OldSaves, ALatePlayerKeepsWhatEveryEventHoldsAndOwes) {
    // The events are set up from the remote settings before the save goes in, so that play()
    // starts it with these seasons in place.
    restartWithRemote(LatePlayer::Events());
    play("late", day(7, 1, 12, 2));
    // The second round reads the same text after a restart. Starting the game and closing its
    // windows must neither pay out a place that is owed nor drop a claim that is still open.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(progress(), R"(stage 9-7, 4 survivors, gear of the levels 1 1 1 1 1 1
BoatBreaker: score 2, claimed 1, more to claim, owed place 3
EasterEgg: score 20, claimed 1, more to claim, owed place 3
SlotMachine: score 20, claimed 1, more to claim, owed place 3
ZombieHunt: score 6, claimed 1, more to claim, owed place 3
Tactical: score 300, claimed 1, more to claim, owed place 1
Looting: score 300, claimed 1, more to claim, owed place 11
WinArena: score 300, claimed 1, more to claim, owed place 1
FeedPet: score 300, claimed 1, more to claim, owed place 2
Star: score 301, claimed 1, more to claim, owed place 1
EventCurrency: score 300, claimed 1, more to claim, owed place 11
Tournament: score 1230, owed place 3
Activity: score 60, claimed 1, more to claim
Activity of the map: score 60, claimed 1, more to claim
Arena: score 1000, claimed 1, more to claim, owed place 12
Special offer: score 1
Map with 3 stalls: score 9100, claimed 1, owed place 4
)");
        restart();
        closeWindows();
    }
}

TEST_F(OldSaves, AKitchenKeepsItsWorkersAndAWaitingReward) {
    play("kitchen", day(6, 3, 12, 1));
    // Characters that aren't staff give null in as<Staff>() and are passed over. The set makes the
    // order in which workers appear irrelevant, but it would also hide a worker who is there
    // twice.
    const auto workers = [] {
        std::set<int> ids;
        for (const auto& worker : Get<GameplayManager>().CurrentCharacters())
            if (const auto staff = worker.as<Staff>()) ids.insert(staff->CharacterId());
        return ids;
    };
    const std::set hired{3, 4, 5, 7};
    EXPECT_EQ(workers(), hired);
    const BigInt tickets = owned(MoneyType::LootingTicket);
    doubleTap("_stageQuestsItemControl/_claimButton");
    settle();
    // The seven tickets arrive at once, and the same sum is expected after the restart: the reward
    // was stored and isn't paid a second time.
    EXPECT_EQ(owned(MoneyType::LootingTicket), tickets + 7);
    restart();
    EXPECT_EQ(workers(), hired);
    EXPECT_EQ(owned(MoneyType::LootingTicket), tickets + 7);
}

}  // namespace
}  // namespace Runtime
