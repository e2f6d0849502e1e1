// The stages of a season: the list of their rewards, and the cheer for a new one.

#include "app/ui/SheetContainerModal.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/tween/ObjectTweens.h"
#include "events/event_offer/ui/EventWindow.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/Showing.h"

namespace Runtime {

// Holds its own copy of the stage, so a row can outlive the list it was built from.
struct EventStageRowData : CellData {
    EventStageRowData(EventOfferProgress::Stage stage, bool isCurrent)
        : CellData(-1), configItem(std::move(stage)), isCurrent(isCurrent) {}
    EventOfferProgress::Stage configItem;
    bool isCurrent;
};

// Shows the score against one stage. It serves both as a row of the list and as the single figure
// in the activity for a newly reached stage.
struct EventOffersStageRewardsItemControl : BaseCell<EventStageRowData> {
    Ref<Text> _milestoneText, _progressText;
    Ref<engine::Slider> _progressSlider;
    Ref<Object> _reachedMark, _currentLook;
    Ref<ResourceItemControl> _rewardItemControl;

    Task<> Fill(Ref<EventStageRowData> data) override {
        const EventOfferProgress::Stage& stage = data->configItem;
        // Captures the row's data by reference count, so the stage is still there whenever the
        // score changes later, after this task has ended.
        const auto updateUI = [this, data] { UpdateUI(data->configItem); };
        EventMap::OnChange(*this, MoneyType::EventRankCurrency, updateUI);
        updateUI();
        _milestoneText->setText(std::to_string(stage.rewardId));
        _currentLook->setActive(data->isCurrent);
        // A stage without a reward hides the reward control. The list leaves such stages out, but
        // the activity can still show one.
        _rewardItemControl->object().setActive(stage.reward.resourceType != ResourceType::None);
        if (stage.reward.resourceType != ResourceType::None)
            co_await Offer::ShowReward(_rewardItemControl, stage.reward);
        // The punch comes after the wait for the reward, so the current row moves with its content
        // in place.
        if (data->isCurrent) engine::punchScale(&object(), {0.05f, 0.15f, 0}, 0.3f).delay(0.3f);
    }

    // Each row compares the same total score with its own requirement, and an exact match counts
    // as reached. A score of 300 marks the stages that need 200 and 300, but not the one that
    // needs 500.
    void UpdateUI(const EventOfferProgress::Stage& stage) {
        const BigInt score = RunningEvent().Score();
        _progressText->setText(NumberExtensions::GetFormatNumber(score) + "/" + stage.requireCurrencyMilestone);
        EventMap::ShowShare(*_progressSlider, score, stage.requireCurrencyMilestoneBigInt);
        _reachedMark->setActive(score >= stage.requireCurrencyMilestoneBigInt);
    }

    FIELDS_AND_BASE(EventOffersStageRewardsItemControl, BaseWidget, _milestoneText, _progressText, _progressSlider,
                    _reachedMark, _currentLook, _rewardItemControl)
};
COMPONENT(EventOffersStageRewardsItemControl);

// Tells the sheet which tier to list. It lets one kind of sheet serve both tabs.
struct EventStageTierData : engine::Shared {
    explicit EventStageTierData(int tierId) : tierId(tierId) {}
    int tierId;
};

struct EventOffersStageRewardsSheet : BaseSheet<EventStageTierData> {
    Ref<BaseUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<EventStageTierData> data) override {
        const auto& tiers =
            EventTables().stageRewards.GetSuitableAdaptiveTierItem(RunningEvent().AdaptiveDataId()).tiers;
        const EventOfferProgress progress = RunningEvent().Progress();
        // The current stage is the one the player is working towards, or the last reached one when
        // none is left. This is the same choice that the home screen makes for its goal.
        const int currentStage = progress.HasNext() ? progress.next.rewardId : progress.reached.rewardId;
        std::vector<Ref<EventStageRowData>> rows;
        // Stays at the first row if the whole tier lies ahead of the player.
        int currentRow = 0;
        for (const auto& stage : FirstRow(tiers, &EventOfferProgress::Tier::tierId, data->tierId).rewards) {
            // Stages without a reward get no row, so a row's index can't be derived from its stage
            // id.
            if (stage.reward.resourceType == ResourceType::None) continue;
            // The size before the push is the index of the row about to be added. The comparison
            // is <= so that a current stage without a row still leads near it: with stages 1 to 5,
            // no reward at 3 and 3 as current, the rows are 1, 2, 4, 5 and the list jumps to index
            // 1, stage 2. This relies on ascending stage ids.
            if (stage.rewardId <= currentStage) currentRow = int(rows.size());
            rows.push_back(make<EventStageRowData>(stage, stage.rewardId == currentStage));
        }
        // The rows must be in the scroller before it can jump to one of them.
        co_await ShowRows(*_scroller, ControlIds::EVENT_OFFER_STAGE_REWARD_ITEM, rows);
        _scroller->JumpTo(currentRow);
    }

