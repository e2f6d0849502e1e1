#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

/// Opens the window of one vault.
struct VaultItemModalData : IModalData {
    explicit VaultItemModalData(int vaultId) : vaultId(vaultId) {}
    int vaultId;
};

}  // namespace Runtime
