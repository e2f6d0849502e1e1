#pragma once
#include <string>

#include <map>
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace engine {
class Rect;
}

namespace Runtime {

/// Leads the player through what is new.
class TutorialManager : public engine::Component {
public:
    engine::Task<> Initialize() { return {}; }
    void DeInitialize() {}
    bool IsShowing() const { return false; }  ///< a tutorial is on the screen
    /// Windows name the controls that tutorials point at.
    void DefineButton(const std::string& key, engine::Ref<engine::Rect> control);

    FIELDS(TutorialManager)

private:
    std::map<std::string, engine::Ref<engine::Rect>> _defineButtons;
};

}  // namespace Runtime
