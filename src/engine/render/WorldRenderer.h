#pragma once
#include "engine/base/Event.h"
#include "engine/gl/Shader.h"
#include "engine/render/Drawing.h"

namespace engine {

class Painter;

/// Draws the three-dimensional world as its cameras see it. Needs a window.
class WorldRenderer {
public:
    /// The painter draws sprites that stand in the world; its frame must have begun before draw() here.
    explicit WorldRenderer(Painter* painter = nullptr);

    /// Every running camera: first those with a texture of their own, then the others onto the window's part of the
    /// given size, each with its overlays on top.
    void draw(ivec2 size, ivec2 low = {0, 0});
    /// One camera into whatever is being drawn to, over what is there.
    void draw(const Camera& camera, ivec2 size);
    /// After each camera, while its target is still in use: canvases that stand in the world.
    Event<const Camera&> afterCamera;

    size_t triangles() const { return triangles_; }  ///< of the last frame

private:
    void drawStack(const Camera& camera, ivec2 size);
    void drawMeshes(const mat4& view);
    void drawShadows(const mat4& view);
    void drawRibbons(const mat4& view);
    void drawPictures(const mat4& view);

    Painter* painter_ = nullptr;
    Drawing drawing_;
    Shader meshShader_;
    Shader shadowShader_;
    Shader ribbonShader_;
    Buffer corners_;  // of a rectangle
    Buffer shadows_;
    Buffer ribbons_;
    VertexArray shadowArray_;
    VertexArray ribbonArray_;
    size_t triangles_ = 0;
};

}  // namespace engine
