#pragma once
#include <optional>

#include "core/resources/ResourceData.h"
#include "engine/base/Ref.h"

namespace Runtime {

struct PlayerMiniGameData;
struct RushShopEventDataConfigItem;

/// An item as it is offered now.
struct RushShopRankRewardDisplayConfigItem {
    int32_t rewardId = 0;
    int32_t limit = 0;
    ResourceData reward;
    int32_t cost = 0;  ///< rush coins
};

/// The shop of the rush events. Each reset brings its next set of items, and for a skin the next of its tier.
class PlayerEventRushShopOperation : public engine::Shared {
public:
    using Item = RushShopRankRewardDisplayConfigItem;

    explicit PlayerEventRushShopOperation(engine::Ref<PlayerMiniGameData> data);
    ~PlayerEventRushShopOperation() override;

    std::vector<Item> CurrentRewards() const;
    int CurrentDataId() const;
    int GetCurrentBoughtItem(int itemId) const;  ///< since the last reset
    /// Takes the coins and answers what was granted. None when it isn't offered, is sold out or costs too much.
    std::optional<ResourceRows> BuyItem(int itemId);

    double GetRemainTimeToResetShop() const;  ///< seconds
    bool ShouldResetShop() const;
    void ResetShop();

private:
    int Position() const;
    const RushShopEventDataConfigItem& GetCurrentShopData() const;
    size_t SkinPosition(int rewardId, size_t skins) const;

    engine::Ref<PlayerMiniGameData> _data;
};

}  // namespace Runtime
