/*
 * Two windows that lead the player into a new stage. The first shows the stage's picture and name,
 * zooms the camera while it is open and, as it is cleaned up, sends the message that starts the
 * stage. The second lists the rewards, sends money flying on a tap and, after its own cleanup,
 * asks for the first one with the ids then found in the save. Both reach the rest of the game
 * through WorldMessenger, so the order of their messages matters.
 */
#include "ui/home/NewStageModals.h"

#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

using engine::Args;
using engine::Ref;
using engine::Task;

COMPONENT(NewStageModal);
COMPONENT(NewStageReceiveRewardsModal);

void NewStageModal::describe(engine::Fields<NewStageModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(NewStageModal, _stageImage, _stageName, _startButton)
}

// The button and the name are set before the picture is awaited, so neither depends on how long
// the loading takes.
Task<> NewStageModal::BaseInitialize(Ref<NewStageModalData> data) {
    _startButton->SetClickListener([this] { CloseOnceOpen(false); });
    _stageName->setText(LocalizationManager::GetLocalize(LocalizeKeys::GetStageName(data->worldId, data->stageId)));
    const std::string icon = UISpriteKeys::GetStageIcon(data->worldId, data->stageId);
    _stageImage->setSprite(co_await Get<AssetLoader>().LoadSprite(icon, destroyToken()));
}

void NewStageModal::DidPushEnter(Args args) {
    WorldMessenger::Publish(UIScope{}, OpenedNewStageModalMessage{});
    WorldMessenger::Publish(UIScope{}, ZoomCameraMessage{0.75f});
    BaseModal::DidPushEnter(args);
}

// The order counts: the camera goes back first, then the stage's start is awaited, so whoever
// listens for the closed message hears it after that wait. The base cleanup comes last.
Task<> NewStageModal::Cleanup() {
    WorldMessenger::Publish(UIScope{}, CameraBackToTheCorrectSizeMessage{});
    co_await WorldMessenger::PublishAsync(GameplayScope{}, StartStageMessage{});
    if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::OPEN_NEW_MAP))
        Get<SaveLoadManager>().Save();
    WorldMessenger::Publish(UIScope{}, ClosedNewStageModalMessage{});
    co_await BaseModal::Cleanup();
}

void NewStageReceiveRewardsModal::describe(engine::Fields<NewStageReceiveRewardsModal>& f) {
    f.base<BaseModal>();
    FIELD_LIST(NewStageReceiveRewardsModal, _cells, _collectButton)
}

Task<> NewStageReceiveRewardsModal::BaseInitialize(Ref<NewStageReceiveRewardsModalData> data) {
    _collectButton->SetClickListener([this] { OnClick(); });
    // Kept before the first icon is awaited, because a tap during the loading already reads this
    // list in OnClick.
    _items = data->items;
    for (size_t i = 0; i < _cells.size(); ++i) {
        // With 5 cells and 3 items, cells 0 to 2 are on and cells 3 and 4 are off and stay
        // unfilled.
        _cells[i]->setActive(i < _items.size());
        if (i >= _items.size()) continue;
        const std::string icon = UISpriteKeys::GetSpriteResource(_items[i].ResourceId());
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(icon, destroyToken());
        _cells[i]->find("icon")->get<engine::Image>()->setSprite(sprite);
        _cells[i]->find("amount")->get<engine::Text>()->setText(
            NumberExtensions::GetFormatNumber(_items[i].ResourceNumberBigInt()));
    }
}

void NewStageReceiveRewardsModal::OnClick() {
    run(Get<AudioManager>().PlaySfx(SoundIds::REWARD_CLAIM));
    // The smaller of the two sizes keeps the index valid in both lists. Rewards other than money
    // are passed over, and this method itself adds nothing to the save.
    for (size_t i = 0; i < std::min(_cells.size(), _items.size()); ++i) {
        const ResourceId id = _items[i].ResourceId();
        if (id.ResourceType() != ResourceType::Money) continue;
        const engine::BigInt number = _items[i].ResourceNumberBigInt();
        const engine::vec3 place = _cells[i]->position();
        WorldMessenger::Publish(UIScope{}, DisplayResourceParticleMessage{false, number, id, place, false});
        WorldMessenger::Publish(UIScope{}, DisplayCurrencyParticleMessage{false, number, place, MoneyType(id.Id()), 0});
    }
    CloseOnceOpen();
}

Task<> NewStageReceiveRewardsModal::Cleanup() {
    co_await BaseModal::Cleanup();
    // The lambda captures nothing, so it can outlive this window. It reads the ids after the
    // frame's wait, not at the moment of the tap.
    engine::run([]() -> Task<> {
        co_await engine::nextFrame();
        const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        const auto data = engine::make<NewStageModalData>(world.VisualWorldId(), world.CurrentStageId());
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::NEW_STAGE, data));
    });
}

}  // namespace Runtime
