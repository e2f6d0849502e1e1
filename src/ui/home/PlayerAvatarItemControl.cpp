/*
 * Shows the player's character icon and looting level, and opens the profile or runs the caller's
 * action on a tap. Initialize wires the button, subscribes to the messages that can change the
 * picture, and then draws everything once. After that each message refreshes just its own part:
 * experience the level, a skin or a prepared stage the icon, the looting tutorial the visibility.
 */
#include "ui/home/PlayerAvatarItemControl.h"

#include "app/ui/WindowData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/CharacterMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/LootingMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Words.h"

namespace Runtime {

COMPONENT(PlayerAvatarItemControl);

void PlayerAvatarItemControl::describe(engine::Fields<PlayerAvatarItemControl>& f) {
    FIELD_LIST(PlayerAvatarItemControl, _characterIcon, _characterButton, _currentLevelText, _visual, _followDisables,
               _shouldNotHide, _isHomeAvatar)
}

void PlayerAvatarItemControl::Initialize(std::function<void()> clickAction, bool overrideClick) {
    // A tap has no effect in just one case, an override without an action, and there the button is
    // made inactive.
    _characterButton->interactable = !overrideClick || clickAction;
    UIExtensions::SetClickListener(_characterButton, [clickAction, overrideClick] {
        if (clickAction) clickAction();
        if (overrideClick) return;
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::PLAYER_INFO, engine::make<EmptyModalData>()));
    });

    // Drops the subscriptions of an earlier call, so initializing twice doesn't make each message
    // arrive twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<UpdateCharacterExpMessage>(LootingScope{}, [this] { UpdateUI(); });
    _subscriptions += WorldMessenger::Subscribe<ChangedSkinMessage>(EquipmentScope{}, [this] { LoadCharacterIcon(); });
    // The first stage has a costume of its own.
    _subscriptions +=
        WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{}, [this] { LoadCharacterIcon(); });
    _subscriptions += WorldMessenger::Subscribe<CompleteSoftTutorialMessage>(
        TutorialScope{}, [this](const CompleteSoftTutorialMessage& message) {
            if (message.TutorialId == TutorialSoftId::INTRODUCE_LOOTING) CheckAndSetVisible();
        });
    if (_isHomeAvatar)
        Get<TutorialManager>().DefineButton(TutorialKey::HOME_AVATAR_BUTTON, _characterButton->get<engine::Rect>());
    // The first drawing comes after subscribing and doesn't wait for a message.
    CheckAndSetVisible();
    UpdateUI();
    LoadCharacterIcon();
}

// The home avatar is left alone here unless it is marked as one that must not hide. For the others
// that mark wins, and without it the looting feature has to be within reach.
void PlayerAvatarItemControl::CheckAndSetVisible() {
    if (_isHomeAvatar && !_shouldNotHide) return;
    PlayerTrackingOperation& tracking = *Get<SaveLoadManager>().PlayerTrackingOperation;
    _visual->setActive(_shouldNotHide || tracking.IsReachedWorldDataForUnlock(UnlockFeatureType::Looting));
}

void PlayerAvatarItemControl::UpdateUI() {
    _currentLevelText->setText(LevelText(Get<SaveLoadManager>().PlayerLootingOperation->LootingPlayerLevel()));
}

void PlayerAvatarItemControl::LoadCharacterIcon() {
    const int skin = Get<SaveLoadManager>().PlayerCostumeOperation->CurrentSkinId();
    _icon.Show(_characterIcon, UISpriteKeys::GetLootingCharacterIcon(skin), destroyToken());
}

// Called on enabling and disabling, so objects outside the avatar's own visual follow it. Empty
// entries in the list are skipped.
void PlayerAvatarItemControl::ShowFollowers(bool isShown) {
    for (const engine::Ref<engine::Object>& follower : _followDisables)
        if (follower) follower->setActive(isShown);
}

}  // namespace Runtime
