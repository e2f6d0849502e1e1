#pragma once
#include "engine/base/Ref.h"
#include "engine/task/Task.h"

namespace engine {
class Object;
}

namespace Runtime {

class MiniEventModal;

/// While it lives, the event's window stays as it is: its close button, tabs, rank button, counters and the back key
/// rest. The page still takes taps, unless it names a blocker of its own. Closing the window ends it too.
///
///     const MiniEventLock lock(object(), _blocker);   // in a routine, or as an optional member
class MiniEventLock {
public:
    explicit MiniEventLock(engine::Object& inWindow, engine::Ref<engine::Object> blocker = nullptr);
    ~MiniEventLock();
    MiniEventLock(const MiniEventLock&) = delete;
    MiniEventLock& operator=(const MiniEventLock&) = delete;

private:
    engine::Ref<MiniEventModal> _window;
    engine::Ref<engine::Object> _blocker;
    engine::Token _opening;
};

}  // namespace Runtime
