#pragma once
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

struct DefaultConfigItem;

/// A field on which zombies roam.
class ZombieOnMapPath : public engine::Component {
public:
    engine::Task<> Initialize(const DefaultConfigItem& defaultConfigItem);
    void DeInitialize();
    bool HasZombies() const { return false; }

    FIELDS(ZombieOnMapPath)
};

}  // namespace Runtime
