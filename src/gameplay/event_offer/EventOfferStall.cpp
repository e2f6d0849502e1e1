/*
 * Runs one stall on the event's map, from an empty lot to a built stall where cooked food waits.
 * Initialize looks up the player's data and the food's icon, then subscribes to the messages that
 * redraw the stall. The panel reports each claimed production through CheckAndGenerateFood, which
 * adds the gold up and shows the food. A worker who arrives takes the whole sum through
 * ProcessWhenReach and carries it to the guest's counter, after which the stall can call for a
 * worker again.
 */
#include "gameplay/event_offer/EventOfferStall.h"

#include "app/world/InputManager.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/TypeExtensions.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerEventOfferData.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/objects/FightEffects.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

COMPONENT(EventOfferStall);

void EventOfferStall::describe(engine::Fields<EventOfferStall>& f) {
    FIELD_LIST(EventOfferStall, _stallId, _stallUI, _currentGoldHoldText, _iconImage, _placeHolderIconImage,
               _lotIconImage, _animators, _iconGO, _emptyLotGO, _placeHolderGO, _pedestalGO, _particleLevelUpGo,
               _clickGo, _getFoodTargetTransform, _spawnEffectTransform);
}

engine::Task<> EventOfferStall::Initialize() {
    _playerStallData = RunningEvent().TryGetPlayerStallData(_stallId);
    if (!_playerStallData) _playerStallData = engine::make<PlayerEventOfferStallData>();  // stays an empty lot
    // The same stall id can mean another food in another event, so the visual id takes part in the
    // lookup.
    _foodType = FoodTypeExtensions::GetFoodTypeByEventOfferVisualId(RunningEvent().VisualId(), _stallId);
    // The rest of the setup waits for the icon. Until then nothing is subscribed and the panel
    // doesn't know its stall, a state in which the panel's DeInitialize returns at once.
    const Ref<engine::Sprite> icon = co_await Get<AssetLoader>().LoadSprite(UISpriteKeys::GetSpriteFood(_foodType),
                                                                            Get<GameplayManager>().StageToken());
    // Both messages go out for every stall, so each stall picks its own by id.
    const auto onOwn = [this](const auto& message) {
        if (message.StallId == _stallId) ApplyDataToVisual();
    };
    _subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(DataScope{}, onOwn);
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(EventOfferScope{}, onOwn);
    // This one has no id to compare: it matters to the first stall, which is not offered before
    // the first order is processed.
    _subscriptions += WorldMessenger::Subscribe<FinishedProcessFirstOrderMessage>(FinishedProcessScope{},
                                                                                  [this] { ApplyDataToVisual(); });
    _iconImage->setSprite(icon);
    _placeHolderIconImage->setSprite(icon);
    _lotIconImage->setSprite(icon);
    _particleLevelUpGo->setActive(false);
    _iconGO->setActive(false);
    // The panel needs the player's data, so it is set up after the lookup above.
    _stallUI->Initialize(this, icon);
    ApplyDataToVisual();
}

void EventOfferStall::Deinitialize() {
    _subscriptions.dispose();
    _stallUI->DeInitialize();
}

const EventsOfferStallsMachineConfigItem& EventOfferStall::ConfigData() const { return EventTables().Stall(_stallId); }
engine::Object& EventOfferStall::Icon() const { return _iconImage->object(); }

// Being unlocked is not enough: the player may buy the stall then, and it counts as built from
// level 1. The null check covers calls that come before Initialize.
bool EventOfferStall::IsUnlocked() const {
    return _playerStallData && _playerStallData->IsUnlocked && _playerStallData->Level > 0;
}

// Exactly one of pedestal, placeholder and empty lot is active afterwards. A second stall that is
// unlocked at level 0 shows the placeholder; the first stall in the same state stays an empty lot
// until an order has been processed. The panel is there for both a built and an offered stall.
void EventOfferStall::ApplyDataToVisual() {
    const bool isBuilt = IsUnlocked();
    // The first stall is offered when the player has seen somebody order.
    const bool isOffered = _playerStallData->IsUnlocked && !isBuilt &&
                           (_stallId != 1 || Get<OrderProcessManager>().IsFirstOrderProcessed());
    _pedestalGO->setActive(isBuilt);
    _placeHolderGO->setActive(isOffered);
    _emptyLotGO->setActive(!isBuilt && !isOffered);
    _stallUI->object().setActive(isBuilt || isOffered);
}

