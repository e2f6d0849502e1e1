#pragma once
#include "gameplay/actors/ITarget.h"
#include "gameplay/stage/IShouldInitialize.h"

namespace Runtime {

class CarGuest;
class Guest;
class TriggeredByUpgrade;

// Places of a queue are numbered from its back end. The final one is its front.

/// A place in the queue before an order point.
class WaitingReceiveOrderPoint : public TargetPoint, public ICanTriggered {
public:
    void Initialize() { _isSelected = false; }
    bool IsUnlocked() const;
    bool IsAvailable() const { return !_isSelected && IsUnlocked(); }
    void SetSelected(engine::Object& selectedObj) override;
    void ForceSelected() { _isSelected = true; }
    void Clean();  ///< always tells the order loop
    void Trigger(bool fireEvent) override;
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;

    int PointIndex() const { return index; }
    int OrderId() const { return orderId; }
    int RowOrderId() const { return rowOrderId; }
    bool IsFinal() const { return isFinalPoint; }
    const engine::Ref<Guest>& SelectedGuest() const { return _selectedGuest; }

    static void describe(engine::Fields<WaitingReceiveOrderPoint>& f);

private:
    int index = 0;
    int orderId = 1;
    int rowOrderId = 0;
    bool isFinalPoint = false;
    engine::Ref<TriggeredByUpgrade> _triggeredByUpgrade;
    bool _isSelected = false;
    engine::Ref<Guest> _selectedGuest;
};

/// A place in the lane of a drive-through. At the final one the food is handed over.
class CarWaitingPoint : public TargetPoint, public ICanTriggered {
public:
    void Initialize() { _isSelected = false; }
    bool IsUnlocked() const;
    bool IsAvailable() const { return !_isSelected && IsUnlocked(); }
    void SetSelected(engine::Object& selectedObj) override;
    void Clean();
    void Trigger(bool fireEvent) override;
    using TargetPoint::ProcessWhenReach;
    void ProcessWhenReach(BaseCharacter& character) override;

    int PointIndex() const { return _pointIndex; }
    int OrderId() const { return _orderId; }
    bool IsFinal() const { return isFinalPoint; }
    const engine::Ref<CarGuest>& SelectedGuest() const { return _selectedGuest; }

    static void describe(engine::Fields<CarWaitingPoint>& f);

private:
    int _orderId = 1;
    int _pointIndex = 0;
    bool isFinalPoint = false;
    engine::Ref<TriggeredByUpgrade> _triggeredByUpgrade;
    bool _isSelected = false;
    engine::Ref<CarGuest> _selectedGuest;
};

}  // namespace Runtime
