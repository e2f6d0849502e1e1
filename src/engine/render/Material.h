#pragma once
#include "engine/assets/Catalogue.h"
#include "engine/render/Mesh.h"

namespace engine {

/// What changes the look of a model as a whole. Its numbers are reached by name.
class Material : public Shared {
public:
    /// "_Brightness" (1 is plain), "_RimSize" (1: a broad glow along the edges, 5: hardly any), "_Cover" (how much of
    /// the model's own colours the material's colour hides). Unknown names read as 0.
    float number(std::string_view name) const;
    bool has(std::string_view name) const;
    void setNumber(std::string_view name, float value);
    const Colour& colour() const { return colour_; }
    void setColour(const Colour& colour) { colour_ = colour; }
    /// Only remembered: bodies made of shapes have no texture that could move.
    vec2 textureOffset() const { return offset_; }
    void setTextureOffset(const vec2& offset) { offset_ = offset; }

    void dress(MeshInstance& instance) const;

private:
    float* find(std::string_view name);

    Colour colour_;
    float brightness_ = 1;
    float rimSize_ = 3.5f;
    float cover_ = 0;
    vec2 offset_{0};
};

/// Files such as "gold_mat.material": a line for the colour and for each number.
template <>
struct AssetType<Material> {
    static Ref<Material> read(const std::string& address);
};

}  // namespace engine
