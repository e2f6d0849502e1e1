/*
 * Holds what a player has reached in features that run for a while or for a lifetime: first-day
 * quests, interval events, tournaments, passes, achievements and VIP. PlayerSegmentData is the
 * root; through Refs it uses one activity record type for two kinds of event and one pass record
 * type for four passes. Each struct's describe registers the members to save, and a member left
 * out lasts only as long as the object.
 */
#pragma once
#include <string>

#include "core/config/EventTriggerData.h"
#include "data/documents/BasePlayerComponent.h"
#include "data/documents/EventRankRecords.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

// State of one interval event. The next event needs a fresh record, or the claims and the premium
// flag of the last one would carry over.
struct PlayerIntervalActivityEventData : engine::Shared {
    int32_t DataId = 0;
    engine::DateTime TriggerTime;
    bool IsPremiumUnlocked = false;
    // Kept apart from the premium list, so a milestone claimed here can still be open on the
    // premium track.
    engine::List<int32_t> ClaimedNormalMilestones;
    engine::List<int32_t> ClaimedPremiumMilestones;
    int32_t TypeId = 0;

    static void describe(engine::Fields<PlayerIntervalActivityEventData>& f);
};

/// Milestones claimed in one pass.
struct PlayerLifeTimeBattlePassData : engine::Shared {
    // Each track has its own list, so the same milestone can stand in all three.
    engine::List<int32_t> BattlePassClaimedMilestoneNormalRewards;
    engine::List<int32_t> BattlePassClaimedMilestoneProRewards;
    engine::List<int32_t> BattlePassClaimedMilestoneEliteRewards;

    static void describe(engine::Fields<PlayerLifeTimeBattlePassData>& f);
};

/// Quests of the first days, interval events, passes, achievements and the VIP club.
struct PlayerSegmentData : BasePlayerComponent {
    bool OnBoardQuestInited = false;
    engine::List<int32_t> OnboardQuestClaimedMilestone;
    engine::Map<int32_t, engine::Map<int32_t, engine::Ref<PlayerQuestData>>> OnboardQuestDataByDays;  ///< day, quest
    // By day, as the map above; the numbers are saved ids, the kind PlayerQuestData keeps in
    // CanClaimed.
    engine::Map<int32_t, engine::List<int32_t>> OnboardQuestClaimedRewardsByDaysWithSavedIds;
    engine::DateTime OnboardTriggeredTime;
    engine::DateTime OnboardLastTimeRecordLogin;
    int32_t OnboardQuestOnlineStreak = 0;                                   ///< days with a login
    engine::Map<int32_t, engine::List<EventTriggerData>> OnboardEventData;  ///< this player's own calendar, by EventId
    engine::Map<int32_t, bool> OnboardEventDataInited;
    // An empty Ref until a record is assigned, so test it before reading; the same holds for the
    // next one.
    engine::Ref<PlayerIntervalActivityEventData> IntervalActivityEventTycoonData;
    engine::Ref<PlayerIntervalActivityEventData> IntervalActivityEventNonTycoonData;
    /// Premium whose payment came after its event's end. The next event of that kind starts with it.
    bool IsTycoonActivityPremiumOwed = false;
    bool IsNonTycoonActivityPremiumOwed = false;
    int64_t IntervalTournamentEventId = 0;
    engine::DateTime IntervalTournamentEventStartTime;
    engine::DateTime IntervalTournamentEventEndTime;
    bool IntervalTournamentNotReceivePrevRankRewards = false;
    int32_t IntervalTournamentRankOrder = 0;
    std::string IntervalTournamentCurrentDocumentId;
    std::string IntervalTournamentPreviousDocumentId;
    int64_t IntervalTournamentPreviousSeasonId = 0;
    engine::BigInt IntervalTournamentPreviousValue;
    int32_t IntervalTournamentCachedRankOrder = 0;
    engine::List<engine::Ref<PlayerEventOfferBotData>> IntervalTournamentBots;
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> IntervalTournamentPreviousBots;
    int32_t IntervalTournamentPreviousRankOrder = 0;
    int32_t IntervalTournamentCurrentTypeId = 0;
    // Not registered in describe, so a load does not restore it and it has to be filled again.
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> IntervalTournamentCacheRankMembers;
    // This and the next three start as empty Refs; a pass has no claim lists until its record is
    // made.
    engine::Ref<PlayerLifeTimeBattlePassData> LifeTimeBattlePassDefeatZombieData;
    engine::Ref<PlayerLifeTimeBattlePassData> LifeTimeBattlePassMapTycoonData;
    engine::Ref<PlayerLifeTimeBattlePassData> LifeTimeBattlePassCollectCharacterData;
    engine::Ref<PlayerLifeTimeBattlePassData> LifeTimeBattlePassLevelUpCrowbarData;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> LifeTimeAchievementQuestsData;
    engine::List<int32_t> LifeTimeAchievementClaimedRewards;
    int32_t LifeTimeAchievementCurrentClaimedMilestone = 0;  ///< 0 when none
    bool IsAchievementInited = false;
    int32_t CurrentVipLevel = 0;
    engine::Map<int32_t, engine::DateTime> VipRewardLastClaimTimes;

    static void describe(engine::Fields<PlayerSegmentData>& f);
};

}  // namespace Runtime
