/*
 * Fills one reward cell from a Data object and builds rows of such cells. Initialize stores the
 * Data, swaps an event's character box for the real box, and then the overlays, background,
 * amount, rarity and icons are set from that one _data. The swap has to come first, since the
 * later steps and a tap read the type and id from it. ShowAll wraps each row in its own Data and
 * hands it to the container as the argument of a new cell.
 */
#include "ui/common/resources/ResourceItemControl.h"

#include "core/ids/AssetKeys.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "core/util/CurrentPlayer.h"
#include "core/util/UIExtensions.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/windows/ControlContainer.h"
#include "ui/common/RarityTypeExtensions.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using enum ResourceType;

COMPONENT(ResourceItemControl);

void ResourceItemControl::describe(engine::Fields<ResourceItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(ResourceItemControl, _isSimple, _textFollowRarity, _resourceValueText, _iconObject, _blueprintObject,
               _resourceIcons, _questionObjects, _skinTierImage, _skinPresentObject, _skinRandomObject,
               _zombieContainer, _zombieRandomContainer, _dropShadowFilters, rarityImages)
    OPTIONAL_LIST(ResourceItemControl, _resourceContainer, _chestContainer, _equipmentContainer, _clickButton)
}

// The cleanup is awaited before the first cell is asked for, and each cell before the next, so old
// and new cells don't mix and the new ones are requested in the order of the rows.
Task<> ResourceItemControl::ShowAll(Ref<engine::ControlContainer> container, ResourceRows rows, std::string controlId) {
    co_await container->cleanup();
    for (const ResourceData& row : rows) {
        const engine::Args args{engine::make<Data>(row)};
        co_await container->show({controlId, false}, args);
    }
}

Task<> ResourceItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_data);
    if (_clickButton) UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    // A customVisualId of 1 or more names the event, while 0 or less takes the one from
    // CurrentPlayer. A new Data is made instead of changing the one received, which still belongs
    // to the caller too.
    if (_data->resourceId.ResourceType() == CharacterGachaBoxBaseEvent) {
        const int visualId = _data->customVisualId >= 1 ? _data->customVisualId : CurrentPlayer::EventOfferVisualId();
        const int boxId = EventOfferConstant::GetEventCharacterGachaBox(visualId, _data->resourceId.Id());
        _data = engine::make<Data>(CharacterGachaBox, uint16_t(boxId), _data->resourceVale, _data->controlRarityType);
    }
    // Read only after the swap, so an event's box gets the overlays of a CharacterGachaBox.
    const ResourceType type = _data->resourceId.ResourceType();
    ShowOverlays(type);
    if (_isSimple) ShowSimpleBackground(type);
    // Started without waiting, because the task goes on updating the text while the cell lives;
    // awaiting it here would hold back the rarity and the icons.
    run(ResourceInfo::ShowAmount(_resourceValueText, _data->resourceId, _data->resourceVale, Life()));
    ShowRarity();
    LoadIcons();
}

// Passes on the swapped id, so a tap on an event's box explains the real box.
void ResourceItemControl::OnClick() { ResourceInfo::Explain(_data->resourceId, _data->resourceVale); }

// Every object is switched both on and off, so nothing stays from what the cell showed before. For
// RandomBlueprint the blueprint object and question marks are on, while _iconObject and the
// resource icons are off.
void ResourceItemControl::ShowOverlays(ResourceType type) {
    const bool isUnknownGear = type == RandomCostume || type == RandomBlueprint;
    const bool isBlueprint = type == Blueprint || type == RandomBlueprint;
    const bool isZombie = type == ZombiePet || type == RandomZombiePet;
    _skinRandomObject->setActive(type == RandomLootingSkin);
    _skinPresentObject->setActive(type == LootingSkin);
    _skinTierImage->object().setActive(type == LootingSkin);
    _zombieContainer->setActive(type == ZombiePet);
    _zombieRandomContainer->setActive(type == RandomZombiePet);
    _blueprintObject->setActive(isBlueprint);
    _iconObject->setActive(!isUnknownGear && !isBlueprint && !isZombie && type != RandomLootingSkin);
    for (const auto& question : _questionObjects) question->setActive(isUnknownGear);
    for (const auto& icon : _resourceIcons) icon->object().setActive(!isUnknownGear && type != RandomZombiePet);
}

// Exactly one of the three containers ends up active. They are optional fields, so this may run
// only for a cell with _isSimple set, whose template must provide them.
void ResourceItemControl::ShowSimpleBackground(ResourceType type) {
    const bool isSimple = ResourceTypeExtensions::HasSimpleType(type);
    const bool isPlain = type == Money || type == BoostProfit || type == GivingGold || type == GivingGoldEvent ||
                         type == RandomEventMachineShard || type == RandomEventCharacterCard;
    _resourceContainer->setActive(isSimple && isPlain);
    _chestContainer->setActive(isSimple && !isPlain);
    _equipmentContainer->setActive(!isSimple);
}

void ResourceItemControl::ShowRarity() {
    // A rarity from the Data counts only for Money or when forced. With None the resource's own
    // rarity is used, even if forceChangeRarity is set.
    const bool isChosen = _data->controlRarityType != RarityType::None &&
                          (_data->resourceId.ResourceType() == Money || _data->forceChangeRarity);
    const RarityType rarity = isChosen ? _data->controlRarityType : ResourceInfo::Rarity(_data->resourceId);
    if (_textFollowRarity) _resourceValueText->setColour(RarityTypeExtensions::GetRarityColor(rarity));
    RarityTypeExtensions::SetUpRarityFrames(rarityImages, _dropShadowFilters, rarity);
}

void ResourceItemControl::LoadIcons() {
    const ResourceId id = _data->resourceId;
    // The simple sprite needs both a simple cell and a type that has one; otherwise the normal
    // icon is loaded.
    const bool isOutlined = _isSimple && ResourceTypeExtensions::HasSimpleType(id.ResourceType());
    _icon.Replace(_resourceIcons, isOutlined ? UISpriteKeys::GetSpriteResourceSimple(id) : ResourceInfo::Icon(id),
                  destroyToken());
    _tier.Replace({_skinTierImage}, ResourceInfo::TierIcon(id), destroyToken());
}

}  // namespace Runtime