// The gold is already in the player's purse; the sum kept here is what the food will be worth as
// score. If productions of 10 and 15 are claimed before a worker comes, the text shows 25 and the
// worker takes 25.
void EventOfferStall::CheckAndGenerateFood(const engine::BigInt& gold, bool shouldShowEffect) {
    _currentHoldingGold += gold;
    _currentGoldHoldText->setText(NumberExtensions::GetFormatNumber(_currentHoldingGold));
    StallPanel::Replay(*_iconGO);
    // Published when food begins to wait, not for each production, so further gold joins the
    // waiting food without announcing it again.
    if (!std::exchange(_hasVisualFood, true))
        WorldMessenger::Publish(FinishedProcessScope{}, FinishedAutoProduceFoodMessage{_stallId});
    if (shouldShowEffect) ShowAmount(PrefabKeys::PREFAB_COIN_EVENT_OFFER, gold, _spawnEffectTransform->position());
}

void EventOfferStall::ProcessWhenReach(BaseCharacter& character) {
    auto* worker = dynamic_cast<Character*>(&character);
    // Others may reach the stall too, so a character without an order, or one in a different
    // state, leaves the food alone.
    if (!worker || worker->CurrentState() != CharacterStateType::WalkToReceiveFoodAtStall || !worker->GuestOrder())
        return;
    _iconGO->setActive(false);
    const Ref<ProcessOrderPoint> counter =
        Get<GameplayManager>().TryGetProcessPoint(worker->GuestOrder()->guest->ReceiveOrderId(), false);
    if (!counter) return;
    // The exchange empties the stall while handing over the sum, so the same gold can't be carried
    // twice.
    worker->SetGuestProduced(worker->GuestOrder(), std::exchange(_currentHoldingGold, 0), false, false);
    // From here the next claimed production announces food again.
    _hasVisualFood = false;
    StaffTravelPath::SendTo(*worker, counter);
    run(worker->ChangeToState(CharacterStateType::WalkToServeFood));
}

void EventOfferStall::Click() {
    StallPanel::Replay(*_clickGo);
    // Sent even when the panel is already open, so listeners hear of every click.
    WorldMessenger::Publish(StallScope{}, EventOfferStallClikcMessage{this});
    if (_stallUI->IsShowing()) return;
    // The panel becomes the clicked thing in place of the stall, before it opens.
    Get<InputManager>().ForceClick(Ref<EventOfferStallUI>(_stallUI));
    _stallUI->Show();
    Get<AudioManager>().PlayClick();
}

void EventOfferStall::EnableLevelUp(const engine::BigInt& multiplyValue, bool multiple) {
    StallPanel::Replay(*_particleLevelUpGo);
    // A stall that celebrates alone plays the sound three times over itself; when all celebrate,
    // each plays it once.
    for (int i = multiple ? 1 : 3; i > 0; --i) run(Get<AudioManager>().PlaySfx(SoundIds::LEVEL_UP_BIG));
    ShowAmount(PrefabKeys::PREFAB_LEVEL_UP_STALL_EVENT_OFFER, multiplyValue,
               ParticlePosition() + engine::vec3(0, 3, 0));
}

// Neither task is awaited. The destroy token ends the placing of the amount if the stall goes away
// first.
void EventOfferStall::ShowAmount(const char* address, const engine::BigInt& amount, engine::vec3 position) const {
    run(PlaceAmount(address, amount, position, destroyToken()));
    run(Get<AudioManager>().PlaySfx(SoundIds::RECEIVE_COIN, AudioEnvironmentType::Home));
}

void EventOfferStall::SetWorking(bool isWorking) {
    for (const auto& animator : _animators) animator->setBool("IsProcessing", isWorking);
}

void EventOfferStall::SetFinishedAnimation() {
    for (const auto& animator : _animators) animator->setTrigger("Finished");
}

}  // namespace Runtime
