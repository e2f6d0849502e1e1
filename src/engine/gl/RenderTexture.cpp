/*
 * Hands out render textures by name, so that everyone who asks for a name while its texture lives
 * gets the same one. The graphics memory comes late: `setSize` only drops the old target, and the
 * next `target()` makes one in the new size if a window is open.
 */
#include "engine/gl/RenderTexture.h"

#include <map>

#include "engine/gl/Window.h"

namespace engine {
namespace {

// Only knows them; whoever shows or fills one keeps it alive.
std::map<std::string, RenderTexture*, std::less<>>& living() {
    static std::map<std::string, RenderTexture*, std::less<>> textures;
    return textures;
}

}  // namespace

Ref<RenderTexture> RenderTexture::named(std::string_view name) {
    const auto found = living().find(name);
    if (found != living().end()) return found->second;
    // The map holds a bare pointer, so this reference is what keeps the new texture alive until
    // the caller has it.
    const Ref<RenderTexture> texture(new RenderTexture(std::string(name)));
    living().emplace(texture->name_, texture.raw());
    return texture;
}

RenderTexture::~RenderTexture() { living().erase(name_); }

void RenderTexture::setSize(ivec2 size) {
    if (size == size_) return;
    size_ = size;
    target_ = nullptr;
}

const DrawTarget* RenderTexture::target() {
    if (!target_ && Window::isOpen()) {
        target_ = make<DrawTarget>(size_);
        // New storage has undefined content, which would show if nothing were drawn before the
        // first use.
        target_->clear();
    }
    return target_.get();
}

uint32_t RenderTexture::textureId() { return target() ? target()->texture()->id() : 0; }

void RenderTexture::clear() {
    if (target_) target_->clear();
}

std::string toText(const Ref<RenderTexture>& texture) { return texture ? texture->name() : "none"; }

bool fromText(std::string_view name, Ref<RenderTexture>& texture) {
    texture = name == "none" || name.empty() ? nullptr : RenderTexture::named(name);
    return true;
}

}  // namespace engine
