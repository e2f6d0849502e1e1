#pragma once
#include "engine/draw/DrawList.h"
#include "engine/render/Renderer.h"
#include "engine/sprites/Sprite.h"

namespace engine {

/// A sprite that stands in the world and always faces the camera: food on a tray, the sign over a stall.
class Billboard : public Renderer {
public:
    float size = 0.6f;  ///< world units
    const Ref<Sprite>& sprite() const { return sprite_; }
    void setSprite(Ref<Sprite> sprite);

    static void describe(Fields<Billboard>& f) {
        f.field<&Billboard::size>("size");
        f.field<&Billboard::sprite_>("sprite");
    }

    void draw(Drawing& drawing) override;

private:
    Ref<Sprite> sprite_;
    DrawList list_;
    uint64_t version_ = 0;  // of the list; 0: not painted yet
};

}  // namespace engine
