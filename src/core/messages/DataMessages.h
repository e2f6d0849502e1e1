#pragma once
#include <cstdint>

#include "core/resources/ResourceId.h"
#include "core/types/Events.h"
#include "core/types/Features.h"
#include "core/types/Products.h"
#include "engine/number/BigInt.h"

namespace Runtime {

// On DataScope.

/// A resource changed: its id, its new amount, and whether it was an addition or a removal.
struct UpdatedResourceMessage {
    Runtime::ResourceId ResourceId{};
    engine::BigInt ResourceValue;
    bool IsAdded = false;
    bool IsRemoved = false;
};

/// A stall was unlocked or levelled.
struct UpdatedStallLevelMessage {
    int32_t StallId = 0;
    int32_t Level = 0;
};

/// A stall was added to the map.
struct AddedStallMessage {
    int32_t StallId = 0;
};

/// A feature was triggered or unlocked.
struct TriggeredFeatureMessage {
    UnlockFeatureType FeatureType{};
};

/// A subscription changed.
struct UpdatedSubscriptionMessage {
    IAPProductId ProductId{};
};

/// A shop daily reward changed.
struct UpdatedShopDailyRewardMessage {
    ShopDailyRewardType Id{};
};

/// A claim-hours reward changed.
struct UpdatedClaimHourRewardMessage {
    int32_t Id = 0;
};

/// The bunker club changed.
struct UpdatedBunkerClubMessage {};

/// A recurring reward of the VIP club was claimed, or is due again.
struct VipIntervalRewardUpdatedMessage {
    int32_t RewardId = 0;
};

/// The player reached a level of the VIP club.
struct VipLevelUpMessage {
    int32_t NewLevel = 0;
};

/// The hidden stash changed.
struct UpdatedHiddenStashMessage {};

/// The online streak changed.
struct UpdatedOnlineStreakMessage {};

/// The seven-days reward changed.
struct UpdatedSevenDaysRewardMessage {};

/// Daily tasks changed.
struct UpdatedDailyTasksMessage {};

/// The daily battle pass changed.
struct UpdatedDailyBattlePassMessage {};

/// A milestone of the achievements was claimed.
struct LifeTimeAchievementMilestoneClaimedMessage {
    int32_t MilestoneId = 0;
};

/// A milestone of a lifetime pass changed; with zeros, any may have been reached.
struct LifeTimeBattlePassMilestoneUpdatedMessage {
    BattlePassType Type{};
    int32_t MilestoneId = 0;
    BattlePassRewardType RewardType{};
};

/// The lucky draw changed.
struct UpdatedLuckyDrawMessage {};

/// The number of lucky draws changed.
struct UpdatedLuckyDrawNumberMessage {};

/// The return reward changed.
struct UpdatedReturnRewardMessage {};

/// Onboarding quest rewards changed.
struct UpdatedOnboardQuestRewardMessage {};

/// The event-offer shop daily reward changed (also published on EventOfferScope, where badges handle it).
struct EventOfferUpdatedShopDailyRewardMessage {};

/// The player id changed.
struct UpdateUserIdMessage {};

/// Other general data changed.
struct UpdateOtherDataMessage {};

/// The music setting changed.
struct UpdateMusicMessage {};

/// One second passed.
struct TickSecondMessage {};

}  // namespace Runtime
