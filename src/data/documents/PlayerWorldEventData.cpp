/*
 * Lists what is saved of a world event season: the player's map in it, the quests and rewards, the
 * ranking, and what an earlier season still owes. The lists and flags of the earlier season stand
 * beside those of the current one, so both can be stored at the same time. TotalStallLevels is not
 * among the saved members and has to be filled in by other means after a load.
 */
#include "data/documents/PlayerWorldEventData.h"

namespace Runtime {

void PlayerWorldEventData::describe(engine::Fields<PlayerWorldEventData>& f) {
    using Data = PlayerWorldEventData;
    f.base<BasePlayerComponent>();
    // Keys start at 50 and have gaps, 59 to 61 and 63 to 65, while PlayerWorldData stays within 0
    // to 21. Keep each key with its member, since a value stored under one key would otherwise be
    // read into another member.
    f.saved<&Data::CurrentEventId>("CurrentEventId", "50", "current_event_id");
    f.saved<&Data::CurrentStageId>("CurrentStageId", "51", "current_stage_id");
    // The entries are the same PlayerStallData as in PlayerWorldData, so a change to the stall's
    // list alters both records.
    f.saved<&Data::Stalls>("Stalls", "52", "stalls", engine::CloudForm::StringMap);
    f.saved<&Data::Upgrades>("Upgrades", "53", "upgrades");
    f.saved<&Data::TimeStartEnterEvent>("TimeStartEnterEvent", "54", "start_enter_event_time");
    f.saved<&Data::PlayerTotalStallLevel>("PlayerTotalStallLevel", "55", "total_stall_level");
    f.saved<&Data::TimeSpendToFinished>("TimeSpendToFinished", "56", "spend_to_finished_time");
    f.saved<&Data::VisualId>("VisualId", "57", "visual_id");
    f.saved<&Data::IsInEvent>("IsInEvent", "58", "is_in_event");
    f.saved<&Data::EventStartTime>("EventStartTime", "62", "event_start_time");
    f.saved<&Data::EventClaimedRewardWithSavedIds>("EventClaimedRewardWithSavedIds", "66", "event_claimed_rewards");
    f.saved<&Data::EventPlayerQuests>("EventPlayerQuests", "67", "event_player_quests", engine::CloudForm::StringMap);
    f.saved<&Data::EventEndTime>("EventEndTime", "68", "event_end_time");
    f.saved<&Data::SelectedEventMode>("SelectedEventMode", "69", "selected_event_mode");
    f.saved<&Data::PremiumEventClaimedRewardWithSavedIds>("PremiumEventClaimedRewardWithSavedIds", "70",
                                                          "premium_event_claimed_rewards");
    f.saved<&Data::BoughtPackageIds>("BoughtPackageIds", "71", "bought_package_ids");
    f.saved<&Data::EventNotClaimedRewardWithSavedIds>("EventNotClaimedRewardWithSavedIds", "72",
                                                      "event_not_claimed_rewards");
    f.saved<&Data::PremiumEventNotClaimedRewardWithSavedIds>("PremiumEventNotClaimedRewardWithSavedIds", "73",
                                                             "premium_event_not_claimed_rewards");
    f.saved<&Data::PreviousEventId>("PreviousEventId", "74", "previous_event_id");
    f.saved<&Data::FinishedClaimedAll>("FinishedClaimedAll", "75", "finished_claimed_all");
    f.saved<&Data::IsClaimedRankingReward>("IsClaimedRankingReward", "76", "is_claimed_ranking_reward");
    f.saved<&Data::RankOrder>("RankOrder", "77", "rank_order");
    f.saved<&Data::RankingServerName>("RankingServerName", "78", "ranking_server_name");
    f.saved<&Data::Bots>("Bots", "79", "bots");
    f.saved<&Data::PreviousEventMode>("PreviousEventMode", "80", "previous_event_mode");
    // The one line here without a third name, so it relies on what saved does by default.
    f.saved<&Data::IntroduceRank>("IntroduceRank", "81");
    f.saved<&Data::SelectedFavoriteStallId>("SelectedFavoriteStallId", "82", "82");
    f.saved<&Data::TimeStartSelectedFavoriteFood>("TimeStartSelectedFavoriteFood", "83", "83");
}

}  // namespace Runtime
