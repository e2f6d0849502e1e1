#pragma once

namespace Runtime {

// Names of message channels. A record published on one scope is not heard on another.
struct UIScope {};
struct DataScope {};
struct GameplayScope {};
struct FinishedProcessScope {};
struct AvailablePointScope {};  ///< stage points that became free
struct GetToPointScope {};      ///< guests and cars that reached a point
struct StallScope {};           ///< a stall tapped, a new box initialised
struct StaffScope {};           ///< a new staff member
struct PetScope {};             ///< tycoon pets changed, pets selected for merging
struct VaultScope {};           ///< vault items changed
struct ShopScope {};
struct IAPScope {};           ///< a store purchase process started or stopped
struct IAAScope {};           ///< an interstitial ad was displayed
struct BoostAdsScope {};      ///< the boost-by-ads state changed
struct LoopOfferAdsScope {};  ///< extra-worker and productive ad offers triggered or finished
struct InviteHelperScope {};  ///< the invited helper: invite, extension, decline, removal
struct CharacterScope {};     ///< survivor characters added or updated, character families
struct EquipmentScope {};     ///< costume equipment: updated, forged, count changed, selection for upgrade, skin
struct LootingScope {};
struct PVPArenaScope {};
struct QuestScope {};     ///< quest progress
struct TutorialScope {};  ///< tutorial started, completed, turned off
struct EventOfferScope {};
struct EventRushScope {};   ///< rush events: season, shop reset, rank rewards
struct EventScope {};       ///< the current world event changed
struct TournamentScope {};  ///< the interval tournament: rank order, previous rewards
struct MiniEventScope {};
struct MiniGameBattlePassScope {};  ///< the mini-game battle pass
struct BoatBreakerScope {};         ///< the state of each mini game
struct EasterEggScope {};           ///< the state of each mini game
struct SlotMachineScope {};         ///< the state of each mini game
struct ZombieHuntScope {};          ///< the state of each mini game

}  // namespace Runtime
