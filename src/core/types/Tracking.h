#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

/// Where a grant came from, for analytics.
ENUM(ResourceEarnSourceType, int32_t, None = 0, CompleteStage = 1, Iap = 2, Gacha = 3, GachaAds = 4, Investor = 5,
     StallStarUp = 6, ShopAds = 7, ForgeEquipment = 8, ShopNormalBuy = 9, ShopFree = 10, IAPBonusFirstPurchase = 12,
     InterstitialAds = 13, WorldEventReward = 14, WorldEventRewardPremium = 15, ClaimStaffWatchAds = 16,
     BattlePass = 17, BattlePassPremium = 18, WorldEventRankReward = 19, BattlePassLateClaim = 20, SaveLoadReward = 21,
     GiftCode = 22, OpenNewMachineAds = 23, StageChest = 24, DailyShop = 25, StageQuest = 26, LoopAds = 27,
     BossWin = 28, BossWinAds = 29, ArenaWin = 30, ArenaWinAds = 31, KillZombieGameplay = 32, Looting = 33,
     BuySkin = 34, ArenaDailyRank = 35, ArenaSeasonRank = 36, ArenaMasterReward = 37, ArenaQuest = 38, LootingTut = 39,
     DailyStreak = 40, LuckyWheel = 41, ClaimHours = 42, BattlePassNormal = 43, BattlePassPro = 44,
     BattlePassElite = 45, BattlePassQuest = 46, GetMoreBattlePassByGem = 47, GetMoreBattlePassByAds = 48,
     HiddenStash = 49, BunkerClub = 50, JoinDiscord = 51, JoinFacebook = 52, ShopAdsEventOffer = 53,
     EventOfferGachaBox = 54, EventOfferDailyFree = 55, EventOfferGiveCurrency = 56, EventOfferRewards = 57,
     EventOfferBuyMissing = 58, ClaimSetSlotMachine = 59, ClaimAllSetSlotMachine = 60, BoatBreakerBuyCoin = 61,
     QuestSlotMachine = 62, ClaimMilestoneBoatBreaker = 63, QuestBoatBreaker = 64, CompleteBoardBoatBreaker = 65,
     DailyBoatBreaker = 66, StartBoatBreaker = 67, FoundBoatBoatBreaker = 68, EasterEggBuyCoin = 69,
     FoundTileBoatBreaker = 70, SlotMachineBuyCoin = 71, SpinRewardSlotMachine = 72, ClaimMilestoneSlotMachine = 73,
     DailySlotMachine = 74, StartSlotMachine = 75, EasterEggJump = 76, ClaimMilestoneEasterEgg = 77,
     EasterEggHidden = 78, DailyEasterEgg = 79, StartEasterEgg = 80, ClaimSetEasterEgg = 81, QuestEasterEgg = 82,
     QuestMiniGameBattlePass = 83, MiniBattlePassNormal = 84, MiniBattlePassPro = 85, SevenDaysReward = 86,
     RushShop = 87, RushQuests = 88, RushComplete = 89, RushRank = 90, DailyTaskQuest = 91, DailyTaskMilestone = 92,
     WeeklyTaskMilestone = 93, LuckySpinConvert = 94, LuckyWheelMilestone = 95, Subscription = 96,
     CharacterGachaBox = 97, FamilyLevelUp = 98, LevelUpCharacter = 99, FirstPurchase = 100, MiniGameRankRewards = 101,
     Upsale = 102, EventOfferMiniGame = 103, ReceiveStageRewardMode = 104, SellZombie = 105, DailyZombieHunt = 106,
     StartZombieHunt = 107, ClaimMilestoneZombieHunt = 108, QuestZombieHunt = 109, ZombieHuntShop = 110,
     TournamentRankRewards = 111, ReturnReward = 200, ReturnRewardMilestone = 201, OnboardQuest = 202,
     OnboardQuestMilestone = 203, IntervalActivityMilestone = 204, IntervalActivityMilestonePremium = 205,
     IntervalActivityEventMilestone = 206, IntervalActivityEventMilestonePremium = 207, AchievementQuest = 208,
     AchievementMilestone = 209, VipLevelUp = 210, VipIntervalReward = 211, LifeTimeBattlePassFree = 212,
     LifeTimeBattlePassPremium = 213, LifeTimeBattlePassElite = 214, MiniEventLuckyWheelMilestone = 215,
     MiniEventLuckyWheelReward = 216)

ENUM(ResourceSpendSourceType, int32_t, None = 0, UnlockVault = 1, LevelUpVault = 2, ShopBoostProfit = 3, Gacha = 4,
     ForgeEquipment = 5, LevelUpEquipment = 6, InviteHelper = 7, Shop = 8, FastUpgrade = 9, GachaAll = 11,
     AddExpToPet = 12, ClaimOfflineRewards = 13, StageChest = 14, Looting = 15, FeedBattlePet = 16, DrawTactical = 17,
     FinishNowLevelUpBox = 18, BuySkin = 19, BuyFlag = 20, RerollPvp = 21, WatchAds = 22, GetMoreBattlePass = 23,
     FightArena = 24, LevelUpFlag = 25, RarityUpFlag = 26, LootBoxLevelUp = 27, EventOfferLevelUpManager = 28,
     EventOfferLevelUpRenovate = 29, EventOfferGachaBox = 30, EventOfferGiveCurrency = 31, EventOfferBuyMissing = 32,
     BoatBreakerBuyCoin = 33, EasterEggBuyCoin = 34, BoatBreakerDig = 35, SlotMachineBuyCoin = 36, SlotMachineRoll = 37,
     EasterEggRoll = 38, LootBoxLevelCharmUp = 39, RushShop = 40, LuckySpin = 41, LuckySpinConvert = 42,
     LevelUpCharacter = 43, EventOfferMiniGame = 44, FeedZombie = 45, SlowZombieHunt = 46, ZombieHuntShop = 47,
     ZombieHuntUpgrade = 48, ZombieHuntCatch = 49, SkipFavoriteFoodDelay = 50, VipLevelUp = 51,
     MiniEventLuckyWheelSpin = 52)

ENUM(FirebaseSourceUI, int32_t, None = 0, HOME_SCREEN = 1, SHOP_SCREEN = 2, EVENT_SCREEN = 3, ARENA_SCREEN = 4,
     ADVENTURE_SCREEN = 5, ARENA_RESULT_SCREEN = 6)

}  // namespace Runtime
