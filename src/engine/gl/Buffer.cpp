/*
 * Keeps buffers in graphics memory and the vertex arrays that read from them. A buffer is filled
 * on its own; `add` and `setIndices` then record in the vertex array where its inputs and indices
 * come from, and the draw calls need only bind that array. Refilling a buffer keeps its id, so
 * what was recorded stays valid.
 */
#include "engine/gl/Buffer.h"

#include <GLES3/gl3.h>

namespace engine {

Buffer::Buffer(Use use) : target_(use == Use::Indices ? GL_ELEMENT_ARRAY_BUFFER : GL_ARRAY_BUFFER) {
    glGenBuffers(1, &id_);
}

Buffer::~Buffer() { glDeleteBuffers(1, &id_); }

void Buffer::bind() const { glBindBuffer(target_, id_); }

void Buffer::fill(const void* data, size_t bytes, bool often) {
    // The index binding belongs to the vertex array in use, so that one is let go first.
    if (target_ == GL_ELEMENT_ARRAY_BUFFER) glBindVertexArray(0);  // would change the array bound last
    bind();
    if (!often) {
        room_ = bytes;
        glBufferData(target_, GLsizeiptr(bytes), data, GL_STATIC_DRAW);
        return;
    }
    // Half as much again is kept in reserve: 1000 bytes make room for 1500, and a later fill with
    // 1200 leaves the size as it is.
    if (bytes > room_) room_ = bytes + bytes / 2;
    // Null data gives the buffer fresh storage, so the driver needn't wait until draws under way
    // have read the old content.
    glBufferData(target_, GLsizeiptr(room_), nullptr, GL_STREAM_DRAW);
    glBufferSubData(target_, 0, GLsizeiptr(bytes), data);
}

VertexArray::VertexArray() { glGenVertexArrays(1, &id_); }

VertexArray::~VertexArray() { glDeleteVertexArrays(1, &id_); }

void VertexArray::add(const Buffer& buffer, size_t stride, std::initializer_list<Attribute> attributes,
                      bool perInstance) {
    using Type = Attribute::Type;
    glBindVertexArray(id_);
    buffer.bind();
    for (const Attribute& attribute : attributes) {
        const void* offset = reinterpret_cast<const void*>(attribute.offset);
        const auto plain = [&](uint32_t type, bool fraction) {
            glVertexAttribPointer(attribute.location, attribute.count, type, fraction, GLsizei(stride), offset);
        };
        // Integer inputs need the `I` call; the plain one would turn the values into floats.
        const auto whole = [&](uint32_t type) {
            glVertexAttribIPointer(attribute.location, attribute.count, type, GLsizei(stride), offset);
        };
        switch (attribute.type) {
            case Type::Float:
                plain(GL_FLOAT, false);
                break;
            case Type::Fraction8:
                plain(GL_UNSIGNED_BYTE, true);
                break;
            case Type::Signed8:
                plain(GL_BYTE, true);
                break;
            case Type::Integer8:
                whole(GL_UNSIGNED_BYTE);
                break;
            case Type::Integer16:
                whole(GL_UNSIGNED_SHORT);
                break;
            case Type::Integer32:
                whole(GL_UNSIGNED_INT);
                break;
        }
        glEnableVertexAttribArray(attribute.location);
        // `perInstance` becomes a divisor of 0 or 1: one step each vertex or one each instance.
        glVertexAttribDivisor(attribute.location, perInstance);
    }
    glBindVertexArray(0);
}

void VertexArray::setIndices(const Buffer& indices) {
    glBindVertexArray(id_);
    // Binding an index buffer while the vertex array is bound is what records it there, so the
    // array must be let go only afterwards.
    indices.bind();
    glBindVertexArray(0);
}

void VertexArray::drawTriangles(size_t first, size_t vertices, size_t instances) const {
    glBindVertexArray(id_);
    glDrawArraysInstanced(GL_TRIANGLES, int(first), int(vertices), int(instances));
}

void VertexArray::drawStrip(size_t vertices, size_t instances) const {
    glBindVertexArray(id_);
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, int(vertices), int(instances));
}

void VertexArray::drawIndexed(size_t first, size_t indices, size_t instances) const {
    glBindVertexArray(id_);
    // `first` counts indices, but OpenGL wants bytes: index 6 starts at byte 24.
    const void* offset = reinterpret_cast<const void*>(first * sizeof(uint32_t));
    glDrawElementsInstanced(GL_TRIANGLES, int(indices), GL_UNSIGNED_INT, offset, int(instances));
}

}  // namespace engine
