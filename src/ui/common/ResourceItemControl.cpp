/*
 * Fills one cell with a resource: an icon or a question mark, the amount as text and a frame for
 * the rarity. Initialize takes the Data out of the args, and AmountText and Rarity then read it
 * through _data, so neither may be called before that. The resource type alone decides whether an
 * icon is shown, which key function names it and how the amount is worded.
 */
#include "ui/common/ResourceItemControl.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/ArenaItemPackConfig.h"
#include "core/tables/CharacterConfig.h"
#include "core/tables/CostumeConfig.h"
#include "core/tables/LootingEquipmentConfig.h"
#include "core/tables/LootingZombieConfig.h"
#include "core/types/TypeExtensions.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "engine/graphics/Text.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

COMPONENT(ResourceItemControl);

namespace {

// RandomLootingSkin is left out on purpose of the switch below: it has a tier icon to show, so it
// needs no question mark.
bool IsDrawnByChance(ResourceType type) {
    return type == ResourceType::RandomCostume || type == ResourceType::RandomBlueprint ||
           type == ResourceType::RandomZombiePet;
}

// These types have key functions that take the bare id; the rest hand over the whole ResourceId. A
// costume and a blueprint with the same id get the same icon.
std::string IconOf(ResourceId id) {
    switch (id.ResourceType()) {
        case ResourceType::Costume:
        case ResourceType::Blueprint:
            return UISpriteKeys::GetEquipmentIcon(id.Id());
        case ResourceType::Skin:
            return UISpriteKeys::GetLootingCharacterIcon(id.Id());
        case ResourceType::Flag:
            return UISpriteKeys::GetLootingFlagIcon(id.Id());
        case ResourceType::LootingSkin:
            return UISpriteKeys::GetLootingEquipmentIcon(id.Id());
        case ResourceType::RandomLootingSkin:
            return UISpriteKeys::GetLootingSkinTierIcon(id.Id());
        case ResourceType::LootingPet:
            return UISpriteKeys::GetLootingPetIcon(id.Id());
        case ResourceType::ZombiePet:
            return UISpriteKeys::GetLootingZombiePetIcon(id.Id());
        default:
            return UISpriteKeys::GetSpriteResource(id);
    }
}

}  // namespace

void ResourceItemControl::describe(engine::Fields<ResourceItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(ResourceItemControl, _resourceValueText, _resourceIcon, _rarityImage, _questionObject)
}

engine::Task<> ResourceItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    // Must come before the lines below, which all dereference _data.
    MemoryExtensions::BeginGet(args).Get(_data);
    const bool isDrawn = IsDrawnByChance(_data->resourceId.ResourceType());
    // Exactly one of the two is active, and both are set each time, so nothing remains from an
    // earlier resource.
    _questionObject->setActive(isDrawn);
    _resourceIcon->object().setActive(!isDrawn);
    _resourceValueText->setText(AmountText());
    // The key holds the number of the enum value, so reordering RarityType would change which
    // frame is loaded.
    _frame.Show(_rarityImage, "frame-" + std::to_string(int(Rarity())), destroyToken());
    if (!isDrawn) _icon.Show(_resourceIcon, IconOf(_data->resourceId), destroyToken());
}

std::string ResourceItemControl::AmountText() const {
    switch (_data->resourceId.ResourceType()) {
        // The amount is a number of seconds here: 3600 is shown as a duration of one hour.
        case ResourceType::BoostProfit:
            return StringExtensions::GetFormatedDuration(engine::TimeSpan::fromSeconds(_data->resourceVale.toDouble()));
        // The amount counts units, whose worth in gold is asked of the gameplay at this moment: 3
        // units at 50 each give 150.
        case ResourceType::GivingGold:
            return NumberExtensions::GetFormatNumber(_data->resourceVale *
                                                     Get<GameplayManager>().CalculateUnitToGivingGold());
        default:
            return NumberExtensions::GetFormatNumber(_data->resourceVale);
    }
}

RarityType ResourceItemControl::Rarity() const {
    const bool isMoney = _data->resourceId.ResourceType() == ResourceType::Money;
    // A rarity given in the Data counts for money, or for any type when forced. A costume given
    // one without forceChangeRarity still gets the rarity of its id, and None falls through even
    // when forced.
    if (_data->controlRarityType != RarityType::None && (isMoney || _data->forceChangeRarity))
        return _data->controlRarityType;
    return ResourceTypeExtensions::GetRarity(_data->resourceId, {}, {}, {}, {}, {});
}

}  // namespace Runtime
