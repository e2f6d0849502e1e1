#pragma once
#include "engine/tween/Tween.h"
#include "features/quests/MilestoneCell.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace Runtime {

/// Rewards along a bar that a currency fills. Its coins fly to the picture at its left end.
class MilestoneBar : public BaseWidget {
public:
    using Milestone = MilestoneCellData::Milestone;
    using Rules = MilestoneCellData::Rules;

    engine::Task<> Show(std::vector<Milestone> milestones, Rules rules);
    /// After the coins have changed. A claim of its own needs none.
    void UpdateProgress(bool atOnce = false);

    /// Each milestone has an equal share of the bar, whatever it asks for; `offset` moves the whole.
    static float Fill(const std::vector<Milestone>& milestones, int64_t coins, float offset);

    static void describe(engine::Fields<MilestoneBar>& f);

private:
    int64_t Coins() const;

    engine::Ref<engine::Slider> _slider;
    engine::Ref<engine::Text> _coinsText;
    std::vector<engine::Ref<MilestoneCell>> _cells;
    MoneyType _moneyType{};
    float _magicOffsetRatio = -0.025f;
    std::vector<Milestone> _milestones;
    engine::Tween _progressTween;
};

/// The way from the milestone that was reached last to the next one.
struct MilestoneStep {
    /// From what both ask for. They ask for the same once all are reached.
    MilestoneStep(int64_t points, int64_t previous, int64_t current);

    std::string Text() const;  ///< "50/300", or the word for the end
    float Fill() const;

    int64_t done, span;
};

/// Shows such a step, and the number of the milestone before it.
class StepBar : public engine::Component {
public:
    void Show(int reachedId, const MilestoneStep& step, bool atOnce = false);

    static void describe(engine::Fields<StepBar>& f);

private:
    engine::Ref<engine::Slider> _progressSlider;
    engine::Ref<engine::Text> _currentProgressText, _currentMilestoneText;
    engine::Tween _progressTween;
};

}  // namespace Runtime
