#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Runtime {

/// The health bar over a fighter's head.
class CharacterHUD : public engine::Component {
public:
    void SetHealthBarVisibility(bool isVisible);
    /// A loss shows for a moment behind the bar.
    void UpdateProgress(float currentHealthPercent, bool isDecrease);
    void PlayUpdateDamageAnimationSimple();  ///< flashes
    void PlayUpdateHealAnimation();
    void PlayEffectScroll();  ///< fills from empty to full

    static void describe(engine::Fields<CharacterHUD>& f);

private:
    engine::Ref<engine::Object> _container, _healthBarFlashLight;
    engine::Ref<engine::Image> _bar, _trail;
    engine::Tween _trailing;
};

/// What a hit took, rising from who was hit.
class CharacterTextDamage : public engine::Component {
public:
    void InitData(const std::string& damage);
    void FinishedEffect();

    static void describe(engine::Fields<CharacterTextDamage>& f);
    CALLS(CharacterTextDamage, FinishedEffect)

private:
    engine::Ref<engine::Text> _text;
};

}  // namespace Runtime
