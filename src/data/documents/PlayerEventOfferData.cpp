/*
 * Declares which members of the event document, and of the stall, manager and renovation records
 * inside it, are saved and under which keys. Each describe() ties a member pointer to its name, a
 * key that is nearly always a number written as text, and in most cases a snake-case string. The
 * records are reached through the maps Stalls, Managers and Renovates of PlayerEventOfferData.
 * Members that no line names, such as CacheRankMembers, stay out of the saved fields.
 */
#include "data/documents/PlayerEventOfferData.h"

namespace Runtime {

// Saves only the state that the player has changed: id, level and the two flags. The gold amounts,
// BonusProfit, ProduceTime and Star aren't listed, so they have to be set again after a load.
// Until then GetGoldGainIncludeBonusProfit(), which multiplies gain by bonus, has no meaningful
// factors to work with.
void PlayerEventOfferStallData::describe(engine::Fields<PlayerEventOfferStallData>& f) {
    // The strings are independent of the member pointer. A member can be renamed in C++ without
    // touching the saved keys, as long as the strings on its line stay as they are.
    f.saved<&PlayerEventOfferStallData::StallId>("StallId", "0", "stall_id");
    f.saved<&PlayerEventOfferStallData::Level>("Level", "1", "level");
    f.saved<&PlayerEventOfferStallData::IsUnlocked>("IsUnlocked", "2", "is_unlocked");
    f.saved<&PlayerEventOfferStallData::IsAutomated>("IsAutomated", "3", "is_automated");
}

// Numbers start again at 0 in each record type, because a record has its own set of keys. Level
// under 1 here doesn't clash with CurrentEventId under 1 in the document that owns the record.
void PlayerEventOfferCharacterData::describe(engine::Fields<PlayerEventOfferCharacterData>& f) {
    f.saved<&PlayerEventOfferCharacterData::Id>("Id", "0", "id");
    f.saved<&PlayerEventOfferCharacterData::Level>("Level", "1", "level");
    f.saved<&PlayerEventOfferCharacterData::CurrentCard>("CurrentCard", "2", "card");
}

// Has the same three keys as the manager record, so the saved fields alone don't tell the two
// apart. What separates them is the map they sit in: key 5 for Managers, key 6 for Renovates.
void PlayerEventOfferRenovateData::describe(engine::Fields<PlayerEventOfferRenovateData>& f) {
    f.saved<&PlayerEventOfferRenovateData::Id>("Id", "0", "id");
    f.saved<&PlayerEventOfferRenovateData::Level>("Level", "1", "level");
    f.saved<&PlayerEventOfferRenovateData::CurrentCard>("CurrentCard", "2", "card");
}

// A new member needs a line here to be saved, with a number that no other line uses. The numbers
// aren't contiguous: 11, 31, 40, 41, 43, 46 and 56 to 79 don't occur, so the next key can't be
// found by counting lines.
void PlayerEventOfferData::describe(engine::Fields<PlayerEventOfferData>& f) {
    // Takes in the inherited part, the struct where PlayerId lives; the lines below name only the
    // members that this struct adds.
    f.base<BasePlayerComponent>();
    f.saved<&PlayerEventOfferData::CurrentEventId>("CurrentEventId", "1", "current_event_id");
    f.saved<&PlayerEventOfferData::CurrentVisualId>("CurrentVisualId", "2", "current_visual_id");
    f.saved<&PlayerEventOfferData::CurrentDataId>("CurrentDataId", "3", "current_data_id");
    // In this document the maps and the lists of records ask for JsonText, whether their values
    // are records, lists or times. Lists of plain ids, such as IAPBoughtProductIds, go without a
    // CloudForm.
    f.saved<&PlayerEventOfferData::Stalls>("Stalls", "4", "stalls", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::Managers>("Managers", "5", "managers", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::Renovates>("Renovates", "6", "renovates", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::IAPBoughtProductIds>("IAPBoughtProductIds", "7", "iap_ids");
    f.saved<&PlayerEventOfferData::CurrentWatchedAdsCurrency>("CurrentWatchedAdsCurrency", "8", "watched_ads_currency");
    f.saved<&PlayerEventOfferData::CurrentAdsCurrencyLevel>("CurrentAdsCurrencyLevel", "9", "ads_currency_level");
    f.saved<&PlayerEventOfferData::EnterEventTime>("EnterEventTime", "10", "enter_event_time");
    // Uses the member name as its key where its neighbours have 10 and 12, and has no third
    // string. Putting a number here would change the key that existing saves were written with.
    f.saved<&PlayerEventOfferData::IsInEvent>("IsInEvent", "IsInEvent");
    f.saved<&PlayerEventOfferData::EventStartTime>("EventStartTime", "12", "event_start_time");
    f.saved<&PlayerEventOfferData::EventEndTime>("EventEndTime", "13", "event_end_time");
    // A map within a map: the outer key is the column, the inner one the quest.
    // QuestsClaimedRewards below uses the same outer key, so progress and claimed rewards of
    // column 2 are both found under 2.
    f.saved<&PlayerEventOfferData::EventQuests>("EventQuests", "14", "event_quests", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::QuestsClaimedRewards>("QuestsClaimedRewards", "15", "event_quests_claimed_rewards",
                                                         engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::Bots>("Bots", "16", "bots", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::RankOrder>("RankOrder", "17", "rank_order");
    f.saved<&PlayerEventOfferData::EndBoostAdsTime>("EndBoostAdsTime", "18", "end_boost_ads_time");
    f.saved<&PlayerEventOfferData::LastedTimeOnline>("LastedTimeOnline", "19", "lasted_time_online");
    f.saved<&PlayerEventOfferData::PreviousRankOrder>("PreviousRankOrder", "20", "previous_rank_order");
    f.saved<&PlayerEventOfferData::NotReceivePrevRankRewards>("NotReceivePrevRankRewards", "21",
                                                              "not_receive_prev_rank_reward");
    f.saved<&PlayerEventOfferData::NextTimeClaimShopDailyReward>("NextTimeClaimShopDailyReward", "22",
                                                                 "next_time_claim_shop");
    f.saved<&PlayerEventOfferData::CurrentWatchAdsDailyRewards>("CurrentWatchAdsDailyRewards", "23",
                                                                "current_watch_ads_daily_rewards");
    f.saved<&PlayerEventOfferData::WatchedAdsCurrencyEndTime>("WatchedAdsCurrencyEndTime", "24",
                                                              "watched_ads_currency_end_time");
    f.saved<&PlayerEventOfferData::PreviousDataId>("PreviousDataId", "25", "previous_data_id");
    f.saved<&PlayerEventOfferData::PreviousVisualId>("PreviousVisualId", "26", "previous_visual_id");
    f.saved<&PlayerEventOfferData::PreviousStageRewardId>("PreviousStageRewardId", "27", "previous_stage_reward_id");
    f.saved<&PlayerEventOfferData::PreviousTierRewardId>("PreviousTierRewardId", "28", "previous_tier_reward_id");
    f.saved<&PlayerEventOfferData::TutCompleteIds>("TutCompleteIds", "29", "tut_complete_ids");
    f.saved<&PlayerEventOfferData::TriggeredIAPPackageMilestone>(
        "TriggeredIAPPackageMilestone", "30", "triggered_iap_packs_milestone", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::DisablePackIds>("DisablePackIds", "32", "disable_pack_ids");
    f.saved<&PlayerEventOfferData::HaveNewstageRewards>("HaveNewstageRewards", "33", "new_stage_reward");
    f.saved<&PlayerEventOfferData::TimePlayInSeconds>("TimePlayInSeconds", "34", "time_play_in_seconds");
    f.saved<&PlayerEventOfferData::PreviousDocumentId>("PreviousDocumentId", "35", "previous_document_id");
    f.saved<&PlayerEventOfferData::CurrentDocumentId>("CurrentDocumentId", "36", "current_document_id");
    // The one BigInt among the saved fields of this file, and the one that asks for BigStrict. Its
    // third string repeats the number, as does that of PreviousSeasonId, so third strings can't be
    // derived from member names.
    f.saved<&PlayerEventOfferData::PreviousValue>("PreviousValue", "37", "37", engine::CloudForm::BigStrict);
    f.saved<&PlayerEventOfferData::PreviousSeasonId>("PreviousSeasonId", "38", "38");
    // Holds display records, the element type of the unsaved CacheRankMembers, while Bots above
    // holds PlayerEventOfferBotData. Entries of Bots need converting before they can go in here.
    f.saved<&PlayerEventOfferData::PreviousBots>("PreviousBots", "39", "previous_bots", engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::SegmentType>("SegmentType", "42", "segment_type");
    f.saved<&PlayerEventOfferData::SlotCanTriggered>("SlotCanTriggered", "44", "slot_can_triggered",
                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::ClaimedUnlockStallsPack>("ClaimedUnlockStallsPack", "45",
                                                            "claimed_unlock_stalls_pack");
    f.saved<&PlayerEventOfferData::BotRankCoinsData>("BotRankCoinsData", "47", "bot_rank_coins_data",
                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerEventOfferData::PlayCoinRankStartTime>("PlayCoinRankStartTime", "48", "play_coin_rank_start");
    f.saved<&PlayerEventOfferData::PlayCoinRank>("PlayCoinRank", "49", "play_coin_rank");
    f.saved<&PlayerEventOfferData::TriggeredDiscountTime>("TriggeredDiscountTime", "50", "triggered_discount_time");
    f.saved<&PlayerEventOfferData::CurrentMiniGamePoint>("CurrentMiniGamePoint", "51", "current_game_point");
    // Has a number but no third string, unlike the lines around it.
    f.saved<&PlayerEventOfferData::IsMiniRankAppear>("IsMiniRankAppear", "52");
    f.saved<&PlayerEventOfferData::AdaptiveDataId>("AdaptiveDataId", "53", "adaptive_data_id");
    f.saved<&PlayerEventOfferData::PreviousAdaptiveDataId>("PreviousAdaptiveDataId", "54", "previous_adaptive_data_id");
    f.saved<&PlayerEventOfferData::MiniGameCustomRollCount>("MiniGameCustomRollCount", "55",
                                                            "mini_game_custom_roll_count");
    // Jumps from 55 to 80. PlayerGeneralData has a member of the same name under 40; the two are
    // separate counters in separate documents.
    f.saved<&PlayerEventOfferData::WatchedRewardedAdsTime>("WatchedRewardedAdsTime", "80", "watched_rewarded_ads");
}

}  // namespace Runtime
