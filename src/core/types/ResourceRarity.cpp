/*
 * Works out the rarity under which a resource is displayed. The type half of the id picks the
 * rule, and the item half is then read in whatever sense that type gives it: a currency, a box
 * number, a tier or a rarity itself. Types whose rarity is configured take it from the one row
 * that fits, and flags ask the current player instead. The two helpers cover currencies and
 * numbered boxes, and whatever has no rule ends as Common.
 */
#include <array>

#include "core/tables/characters/CharacterConfig.h"
#include "core/tables/characters/CostumeConfig.h"
#include "core/tables/looting/ArenaItemPackConfig.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/types/LootingGearExtensions.h"
#include "core/types/TypeExtensions.h"
#include "core/util/CurrentPlayer.h"

namespace Runtime {
namespace {

using enum RarityType;

// Unlisted currencies, Gold among them, are Rare, and so is a number that matches no enumerator,
// since the caller casts the item without a check.
RarityType ofMoney(MoneyType money) {
    switch (money) {
        case MoneyType::Gem:
        case MoneyType::SkipAds:
        case MoneyType::CharmCoin:
        case MoneyType::MiniEventLuckyWheelSpin:
        case MoneyType::PVPTicker:
            return Legendary;
        case MoneyType::RushEventCoin:
        case MoneyType::VipCoin:
            return Ultimate;
        case MoneyType::Thread:
        case MoneyType::GoldThread:
        case MoneyType::DailyTaskCoin:
        case MoneyType::WeeklyTaskCoin:
        case MoneyType::LuckyWheelSpin:
        case MoneyType::Elo:
        case MoneyType::EventCurrency:
            return Epic;
        default:
            return Rare;
    }
}

/// Boxes whose rarity rises with their id, from `first` on.
RarityType ofBox(int id, int first, std::initializer_list<RarityType> rarities) {
    // The lower bound is tested first because a negative difference would turn into a huge size_t.
    // With `first` 4 and three rarities, id 5 reads index 1, while id 7 gives index 3 and falls
    // back to Common.
    return id >= first && size_t(id - first) < rarities.size() ? rarities.begin()[id - first] : Common;
}

}  // namespace

RarityType ResourceTypeExtensions::GetRarity(ResourceId id, const CostumeConfigItem& costumeConfigItem,
                                             const LootingEquipmentConfigItem& lootingConfigItem,
                                             const ArenaItemPackConfigItem& arenaConfigItem,
                                             const CharacterConfigItem& characterConfigItem,
                                             const LootingZombieConfigItem& lootingZombieConfigItem) {
    const int item = id.Id();
    switch (id.ResourceType()) {
        case ResourceType::Money:
            return ofMoney(MoneyType(item));
        case ResourceType::Costume:
        case ResourceType::Blueprint:
            return costumeConfigItem.rarityType;
        case ResourceType::Skin:
            return characterConfigItem.rarityType;
        case ResourceType::LootingItemPack:
            return arenaConfigItem.rarity;
        case ResourceType::ZombiePet:
            return lootingZombieConfigItem.rarity;
        case ResourceType::Flag:
            return CurrentPlayer::FlagRarity();
        case ResourceType::LootingSkin:
            // A concrete skin takes its tier from its row; the random one below has no row to read
            // and carries the tier as its item number.
            return SkinTierTypeExtensions::GetRarityType(lootingConfigItem.tierType);
        case ResourceType::RandomLootingSkin:
            return SkinTierTypeExtensions::GetRarityType(SkinTierType(item));
        case ResourceType::Egg:
        case ResourceType::RandomCostume:
        case ResourceType::RandomBlueprint:
        case ResourceType::RandomZombiePet:
            // The item number is the rarity, so 3 means Epic. It isn't checked against the
            // enumeration, and an odd number is passed on as it is.
            return RarityType(item);
        case ResourceType::GachaBox:
            return ofBox(item, 4, {Rare, Epic, Legendary});
        case ResourceType::PetGachaBox:
            return ofBox(item, 2, {Rare, Epic});
        case ResourceType::CharacterGachaBox:
            // Items 1 to 3 are Common, Rare and Epic by their own number. Everything else, 0 and
            // negatives included, is Legendary, unlike `ofBox`, which falls back to Common.
            return item >= 1 && item <= 3 ? RarityType(item) : Legendary;
        case ResourceType::BoostProfit:
            return item == 1 ? Rare : Epic;
        case ResourceType::StageChest:
            return Epic;
        case ResourceType::ArenaBell:
            return item == 2 ? Legendary : Epic;
        case ResourceType::EventCharacterCard:
            return item == 1 || item == 2 ? Epic : Rare;
        case ResourceType::EventMachineShard:
            return Green;
        default:
            return Common;
    }
}

}  // namespace Runtime
