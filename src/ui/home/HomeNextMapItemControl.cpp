/*
 * Shows the current stage and whether the player can move on, and opens the list of stages on a
 * click. Initialize registers the button with the tutorial, binds the click and draws once.
 * UpdateUI then redraws from the game state alone, so it can be repeated at any time, and its
 * answer tells the home screen whether the stalls are finished.
 */
#include "ui/home/HomeNextMapItemControl.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/util/Constants.h"
#include "core/util/UIExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "tutorial/TutorialManager.h"
#include "ui/home/StallLevels.h"
#include "ui/home/road/CurrentWorldModalData.h"

namespace Runtime {

COMPONENT(HomeNextMapItemControl);

namespace {

constexpr int LEVEL_THAT_SHOWS_IT = 15;  // of the very first stall

// Applies to the first stage alone. A stall that can't be found counts as too early, as does level
// 14; level 15 ends it.
bool IsTooEarly() {
    const GameplayManager& game = Get<GameplayManager>();
    if (!game.IsFirstStage()) return false;
    const engine::Ref<PlayerStallData> stall = game.TryGetStallData(1);
    return !stall || stall->Level < LEVEL_THAT_SHOWS_IT;
}

}  // namespace

void HomeNextMapItemControl::describe(engine::Fields<HomeNextMapItemControl>& f) {
    FIELD_LIST(HomeNextMapItemControl, _visual, _clickButton, _currentStageText, _activeObject, _inactiveObject,
               _canNextStageContainer, _enoughUIShiny)
}

void HomeNextMapItemControl::Initialize() {
    Get<TutorialManager>().DefineButton(TutorialKey::HOME_NEXT_MAP_BUTTON, _visual->get<engine::Rect>());
    UIExtensions::SetClickListener(_clickButton, [this] { OnClickUpgradeToNextStage(); });
    UpdateUI();
}

bool HomeNextMapItemControl::UpdateUI() {
    const GameplayManager& game = Get<GameplayManager>();
    // Stage 3 of world 2 reads "2-3", while in an event world it reads just "3".
    const std::string world = game.IsInEventWorld() ? "" : std::to_string(game.CurrentWorldId()) + "-";
    _currentStageText->setText(world + std::to_string(game.CurrentStageId()));
    const bool isMaxed = AreAllStallsMaxed();
    // With no stage or world left to go to, the button stays inactive even when all stalls are
    // maxed.
    const bool isLastOfAll = game.CurrentStageIsFinal() && !HasWorldAfter(game.CurrentWorldId());
    const bool isReady = isMaxed && !isLastOfAll;
    // Gold is asked about only once the stage is ready, so canPay implies isReady.
    ShowReady(isReady, isReady && Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(
                                      MoneyType::Gold, game.CurrentCompleteStageGoldRequired()));
    _visual->setActive(!IsTooEarly());
    // Answers isMaxed rather than isReady: on the very last stage it is true although the button
    // looks inactive.
    return isMaxed;
}

void HomeNextMapItemControl::ShowReady(bool isReady, bool canPay) {
    _activeObject->setActive(isReady);
    _inactiveObject->setActive(!isReady);
    _canNextStageContainer->setActive(canPay);
    _enoughUIShiny->setEnabled(canPay);
}

void HomeNextMapItemControl::OnClickUpgradeToNextStage() const {
    // The container's visibility stands in for the gold test, so the guide follows the last
    // UpdateUI.
    const bool isGuided =
        Get<GameplayManager>().IsFirstStage() && _canNextStageContainer->active() &&
        !Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedSoftTutorialId(TutorialSoftId::UPGRADE_TO_NEXT_MAP);
    WorldMessenger::Publish(UIScope{},
                            ShowModalMessage(ModalIds::CURRENT_WORLD, engine::make<CurrentWorldModalData>(isGuided)));
}

}  // namespace Runtime
