#pragma once
#include <string>

#include "core/types/EventRules.h"
#include "core/types/Events.h"
#include "core/types/Quests.h"
#include "core/types/Resources.h"

namespace Runtime {

struct RushEventTypeExtensions {
    static QuestGroupType GetQuestGroupType(RushEventType type);
};

struct BattlePassTypeExtensions {
    /// What a milestone of a lifetime pass asks for, in short.
    static std::string GetMilestoneDisplay(BattlePassType type, int required);
};

struct EventOfferCardBuffTypeExtensions {
    static RarityType GetRarityType(EventOfferCardBuffType buffType);
    /// The key of a manager's name.
    static std::string GetLocalizeNameKey(EventOfferCardBuffType buffType, int targetId);
    static std::string GetBuffTypeDescription(EventOfferCardBuffType buffType, int targetId, int visualId);
};

struct EventsOfferMiniRewardsTypeExtensions {
    static EventsOfferMiniGameRewardType GetRewardType(ResourceType resourceType, int resourceId);
};

}  // namespace Runtime
