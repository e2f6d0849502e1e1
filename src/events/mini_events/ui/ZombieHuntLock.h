#pragma once

namespace Runtime {

/// A toast that names the stage from which the hunt's first zone is open.
void ExplainZombieHuntLock();

}  // namespace Runtime
