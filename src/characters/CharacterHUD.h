#pragma once
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

namespace engine {
class Image;
}

namespace Runtime {

/// The health bar over a fighter's head.
class CharacterHUD : public engine::Component {
public:
    void SetHealthBarVisibility(bool isVisible);
    /// A loss shows for a moment behind the bar.
    void UpdateProgress(float currentHealthPercent, bool isDecrease);
    void PlayUpdateHealAnimation();

    static void describe(engine::Fields<CharacterHUD>& f);

private:
    engine::Ref<engine::Object> _container;
    engine::Ref<engine::Image> _bar, _trail;
    engine::Tween _trailing;
};

}  // namespace Runtime
