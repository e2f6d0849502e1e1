#pragma once
#include <string>
#include <vector>

#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// A rival of a ranking, and when it plays. Days count from 0, hours from the start of the day.
struct EventsOfferBotsTierBotConfigItem {
    int32_t botId = 0;
    std::string profitGenerateInMinutes;
    int32_t startMilestoneInDay = 0, hoursPlayingInDay = 0, dayOfStart = 0, dayOfEnd = 0;
    std::string firstTarget, secondTarget,
        startProfit;  ///< its score at the end of a long and a short season, and at first
    int32_t numberOfStep = 0;
    engine::BigInt profitGenerateInMinutesBigInt, firstTargetBigInt, secondTargetBigInt, startProfitBigInt;
    FIELDS(EventsOfferBotsTierBotConfigItem, botId, profitGenerateInMinutes, startMilestoneInDay, hoursPlayingInDay,
           dayOfStart, dayOfEnd, firstTarget, secondTarget, startProfit, numberOfStep)
};

struct EventsOfferBotsTierConfigItem {
    int32_t tierId = 0;
    float rateAppear = 0;  ///< weight
    std::vector<EventsOfferBotsTierBotConfigItem> bots;
    FIELDS(EventsOfferBotsTierConfigItem, tierId, rateAppear, bots)
};

struct EventsOfferBotsConfigItem {
    int32_t dataId = 0, maxUsers = 0, minUsers = 0;
    std::vector<EventsOfferBotsTierConfigItem> tiers;

    void Convert();
    FIELDS(EventsOfferBotsConfigItem, dataId, maxUsers, minUsers, tiers)
};

}  // namespace Runtime
