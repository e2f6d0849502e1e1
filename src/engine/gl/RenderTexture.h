#pragma once
#include <string>

#include "engine/gl/Target.h"
#include "engine/reflect/MathTypes.h"

namespace engine {

/// A picture that a camera draws and that a window shows, shared by name: `target="hero-preview"` on the camera,
/// `texture="hero-preview"` on the image. Without a window (in tests) it is only a name.
class RenderTexture : public Shared {
public:
    static Ref<RenderTexture> named(std::string_view name);
    ~RenderTexture() override;

    const std::string& name() const { return name_; }
    ivec2 size() const { return size_; }
    void setSize(ivec2 size);  ///< drops what was drawn

    const DrawTarget* target();  ///< none without a window
    uint32_t textureId();        ///< for draw lists; 0 without a window
    void clear();                ///< to transparent black

private:
    explicit RenderTexture(std::string name) : name_(std::move(name)) {}

    std::string name_;
    ivec2 size_{512, 512};
    Ref<DrawTarget> target_;
};

std::string toText(const Ref<RenderTexture>& texture);
bool fromText(std::string_view name, Ref<RenderTexture>& texture);

template <>
struct TypeOf<Ref<RenderTexture>> : CustomType<Ref<RenderTexture>> {};

}  // namespace engine
