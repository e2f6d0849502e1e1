#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// What a quest counts.
ENUM(QuestType, uint8_t, HireStaff = 0, SellFood = 1, ServeCustomer = 2, WatchAds = 3, CollectTips = 4,
     UnlockCustomerTable = 5, FinishMap = 6, UnlockNewWorld = 7, OpenGacha = 8, SalvageItem = 9,
     UpgradeItemToLevel = 10, OpenCrates = 11, SpendMoney = 12, Login = 13, UnlockUpgrade = 14, OpenCostume = 15,
     InviteHelper = 16, ExtendInviteHelper = 17, UpgradeVault = 18, UnlockStall = 19, UpgradeStallToLevel = 20,
     Purchase = 21, UpgradeStallToMaxLevel = 22, Looting = 23, KillBoss = 24, FightArena = 25, WinArena = 26,
     WinArenaStreak = 27, UpgradeStall = 28, AutomateStall = 29, EarnCash = 30, EarnCashBoss = 31,
     GetEventCurrency = 32, UpgradeEventCard = 33, SpendEventCurrency = 34, Renovate = 35, PlayTime = 36, Revenge = 37,
     WinRevenge = 38, LevelUpLootingBoxToLevel = 39, EarnEventCard = 40, UpgradeEventCardToLevel = 41, FeedPet = 43,
     DrawTactical = 44, SpinWheel = 45, GetStar = 46, PlayMiniEventOfferGame = 47, FeedZombie = 48, SellZombie = 49,
     FinishStageEvent = 50, UpgradeCharacterLevel = 51, UpgradeCharacterFamilyLevel = 52, CollectCharacter = 53,
     CollectCharacterFamily = 54, PassWorld = 55, LevelUpTacticalBoxLevel = 56, UnlockVault = 57,
     UnlockFullSetLootingSkin = 58, ReachedArena = 59, PassTierOneEventOffer = 60, PassTierTwoEventOffer = 61,
     UpgradePetToLevel = 62, LevelUpCharmBoxLevel = 63, CollectZombies = 64, EarnEventCurrency = 100)

/// Who owns a quest; each value is also a message channel.
ENUM(QuestGroupType, uint8_t, None = 0, StageQuests = 1, Arena = 2, DailyBattlePass = 3, EventOffer = 4,
     BoatBreaker = 5, EasterEgg = 6, SlotMachine = 7, RushSpendMoney = 9, RushTactical = 10, RushLooting = 11,
     RushStar = 12, RushWinArena = 13, RushFeedPet = 14, DailyTasks = 15, ReturnReward = 18, ZombieHunt = 20,
     OnboardQuest = 21, Achievement = 22, RushEventCurrency = 24)

ENUM(QuestStateType, uint8_t, None = 0, CanClaim = 1, InProgress = 2, Claimed = 3)

}  // namespace Runtime
