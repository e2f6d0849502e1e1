/*
 * Carries the step that the start window runs, at most once, when its next button is pressed.
 */
#pragma once
#include <functional>

#include "app/ui/WindowData.h"

namespace Runtime {

struct ReceiveStageRewardModeStartModalData : IModalData {
    explicit ReceiveStageRewardModeStartModalData(std::function<void()> nextAction)
        : nextAction(std::move(nextAction)) {}
    std::function<void()> nextAction;
};

}  // namespace Runtime
