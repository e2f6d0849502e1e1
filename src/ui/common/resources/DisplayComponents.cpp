/*
 * Fills small display components from ids, player progress and layout sizes. Most do their work
 * when they are enabled, while the portrait, the pet and the feature toggle wait for a call from
 * their owner. Pictures arrive later than the call that asks for them, so the loading code is tied
 * to the life of the component through its destroy token.
 */
#include "ui/common/resources/DisplayComponents.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/ids/AssetKeys.h"
#include "core/util/CurrentPlayer.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/frame/Screen.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Culture.h"

namespace Runtime {

using engine::vec2;

COMPONENT(CharacterVisualHolder);
COMPONENT(PetVisualHolder);
COMPONENT(ResourceVisual);
COMPONENT(ScaleImageUtil);
COMPONENT(ToggleContentByStage);
COMPONENT(ToggleContentByUnlockFeature);
COMPONENT(UpperCase);

engine::Task<> CharacterVisualHolder::InitAsync(int characterId) {
    _characterId = characterId;
    const std::string address = UISpriteKeys::GetLootingCharacterIcon(characterId);
    const auto sprite = co_await Get<AssetLoader>().LoadSprite(address, destroyToken());
    // The id is compared again after the load: if 3 is asked for and then 7, a late picture for 3
    // finds 7 stored and is dropped.
    if (_characterId == characterId && _characterAvatarImage) _characterAvatarImage->setSprite(sprite);
}

engine::Task<> PetVisualHolder::InitAsync(int petId) {
    const bool hasPet = petId != -1;
    _petHolderObject->setActive(hasPet);
    // The task returned below is already complete and does not wait for this picture.
    if (hasPet) _avatar.Show(_petAvatarImage, UISpriteKeys::GetLootingPetIcon(petId), destroyToken());
    return {};
}

void ResourceVisual::onEnable() {
    const ResourceId id(_resourceType, _moneyType);
    const std::string address = _isWhite                               ? UISpriteKeys::GetSpriteResourceSimple(id)
                                : _resourceType == ResourceType::Money ? UISpriteKeys::GetSpriteMoney(_moneyType)
                                                                       : UISpriteKeys::GetSpriteResource(id);
    _picture.Show(_icon, address, destroyToken());
}

void ScaleImageUtil::describe(engine::Fields<ScaleImageUtil>& f) {
    FIELD_LIST(ScaleImageUtil, _adjustTransform, _width, _height, _scaleWithScreenSize);
    // Optional because UpdateUI reads the parent only when the area is not the screen; otherwise
    // it must be set.
    OPTIONAL_LIST(ScaleImageUtil, _parent);
}

void ScaleImageUtil::UpdateUI() {
    const vec2 area =
        _scaleWithScreenSize ? vec2(engine::screen().width(), engine::screen().height()) : glm::abs(_parent->size());
    const vec2 shape(_width, _height);
    // The larger ratio covers both sides: a 100 by 100 shape on 1080 by 1920 takes 19.2, not 10.8,
    // and becomes 1920 by 1920. Width and height divide here, so neither may be zero.
    _adjustTransform->setSizeDiff(shape * std::max(area.x / shape.x, area.y / shape.y));
}

void ScaleImageUtil::onEnable() {
    _initialized = false;
    UpdateUI();
}

/// Once more, when the layout has settled.
void ScaleImageUtil::onLateUpdate() {
    if (!std::exchange(_initialized, true)) UpdateUI();
}

void ToggleContentByStage::onEnable() {
    // Pairs compare the world first and the stage only within the same world: world 2, stage 1 is
    // past world 1, stage 30.
    const bool isReached =
        std::pair(CurrentPlayer::WorldId(), CurrentPlayer::StageId()) >= std::pair(_worldId, _stageId);
    for (const auto& visual : _visuals) visual->setActive(isReached);
}

void ToggleContentByUnlockFeature::Initialize() {
    // The inequality flips the answer when _isHide is set: a reached feature then gives false and
    // hides the object.
    object().setActive(Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(_featureType) !=
                       _isHide);
}

void UpperCase::SetTextValue(std::string value) { _text->setText(engine::upper(value)); }

void UpperCase::ShowText() { engine::log::warning(_text->text()); }

}  // namespace Runtime
