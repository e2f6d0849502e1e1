#pragma once
#include "app/ui/WindowLife.h"
#include "engine/tween/Tween.h"

namespace engine {
class Button;
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

class BaseUnlimitedScroller;
class ResourceItemControl;

/// Above the wheel: the milestones that its coins reach, and when all are claimed, the exchange of what is left.
class LuckyWheelMilestonePanel : public BaseWidget {
public:
    engine::Task<> Initialize();
    void UpdateUI();        ///< all of it, as after a reset
    void UpdateProgress();  ///< the bar follows the coins, and the list the bar

    void onUpdate() override;

    static void describe(engine::Fields<LuckyWheelMilestonePanel>& f);

private:
    engine::Task<> LoadItems();
    void UpdateRewardsMilestonState();
    void UpdateMilestoneRewardProgress();
    void JumpToLastReached();
    void OnClaimRewardMilestone(engine::vec3 place);
    void UpdateConvertProgress();

    engine::Ref<engine::Object> _milestonePanel, _leftMarker, _middleMarker, _rightMarker;
    engine::Ref<BaseUnlimitedScroller> _milestoneRewardScroller;
    engine::Ref<engine::Slider> _milestoneProgressSlider;
    engine::Ref<ResourceItemControl> _finalMilestoneResourceItemControl;

    engine::Ref<engine::Object> _convertPanel;
    engine::Ref<engine::Slider> _convertProgressSlider;
    engine::Ref<engine::Text> _progressConvertText;
    engine::Ref<ResourceItemControl> _convertResourceItemControl;
    engine::Ref<engine::Button> _claimConvertRewardButton;

    engine::Tween _luckyWheelTween, _luckyWheelConvertTween;
};

}  // namespace Runtime
