/*
 * Declares a widget that its window must start with Initialize. It serves as a target for two
 * kinds of effects, particles and flying icons, and both end in the same bonus animation at the
 * star.
 */
#pragma once
#include "app/ui/WindowLife.h"
#include "engine/tween/TweenAnimation.h"
#include "ui/rewards/FlyIconTarget.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// The name, level and experience of the looting hero. Experience and new levels fly to its star.
class LootingPlayerInfoControl : public BaseWidget, public IBaseFlyIconTriggered {
public:
    void Initialize();

    const engine::Ref<engine::Object>& ParticleTarget() const { return _starContainer; }
    void TriggerWhenLastParticleFinished() { _bonusAnimation->restart(); }
    void TriggerWhenParticleStop() { _bonusAnimation->restart(); }

    // Icons of other types aren't meant for this target.
    bool Receives(FlyIconType type) const override { return type == FlyIconType::LevelUpCharacter; }
    engine::vec3 Position() const override { return _starContainer->position(); }
    // Does nothing, as the star's container is not shown or hidden for an arriving icon.
    void ToggleContainer(bool) override {}
    void Triggered(engine::Ref<FlyIconTriggeredData> data) override;

    static void describe(engine::Fields<LootingPlayerInfoControl>& f);

private:
    void UpdateUI();
    static void OnClickWarning();

    engine::Ref<engine::Text> _nameText, _currentLevelSimpleText;
    std::vector<engine::Ref<engine::Text>> _maxLevelTexts;
    engine::Ref<engine::Slider> _expSlider;
    engine::Ref<engine::Button> _currentExpButton, _normalLimitButton, _clickWarningLevelButton;
    engine::Ref<engine::Object> _starContainer;
    engine::Ref<engine::TweenAnimation> _bonusAnimation;
    // Kept so that the next redraw can end it before starting another.
    engine::Tween _expTween;
};

}  // namespace Runtime
