/*
 * Registers which parts of a player's first-day quests, events, passes, achievements and VIP
 * progress are saved, and under which keys. Each registration ties a member to its name and a
 * numeric key; PlayerSegmentData usually adds a third string and, for containers and nested
 * records, the JsonText form. The two small records describe themselves and are reached through
 * Refs in PlayerSegmentData. A member without a registration is not saved, so a new one needs a
 * line here as well as in its struct.
 */
#include "data/documents/PlayerSegmentData.h"

namespace Runtime {

// No third strings or forms are given, as PlayerSegmentData registers the whole record as
// JsonText. Keys count per type, so 0 to 5 here do not clash with the 0 to 6 used there.
void PlayerIntervalActivityEventData::describe(engine::Fields<PlayerIntervalActivityEventData>& f) {
    f.saved<&PlayerIntervalActivityEventData::DataId>("DataId", "0");
    f.saved<&PlayerIntervalActivityEventData::TriggerTime>("TriggerTime", "1");
    f.saved<&PlayerIntervalActivityEventData::IsPremiumUnlocked>("IsPremiumUnlocked", "2");
    f.saved<&PlayerIntervalActivityEventData::ClaimedNormalMilestones>("ClaimedNormalMilestones", "3");
    f.saved<&PlayerIntervalActivityEventData::ClaimedPremiumMilestones>("ClaimedPremiumMilestones", "4");
    f.saved<&PlayerIntervalActivityEventData::TypeId>("TypeId", "5");
}

// One description serves all four passes in PlayerSegmentData, so a key changed here changes the
// stored form of each of them.
void PlayerLifeTimeBattlePassData::describe(engine::Fields<PlayerLifeTimeBattlePassData>& f) {
    f.saved<&PlayerLifeTimeBattlePassData::BattlePassClaimedMilestoneNormalRewards>(
        "BattlePassClaimedMilestoneNormalRewards", "0");
    f.saved<&PlayerLifeTimeBattlePassData::BattlePassClaimedMilestoneProRewards>("BattlePassClaimedMilestoneProRewards",
                                                                                 "1");
    f.saved<&PlayerLifeTimeBattlePassData::BattlePassClaimedMilestoneEliteRewards>(
        "BattlePassClaimedMilestoneEliteRewards", "2");
}

// Key ranges group the features: 0 to 6 for the first-day quests, then the 100s for the player's
// own calendar, 200s for interval activities, 300s for the tournament, 400s for passes, 500s for
// achievements and 600s for VIP. Keep a key with its member: giving it to another one would let
// existing saves load into the wrong place.
void PlayerSegmentData::describe(engine::Fields<PlayerSegmentData>& f) {
    f.base<BasePlayerComponent>();
    f.saved<&PlayerSegmentData::OnBoardQuestInited>("OnBoardQuestInited", "0", "0");
    f.saved<&PlayerSegmentData::OnboardQuestClaimedMilestone>("OnboardQuestClaimedMilestone", "1", "1",
                                                              engine::CloudForm::JsonText);
    // Maps within a map, ending in quest records. PlayerQuestData's own registration decides what
    // is stored of each, so members it leaves out must be set again after loading.
    f.saved<&PlayerSegmentData::OnboardQuestDataByDays>("OnboardQuestDataByDays", "2", "2",
                                                        engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::OnboardQuestClaimedRewardsByDaysWithSavedIds>(
        "OnboardQuestClaimedRewardsByDaysWithSavedIds", "3", "3", engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::OnboardTriggeredTime>("OnboardTriggeredTime", "4", "4");
    f.saved<&PlayerSegmentData::OnboardLastTimeRecordLogin>("OnboardLastTimeRecordLogin", "5", "5");
    f.saved<&PlayerSegmentData::OnboardQuestOnlineStreak>("OnboardQuestOnlineStreak", "6", "6");
    f.saved<&PlayerSegmentData::OnboardEventData>("OnboardEventData", "100", "100", engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::OnboardEventDataInited>("OnboardEventDataInited", "101", "101",
                                                        engine::CloudForm::JsonText);
    // Tycoon and non-tycoon events have a slot each with the same record type, so both can run
    // without overwriting each other's claims.
    f.saved<&PlayerSegmentData::IntervalActivityEventTycoonData>("IntervalActivityEventTycoonData", "200", "200",
                                                                 engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::IntervalActivityEventNonTycoonData>("IntervalActivityEventNonTycoonData", "201", "201",
                                                                    engine::CloudForm::JsonText);
    // Must survive a restart, as the debt waits for the next event of this kind, which may start
    // many sessions later.
    f.saved<&PlayerSegmentData::IsTycoonActivityPremiumOwed>("IsTycoonActivityPremiumOwed", "202", "202");
    f.saved<&PlayerSegmentData::IsNonTycoonActivityPremiumOwed>("IsNonTycoonActivityPremiumOwed", "203", "203");
    f.saved<&PlayerSegmentData::IntervalTournamentEventId>("IntervalTournamentEventId", "300", "300");
    f.saved<&PlayerSegmentData::IntervalTournamentEventStartTime>("IntervalTournamentEventStartTime", "301", "301");
    f.saved<&PlayerSegmentData::IntervalTournamentEventEndTime>("IntervalTournamentEventEndTime", "302", "302");
    f.saved<&PlayerSegmentData::IntervalTournamentNotReceivePrevRankRewards>(
        "IntervalTournamentNotReceivePrevRankRewards", "303", "303");
    f.saved<&PlayerSegmentData::IntervalTournamentRankOrder>("IntervalTournamentRankOrder", "304", "304");
    // Current and previous ids have separate keys, so the earlier tournament can still be looked
    // up once the current id is replaced.
    f.saved<&PlayerSegmentData::IntervalTournamentCurrentDocumentId>("IntervalTournamentCurrentDocumentId", "305",
                                                                     "305");
    f.saved<&PlayerSegmentData::IntervalTournamentPreviousDocumentId>("IntervalTournamentPreviousDocumentId", "306",
                                                                      "306");
    f.saved<&PlayerSegmentData::IntervalTournamentPreviousSeasonId>("IntervalTournamentPreviousSeasonId", "307", "307");
    // This BigInt uses BigStrict, whereas CurrentValue in PlayerQuestData uses BigLenient; do not
    // treat the two forms as interchangeable.
    f.saved<&PlayerSegmentData::IntervalTournamentPreviousValue>("IntervalTournamentPreviousValue", "308", "308",
                                                                 engine::CloudForm::BigStrict);
    // The one field in this method without a third string, so it is not registered like
    // IntervalTournamentRankOrder.
    f.saved<&PlayerSegmentData::IntervalTournamentCachedRankOrder>("IntervalTournamentCachedRankOrder", "309");
    f.saved<&PlayerSegmentData::IntervalTournamentBots>("IntervalTournamentBots", "310", "310",
                                                        engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::IntervalTournamentPreviousBots>("IntervalTournamentPreviousBots", "311", "311",
                                                                engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::IntervalTournamentPreviousRankOrder>("IntervalTournamentPreviousRankOrder", "312",
                                                                     "312");
    f.saved<&PlayerSegmentData::IntervalTournamentCurrentTypeId>("IntervalTournamentCurrentTypeId", "313", "313");
    // The four passes share one record type, so only their keys tell them apart. Swapped keys
    // would still compile but exchange the claimed milestones.
    f.saved<&PlayerSegmentData::LifeTimeBattlePassDefeatZombieData>("LifeTimeBattlePassDefeatZombieData", "400", "400",
                                                                    engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeBattlePassMapTycoonData>("LifeTimeBattlePassMapTycoonData", "401", "401",
                                                                 engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeBattlePassCollectCharacterData>("LifeTimeBattlePassCollectCharacterData", "402",
                                                                        "402", engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeBattlePassLevelUpCrowbarData>("LifeTimeBattlePassLevelUpCrowbarData", "403",
                                                                      "403", engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeAchievementQuestsData>("LifeTimeAchievementQuestsData", "500", "500",
                                                               engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeAchievementClaimedRewards>("LifeTimeAchievementClaimedRewards", "501", "501",
                                                                   engine::CloudForm::JsonText);
    f.saved<&PlayerSegmentData::LifeTimeAchievementCurrentClaimedMilestone>(
        "LifeTimeAchievementCurrentClaimedMilestone", "502", "502");
    f.saved<&PlayerSegmentData::IsAchievementInited>("IsAchievementInited", "503", "503");
    f.saved<&PlayerSegmentData::CurrentVipLevel>("CurrentVipLevel", "600", "600");
    // Keys need not be consecutive: 602 follows 600.
    f.saved<&PlayerSegmentData::VipRewardLastClaimTimes>("VipRewardLastClaimTimes", "602", "602",
                                                         engine::CloudForm::JsonText);
}

}  // namespace Runtime
