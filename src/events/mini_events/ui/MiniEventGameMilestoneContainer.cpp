#include "events/mini_events/ui/MiniEventGameMilestoneContainer.h"

#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Canvas.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

struct MiniEventMilestoneCellData : CellData {
    MiniEventMilestoneCellData(int index, EventId eventId, MiniEventGameMilestoneConfigItem row)
        : CellData(index), eventId(eventId), rewardConfigItem(std::move(row)) {}
    EventId eventId;
    MiniEventGameMilestoneConfigItem rewardConfigItem;
};

struct MiniEventGameMilestoneItemControl : BaseCell<MiniEventMilestoneCellData> {
    Ref<Object> _claimed, _canClaim;
    Ref<Button> _claimButton;
    Ref<engine::CanvasGroup> _filters;
    Ref<Text> _requiredText;
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<MiniEventMilestoneCellData> _data;

    Task<> Fill(Ref<MiniEventMilestoneCellData> data) override {
        _data = data;
        UIExtensions::SetClickListener(_claimButton, [this] {
            const engine::vec3 place = object().position();  // the claim scrolls the strip
            ShowClaimed(MiniEventClaims::ReachedMilestones(_data->eventId), place);
        });
        _requiredText->setText(std::to_string(data->rewardConfigItem.milestoneRequired));
        UpdateUI();
        return RewardWindow::ShowReward(_resourceItemControl, data->rewardConfigItem.reward);
    }

    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!IsAlive()) return;
        const MiniEventSeason& event = MiniEventClaims::Season(_data->eventId);
        const bool isClaimed = event.IsClaimedMilestone(_data->rewardConfigItem.milestoneId);
        const bool canClaim =
            !isClaimed && event.GetCurrentMilestonePoint() >= _data->rewardConfigItem.milestoneRequired;
        _claimButton->object().setActive(canClaim);
        _canClaim->setActive(canClaim);
        _claimed->setActive(isClaimed);
        _filters->setAlpha(isClaimed ? 0.55f : 1);
        _requiredText->setColour(StringExtensions::GetColor(isClaimed || canClaim ? "reached" : "unreached"));
    }

    FIELDS(MiniEventGameMilestoneItemControl, _claimed, _canClaim, _claimButton, _filters, _requiredText,
           _resourceItemControl)
};
COMPONENT(MiniEventGameMilestoneItemControl);

}  // namespace

COMPONENT(MiniEventGameMilestoneContainer);

void MiniEventGameMilestoneContainer::describe(engine::Fields<MiniEventGameMilestoneContainer>& f) {
    FIELD_LIST(MiniEventGameMilestoneContainer, _milestoneProgressSlider, _milestoneRewardScroller,
               _finalMilestoneResourceItemControl, _leftMilestoneCurrencyGameObject, _rightMilestoneCurrencyGameObject,
               _middleMielstoneCurrencyGameObject, _finalMilestoneRequiredText, _currentValueTexts);
}

Task<> MiniEventGameMilestoneContainer::Initialize(EventId eventId) {
    BeginLife();
    _eventId = eventId;
    ListenToProgress();
    UpdateMilestoneRewardProgress(false);
    return LoadItems();
}

void MiniEventGameMilestoneContainer::ListenToProgress() {
    const auto update = [this] { UpdateProgress(); };
    switch (_eventId) {
        case EventId::BoatBreaker:
            return Listen<UpdateBoatBreakerProgressStateMessage>(BoatBreakerScope{}, update);
        case EventId::EasterEgg:
            return Listen<UpdateEasterEggProgressStateMessage>(EasterEggScope{}, update);
        case EventId::SlotMachine:
            return Listen<UpdateSlotMachineProgressStateMessage>(SlotMachineScope{}, update);
        default:
            return Listen<UpdateZombieHuntProgressStateMessage>(ZombieHuntScope{}, update);
    }
}

Task<> MiniEventGameMilestoneContainer::LoadItems() {
    co_await StopOnClose();
    const auto rows = MiniEventClaims::Season(_eventId).GetMilestones();
    if (rows.empty()) co_return;
    std::vector<Ref<CellData>> cells;
    for (const auto& row : rows) cells.push_back(make<MiniEventMilestoneCellData>(int(cells.size()), _eventId, row));
    _finalMilestoneRequiredText->setText(std::to_string(rows.back().milestoneRequired));
    co_await _milestoneRewardScroller->Generate(ControlIds::MINI_EVENT_GAME_MILESTONE_ITEM, cells);
    co_await RewardWindow::ShowReward(_finalMilestoneResourceItemControl, rows.back().reward);
    JumpToReached();
}

float MiniEventGameMilestoneContainer::Fill(std::span<const MiniEventGameMilestoneConfigItem> rows, float points) {
    float cells = 0, before = 0;
    for (const MiniEventGameMilestoneConfigItem& row : rows) {
        const float required = float(row.milestoneRequired);
        if (points < required)
            return std::max(cells + (points - before) / (required - before) - 0.5f, 0.f) / float(rows.size());
        cells++;
        before = required;
    }
    return 1;
}

void MiniEventGameMilestoneContainer::UpdateMilestoneRewardProgress(bool shouldJump) {
    const MiniEventSeason& event = MiniEventClaims::Season(_eventId);
    const BigInt points = event.GetCurrentMilestonePoint();
    _progressTween.kill();
    _progressTween = engine::tween(_milestoneProgressSlider, &engine::Slider::value, &engine::Slider::setValue,
                                   Fill(event.GetMilestones(), points.toFloat()), 0.5f)
                         .easing(engine::Easing::Linear)
                         .token(Life());
    for (const Ref<Text>& text : _currentValueTexts) text->setText(points.toString());
    if (!_milestoneRewardScroller->Generated()) return;
    if (shouldJump) JumpToReached();
    for (const BaseUnlimitedScroller::Cell& cell : _milestoneRewardScroller->CurrentCells())
        cell.go->get<MiniEventGameMilestoneItemControl>()->UpdateUI();
}

void MiniEventGameMilestoneContainer::JumpToReached() {
    const MiniEventSeason& event = MiniEventClaims::Season(_eventId);
    const auto reached = std::ranges::count_if(event.GetMilestones(), [&](const auto& row) {
        return event.GetCurrentMilestonePoint() >= row.milestoneRequired;
    });
    _milestoneRewardScroller->JumpTo(std::max(int(reached) - 1, 0), JumpToMethod::Center, false);
}

// Each frame, for the bar's end also moves while the strip stands still.
void MiniEventGameMilestoneContainer::onLateUpdate() {
    if (!IsAlive() || !_milestoneRewardScroller->Generated()) return;
    const float width = _milestoneRewardScroller->ContentWidth(), view = _milestoneRewardScroller->ViewportWidth();
    const float scrolled = _milestoneRewardScroller->get<engine::ScrollView>()->position().x * (width - view);
    const float end = width * _milestoneProgressSlider->value() - scrolled;
    const bool isLeft = end <= 0, isRight = end >= view;
    _leftMilestoneCurrencyGameObject->setActive(isLeft);
    _rightMilestoneCurrencyGameObject->setActive(isRight);
    _middleMielstoneCurrencyGameObject->setActive(!isLeft && !isRight);
}

}  // namespace Runtime
