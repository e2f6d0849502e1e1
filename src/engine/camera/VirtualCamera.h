#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace engine {

struct Bounds {
    vec3 low{0};
    vec3 high{0};

    vec3 centre() const { return (low + high) * 0.5f; }
};

/// Something with a box around it in the world that a camera can be kept in: box colliders.
class Confiner {
public:
    using SceneInterface = void;
    virtual ~Confiner() = default;
    virtual Bounds worldBounds() const = 0;
    virtual bool confines() const = 0;  ///< false while it is switched off
};

/// Moves the main camera: stands off a target by an offset, but stays inside its confining box, and hands over its own
/// rotation and size. The target is the game's to move.
class VirtualCamera : public Component {
public:
    float orthographicSize = 5;
    Ref<Object> follow;
    vec3 followOffset{0, 10, -10};
    Ref<Confiner> confiner;

    static void describe(Fields<VirtualCamera>& f) {
        f.field<&VirtualCamera::orthographicSize>("orthographicSize");
        f.optional<&VirtualCamera::follow>("follow");
        f.field<&VirtualCamera::followOffset>("followOffset");
        f.optional<&VirtualCamera::confiner>("confiner");
    }

    void onEnable() override;
    void onDisable() override;
    void moveMainCamera();
};

/// The running rig moves the main camera; belongs into the frame's Camera phase.
void stepVirtualCamera();

}  // namespace engine
