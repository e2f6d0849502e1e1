/*
 * Draws rewards for tickets and shows them as a light running round a ring of cells, with
 * milestones for the number of spins and a window that lists the rates. A press goes through
 * DrawSpin, which claims everything first, then Present, which runs the light to each drawn cell
 * in turn, and ends in UpdateUI. The order of the config's rewards matters: row 0 is the final
 * reward, row i fills cell i, and a drawn itemId counts the cells from 1. While a draw is
 * presented, _blocker keeps further presses out and the draw buttons disabled.
 */
#include "core/audio/AudioManager.h"
#include "core/types/TypeExtensions.h"
#include "engine/frame/FrameLoop.h"
#include "events/mini_events/ui/MiniEventLock.h"
#include "events/mini_events/ui/MiniEventWindow.h"
#include "ui/common/Showing.h"
#include "ui/common/money/KeptSecret.h"
#include "ui/common/money/MoneyDisplayControl.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

using WheelReward = MiniEventLuckyWheelRewardConfigItem;
using WheelMilestone = MiniEventLuckyWheelMilestoneConfigItem;

/// A cell of the ring.
struct MiniEventLuckyWheelRewardItemControl : engine::Component {
    Ref<ResourceItemControl> _rewardItemControl;
    Ref<Object> _visual, _selected, _light;  // each plays when it is shown

    Task<> Initialize(const WheelReward& row) {
        RefreshUI();
        const auto data = make<ResourceItemControl::Data>(row.reward);
        // The frame takes its rarity from the wheel's row, not from the reward itself.
        data->controlRarityType = row.itemRarity;
        return MemoryExtensions::InitializeControl(_rewardItemControl, data);
    }
    // Back to rest: both effects off, while _visual stays as it is.
    void RefreshUI() {
        _selected->setActive(false);
        _light->setActive(false);
    }
    void PresentLightUP() { ShowAgain(*_light); }
    void PresentSelected() {
        // The running light goes off first, so that the chosen cell shows only its selection.
        _light->setActive(false);
        ShowAgain(*_visual);
        ShowAgain(*_selected);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
    }

    FIELDS(MiniEventLuckyWheelRewardItemControl, _rewardItemControl, _visual, _selected, _light)
};
COMPONENT(MiniEventLuckyWheelRewardItemControl);

// A reward for a total number of spins. Initialize sets the reward and the click; the count and
// the claim state come only with UpdateUI, which the sheet calls afterwards.
struct MiniEventLuckyWheelMilestoneItemControl : engine::Component {
    Ref<Text> _currentRequiredText;
    Ref<Button> _claimButton;
    Ref<ResourceItemControl> _rewardItemControl;
    Ref<Object> _canClaim, _claimed;
    WheelMilestone _configItem;
    EventId _eventId{};

    Task<> Initialize(const WheelMilestone& row, EventId eventId) {
        // Kept as a copy, because the click handler and UpdateUI need the row long after this
        // call.
        _configItem = row;
        _eventId = eventId;
        UIExtensions::SetClickListener(_claimButton, [this] {
            ShowClaimed(MiniEventClaims::WheelMilestone(_eventId, _configItem),
                        _rewardItemControl->object().position());
            UpdateUI();
        });
        return RewardWindow::ShowReward(_rewardItemControl, row.reward);
    }

    void UpdateUI() {
        const MiniEventSeason& event = MiniEventClaims::Season(_eventId);
        const int spins = event.CurrentLuckyWheelSpin(), required = _configItem.milestoneRequired;
        // The count's colour tells whether the milestone is reached: 3 spins of 10 are "lacking",
        // 10 of 10 are "marked".
        _currentRequiredText->setText(
            formatText("<color={0}>{1}</color>/{2}", spins < required ? "lacking" : "marked", spins, required));
        const bool canClaim = event.CanClaimLuckyWheelMilestoneReward(_configItem.milestoneId);
        // Three states: claimed shows one mark, claimable shows the other along with the button,
        // and a milestone not yet reached shows neither.
        _claimed->setActive(event.IsClaimedLuckyWheelMilestoneReward(_configItem.milestoneId));
        _canClaim->setActive(canClaim);
        _claimButton->object().setActive(canClaim);
    }

