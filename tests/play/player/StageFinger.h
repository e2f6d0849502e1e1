#pragma once
#include <functional>

#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime {

class StallPanel;

/// A finger on what stands on a stage, as quick as that of a person. It scrolls to what is out of sight, and closes a
/// panel that covers it.
class StageFinger {
public:
    static constexpr float BETWEEN_TAPS = 0.4f;

    ~StageFinger() { _life.cancel(); }

    static bool CanTouch(const engine::Component& thing);  ///< without more ado

    bool IsBusy() const { return !_task.isDone(); }
    void Do(engine::Task<> gesture) { _task = std::move(gesture); }
    void Tap(const engine::Ref<engine::Object>& thing) { _task = Touch(thing); }
    /// Opens a stall's panel and keeps its button down as long as that is wanted.
    void Buy(const engine::Ref<StallPanel>& panel, std::function<bool()> isWanted);

private:
    static engine::Task<> Touch(engine::Ref<engine::Object> thing);
    static engine::Task<> Hold(engine::Ref<StallPanel> panel, std::function<bool()> isWanted, engine::Token life);

    engine::Task<> _task;
    engine::CancelSource _life;
};

}  // namespace Runtime
