#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// Opens the window of one flag, or that of the flags' tier.
struct LootingFlagModalData : IModalData {
    explicit LootingFlagModalData(int32_t flagId) : flagId(flagId) {}
    int32_t flagId;
};

}  // namespace Runtime
