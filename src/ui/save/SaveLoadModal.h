#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

struct SaveLoadModalData : IModalData {
    explicit SaveLoadModalData(std::function<void()> updateUIAction = {}) : updateUIAction(std::move(updateUIAction)) {}
    std::function<void()> updateUIAction;  ///< whoever opens it hands its refresh
};

}  // namespace Runtime
