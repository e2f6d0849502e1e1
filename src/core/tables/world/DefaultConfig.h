#pragma once
#include "core/tables/Rows.h"
#include "core/types/Actors.h"

namespace Runtime {

struct DefaultSpeedConfigItem {
    CharacterSpeedType characterSpeedType{};
    float characterSpeedValue = 0;
    FIELDS(DefaultSpeedConfigItem, characterSpeedType, characterSpeedValue)
};

/// The tuning of the whole stall world.
struct DefaultConfigItem {
    std::vector<DefaultSpeedConfigItem> speeds;
    float timeReceiveOrder = 0;             ///< seconds
    float bonusProfitScaleMachineStar = 0;  ///< of a stall's profit, for each star
    float goldProfitFactor = 0;             ///< of a stall's profit, for each level
    float goldUpgradeFactor = 0;            ///< of the price of the next level, for each level
    float goldUpgradeFactorWorldEvent = 0;
    float favoriteFoodDelay = 0, favoriteFoodDuration = 0;  ///< seconds
    int32_t favoriteFoodSkipGemPerMinute = 0;
    float givingCoinProfitFactor = 0;  ///< a unit of rewarded gold, in seconds of profit
    float defaultMaxOfflineHours = 0, minOfflineMinutes = 0;
    int32_t offlinePriceGem = 0;
    float offlineProfitFactor = 0;
    float defaultBoostAdsMinutes = 0;
    int32_t fastUpgradeGemPrice = 0;
    float fastUpgradeAdsPercent = 0;  ///< the first upgrades of a stage, up to this share, are offered for an ad
    int32_t numberFastUpgradeStallInDay = 0, numberFastUpgradeStallInDayEvent = 0;
    int32_t numberLevelFastUpgrade = 0;
    int32_t openStallAdsCooldown = 0;  ///< seconds
    int32_t openStallAdsGem = 0;

    float GetSpeed(CharacterSpeedType speedType) const {
        return FirstRow(speeds, &DefaultSpeedConfigItem::characterSpeedType, speedType).characterSpeedValue;
    }
    FIELDS(DefaultConfigItem, speeds, timeReceiveOrder, bonusProfitScaleMachineStar, goldProfitFactor,
           goldUpgradeFactor, goldUpgradeFactorWorldEvent, favoriteFoodDelay, favoriteFoodDuration,
           favoriteFoodSkipGemPerMinute, givingCoinProfitFactor, defaultMaxOfflineHours, minOfflineMinutes,
           offlinePriceGem, offlineProfitFactor, defaultBoostAdsMinutes, fastUpgradeGemPrice, fastUpgradeAdsPercent,
           numberFastUpgradeStallInDay, numberFastUpgradeStallInDayEvent, numberLevelFastUpgrade, openStallAdsCooldown,
           openStallAdsGem)
};

struct DefaultConfig : engine::Table {
    std::vector<DefaultConfigItem> items;

    const DefaultConfigItem& Data() const { return items.at(0); }
    FIELDS(DefaultConfig, items)
};

}  // namespace Runtime
