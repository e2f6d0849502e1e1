#pragma once
#include "engine/tween/Tween.h"
#include "pvp/ui/ArenaWindow.h"

namespace engine {
class Slider;
}  // namespace engine

namespace Runtime {

class HorizontalUnlimitedScroller;
class ResourceItemControl;

/// The milestones of the master points on a slider, and a marker that stays in view.
class MasterPointStrip : public BaseWidget {
public:
    void Initialize();  ///< again when the milestones start anew
    static void describe(engine::Fields<MasterPointStrip>& f);

private:
    Task<> LoadItems();
    void UpdateProgress(bool shouldJump);
    void OnClaimMasterRewardMilestone(engine::vec3 from);
    void OnScroll();

    Ref<HorizontalUnlimitedScroller> _masterPointMilestoneRewardScroller;
    Ref<engine::Slider> _masterMilestoneProgressSlider;
    Ref<ResourceItemControl> _finalMasterMilestoneResourceItemControl;
    Ref<Object> _leftMarker, _rightMarker, _middleMarker;
    std::vector<Ref<Text>> _pointTexts;
    engine::Tween _masterPointSliderTween;
};

}  // namespace Runtime
