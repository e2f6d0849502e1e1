#pragma once
#include "engine/gl/Texture.h"

namespace engine {

/// A texture that can be drawn into, with depth: what a preview camera fills and a picture in a window shows.
class DrawTarget : public Shared {
public:
    explicit DrawTarget(ivec2 size);
    ~DrawTarget() override;

    const Ref<Texture>& texture() const { return texture_; }
    ivec2 size() const { return texture_->size(); }
    void use() const;                                       ///< what follows is drawn here
    void clear(const Colour& colour = {0, 0, 0, 0}) const;  ///< colour and depth; the target in use stays

private:
    Ref<Texture> texture_;
    uint32_t frame_ = 0;
    uint32_t depth_ = 0;
};

/// What follows is drawn to the window, into a part of it when `low` isn't zero.
void useScreen(ivec2 size, ivec2 low = {0, 0});
/// Clears colour and depth of what is drawn to now.
void clearTarget(const Colour& colour);
void clearPart(ivec2 low, ivec2 size, const Colour& colour);  ///< in pixels of the target
void clearDepth();

/// How what is drawn meets what is there.
enum class Blend : uint8_t {
    None,
    Alpha,          ///< plain opacity
    Premultiplied,  ///< colours already multiplied by their opacity
    Add             ///< light
};
void setBlend(Blend blend);
void setDepth(bool test, bool write);
/// Draws only triangles that face the viewer; `inward` when the projection mirrors.
void setCulling(bool on, bool inward = false);

}  // namespace engine
