#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// Variants of an event's quests and rewards.
ENUM(AdaptiveDataIdEnum, int32_t, Default = 0, ForMiniEvent = 1, ForEarlyStage = 2, ForMidStage = 3, ForLateStage = 4)

/// What earns points in the weekly tournament.
ENUM(IntervalTournamentActivityType, int32_t, None = 0, UnlockGenerator = 1, UpgradeStar = 2, CompleteTask = 3,
     UnlockGeneratorEvent = 4, UpgradeStarEvent = 5, CompleteTaskEvent = 6, PlayMiniGameEvent = 7, UpgradeCharacter = 8,
     ClaimSquadCollection = 9)

ENUM(EasterEggSlotType, int32_t, StartPoint = 0, Set = 1, Empty = 2, Hidden = 3)

ENUM(EventsOfferMiniGameType, int32_t, None = 0, SlotMachine = 1, LuckyWheel = 2)

ENUM(EventsOfferMiniGameRewardType, int32_t, None = 0, Gold = 1, Currency = 2, RenovateCard = 3, CharacterCard = 4)

}  // namespace Runtime
