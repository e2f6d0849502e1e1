#pragma once
#include "engine/scene/Component.h"

namespace Runtime {

/// Shows a little scene of the toy world inside a window: a template with a camera of its own. It stands far away from
/// the stage, and only as long as this is seen. Needs a RawImage beside it.
class SceneView : public engine::Component {
public:
    std::string scene;

    void onEnable() override;
    void onDisable() override;

    FIELDS(SceneView, scene)

private:
    engine::Ref<engine::Object> shown_;
};

}  // namespace Runtime
