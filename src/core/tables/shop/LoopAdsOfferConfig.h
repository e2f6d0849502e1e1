#pragma once
#include "core/tables/Rows.h"
#include "core/types/Features.h"

namespace Runtime {

/// What the offers give from a world on.
struct LoopAdsOfferDataConfigItem {
    int32_t statId = 0, unlockWorldId = 0;
    int32_t gemOfferValue = 0, lootingOfferValue = 0, arenaTicketOfferValue = 0;
    float speedUpDuration = 0, extraWorkerDuration = 0;  ///< seconds
    FIELDS(LoopAdsOfferDataConfigItem, statId, unlockWorldId, gemOfferValue, lootingOfferValue, arenaTicketOfferValue,
           speedUpDuration, extraWorkerDuration)
};

struct LoopAdsOfferTypeConfigItem {
    LoopAdsOfferType offerType{};
    float displayTime = 0, delayTime = 0;  ///< seconds
    int32_t openWorldId = 0, openStageId = 0;
    FIELDS(LoopAdsOfferTypeConfigItem, offerType, displayTime, delayTime, openWorldId, openStageId)
};

/// The offers for an advertisement that come round on the home screen.
struct LoopAdsOfferConfigItem {
    float minDelay = 0;
    std::vector<LoopAdsOfferDataConfigItem> data;
    std::vector<LoopAdsOfferTypeConfigItem> types;
    FIELDS(LoopAdsOfferConfigItem, minDelay, data, types)
};

struct LoopAdsOfferConfig : engine::Table {
    std::vector<LoopAdsOfferConfigItem> items;

    const LoopAdsOfferConfigItem& Data() const { return items.at(0); }
    FIELDS(LoopAdsOfferConfig, items)
};

}  // namespace Runtime
