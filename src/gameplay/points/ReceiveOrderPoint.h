#pragma once
#include "engine/bus/Hub.h"
#include "engine/task/Task.h"
#include "gameplay/actors/ITarget.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace engine {
class CurvePath;
}

namespace Runtime {

class ContainerGuest;
class EventOfferStall;
class GroupGuest;
class Guest;
class GuestMoveEndPoint;
class GuestMoveStartPoint;
class StallMachine;
class TriggeredByUpgrade;

/// Whether a point stands in the scene and the upgrade that opens it, if any, is bought.
bool IsPointUnlocked(const engine::Object& point, const engine::Ref<TriggeredByUpgrade>& triggeredByUpgrade);

/// Where a guest orders, waits for its food and gets it. Points of one id are one line: row 0 stands in front.
class ReceiveOrderPoint : public TargetPoint, public ICanTriggered {
public:
    engine::Task<> Initialize();
    void DeInitialize();

    bool IsAvailable() const;
    void SetSelected(engine::Object& selectedObj) override;
    void ForceSelected() { _isSelected = true; }  ///< for a guest that doesn't exist yet
    void Clean(bool fireMessage);                 ///< the order loop answers the message with the next guest
    void Trigger(bool fireEvent) override;
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;
    void ProcessWhenGroupGuestReach(Runtime::GroupGuest& group);

    int Id() const { return id; }
    int RowId() const { return rowId; }
    bool NotReleaseGuest() const { return notReleaseGuest; }  ///< a served guest orders anew
    bool ShouldNotCausePreviousMove() const { return shouldNotCausePreviousMove; }
    bool SelfServeSpecificFood() const { return selfServeSpecificFood; }
    const engine::Ref<Runtime::StallMachine>& StallMachine() const { return stallMachine; }
    const engine::Ref<GuestMoveStartPoint>& StartPoint() const { return _startPoint; }
    const engine::Ref<GuestMoveEndPoint>& EndPoint() const { return _endPoint; }
    bool IsUsedContainerGuest() const { return _isUsedContainerGuest; }
    const engine::Ref<Runtime::ContainerGuest>& ContainerGuest() const { return _containerGuest; }
    bool IsUsedByGroupGuest() const { return _isUsedGroupGuest; }
    const engine::Ref<Runtime::GroupGuest>& GroupGuest() const { return _groupGuest; }
    bool IsUsedInEventOffer() const { return _isUsedInEventOffer; }
    const engine::Ref<Guest>& SelectedGuest() const { return _selectedGuest; }

    static void describe(engine::Fields<ReceiveOrderPoint>& f);

private:
    int id = 1;
    int rowId = 0;
    bool notReleaseGuest = false;
    bool shouldNotCausePreviousMove = false;
    bool selfServeSpecificFood = false;  ///< guests take the food of one machine themselves
    engine::Ref<Runtime::StallMachine> stallMachine;
    engine::Ref<TriggeredByUpgrade> _triggeredByUpgrade;
    engine::Ref<GuestMoveStartPoint> _startPoint;
    engine::Ref<GuestMoveEndPoint> _endPoint;
    bool _isUsedContainerGuest = false;
    engine::Ref<Runtime::ContainerGuest> _containerGuest;
    bool _isUsedInEventOffer = false;
    engine::Ref<EventOfferStall> _stall;
    bool _startStall = false;  ///< guests come before its stall is built
    bool _isUsedGroupGuest = false;
    engine::Ref<engine::Object> _startGroupGuestPoint, _endGroupGuestPoint;
    engine::Ref<Runtime::GroupGuest> _groupGuest;
    engine::Ref<engine::CurvePath> _goGroupGuestPath, _backGroupGuestPath;

    bool _isSelected = false;
    engine::Ref<Guest> _selectedGuest;
    engine::Subscriptions _subscriptions;
};

}  // namespace Runtime
