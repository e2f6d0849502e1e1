#pragma once
#include <vector>

#include "engine/base/Ref.h"

namespace Runtime {

class CharacterGoOnPath;

/// One life of a runner. Runners come from a pool: who waits for one, or has thrown at it, may find it gone, or already
/// running again for somebody else.
class RunnerTarget {
public:
    explicit RunnerTarget(engine::Ref<CharacterGoOnPath> runner);

    bool IsAlive() const;
    bool IsStarting() const;  ///< lives, but doesn't run yet
    void Kill() const;        ///< nothing when this life is over
    CharacterGoOnPath* operator->() const { return _runner.operator->(); }

private:
    engine::Ref<CharacterGoOnPath> _runner;
    int _life;
};

using RunnerTargets = std::vector<RunnerTarget>;

}  // namespace Runtime
