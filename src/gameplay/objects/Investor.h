#pragma once
#include <vector>

#include "app/world/IClickable.h"
#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Animator;
class Image;
class Particles;
class Text;
}  // namespace engine

namespace Runtime {

class AnimationHolder;

/// The rich visitor of a stage. He shows his offer and reports a tap; the home screen decides when he comes and what
/// he brings.
class Investor : public engine::Component, public IClickable {
public:
    void SpawnInvestor(const engine::BigInt& coinGain, int gemGain);
    void UpdateCoin(const engine::BigInt& coinGain);
    void DespawnInvestor(bool spawnEffect);

    bool IgnoreWhenClickThroughUI() const override { return true; }
    bool ShouldGetParent() const override { return false; }
    void Click() override;
    void UnClick(bool) override {}

    void onCreate() override { _visual->setActive(false); }
    static void describe(engine::Fields<Investor>& f);

private:
    void StartPlayAnimation();
    engine::Task<> LoadUiAsync();

    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Object> _visual, _clickGo, _gemContainer;
    engine::Ref<engine::Image> _currencyImage;
    engine::Ref<engine::Text> _coinText, _gemText;
    std::vector<engine::Ref<engine::Particles>> _particles;
    engine::Ref<AnimationHolder> _animationHolder;
    bool _isClaim = false;  ///< he was tapped on this visit
};

}  // namespace Runtime
