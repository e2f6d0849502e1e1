#include "engine/frame/FrameLoop.h"
#include "engine/render/Model.h"
#include "engine/ui/Rect.h"

namespace Runtime {
namespace {

using engine::Rect;
using engine::Ref;
using engine::vec2;

/// Moves the texture of the model beside it, in lengths of the texture a second.
class UVscroll : public engine::Component {
public:
    void onStart() override { rend = get<engine::Model>(); }
    void onUpdate() override {
        const vec2 offset = vec2(scrollSpeedX, scrollSpeedY) * float(engine::frameTime().time);
        if (rend) rend->ownMaterial(materialId).setTextureOffset(offset);
    }
    FIELDS(UVscroll, materialId, scrollSpeedX, scrollSpeedY)

private:
    uint8_t materialId = 0;
    float scrollSpeedX = 0.5f, scrollSpeedY = 0.5f;
    Ref<engine::Model> rend;
};
COMPONENT(UVscroll);

/// An endless background: tiles move to the left or down, and one that has left goes behind the others.
class UISpriteScroller : public engine::Component {
public:
    void onStart() override {
        if (backgrounds.size() >= 2) width = backgrounds[0]->size()[isVertical];
    }
    void onUpdate() override {
        const int axis = isVertical;
        for (const Ref<Rect>& tile : backgrounds)
            Place(*tile, tile->anchoredPos[axis] - scrollSpeed * engine::frameTime().delta);
        // Only when all have moved, or the tiles would part by the way of one frame.
        const auto along = [axis](const Ref<Rect>& tile) { return tile->anchoredPos[axis]; };
        for (const Ref<Rect>& tile : backgrounds)
            if (along(tile) <= -width) Place(*tile, along(std::ranges::max(backgrounds, {}, along)) + width);
    }
    FIELDS(UISpriteScroller, backgrounds, scrollSpeed, isVertical)

private:
    void Place(Rect& tile, float at) const {
        vec2 place = tile.anchoredPos;
        place[isVertical] = at;
        tile.setAnchoredPos(place);
    }

    std::vector<Ref<Rect>> backgrounds;
    float scrollSpeed = 100;  ///< pixels a second
    bool isVertical = false;
    float width = 0;  // of a tile, along the way
};
COMPONENT(UISpriteScroller);

}  // namespace
}  // namespace Runtime
