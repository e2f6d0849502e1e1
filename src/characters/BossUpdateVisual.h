#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// On a boss, pet, zombie or flag, or on what holds one: it is shown in windows and in the world by turns.
class BossUpdateVisual : public engine::Component {
public:
    /// Puts all models below it, also hidden ones, on the layer of previews or of the world.
    void UpdateVisual(bool isUI);

    FIELDS(BossUpdateVisual)
};

}  // namespace Runtime
