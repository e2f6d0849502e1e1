#pragma once
#include "app/ui/WindowLife.h"
#include "engine/tween/Tween.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class MilestoneStrip;
class ResourceItemControl;

/// Above the wheel: the milestones that its coins reach, and when all are claimed, the exchange of what is left.
class LuckyWheelMilestonePanel : public BaseWidget {
public:
    engine::Task<> Initialize();
    void UpdateUI();        ///< all of it, as after a reset
    void UpdateProgress();  ///< the bar follows the coins, and the list the bar

    static void describe(engine::Fields<LuckyWheelMilestonePanel>& f);

private:
    bool ChoosePanel();  ///< true while there are milestones to claim
    void UpdateConvertProgress();

    engine::Ref<MilestoneStrip> _milestonePanel;
    engine::Ref<engine::Object> _convertPanel;
    engine::Ref<engine::Slider> _convertProgressSlider;
    engine::Ref<engine::Text> _progressConvertText;
    engine::Ref<ResourceItemControl> _convertResourceItemControl;
    engine::Ref<engine::Button> _claimConvertRewardButton;

    engine::Tween _luckyWheelConvertTween;
};

}  // namespace Runtime
