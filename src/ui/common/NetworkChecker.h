#pragma once
#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Sets the game's clock by the server's. Windows that need the network ask it first.
class NetworkChecker : public engine::Component {
public:
    /// True once the server's time is known; before that it is fetched. The player is told when that fails, unless he
    /// has left the window that asks.
    engine::Task<bool> CheckConnectionAsync(engine::Token asker = {});
    /// Asks again when the device slept or somebody set its clock.
    void onUpdate() override;

    FIELDS(NetworkChecker)

private:
    engine::Task<> FetchServerTime();

    engine::Task<> _fetch;  // all callers wait for the same one
    bool _fetchedSucceed = false;
    double _deviceAhead = 0;  ///< seconds between the device's clock and the time that has really passed
};

}  // namespace Runtime
