#include "features/lucky_wheel/LuckyWheelMilestonePanel.h"

#include "app/ui/Window.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Canvas.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "shop/offers/OfferParts.h"
#include "ui/common/Showing.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

using WheelMilestone = LuckyDrawNewConfigMilestoneRewardItem;

const std::vector<WheelMilestone>& WheelTrack() {
    return LuckyWheelRules::Counters().GetCurrentMilestoneRewardLuckyDraw().milestones;
}

/// A milestone stands in the middle of its cell; the last one fills the bar.
float TrackProgress(int64_t coins) {
    const std::vector<WheelMilestone>& track = WheelTrack();
    if (coins >= track.back().milestoneRequired) return 1;
    float steps = 0;
    int before = 0;
    for (const WheelMilestone& milestone : track) {
        steps += std::clamp(float(coins - before) / float(milestone.milestoneRequired - before), 0.f, 1.f);
        before = milestone.milestoneRequired;
    }
    return std::clamp((steps - 0.5f) / float(track.size()), 0.f, 1.f);
}

void GlideBar(engine::Tween& glide, const Ref<engine::Slider>& bar, float value, engine::Token token) {
    glide.kill();
    glide = engine::tween(bar, &engine::Slider::value, &engine::Slider::setValue, value, 0.5f)
                .easing(engine::Easing::Linear)
                .token(std::move(token));
}

struct LuckyWheelNewMilestoneItemControlData : CellData {
    LuckyWheelNewMilestoneItemControlData(WheelMilestone milestone, std::function<void(engine::vec3)> onClaim)
        : CellData(0), rewardConfigItem(std::move(milestone)), onClaim(std::move(onClaim)) {}

    WheelMilestone rewardConfigItem;
    std::function<void(engine::vec3)> onClaim;
};

struct LuckyWheelNewMilestoneItemControl : BaseCell<LuckyWheelNewMilestoneItemControlData> {
    using Data = LuckyWheelNewMilestoneItemControlData;

    Ref<Button> _claimButton;
    Ref<Text> _requiredText;
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<engine::CanvasGroup> _filters;
    Ref<Object> _claimableObject, _claimedObject;

    Ref<Data> _data;

    Task<> Fill(Ref<Data> data) override {
        _data = data;
        UIExtensions::SetClickListener(_claimButton, [this] { _data->onClaim(object().position()); });
        UpdateUI();
        co_await Offer::ShowReward(_resourceItemControl, data->rewardConfigItem.reward);
    }

    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    void UpdateUI() {
        if (!_data) return;
        const WheelMilestone& milestone = _data->rewardConfigItem;
        const bool isClaimed = milestone.milestoneId <= LuckyWheelRules::Counters().CurrentClaimedLuckyWheelMilestone();
        const bool isDue = !isClaimed && LuckyWheelRules::Coins() >= milestone.milestoneRequired;
        _claimButton->object().setActive(isDue);
        _claimableObject->setActive(isDue);
        _claimedObject->setActive(isClaimed);
        _filters->setAlpha(isClaimed ? 0.55f : 1);
        _requiredText->setText(
            InColor(isClaimed || isDue ? "reached" : "unreached", std::to_string(milestone.milestoneRequired)));
    }

    FIELDS(LuckyWheelNewMilestoneItemControl, _claimButton, _requiredText, _resourceItemControl, _filters,
           _claimableObject, _claimedObject)
};
COMPONENT(LuckyWheelNewMilestoneItemControl);

}  // namespace

COMPONENT(LuckyWheelMilestonePanel);

void LuckyWheelMilestonePanel::describe(engine::Fields<LuckyWheelMilestonePanel>& f) {
    FIELD_LIST(LuckyWheelMilestonePanel, _milestonePanel, _leftMarker, _middleMarker, _rightMarker,
               _milestoneRewardScroller, _milestoneProgressSlider, _finalMilestoneResourceItemControl);
    FIELD_LIST(LuckyWheelMilestonePanel, _convertPanel, _convertProgressSlider, _progressConvertText,
               _convertResourceItemControl, _claimConvertRewardButton);
}

