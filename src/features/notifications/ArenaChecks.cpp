/*
 * Decides when the arena's notification dots are due. Every check hands its base a level, the
 * resources it watches and the messages it listens for, and is then registered with
 * NOTIFICATION_CHECK. IsDue keeps no state of its own and mostly puts one question to the player's
 * arena operation. The two checks that need a ticket use level 1, the others level 2.
 */
#include "core/config/DataConfigManager.h"
#include "core/tables/pvp/DailyRewardsBattleRankConfig.h"
#include "data/operations/pvp/PVPUtil.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"
#include "features/notifications/NotificationCheck.h"

namespace Runtime {
namespace {

// The inherited constructor lets each check pass its level, resources and messages straight on to
// NotificationCheck.
struct ArenaCheck : NotificationCheck {
    using NotificationCheck::NotificationCheck;
    // Static, so that lambdas without a capture can call it, and const, so that a check can ask
    // the arena but not change it.
    static const PlayerPVPArenaOperation& Arena() { return *Player().PlayerPVPArenaOperation; }
};

struct NotificationCheckCanClaimArenaQuests : ArenaCheck {
    NotificationCheckCanClaimArenaQuests() : ArenaCheck(2, {}, {UpdateArenaQuestState}) {}
    bool IsDue() const override { return Arena().Quests().CanClaimAny(); }
};
NOTIFICATION_CHECK(CanClaimArenaQuests, NotificationCheckCanClaimArenaQuests);

struct NotificationCheckCanClaimDailyRewardsPVP : ArenaCheck {
    NotificationCheckCanClaimDailyRewardsPVP() : ArenaCheck(2, {}, {UpdatePVPDayRewards}) {}
    bool IsDue() const override {
        const auto table = Get<DataConfigManager>().GetData<DailyRewardsBattleRankConfig>();
        // The order matters: an empty table ends the question before GetData looks up the tier for
        // the player's rank. Within that tier a single row that pays for the daily order is
        // enough.
        return !Arena().ClaimedDailyRankRewards() && !table->tiers.empty() &&
               std::ranges::any_of(table->GetData(Arena().Rank()).items,
                                   [](const auto& row) { return row.Pays(Arena().DailyRankOrder()); });
    }
};
NOTIFICATION_CHECK(CanClaimDailyRewardsPVP, NotificationCheckCanClaimDailyRewardsPVP);

struct NotificationCheckCanClaimMasterRewards : ArenaCheck {
    NotificationCheckCanClaimMasterRewards()
        : ArenaCheck(2, {MoneyType::MasterPoint}, {UpdateClaimMasterMilestoneState}) {}
    bool IsDue() const override { return Arena().CanClaimAnyMasterMilestone(); }
};
NOTIFICATION_CHECK(CanClaimMasterRewards, NotificationCheckCanClaimMasterRewards);

/// The lobby hands the season's reward over by itself.
struct NotificationCheckCanClaimSeasonRewardsPVP : ArenaCheck {
    NotificationCheckCanClaimSeasonRewardsPVP() : ArenaCheck(2, {}, {}) {}
    bool IsDue() const override { return false; }
};
NOTIFICATION_CHECK(CanClaimSeasonRewardsPVP, NotificationCheckCanClaimSeasonRewardsPVP);

struct NotificationCheckCanFightPVP : ArenaCheck {
    // The ticket balance is all the answer depends on, so no message is needed.
    NotificationCheckCanFightPVP() : ArenaCheck(1, {MoneyType::PVPTicker}, {}) {}
    bool IsDue() const override { return Owns(MoneyType::PVPTicker, 1); }
};
NOTIFICATION_CHECK(CanFightPVP, NotificationCheckCanFightPVP);

struct NotificationCheckCanRevengePVP : ArenaCheck {
    NotificationCheckCanRevengePVP() : ArenaCheck(1, {MoneyType::PVPTicker}, {UpdatePVPSeason}) {}
    bool IsDue() const override {
        // Due when at least one logged fight was not won and a ticket is there to answer it. An
        // empty log counts as all won, so it leaves the dot dark.
        return Owns(MoneyType::PVPTicker, 1) && !std::ranges::all_of(Arena().GetLogs(), &PVPLogItemData::IsWin);
    }
};
NOTIFICATION_CHECK(CanRevengePVP, NotificationCheckCanRevengePVP);

struct NotificationCheckNewDayPVP : ArenaCheck {
    NotificationCheckNewDayPVP() : ArenaCheck(2, {}, {UpdatePVPDay, UpdatePVPSeason}) {}
    bool IsDue() const override { return Arena().ShouldUpdateDaily(); }
};
NOTIFICATION_CHECK(NewDayPVP, NotificationCheckNewDayPVP);

struct NotificationCheckNewSeasonPVP : ArenaCheck {
    NotificationCheckNewSeasonPVP() : ArenaCheck(2, {}, {UpdatePVPSeason}) {}
    // Any difference counts, not only an older season: with 4 stored and 5 current the dot is due,
    // and it goes out once both are equal.
    bool IsDue() const override { return Arena().SeasonId() != Get<PVPUtil>().CurrentSeason(); }
};
NOTIFICATION_CHECK(NewSeasonPVP, NotificationCheckNewSeasonPVP);

struct NotificationCheckNewSeasonClickReward : ArenaCheck {
    NotificationCheckNewSeasonClickReward() : ArenaCheck(2, {}, {UpdateClickedArenaSeasonRewards}) {}
    bool IsDue() const override { return !Arena().IsClickedSeasonReward(); }
};
// Registered under a name that differs from the struct's, so search for both when you change it.
NOTIFICATION_CHECK(ClickedArenaSeasonRewards, NotificationCheckNewSeasonClickReward);

}  // namespace
}  // namespace Runtime
