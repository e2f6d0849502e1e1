#pragma once
#include <functional>

#include "core/types/Features.h"
#include "core/types/Tutorials.h"
#include "engine/controls/Button.h"

namespace engine {
class Text;
}

namespace Runtime {

/// A mode's place in the bottom bar. It shows one of three buttons: the way in, the way back to the stalls, or where
/// the mode unlocks.
class HomeModeSlot : public engine::Component {
public:
    GameSceneType scene{};

    void Initialize(const std::function<void(GameSceneType)>& switchScene);
    void UpdateButton();
    void OnWindowEnters();
    void OnWindowLeaves();

    static void describe(engine::Fields<HomeModeSlot>& f);

private:
    bool IsUnlocked() const;
    bool IsCurrentScene() const;

    UnlockFeatureType feature{};
    TutorialKey tutorialKey{};
    engine::Ref<engine::Button> _entryBtn, _closeBtn, _disableBtn;
    engine::Ref<engine::Text> _disableText;
};

}  // namespace Runtime
