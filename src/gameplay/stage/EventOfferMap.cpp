#include "core/tables/event_offer/EventsOfferGeneralConfig.h"
#include "core/tables/event_offer/EventsOfferMiniGameConfig.h"
#include "core/tables/event_offer/EventsOfferStageRewardsConfig.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {
namespace {

/// The map isn't open: no season's rows are loaded, and nothing earns there.
template <class Row>
const Row& NoRow() {
    static const Row row{};
    return row;
}

}  // namespace

const EventsOfferGeneralConfigItem& GameplayManager::EventOfferGeneralConfig() const {
    return NoRow<EventsOfferGeneralConfigItem>();
}

const EventsOfferStageRewardsTierRewardConfigItem& GameplayManager::CurrentEventOfferStageConfigItem() const {
    return NoRow<EventsOfferStageRewardsTierRewardConfigItem>();
}

const EventsOfferMiniGameItem& GameplayManager::EventOfferMiniGameItem() const {
    return NoRow<EventsOfferMiniGameItem>();
}

engine::BigInt GameplayManager::CalculateGoldGainInSecondEventOffer(bool) const { return 0; }

}  // namespace Runtime
