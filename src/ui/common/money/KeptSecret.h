#pragma once
#include <utility>
#include <vector>

#include "core/resources/ResourceData.h"
#include "engine/base/Ref.h"

namespace Runtime {

class MoneyDisplayControl;

/// While it lives, no counter tells that these rewards are already the player's: a wheel still turns.
class KeptSecret {
public:
    explicit KeptSecret(const ResourceRows& granted);
    ~KeptSecret();
    KeptSecret(const KeptSecret&) = delete;
    KeptSecret& operator=(const KeptSecret&) = delete;

private:
    std::vector<std::pair<engine::Ref<MoneyDisplayControl>, engine::BigInt>> _held;
};

}  // namespace Runtime
