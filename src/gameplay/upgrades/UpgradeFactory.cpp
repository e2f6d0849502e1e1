#include "gameplay/upgrades/UpgradeFactory.h"

namespace Runtime {

std::unique_ptr<IUpgrade> UpgradeFactory::TryGetUpgrade(UpgradeType) { return nullptr; }

}  // namespace Runtime
