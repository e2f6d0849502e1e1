#pragma once

namespace Runtime {

/// What a check of a feature that starts once has found.
struct TriggerAnswer {
    bool IsTriggered = false;
    bool IsJustTriggered = false;  ///< by this very call
    bool IsIntroducing = false;    ///< shown locked, since its stage comes soon
};

}  // namespace Runtime
