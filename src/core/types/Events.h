/*
 * Fixed numbers for events, their modes, badges, passes and gift-code answers; RushEventType
 * starts at 1, so a zeroed one matches no enumerator.
 */
#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

// Held in one byte, so a new id must fit in 0 to 255. The numbers have gaps, such as 3 to 5, so a
// counting loop would meet unnamed values.
ENUM(EventId, uint8_t, None = 0, BoatBreaker = 1, EasterEgg = 2, SlotMachine = 3, SpecialOffer = 5, Plinko = 6,
     CardFlip = 7, ZombieHunt = 20, WeeklyTournament = 21, EventOffer = 100)

ENUM(EventMode, int32_t, None = 0, Normal = 1, Hard = 2, Hell = 3, Impossible = 4)

ENUM(EventBadge, int32_t, None = 0, Bronze = 1, Silver = 2, Gold = 3)

ENUM(RushEventType, uint8_t, Tactical = 1, Looting = 2, WinArena = 3, FeedPet = 4, Star = 5, EventCurrency = 6)

/// What a manager card of the event world raises.
ENUM(EventOfferCardBuffType, int32_t, None = 0, BuffSpeed = 1, BuffGlobalProfit = 2, BonusProfitStation = 4)

ENUM(BattlePassType, int32_t, None = 0, MapTycoon = 1, KillZombie = 2, CollectCharacter = 3, LevelUpCrowbar = 4)

ENUM(BattlePassRewardType, int32_t, Free = 0, Premium = 1, Elite = 2)

/// Answers of the gift-code service.
ENUM(ErrCode, int32_t, Success = 200, NotFound = 404, IsExpired = 405)

}  // namespace Runtime
