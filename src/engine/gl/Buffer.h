#pragma once
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <span>

namespace engine {

/// Vertices, instances or indices in graphics memory.
class Buffer {
public:
    enum class Use : uint8_t { Vertices, Indices };

    explicit Buffer(Use use = Use::Vertices);
    ~Buffer();
    Buffer(const Buffer&) = delete;
    Buffer& operator=(const Buffer&) = delete;

    /// Replaces the whole content. What changes each frame (`often`) never waits for the frame before.
    void fill(const void* data, size_t bytes, bool often = false);
    template <class T>
    void fill(std::span<const T> items, bool often = false) {
        fill(items.data(), items.size_bytes(), often);
    }
    void bind() const;

private:
    uint32_t id_ = 0;
    uint32_t target_ = 0;
    size_t room_ = 0;
};

/// One input of a vertex program, found at `offset` bytes in each item of a buffer.
struct Attribute {
    enum class Type : uint8_t {
        Float,
        Fraction8,  ///< bytes read as 0 to 1
        Signed8,    ///< bytes read as -1 to 1
        Integer8,   ///< whole numbers, for `uint` inputs
        Integer16,
        Integer32
    };

    uint32_t location;
    int count;
    size_t offset;
    Type type = Type::Float;
};

/// Remembers which buffers feed a vertex program, and draws from them.
class VertexArray {
public:
    VertexArray();
    ~VertexArray();
    VertexArray(const VertexArray&) = delete;
    VertexArray& operator=(const VertexArray&) = delete;

    /// `perInstance` items advance once an instance instead of once a vertex.
    void add(const Buffer& buffer, size_t stride, std::initializer_list<Attribute> attributes,
             bool perInstance = false);
    void setIndices(const Buffer& indices);  ///< 32-bit indices

    void drawTriangles(size_t first, size_t vertices, size_t instances = 1) const;
    void drawStrip(size_t vertices, size_t instances = 1) const;
    void drawIndexed(size_t first, size_t indices, size_t instances = 1) const;

private:
    uint32_t id_ = 0;
};

}  // namespace engine
