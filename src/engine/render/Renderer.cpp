#include "engine/render/Renderer.h"

namespace engine {
namespace {

std::vector<Renderer*>& list() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

}  // namespace

void Renderer::onEnable() {
    index_ = list().size();
    list().push_back(this);
}

void Renderer::onDisable() {
    Renderer* last = list().back();
    list()[index_] = last;
    last->index_ = index_;
    list().pop_back();
}

const std::vector<Renderer*>& Renderer::running() { return list(); }

}  // namespace engine