Task<> LuckyWheelMilestonePanel::Initialize() {
    BeginLife();
    UIExtensions::SetClickListener(_claimConvertRewardButton, [this] {
        DataUtils::DisplayRewards(LuckyWheelRules::ConvertCoins(), _convertResourceItemControl->object().position());
    });
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        if (message.ResourceId == MoneyType::LuckyWheelMilestoneCoin) UpdateConvertProgress();
    });
    return Offer::ShowReward(_convertResourceItemControl, LuckyWheelRules::Table().convertReward);
}

void LuckyWheelMilestonePanel::UpdateUI() {
    UpdateConvertProgress();
    UpdateRewardsMilestonState();
    UpdateMilestoneRewardProgress();
    run(LoadItems());
}

void LuckyWheelMilestonePanel::UpdateProgress() {
    UpdateMilestoneRewardProgress();
    JumpToLastReached();
}

// ---- Milestones

Task<> LuckyWheelMilestonePanel::LoadItems() {
    co_await Newest();
    if (!_milestonePanel->active()) co_return;
    std::vector<Ref<LuckyWheelNewMilestoneItemControlData>> cells;
    for (const WheelMilestone& milestone : WheelTrack())
        cells.push_back(make<LuckyWheelNewMilestoneItemControlData>(
            milestone, [this](engine::vec3 place) { OnClaimRewardMilestone(place); }));
    co_await ShowRows(*_milestoneRewardScroller, ControlIds::LUCKY_WHEEL_MILESTONE_ITEM, cells);
    co_await Offer::ShowReward(_finalMilestoneResourceItemControl, WheelTrack().back().reward);
    JumpToLastReached();
}

void LuckyWheelMilestonePanel::UpdateRewardsMilestonState() {
    const bool isComplete = LuckyWheelRules::Counters().IsClaimedAllMilestoneRewardsLuckyDraw();
    _milestonePanel->setActive(!isComplete);
    _convertPanel->setActive(isComplete);
}

void LuckyWheelMilestonePanel::UpdateMilestoneRewardProgress() {
    GlideBar(_luckyWheelTween, _milestoneProgressSlider, TrackProgress(LuckyWheelRules::Coins()), Life());
    for (const auto& cell : CellsInView<LuckyWheelNewMilestoneItemControl>(*_milestoneRewardScroller)) cell->UpdateUI();
}

void LuckyWheelMilestonePanel::JumpToLastReached() {
    if (!_milestonePanel->active()) return;
    const auto reached = std::ranges::count_if(WheelTrack(), [](const WheelMilestone& milestone) {
        return milestone.milestoneRequired <= LuckyWheelRules::Coins();
    });
    _milestoneRewardScroller->JumpTo(std::max(0, int(reached) - 1), JumpToMethod::Center, false);
}

/// The coin on the bar's end waits at the edge while that end is scrolled out of sight.
void LuckyWheelMilestonePanel::onUpdate() {
    const float content = _milestoneRewardScroller->ContentWidth(), view = _milestoneRewardScroller->ViewportWidth();
    const float scrolled =
        _milestoneRewardScroller->get<engine::ScrollView>()->horizontalPosition() * std::max(0.f, content - view);
    const float end = content * _milestoneProgressSlider->value() - scrolled;
    const bool isLeft = content > view && end <= 0, isRight = content > view && end >= view;
    _leftMarker->setActive(isLeft);
    _rightMarker->setActive(isRight);
    _middleMarker->setActive(!isLeft && !isRight);
}

void LuckyWheelMilestonePanel::OnClaimRewardMilestone(engine::vec3 place) {
    DataUtils::DisplayRewards(LuckyWheelRules::ClaimMilestones(), place);
    UpdateRewardsMilestonState();
    UpdateProgress();
}

// ---- The exchange

void LuckyWheelMilestonePanel::UpdateConvertProgress() {
    const int64_t coins = LuckyWheelRules::Coins();
    const int price = LuckyWheelRules::Table().convertPointToReward;
    GlideBar(_luckyWheelConvertTween, _convertProgressSlider, std::min(1.f, float(coins) / float(price)), Life());
    _progressConvertText->setText(formatText("{0}/{1}", coins, price));
    _claimConvertRewardButton->object().setActive(coins >= price);
}

}  // namespace Runtime
