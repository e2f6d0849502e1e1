// The way into a season and out of it, and what it leaves when it is over.
#include <algorithm>
#include <limits>

#include "core/messages/GameplayMessages.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/leaderboards/LoadingPanel.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"

namespace Runtime {

namespace {

// Collects the rewards up to and including the id `last`, over all tiers, and merges them into one
// list. With last = 3, ids 1 to 3 are taken and 4 is left out; entries of type None are skipped.
ResourceRows StageRewards(const EventOfferTables& tables, int adaptiveDataId, int last) {
    ResourceRows rewards;
    for (const auto& tier : tables.stageRewards.GetSuitableAdaptiveTierItem(adaptiveDataId).tiers)
        for (const auto& stage : tier.rewards)
            if (stage.reward.resourceType != ResourceType::None && stage.rewardId <= last)
                rewards.push_back(stage.reward);
    return ResourceDataExtenstions::MergeRewards({rewards});
}

// The first band that holds the rank decides. A rank outside every band gives an empty list, which
// callers treat as no reward.
ResourceRows RewardsOfRank(const EventOfferTables& tables, int adaptiveDataId, int rank) {
    for (const auto& band : tables.rankRewards.GetSuitableAdaptiveRankItem(adaptiveDataId).ranks)
        if (band.Holds(rank)) return band.rewards;
    return {};
}

// Sorts its own copy, highest resource type first; the stable sort keeps the given order within a
// type. The container is emptied before the first item is shown, and each item is awaited before
// the next, so they appear in sorted order.
Task<> ShowSeasonRewards(Ref<ControlContainer> container, ResourceRows rewards, int visualId) {
    std::ranges::stable_sort(rewards, std::greater(), &ResourceData::resourceType);
    co_await container->cleanup();
    for (const ResourceData& reward : rewards) {
        const Args args{
            make<ResourceItemControl::Data>(reward.ResourceId(), reward.resourceNumber, RarityType::None, visualId)};
        co_await container->show({ControlIds::RESOURCE_ITEM, false}, args);
    }
}

}  // namespace

/// Entering and leaving work whatever becomes of the leaderboard.
struct EventOffersGateModal : BaseModal<EmptyModalData>, IEventOfferUI {
    Ref<LoadingPanel> _loading;
    Ref<Countdown> _remainTimeText;
    Ref<Button> _closeButton, _enterButton, _exitButton;
    Ref<Text> _titleText, _descriptionText;
    Ref<ControlContainer> _rankRewards, _stageRewards;
    // Set by the first Pass that goes through, so a second press cannot enter or leave again.
    // BaseInitialize clears it each time the window is set up.
    bool _isClicked = false;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const PlayerEventOfferOperation& rules = RunningEvent();
        _isClicked = false;
        // Saved only when this very call completed the tutorial step, not at every opening.
        if (Get<SaveLoadManager>().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(
                TutorialSoftId::INTRODUCE_EVENT_OFFER))
            EventMap::Save();
        const Ref<EventOfferTables> tables = co_await EventOfferTables::Load(rules.DataId());
        _titleText->setText(Words(LocalizeKeys::GetEventOfferName(rules.VisualId())));
        _descriptionText->setText(Words(LocalizeKeys::GetEventOfferDescription(rules.VisualId())));
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_enterButton, [this] { Pass(true); });
        UIExtensions::SetClickListener(_exitButton, [this] { Pass(false); });
        // Just one of the two buttons shows: enter for a player outside the event, exit for one
        // inside.
        _enterButton->object().setActive(!rules.IsInEvent());
        _exitButton->object().setActive(rules.IsInEvent());
        const int adaptiveId = rules.AdaptiveDataId();
        // The largest int as limit lets every stage through, so the whole range of stage rewards
        // is on display, whatever the player has reached.
        co_await ShowSeasonRewards(_stageRewards, StageRewards(*tables, adaptiveId, std::numeric_limits<int>::max()),
                                   0);
        // Shows what first place would get, not the player's own rank.
        co_await ShowSeasonRewards(_rankRewards, RewardsOfRank(*tables, adaptiveId, 1), 0);
        Offer::Follow(this, Get<GameplayManager>().EventOfferTimer());
        // No `show` is passed, as nothing here depends on the table being joined. The load is not
        // awaited either, so the buttons work while it runs or after it has failed.
        _loading->Load(EventMap::JoinTable);
    }

    // Entering needs an event that can be shown and the previous season's rewards claimed; leaving
    // needs neither. A refused entry returns before _isClicked is set, so the button can be
    // pressed again later.
    void Pass(bool isEntering) {
        PlayerEventOfferOperation& rules = RunningEvent();
        if (_isClicked || (isEntering && (!rules.IsCanShow() || !rules.ClaimedPreviousRewards()))) return;
        _isClicked = true;
        if (isEntering)
            rules.EnterEvent();
        else
            rules.ExitEvent();
        // The new state is saved before the message goes out, so whoever reacts to it finds the
        // change already made.
        EventMap::Save();
        WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{isEntering});
    }

    // When the event is no longer to be shown, the window closes itself, together with whatever
    // lies on top of it.
    void SetupEventOfferVisual(bool isShow, bool) override {
        if (!isShow) run(CloseWithDialogs());
    }
    void UpdateEventOfferVisual(double remainTime) override { Offer::ShowTime(*_remainTimeText, remainTime); }
    void UpdateEventOfferVisualWaitingNextEvent(double) override {}

    // Waits until no window is moving, then has the modals above this one hidden before it closes
    // itself. StopOnClose comes first, so nothing more happens if the player closes the window
    // during the wait.
    Task<> CloseWithDialogs() {
        co_await StopOnClose();
        co_await UIManager::Idle(Life());
        WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, this));
        CloseOnceOpen();
    }

    FIELDS_AND_BASE(EventOffersGateModal, BaseModal, _loading, _remainTimeText, _closeButton, _enterButton, _exitButton,
                    _titleText, _descriptionText, _rankRewards, _stageRewards)
};
COMPONENT(EventOffersGateModal);

