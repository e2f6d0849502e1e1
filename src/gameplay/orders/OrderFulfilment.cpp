// Food reaches its guest, who pays and goes.
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AddressText.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/types/TypeExtensions.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"
#include "engine/number/Random.h"
#include "gameplay/actors/Character.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/objects/FlyEffects.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/StallMachine.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using engine::vec3;

// Settles one delivered item in a fixed order: the order leaves the guest, quests are counted, the
// guest may go, the server is released and the gold comes last. The stage can end during a wait,
// so its token is taken at the start and checked before _stage is used again.
Task<> OrderProcessManager::OnOrderCompleted(CompletedOrderMessage message) {
    const engine::Token stage = _stage->StageToken();
    const Ref<GuestProducedOrder> item = message.GuestProducedOrder;
    const Ref<GuestOrder> order = item->guestOrder;
    const Ref<Guest> guest = order->guest;
    const int line = guest->ReceiveOrderId();
    const Ref<ReceiveOrderPoint> point = _stage->TryGetReceiveOrderPoint(line, guest->ReceiveOrderRowId());
    if (!point) co_return;

    const Guest::OrdersLeft left = co_await guest->RemoveGuestOrder(order);
    if (stage.isCancelled()) co_return;
    if (left.noneOfType) AdjustPendingFoods(order->stallId, -1);
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 1);
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, order->stallId, 1);

    if (left.none)  // it may have stepped forward meanwhile
        co_await FinishGuest(guest, _stage->TryGetReceiveOrderPoint(line, guest->ReceiveOrderRowId()), item);
    else if (point->SelfServeSpecificFood())
        point->StallMachine()->ProcessWhenReach(*guest);
    if (stage.isCancelled()) co_return;

    const vec3 server = co_await ReleaseServer(message);
    if (stage.isCancelled()) co_return;
    const Ref<TipPoint> tipPoint = _stage->TryGetTipPoint(line, server);
    // Without a tip point the coins rise where the server stood, which is the origin when neither
    // a pet nor staff delivered.
    ReceiveGold(item->price, tipPoint ? tipPoint->object().position() : server, false);
    if (tipPoint) CalculateAndGenerateTipPoint(tipPoint);
    // The exchange sets the flag and yields its former value, so orders that find it set publish
    // nothing.
    if (!std::exchange(_isFirstOrderCompleted, true))
        WorldMessenger::Publish(FinishedProcessScope{}, FinishedFirstOrderMessage{});
}

// Handles a guest whose orders are all served. The branches that return early leave the place
// taken: a guest that orders again stays on it, and a group frees it later. The others go on to
// FreePlace.
Task<> OrderProcessManager::FinishGuest(Ref<Guest> guest, Ref<ReceiveOrderPoint> point, Ref<GuestProducedOrder> item) {
    const engine::Token stage = _stage->StageToken();
    // Self-served places and the event offer give no second round. Elsewhere the rate is held
    // against a random draw, so a rate of 0.2 lets about one guest in five order again.
    const bool again = !point->SelfServeSpecificFood() && !_stage->IsInEventOffer() &&
                       engine::Random::value() < _stage->GetStageStat(Gameplay::StatType::AnotherOrderRate);
    Get<QuestManager>().UpdateQuests(QuestType::ServeCustomer, 0, 1);
    if (again) {
        run(SpawnEffect(PrefabKeys::PREFAB_EFFECT_ANOTHER, guest->object().position(), 0.1f));
        guest->AddNewOrders(GenerateGuestOrders(guest, point));
        run(UpdateStaffStateAfterTask(nullptr, false));
        co_return;
    }

    // From here the stage no longer lists the guest; FreePlace adds it again when the point keeps
    // its guests.
    _stage->RemoveGuest(guest);
    if (guest->IsInGroupGuest()) {
        co_await guest->ChangeToState(GuestStateType::IdleWaitToRemove);
        // This throws instead of returning, so the remaining steps of the awaiting caller are
        // skipped as well.
        stage.throwIfCancelled();
        guest->GroupGuest()->StartBack();
        co_return;  // the group tells when its point is free
    }
    if (guest->IsInContainerGuest()) {
        guest->WalkAwayTo(guest->ContainerGuestSpawnPoint());
    } else if (!point->NotReleaseGuest()) {
        co_await LeaveWithFood(guest, point, item);
        stage.throwIfCancelled();
    }
    FreePlace(guest, point);
}

