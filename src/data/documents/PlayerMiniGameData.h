/*
 * Holds a player's state in timed events: four mini games with quests, milestones and ranking, the
 * rushes, a special offer, battle pass claims and the lucky wheel. PlayerMiniGameData is the root.
 * It keeps the games flat, as members with a common prefix, and keeps rushes and lucky wheels as
 * shared records in maps. The structs hold data and no game logic, and the describe() of each type
 * decides what is saved. A new member therefore needs an entry there too, or it is back at its
 * default after a load.
 */
#pragma once
#include <string>

#include "data/documents/BasePlayerComponent.h"
#include "data/documents/EventRankRecords.h"
#include "data/documents/PVPPlayer.h"
#include "data/documents/PlayerQuestData.h"
#include "engine/base/List.h"
#include "engine/base/Map.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"
#include "engine/time/DateTime.h"

namespace Runtime {

// Progress of one lucky wheel event. PlayerMiniGameData holds it through engine::Ref, so code that
// takes the Ref from the map works on the stored record itself, not on a copy.
struct PlayerMiniEventLuckyWheelData : engine::Shared {
    int32_t DataId = 0;
    int32_t CurrentSpin = 0;
    // make() is called on the list's own type, so the element type is written once. Most lists of
    // PlayerMiniGameData are default-constructed instead, so do not assume that both kinds start
    // in the same state.
    engine::List<int32_t> ClaimedMilestoneIds = decltype(ClaimedMilestoneIds)::make();
    // Kept apart from CurrentSpin, so the two can differ. Changing one does not update the other.
    int32_t CurrentSpinToCalculateFinalReward = 0;
    int64_t TicketsTakenAtStart = 0;  ///< those of the event before

    static void describe(engine::Fields<PlayerMiniEventLuckyWheelData>& f);
};

/// A made-up rival of a race.
struct PlayerWorldEventBotData {
    int32_t Id = 0, TierId = 0;
    float PacePerHour = 0;
    std::string Name;

    static void describe(engine::Fields<PlayerWorldEventBotData>& f);
};

/// The state of one rush.
struct PlayerEventRushItemData : engine::Shared {
    int64_t CurrentEventId = 0;  ///< 0 before the first season
    engine::DateTime StartTime;
    engine::DateTime EndTime;
    // Default-constructed, while the two int32_t lists below start from make(). Check this map
    // before its first use on a new record instead of inferring its state from theirs.
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> EventQuests;
    engine::List<int32_t> IAPBoughtProductIds = decltype(IAPBoughtProductIds)::make();
    bool ClaimedCompleteRewards = false;
    engine::List<int32_t> ClaimedQuestRewards = decltype(ClaimedQuestRewards)::make();
    bool NotReceivePrevRankRewards = false;
    int32_t RankOrder = 0;
    std::string CurrentDocumentId;  ///< empty when not joined
    std::string PreviousDocumentId;
    int64_t PreviousSeasonId = 0;
    engine::BigInt PreviousValue;
    int32_t CachedRankOrder = 0;
    int32_t AdaptiveDataId = 0;
    int32_t PreviousAdaptiveDataId = 0;
    // Has no entry in describe(), so it has to be filled again after a load. CachedRankOrder, in
    // contrast, is saved under key 14.
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> CacheRankMembers;

