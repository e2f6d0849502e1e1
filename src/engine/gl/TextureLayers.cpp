/*
 * Keeps equally large square pictures as layers of one array texture. Storage made by
 * glTexStorage3D can't change its size, so growing makes a new texture and copies the old layers
 * over on the graphics side.
 */
#include "engine/gl/TextureLayers.h"

#include <GLES3/gl3.h>

#include <utility>

namespace engine {

TextureLayers::~TextureLayers() { glDeleteTextures(1, &id_); }

void TextureLayers::bind() const {
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D_ARRAY, id_);
}

// Layers keep their numbers, so `count` must not be below the old one. The first call copies
// nothing, and deleting texture 0 is ignored.
void TextureLayers::grow(int count) {
    const int known = std::exchange(count_, count);
    const uint32_t old = std::exchange(id_, 0);
    glGenTextures(1, &id_);
    bind();
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels_, GL_RGBA8, side_, side_, count);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);

    int before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    uint32_t frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    for (int layer = 0; layer < known; ++layer)
        for (int level = 0; level < levels_; ++level) {
            // The old layer is the source as the frame's attachment; the new texture is the
            // target, still bound since bind().
            glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, old, level, layer);
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, side_ >> level, side_ >> level);
            glFinish();  // else a software renderer holds the old layers for as long as it likes
        }
    glBindFramebuffer(GL_FRAMEBUFFER, uint32_t(before));
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &old);
}

// Corner and size are halved for each level, so both should divide by 2^(levels - 1). With three
// levels, 8 x 8 pixels take 256 + 64 + 16 bytes.
void TextureLayers::update(int layer, ivec2 low, ivec2 size, const uint8_t* pixels) {
    bind();
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    for (int level = 0; level < levels_; ++level) {
        const ivec2 from = low >> level, part = size >> level;
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, from.x, from.y, layer, part.x, part.y, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                        pixels);
        pixels += part.x * part.y * 4;
    }
}

}  // namespace engine
