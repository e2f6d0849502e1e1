#pragma once
#include "core/types/Resources.h"
#include "engine/scene/Object.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Runtime {

struct LootingBoxCharmLevelRarityConfigItem;
struct LootingBoxLevelRarityConfigItem;

/// How likely one kind of find is, now and at a higher level: `<box-rate/>`.
class LootingBoxLevelRarityRateInfo : public engine::Component {
public:
    void ShowKind(const LootingBoxLevelRarityConfigItem& gear);
    void ShowKind(const LootingBoxCharmLevelRarityConfigItem& skin);
    /// `levelUnlock`: the later level that first brings it, or 0.
    void UpdateInfo(float current, float next, bool isMaxLevel, int levelUnlock);

    static void describe(engine::Fields<LootingBoxLevelRarityRateInfo>& f);

private:
    void ShowKind(RarityType rarity, const std::string& name, int stars);

    engine::Ref<engine::Image> _currentRatityPanelImage, _nextRarityPanelImage;
    engine::Ref<engine::Text> _nameText, _currentRarityRateValueText, _nextRarityRateValueText, _levelUnlockText;
    std::vector<engine::Ref<engine::Object>> _stars;
    engine::Ref<engine::Object> _lockGameObject;
};

}  // namespace Runtime
