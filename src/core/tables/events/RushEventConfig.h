#pragma once
#include "core/config/IShouldConvertConfig.h"
#include "core/resources/QuestConfigItem.h"
#include "core/tables/Rows.h"
#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/tables/events/RushEventRankReward.h"
#include "core/types/EventRules.h"
#include "core/types/Events.h"
#include "core/types/Products.h"

namespace Runtime {

struct RushEventConfigPackItem {
    IAPProductId packProductId{};
    int32_t packLimit = 0;  ///< in a season
    FIELDS(RushEventConfigPackItem, packProductId, packLimit)
};

/// The quests and rewards of a rush in one of its variants.
struct RushEventAdaptiveDataConfigItem {
    AdaptiveDataIdEnum adaptiveDataId{};
    std::vector<RushEventRankRewardConfigItem> rankRewardItems;
    std::vector<QuestConfigItem> questItems;  ///< what the first one counts is the score
    ResourceRows rewards;                     ///< when every quest is done
    FIELDS(RushEventAdaptiveDataConfigItem, adaptiveDataId, rankRewardItems, questItems, rewards)
};

struct RushEventConfigItem {
    RushEventType dataId{};
    std::vector<RushEventConfigPackItem> packItems;
    std::vector<EventsOfferRankThresholdConfigItem> thresholdItems;
    std::vector<RushEventAdaptiveDataConfigItem> adaptiveDataItems;
    FIELDS(RushEventConfigItem, dataId, packItems, thresholdItems, adaptiveDataItems)
};

struct RushEventConfig : engine::Table, IShouldConvertConfig {
    std::vector<RushEventConfigItem> items;

    const RushEventConfigItem& GetItem(RushEventType type) const {
        return FirstRow(items, &RushEventConfigItem::dataId, type);
    }
    void Convert() override;
    FIELDS(RushEventConfig, items)
};

}  // namespace Runtime
