#pragma once
#include "gameplay/points/RestPoint.h"

namespace Runtime {

/// Where the main character stands and rests.
class MainSpawnPoint : public RestPoint {
public:
    void Initialize() { UnSelect(); }

    FIELDS(MainSpawnPoint)
};

}  // namespace Runtime
