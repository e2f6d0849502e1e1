/*
 * Keeps the enabled renderers in one list and those that change with time in another, so that
 * advanceAll() need not visit the rest.
 */
#include "engine/render/Renderer.h"

namespace engine {
namespace {

std::vector<Renderer*>& list() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

std::vector<Renderer*>& changing() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

}  // namespace

void Renderer::onEnable() {
    if (changesWithTime()) changing().push_back(this);
    index_ = list().size();
    list().push_back(this);
}

void Renderer::onDisable() {
    if (changesWithTime()) std::erase(changing(), this);
    // The last one takes the freed slot and learns its new index, which makes removal quick but
    // does not keep the order.
    Renderer* last = list().back();
    list()[index_] = last;
    last->index_ = index_;
    list().pop_back();
}

const std::vector<Renderer*>& Renderer::running() { return list(); }

void Renderer::advanceAll(float seconds) {
    // Backwards, because an effect's end may switch some off.
    for (size_t i = changing().size(); i-- > 0;)
        if (i < changing().size()) changing()[i]->advance(seconds);
}

}  // namespace engine