    FIELDS_AND_BASE(EventOffersStageRewardsSheet, BaseSheet, _scroller)
};
COMPONENT(EventOffersStageRewardsSheet);

/// Nothing is claimed here: that waits for the season's end.
struct EventOffersStageRewardsModal : SheetContainerModal<EmptyModalData> {
    std::vector<Ref<CharacterTabToggle>> _toggles;
    Ref<Button> _closeButton, _confirmButton;

    // Both pages use the same sheet and differ only in the tier: page 0 lists tier 1 and page 1
    // lists tier 2. BaseInitialize picks its opening tab by the same pairing.
    Pages SheetDictionary() const override {
        return {{0, {SheetIds::EVENT_OFFER_STAGE_REWARDS, make<EventStageTierData>(1)}},
                {1, {SheetIds::EVENT_OFFER_STAGE_REWARDS, make<EventStageTierData>(2)}}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        for (const Ref<Button>& button : {_closeButton, _confirmButton})
            UIExtensions::SetClickListener(button, [this] { CloseOnceOpen(); });
        // Opening the window counts as having seen the new rewards. The flag is cleared and saved
        // only if it was set, which spares a save on other openings.
        if (RunningEvent().HaveNewStageRewards()) {
            RunningEvent().SetHaveNewStageRewards(false);
            EventMap::Save();
        }
        const EventOfferProgress progress = RunningEvent().Progress();
        // Opens on the tier that the player is in. A next stage in tier 2, or no next stage at
        // all, gives tab 1; otherwise it is tab 0.
        const int tab = !progress.HasNext() || progress.nextTier.tierId == 2 ? 1 : 0;
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        co_await CharacterTabToggle::InitAll(_toggles, tab, show, Life());
        // The pack is introduced once this window is gone, so its lesson doesn't begin underneath
        // it.
        WhenClosed([] { IntroducePack(); });
    }

    // Walks the packs in table order, puts fitting ones on offer and starts at most one lesson.
    // Order matters: the walk ends at the first pack with an uncompleted lesson, or at the first
    // start pack that forces one, even if that lesson is done.
    static void IntroducePack() {
        PlayerEventOfferOperation& rules = RunningEvent();
        // The season can end while the window is open, and then no pack is introduced.
        if (!rules.IsInEvent()) return;
        for (const EventOfferPack& pack : rules.Tables().packs) {
            // A segment pack must be allowed by its purchase and unlock conditions. Any other pack
            // is considered only if it is a start pack with a forced lesson.
            if (pack.isSegment ? !rules.CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)
                               : !pack.isStartPack || !pack.shouldForceTuts)
                continue;
            const int lesson = TutorialConstants::GetTutorialIdForIntroduceEventOffPack(int(pack.iapProductId));
            const bool isNew =
                pack.shouldForceTuts &&
                !Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(TutorialId(lesson));
            // Segment packs are triggered whether or not they have a lesson. A start pack is
            // triggered only while its lesson is new.
            if (pack.isSegment || isNew) rules.CheckAndTriggerIAPPackage(pack);
            // Asked after the trigger, because the trigger can change whether the pack is on
            // offer. The lesson starts only for a pack that can be shown.
            if (isNew && rules.CanShowOfferBasedOnBuyTimeAndUnlockCondition(pack)) {
                Get<TutorialManager>().SetupTutorialSteps(std::vector<int>{lesson});
                Get<TutorialManager>().TurnOnTutorial();
            }
            // Only a segment pack without a new lesson lets the walk go on. With such a pack first
            // and a start pack with a new lesson second, both are triggered and the second one's
            // lesson starts.
            if (isNew || !pack.isSegment) return;
        }
    }

