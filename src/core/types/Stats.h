#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime::Gameplay {

/// Stats of the stall world. The battle stats are `Runtime::Looting::StatType`.
ENUM(StatType, int32_t, MoveSpeed = 0, MainStat = 10, TipRate = 11, BoostAdsProfitMultiplier = 12, InvestorGemRate = 13,
     OfflineDurationMultiplier = 14, OrderSpeedMultiplier = 15, BoostAdsDurationMultiplier = 16,
     TipProfitMultiplier = 17, OfflineProfitMultiplier = 18, GuestMoveSpeedMultiplier = 19,
     InvestorProfitMultiplier = 20, StartingCash = 21, ProduceFoodTime = 22, InstantFoodRate = 23, PerfectFoodRate = 24,
     AllMoveSpeedMultiplier = 25, AllProduceFoodTime = 26, AllInstantFoodRate = 27, AllPerfectFoodRate = 28,
     AllProfitMultiplier = 29, PerfectFoodProfitMultiplier = 31, GreedyCustomerRate = 35, GoldenCustomerRate = 36,
     DivineFoodProfitMultiplier = 37, DivineFoodRate = 38, DoubleFoodRate = 39, AnotherOrderRate = 40,
     AllDivineFoodRate = 41, AllDoubleFoodRate = 42, LoopAdsTicketRate = 43, LootGenerateTicketRate = 44,
     BuffEventCurrencyFromAds = 45, BombAppearRate = 46, AttackZombieMultiplier = 47)

}  // namespace Runtime::Gameplay

namespace Runtime {

/// How a buff combines into a total.
ENUM(StatModifyType, int32_t, BaseBonus = 0, BaseMultiply = 1, TotalBonus = 2, TotalMultiply = 3,
     BaseMultiplyWithBase = 4, TotalMultiplyWithBase = 5)

}  // namespace Runtime
