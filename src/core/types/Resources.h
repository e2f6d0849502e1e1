#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// What a resource key names; the high half of a `ResourceId`.
ENUM(ResourceType, uint16_t, None = 0, Money = 1, Costume = 2, Blueprint = 3, GachaBox = 4, Pet = 6, Egg = 7,
     BoostProfit = 8, RandomCostume = 9, RandomBlueprint = 10, GivingGold = 11, PetGachaBox = 12, StageChest = 13,
     Skin = 14, Flag = 15, ArenaBell = 16, LootingItemPack = 17, EventCharacterCard = 18, EventMachineShard = 19,
     EventOfferGachaBox = 20, RandomEventMachineShard = 21, LootingSkin = 22, RandomLootingSkin = 23, LootingPet = 24,
     CharacterGachaBox = 25, CharacterGachaBoxBaseEvent = 26, GivingGoldEvent = 27, RandomEventCharacterCard = 28,
     OptimizeEventCharacterCard = 29, ZombiePet = 30, RandomZombiePet = 31)

/// Every currency.
ENUM(MoneyType, uint16_t, None = 0, Gold = 1, Gem = 2, GoldWorldEvent = 3, PetFood = 4, SkipAds = 5, TacticalTicket = 6,
     LootingTicket = 7, SkinTicket = 8, PetTicket = 9, PetBone = 10, Thread = 11, GoldThread = 12, BattlePassCoin = 13,
     PatrickDaySpin = 15, PatrickDayMilestoneCoin = 16, PatrickDayBattlePassCoin = 17, ValentineArrow = 19,
     ValentineBattlePassCoin = 20, CharmCoin = 21, RushEventCoin = 22, DailyTaskCoin = 23, WeeklyTaskCoin = 24,
     LuckyWheelMilestoneCoin = 25, LuckyWheelSpin = 26, ZombieFood = 27, ZombieSerum = 28, ZombieHuntTicket = 29,
     ZombieHuntSlowTicket = 30, IntervalActivePassCoin = 31, IntervalActivePassEventCoin = 32,
     IntervalTournamentCoin = 33, VipCoin = 35, AchievementPoint = 36, MiniEventLuckyWheelSpin = 37,
     IndependenceDaySpin = 100, IndependenceDayMilestoneCoin = 101, IndependenceDayBattlePassCoin = 102,
     SlotMachineSpin = 200, SlotMachineMilestoneCoin = 201, SlotMachineBattlePassCoin = 202, HarvestPlayCoin = 300,
     HarvestMilestoneCoin = 301, HarvestBattlePassCoin = 302, NoelSlotmachineSpin = 400,
     NoelSlotmachineMilestoneCoin = 401, NoelSlotmachineBattlePassCoin = 402, ReturnRewardQuestCoin = 500,
     PVPTicker = 1100, Elo = 1101, MasterPoint = 1102, ValentineMilestone = 1103, ForAll = 10000, Settings = 10001,
     Dummy = 10002, PeacefulGear = 10003, LootingSkin = 10004, Menu = 10005, Avatar = 10006, EventCurrency = 20000,
     EventRankCurrency = 20001, GoldEventOffer = 20002, EventsOfferPlayCoin = 20003, Z_OnboardPoint = 40000)

ENUM(RarityType, uint16_t, None = 0, Common = 1, Rare = 2, Epic = 3, Legendary = 4, Ultimate = 5, Mythic = 6, Green = 7,
     ForTut = 100)

ENUM(SkinTierType, uint8_t, E = 0, D = 1, C = 2, B = 3, A = 4, AA = 5, AAA = 6, S = 7, SS = 8, SSS = 9)

}  // namespace Runtime
