#pragma once
#include <memory>
#include <vector>

#include "engine/draw/Atlas.h"
#include "engine/draw/DrawList.h"
#include "engine/gl/Buffer.h"
#include "engine/gl/Shader.h"
#include "engine/gl/TextureLayers.h"

namespace engine {

/// Draws lists of quads with OpenGL: everything between two whole textures goes in one call.
class Painter {
public:
    Painter();

    /// Once a frame, before the first list.
    void begin();
    /// The lists that follow lie on top of all that was drawn so far, each on the one before.
    void beginLayers();
    /// `toScreen` leads from the list's pixels to the clip space. A list with the same version as before at the same
    /// turn of a frame is not sent to the graphics card again.
    void draw(const DrawList& list, const mat4& toScreen, uint64_t version = 0);

private:
    /// Quads drawn in one call, kept on the graphics card.
    struct Run {
        Run();
        Buffer quads;
        VertexArray inputs;
        uint32_t texture = 0;
        size_t first = 0;  // in its list
        size_t count = 0;
        uint16_t firstClip = 0;
    };
    struct Batch {
        const DrawList* list = nullptr;
        uint64_t version = 0;
        std::vector<std::unique_ptr<Run>> runs;
        size_t used = 0;
        Run middles;
    };

    void upload(Batch& batch, const DrawList& list);
    static void uploadMiddles(Run& run, const std::vector<Quad>& quads);
    void drawRun(const Run& run, Shader& shader, const DrawList& list, const mat4& toScreen, bool layered);
    void updateAtlas();

    Shader atlasShader_;
    Shader textureShader_;
    Shader middleShader_;
    std::vector<std::unique_ptr<Batch>> batches_;
    size_t turn_ = 0;
    size_t order_ = 0;  // quads drawn before, in layers
    bool layered_ = false;
    TextureLayers pages_{Atlas::PageSize, Atlas::Levels};
};

}  // namespace engine
