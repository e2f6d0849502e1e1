/*
 * Numbers the features, popups, scenes, toasts, icons and other choices that the interface
 * switches between. In GameSceneType the order carries meaning, because GameSceneExtensions
 * compares ranges: 6 to 13 are the shop panels, and everything from 14 up belongs to the event
 * offer. A scene appended after 22 would therefore count as event offer too. Elsewhere the order
 * is no ranking: GraphicQuality has Medium at 0, Low at 1 and High at 2, so a less-than test would
 * put Medium below Low.
 */
#pragma once
#include "engine/reflect/Enum.h"

namespace Runtime {

// Every value is written out, so adding a feature in the middle of the list does not renumber the
// others; 36 has no name, so a loop up to 37 has to cope with it. The numbers hold for this enum
// only. BunkerClub is 16 here, but 6 in SessionDisplayPopupType, 9 in FlyIconType and 8 in
// GoToType, so going from one to another takes a mapping by name, not a cast.
ENUM(UnlockFeatureType, int32_t, None = 0, Flag = 1, BattlePet = 2, Tactical = 3, Arena = 4, Equipments = 5,
     Looting = 6, Shop = 7, OnlineStreak = 8, LuckyWheel = 9, Vaults = 10, ClaimHours = 11, BattlePass = 12,
     IntroduceLootingAgain = 13, HiddenStash = 14, AutoLoot = 15, BunkerClub = 16, EventOffer = 17, BoostAds = 18,
     MiniGameEvent = 19, SevenDaysReward = 20, EventRush = 21, SpeedUp = 22, DailyTasks = 23, ExclusiveSale = 24,
     FlashSale = 25, Subscriptions = 26, SquadCollection = 27, ReturnReward = 28, ZombieCollection = 29,
     OnboardQuest = 30, IntervalActivity = 31, IntervalTournament = 32, FirstPurchase = 33, SelectFavoriteFood = 34,
     LifetimeAchievement = 35, SubPackPermanent = 37)

ENUM(DailyDisplayPopupType, int32_t, StarterPack = 0, Rating = 1, WorldEvent = 2, BoatBreaker = 3, SlotMachine = 4,
     EasterEgg = 5, ZombieHunt = 6)

ENUM(SessionDisplayPopupType, int32_t, None = 0, BuffProfit = 1, LootingBoxLevelUp = 2, ArenaOffer = 3, FlagOffer = 4,
     PetOffer = 5, BunkerClub = 6, OfferAds = 7, StarterPack = 8, FlashSale = 9, ExclusiveSale = 10,
     EventOfferUnlockStalls = 11, SpecialOffer = 12)

ENUM(LoopAdsOfferType, int32_t, None = 0, GemOffer = 1, LootingOffer = 2, ArenaTicketOffer = 3, ProductiveOffer = 4,
     ExtraWorkerOffer = 5)

/// Which scene group or home panel is shown.
ENUM(GameSceneType, int32_t, DefaultGame = 0, CharacterPanel = 1, LootingGame = 2, PVPArenaGame = 3, PVPArenaBattle = 4,
     ReceiveStageRewards = 5, ShopPanel = 6, ShopPanelBuyGem = 7, ShopPanelBuyGold = 8, ShopPanelBuySkipAds = 9,
     ShopPanelBuyNormal = 10, ShopPanelLoopOffer = 11, ShopPanelArenaOffer = 12, ShopPanelSpecialOffer = 13,
     EventOfferShop = 14, EventOfferRenovate = 15, EventOfferManager = 16, EventOfferRank = 17, EventOfferDefault = 18,
     EventOfferShopFocusGem = 19, EventOfferShopFocusSkipAds = 20, EventOfferShopFocusEventCurrency = 21,
     EventOfferPlayMiniGame = 22)

ENUM(ToastType, int32_t, Err = 0, Warning = 1, Success = 3)

/// Icons that fly from where a reward is earned to their target.
ENUM(FlyIconType, int32_t, PiggyBank = 0, PiggyBankGem = 1, LevelUpTacticalChest = 2, LevelUpCharacter = 3,
     EventOfferManager = 4, EventOfferRenovate = 5, EventOfferNextStage = 6, SevenDaysRewards = 7, StarterPack = 8,
     BunkerClub = 9, ArenaPack = 10, PetPack = 11, DailyTasks = 12, ClaimHours = 13, OnlineStreak = 14, LuckyWheel = 15,
     ReturnReward = 16, LootingSkin = 17, Chest = 18, ZombieSkill = 19, Bomb = 20, LifetimeBattlePass = 21)

ENUM(GraphicQuality, int32_t, Medium = 0, Low = 1, High = 2)

ENUM(AudioEnvironmentType, int32_t, None = 0, Home = 1, Looting = 2, Arena = 3, ReceiveStageReward = 4)

ENUM(SaveLoadStateType, int32_t, None = 0, Success = 1, Failed = 2, DifferentDevice = 3, NewAccount = 4,
     RefuseToLoad = 5)

/// Places where a lacking currency can be earned.
ENUM(GoToType, int32_t, None = 0, ClaimHours = 1, PassingLocations = 2, TopRankEvents = 3, PurchasingSpecialOffer = 4,
     CompleteStageEvents = 5, CollectFamePoints = 6, AcquireRepeatOffer = 7, BunkerClub = 8, LuckyWheel = 9,
     DefeatingZombies = 10, DefeatingOtherPlayers = 11, AcquireArenaOffer = 12, TopRankDaily = 13,
     AcquireCurrencyShop = 14, TopRankSeasonly = 15, LoggingDaily = 16, AcquireChests = 17, CompleteBattlePass = 18,
     CompleteQuests = 19, LevelUpStall = 20, ByBurningSkins = 21, ByLootingGear = 22, TopRushEvent = 23,
     ByLevelUpTactical = 24, ByLevelUpPet = 25, DailyTasks = 26, JoiningEventLevelUpStallsInEvent = 27, SellZombie = 28,
     BuyInZombieHuntShop = 30, FinishZombieHuntTasks = 31, ByLevelUpStar = 32, ByOpenBox = 33,
     ByCompleteRushStarEvent = 34, ByCompleteRushEventCurrencyEvent = 35, ByCompleteAchievementQuest = 36,
     ByPurchase = 37)

}  // namespace Runtime
