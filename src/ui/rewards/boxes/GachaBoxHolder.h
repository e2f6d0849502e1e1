#pragma once
#include <functional>
#include <string>

#include "core/resources/ResourceId.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

namespace Runtime {

/// On the model of a box: it drops in and opens its lid, and its clips tell how far they are.
class GachaBoxHolder : public engine::Component {
public:
    struct Callbacks {
        std::function<void()> appeared, revealed, mayGoOn;
    };

    static std::string AddressOf(ResourceId box);  ///< empty for what is no box

    void Initialize(Callbacks callbacks);  ///< lets it appear
    /// With `forNothing` it opens without telling.
    void PresentOpen(RarityType rarity, bool forNothing);
    void Silence() { _callbacks = {}; }

    static void describe(engine::Fields<GachaBoxHolder>& f);

    // The events of its clips.
    void Land();
    void Burst();
    void FinishAction() { Tell(_callbacks.appeared); }
    void FinishPresentOpen() { Tell(_callbacks.revealed); }
    void EnableCanNext() { Tell(_callbacks.mayGoOn); }
    CALLS(GachaBoxHolder, Land, Burst, FinishAction, FinishPresentOpen, EnableCanNext)

private:
    void Tell(std::function<void()> callback) const;

    engine::Ref<engine::Animator> _animator;
    std::vector<engine::Ref<engine::Particles>> _rarityParticles;
    engine::Ref<engine::Particles> _dust;
    Callbacks _callbacks;
    bool _presentOpenForNothing = false;
};

}  // namespace Runtime
