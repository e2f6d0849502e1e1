#pragma once
#include "app/ui/WindowLife.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// The loot box's corner of the looting window: its level, its charm and a level-up that runs.
class LootingGameBoxLevelUpControl : public BaseWidget {
public:
    void Initialize();

    static void describe(engine::Fields<LootingGameBoxLevelUpControl>& f);

private:
    void UpdateUI();

    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Object> _upgradingObject, _upgradedObject;
    engine::Ref<engine::Text> _currentLevelText, _currentLevelSimpleText, _nextLevelSimpleText, _currentBoxCharmLevel;
    engine::Ref<engine::Slider> _progressSlider;
};

}  // namespace Runtime
