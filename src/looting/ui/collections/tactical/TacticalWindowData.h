#pragma once
#include <functional>
#include <vector>

#include "app/ui/WindowData.h"

namespace Runtime {

struct LootingTacticalChestRewardsModalData : IModalData {
    LootingTacticalChestRewardsModalData(std::vector<int32_t> ids, std::function<void()> onClose)
        : rewardedTacticalEquipmentIds(std::move(ids)), onClose(std::move(onClose)) {}
    std::vector<int32_t> rewardedTacticalEquipmentIds;  ///< granted already, in the order drawn
    std::function<void()> onClose;                      ///< may be empty
};

}  // namespace Runtime
