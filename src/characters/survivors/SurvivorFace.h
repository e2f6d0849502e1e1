#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Button;
}

namespace Runtime {

class ItemFace;

/// The behaviour of `<survivor-face/>`: a survivor in the frame of their rarity, grey while not owned. A tap opens
/// their window.
class SurvivorFace : public engine::Component {
public:
    void Show(int characterId, const std::string& iconAddress, bool marksLevelUp);
    const engine::Ref<engine::Button>& ClickButton() const { return _clickButton; }

    static void describe(engine::Fields<SurvivorFace>& f);

private:
    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Object> _canLevelUpMark;
    engine::Ref<engine::Button> _clickButton;
};

}  // namespace Runtime
