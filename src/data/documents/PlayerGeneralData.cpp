/*
 * Declares which members of the general document are saved and under which keys. The numbers run
 * in blocks: 0 and 1, 20 to 28 for the helper, 30 to 33, 40 to 42 for ads, and 50 to 64 for the
 * rest. Gaps between the blocks hold no member, and a new line must take a number not used here.
 */
#include "data/documents/PlayerGeneralData.h"

namespace Runtime {

// DelayRemoveHelperWhenWatchingAdsExtend and ShouldReceiveLoginRewards have no line, so they
// aren't among the saved fields and a newly made document starts with both false.
void PlayerGeneralData::describe(engine::Fields<PlayerGeneralData>& f) {
    f.base<BasePlayerComponent>();
    // One of three online times that must not be mixed up: this one is for the main worlds, 51 for
    // the world event and 61 for any mode.
    f.saved<&PlayerGeneralData::LastedTimeOnline>("LastedTimeOnline", "0", "lasted_time_online");
    f.saved<&PlayerGeneralData::EndBoostAdsTime>("EndBoostAdsTime", "1", "end_boost_ads_time");
    f.saved<&PlayerGeneralData::LastTimeInviteHelp>("LastTimeInviteHelp", "20", "last_invite_help_time");
    f.saved<&PlayerGeneralData::LastTimeExtend>("LastTimeExtend", "21", "last_extend_time");
    f.saved<&PlayerGeneralData::HelperId>("HelperId", "22", "helper_id");
    f.saved<&PlayerGeneralData::HelperTierId>("HelperTierId", "23", "helper_tier_id");
    f.saved<&PlayerGeneralData::IsTriggeredHelper>("IsTriggeredHelper", "24", "is_triggered_helper");
    f.saved<&PlayerGeneralData::IsDeclinedExtendHelper>("IsDeclinedExtendHelper", "25", "is_declined_extend_helper");
    f.saved<&PlayerGeneralData::InviteHelperCount>("InviteHelperCount", "26", "invite_helper_count");
    f.saved<&PlayerGeneralData::IsGeneratedHelper>("IsGeneratedHelper", "27", "is_generated_helper");
    f.saved<&PlayerGeneralData::GeneratedHelpers>("GeneratedHelpers", "28", "generated_helpers",
                                                  engine::CloudForm::StringMap);
    f.saved<&PlayerGeneralData::CompletedTutorialIds>("CompletedTutorialIds", "30", "completed_tut_ids");
    f.saved<&PlayerGeneralData::CompletedSoftTutorialIds>("CompletedSoftTutorialIds", "31", "completed_soft_tut_ids");
    f.saved<&PlayerGeneralData::LastTimeFreeResetHelper>("LastTimeFreeResetHelper", "32",
                                                         "last_free_reset_helper_time");
    f.saved<&PlayerGeneralData::LastTimeWatchAdsResetHelper>("LastTimeWatchAdsResetHelper", "33",
                                                             "last_watch_ads_reset_helper_time");
    f.saved<&PlayerGeneralData::WatchedRewardedAdsTime>("WatchedRewardedAdsTime", "40", "watched_rewarded_ads_time");
    // The member and the third string are spelled differently. Each string has to stay as it is,
    // even if the member's spelling changes.
    f.saved<&PlayerGeneralData::TriggeredIntertitialAds>("TriggeredIntertitialAds", "41", "triggered_interstitial_ads");
    f.saved<&PlayerGeneralData::LastTimeShowAds>("LastTimeShowAds", "42", "last_show_ads_time");
    // The map key packs event and mode as event × 10 + mode, so event 12 in mode 3 is 123. This is
    // unique only while modes stay within 0 to 9: mode 10 of event 1 would give 20, the key of
    // event 2 in mode 0.
    f.saved<&PlayerGeneralData::EventBadges>("EventBadges", "50", "event_badges", engine::CloudForm::StringMap);
    f.saved<&PlayerGeneralData::LastedTimeOnlineWorldEvent>("LastedTimeOnlineWorldEvent", "51",
                                                            "lasted_online_world_event_time");
    f.saved<&PlayerGeneralData::IsReceivedLoggedInReward>("IsReceivedLoggedInReward", "52",
                                                          "is_received_logged_in_reward");
    f.saved<&PlayerGeneralData::ReceivedGiftCodes>("ReceivedGiftCodes", "53", "receive_gift_codes");
    f.saved<&PlayerGeneralData::DaysOfPlaying>("DaysOfPlaying", "54", "days_of_playing");
    // Kept as a float, which holds whole seconds exactly up to 16,777,216.
    f.saved<&PlayerGeneralData::SecondsOfPlaying>("SecondsOfPlaying", "55", "seconds_of_playing");
    f.saved<&PlayerGeneralData::LastTimeRecordDaysOfPlaying>("LastTimeRecordDaysOfPlaying", "56",
                                                             "last_record_days_of_playing_time");
    f.saved<&PlayerGeneralData::UserTrackingVersionId>("UserTrackingVersionId", "57", "user_tracking_version_id");
    f.saved<&PlayerGeneralData::WatchedInvestorAds>("WatchedInvestorAds", "58", "watched_investor_ads");
    f.saved<&PlayerGeneralData::ClaimedDiscordReward>("ClaimedDiscordReward", "59", "claim_discord_reward");
    f.saved<&PlayerGeneralData::ClaimedFacebookReward>("ClaimedFacebookReward", "60", "claim_facebook_reward");
    f.saved<&PlayerGeneralData::GeneralLastOnlineTime>("GeneralLastOnlineTime", "61", "general_last_online_time");
    // Stores the numeric values of UnlockFeatureType, so renumbering that enum would change what
    // existing saves have unlocked.
    f.saved<&PlayerGeneralData::UnlockedFeatures>("UnlockedFeatures", "62", "unlocked_features");
    f.saved<&PlayerGeneralData::EnteredGame>("EnteredGame", "63", "entered_game");
    // A single record behind a Ref, which is empty for saves that lack it; code that reads the
    // clock has to allow for that.
    f.saved<&PlayerGeneralData::Clock>("Clock", "64", "clock", engine::CloudForm::JsonText);
}

}  // namespace Runtime
