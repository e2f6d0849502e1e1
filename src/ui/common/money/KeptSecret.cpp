/*
 * Holds granted amounts back from the matching counters in the scene by raising their waiting
 * value, and lowers it by the same amounts on destruction.
 */
#include "ui/common/money/KeptSecret.h"

#include "engine/scene/Scene.h"
#include "ui/common/money/MoneyDisplayControl.h"

namespace Runtime {

KeptSecret::KeptSecret(const ResourceRows& granted) {
    for (const auto& counter : engine::scene().findAll<MoneyDisplayControl>())
        for (const ResourceData& row : granted)
            if (row.ResourceId() == ResourceId(counter->MoneyType())) {
                _held.emplace_back(counter, row.ResourceNumberBigInt());
                counter->StartWaitingParticle(_held.back().second);
            }
}

KeptSecret::~KeptSecret() {
    // A counter whose reference has become empty is skipped.
    for (const auto& [counter, amount] : _held)
        if (counter) counter->StartWaitingParticle(-amount);
}

}  // namespace Runtime