    FIELDS(MiniEventLuckyWheelMilestoneItemControl, _currentRequiredText, _claimButton, _rewardItemControl, _canClaim,
           _claimed)
};
COMPONENT(MiniEventLuckyWheelMilestoneItemControl);

/// A light runs round a ring of rewards and stops on each that was drawn.
struct MiniEventLuckyWheelSheet : BaseSheet<MiniEventData> {
    // Spins of the larger draw; the button's text, its ticket check and the draw itself all use
    // it.
    static constexpr int MANY = 10;

    Ref<Button> _infoButton;
    Ref<AbstractCommonButton> _drawOneButton, _drawTenButton;
    Ref<Text> _drawOneText, _drawTenText, _finalRewardDescriptionText, _currentSpinText;
    Ref<Object> _blocker, _blackMask;
    Ref<ResourceItemControl> _finalResourceItemControl;
    Ref<SwitchToggle> _skipAnimationToggle;
    std::vector<Ref<MiniEventLuckyWheelMilestoneItemControl>> _milestoneItemControls;
    std::vector<Ref<MiniEventLuckyWheelRewardItemControl>> _rewardItemControls;
    Ref<MoneyDisplayControl> _moneyDisplayControl;
    // Both are evaluated over a share of time, and their result is clamped to 0..1 before it
    // blends two speeds.
    engine::Curve _customEaseCurve, _finishEaseCurve;
    float _spinTime = 2;
    float _maxSpeed = 1, _minSpeed = 0.1f, _stopSpeed = 2;  // cells a second
    EventId _eventId{};

    MiniEventSeason& Event() const { return MiniEventClaims::Season(_eventId); }
    MoneyType Ticket() const { return MoneyTypeExtensions::GetLuckeyWheelSpinMoneyType(_eventId); }

    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        _eventId = data->eventId;
        UIExtensions::SetClickListener(_infoButton,
                                       [data] { OpenModal(ModalIds::MINI_EVENT_LUCKY_WHEEL_RATE_INFO, data); });
        _drawOneButton->SetClickListener([this] { run(DrawSpin(1)); });
        _drawTenButton->SetClickListener([this] { run(DrawSpin(MANY)); });
        _drawOneText->setText(Words("spin") + " x1");
        _drawTenText->setText(Words("spin") + " x" + std::to_string(MANY));
        // The callback is empty because Present reads the toggle when a draw is shown.
        _skipAnimationToggle->Initialize(false, [](bool) {});
        _moneyDisplayControl->InitMoneyType(Ticket());
        ListenToMoney(*this, Ticket(), [this] { UpdateButtonStates(); });
        Listen<UpdateMiniEventDailyRewardMessage>(MiniEventScope{}, [this] {  // the start claim takes the tickets
            _moneyDisplayControl->UpdateUI();
            UpdateButtonStates();
        });
        // Must be off before the first UpdateUI, since UpdateButtonStates disables both draw
        // buttons while it is active.
        _blocker->setActive(false);
        _blackMask->setActive(false);

