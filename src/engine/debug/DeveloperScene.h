#pragma once
#include "engine/base/The.h"
#include "engine/scene/Component.h"

namespace engine {

/// Installed only by a program that was built for developers. Without it none of their tools opens.
struct DeveloperBuild {};

inline bool isDeveloperBuild() { return has<DeveloperBuild>(); }

/// Loads the scene with the developers' tools beside the game's, and unloads it. The debug panel's hot key loads it
/// too.
class DeveloperScene : public Component {
public:
    std::string address;

    void toggle();

    void onUpdate() override;
    FIELDS(DeveloperScene, address)
    CALLS(DeveloperScene, toggle)

private:
    Ref<Object> loaded_;
};

}  // namespace engine
