#pragma once
#include "engine/scene/Object.h"

namespace Runtime {

/// A road without an end: three tiles side by side, of which the one that has gone by comes again.
class LootingBackground : public engine::Component {
public:
    float BackgroundWidth = 8;  ///< of one tile; two cover what is seen at once
    std::vector<engine::Ref<engine::Object>> BackgroundTransforms;

    void SetUp();
    void Scroll(float distance, float screenWidth);  ///< to the left

    FIELDS(LootingBackground, BackgroundWidth, BackgroundTransforms)
};

}  // namespace Runtime
