/*
 * Brings guests onto the stage and keeps the list of those present. `SpawnGuest` asks the order
 * point who comes: a group, a container, or a single guest, who gets the order place itself or
 * else one in its queue. Each path lists the guest only after its creation has finished and the
 * stage is still running.
 */
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/guests/GuestUI.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

engine::Task<Ref<Guest>> GameplayManager::SpawnGuest(Ref<ReceiveOrderPoint> point) {
    // The token is held from the start and checked after each spawn, so a guest who arrives after
    // the stage has ended throws here and never enters `_guests`.
    const engine::Token stage = StageToken();
    stage.throwIfCancelled();
    Ref<Guest> guest;
    if (point->IsUsedByGroupGuest()) {
        guest = co_await point->GroupGuest()->SpawnGuest(++_guestId, _characterMain, _defaultConfig, stage);
        stage.throwIfCancelled();
        _guests.push_back(guest);
        co_return guest;
    }
    if (point->IsUsedContainerGuest()) {
        guest = co_await point->ContainerGuest()->SpawnGuest(++_guestId, _characterMain, _defaultConfig, stage);
        stage.throwIfCancelled();
        _guests.push_back(guest);
        co_return guest;
    }

    // The place is taken before the first wait, so that two guests never come for one.
    Ref<ITarget> place;
    GuestStateType way = GuestStateType::WalkToOrder;
    if (point->IsAvailable()) {
        // A free order point is not enough: when its car lane is full nobody comes, and the queue
        // is not tried instead.
        if (!IsLaneFree(point->Id())) co_return nullptr;
        point->ForceSelected();
        place = point;
    } else {
        const Ref<WaitingReceiveOrderPoint> queue =
            TryGetWaitingReceiveOrderPoint(point->Id(), point->RowId(), 0, true, false);
        if (!queue) co_return nullptr;
        queue->ForceSelected();
        place = queue;
        way = GuestStateType::WalkToWaitingOrder;
    }
    guest = co_await point->StartPoint()->SpawnGuest(++_guestId, _characterMain, _defaultConfig, stage);
    stage.throwIfCancelled();
    _guests.push_back(guest);
    // The target is set before the state changes, so the walk begins with its destination known.
    guest->SetTarget(place);
    co_await guest->ChangeToState(way);
    co_return guest;
}

bool GameplayManager::IsLaneFree(int orderId) const {
    const auto lane = _carWaitingPoints.find(orderId);
    // A line with no entry counts as free. With three car places, one available is enough; with
    // all three taken the answer is false.
    return lane == _carWaitingPoints.end() || std::any_of(lane->second.begin(), lane->second.end(),
                                                          [](const auto& place) { return place->IsAvailable(); });
}

void GameplayManager::RemoveGuest(const Ref<Guest>& guest) {
    // A guest who is not listed is ignored, so removing twice does no harm.
    if (const auto found = std::find(_guests.begin(), _guests.end(), guest); found != _guests.end())
        _guests.erase(found);
}

bool GameplayManager::CanDisplayGuestTalk(TalkType talkType) const {
    const std::vector<Ref<Guest>> guests = engine::scene().findAll<Guest>();  // also those who are leaving
    // Without the check for empty, `none_of` would answer true with no guest there to talk. Guests
    // without a UI block nothing.
    return !guests.empty() && std::ranges::none_of(guests, [&](const Ref<Guest>& guest) {
        return guest->UI() && guest->UI()->TalkType == talkType;
    });
}

}  // namespace Runtime