/// Pays the stages and the rank of the season that is over, once that rank is known.
struct EventOffersReceiveRewardsModal : BaseModal<EmptyModalData> {
    Ref<LoadingPanel> _loading;
    Ref<Text> _rankText, _rankDescriptionText, _stageText, _eventNameText;
    Ref<Image> _bannerImage;
    Ref<Object> _rankGameObject, _stageGameObject;
    Ref<ControlContainer> _rankContainer, _stageContainer;
    Ref<Button> _closeButton;
    Ref<AbstractCommonButton> _claimButton;
    Ref<EventOfferTables> _tables;  ///< of that season
    LoadedIcon _banner;

    // Dereferences _tables, as OwedForRank does, so neither may be called before BaseInitialize
    // has loaded them. The result is worked out afresh at each call from the previous season's
    // values.
    ResourceRows OwedForStages() const {
        const PlayerEventOfferOperation& rules = RunningEvent();
        return StageRewards(*_tables, rules.PreviousAdaptiveDataId(), rules.PreviousRewardId());
    }
    ResourceRows OwedForRank() const {
        const PlayerEventOfferOperation& rules = RunningEvent();
        return RewardsOfRank(*_tables, rules.PreviousAdaptiveDataId(), rules.PreviousRankOrder());
    }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const PlayerEventOfferOperation& rules = RunningEvent();
        const std::string name = Words(LocalizeKeys::GetEventOfferName(rules.PreviousVisualId()));
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        _claimButton->SetClickListener([this] { run(OnClaim()); });
        // Stays locked until DisplayContentAsync has run, because the rank's share of the payment
        // is unknown before that.
        _claimButton->SetInteractable(false);
        _banner.Show(_bannerImage, UISpriteKeys::GetEventOfferBanner(rules.PreviousVisualId()), Life());
        _eventNameText->setText(name);
        _rankDescriptionText->setText(formatText(Words("event_offer_rewards_description"), name));
        _stageText->setText(formatText(Words("event_offer_reached_stage"), rules.PreviousRewardId()));
        // A reward id of 0 means that no stage was reached, so the stage part is hidden.
        _stageGameObject->setActive(rules.PreviousRewardId() >= 1);
        _rankGameObject->setActive(false);
        // The tables are loaded by the previous season's data id; the running season may use
        // others. Both the stage rewards and the rank search below need them.
        _tables = co_await EventOfferTables::Load(rules.PreviousDataId());
        co_await ShowSeasonRewards(_stageContainer, OwedForStages(), rules.PreviousVisualId());
        LoadRank();
    }

    // Also called again from OnClaim when the rank has become unknown. The work captures the
    // tables rather than `this`, since it may still be running after the window has closed; the
    // show part may use `this`, as it is skipped then.
    void LoadRank() {
        _loading->Load([tables = _tables] { return FindRank(tables); }, [this] { return DisplayContentAsync(); });
    }

    static Task<bool> FindRank(Ref<EventOfferTables> tables) {
        co_return co_await RunningEvent().FindPreviousRank(tables->rankRewards.thresholds);
    }

    // Runs only after FindRank has answered true. Without a reward for the rank its part stays
    // hidden, but the claim button is unlocked all the same, so that the stage rewards can be
    // collected.
    Task<> DisplayContentAsync() {
        co_await StopOnClose();
        const ResourceRows rewards = OwedForRank();
        _rankText->setText(formatText(Words("event_offer_reached_rank"), RunningEvent().PreviousRankOrder()));
        _rankGameObject->setActive(!rewards.empty());
        co_await ShowSeasonRewards(_rankContainer, rewards, RunningEvent().PreviousVisualId());
        _claimButton->SetInteractable(true);
    }

    // The season's state can change while the window stands open, so both conditions are tested
    // again at the press and not taken from the time the content was shown.
    Task<> OnClaim() {
        PlayerEventOfferOperation& rules = RunningEvent();
        if (rules.ClaimedPreviousRewards()) co_return CloseOnceOpen();  // the clock was set right: it isn't over
        if (rules.PreviousRankOrder() < 1) co_return LoadRank();        // it went on meanwhile, and is over again
        // Worked out before the claim is recorded, because both lists are read from the same
        // operation that ClaimPreviousRewards acts on.
        const ResourceRows rewards = ResourceDataExtenstions::MergeRewards({OwedForStages(), OwedForRank()});
        // Taken while the button still exists: the rewards fly out only after the window has
        // closed.
        const engine::vec3 place = _claimButton->object().position();
        rules.ClaimPreviousRewards();
        const ResourceRows granted =
            EventMap::Purse().AddResources(rewards, ResourceEarnSourceType::EventOfferRewards,
                                           EventMap::SeasonSourceId(), false, false, rules.PreviousVisualId());
        Get<SaveLoadManager>().Save(true, false);  // claim and rewards stand in different documents
        // From here on only locals are used, since the window is gone once this has been awaited.
        co_await CloseOnceOpenAsync(false);
        DataUtils::DisplayRewards(granted, place);
    }

    FIELDS_AND_BASE(EventOffersReceiveRewardsModal, BaseModal, _loading, _rankText, _rankDescriptionText, _stageText,
                    _eventNameText, _bannerImage, _rankGameObject, _stageGameObject, _rankContainer, _stageContainer,
                    _closeButton, _claimButton)
};
COMPONENT(EventOffersReceiveRewardsModal);

}  // namespace Runtime
