#pragma once
#include <cstdint>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

struct Picture;

/// Pixels in graphics memory. Row 0 is the lowest (v = 0).
class Texture : public Shared {
public:
    enum class Format : uint8_t {
        Colour,  ///< red, green, blue, opacity: a byte each
        Grey     ///< one byte, read as red
    };
    enum class Edge : uint8_t { Clamp, Repeat };

    Texture(ivec2 size, Format format, const void* pixels = nullptr, Edge edge = Edge::Clamp);
    explicit Texture(const Picture& picture);
    ~Texture() override;

    ivec2 size() const { return size_; }
    uint32_t id() const { return id_; }
    void bind(int unit) const;
    /// Replaces a rectangle; `rowLength` in pixels when the source has longer rows.
    void update(ivec2 low, ivec2 size, const void* pixels, int rowLength = 0);

private:
    uint32_t id_ = 0;
    ivec2 size_;
    Format format_;
};

/// Binds a texture of which only the number is known, as draw lists carry it.
void bindTexture(uint32_t id, int unit);

}  // namespace engine
