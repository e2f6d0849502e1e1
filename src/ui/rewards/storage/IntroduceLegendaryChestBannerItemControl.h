#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

/// The behaviour of `<legendary-banner/>`: tells what legendary costumes earn, and leads to the boxes that hold them.
class IntroduceLegendaryChestBannerItemControl : public engine::Component {
public:
    void Initialize();  ///< hides it until costumes are unlocked

    static void describe(engine::Fields<IntroduceLegendaryChestBannerItemControl>& f);

private:
    engine::Ref<engine::Text> _profitText;
    engine::Ref<engine::Button> _goToButton;
};

}  // namespace Runtime
