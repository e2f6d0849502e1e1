#include "app/world/IClickable.h"
#include "engine/base/Log.h"
#include "gameplay/actors/ITarget.h"

namespace Runtime {

/// Takes a tap and does nothing with it; what was tapped before is let go.
struct DummyClickable : engine::Component, IClickable {
    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override { engine::log::warning("GO CLICK DUMMY"); }
    void UnClick(bool) override {}

    FIELDS(DummyClickable)
};
COMPONENT(DummyClickable);

/// A place to go to, where nothing happens.
struct VehicleParkingPoint : TargetPoint {
    FIELDS(VehicleParkingPoint)
};
COMPONENT(VehicleParkingPoint);

}  // namespace Runtime
