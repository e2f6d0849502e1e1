#pragma once
#include "engine/debug/DebugGroup.h"

namespace Runtime {

/// The only way into a world event.
class WorldEventCheats : public engine::DebugGroup {
public:
    /// Lets the sample event run for so long from now, and opens its gate.
    static engine::Task<> StartWorldEvent(int minutes);
    void describePage(engine::DebugPage& page) override;
    FIELDS(WorldEventCheats)

private:
    int _minutes = 60;
};

/// The only switch of the reward run.
class StageCheats : public engine::DebugGroup {
public:
    void describePage(engine::DebugPage& page) override;
    FIELDS(StageCheats)

private:
    int _changeStageModeType = 1;
};

}  // namespace Runtime
