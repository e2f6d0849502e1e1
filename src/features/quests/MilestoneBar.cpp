/*
 * Fills a bar from the player's amount of one currency and places reward cells along it. Show
 * wraps the caller's rules so that cells read this bar's currency and a claim refreshes the bar,
 * then fills the cells one by one. UpdateProgress redraws text, cells and slider from the wallet.
 * The arithmetic of a single step lives in MilestoneStep, which StepBar shows on its own as well.
 */
#include "features/quests/MilestoneBar.h"

#include <cmath>

#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "features/quests/RewardWindow.h"

namespace Runtime {

using engine::Slider;

COMPONENT(MilestoneBar);

void MilestoneBar::describe(engine::Fields<MilestoneBar>& f){
    FIELD_LIST(MilestoneBar, _slider, _coinsText, _cells, _moneyType, _magicOffsetRatio)}

Task<> MilestoneBar::Show(std::vector<Milestone> milestones, Rules rules) {
    BeginLife();
    co_await StopOnClose();
    // Checked before anything is stored, as the loop below runs over the cells and would silently
    // drop the surplus milestones.
    if (milestones.size() > _cells.size()) throw std::length_error("a milestone bar has too few cells");
    _milestones = milestones;
    rules.points = [this] { return Coins(); };
    // Keeps a copy of the caller's claim, since the wrapper replaces it in the same rules and
    // would otherwise call itself.
    rules.claim = [this, claim = rules.claim](const Milestone& milestone, engine::vec3 place) {
        claim(milestone, place);
        UpdateProgress();
    };
    UpdateProgress(true);
    for (size_t i = 0; i < _cells.size(); ++i) {
        _cells[i]->object().setActive(i < milestones.size());
        if (i >= milestones.size()) continue;
        // A cell sits at the right end of its share: four milestones stand at 0.25, 0.5, 0.75 and
        // 1.
        const engine::vec2 place(float(i + 1) / float(milestones.size()), 0.5f);
        _cells[i]->get<engine::Rect>()->setAnchors(place, place);
        co_await _cells[i]->GenerateAsync(make<MilestoneCellData>(int(i), milestones[i], rules));
    }
}

int64_t MilestoneBar::Coins() const { return RewardWindow::Wallet().GetResource(_moneyType).toInt64(); }

void MilestoneBar::UpdateProgress(bool atOnce) {
    // A claim may return after the bar has closed.
    if (!IsAlive()) return;
    _coinsText->setText(std::to_string(Coins()));
    for (const Ref<MilestoneCell>& cell : _cells) cell->UpdateUI();
    const float target = Fill(_milestones, Coins(), _magicOffsetRatio);
    // Also needed before a direct set, or a running tween would overwrite the new value.
    _progressTween.kill();
    if (atOnce) return _slider->setValue(target);
    _progressTween = engine::tween(_slider, &Slider::value, &Slider::setValue, target, 0.4f)
                         .easing(engine::Easing::InOutSine)
                         .token(Life());
}

// Needs milestones in rising order of what they require. With four of them, the first two at 10
// and 30, 20 coins and an offset of -0.025, the second share runs from 0.225 to 0.475; half of it
// is done, which gives 0.35.
float MilestoneBar::Fill(const std::vector<Milestone>& milestones, int64_t coins, float offset) {
    int before = 0;
    for (size_t reached = 0; reached < milestones.size(); ++reached) {
        const int required = milestones[reached].required;
        if (coins < required) {
            const float share = 1 / float(milestones.size()), end = offset + float(reached + 1) * share;
            const float start = std::max(end - share, 0.f);  // else a bar moved left would hide the first coins
            return std::clamp(std::lerp(start, end, MilestoneStep(coins, before, required).Fill()), 0.f, 1.f);
        }
        before = required;
    }
    // All reached, or no milestones at all: the bar is full whatever the offset.
    return 1;
}

// ---- One step

MilestoneStep::MilestoneStep(int64_t points, int64_t previous, int64_t current)
    : done(std::max<int64_t>(points - previous, 0)), span(current - previous) {}

// 150 points between milestones at 100 and 400 read "50/300". A span below 1 means there is no
// next step, which also keeps Fill from dividing by zero.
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
