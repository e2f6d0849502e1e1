#pragma once
#include "engine/ui/Canvases.h"
#include "engine/ui/Layout.h"

namespace engine {

/// Layout and canvases of the running game, at work in every frame. Stands after a Core.
struct Interface {
    Interface();

    Installed<Layout> layout;
    Installed<Canvases> canvases;
};

}  // namespace engine
