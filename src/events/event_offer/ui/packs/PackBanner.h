#pragma once
#include "app/ui/WindowLife.h"

namespace engine {
class Button;
class ControlContainer;
class Text;
}  // namespace engine

namespace Runtime {

class CharacterPreview;
class LevelStepView;
struct EventOfferPack;

/// Shows the best pack on offer that holds cards of a manager, or hides.
class EventOffersPackBannerItemControl : public BaseWidget {
public:
    engine::Task<> Initialize(int managerId);
    static void describe(engine::Fields<EventOffersPackBannerItemControl>& f);

private:
    engine::Task<> ShowPack(int managerId, const EventOfferPack& pack);

    engine::Ref<engine::ControlContainer> _rewardContainer;
    engine::Ref<CharacterPreview> _characterHolder;
    engine::Ref<LevelStepView> _packStep;
    engine::Ref<engine::Object> _profitObject;
    engine::Ref<engine::Text> _profitText;
    engine::Ref<engine::Button> _getButton;
};

}  // namespace Runtime
