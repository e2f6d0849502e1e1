/*
 * Keeps what is seen of one stall in step with its saved data: icon, pedestal, empty lot, panel
 * and machines. Initialization subscribes to the messages that can change the stall, stores its
 * data and loads the icon. From then on each such message leads to the same full redraw from the
 * data, so no visual state is tracked apart from it. Taps open the stall's panel.
 */
#include "gameplay/stalls/Stall.h"

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "engine/graphics/Image.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallMachine.h"
#include "gameplay/stalls/StallUI.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(Stall);

void Stall::describe(engine::Fields<Stall>& f){
    FIELD_LIST(Stall, _selfServed, _stallId, _ui, _iconImage, _placeholderIconImage, _animContainer, _iconGO,
               _placeHolderGO, _pedestalGO, _machines)
        OPTIONAL_LIST(Stall, _visualBlockContainer, _emptyLotGO, _lotIconImage)}

Task<> Stall::Initialize(Ref<PlayerStallData> playerStallData, StallConfigItem configData,
                         std::vector<StallStarConfig> starConfigs, DefaultConfigItem defaultConfigItem) {
    // Initializing again must not leave the earlier handlers in place, or each message would
    // redraw twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(DataScope{}, [this](const AddedStallMessage& m) {
        if (m.StallId != _configData.stallId) return;
        // The data is fetched again, as the stall may have been handed a different object before
        // it was added.
        _playerStallData = Get<GameplayManager>().TryGetStallData(m.StallId);
        ApplyDataToVisual();
    });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, [this](const UpdatedStallLevelMessage& m) {
            if (m.StallId == _configData.stallId) ApplyDataToVisual();
        });
    // Only the first stall depends on the first order, so the others skip this message. The data
    // passed in must not be null, as it is read here.
    if (playerStallData->StallId == 1)
        _subscriptions += WorldMessenger::Subscribe<FinishedProcessFirstOrderMessage>(
            FinishedProcessScope{}, [this](const auto&) { ApplyDataToVisual(); });

    // Stored before the wait below, because messages may arrive while the icon loads and their
    // handlers read these fields.
    _playerStallData = playerStallData;
    _configData = configData;
    _starConfigs = starConfigs;
    _defaultConfigItem = defaultConfigItem;
    // The stage's token ties the load to the running stage.
    const Ref<engine::Sprite> icon = co_await Get<AssetLoader>().LoadSprite(UISpriteKeys::GetSpriteFood(FoodType()),
                                                                            Get<GameplayManager>().StageToken());
    _iconImage->setSprite(icon);
    _placeholderIconImage->setSprite(icon);
    if (_lotIconImage) _lotIconImage->setSprite(icon);
    _ui->Initialize(this, icon);
    ApplyDataToVisual();
}

void Stall::DeInitialize() {
    _subscriptions.dispose();
    _ui->DeInitialize();
    for (const Ref<StallMachine>& machine : _machines) machine->DeInitialize();
}

bool Stall::IsUnlocked() const {
    // Unlocked data at level 0 means the stall is on offer but not yet bought, so both are asked
    // for.
    return _playerStallData && _playerStallData->IsUnlocked && _playerStallData->Level > 0;
}

bool Stall::IsAvalable() const {
    // Being bought is not enough: at least one machine has to be active as well.
    return IsUnlocked() && std::any_of(_machines.begin(), _machines.end(),
                                       [](const Ref<StallMachine>& machine) { return machine->object().active(); });
}

Object& Stall::Icon() const { return _iconImage->object(); }

// Shows one of three states: bought, offered, or neither, when the empty lot appears if there is
// one. It sets everything each time, so it can be called again at any moment once the data is set.
void Stall::ApplyDataToVisual() {
    const bool isBought = IsUnlocked();
    // The first stall is offered when the player has seen somebody order.
    const bool isOffered = _playerStallData->IsUnlocked && !isBought &&
                           (_playerStallData->StallId != 1 || Get<OrderProcessManager>().IsFirstOrderProcessed());
    _iconGO->setActive(isBought);
    _pedestalGO->setActive(isBought);
    _placeHolderGO->setActive(isOffered);
    if (_emptyLotGO) _emptyLotGO->setActive(!isBought && !isOffered);
    _ui->object().setActive(isBought || isOffered);
    // With a machine number of 2, machines 0 and 1 are shown and the rest hidden. A number above
    // the machines placed here has no effect beyond the last one.
    for (int i = 0; i < int(_machines.size()); ++i) {
        if (isBought && i < _playerStallData->MachineNumber)
            run(_machines[i]->Show(i, FoodType(), _playerStallData));
        else
            _machines[i]->Hide();
    }
}

void Stall::Click() {
    // Published before the check, so listeners hear of a tap even when the panel is open already.
    WorldMessenger::Publish(StallScope{}, StallClickMessage{this});
    if (_ui->IsShowing()) return;
    Get<InputManager>().ForceClick(Ref<StallUI>(_ui));
    _ui->Show();
    Get<AudioManager>().PlayClick();
    // Off and on again, so that the animation starts from its beginning at each opening.
    _animContainer->setActive(false);
    _animContainer->setActive(true);
}

}  // namespace Runtime
