/*
 * A window of rewards that each refill after a waiting time. Every slot picks its reward for the
 * player's world and stage, follows its own timer and can be claimed alone. A slot reports changes
 * through a callback, from which the window decides whether its claim-all button is live. Claiming
 * a slot pays without saving, so both the single and the common button finish with one
 * SaveAndShow.
 */
#include "app/launch/GameManager.h"
#include "core/tables/features/ClaimHoursConfig.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "engine/controls/Slider.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

/// One reward that refills.
class ClaimHoursItemControl : public BaseWidget, public IClaimHoursTimerUI {
public:
    Task<> Initialize(const ClaimHoursConfig& table, std::function<void()> updateVisualClaimState) {
        BeginLife();
        // Stored before any redraw, since SetUpVisualClaimHours calls it without a test.
        _updateVisualClaimState = std::move(updateVisualClaimState);
        // Copied out of the table, so the slot doesn't need the table after this call. The level
        // is fixed here, and a later change of stage shows only after another Initialize.
        _suitableLevel = FirstRow(table.items, &ClaimHoursConfigItem::id, _id)
                             .GetSuitableLevel(World().CurrentWorldId(), World().CurrentStageId());
        object().setActive(IsOffered());
        // A slot with nothing to offer stays hidden and gets no listeners and no timer.
        if (!IsOffered()) return {};
        _claimButton->SetClickListener([this] { SaveAndShow(Claim(), Place()); });
        UIExtensions::SetClickListener(_turnOnNotiButton, [this] { OnToggleNoti(); });
        UIExtensions::SetClickListener(_turnOffButton, [this] { OnToggleNoti(); });
        _nameText->setText(ResourceInfo::Name(_suitableLevel.reward.ResourceId()));
        UpdateNotiUI();
        FollowTimer(this, Get<GameManager>().TryGetClaimHourTimerDailyRewardTimer(_id));
        return ShowReward(_resourceItemControl, _suitableLevel.reward);
    }

    // IsOffered comes first, so the time is never asked for a slot without a reward.
    bool CanClaim() const { return IsOffered() && Hours().CanClaimClaimHoursBasedOnTime(_id); }
    engine::vec3 Place() const { return _resourceItemControl->object().position(); }

    /// Answers what was granted: nothing unless it is ready.
    ResourceRows Claim() {
        if (!CanClaim()) return {};
        // Marked as claimed before the redraw, because the two calls below ask for the new state
        // and the new waiting time.
        Hours().ClaimHourRewards(_id, World().CurrentWorldId(), World().CurrentStageId());
        SetUpVisualClaimHours(false);
        UpdateCurrentClaimHours(Hours().GetRemainTimeToTheNextClaimHoursReward(_id));
        return Wallet().AddResource(_suitableLevel.reward, ResourceEarnSourceType::ClaimHours, std::to_string(_id));
    }

    // The argument is ignored: the state is asked of CanClaim, so it is right whoever calls. The
    // callback comes last and lets the window recount its slots.
    void SetUpVisualClaimHours(bool) override {
        _claimButton->SetInteractable(CanClaim());
        _ready->setActive(CanClaim());
        _updateVisualClaimState();
    }

    void UpdateCurrentClaimHours(double remainTime) override {
        _remainTimeText->setText(CanClaim() ? "" : TimeLeft(remainTime));
        // Fills as the wait runs down: with 900 of 3600 seconds left it stands at 0.75. IsOffered
        // guarantees a duration of at least 1, so there is no division by zero.
        _progressSlider->setValue(1 - float(remainTime) / float(_suitableLevel.waitingDuration));
    }

    FIELDS(ClaimHoursItemControl, _id, _claimButton, _turnOnNotiButton, _turnOffButton, _nameText, _remainTimeText,
           _progressSlider, _resourceItemControl, _ready)

private:
    static PlayerDailyRewardsOperation& Hours() { return *Saved().PlayerDailyRewardsOperation; }
    static const PlayerWorldOperation& World() { return *Saved().PlayerWorldOperation; }
    // A waiting time below 1 means that this level has no such reward.
    bool IsOffered() const { return _suitableLevel.waitingDuration >= 1; }

    void OnToggleNoti() {
        Hours().ToggleNotiClaimHour(_id);
        Saved().Save();
        UpdateNotiUI();
    }

    // Both buttons call the same toggle and exactly one is visible: the one that leads to the
    // opposite of the current setting.
    void UpdateNotiUI() {
        _turnOnNotiButton->object().setActive(!Hours().CanNotiClaimHour(_id));
        _turnOffButton->object().setActive(Hours().CanNotiClaimHour(_id));
    }

    // Set in the template, and picks the slot's row in the table as well as its timer.
    int _id = 0;
    Ref<AbstractCommonButton> _claimButton;
    Ref<Button> _turnOnNotiButton, _turnOffButton;
    Ref<Text> _nameText, _remainTimeText;
    Ref<engine::Slider> _progressSlider;
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Object> _ready;
    ClaimHoursLevelConfigItem _suitableLevel;
    std::function<void()> _updateVisualClaimState;
};
COMPONENT(ClaimHoursItemControl);

struct ClaimHoursModal : BaseModal<EmptyModalData> {
    Ref<Button> _closeButton;
    Ref<AbstractCommonButton> _claimAllButton;
    std::vector<Ref<ClaimHoursItemControl>> _itemControls;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        _claimAllButton->SetClickListener([this] { OnClaimAll(); });
        NoteFirstOpening(TutorialSoftId::INTRODUCE_CLAIM_HOURS);
        const Ref<ClaimHoursConfig> table = co_await Get<DataConfigManager>().Load<ClaimHoursConfig>();
        // The slots start without waiting for each other's pictures. Initialize settles the level
        // before it returns its task, so the count below already sees each slot's state.
        for (const auto& slot : _itemControls) run(slot->Initialize(*table, [this] { OnUpdateState(); }));
        // Needed even though the slots report by themselves: a hidden slot never calls back, and
        // with no slot on offer the button would keep the template's state.
        OnUpdateState();
    }

    void OnUpdateState() {
        _claimAllButton->SetInteractable(
            std::ranges::any_of(_itemControls, [](const auto& slot) { return slot->CanClaim(); }));
    }

    void OnClaimAll() {
        ResourceRows granted;
        engine::vec3 place(0);
        for (const Ref<ClaimHoursItemControl>& slot : _itemControls) {
            // Read before Claim, after which the slot no longer counts as ready. With several
            // ready, the rewards fly from the last one.
            if (slot->CanClaim()) place = slot->Place();
            Append(granted, slot->Claim());
        }
        SaveAndShow(granted, place);
    }

    FIELDS_AND_BASE(ClaimHoursModal, BaseModal, _closeButton, _claimAllButton, _itemControls)
};
COMPONENT(ClaimHoursModal);

}  // namespace
}  // namespace Runtime
