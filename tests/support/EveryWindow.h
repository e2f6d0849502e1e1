#pragma once
#include <string>
#include <vector>

#include "app/ui/WindowData.h"
#include "engine/task/Task.h"

namespace Runtime {

/// A window with what the game hands it when it opens.
struct OpenableWindow {
    std::string id;
    engine::Ref<IModalData> data;
};

/// Every window that a late player can open from home, by itself.
std::vector<OpenableWindow> EveryWindow();
/// Those that open on the event's map, while the player stands there.
std::vector<OpenableWindow> EveryWindowOfEventMap();
/// Looks at it for so many seconds, then closes it and what followed it. False when it didn't open.
engine::Task<bool> Visit(OpenableWindow window, float seconds);

}  // namespace Runtime
