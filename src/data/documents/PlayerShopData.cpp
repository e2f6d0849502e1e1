/*
 * Registers what the shop remembers of a player: purchases, free and ad claims, timers, offers,
 * subscriptions and payments. PlayerShopData is the saved component and reaches the piggy bank,
 * which describes itself, through a Ref. Each field has a name, a numeric key and usually a third
 * string; maps also choose a form, StringMap for the lower keys and JsonText from key 21 on.
 * Stored data depends on these strings, so they should stay as they are when a member is renamed.
 */
#include "data/documents/PlayerShopData.h"

namespace Runtime {

// Keys start again at 0 because this record is nested under key 6 of PlayerShopData and does not
// share its keys.
void PlayerPiggyBankData::describe(engine::Fields<PlayerPiggyBankData>& f) {
    f.saved<&PlayerPiggyBankData::TimeToReset>("TimeToReset", "0", "reset_time");
    f.saved<&PlayerPiggyBankData::TimeTriggered>("TimeTriggered", "1", "triggered_time");
    f.saved<&PlayerPiggyBankData::Triggered>("Triggered", "2", "is_triggered");
    f.saved<&PlayerPiggyBankData::CurrentGem>("CurrentGem", "3", "current_gem");
    // The third string reads like a flag, but the value is a list of ids and may hold several
    // entries.
    f.saved<&PlayerPiggyBankData::PurchasedIds>("PurchasedIds", "4", "is_purchased");
    // Has no third string, unlike the fields above. A fresh record starts at milestone 1, not 0.
    f.saved<&PlayerPiggyBankData::CurrentTypeId>("CurrentTypeId", "5");
}

// Keys leave gaps, such as from 6 to 11 and from 55 to 57, so check the whole list before choosing
// one for a new field.
void PlayerShopData::describe(engine::Fields<PlayerShopData>& f) {
    f.base<BasePlayerComponent>();
    f.saved<&PlayerShopData::BoostProfitEndTime>("BoostProfitEndTime", "0", "boost_profit_end_time",
                                                 engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::IAPBought>("IAPBought", "1", "iap_bought", engine::CloudForm::StringMap);
    // The free, ad and plain counts belong to one interval. LastTimeNormalReset is saved with
    // them, or after a load nothing would tell which interval they were counted in.
    f.saved<&PlayerShopData::NormalFreeBought>("NormalFreeBought", "2", "normal_free_bought",
                                               engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::NormalAdsBought>("NormalAdsBought", "3", "normal_ads_bought",
                                              engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::NormalBought>("NormalBought", "4", "normal_bought", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::LastTimeNormalReset>("LastTimeNormalReset", "5", "last_normal_reset_time",
                                                  engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::PiggyBankData>("PiggyBankData", "6", "piggy_bank_data");
    // Stores runs instead of a flag, so a pass bought in run 3 of an event is not taken as bought
    // in run 4.
    f.saved<&PlayerShopData::WorldEventBattlePassBought>(
        "WorldEventBattlePassBought", "11", "world_event_battle_pass_bought", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::BoostProfitEndTimeWorldEvent>(
        "BoostProfitEndTimeWorldEvent", "12", "boost_profit_end_world_event_time", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::WorldEventBoostProfitBought>(
        "WorldEventBoostProfitBought", "13", "world_event_boost_profit_bought", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::NextTimeClaimShopDailyRewards>(
        "NextTimeClaimShopDailyRewards", "14", "next_time_claim_shop_daily_rewards", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::CurrentWatchAdsDailyRewards>(
        "CurrentWatchAdsDailyRewards", "15", "current_watch_ads_daily_rewards", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::TriggeredIAPPackageMilestone>(
        "TriggeredIAPPackageMilestone", "16", "triggered_iap_packs_milestone", engine::CloudForm::StringMap);
    f.saved<&PlayerShopData::IAPBoughtCanReset>("IAPBoughtCanReset", "20", "iap_bought_can_reset",
                                                engine::CloudForm::StringMap);
    // From here on maps use JsonText, not StringMap. The form belongs to the field, so do not copy
    // it from a neighbour.
    f.saved<&PlayerShopData::LoopOfferLastResetTime>("LoopOfferLastResetTime", "21", "loop_offer_last_reset_time",
                                                     engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::HiddenStashCurrentKilled>("HiddenStashCurrentKilled", "30", "hidden_stash_current_killed");
    f.saved<&PlayerShopData::HiddenStashIAPBought>("HiddenStashIAPBought", "31", "hidden_stash_iap_bought",
                                                   engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::HiddenStashClaimedMilestoneId>("HiddenStashClaimedMilestoneId", "32",
                                                            "hidden_stash_claimed_milestone");
    f.saved<&PlayerShopData::HiddenStashSelectOptionId>("HiddenStashSelectOptionId", "33",
                                                        "hidden_stash_select_option");
    f.saved<&PlayerShopData::HiddenStashTriggeredTime>("HiddenStashTriggeredTime", "34", "hidden_stash_triggered_time");
    f.saved<&PlayerShopData::IsHiddenStashTriggered>("IsHiddenStashTriggered", "35", "hidden_stash_triggered");
    f.saved<&PlayerShopData::HiddenStashResetTime>("HiddenStashResetTime", "36", "hidden_stash_reset");
    f.saved<&PlayerShopData::HiddenStashType>("HiddenStashType", "37", "hidden_stash_type");
    f.saved<&PlayerShopData::ExpiredBunkerClub>("ExpiredBunkerClub", "40", "expired_bunker_club");
    f.saved<&PlayerShopData::IsNotCancelledBunkerClub>("IsNotCancelledBunkerClub", "41", "isnt_cancelled_bunker_club");
    f.saved<&PlayerShopData::LastTimeClaimedBunkerClub>("LastTimeClaimedBunkerClub", "42", "last_claimed_bunker_club");
    f.saved<&PlayerShopData::IsTriggeredBunkerClub>("IsTriggeredBunkerClub", "43", "is_triggered_bunker_club");
    // A float, so sums of prices are approximate: 4.99 is held as about 4.9899998. Compare with a
    // limit, not for equality.
    f.saved<&PlayerShopData::TotalDollars>("TotalDollars", "44", "total_dollars");
    // From here to key 55 the third string just repeats the key; from key 57 on it is a word
    // again.
    f.saved<&PlayerShopData::IsPaidUser>("IsPaidUser", "45", "45");
    f.saved<&PlayerShopData::LastTimeTriggeredFlashSale>("LastTimeTriggeredFlashSale", "46", "46");
    // The -1 set after a purchase is saved too, so after a load a bought sale still differs from
    // the initial 0.
    f.saved<&PlayerShopData::CurrentFlashSaleId>("CurrentFlashSaleId", "47", "47");
    f.saved<&PlayerShopData::NextTimeTriggeredFlashSale>("NextTimeTriggeredFlashSale", "48", "48");
    f.saved<&PlayerShopData::CurrentExclusiveTierId>("CurrentExclusiveTierId", "49", "49");
    f.saved<&PlayerShopData::CurrentExclusivePackId>("CurrentExclusivePackId", "50", "50");
    f.saved<&PlayerShopData::ExpiredTimeExclusiveSale>("ExpiredTimeExclusiveSale", "51", "51");
    f.saved<&PlayerShopData::LastTimeTriggeredExclusivePack>("LastTimeTriggeredExclusivePack", "52", "52");
    f.saved<&PlayerShopData::IsTriggeredFlashSale>("IsTriggeredFlashSale", "53", "53");
    f.saved<&PlayerShopData::IsTriggeredExclusiveSale>("IsTriggeredExclusiveSale", "54", "54");
    f.saved<&PlayerShopData::MilestoneTimeToDowngradeExclusiveTier>("MilestoneTimeToDowngradeExclusiveTier", "55",
                                                                    "55");
    // Subscriptions need a map for each thing the bunker club keeps in a single field. The four
    // entries of one product belong together, so change them together.
    f.saved<&PlayerShopData::ExpiredSubscriptions>("ExpiredSubscriptions", "57", "expired_subs",
                                                   engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::IsNotCancelledSubscriptions>("IsNotCancelledSubscriptions", "58", "isnt_cancelled_subs",
                                                          engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::LastTimeClaimedSubscriptions>("LastTimeClaimedSubscriptions", "59", "last_claimed_subs",
                                                           engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::IsTriggeredSubscriptions>("IsTriggeredSubscriptions", "60", "is_triggered_subs",
                                                       engine::CloudForm::JsonText);
    f.saved<&PlayerShopData::ClaimedFirstPurchase>("ClaimedFirstPurchase", "61", "claimed_first_purchase");
    f.saved<&PlayerShopData::CanClaimFirstPurchase>("CanClaimFirstPurchase", "62", "can_claim_first_purchase");
    f.saved<&PlayerShopData::IsTriggeredUpsale>("IsTriggeredUpsale", "71", "is_triggered_upsale");
    f.saved<&PlayerShopData::UpsaleGroup>("UpsaleGroup", "72", "upsale_group");
    f.saved<&PlayerShopData::UpsaleTriggeredTime>("UpsaleTriggeredTime", "73", "upsale_triggered_time");
    f.saved<&PlayerShopData::UpsaleAccumulateDollars>("UpsaleAccumulateDollars", "74", "upsale_accumulate_dollars");
    f.saved<&PlayerShopData::ListUpsaleGroupClaimed>("ListUpsaleGroupClaimed", "75", "list_upsale_group_claimed");
    f.saved<&PlayerShopData::BaseDollarWhenTriggerUpsale>("BaseDollarWhenTriggerUpsale", "76",
                                                          "base_dollar_when_trigger_upsale");
    // Saved so that a transaction granted in an earlier session can still be recognised. As just
    // the newest ids are kept, a very old one may no longer be found.
    f.saved<&PlayerShopData::GrantedTransactions>("GrantedTransactions", "77", "granted_transactions");
    // Holds goods already paid for but not yet delivered, so an id must stay here until its event
    // can take it.
    f.saved<&PlayerShopData::KeptProducts>("KeptProducts", "78", "kept_products");
    // A map has one time per id, so if product 7 is kept twice, both entries share the later
    // payment time.
    f.saved<&PlayerShopData::KeptProductTimes>("KeptProductTimes", "79", "kept_product_times",
                                               engine::CloudForm::JsonText);
}

}  // namespace Runtime
