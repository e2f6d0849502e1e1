/*
 * Creates two-dimensional textures in OpenGL, fills them whole or by rectangle, and binds them.
 * Creating and updating bind to whichever unit is active and leave the texture there, while
 * binding selects a unit first.
 */
#include "engine/gl/Texture.h"

#include <GLES3/gl3.h>

#include "engine/gl/Picture.h"

namespace engine {

Texture::Texture(ivec2 size, Format format, const void* pixels, Edge edge) : size_(size), format_(format) {
    glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    const int wrap = edge == Edge::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    // There is just one level here, and OpenGL's default filter wants smaller ones: without this
    // the texture would be incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // Grey rows are packed: five pixels take 5 bytes, where the default alignment of 4 would step
    // 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const bool grey = format == Format::Grey;
    glTexImage2D(GL_TEXTURE_2D, 0, grey ? GL_R8 : GL_RGBA8, size.x, size.y, 0, grey ? GL_RED : GL_RGBA,
                 GL_UNSIGNED_BYTE, pixels);
}

Texture::Texture(const Picture& picture) : Texture(picture.size, Format::Colour, picture.pixels.data()) {}

Texture::~Texture() { glDeleteTextures(1, &id_); }

void Texture::bind(int unit) const { bindTexture(id_, unit); }

void Texture::update(ivec2 low, ivec2 size, const void* pixels, int rowLength) {
    glBindTexture(GL_TEXTURE_2D, id_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, rowLength);
    glTexSubImage2D(GL_TEXTURE_2D, 0, low.x, low.y, size.x, size.y, format_ == Format::Grey ? GL_RED : GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels);
    // Back to 0, since other uploads count on packed rows.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
}

void bindTexture(uint32_t id, int unit) {
    glActiveTexture(GL_TEXTURE0 + uint32_t(unit));
    glBindTexture(GL_TEXTURE_2D, id);
}

}  // namespace engine