        const MiniEventLuckyWheelConfigItem& wheel = Event().GetLuckyWheelConfigItem();
        // Surplus milestone cells are hidden and stay uninitialized, so UpdateUI passes over
        // inactive ones.
        for (size_t i = 0; i < _milestoneItemControls.size(); i++) {
            _milestoneItemControls[i]->object().setActive(i < wheel.milestones.size());
            if (i < wheel.milestones.size())
                co_await _milestoneItemControls[i]->Initialize(wheel.milestones[i], _eventId);
        }
        // Stops at the shorter of the two, so a config with fewer rewards than cells leaves the
        // remaining cells as the markup has them.
        for (size_t i = 0; i < std::min(_rewardItemControls.size(), wheel.rewards.size()); i++)
            co_await _rewardItemControls[i]->Initialize(wheel.rewards[i]);
        // Only now do the shown milestones have their rows, which their UpdateUI reads.
        UpdateUI();
        if (!wheel.rewards.empty())
            co_await RewardWindow::ShowReward(_finalResourceItemControl, wheel.rewards[0].reward);
    }

    void DidEnter(Args args) override {
        BaseSheet::DidEnter(args);
        // Cells can still be lit or selected from an earlier visit.
        ClearLights();
    }

    void ClearLights() const {
        for (const auto& cell : _rewardItemControls) cell->RefreshUI();
    }

    void UpdateUI() {
        const int sinceFinal = Event().CurrentLuckyWheelSpinToCalculateFinalReward();
        _currentSpinText->setText(std::to_string(sinceFinal));
        // Tells how many spins remain until the final reward is certain: with 50 required and 12
        // made since the last one, 38.
        _finalRewardDescriptionText->setText(
            formatText(Words(LocalizeKeys::MINI_EVENT_LUCKY_WHEEL_GUARANTEED),
                       Event().GetLuckyWheelConfigItem().finalRewardRequired - sinceFinal));
        for (const auto& cell : _milestoneItemControls)
            if (cell->object().active()) cell->UpdateUI();
        UpdateButtonStates();
    }

    void UpdateButtonStates() {
        for (const auto& [button, tickets] : {std::pair(_drawOneButton, 1), std::pair(_drawTenButton, MANY)}) {
            const bool isEnough = RewardWindow::Wallet().IsEnoughResource(Ticket(), tickets);
            // The lack of tickets is passed separately from the disabled state. With enough
            // tickets during a draw the button gets (false, false), with too few (false, true).
            button->SetInteractable(isEnough && !_blocker->active(), !isEnough);
        }
    }

    // All is granted at once, so that nothing is lost while the light runs.
    Task<> DrawSpin(int numberOfSpins) {
        co_await StopOnClose();
        // A second press during a running draw ends here, before any ticket is used.
        if (_blocker->active()) co_return;
        const MiniEventClaims::Draw draw = MiniEventClaims::Wheel(_eventId, numberOfSpins);
        // Nothing drawn means there is nothing to present, and the mask and blocker were never
        // touched.
        if (draw.drawn.empty()) co_return;
        co_await Present(draw);
        _blackMask->setActive(false);
        // Waits for Present to end, because the lock made there ends with it; the buttons, count
        // and milestones are then drawn from the new state.
        UpdateUI();
    }

    Task<> Present(MiniEventClaims::Draw draw) {
        co_await StopOnClose();
        // Held until Present is left, by whichever way. The buttons are updated after it, so that
        // they see the blocker.
        const MiniEventLock lock(object(), _blocker);
        _blackMask->setActive(true);
        UpdateButtonStates();
        if (!_skipAnimationToggle->IsOn()) {
            // Lives only within this block, so it is gone before DisplayRewards shows the rewards.
            // With the animation skipped it is never made.
            const KeptSecret secret(draw.granted);
            ClearLights();
            // One full run for each drawn reward, so ten spins run the light ten times. itemId
            // counts from 1 and cells from 0.
            for (const WheelReward& row : draw.drawn) co_await RunLightTo(row.itemId - 1);
            co_await engine::delay(0.3f, Life());
        }
        DataUtils::DisplayRewards(draw.granted, {}, {.shouldOpenPopup = true});
        co_await engine::delay(0.2f, Life());
    }

    // Moves the light in two phases: for _spinTime it runs freely from the first cell, blending
    // from _maxSpeed to _minSpeed, then it covers the exact distance to the target, blending from
    // _minSpeed to _stopSpeed.
    Task<> RunLightTo(int target) {
        co_await StopOnClose();
        const int count = int(_rewardItemControls.size());
        // A reward without a cell is passed over; it has been granted already. An empty ring also
        // returns here, so count is never 0 in the remainders below.
        if (target < 0 || target >= count) co_return;
        // Distance in cells, with fractions, that keeps growing over the rounds. The cell is its
        // whole part modulo count: 20.6 on a ring of 12 is cell 8.
        float position = 0;
        int lit = -1;
        const auto advance = [&](float from, float to, const engine::Curve& curve, float share) {
            position += engine::frameTime().delta * std::lerp(from, to, std::clamp(curve.evaluate(share), 0.f, 1.f));
        };
        const auto light = [&](float loudness) {
            // Stores the current cell and returns if it was lit already, so sound and light come
            // once for each cell entered, not once a frame. The -1 at the start lets cell 0 count
            // as new.
            if (std::exchange(lit, int(position) % count) == int(position) % count) return;
            run(Get<AudioManager>().PlaySfx(SoundIds::LUCKYWHEEL_SOUND, AudioEnvironmentType::None, loudness));
            _rewardItemControls[size_t(lit)]->PresentLightUP();
        };
        for (float time = 0; time < _spinTime; time += engine::frameTime().delta) {
            advance(_maxSpeed, _minSpeed, _customEaseCurve, time / _spinTime);
            light(0.3f);
            co_await engine::nextFrame();
        }
        // Cells still to go, never negative. At 20.6 on a ring of 12 with target 3: (12 + 3 - 8) %
        // 12 = 7, so the goal is 20 + 7 = 27, and 27 % 12 = 3.
        const int cellsLeft = (count + target - int(position) % count) % count;
        const float goal = std::floor(position) + float(cellsLeft);
        // Distance over mean speed: 7 cells at (0.1 + 2) / 2 = 1.05 take about 6.7 s. It only
        // scales the curve, for the loop ends by position. The lower bounds keep both divisors
        // above zero.
        const float finishTime = std::max(float(cellsLeft) / std::max((_minSpeed + _stopSpeed) / 2, 0.01f), 0.01f);
        // With the light already on the target cell the goal isn't ahead of position, so this
        // phase is skipped.
        for (float time = 0; position < goal; time += engine::frameTime().delta) {
            advance(_minSpeed, _stopSpeed, _finishEaseCurve, time / finishTime);
            position = std::min(position, goal);  // a slow frame doesn't pass it
            // Louder towards the end of the ring: on 12 cells, cell 0 plays at 0.3 and cell 6 at
            // 0.65.
            light(0.3f + 0.7f * float(int(position) % count) / float(count));
            co_await engine::nextFrame();
        }
        _rewardItemControls[size_t(target)]->PresentSelected();
    }

    FIELDS_AND_BASE(MiniEventLuckyWheelSheet, BaseSheet, _infoButton, _drawOneButton, _drawTenButton, _drawOneText,
                    _drawTenText, _finalRewardDescriptionText, _currentSpinText, _blocker, _blackMask,
                    _finalResourceItemControl, _skipAnimationToggle, _milestoneItemControls, _rewardItemControls,
                    _moneyDisplayControl, _customEaseCurve, _finishEaseCurve, _spinTime, _maxSpeed, _minSpeed,
                    _stopSpeed)
};
COMPONENT(MiniEventLuckyWheelSheet);

