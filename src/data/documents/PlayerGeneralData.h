#pragma once
#include <string>

#include "data/documents/BasePlayerComponent.h"
#include "data/documents/ClockRecords.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

/// What belongs to the player and to no single feature: times, counters, helpers, badges.
struct PlayerGeneralData : BasePlayerComponent {
    engine::DateTime LastedTimeOnline;  ///< in the main worlds
    engine::DateTime EndBoostAdsTime;
    engine::DateTime LastTimeInviteHelp;
    engine::DateTime LastTimeExtend;
    int32_t HelperId = 0;
    int32_t HelperTierId = 0;
    bool IsTriggeredHelper = false;
    bool IsDeclinedExtendHelper = false;
    int32_t InviteHelperCount = 0;
    bool IsGeneratedHelper = false;
    engine::Map<int32_t, int32_t> GeneratedHelpers =
        decltype(GeneratedHelpers)::make();  ///< helper ids on offer by tier
    engine::List<int32_t> CompletedTutorialIds;
    engine::List<int32_t> CompletedSoftTutorialIds;
    engine::DateTime LastTimeFreeResetHelper;
    engine::DateTime LastTimeWatchAdsResetHelper;
    int32_t WatchedRewardedAdsTime = 0;
    bool TriggeredIntertitialAds = false;
    engine::DateTime LastTimeShowAds;           ///< of any kind
    engine::Map<int32_t, int32_t> EventBadges;  ///< by event × 10 + mode
    engine::DateTime LastedTimeOnlineWorldEvent;
    bool IsReceivedLoggedInReward = false;
    engine::List<std::string> ReceivedGiftCodes;  ///< as they were entered
    float DaysOfPlaying = 0;                      ///< whole days
    float SecondsOfPlaying = 0;
    engine::DateTime LastTimeRecordDaysOfPlaying;
    int32_t UserTrackingVersionId = 0;
    int32_t WatchedInvestorAds = 0;
    bool ClaimedDiscordReward = false;
    bool ClaimedFacebookReward = false;
    engine::DateTime GeneralLastOnlineTime;                                       ///< in any mode
    engine::List<int32_t> UnlockedFeatures = decltype(UnlockedFeatures)::make();  ///< values of UnlockFeatureType
    int64_t EnteredGame = 0;                                                      ///< times
    bool DelayRemoveHelperWhenWatchingAdsExtend = false;  ///< keeps the helper while the ad plays
    bool ShouldReceiveLoginRewards = false;
    engine::Ref<PlayerClockData> Clock;  ///< saves from before it was kept have none

    static void describe(engine::Fields<PlayerGeneralData>& f);
};

}  // namespace Runtime
