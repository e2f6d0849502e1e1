/*
 * Drives one slot of the bottom bar by switching three buttons on and off. Initialize must run
 * first: it wires the clicks to the given scene switch and writes the unlock stage. UpdateButton
 * then picks the button from the unlock state and the current scene, while OnWindowEnters and
 * OnWindowLeaves override that choice for as long as a window is there.
 */
#include "ui/home/buttons/HomeModeSlot.h"

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/types/GameSceneExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

COMPONENT(HomeModeSlot);

void HomeModeSlot::describe(engine::Fields<HomeModeSlot>& f) {
    FIELD_LIST(HomeModeSlot, scene, feature, tutorialKey, _entryBtn, _closeBtn, _disableBtn, _disableText)
}

void HomeModeSlot::Initialize(const std::function<void(GameSceneType)>& switchScene) {
    Get<TutorialManager>().DefineButton(tutorialKey, _entryBtn->get<engine::Rect>());
    UIExtensions::SetClickListener(_entryBtn, [this, switchScene] { switchScene(scene); });
    UIExtensions::SetClickListener(_closeBtn, [switchScene] { switchScene(GameSceneType::DefaultGame); });
    UIExtensions::SetClickListener(_disableBtn, [this] { return DataUtils::ShowUnlockConditionFeatureToast(feature); });
    const UnlockFeatureConfigItem& row = Get<DataConfigManager>().GetData<UnlockFeatureConfig>()->GetData(feature);
    // World and stage are joined by a dash, so world 2 and stage 5 read 2-5.
    _disableText->setText(engine::formatText("{0}-{1}", row.unlockWorldId, row.unlockStageId));
    _closeBtn->object().setActive(false);
}

bool HomeModeSlot::IsUnlocked() const {
    const bool isReached = Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
    // A reached shop still counts as locked while the remote flag is on; other features ignore the
    // flag.
    return isReached && !(feature == UnlockFeatureType::Shop && Get<RemoteConfigManager>().GetIAPEnableForReview());
}

bool HomeModeSlot::IsCurrentScene() const {
    const GameSceneType current = Get<GameManager>().CurrentGameSceneType();
    // Two different shop scenes count as the same one, so the shop slot offers the way back from
    // either.
    return current == scene || (GameSceneExtensions::IsShop(scene) && GameSceneExtensions::IsShop(current));
}

void HomeModeSlot::UpdateButton() {
    const bool isUnlocked = IsUnlocked();
    _disableBtn->object().setActive(!isUnlocked);
    _entryBtn->object().setActive(isUnlocked && !IsCurrentScene());
    // While the mode is locked, the close button keeps the state it had; Initialize turned it off.
    if (isUnlocked) _closeBtn->object().setActive(IsCurrentScene());
}

void HomeModeSlot::OnWindowEnters() {
    _entryBtn->object().setActive(false);
    _disableBtn->object().setActive(false);
    _closeBtn->object().setActive(true);
}

void HomeModeSlot::OnWindowLeaves() {
    UpdateButton();
    _entryBtn->object().setActive(IsUnlocked());  // the scene may still be the window's
    _closeBtn->object().setActive(false);
}

}  // namespace Runtime
