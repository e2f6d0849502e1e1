#pragma once
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/task/Scheduler.h"

namespace engine {

/// The part of the engine that everything needs and that draws nothing: frames, screen size, scene and tasks. Tests of
/// a single module start with this one.
struct Core {
    Core();

    Installed<FrameLoop> frames;
    Installed<Screen> screen;
    Installed<Scene> scene;
    Installed<Scheduler> scheduler;  // goes first: it drops what still waits

    void step(float seconds = 1 / 60.f) { frames->step(seconds); }
    void run(float seconds, float frame = 1 / 60.f);
};

}  // namespace engine
