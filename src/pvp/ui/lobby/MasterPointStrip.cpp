#include "pvp/ui/lobby/MasterPointStrip.h"

#include "core/messages/ArenaMessages.h"
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "core/util/StringExtensions.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Canvas.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/lists/UnlimitedScroller.h"

namespace Runtime {
namespace {

const std::vector<MasterRewardsBattleRankConfigItem>& Milestones() {
    return PlayerPVPArenaOperation::MasterRewardsBattleRankConfig().items;
}

BigInt MasterPoints() { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::MasterPoint); }

int LastReachedMilestone() {
    int last = 0;
    for (int i = 0; i < std::ssize(Milestones()); ++i)
        if (MasterPoints() >= Milestones()[i].requiredMasterPoint) last = i;
    return last;
}

/// Each milestone has an equal part of the slider, and is reached in its middle.
float MilestoneSliderValue() {
    if (MasterPoints() >= Milestones().back().requiredMasterPoint) return 1;
    const float points = float(MasterPoints().toDouble());
    float steps = 0, before = 0;
    for (const MasterRewardsBattleRankConfigItem& milestone : Milestones()) {
        const float required = float(milestone.requiredMasterPoint);
        steps += points >= required ? 1 : points <= before ? 0 : (points - before) / (required - before);
        before = required;
    }
    return std::max((steps - 0.5f) / float(Milestones().size()), 0.f);
}

struct PVPArenaMasterRewardData : CellData {
    PVPArenaMasterRewardData(int index, std::function<void(engine::vec3)> onClaim)
        : CellData(index), onClaim(std::move(onClaim)) {}
    std::function<void(engine::vec3 from)> onClaim;
};

struct PVPArenaMasterRewardItemControl : BaseCell<PVPArenaMasterRewardData> {
    Ref<Object> _claimedLook, _canClaimLook;
    Ref<Button> _claimButton;
    Ref<engine::CanvasGroup> _filters;
    Ref<Text> _requiredText;
    Ref<ResourceItemControl> _resourceItemControl;

    Task<> Fill(Ref<PVPArenaMasterRewardData> data) override {
        const MasterRewardsBattleRankConfigItem& milestone = Milestones().at(size_t(data->Index));
        _requiredText->setText(std::to_string(milestone.requiredMasterPoint));
        UIExtensions::SetClickListener(_claimButton, [this, data] { data->onClaim(object().position()); });
        const auto update = [this, &milestone] { UpdateUI(milestone); };
        Listen<UpdatedResourceMessage>(DataScope{}, update);
        Listen<UpdatedClaimMasterMilestoneStateMessage>(PVPArenaScope{}, update);
        update();
        co_await MemoryExtensions::InitializeControl(_resourceItemControl,
                                                     make<ResourceItemControl::Data>(milestone.reward));
    }

    void UpdateUI(const MasterRewardsBattleRankConfigItem& milestone) {
        const bool isClaimed = Arena().IsClaimedMasterMilestone(milestone.mileStoneId);
        const bool canClaim = !isClaimed && MasterPoints() >= milestone.requiredMasterPoint;
        _claimedLook->setActive(isClaimed);
        _canClaimLook->setActive(canClaim);
        _claimButton->object().setActive(canClaim);
        _filters->setAlpha(isClaimed ? 0.55f : 1);
        _requiredText->setColour(StringExtensions::GetColor(isClaimed || canClaim ? "reached" : "unreached"));
    }

    FIELDS(PVPArenaMasterRewardItemControl, _claimedLook, _canClaimLook, _claimButton, _filters, _requiredText,
           _resourceItemControl)
};
COMPONENT(PVPArenaMasterRewardItemControl);

}  // namespace

COMPONENT(MasterPointStrip);

void MasterPointStrip::describe(engine::Fields<MasterPointStrip>& f) {
    FIELD_LIST(MasterPointStrip, _masterPointMilestoneRewardScroller, _masterMilestoneProgressSlider,
               _finalMasterMilestoneResourceItemControl, _leftMarker, _rightMarker, _middleMarker, _pointTexts);
}

void MasterPointStrip::Initialize() {
    BeginLife();
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        if (message.ResourceId == MoneyType::MasterPoint) UpdateProgress(true);
    });
    auto& scrolled = _masterPointMilestoneRewardScroller->get<engine::ScrollView>()->onValueChanged;
    const auto listener = scrolled.add([this](engine::vec2) { OnScroll(); });
    WhenClosed([&scrolled, listener] { scrolled.remove(listener); });
    UpdateProgress(false);
    run(LoadItems());
}

Task<> MasterPointStrip::LoadItems() {
    co_await StopOnClose();
    std::vector<Ref<CellData>> cells;
    for (int i = 0; i < std::ssize(Milestones()); ++i)
        cells.push_back(
            make<PVPArenaMasterRewardData>(i, [this](engine::vec3 from) { OnClaimMasterRewardMilestone(from); }));
    co_await _masterPointMilestoneRewardScroller->Generate(ControlIds::PVP_ARENA_MASTER_ITEM, cells);
    co_await MemoryExtensions::InitializeControl(_finalMasterMilestoneResourceItemControl,
                                                 make<ResourceItemControl::Data>(Milestones().back().reward));
    _masterPointMilestoneRewardScroller->JumpTo(LastReachedMilestone());
}

void MasterPointStrip::UpdateProgress(bool shouldJump) {
    for (const Ref<Text>& text : _pointTexts) text->setText(NumberExtensions::GetFormatNumber(MasterPoints()));
    _masterPointSliderTween.kill();
    _masterPointSliderTween = engine::tween([slider = _masterMilestoneProgressSlider] { return slider->value(); },
                                            [this](float value) {
                                                _masterMilestoneProgressSlider->setValue(value);
                                                OnScroll();
                                            },
                                            MilestoneSliderValue(), 0.5f)
                                  .easing(engine::Easing::Linear)
                                  .token(Life());
    if (shouldJump) _masterPointMilestoneRewardScroller->JumpTo(LastReachedMilestone());
}

void MasterPointStrip::OnClaimMasterRewardMilestone(engine::vec3 from) {
    const ResourceRows granted = Arena().CollectMasterMilestones();
    if (granted.empty()) return;
    Get<SaveLoadManager>().Save();
    DataUtils::DisplayRewards(granted, from);
    UpdateProgress(true);
}

void MasterPointStrip::OnScroll() {
    const HorizontalUnlimitedScroller& strip = *_masterPointMilestoneRewardScroller;
    const float hidden = std::max(strip.ContentWidth() - strip.ViewportWidth(), 0.f);
    const float inView = strip.ContentWidth() * _masterMilestoneProgressSlider->value() -
                         hidden * strip.get<engine::ScrollView>()->horizontalPosition();
    const bool isLeft = hidden > 0 && inView <= 0, isRight = hidden > 0 && inView >= strip.ViewportWidth() - 0.5f;
    _leftMarker->setActive(isLeft);
    _rightMarker->setActive(isRight);
    _middleMarker->setActive(!isLeft && !isRight);
}

}  // namespace Runtime
