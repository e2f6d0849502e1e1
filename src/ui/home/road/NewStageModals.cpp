/*
 * Leads the player from collected rewards into the next stage. The receive window shows the
 * stage's rewards and the finds of a reward run, lets the money fly and closes; its closing starts
 * DisplayNewStageAsync, which opens the new stage's window. That window zooms the camera while it
 * is open, and its Cleanup restores the camera and starts the stage. The stage token taken when
 * the first window opens ties the chain to one stage.
 */
#include "ui/home/road/NewStageModals.h"

#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/base/Log.h"
#include "engine/reflect/FieldLists.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(NewStageModal);
COMPONENT(NewStageReceiveRewardsModal);

namespace {

// Reads amounts and places from the live cells, so it has to run before the window closes. Cells
// that hold no money are passed over.
void LetMoneyFly(engine::ControlContainer& cells) {
    for (const auto& cell : cells.object().findAllBelow<ResourceItemControl>()) {
        const ResourceId id = cell->ControlData()->resourceId;
        if (id.ResourceType() != ResourceType::Money) continue;
        const engine::BigInt& amount = cell->ControlData()->resourceVale;
        const engine::vec3 place = cell->object().position();
        WorldMessenger::Publish(UIScope{}, DisplayResourceParticleMessage{false, amount, id, place, false});
        WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, amount, place, MoneyType(id.Id()), 0});
    }
}

/// The request must not be dropped: nothing else starts the stage. A reload, perhaps for another player, greets by
/// itself.
Task<> DisplayNewStageAsync(engine::Token stage) {
    co_await engine::nextFrame();
    // If the stage was cancelled during that frame, this ends the coroutine before the save is
    // read.
    stage.throwIfCancelled();
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    // The ids are read after the wait, so they are those of the stage the player has arrived at.
    const auto data = engine::make<NewStageModalData>(world.VisualWorldId(), world.CurrentStageId());
    co_await UIManager::ShowWhenIdle(ModalIds::NEW_STAGE, data, stage);
}

}  // namespace

void NewStageModal::describe(engine::Fields<NewStageModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(NewStageModal, _stageImage, _stageName, _startButton)
}

Task<> NewStageModal::BaseInitialize(Ref<NewStageModalData> data) {
    _startButton->SetClickListener([this] { CloseOnceOpen(false); });
    _stageName->setText(DataUtils::GetStageName(data->worldId, data->stageId));
    const std::string icon = UISpriteKeys::GetStageIcon(data->worldId, data->stageId);
    // The picture comes last, so the button and the name are ready while it loads; Life() ties the
    // loading to this window.
    _stageImage->setSprite(co_await Get<AssetLoader>().LoadSprite(icon, Life()));
}

void NewStageModal::DidPushEnter(Args args) {
    WorldMessenger::Publish(UIScope{}, OpenedNewStageModalMessage{});
    // Cleanup takes this zoom back, so the two have to stay paired.
    WorldMessenger::Publish(UIScope{}, ZoomCameraMessage{0.75f});
    run(Get<AudioManager>().PlaySfx(SoundIds::OPEN_NEW_STAGE));
    BaseModal::DidPushEnter(args);
}

// The order matters: the stage's start is awaited before the closing message goes out, so its
// listeners meet a stage that has finished starting or has failed to.
Task<> NewStageModal::Cleanup() {
    WorldMessenger::Publish(UIScope{}, CameraBackToTheCorrectSizeMessage{});
    try {
        co_await WorldMessenger::PublishAsync(GameplayScope{}, StartStageMessage{});
    } catch (const std::exception&) {
        engine::log::exception("a part of the stage didn't start");
    }
    // Saves only when this call completed the tutorial step, so later openings do not save again
    // here.
    if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::OPEN_NEW_MAP))
        Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(UIScope{}, ClosedNewStageModalMessage{});
    co_await BaseModal::Cleanup();
}

void NewStageReceiveRewardsModal::describe(engine::Fields<NewStageReceiveRewardsModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(NewStageReceiveRewardsModal, _container, _receivedItemsContainer, _receivedItemObjects, _collectButton)
}

Task<> NewStageReceiveRewardsModal::BaseInitialize(Ref<NewStageReceiveRewardsModalData> data) {
    // Registered before the first wait, so the next window is already arranged while the cells
    // load. The token is taken now, not at closing, so a stage cancelled in between is noticed.
    WhenClosed([stage = Get<GameplayManager>().StageToken()] { return DisplayNewStageAsync(stage); });
    _collectButton->SetClickListener([this] { OnClick(); });
    Listen<FinishedPrepareStageTransitionMessage>(GameplayScope{}, [this] { LayOutAnew(); });
    co_await ResourceItemControl::ShowAll(_container, data->items);
    // A copy, so the list stays the same during the wait below even if the operation's own is
    // cleared.
    const ResourceRows found = Get<SaveLoadManager>().PlayerWorldOperation->CurrentReceivedStageRewardModeRewards;
    // Without finds from a run, all parts of that section are hidden together.
    for (const auto& part : _receivedItemObjects) part->setActive(!found.empty());
    co_await ResourceItemControl::ShowAll(_receivedItemsContainer, found);
}

/// The window opens behind the journey's picture. When that goes, the cells appear once more for the player to see.
void NewStageReceiveRewardsModal::LayOutAnew() {
    for (const auto& cells : {_container, _receivedItemsContainer}) {
        // Switching off and on again makes the cells go through their enabling once more, without
        // loading them anew.
        cells->object().setActive(false);
        cells->object().setActive(true);
    }
}

void NewStageReceiveRewardsModal::OnClick() {
    run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
    LetMoneyFly(*_container);
    LetMoneyFly(*_receivedItemsContainer);
    // Closing comes last, because the flights above take their starting points from the cells.
    CloseOnceOpen();
}

}  // namespace Runtime
