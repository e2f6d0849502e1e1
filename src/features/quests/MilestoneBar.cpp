#include "features/quests/MilestoneBar.h"

#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Canvas.h"
#include "features/quests/RewardWindow.h"

namespace Runtime {

using engine::Slider;

class DailyTaskRewardItemControl : public engine::Component {
public:
    Task<> Initialize(const MilestoneBar::Milestone& milestone, std::function<void(engine::vec3)> claim) {
        UIExtensions::SetClickListener(_claimButton,
                                       [this, claim] { claim(_resourceItemControl->object().position()); });
        _requiredText->setText(std::to_string(milestone.required));
        return RewardWindow::ShowReward(_resourceItemControl, milestone.reward);
    }

    void UpdateUI(bool isClaimed, bool canClaim) {
        _filters->setAlpha(isClaimed ? 0.55f : 1);
        _requiredText->setColour(StringExtensions::GetColor(isClaimed || canClaim ? "reached" : "unreached"));
        _claimButton->object().setActive(canClaim);
        _ready->setActive(canClaim);
        _claimed->setActive(isClaimed);
    }

    Ref<Object> _claimed, _ready;
    Ref<Button> _claimButton;
    Ref<engine::CanvasGroup> _filters;
    Ref<Text> _requiredText;
    Ref<ResourceItemControl> _resourceItemControl;

    FIELDS(DailyTaskRewardItemControl, _claimed, _ready, _claimButton, _filters, _requiredText, _resourceItemControl)
};
COMPONENT(DailyTaskRewardItemControl);

// ---- The bar

COMPONENT(MilestoneBar);

void MilestoneBar::describe(engine::Fields<MilestoneBar>& f){
    FIELD_LIST(MilestoneBar, _slider, _coinsText, _cells, _moneyType, _magicOffsetRatio)}

Task<> MilestoneBar::Show(std::vector<Milestone> milestones, Rules rules) {
    BeginLife();
    co_await StopOnClose();
    if (milestones.size() > _cells.size()) throw std::length_error("a milestone bar has too few cells");
    _milestones = milestones;
    _rules = std::move(rules);
    UpdateProgress(true);
    for (size_t i = 0; i < _cells.size(); ++i) {
        _cells[i]->object().setActive(i < milestones.size());
        if (i >= milestones.size()) continue;
        const engine::vec2 place(float(i + 1) / float(milestones.size()), 0.5f);
        _cells[i]->get<engine::Rect>()->setAnchors(place, place);
        const auto claim = [this, milestone = milestones[i]](engine::vec3 from) {
            _rules.claim(milestone, from);
            UpdateProgress();
        };
        co_await _cells[i]->Initialize(milestones[i], claim);
    }
}

void MilestoneBar::UpdateProgress(bool atOnce) {
    if (!IsAlive()) return;
    const int64_t coins = RewardWindow::Wallet().GetResource(_moneyType).toInt64();
    _coinsText->setText(std::to_string(coins));
    for (size_t i = 0; i < _milestones.size(); ++i) {
        const bool isClaimed = _rules.isClaimed(_milestones[i].id);
        _cells[i]->UpdateUI(isClaimed, !isClaimed && coins >= _milestones[i].required);
    }
    const float target = Fill(_milestones, coins, _magicOffsetRatio);
    _progressTween.kill();
    if (atOnce) return _slider->setValue(target);
    _progressTween = engine::tween(_slider, &Slider::value, &Slider::setValue, target, 0.4f)
                         .easing(engine::Easing::InOutSine)
                         .token(Life());
}

float MilestoneBar::Fill(const std::vector<Milestone>& milestones, int64_t coins, float offset) {
    int before = 0;
    for (size_t reached = 0; reached < milestones.size(); ++reached) {
        const int required = milestones[reached].required;
        if (coins < required) {
            const float steps = float(reached) + MilestoneStep(coins, before, required).Fill();
            return std::clamp(offset + steps / float(milestones.size()), 0.f, 1.f);
        }
        before = required;
    }
    return 1;
}

// ---- One step

MilestoneStep::MilestoneStep(int64_t points, int64_t previous, int64_t current)
    : done(std::max<int64_t>(points - previous, 0)), span(current - previous) {}

std::string MilestoneStep::Text() const {
    return span < 1 ? Words(LocalizeKeys::KEY_LEVEL_MAX) : std::to_string(done) + "/" + std::to_string(span);
}

float MilestoneStep::Fill() const { return span < 1 ? 1 : std::min(float(done) / float(span), 1.f); }

COMPONENT(StepBar);

void StepBar::describe(engine::Fields<StepBar>& f) {
    FIELD_LIST(StepBar, _progressSlider, _currentProgressText)
    OPTIONAL_LIST(StepBar, _currentMilestoneText)
}

void StepBar::Show(int reachedId, const MilestoneStep& step, bool atOnce) {
    if (_currentMilestoneText) _currentMilestoneText->setText(std::to_string(reachedId));
    _currentProgressText->setText(step.Text());
    _progressTween.kill();
    if (atOnce) return _progressSlider->setValue(step.Fill());
    _progressTween = engine::tween(_progressSlider, &Slider::value, &Slider::setValue, step.Fill(), 0.5f);
}

}  // namespace Runtime
