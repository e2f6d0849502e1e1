#pragma once
#include "engine/tween/Tween.h"
#include "features/quests/MilestoneCell.h"

namespace engine {
class Slider;
}

namespace Runtime {

class BaseUnlimitedScroller;

/// A list of milestones that scrolls along a bar of points, with the last reward beside it. The points stand on the
/// bar's end, or at the edge beyond which that lies. One tap takes all that are reached.
class MilestoneStrip : public BaseWidget {
public:
    using Milestone = MilestoneCellData::Milestone;
    using Rules = MilestoneCellData::Rules;

    /// Again when the milestones begin anew. `cellId` names a template with a `MilestoneCell`.
    engine::Task<> Show(std::string cellId, std::vector<Milestone> milestones, Rules rules);
    /// After the points have changed. A claim of its own needs none.
    void UpdateProgress();

    /// The bar ends in the middle of the cell that was reached last, and is full with the last.
    static float Fill(const std::vector<Milestone>& milestones, int64_t points);

    void onLateUpdate() override;
    static void describe(engine::Fields<MilestoneStrip>& f);

protected:
    virtual std::string PointsText() const { return std::to_string(_rules.points()); }

private:
    engine::Task<> LoadCells(std::string cellId);
    void ShowProgress();
    int LastReached() const;  ///< the first one while none is

    engine::Ref<BaseUnlimitedScroller> _milestoneRewardScroller;
    engine::Ref<engine::Slider> _milestoneProgressSlider;
    engine::Ref<ResourceItemControl> _finalReward;
    engine::Ref<engine::Text> _finalRequiredText;
    engine::Ref<engine::Object> _finalClaimed;
    engine::Ref<engine::Object> _leftMarker, _middleMarker, _rightMarker;
    std::vector<engine::Ref<engine::Text>> _pointTexts;
    std::vector<Milestone> _milestones;
    Rules _rules;
    engine::Tween _progressTween;
};

}  // namespace Runtime
