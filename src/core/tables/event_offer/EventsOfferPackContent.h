#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

/// A pack of the event world, and when it is offered.
struct EventsOfferPackContent {
    int32_t contentId = 0;   ///< its place in a chain of packs
    int32_t dayOfEvent = 0;  ///< days after the start of the season
    bool shouldForceTuts = false, shouldPopup = false;
    int32_t unlockStallId = 0, unlockStallLevel = 0;
    int32_t remindStallId = 0, remindStallLevel = 0;
    int32_t unlockStage = 0;
    float duration = 0;  ///< seconds; 0: no limit
    float profitValue = 0;
    ResourceRows rewards;
    IAPProductId iapProductId{};
    FIELDS(EventsOfferPackContent, contentId, dayOfEvent, shouldForceTuts, shouldPopup, unlockStallId, unlockStallLevel,
           remindStallId, remindStallLevel, unlockStage, duration, profitValue, rewards, iapProductId)
};

/// The first pack of a list that is this product; a row of zeros when there is none.
template <class Content>
const Content& PackOf(const std::vector<Content>& contents, IAPProductId productId) {
    for (const Content& content : contents)
        if (content.iapProductId == productId) return content;
    return EmptyRow<Content>();
}

}  // namespace Runtime
