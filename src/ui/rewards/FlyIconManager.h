#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Lets icons of rewards fly to where they are counted.
class FlyIconManager : public engine::Component {
public:
    void Initialize() {}
    void Deinitialize() {}

    FIELDS(FlyIconManager)
};

}  // namespace Runtime
