#pragma once
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shape.h"

namespace engine {

class Scenery;

/// Draws a few shapes as one body. Parts that move on their own are objects of their own, each with its model.
class Model : public Renderer {
public:
    std::vector<Shape> shape;

    /// The materials as a whole: what was remembered can be put back. The first one counts.
    const std::vector<Ref<Material>>& materials() const { return materials_; }
    void setMaterials(std::vector<Ref<Material>> materials);
    /// This model's own copy, made at the first call; writing to it changes no other model.
    Material& ownMaterial(size_t index = 0);
    /// New colours for its first shapes.
    void recolour(std::initializer_list<Colour> colours);

    FIELDS(Model, shape)

    void onEnable() override;
    void onDisable() override;
    void draw(Drawing& drawing) override;

private:
    void place(const Mesh& mesh);

    std::vector<Ref<Material>> materials_{1};
    std::vector<bool> owned_;  // which of them are copies of its own
    Ref<Mesh> meshes_[2];      // by detail
    Ref<Scenery> scenery_;     // draws it along with everything else that stands still
    // As of the object's last move.
    MeshInstance instance_ = plainInstance();
    vec3 centre_{0};
    float radius_ = 0;
    uint32_t placeVersion_ = ~0u;
};

}  // namespace engine