// Opens the place that the guest held. A car clears its place in the lane if it is the one
// selected there, otherwise the point itself. Other guests clear the point, and one that the point
// keeps is made ready to order again on the spot.
void OrderProcessManager::FreePlace(const Ref<Guest>& guest, const Ref<ReceiveOrderPoint>& point) {
    if (const Ref<CarGuest> car = guest.as<CarGuest>()) {
        const Ref<CarWaitingPoint> place =
            _stage->TryGetCarWaitingPoint(point->Id(), car->WaitingPointIndex(), false, true);
        // A car that was served before it got a place of the lane still names one of an earlier visit.
        if (place && place->SelectedGuest() == car)
            place->Clean();
        else
            point->Clean(true);
        return;
    }
    if (!point->NotReleaseGuest()) {
        point->Clean(true);
        return;
    }
    point->Clean(false);
    _stage->AddGuest(guest);
    guest->CleanForNew();
    guest->SetTarget(point);
    run(guest->ChangeToState(GuestStateType::IdleForOrder));
    // This guest doesn't walk up a second time, so its arrival is announced here, after it has
    // been cleaned and given its target and state.
    WorldMessenger::Publish(GetToPointScope{}, GuestGetToOrderWaitingPoint{point, {guest}});
}

Task<> OrderProcessManager::LeaveWithFood(Ref<Guest> guest, Ref<ReceiveOrderPoint> point,
                                          Ref<GuestProducedOrder> item) {
    // Cars can't fight, nor turn into something else.
    if (guest->CharacterType() != CharacterType::CarGuest) {
        // The change comes before the attack because GoAttacking sends off the guest it is given,
        // and the old body is back in the pool by then.
        if (FoodTypeExtensions::IsChangeGuestModel(guest->OrderedFoodType)) guest = co_await ChangeModel(guest);
        const bool attacks = co_await GoAttacking(guest, item);
        // GoAttacking has already set the target and the state; walking away now would override
        // them.
        if (attacks) co_return;
    }
    guest->WalkAwayTo(point->EndPoint());
}

// Swaps the guest for one with another body. The new guest is initialised from the same data and
// takes over the old one's with CloneData before the old one is returned to the pool. Callers must
// go on with the guest that is returned.
Task<Ref<Guest>> OrderProcessManager::ChangeModel(Ref<Guest> guest) {
    const engine::Token stage = _stage->StageToken();
    // A prefab "guest_a" and a food whose snake name is "hot_dog" would give "guest_a_hot_dog", so
    // a prefab must exist under each such combination.
    const std::string address = guest->TransformPrefab() + "_" + SnakeName(guest->OrderedFoodType);
    const Ref<engine::Object> body = co_await Get<PoolManager>().Rent(address, true, stage);
    run(SpawnEffect(PrefabKeys::PREFAB_NEW_BOX_APPEAR, guest->object().position(), 0));
    const Ref<Guest> changed = body->get<Guest>();
    co_await changed->Initialize(guest->GuestData());
    stage.throwIfCancelled();  // the tear-down has taken both
    changed->CloneData(*guest);
    guest->DeInitialize();
    Get<PoolManager>().Return(&guest->object());
    co_return changed;
}

/// The server gets its next task before the gold is shown. Answers where it stood.
Task<vec3> OrderProcessManager::ReleaseServer(CompletedOrderMessage message) {
    if (message.DeliveredByPet) {
        // Read before the state changes, since the pet may set off for its next task while this
        // waits.
        const vec3 place = message.Pet->object().position();
        const engine::Token stage = _stage->StageToken();
        co_await message.Pet->ChangeToState(PetStateType::IdleWaitingForMain);
        stage.throwIfCancelled();
        message.Pet->Clean();
        message.Pet->UpdateStateByMainState(false);
        co_return place;
    }
    if (!message.Staff) co_return vec3(0);
    const vec3 place = message.Staff->object().position();
    message.Staff->Clean();
    co_await UpdateStaffStateAfterTask(message.Staff, false);
    co_return place;
}

