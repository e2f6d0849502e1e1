#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Events.h"

namespace Runtime {

/// The window of one rush. It shows the ranking that the gate has loaded.
struct RushEventItemGateModalData : IModalData {
    explicit RushEventItemGateModalData(RushEventType rushEventType) : rushEventType(rushEventType) {}
    RushEventType rushEventType;
};

}  // namespace Runtime
