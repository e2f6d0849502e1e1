#pragma once
#include <functional>

#include "engine/base/Ref.h"
#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace engine {
class Object;
class ScrollView;
}  // namespace engine

namespace Runtime {

/// Scrolls up or down to something in a view, in half a second.
engine::Task<> ScrollToCard(engine::Ref<engine::ScrollView> view, engine::Ref<engine::Object> card,
                            engine::Token token);

/// The same, and then makes it jump so that the eye finds it. `onArrived` runs in between.
engine::Task<> ScrollToCardAndPunch(engine::Ref<engine::ScrollView> view, engine::Ref<engine::Object> card,
                                    engine::Token token, std::function<void()> onArrived = {});

}  // namespace Runtime
