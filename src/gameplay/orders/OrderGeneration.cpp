// Guests order, and cooks are sent to the machines.
#include <set>

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/util/CollectionExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/IWorldOperation.h"
#include "engine/number/Random.h"
#include "gameplay/actors/guests/CarGuest.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallMachine.h"

namespace Runtime {

using engine::Random;
using engine::Ref;

// How a guest's order is taken depends on the point. At a self-serve point, an event offer point,
// or with a main character who orders instantly, the order exists at once. Otherwise a worker is
// asked for each guest, and a guest for whom none is available simply stays:
// UpdateStaffStateAfterTask asks the stage for such guests later.
void OrderProcessManager::OnGuestAtOrderPoint(const GuestGetToOrderWaitingPoint& message) {
    const Ref<CharacterMain> main = _stage->CharacterMain();
    if (message.Point->SelfServeSpecificFood()) {
        for (const Ref<Guest>& guest : message.Guests) FinishedProcessOrderAsync(guest, message.Point);
    } else if ((main && main->GuestOrderInstantly()) || message.Point->IsUsedInEventOffer()) {
        for (const Ref<Guest>& guest : message.Guests) FinishedProcessOrderAsync(guest, message.Point);
        // No worker has finished a task here, hence the null: the call just looks for work that
        // the new orders have opened up.
        run(UpdateStaffStateAfterTask(nullptr, false));
    } else {
        for (const Ref<Guest>& guest : message.Guests)
            if (const Ref<Character> worker = _stage->TryGetAvailableStaffCanOrderOrServeFood())
                run(ProcessStaffToGuestOrder(guest, worker));
    }
}

// Called with the point when the guest orders without a worker, and with a null point when a
// worker has taken the order. It creates the orders first and then decides where the guest waits
// for the food.
void OrderProcessManager::FinishedProcessOrderAsync(Ref<Guest> guest, Ref<ReceiveOrderPoint> point) {
    run(Get<AudioManager>().PlaySfx(SoundIds::FINISH_PROCESS_ORDER, AudioEnvironmentType::Home));
    // std::exchange answers the old value, so the message goes out once until ResetStageData
    // clears the flag, and subscribers already read it as true.
    if (!std::exchange(_isFirstOrderProcessed, true))
        WorldMessenger::Publish(FinishedProcessScope{}, FinishedProcessFirstOrderMessage{});

    const bool selfServed = point && point->SelfServeSpecificFood();
    // Generating orders also raises the counts in _foodsDictionary and may turn the guest golden,
    // so it must run just once for each order taken.
    guest->SetOrders(GenerateGuestOrders(guest, point), selfServed, _stage->IsInEventOffer());
    const int line = guest->ReceiveOrderId();
    const Ref<CarGuest> car = guest.as<CarGuest>();
    // A car moves on if the stage finds a place for it. Without one it takes the branches below
    // like a guest on foot, and OnCarPlaceFree fetches it from the order point later.
    if (const Ref<CarWaitingPoint> place = car ? _stage->TryGetCarWaitingPoint(line, 0, true, false) : nullptr) {
        MoveCar(car, place);
        if (const Ref<ReceiveOrderPoint> left = _stage->TryGetReceiveOrderPoint(line, guest->ReceiveOrderRowId()))
            left->Clean(true);
    } else if (selfServed) {
        point->StallMachine()->ProcessWhenReach(*guest);
    } else {
        run(guest->ChangeToState(GuestStateType::IdleForReceiveFood));
    }
}

// Looks up with find because operator[] would add an entry for an unknown stall, and
// GetRandomStallToOrder walks these entries in an event offer.
void OrderProcessManager::AdjustPendingFoods(int stallId, int delta) {
    const auto pending = _foodsDictionary.find(stallId);
    if (pending != _foodsDictionary.end()) pending->second += delta;
}

// Spreads guests over the stalls: the one with the fewest waiting guests wins, and ties are drawn
// at random. With counts 2, 0, 0 the draw is between the second and the third. If the first is the
// favourite, it still loses here, but wins with counts 2, 1, 1.
int OrderProcessManager::GetRandomStallToOrder(bool isEventOffer) {
    const bool favourite = !isEventOffer && _stage->IsActivateFavoriteFood();
    std::vector<int> least;
    int fewest = std::numeric_limits<int>::max();
    // Keeps all stalls that share the lowest count so far. For counts 2, 1, 1 the first stall
    // enters, the second clears the list and enters, the third joins it. The comparison must come
    // before fewest is lowered.
    const auto consider = [&](int stallId, int pending) {
        if (pending < fewest) least.clear();
        fewest = std::min(fewest, pending);
        if (pending == fewest) least.push_back(stallId);
    };
    if (isEventOffer)
        for (const auto& [stallId, pending] : _foodsDictionary)
            if (_stage->TryGetEventOfferStall(stallId)->IsUnlocked()) consider(stallId, pending);
    auto chosen = _foodsDictionary.end();
    // In an event offer _stalls is empty, so this loop adds nothing. A self-serve stall stays out
    // of the draw but can still be the favourite.
    for (const Ref<Stall>& stall : _stalls) {
        const auto pending = _foodsDictionary.find(stall->StallId());
        if (!stall->IsAvalable() || pending == _foodsDictionary.end()) continue;
        if (favourite && stall->StallId() == _stage->GetSelectedFavoriteStallId()) chosen = pending;
        if (!stall->SelfServed()) consider(stall->StallId(), pending->second);
    }
    // The favourite comes before any idle stall, and again once no stall is idle.
    if (chosen != _foodsDictionary.end() && (chosen->second == 0 || fewest > 0)) return chosen->first;
    // Stall 1 is the fallback when no stall qualifies.
    return least.empty() ? 1 : CollectionExtensions::GetRandomFromList(least);
}

// Only a car picks more than once, and the bounds shrink with the open stalls: one open stall
// gives range(1, 2), three give range(2, 4), five give range(2, 5).
int OrderProcessManager::NumberOfPicks(const Guest& guest) const {
    if (guest.CharacterType() != CharacterType::CarGuest) return 1;
    const int open = int(std::count_if(_stalls.begin(), _stalls.end(), [](const auto& s) { return s->IsAvalable(); }));
    // With no open stall the lower bound would be 0, so this keeps at least one pick.
    if (open < 1) return 1;
    return Random::range(std::min(open, MIN_ORDER), std::min(open, MAX_ORDER) + 1);
}

// Greed outweighs both the fight and the stars of the stall.
int OrderProcessManager::NumberOfItems(const Stall& stall, bool greedy) const {
    if (greedy) return Random::range(8, 12);
    const bool fights =
        _stage->StageContainer()->MainStageTarget() && !_stage->CurrentWorldOperation()->IsFinishedTarget();
    // Stars raise the upper bound up to a cap: 0 stars give range(1, 2), 1 star range(1, 3), 2 or
    // more range(1, 4).
    return fights ? 1 : Random::range(1, std::min(stall.PlayerData()->Star + 1, 3) + 1);
}

// In an event offer a guest gets a single plain order. Otherwise the golden and greedy rolls come
// first, then one or more picks, each with its own number of items.
engine::List<Ref<GuestOrder>> OrderProcessManager::GenerateGuestOrders(Ref<Guest> guest, Ref<ReceiveOrderPoint> point) {
    if (_stage->IsInEventOffer()) {
        const int stallId = GetRandomStallToOrder(true);
        AdjustPendingFoods(stallId, 1);
        return {engine::make<GuestOrder>(_stage->TryGetEventOfferStall(stallId)->FoodType(), stallId, guest, false)};
    }
    const auto happens = [&](Gameplay::StatType rate) { return Random::value() < _stage->GetStageStat(rate); };
    // Must come before the orders are made, since each one copies IsGolden from the guest. A guest
    // who is golden already isn't rolled again.
    if (!guest->IsGolden() && happens(Gameplay::StatType::GoldenCustomerRate)) {
        guest->ChangeToGolden();
        run(SpawnEffect(PrefabKeys::PREFAB_EFFECT_GOLDEN, guest->object().position(), 0));
    }
    // Rolled once for the guest, so it holds for every pick.
    const bool greedy = happens(Gameplay::StatType::GreedyCustomerRate);
    if (greedy) run(SpawnEffect(PrefabKeys::PREFAB_EFFECT_GREEDY, guest->object().position(), 0.1f));

    auto orders = engine::List<Ref<GuestOrder>>::make();
    std::set<int> picked;
    // Counts rise between picks, which steers a car to different stalls. With no favourite and
    // counts 0, 0, 1, the first two picks take the two idle stalls, and the third may take any.
    for (int pick = NumberOfPicks(*guest); pick > 0; --pick) {
        const bool ownMachine = point && point->SelfServeSpecificFood();
        const int stallId = ownMachine ? point->StallMachine()->StallId() : GetRandomStallToOrder(false);
        // Also once for two picks of a stall, for it is lowered once: when the guest has all its food from there.
        if (picked.insert(stallId).second) AdjustPendingFoods(stallId, 1);
        const auto stall =
            std::find_if(_stalls.begin(), _stalls.end(), [&](const auto& s) { return s->StallId() == stallId; });
        if (stall == _stalls.end()) throw std::logic_error("a guest can't order: no stall " + std::to_string(stallId));
        for (int item = NumberOfItems(**stall, greedy); item > 0; --item)
            orders.add(engine::make<GuestOrder>((*stall)->FoodType(), stallId, guest, guest->IsGolden()));
    }
    return orders;
}

// An order needs both a free machine and a free cook. If either is lacking it is skipped untouched
// and can be tried at the next call, while later orders may still find theirs.
void OrderProcessManager::ProduceGuestOrders() {
    for (const auto& [order, stall] : _stage->GetPossibleGuestOrderToProduceFood()) {
        const auto& machines = stall->Machines();
        const auto machine =
            std::find_if(machines.begin(), machines.end(), [](const auto& m) { return m && m->IsAvailable(); });
        if (machine == machines.end()) continue;
        const Ref<Character> cook = _stage->TryGetAvailableStaffCanProduceFood(order->type);
        if (!cook) continue;
        cook->SetGuestOrder(order);
        (*machine)->ForceSelected();
        SendToFetch(*cook, *machine, stall->StallId());
        run(cook->ChangeToState(CharacterStateType::WalkToProduceFood));
    }
}

// When a ride leads to the stall, the worker heads for the ride first and keeps the real
// destination as its holding target. The state isn't changed here, so callers do that afterwards.
void OrderProcessManager::SendToFetch(Character& worker, const Ref<ITarget>& place, int stallId) {
    const Ref<ITarget> ride = StaffTravelPath::NextRideToStall(worker, stallId);
    if (ride) worker.SetHoldingTarget(place);
    worker.SetTarget(ride ? ride : place);
}

// Subscribers run inside Publish, so guests are called to the free self-serve points before cooks
// are sent out.
void OrderProcessManager::OnMachineFree(const AvailableStallMachinePointMessage& message) {
    for (const Ref<ReceiveOrderPoint>& point : _stage->GetSelfServePoints(message.Machine))
        if (point->IsAvailable())
            WorldMessenger::Publish(AvailablePointScope{}, AvailableReceiveOrderPointMessage{point});
    ProduceGuestOrders();
}

}  // namespace Runtime
