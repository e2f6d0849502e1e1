#pragma once
#include <functional>

#include "app/ui/WindowData.h"
#include "core/types/Events.h"

namespace Runtime {

/// What each page of a rush's window is handed.
struct RushEventItemSheetData : ISheetData {
    RushEventItemSheetData(RushEventType type, std::function<void()> showRewards)
        : rushEventType(type), showRewards(std::move(showRewards)) {}
    RushEventType rushEventType;
    std::function<void()> showRewards;  ///< changes to the page of the places' rewards
};

}  // namespace Runtime