// One line of the rates window, which fills the two fields directly.
struct MiniEventLuckyWheelRateInfoItemControl : engine::Component {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Text> _rateText;
    FIELDS(MiniEventLuckyWheelRateInfoItemControl, _resourceItemControl, _rateText)
};
COMPONENT(MiniEventLuckyWheelRateInfoItemControl);

struct MiniEventLuckyWheelRateInfoModal : BaseModal<MiniEventData> {
    Ref<Button> _closeButton;
    std::vector<Ref<MiniEventLuckyWheelRateInfoItemControl>> _rateInfoItems;

    Task<> BaseInitialize(Ref<MiniEventData> data) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        // A copy, because the sort below must not disturb the config, whose order assigns rewards
        // to cells and puts the final reward first.
        std::vector<WheelReward> rows = MiniEventClaims::Season(data->eventId).GetLuckyWheelConfigItem().rewards;
        // Highest rarity first, through the negated value, and within a rarity the least likely
        // first. Rows equal in both keep the config's order.
        std::ranges::stable_sort(rows, {},
                                 [](const WheelReward& row) { return std::pair(-int(row.itemRarity), row.itemRate); });
        for (size_t i = 0; i < _rateInfoItems.size(); i++) {
            // Surplus lines are hidden; rewards beyond the last line aren't listed.
            _rateInfoItems[i]->object().setActive(i < rows.size());
            if (i >= rows.size()) continue;
            // The rate is a share of 1: 0.015 reads "1.50%".
            _rateInfoItems[i]->_rateText->setText(formatText("{0:F2}%", rows[i].itemRate * 100));
            co_await RewardWindow::ShowReward(_rateInfoItems[i]->_resourceItemControl, rows[i].reward);
        }
    }

    FIELDS_AND_BASE(MiniEventLuckyWheelRateInfoModal, BaseModal, _closeButton, _rateInfoItems)
};
COMPONENT(MiniEventLuckyWheelRateInfoModal);

}  // namespace
}  // namespace Runtime