    static void describe(engine::Fields<PlayerEventRushItemData>& f);
};

/// The mini events, rushes and the leaderboards last read.
struct PlayerMiniGameData : BasePlayerComponent {
    int64_t BoatBreakerEventId = 0;
    engine::DateTime BoatBreakerEventStartTime;
    engine::DateTime BoatBreakerEventEndTime;
    engine::List<int32_t> BoatBreakerClaimedMilestoneIds;
    // An entry 2 with the list 5, 6, 7 means that boat 2 covers those three slots.
    engine::Map<int32_t, engine::List<int32_t>> BoatBreakerBoatPositions;  ///< slots by boat
    engine::List<int32_t> BoatBreakerCurrentSlotRevealedIndeces;
    bool BoatBreakerShouldReceiveCompleteBoardRewards = false;
    engine::DateTime BoatBreakerLastTimeClaimDailyRewards;
    bool BoatBreakerClaimedStartRewards = false;
    engine::Map<int32_t, bool> BoatBreakerClaimedFoundBoatRewards;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> BoatBreakerPlayerQuests;
    engine::List<int32_t> BoatBreakerClaimedQuestRewardWithSavedIds;
    int32_t BoatBreakerCurrentWatchAds = 0;
    int32_t BoatBreakerCurrentBuyGem = 0;
    int32_t BoatBreakerMilestoneType = 0;
    bool BoatBreakerInited = false;
    // A list of int32_t despite Time in the name, so do not treat its elements as DateTime. The
    // purchase lists of the other games and of the special offer have the same type.
    engine::List<int32_t> BoatBreakerIAPBoughtTime;
    int32_t BoatBreakerDataId = 0;
    int32_t BoatBreakerVisualId = 0;
    engine::DateTime BoatBreakerLastTimeResetQuests;
    bool BoatBreakerNotReceivePrevRankRewards = false;
    int32_t BoatBreakerRankOrder = 0;
    std::string BoatBreakerCurrentDocumentId;
    std::string BoatBreakerPreviousDocumentId;
    int64_t BoatBreakerPreviousSeasonId = 0;
    engine::BigInt BoatBreakerPreviousValue;
    int32_t BoatBreakerCachedRankOrder = 0;
    int32_t BoatBreakerPreviousVisualId = 0;
    int32_t BoatBreakerPreviousDataId = 0;
    // Not listed in describe(), like the CacheRankMembers of the other three games. After a load
    // it can be without members although BoatBreakerCachedRankOrder already holds a saved order.
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> BoatBreakerCacheRankMembers;
    int64_t SlotMachineEventId = 0;
    engine::DateTime SlotMachineEventStartTime;
    engine::DateTime SlotMachineEventEndTime;
    engine::List<int32_t> SlotMachineClaimedMilestoneIds;
    engine::DateTime SlotMachineLastTimeClaimDailyRewards;
    bool SlotMachineClaimedStartRewards = false;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> SlotMachinePlayerQuests;
    engine::List<int32_t> SlotMachineClaimedQuestRewardWithSavedIds;
    int32_t SlotMachineCurrentWatchAds = 0;
    int32_t SlotMachineCurrentBuyGem = 0;
    int32_t SlotMachineMilestoneType = 0;
    bool SlotMachineInited = false;
    engine::List<int32_t> SlotMachineIAPBoughtTime;
    engine::Map<int32_t, int32_t> SlotMachineSets;
    engine::List<int32_t> SlotMachineSetClaimedRewards;
    int32_t SlotMachineDataId = 0;
    int32_t SlotMachineVisualId = 0;
    bool SlotMachineNotReceivePrevRankRewards = false;
    int32_t SlotMachineRankOrder = 0;
    std::string SlotMachineCurrentDocumentId;
    std::string SlotMachinePreviousDocumentId;
    int64_t SlotMachinePreviousSeasonId = 0;
    engine::BigInt SlotMachinePreviousValue;
    int32_t SlotMachineCachedRankOrder = 0;
    int32_t SlotMachinePreviousVisualId = 0;
    int32_t SlotMachinePreviousDataId = 0;
    engine::DateTime SlotMachineLastTimeResetQuests;
    // The one list in this struct that starts from make(). On a new record its state may differ
    // from that of SlotMachineClaimedMilestoneIds and the other lists.
    engine::List<int32_t> SlotMachineOwedDishes = decltype(SlotMachineOwedDishes)::make();
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> SlotMachineCacheRankMembers;
    int64_t EasterEggEventId = 0;
    engine::DateTime EasterEggEventStartTime;
    engine::DateTime EasterEggEventEndTime;
    engine::List<int32_t> EasterEggClaimedMilestoneIds;
    engine::DateTime EasterEggLastTimeClaimDailyRewards;
    bool EasterEggClaimedStartRewards = false;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> EasterEggPlayerQuests;
    engine::List<int32_t> EasterEggClaimedQuestRewardWithSavedIds;
    int32_t EasterEggCurrentWatchAds = 0;
    int32_t EasterEggCurrentBuyGem = 0;
    int32_t EasterEggMilestoneType = 0;
    bool EasterEggInited = false;
    engine::List<int32_t> EasterEggIAPBoughtTime;
    engine::Map<int32_t, int32_t> EasterEggSets;
    engine::List<int32_t> EasterEggSetClaimedRewards;
    int32_t EasterEggRollId = 0;
    // A slot id can map to true, to false or have no entry at all, so a reader has to decide what
    // a missing one means.
    engine::Map<int32_t, bool> EasterEggSlotStates;
    int32_t EasterEggCurrentSlotId = 0;
    int32_t EasterEggDataId = 0;
    int32_t EasterEggVisualId = 0;
    // Not in describe(), so it is false again whenever the struct is built anew.
    bool EasterEggSkipAnimation = false;
    engine::DateTime EasterEggLastTimeResetQuests;
    bool EasterEggNotReceivePrevRankRewards = false;
    int32_t EasterEggRankOrder = 0;
    std::string EasterEggCurrentDocumentId;
    std::string EasterEggPreviousDocumentId;
    int64_t EasterEggPreviousSeasonId = 0;
    engine::BigInt EasterEggPreviousValue;
    int32_t EasterEggCachedRankOrder = 0;
    int32_t EasterEggPreviousVisualId = 0;
    int32_t EasterEggPreviousDataId = 0;
    int32_t EasterEggOwedSteps = 0;
    int32_t EasterEggOwedHiddenId = 0;
    // Not saved either, in contrast to EasterEggOwedSteps and EasterEggOwedHiddenId. It is 0 after
    // a load, so nothing that must survive a restart may depend on it.
    int32_t EasterEggNumberRolled = 0;
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> EasterEggCacheRankMembers;
    // There is room for one record per type, so two seasons of the same rush cannot stand side by
    // side. What is kept of the former one goes into the Previous members of the record.
    engine::Map<int32_t, engine::Ref<PlayerEventRushItemData>> RushEvents;  ///< by RushEventType
    int32_t CurrentRushShopDataId = 0;
    engine::DateTime LastTimeResetRushShop;
    engine::Map<int32_t, int32_t> RushShopBoughtItems;
    engine::Map<int32_t, int32_t> RushShopCurrentLoopDataIds;
    int64_t ZombieHuntEventId = 0;
    engine::DateTime ZombieHuntEventStartTime;
    engine::DateTime ZombieHuntEventEndTime;
    engine::List<int32_t> ZombieHuntClaimedMilestoneIds;
    int32_t ZombieHuntCurrentFoundNumber = 0;
    engine::DateTime ZombieHuntLastTimeClaimDailyRewards;
    bool ZombieHuntClaimedStartRewards = false;
    engine::Map<int32_t, engine::Ref<PlayerQuestData>> ZombieHuntPlayerQuests;
    engine::List<int32_t> ZombieHuntClaimedQuestRewardWithSavedIds;
    int32_t ZombieHuntMilestoneType = 0;
    bool ZombieHuntInited = false;
    engine::List<int32_t> ZombieHuntIAPBoughtTime;
    engine::DateTime ZombieHuntLastTimeResetQuests;
    bool ZombieHuntNotReceivePrevRankRewards = false;
    int32_t ZombieHuntRankOrder = 0;
    std::string ZombieHuntCurrentDocumentId;
    std::string ZombieHuntPreviousDocumentId;
    int64_t ZombieHuntPreviousSeasonId = 0;
    engine::BigInt ZombieHuntPreviousValue;
    int32_t ZombieHuntCachedRankOrder = 0;
    int32_t ZombieHuntCurrentTargetLevel = 0;
    int32_t ZombieHuntCurrentRarityLevel = 0;
    int32_t ZombieHuntVisitedZoneId = 0;
    int32_t ZombieHuntTriesLeft = 0;
    engine::List<engine::Ref<PlayerEventOfferRankDisplayData>> ZombieHuntCacheRankMembers;
    int32_t SpecialOfferEventId = 0;
    engine::DateTime SpecialOfferEventStartTime;
    engine::DateTime SpecialOfferEventEndTime;
    engine::List<int32_t> SpecialOfferIAPBoughtTime;
    int32_t SpecialOfferDataId = 0;
    int32_t SpecialOfferVisualId = 0;
    engine::Map<int32_t, engine::List<int32_t>> MiniGameBattlePassClaimedMilestoneNormalRewards;
    engine::Map<int32_t, engine::List<int32_t>> MiniGameBattlePassClaimedMilestoneProRewards;
    engine::Map<int32_t, engine::Ref<PlayerMiniEventLuckyWheelData>>
        MiniEventLuckyWheelData;  ///< by EventId, as the two before
    engine::Map<int32_t, engine::List<engine::Ref<PVPPlayer>>>
        EventPlayers;  ///< leaderboards last read, by target event
    engine::Map<int32_t, engine::DateTime> EventLastTimeUpdateInfo;
    engine::Map<int32_t, engine::BigInt> EventLastTimeValueUpdate;  ///< last sent
    engine::Map<int32_t, engine::Ref<CloudRankData>> EventCloudRankData;
    // The outer key is the target event and the inner one the player, as text. Entry 3 and then
    // "p7" gives one time for that player in event 3, and the same player has a separate time in
    // event 4. Either level can lack the key.
    engine::Map<int32_t, engine::Map<std::string, engine::DateTime>> EventPlayerUpdateMilestones;  ///< and player

    static void describe(engine::Fields<PlayerMiniGameData>& f);
};

}  // namespace Runtime
