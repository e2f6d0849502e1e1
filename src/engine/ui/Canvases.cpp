/*
 * Puts the running canvases in drawing order and searches them from the top. inDrawingOrder()
 * refreshes each root and, through gather(), the canvases sorted apart below it, then sorts them
 * all by one key. raycastAll() and seenOnTop() call it first, so they work on up-to-date pictures,
 * and walk the result backwards.
 */
#include "engine/ui/Canvases.h"

#include <array>
#include <tuple>

#include "engine/base/Log.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Screen.h"

namespace engine {
namespace {

int layerIndex(std::string_view name) {
    static constexpr std::array<std::string_view, 4> layers{"Default", "UI", "Tutorials", "Overlay"};
    const auto found = std::find(layers.begin(), layers.end(), name);
    // The position in the list is the rank, so Tutorials gives 2 and is drawn over UI. An unknown
    // name is logged and ranks as UI.
    if (found != layers.end()) return int(found - layers.begin());
    log::warning("no sorting layer is called " + std::string(name));
    return 1;
}

}  // namespace

void Canvases::followCameras() {
    for (size_t i = 0; i < running_.size(); ++i) running_[i]->followCamera();
}

const std::vector<Canvas*>& Canvases::inDrawingOrder() {
    ordered_.clear();
    for (Canvas* canvas : running_) {
        if (canvas->above()) continue;
        // A root inherits nothing; this also clears what it got while it stood below another
        // canvas.
        canvas->startFrom({});
        gather(*canvas, *canvas);
    }
    struct Key {
        std::tuple<int, bool, int, float, size_t> place;
        Canvas* canvas;
    };
    static std::vector<Key> keys;  // kept, so that a frame asks for no memory
    keys.clear();
    for (Canvas* canvas : ordered_) {
        const Ref<Camera> camera = canvas->inWorld() ? canvas->aimedAt() : nullptr;
        const float away = camera ? glm::dot(canvas->object().position(), camera->forward()) : 0;
        // Compared from left to right: layer, world before screen, sorting order, then the farther
        // first, as -12 sorts before -5. The running number settles ties in the order of
        // gathering, which std::sort alone wouldn't keep.
        keys.push_back(
            {{layerIndex(canvas->sortingLayer), !canvas->inWorld(), canvas->sortingOrder, -away, keys.size()}, canvas});
    }
    std::sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.place < b.place; });
    for (size_t i = 0; i < keys.size(); ++i) ordered_[i] = keys[i].canvas;
    return ordered_;
}

void Canvases::gather(Canvas& canvas, Canvas& root) {
    // Must come before the loop: refreshing fills inner_ and hands the inner canvases their start
    // values, which their own refresh then uses.
    canvas.refresh(root);
    ordered_.push_back(&canvas);
    for (const Canvas::Inner& inner : canvas.inner_)
        if (inner.apart && inner.canvas->isRunning()) gather(*inner.canvas, root);
}

std::vector<Ref<Object>> Canvases::raycastAll(vec2 screenPoint) {
    std::vector<Ref<Object>> hits;
    const auto& canvases = inDrawingOrder();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
        (*canvas)->hitsAt((*canvas)->pointOn(screenPoint), hits);
    return hits;
}

std::vector<Canvases::Seen> Canvases::seenOnTop() {
    std::vector<Seen> seen;
    const vec2 size(screen().width(), screen().height());
    const auto& canvases = inDrawingOrder();
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        if ((*canvas)->inWorld()) continue;
        for (auto entry = (*canvas)->entries_.rbegin(); entry != (*canvas)->entries_.rend(); ++entry) {
            const auto [low, high] = (*canvas)->seenPlace(*entry);
            // Within one pixel of all four edges: on a screen 1920 wide, from below 1 to above
            // 1919.
            const bool covers = low.x < 1 && low.y < 1 && high.x > size.x - 1 && high.y > size.y - 1;
            // A graphic that covers the screen and takes touches ends the search, even if it is
            // invisible, and is itself left out.
            if (covers && entry->graphic->hit && entry->receives && entry->from.hit) return seen;
            if (entry->drawn && low.x < high.x && low.y < high.y) seen.push_back({entry->graphic, low, high});
        }
    }
    return seen;
}

}  // namespace engine
