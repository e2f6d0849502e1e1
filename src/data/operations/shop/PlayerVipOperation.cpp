#include "data/operations/shop/PlayerVipOperation.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"

namespace Runtime {

PlayerVipOperation::PlayerVipOperation(engine::Ref<PlayerSegmentData> data,
                                       engine::Ref<PlayerResourceOperation> resourceOperation,
                                       engine::Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)),
      _resourceOperation(std::move(resourceOperation)),
      _trackingOperation(std::move(trackingOperation)) {}

int PlayerVipOperation::GetCurrentVipLevel() const { return _data->CurrentVipLevel; }

std::vector<VipConfigLevelRewarditem> PlayerVipOperation::GetCurrentLevelRewards() const {
    const std::vector<VipConfigLevelItem>& levels = Get<DataConfigManager>().GetData<VipConfig>()->GetData().levels;
    const auto current = std::find_if(levels.rbegin(), levels.rend(),
                                      [&](const VipConfigLevelItem& row) { return row.level <= GetCurrentVipLevel(); });
    return current == levels.rend() ? std::vector<VipConfigLevelRewarditem>() : current->rewards;
}

}  // namespace Runtime
