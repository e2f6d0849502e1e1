#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace engine {

class Drawing;

/// Something of the world that is seen. While it runs, cameras that show its object's layer ask it to draw.
class Renderer : public Component {
public:
    /// Adds what it shows; called for each camera, each frame.
    virtual void draw(Drawing& drawing) = 0;
    /// For those that change by themselves, time passes once a frame, drawn or not.
    virtual bool changesWithTime() const { return false; }
    virtual void advance(float) {}

    void onEnable() override;
    void onDisable() override;

    static const std::vector<Renderer*>& running();
    static void advanceAll(float seconds);

private:
    size_t index_ = 0;  // in the list of running ones
};

}  // namespace engine
