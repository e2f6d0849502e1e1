/*
 * Checks the shop, reward and opponent tables against each other and against the localized texts.
 * The tests share no data: each one reads the tables it needs through Read and walks their rows.
 * The first follows product ids from table to table, the second checks the numbering of rows, and
 * the third checks that each made-up opponent can be fully equipped. Most expectations are
 * non-fatal, so one run can report many bad rows.
 */
#include <set>

#include "Tables.h"
#include "core/Get.h"
#include "core/ids/LocalizeKeys.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "core/tables/pvp/PVPFakePlayerConfig.h"
#include "core/tables/pvp/PVPFakePlayerInfoConfig.h"
#include "core/tables/shop/ExclusivePacksConfig.h"
#include "core/tables/shop/FlashPacksConfig.h"
#include "core/tables/shop/HiddenStashConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/tables/shop/LoopOfferIAPConfig.h"
#include "core/tables/shop/PiggyBankConfig.h"
#include "core/tables/shop/ShopBoostProfitConfig.h"
#include "core/tables/shop/ShopIntervalRewardsConfig.h"
#include "core/tables/shop/ShopNormalConfig.h"
#include "core/tables/shop/SubscriptionIAPConfig.h"
#include "core/tables/shop/VipConfig.h"
#include "core/types/ProductExtensions.h"

