#include "data/operations/looting/LootingUpgrades.h"

#include <map>

#include "core/tables/looting/LootingBoxCharmLevelConfig.h"
#include "core/tables/looting/LootingBoxLevelConfig.h"
#include "core/util/Constants.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/looting/FlagProgress.h"
#include "data/operations/looting/LootingRules.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

PlayerLootingOperation& OwnedLoot() { return *Get<SaveLoadManager>().PlayerLootingOperation; }

/// At the top: the last one.
const LootingBoxLevelConfigItem& NextBoxLevel() {
    return LootingRules::NearestRow(LootingRules::Table<LootingBoxLevelConfig>().items,
                                    OwnedLoot().LootingBoxLevel() + 1);
}

struct UpgradeSale {
    ResourceSpendSourceType source;
    ResourceData (*price)();
    Refusal (*whyNot)();  ///< whatever it costs
    void (*raise)();
};

const UpgradeSale BOX{
    ResourceSpendSourceType::LootBoxLevelUp,
    [] { return ResourceData(MoneyType::Gem, NextBoxLevel().unlockGemRequired); },
    [] {
        if (OwnedLoot().IsLootingBoxLevelUp()) return Refusal::TooEarly;
        if (OwnedLoot().IsLootingBoxAtMaxLevel()) return Refusal::AtTop;
        const bool isHeroTooLow = OwnedLoot().LootingPlayerLevel() < NextBoxLevel().unlockedCharacterLevel;
        return isHeroTooLow ? Refusal::NotReached : Refusal::None;
    },
    [] { OwnedLoot().UpgradeLootingBoxLevel(); },
};

const UpgradeSale BOX_AT_ONCE{
    ResourceSpendSourceType::FinishNowLevelUpBox,
    [] {
        const double seconds = OwnedLoot().GetLootingBoxLevelUpRemainTime();
        return ResourceData(MoneyType::Gem, OwnedLoot().GetCurrentStateBoxLevel().GetFinishNowGem(seconds));
    },
    [] { return OwnedLoot().IsLootingBoxLevelUp() ? Refusal::None : Refusal::NotOwned; },
    [] { OwnedLoot().SkipNowBoxLevelUp(); },
};

const UpgradeSale CHARM{
    ResourceSpendSourceType::LootBoxLevelCharmUp,
    [] {
        const auto& levels = LootingRules::Table<LootingBoxCharmLevelConfig>();
        return ResourceData(MoneyType::CharmCoin,
                            levels.GetLevelData(OwnedLoot().LootingBoxCharmLevel() + 1).unlockCoinRequired);
    },
    [] { return OwnedLoot().IsLootingBoxCharmAtMaxLevel() ? Refusal::AtTop : Refusal::None; },
    [] { OwnedLoot().UpgradeLootingBoxCharmLevel(); },
};

const UpgradeSale FLAG_LEVEL{
    ResourceSpendSourceType::LevelUpFlag,
    [] { return FlagProgress::OfPlayer().LevelPrice(); },
    [] { return FlagProgress::OfPlayer().RisesInLevel() ? Refusal::None : Refusal::AtTop; },
    [] {
        const FlagProgress flags = FlagProgress::OfPlayer();
        OwnedLoot().UpgradeLootingFlag(flags.level + 1, flags.step.rarity, flags.step.star);
    },
};

const UpgradeSale FLAG_RARITY{
    ResourceSpendSourceType::RarityUpFlag,
    [] { return FlagProgress::OfPlayer().RarityPrice(); },
    [] {
        const FlagProgress flags = FlagProgress::OfPlayer();
        if (flags.RisesInLevel()) return Refusal::TooEarly;
        if (!flags.HasNextStep()) return Refusal::AtTop;
        return flags.IsWorldReached() ? Refusal::None : Refusal::NotReached;
    },
    [] {
        const LootingRarityFlagConfigItem& next = FlagProgress::OfPlayer().nextStep;
        OwnedLoot().UpgradeLootingFlag(1, next.rarity, next.star);
    },
};

const UpgradeSale& SaleOf(LootingUpgrade upgrade) {
    static const std::map<LootingUpgrade, const UpgradeSale&> sales{{LootingUpgrade::Box, BOX},
                                                                    {LootingUpgrade::BoxAtOnce, BOX_AT_ONCE},
                                                                    {LootingUpgrade::Charm, CHARM},
                                                                    {LootingUpgrade::FlagLevel, FLAG_LEVEL},
                                                                    {LootingUpgrade::FlagRarity, FLAG_RARITY}};
    return sales.at(upgrade);
}

Refusal PayOrSayWhyNot(const ResourceData& price, ResourceSpendSourceType source) {
    PlayerResourceOperation& purse = *Get<SaveLoadManager>().PlayerResourceOperation;
    if (!purse.IsEnoughResource(price)) return Refusal::CantPay;
    if (price.resourceNumber > 0) purse.RemoveResource(price, source);
    return Refusal::None;
}

}  // namespace

ResourceData LootingUpgrades::Price(LootingUpgrade upgrade) { return SaleOf(upgrade).price(); }

Refusal LootingUpgrades::WhyNot(LootingUpgrade upgrade) {
    if (const Refusal refusal = SaleOf(upgrade).whyNot(); refusal != Refusal::None) return refusal;
    const bool canPay = Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(Price(upgrade));
    return canPay ? Refusal::None : Refusal::CantPay;
}

Refusal LootingUpgrades::Buy(LootingUpgrade upgrade) {
    const UpgradeSale& sale = SaleOf(upgrade);
    Refusal refusal = sale.whyNot();
    if (refusal == Refusal::None) refusal = PayOrSayWhyNot(sale.price(), sale.source);
    if (refusal == Refusal::None) sale.raise();
    return refusal;
}

ResourceData LootingUpgrades::FlagPrice() { return {MoneyType::Gem, Constants::UNLOCK_FLAG_GEM}; }

Refusal LootingUpgrades::BuyFlag(int flagId) {
    if (OwnedLoot().HasLootingFlagData(flagId)) return Refusal::AtTop;
    const Refusal refusal = PayOrSayWhyNot(FlagPrice(), ResourceSpendSourceType::BuyFlag);
    if (refusal == Refusal::None) OwnedLoot().AddFlag(flagId);
    return refusal;
}

}  // namespace Runtime
