/*
 * Describes the stash as nested rows: the table's first row holds the types, and each type holds
 * its own reward steps. A caller starts at Data(), goes on to GetTypeData() and from there to
 * GetReward(). The options form a second list beside the types, shared by all of them and reached
 * through GetSelectOptionData().
 */
#pragma once
#include "core/resources/ResourceData.h"
#include "core/tables/Rows.h"
#include "core/types/Products.h"

namespace Runtime {

/// A step of the stash; it is opened for free, for an advertisement, for money, or holds what the player chose.
struct HiddenStashRewardConfigItem {
    int32_t rewardId = 0;
    int32_t requiredWinMatch = 0;  ///< arena wins
    bool isSelect = false, isFree = false, isAd = false, isIap = false;
    IAPProductId iapProductId{};
    ResourceData reward;
    FIELDS(HiddenStashRewardConfigItem, rewardId, requiredWinMatch, isSelect, isFree, isAd, isIap, iapProductId, reward)
};

struct HiddenStashTypeConfigItem {
    int32_t typeId = 0;
    std::vector<HiddenStashRewardConfigItem> rewards;

    // RowAt gets the id but no key member to compare, so the row's position counts and reordering
    // rewards changes what an id returns.
    const HiddenStashRewardConfigItem& GetReward(int rewardId) const { return RowAt(rewards, rewardId); }
    FIELDS(HiddenStashTypeConfigItem, typeId, rewards)
};

struct HiddenStashSelectOptionConfigItem {
    int32_t selectOptionId = 0;
    ResourceData reward;
    FIELDS(HiddenStashSelectOptionConfigItem, selectOptionId, reward)
};

struct HiddenStashConfigItem {
    int32_t duration = 0;  ///< seconds
    std::vector<HiddenStashTypeConfigItem> types;
    std::vector<HiddenStashSelectOptionConfigItem> options;

    const HiddenStashTypeConfigItem& GetTypeData(int type) const { return RowAt(types, type); }
    const HiddenStashSelectOptionConfigItem& GetSelectOptionData(int optionId) const {
        return RowAt(options, optionId);
    }
    FIELDS(HiddenStashConfigItem, duration, types, options)
};

struct HiddenStashConfig : engine::Table {
    std::vector<HiddenStashConfigItem> items;

    // Only the first row is read; at(0) throws std::out_of_range while the table is empty.
    const HiddenStashConfigItem& Data() const { return items.at(0); }
    FIELDS(HiddenStashConfig, items)
};

}  // namespace Runtime