namespace Runtime {
namespace {

using ShopTables = Tables;

TEST_F(ShopTables, EveryProductIsSoldOnce) {
    // Filled by the IAP rows and then by the subscription rows below, so an id used in both tables
    // fails as well as one repeated within a table.
    std::set<IAPProductId> products;
    std::set<std::string> bundles;
    for (const IAPConfigItem& item : Read<IAPConfig>().items) {
        // The expectations in this loop carry no message of their own; the trace adds the product
        // name to their failures.
        SCOPED_TRACE(engine::enumName(item.productId));
        EXPECT_TRUE(products.insert(item.productId).second);
        EXPECT_TRUE(bundles.insert(item.GetBundle()).second);
        EXPECT_GT(item.cost, 0);
        // A permanent subscription pack must list no rewards and be limited to one purchase. Other
        // products may leave the rewards empty only when they are event offers.
        if (IAPProductIdExtensions::IsPermanentSubscriptionPack(item.productId))
            EXPECT_TRUE(item.rewards.empty() && item.limit == 1);
        else
            EXPECT_TRUE(item.isEventOffer || !item.rewards.empty());
        ExpectText(LocalizeKeys::GetIAPPackName(item.productId));
        if (IAPProductIdExtensions::ShouldDisplayVIPDescription(item.productId))
            ExpectText(LocalizeKeys::GetIAPPackDescriptionKey(item.productId));
    }
    for (const SubscriptionIAPConfigItem& item : Read<SubscriptionIAPConfig>().items)
        EXPECT_TRUE(products.insert(item.productId).second) << engine::enumName(item.productId);
    // Each set ties two tables together: the benefit id must lead to a subscription row that sells
    // the timed pack, and the permanent pack must have its own IAP row.
    for (const SubscriptionPackSet& set : IAPProductIdExtensions::SubscriptionPackSets()) {
        EXPECT_GT(Read<SubscriptionIAPConfig>().GetSellingData(set.BenefitId).durationInDays, 0);
        EXPECT_EQ(Read<SubscriptionIAPConfig>().GetSellingData(set.BenefitId).productId, set.TimedPackId);
        // Comparing the returned id with the requested one catches a lookup that answers with some
        // other row.
        EXPECT_EQ(Read<IAPConfig>().GetData(set.PermanentPackId).productId, set.PermanentPackId);
    }
    for (const ExclusivePacksTierConfigItem& tier : Read<ExclusivePacksConfig>().items)
        for (const ExclusivePacksPackConfigItem& pack : tier.packs)
            EXPECT_GT(Read<IAPConfig>().GetData(pack.iapProductId).duration, 0) << engine::enumName(pack.iapProductId);
    std::set<NormalProductId> normal;
    for (const ShopNormalConfigItem& item : Read<ShopNormalConfig>().items) {
        EXPECT_TRUE(normal.insert(item.productId).second) << engine::enumName(item.productId);
        ExpectText(LocalizeKeys::GetShopItemName(item.productId));
        ExpectText(LocalizeKeys::GetShopDescription(item.productId));
    }
    // The comparison is strict because a multiplier of 1 would leave the profit unchanged.
    for (const NormalProductId id : NormalProductIdExtensions::BoostProfitIds())
        EXPECT_GT(Read<ShopBoostProfitConfig>().GetData(id).profitMultiplier, 1) << engine::enumName(id);
}

TEST_F(ShopTables, RowsStandAtTheirPlaces) {
    ExpectNumbered("LoopOfferIAPConfig", Read<LoopOfferIAPConfig>().items, &LoopOfferIAPConfigItem::id);
    ExpectNumbered("ShopIntervalRewardsConfig", Read<ShopIntervalRewardsConfig>().items,
                   &ShopIntervalRewardsConfigItem::id);
    EXPECT_EQ(Read<ShopIntervalRewardsConfig>().items.size(), 4u);
    ExpectNumbered("PiggyBankConfig", Read<PiggyBankConfig>().Data().milestones, &PiggyBankMilestoneConfigItem::id);
    ExpectNumbered("VipConfig", Read<VipConfig>().GetData().levels, &VipConfigLevelItem::level);
    ExpectNumbered("ArenaItemPackConfig", Read<ArenaItemPackConfig>().items, &ArenaItemPackConfigItem::id);
    ExpectNumbered("MasterRewardsBattleRankConfig", Read<MasterRewardsBattleRankConfig>().Data().items,
                   &MasterRewardsBattleRankConfigItem::mileStoneId);
    const HiddenStashConfigItem& stash = Read<HiddenStashConfig>().Data();
    ExpectNumbered("HiddenStashConfig", stash.types, &HiddenStashTypeConfigItem::typeId);
    ExpectNumbered("HiddenStashConfig", stash.options, &HiddenStashSelectOptionConfigItem::selectOptionId);
    // Rewards are checked type by type, so their numbering belongs to one type and does not run on
    // across the stash.
    for (const HiddenStashTypeConfigItem& type : stash.types)
        ExpectNumbered("HiddenStashConfig", type.rewards, &HiddenStashRewardConfigItem::rewardId);
    ExpectNumbered("ExclusivePacksConfig", Read<ExclusivePacksConfig>().items, &ExclusivePacksTierConfigItem::tierId);
    for (const ExclusivePacksTierConfigItem& tier : Read<ExclusivePacksConfig>().items)
        ExpectNumbered("ExclusivePacksConfig", tier.packs, &ExclusivePacksPackConfigItem::packId);
    // A named local lives until the test ends, so the managers are still installed during the
    // lookup below; an unnamed temporary would be gone by then.
    const engine::Installed<Singles> managers;
    EXPECT_EQ(Read<FlashPacksConfig>().GetData().dataId, 1) << "before anything is fetched";
}

TEST_F(ShopTables, MadeUpOpponentsAreComplete) {
    EXPECT_GE(Read<PVPFakePlayerInfoConfig>().Data().names.size(), 60u);
    for (const PVPFakePlayerConfigItem& bot : Read<PVPFakePlayerConfig>().items) {
        SCOPED_TRACE(bot.botId);
        EXPECT_FALSE(bot.skinIds.empty() || bot.strongSetIds.empty() || bot.weakSetIds.empty());
        // Walking the enum and the tactical table, not a fixed list, means that a new slot or item
        // is demanded of each opponent as soon as it is added.
        for (const auto slot : engine::enumValues<LootingEquipmentCostumeType>()) {
            if (slot == LootingEquipmentCostumeType::None) continue;
            EXPECT_NO_THROW(bot.GetEquipmentData(slot));
        }
        for (const auto& [id, item] : Read<LootingTacticalEquipmentConfig>().map)
            EXPECT_NO_THROW(bot.GetTacticalEquipmentData(id));
    }
}

}  // namespace
}  // namespace Runtime
