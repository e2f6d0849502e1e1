#include "gameplay/objects/LootingBackground.h"

namespace Runtime {

COMPONENT(LootingBackground);

void LootingBackground::SetUp() {
    for (size_t i = 0; i < BackgroundTransforms.size(); ++i)
        BackgroundTransforms[i]->setLocalPosition({(float(i) - 1) * BackgroundWidth, 0, 0});
}

void LootingBackground::Scroll(float distance, float screenWidth) {
    // Each tile is placed from the first, so that rounding opens no seam in hours of walking.
    const float lap = BackgroundWidth * float(BackgroundTransforms.size());
    const float gone = -(screenWidth + BackgroundWidth) / 2;
    float x = BackgroundTransforms.at(0)->localPosition().x - distance;
    for (const engine::Ref<engine::Object>& tile : BackgroundTransforms) {
        tile->setLocalPosition({x - lap * std::floor((x - gone) / lap), 0, 0});
        x += BackgroundWidth;
    }
}

}  // namespace Runtime
