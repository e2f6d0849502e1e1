#pragma once
#include <memory>

#include "core/types/Actors.h"

namespace Runtime {

/// What a bought stage upgrade does.
class IUpgrade {
public:
    virtual ~IUpgrade() = default;
    /// `isFromInit`: while the stage is built or a worker joins it, not when the upgrade is bought.
    virtual void Execute(int target, float value, bool isFromInit, int upgradeId) = 0;
};

struct UpgradeFactory {
    /// None for those that only show things.
    static std::unique_ptr<IUpgrade> TryGetUpgrade(UpgradeType upgradeType);
};

}  // namespace Runtime
