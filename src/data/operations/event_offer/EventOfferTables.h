#pragma once
#include "core/tables/event_offer/EventsOfferChestsConfig.h"
#include "core/tables/event_offer/EventsOfferGeneralConfig.h"
#include "core/tables/event_offer/EventsOfferManagersConfig.h"
#include "core/tables/event_offer/EventsOfferMatrixConfig.h"
#include "core/tables/event_offer/EventsOfferMiniGameConfig.h"
#include "core/tables/event_offer/EventsOfferQuestsConfig.h"
#include "core/tables/event_offer/EventsOfferRankRewardsConfig.h"
#include "core/tables/event_offer/EventsOfferRenovatesConfig.h"
#include "core/tables/event_offer/EventsOfferShopConfig.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "core/tables/event_offer/EventsOfferStallsConfig.h"
#include "core/tables/event_offer/EventsOffersSegmentsConfig.h"
#include "engine/task/Task.h"

namespace Runtime {

/// A pack on sale in the event, whether the matrix lists it or a segment.
struct EventOfferPack : EventsOfferPackContent {
    struct Link {
        int contentId = 0;
        IAPProductId productId{};
        float duration = 0, cooldownToNext = 0;
    };

    int slotId = 0;
    std::vector<Link> chain;  ///< all that take turns with it, and itself
    bool isSegment = false;
    bool isStartPack = false;              ///< of the matrix
    int userType = -1;                     ///< of a segment; -1: anybody
    std::vector<IAPProductId> disableIds;  ///< of a segment

    static std::vector<EventOfferPack> AllOf(const EventsOfferMatrixConfigItem& matrix);
    static std::vector<EventOfferPack> AllOf(const EventsOffersSegementsConfigItem& segments);
};

/// How far a score has come among the stages of a season. Rows that don't exist are rows of zeros.
struct EventOfferProgress {
    using Stage = EventsOfferStageRewardsTierRewardConfigItem;
    using Tier = EventsOfferStageRewardsTierConfigItem;

    Stage reached, next;
    Tier reachedTier, nextTier;

    static EventOfferProgress Of(const EventsOfferStageRewardsConfigItem& table, int adaptiveDataId,
                                 const engine::BigInt& score);
    bool HasReached() const { return reached.rewardId != 0; }
    bool HasNext() const { return next.rewardId != 0; }
};

/// The rows of one data set of the event. Like all tables they stay for the whole run once they are loaded.
/// `Get<EventOfferTables>()` has none.
struct EventOfferTables : engine::Shared {
    /// With a segment type above 0 the packs are those of the segments.
    static engine::Task<engine::Ref<EventOfferTables>> Load(int dataId, int segmentType = 0);

    /// Rows of zeros for what the tables lack.
    const EventsOfferStallsMachineConfigItem& Stall(int stallId) const;
    const EventsOfferManagersCardConfigItem& Manager(int managerId) const;
    const EventsOfferManagersCardConfigItem& ManagerOfStall(int stallId) const;
    const EventsOfferRenovatesStallConfigItem& Renovation(int stallId) const;
    const EventOfferPack& Pack(IAPProductId productId) const;

    EventsOfferStallsConfigItem stalls;
    EventsOfferManagersConfigItem managers;
    EventsOfferGeneralConfigItem general;
    EventsOfferChestsConfigItem chests;
    EventsOfferMatrixConfigItem matrix;
    EventsOfferMiniGameItem miniGame;
    EventsOfferRankRewardsConfigItem rankRewards;
    EventsOfferRenovatesConfigItem renovates;
    EventsOfferStageRewardsConfigItem stageRewards;
    EventsOfferQuestsConfigItem quests;
    EventsOfferShopConfigItem shop;
    std::vector<EventOfferPack> packs;  ///< slot by slot, each chain in its order
};

}  // namespace Runtime
