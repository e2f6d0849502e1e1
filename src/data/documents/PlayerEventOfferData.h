#pragma once
#include <string>

#include "data/documents/BasePlayerComponent.h"
#include "data/documents/EventRankRecords.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

struct PlayerEventOfferStallData : engine::Shared {
    int32_t StallId = 0;
    int32_t Level = 0;  ///< 0 until built
    bool IsUnlocked = false;
    bool IsAutomated = false;
    engine::BigInt CurrentGoldGain;  ///< for one order, without BonusProfit
    engine::BigInt CurrentGoldUpgrade;
    engine::BigInt BonusProfit;
    float ProduceTime = 0;  ///< seconds
    int32_t Star = 0;

    engine::BigInt GetGoldGainIncludeBonusProfit() const { return CurrentGoldGain * BonusProfit; }
    engine::BigInt GetGoldUpgrade() const { return CurrentGoldUpgrade; }

    static void describe(engine::Fields<PlayerEventOfferStallData>& f);
};

/// A manager.
struct PlayerEventOfferCharacterData : engine::Shared {
    int32_t Id = 0;
    int32_t Level = 0;
    int32_t CurrentCard = 0;  ///< held toward the next level

    static void describe(engine::Fields<PlayerEventOfferCharacterData>& f);
};

/// The renovation of a stall.
struct PlayerEventOfferRenovateData : engine::Shared {
    int32_t Id = 0;  ///< the stall
    int32_t Level = 0;
    int32_t CurrentCard = 0;  ///< held toward the next level

    static void describe(engine::Fields<PlayerEventOfferRenovateData>& f);
};

/// The event world: a second map that lasts for a season.
struct PlayerEventOfferData : BasePlayerComponent {
    int64_t CurrentEventId = 0;  ///< 0 before the first season
    int32_t CurrentVisualId = 0;
    int32_t CurrentDataId = 0;
    engine::Map<int32_t, engine::Ref<PlayerEventOfferStallData>> Stalls;
    engine::Map<int32_t, engine::Ref<PlayerEventOfferCharacterData>> Managers;
    engine::Map<int32_t, engine::Ref<PlayerEventOfferRenovateData>> Renovates;
    engine::List<int32_t> IAPBoughtProductIds;
    int32_t CurrentWatchedAdsCurrency = 0;  ///< ads toward the next level
    int32_t CurrentAdsCurrencyLevel = 0;
    engine::DateTime EnterEventTime;
    bool IsInEvent = false;
    engine::DateTime EventStartTime;
    engine::DateTime EventEndTime;
    engine::Map<int32_t, engine::Map<int32_t, engine::Ref<PlayerQuestData>>> EventQuests;  ///< column, quest
    engine::Map<int32_t, engine::List<int32_t>> QuestsClaimedRewards;                      ///< by column
    engine::List<engine::Ref<PlayerEventOfferBotData>> Bots;
    int32_t RankOrder = 0;  ///< 0 when unranked
    engine::DateTime EndBoostAdsTime;
    engine::DateTime LastedTimeOnline;
    int32_t PreviousRankOrder = 0;
    bool NotReceivePrevRankRewards = false;
    engine::DateTime NextTimeClaimShopDailyReward;
    int32_t CurrentWatchAdsDailyRewards = 0;
    engine::DateTime WatchedAdsCurrencyEndTime;
    int32_t PreviousDataId = 0;
    int32_t PreviousVisualId = 0;
    int32_t PreviousStageRewardId = 0;  ///< -1 for none
    int32_t PreviousTierRewardId = 0;   ///< -1 for none
    engine::List<int32_t> TutCompleteIds;
    engine::Map<int32_t, engine::DateTime> TriggeredIAPPackageMilestone;
    engine::List<int32_t> DisablePackIds;  ///< products
    bool HaveNewstageRewards = false;
    float TimePlayInSeconds = 0;
    std::string PreviousDocumentId;
    std::string CurrentDocumentId;  ///< the hosted table; empty when none
    engine::BigInt PreviousValue;
    int64_t PreviousSeasonId = 0;
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> PreviousBots;
    int32_t SegmentType = 0;
    engine::Map<int32_t, engine::DateTime> SlotCanTriggered;  ///< from when a slot may offer again
    engine::List<int32_t> ClaimedUnlockStallsPack;
    engine::List<engine::Ref<PlayerEventOfferRankCoinData>> BotRankCoinsData;
    engine::DateTime PlayCoinRankStartTime;
    int32_t PlayCoinRank = 0;
    engine::DateTime TriggeredDiscountTime;
    int32_t CurrentMiniGamePoint = 0;
    bool IsMiniRankAppear = false;
    int32_t AdaptiveDataId = 0;  ///< 0 or 100
    int32_t PreviousAdaptiveDataId = 0;
    int32_t MiniGameCustomRollCount = 0;
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> CacheRankMembers;  ///< the ranking last shown
    int32_t WatchedRewardedAdsTime = 0;

    static void describe(engine::Fields<PlayerEventOfferData>& f);
};

}  // namespace Runtime
