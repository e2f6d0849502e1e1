#pragma once
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Stands above things that never move: draws all models and shadows below it in a few big pieces, so that it hardly
/// matters how many there are. Showing or hiding one of them puts the pieces together again.
class Scenery : public Renderer {
public:
    void changed();

    FIELDS(Scenery)

    void draw(Drawing& drawing) override;

private:
    void build(Detail detail);
    void meet(const vec3& way);

    std::vector<Ref<Mesh>> pieces_[2];  // by detail
    bool isBuilt_[2]{};
    vec3 way_{0};  // in which the camera looks; what faces that way is left out
    bool isSeenFromManySides_ = false;
};

}  // namespace engine