    FIELDS_AND_BASE(EventOffersStageRewardsModal, SheetContainerModal, _toggles, _closeButton, _confirmButton)
};
COMPONENT(EventOffersStageRewardsModal);

/// Shows the stage that was reached, sends the season's figure flying and hides itself.
struct EventOffersNextStageActivity : BaseActivity {
    Ref<Object> _spawnFlyIconTransform;
    Ref<EventOffersStageRewardsItemControl> _infoItemControl;
    Ref<engine::Slider> _presentSlider;
    Ref<Text> _passedStageTitleText;
    std::vector<Ref<Object>> _congratsGameObjects;
    // Pauses in seconds, which the field list below lets the markup set.
    float _delayTime = 0.5f, _presentTime = 2;

    Task<> Initialize(Args args) override {
        co_await BaseActivity::Initialize(args);
        // The row isn't marked as current, so Fill leaves out the punch and the current look.
        const auto row = make<EventStageRowData>(RunningEvent().Progress().reached, false);
        _passedStageTitleText->setText(
            formatText(Words("event_offer_reached_stage_no_color"), row->configItem.rewardId));
        // The congratulations stay hidden until StartPresentAnimation shows them.
        TransformExtensions::SetActive(_congratsGameObjects, false);
        co_await _infoItemControl->GenerateAsync(row);
        // Started without waiting, so the activity counts as initialised while the animation still
        // runs.
        run(StartPresentAnimation());
    }

    // Runs the steps strictly one after another. With the default times the activity asks to be
    // hidden about 2 + 0.25 + 0.5 + 0.2 = 2.95 seconds after the start. StopOnClose and the Life
    // tokens tie the waits to the activity.
    Task<> StartPresentAnimation() {
        co_await StopOnClose();
        _presentSlider->setValue(0);
        const engine::Tween fill =
            engine::tween(_presentSlider, &engine::Slider::value, &engine::Slider::setValue, 1, _presentTime)
                .easing(engine::Easing::Linear)
                .token(Life());
        co_await fill;
        // Goes out before the trigger message further down, and carries what the flight needs from
        // this activity: the starting place, the title and the season's icon.
        WorldMessenger::Publish(UIScope{},
                                EventOfferNextStageStartFlyIconMessage{
                                    _spawnFlyIconTransform->position(), _passedStageTitleText->text(),
                                    EventOfferConstant::GetEventOfferIconCharacterId(RunningEvent().VisualId())});
        co_await engine::delay(0.25f, Life());
        PlaySfx(SoundIds::OPEN_NEW_STAGE);
        TransformExtensions::SetActive(_congratsGameObjects, true);
        co_await engine::delay(_delayTime, Life());
        WorldMessenger::Publish(EventOfferScope{}, EventOfferTriggerFlyIconMessage{});
        PlaySfx(SoundIds::UNBOX);
        co_await engine::delay(0.2f, Life());
        WorldMessenger::Publish(UIScope{}, HideActivityMessage(ActivityIds::NEXT_STAGE_EVENT_OFFER, false));
    }

    FIELDS_AND_BASE(EventOffersNextStageActivity, BaseActivity, _spawnFlyIconTransform, _infoItemControl,
                    _presentSlider, _passedStageTitleText, _congratsGameObjects, _delayTime, _presentTime)
};
COMPONENT(EventOffersNextStageActivity);

}  // namespace Runtime