// Plays the sound, books the gold, saves, and shows the coins. In the event offer the price of an
// item is shown but not added, while a tip is added in the event's own currency: an item of 50
// shows 50 and leaves the balance alone, a tip of 5 raises it by 5.
void OrderProcessManager::ReceiveGold(const engine::BigInt& goldValue, const vec3& receivePosition, bool isTip) {
    const bool isInEvent = _stage->IsInEventOffer();
    run(Get<AudioManager>().PlaySfx(isInEvent ? SoundIds::UNBOX_FAST : SoundIds::RECEIVE_COIN,
                                    AudioEnvironmentType::Home, isInEvent ? 0.5f : 1));
    SaveLoadManager& player = Get<SaveLoadManager>();
    // The event's stalls have paid when the food was made.
    if (isTip || !isInEvent)
        player.PlayerResourceOperation->AddResource(isInEvent ? MoneyType::GoldEventOffer : _stage->StageGold(),
                                                    goldValue, ResourceEarnSourceType::None, "", true);
    player.SaveForResourceOnly(false, false);
    run(SpawnEffect(_stage->IsInEventWorld() ? PrefabKeys::PREFAB_EFFECT_COIN_EVENT : PrefabKeys::PREFAB_EFFECT_COIN,
                    receivePosition, 0));
    run(SpawnCoinReceive(receivePosition, goldValue));
}

Task<> OrderProcessManager::SpawnCoinReceive(vec3 position, engine::BigInt amount) {
    const char* address =
        _stage->IsInEventWorld() ? PrefabKeys::PREFAB_RECEIVE_COIN_EVENT : PrefabKeys::PREFAB_RECEIVE_COIN;
    const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(address);
    effect->get<ReceiveCoin>()->InitData(amount);
    PlaceBelowOthers(effect, position);
}

/// Payments that come at the same time rise one below the other, so that each can be read.
void OrderProcessManager::PlaceBelowOthers(const Ref<engine::Object>& payment, vec3 position) {
    constexpr float WIDTH = 1.5f, HEIGHT = 0.55f;
    // A step moves about 0.39 in both y and z, together 0.78, which is more than HEIGHT, so one
    // step clears a payment at the same spot.
    const vec3 down = glm::normalize(vec3(0, -1, -1)) * HEIGHT;  // as the camera sees it
    // Effects come from a pool, so the one just rented may still be listed from its last use. Left
    // in, it would block itself at its old position.
    std::erase_if(_payments, [&](const auto& other) { return !other || !other->active() || other == payment; });
    // Payments collide only when they are close in x and also in y and z together. The list is
    // finite and the position moves steadily down, so the search ends.
    const auto isTaken = [&] {
        return std::ranges::any_of(_payments, [&](const auto& other) {
            const vec3 way = glm::abs(other->position() - position);
            return way.x < WIDTH && way.y + way.z < HEIGHT;
        });
    };
    while (isTaken()) position += down;
    payment->setPosition(position);
    _payments.push_back(payment);
}

// The address is taken by value because it is read after the delay, when a caller's string may be
// gone.
Task<> OrderProcessManager::SpawnEffect(std::string address, vec3 position, float delay) {
    if (delay > 0) co_await engine::delay(delay, _stage->StageToken());
    const Ref<engine::Object> effect = co_await Get<PoolManager>().Rent(address, true, destroyToken());
    effect->setPosition(position);
}

void OrderProcessManager::CalculateAndGenerateTipPoint(const Ref<TipPoint>& tipPoint) {
    double rate = _stage->GetMainStatValue(Gameplay::StatType::TipRate);
    // The tutorial's tip waits until no modal is open; until then the flag stays set and the usual
    // rate applies.
    if (_generateTipForTut && !Get<UIManager>().IsOpenedAModal()) {
        _generateTipForTut = false;
        rate = 1;
    }
    // A draw equal to the rate gives nothing, so a rate of 0 yields no tip even when 0 is drawn.
    if (rate <= engine::Random::value()) return;
    const engine::BigInt amount = MathHelper::Multiply(
        _stage->CalculateUnitToGivingGold(), _stage->GetMainStatValue(Gameplay::StatType::TipProfitMultiplier));
    // A tip that still lies there grows by the new amount instead of being replaced.
    tipPoint->HaveTip() ? tipPoint->AddGoldTip(amount) : tipPoint->EnableTip(amount);
}

}  // namespace Runtime
