#pragma once
#include <string>

#include "core/tables/world/VaultConfig.h"
#include "engine/base/Ref.h"

namespace engine {
class Object;
}

namespace Runtime {

/// A vault with what the windows that sell its levels need to know.
struct VaultItem : engine::Shared {
    explicit VaultItem(VaultConfigItem configItem) : configItem(std::move(configItem)) {}

    int Level() const;  ///< 0 while it is locked
    bool IsAtTop() const { return Level() >= configItem.maxLevel; }
    int64_t Price() const;  ///< gems for the next level, or to unlock it
    bool CanBuy() const;
    /// What it gives at a level: an amount, a factor or a percentage.
    std::string ValueText(int level) const;
    std::string NextValueText() const;  ///< or that there is none
    /// The current value in words.
    std::string Description() const;
    std::string ActionText() const;  ///< of the button that sells

    /// Buys what this button sells. Without the gems, leads to where there are some and answers false.
    bool Buy(engine::Object& button) const;

    VaultConfigItem configItem;
};

}  // namespace Runtime
