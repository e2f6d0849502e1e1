#pragma once
#include "app/ui/WindowData.h"

namespace Runtime {

struct QualityGraphicModalData : IModalData {
    explicit QualityGraphicModalData(std::function<void()> updateUIAction)
        : updateUIAction(std::move(updateUIAction)) {}
    std::function<void()> updateUIAction;  ///< once another quality is chosen
};

}  // namespace Runtime
