/*
 * Drives the panel that shows either the milestone strip or the exchange of coins for a reward.
 * ChoosePanel decides between the two by whether all milestones are claimed, and it is asked again
 * after every claim made on the strip. Initialize wires the button and the coin listener, and
 * UpdateUI then fills whichever half is shown. Counts, claims and prices come from
 * LuckyWheelRules, so the panel keeps no progress of its own.
 */
#include "features/lucky_wheel/LuckyWheelMilestonePanel.h"

#include "app/ui/Window.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "features/quests/MilestoneStrip.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

std::vector<MilestoneStrip::Milestone> WheelTrack() {
    std::vector<MilestoneStrip::Milestone> track;
    for (const auto& row : LuckyWheelRules::Counters().GetCurrentMilestoneRewardLuckyDraw().milestones)
        track.push_back({row.milestoneId, row.milestoneRequired, row.reward});
    return track;
}

// Claims are stored as one highest id, so milestone ids must rise along the track: with 3 stored,
// 1, 2 and 3 count as claimed.
bool IsClaimedOnWheel(int id) { return id <= LuckyWheelRules::Counters().CurrentClaimedLuckyWheelMilestone(); }

}  // namespace

COMPONENT(LuckyWheelMilestonePanel);

void LuckyWheelMilestonePanel::describe(engine::Fields<LuckyWheelMilestonePanel>& f) {
    FIELD_LIST(LuckyWheelMilestonePanel, _milestonePanel, _convertPanel, _convertProgressSlider, _progressConvertText,
               _convertResourceItemControl, _claimConvertRewardButton);
}

Task<> LuckyWheelMilestonePanel::Initialize() {
    BeginLife();
    UIExtensions::SetClickListener(_claimConvertRewardButton, [this] {
        DataUtils::DisplayRewards(LuckyWheelRules::ConvertCoins(), _convertResourceItemControl->object().position());
    });
    // Coins can change while the panel is open, so the exchange follows the message and does not
    // wait for UpdateUI.
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        if (message.ResourceId == MoneyType::LuckyWheelMilestoneCoin) UpdateConvertProgress();
    });
    return Offer::ShowReward(_convertResourceItemControl, LuckyWheelRules::Table().convertReward);
}

void LuckyWheelMilestonePanel::UpdateUI() {
    // Runs even while the exchange is hidden, so that it is already up to date when the last claim
    // brings it into view.
    UpdateConvertProgress();
    if (!ChoosePanel()) return;
    // The milestone that was tapped is ignored: ClaimMilestones decides what is paid, and the tap
    // only gives the place from which the rewards are shown.
    const auto claim = [this](const MilestoneStrip::Milestone&, engine::vec3 place) {
        DataUtils::DisplayRewards(LuckyWheelRules::ClaimMilestones(), place);
        ChoosePanel();
    };
    run(_milestonePanel->Show(ControlIds::LUCKY_WHEEL_MILESTONE_ITEM, WheelTrack(),
                              {.isClaimed = IsClaimedOnWheel, .claim = claim, .points = LuckyWheelRules::Coins}));
}

void LuckyWheelMilestonePanel::UpdateProgress() { _milestonePanel->UpdateProgress(); }

bool LuckyWheelMilestonePanel::ChoosePanel() {
    const bool isComplete = LuckyWheelRules::Counters().IsClaimedAllMilestoneRewardsLuckyDraw();
    _milestonePanel->object().setActive(!isComplete);
    _convertPanel->setActive(isComplete);
    return !isComplete;
}

// ---- The exchange

void LuckyWheelMilestonePanel::UpdateConvertProgress() {
    const int64_t coins = LuckyWheelRules::Coins();
    const int price = LuckyWheelRules::Table().convertPointToReward;
    // The running tween is stopped first, or two of them would pull the slider to different
    // values.
    _luckyWheelConvertTween.kill();
    _luckyWheelConvertTween = engine::tween(_convertProgressSlider, &engine::Slider::value, &engine::Slider::setValue,
                                            std::min(1.f, float(coins) / float(price)), 0.5f)
                                  .easing(engine::Easing::Linear)
                                  .token(Life());
    _progressConvertText->setText(formatText("{0}/{1}", coins, price));
    _claimConvertRewardButton->object().setActive(coins >= price);
}

}  // namespace Runtime
