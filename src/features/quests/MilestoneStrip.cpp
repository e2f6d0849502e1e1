/*
 * Shows a scrolling row of milestones beside a slider of points, with the last milestone's reward
 * apart from the row. Show keeps the data, starts the bar and then loads the cells, while
 * UpdateProgress redraws what is already there. Points and claimed states are asked of the rules
 * at each drawing, so they are not stored here. The markers are worked out from the slider's
 * present value and the scroll position, and so follow both the tween and the player's finger.
 */
#include "features/quests/MilestoneStrip.h"

#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/RewardWindow.h"
#include "ui/common/Showing.h"

namespace Runtime {

COMPONENT(MilestoneStrip);

void MilestoneStrip::describe(engine::Fields<MilestoneStrip>& f){
    FIELD_LIST(MilestoneStrip, _milestoneRewardScroller, _milestoneProgressSlider, _finalReward, _leftMarker,
               _middleMarker, _rightMarker, _pointTexts)
        OPTIONAL_LIST(MilestoneStrip, _finalRequiredText, _finalClaimed)}

Task<> MilestoneStrip::Show(std::string cellId, std::vector<Milestone> milestones, Rules rules) {
    BeginLife();
    _milestones = std::move(milestones);
    _rules = std::move(rules);
    // The capture copies the caller's function before the member is overwritten. Reading
    // _rules.claim inside the lambda would make it call itself.
    _rules.claim = [this, claim = _rules.claim](const Milestone& milestone, engine::vec3 place) {
        claim(milestone, place);
        UpdateProgress();
    };
    ShowProgress();
    return LoadCells(std::move(cellId));
}

Task<> MilestoneStrip::LoadCells(std::string cellId) {
    co_await StopOnClose();
    // Everything below may call back() on the milestones, which needs at least one.
    if (_milestones.empty()) co_return;
    std::vector<Ref<CellData>> cells;
    for (const Milestone& milestone : _milestones)
        cells.push_back(make<MilestoneCellData>(int(cells.size()), milestone, _rules));
    if (_finalRequiredText) _finalRequiredText->setText(std::to_string(_milestones.back().required));
    co_await _milestoneRewardScroller->Generate(std::move(cellId), cells);
    _milestoneRewardScroller->JumpTo(LastReached());
    co_await RewardWindow::ShowReward(_finalReward, _milestones.back().reward);
}

void MilestoneStrip::UpdateProgress() {
    if (!IsAlive()) return;
    ShowProgress();
    if (object().active()) _milestoneRewardScroller->JumpTo(LastReached(), JumpToMethod::Center, false);
    for (const auto& cell : CellsInView<MilestoneCell>(*_milestoneRewardScroller)) cell->UpdateUI();
}

void MilestoneStrip::ShowProgress() {
    for (const Ref<Text>& text : _pointTexts) text->setText(PointsText());
    // ShowProgress runs before LoadCells has looked for an empty list, so it checks for itself
    // before back().
    if (_finalClaimed) _finalClaimed->setActive(!_milestones.empty() && _rules.isClaimed(_milestones.back().id));
    // An older tween would go on writing to the same slider.
    _progressTween.kill();
    _progressTween = engine::tween(_milestoneProgressSlider, &engine::Slider::value, &engine::Slider::setValue,
                                   Fill(_milestones, _rules.points()), 0.5f)
                         .easing(engine::Easing::Linear)
                         .token(Life());
}

float MilestoneStrip::Fill(const std::vector<Milestone>& milestones, int64_t points) {
    // Shifts the fill back by half a cell: with 4 milestones by 0.5 / 4 = 0.125.
    return MilestoneBar::Fill(milestones, points, -0.5f / float(milestones.size()));
}

int MilestoneStrip::LastReached() const {
    // The count serves as an index because the milestones rise. With 10, 20 and 30 required, 25
    // points reach two, which gives index 1; 5 points reach none and give 0.
    const auto reached = std::ranges::count_if(
        _milestones, [points = _rules.points()](const Milestone& milestone) { return points >= milestone.required; });
    return std::max(int(reached) - 1, 0);
}

// Each frame, for the bar's end also moves while the strip stands still.
void MilestoneStrip::onLateUpdate() {
    if (!IsAlive() || !_milestoneRewardScroller->Generated()) return;
    const float width = _milestoneRewardScroller->ContentWidth(), view = _milestoneRewardScroller->ViewportWidth();
    const float hidden = std::max(width - view, 0.f);
    // The bar's end as seen in the viewport. With a width of 1000, a view of 400, the slider at
    // 0.5 and the scroll at 0.25 it is 500 - 600 * 0.25 = 350, so the middle marker shows.
    const float end = width * _milestoneProgressSlider->value() -
                      hidden * _milestoneRewardScroller->get<engine::ScrollView>()->horizontalPosition();
    // A full bar scrolled to its end lies exactly on the view's edge, and the half unit keeps
    // rounding from making the marker flicker there. Without hidden content the middle marker
    // stays.
    const bool isLeft = hidden > 0 && end <= 0, isRight = hidden > 0 && end >= view - 0.5f;
    _leftMarker->setActive(isLeft);
    _rightMarker->setActive(isRight);
    _middleMarker->setActive(!isLeft && !isRight);
}

}  // namespace Runtime
