/*
 * Sells items for rush coins out of a rotating series of sets and keeps the rotation in the
 * player's document. The saved position picks a set, its rows become the offered items, and a
 * purchase is checked against those same items before coins move. A reset forgets the purchase
 * counts, stamps the time, moves to the next set and then moves on the skins of that new set.
 * Whether a reset is due is a separate question: the caller asks it and then calls the reset.
 */
#include "data/operations/events/PlayerEventRushShopOperation.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/EventMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/events/RushShopEventConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/time/TimeManager.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

const RushShopEventConfigItem& RushShopRow() {
    return Get<DataConfigManager>().GetData<RushShopEventConfig>()->GetData();
}

std::vector<int32_t> SkinsOfTier(SkinTierType tier) {
    std::vector<int32_t> ids;
    for (const LootingEquipmentConfigItem& skin : Get<DataConfigManager>().GetData<LootingEquipmentConfig>()->_items)
        if (skin.tierType == tier) ids.push_back(skin.id);
    // A saved skin position is an index into this list, so the order must not depend on how the
    // table's rows are arranged.
    std::ranges::sort(ids);
    return ids;
}

}  // namespace

PlayerEventRushShopOperation::PlayerEventRushShopOperation(engine::Ref<PlayerMiniGameData> data)
    : _data(std::move(data)) {
    // The document may lack these maps. They are made once here because the methods below search,
    // fill and clear them without a check.
    for (auto* map : {&_data->RushShopBoughtItems, &_data->RushShopCurrentLoopDataIds})
        if (!*map) *map = engine::Map<int32_t, int32_t>::make();
}

PlayerEventRushShopOperation::~PlayerEventRushShopOperation() = default;

int PlayerEventRushShopOperation::Position() const {
    const int saved = _data->CurrentRushShopDataId;
    // Positions count from 1. A saved 0, or a 5 when the table has 4 sets, falls back to 1. An
    // empty table gives 1 too, which is why GetCurrentShopData tests for that before it looks up a
    // row.
    return saved >= 1 && saved <= std::ssize(RushShopRow().dataIds) ? saved : 1;
}

const RushShopEventDataConfigItem& PlayerEventRushShopOperation::GetCurrentShopData() const {
    return RushShopRow().dataIds.empty() ? EmptyRow<RushShopEventDataConfigItem>() : RushShopRow().GetData(Position());
}

size_t PlayerEventRushShopOperation::SkinPosition(int rewardId, size_t skins) const {
    const int32_t* saved = _data->RushShopCurrentLoopDataIds.find(rewardId);
    // Counts from 0, unlike Position. A row without a saved index, or one whose tier has shrunk
    // below it, starts at 0. A negative index turns into a huge size_t and so fails the same test.
    return saved && size_t(*saved) < skins ? size_t(*saved) : 0;
}

int PlayerEventRushShopOperation::CurrentDataId() const { return GetCurrentShopData().dataId; }

std::vector<PlayerEventRushShopOperation::Item> PlayerEventRushShopOperation::CurrentRewards() const {
    std::vector<Item> items;
    for (const RushShopEventRewardConfigItem& row : GetCurrentShopData().rewards) {
        Item item{row.rewardId, row.limit, row.reward, row.cost};
        if (row.randomSkinRewardsTierType != SkinTierType::E) {
            const std::vector<int32_t> skins = SkinsOfTier(row.randomSkinRewardsTierType);
            // A row whose tier has no skins isn't offered, and since BuyItem searches this list,
            // it can't be bought either. This also keeps the index below within the list.
            if (skins.empty()) continue;
            item.reward = {ResourceType::LootingSkin, uint16_t(skins[SkinPosition(row.rewardId, skins.size())]), 1};
        }
        items.push_back(item);
    }
    return items;
}

int PlayerEventRushShopOperation::GetCurrentBoughtItem(int itemId) const {
    const int32_t* bought = _data->RushShopBoughtItems.find(itemId);
    return bought ? *bought : 0;
}

std::optional<ResourceRows> PlayerEventRushShopOperation::BuyItem(int itemId) {
    const std::vector<Item> items = CurrentRewards();
    const auto item = std::ranges::find(items, itemId, &Item::rewardId);
    // The count must be below the limit: with a limit of 3, the third purchase passes and the
    // fourth is refused. No state has changed up to here, nor at the price check below.
    if (item == items.end() || GetCurrentBoughtItem(itemId) >= item->limit) return {};
    PlayerResourceOperation& wallet = *Get<SaveLoadManager>().PlayerResourceOperation;
    const ResourceData price(MoneyType::RushEventCoin, item->cost);
    if (!wallet.IsEnoughResource(price)) return {};
    ++_data->RushShopBoughtItems[itemId];
    // Item 12 bought from the set with dataId 3 gives "12_3". Spending and earning carry the same
    // id, so the two entries can be matched.
    const std::string sourceId = std::to_string(itemId) + "_" + std::to_string(CurrentDataId());
    wallet.RemoveResource(price, ResourceSpendSourceType::RushShop, sourceId);
    return wallet.AddResource(item->reward, ResourceEarnSourceType::RushShop, sourceId);
}

double PlayerEventRushShopOperation::GetRemainTimeToResetShop() const {
    return double(Get<TimeManager>().RemainTimeToNextInterval(RushShopRow().duration));
}

bool PlayerEventRushShopOperation::ShouldResetShop() const {
    const TimeManager& clock = Get<TimeManager>();
    const int32_t duration = RushShopRow().duration;
    // Compares which interval the last reset fell in with the current one, not the time that has
    // passed. A reset made just before a boundary is therefore due again just after it.
    return clock.GetTimeInInterval(_data->LastTimeResetRushShop, duration) != clock.NowInInterval(duration);
}

void PlayerEventRushShopOperation::ResetShop() {
    _data->RushShopBoughtItems.clear();
    _data->LastTimeResetRushShop = Get<TimeManager>().Now();
    // With 4 sets, 3 goes to 4 and 4 goes back to 1. An empty table stays at 1.
    _data->CurrentRushShopDataId = Position() < std::ssize(RushShopRow().dataIds) ? Position() + 1 : 1;
    // This reads the set that was just taken up, so the position has to move first. Skins of the
    // other sets keep their place until their own turn comes.
    for (const RushShopEventRewardConfigItem& row : GetCurrentShopData().rewards) {
        if (row.randomSkinRewardsTierType == SkinTierType::E) continue;
        const size_t skins = SkinsOfTier(row.randomSkinRewardsTierType).size();
        const size_t next = SkinPosition(row.rewardId, skins) + 1;
        // With 3 skins the index runs 0, 1, 2 and back to 0. A tier without skins stores 0.
        _data->RushShopCurrentLoopDataIds[row.rewardId] = next < skins ? int32_t(next) : 0;
    }
    WorldMessenger::Publish(EventRushScope{}, ResetEventRushShopMessage{});
}

}  // namespace Runtime
