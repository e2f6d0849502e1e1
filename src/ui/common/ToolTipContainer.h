#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Holds the small panel that lists resources beside a button.
class ToolTipContainer : public engine::Component {
public:
    void Initialize() {}
    void Deinitialize() {}

    FIELDS(ToolTipContainer)
};

}  // namespace Runtime
