// The quests on the event's home screen.
#include "core/messages/QuestMessages.h"
#include "data/documents/PlayerQuestData.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/EventHomeWidget.h"
#include "events/event_offer/ui/home/IEventQuestCell.h"

namespace Runtime {

namespace {

// Returns the sprite key for a quest. Stall quests use the card of the stall named by the target,
// and money quests use the sprite of their currency, whatever the target is.
std::string EventQuestIcon(const QuestConfigItem& quest) {
    using enum QuestType;
    const int target = quest.questTargetId;
    switch (quest.questType) {
        case UnlockStall:
        case UpgradeStallToLevel:
            return ResourceInfo::Icon(EventMap::CardOf(target, false));
        case UpgradeStall:
            return "UpgradesSpriteAtlas[sprite-ui-quest-upgrade_stall_any]";
        case EarnCash:
            return UISpriteKeys::GetSpriteMoney(MoneyType::GoldEventOffer);
        case EarnCashBoss:
            return UISpriteKeys::GetSpriteMoney(MoneyType::EventRankCurrency);
        case GetEventCurrency:
        case SpendEventCurrency:
            return UISpriteKeys::GetSpriteMoney(MoneyType::EventCurrency);
        case UpgradeEventCardToLevel:
            // A target of 0 names no particular card, so the case falls through to the general
            // quest sprite. With a target of 7 it returns the icon of CardOf(7, true) instead.
            if (target != 0) return ResourceInfo::Icon(EventMap::CardOf(target, true));
            [[fallthrough]];
        default:
            return UISpriteKeys::GetSpriteQuest(quest.questType, target);
    }
}

}  // namespace

/// One place of the row of quests. It never shows what another place shows.
struct EventOfferQuestItemControl : BaseWidget, IEventQuestCell {
    // Tells the places apart: OtherQuestIds skips the place with its own _id, so two places in a
    // row must not share one. The same number goes along when a quest is picked or claimed.
    int32_t _id = 0;
    Ref<engine::Slider> _infoSlider;
    Ref<Object> _canClaimGameObject, _inprogressGameObject, _nothingLeftGameObject;
    Ref<Text> _questInfoDescriptionText, _questInfoProgressText;
    Ref<Image> _questIconImage, _questRewardImage;
    Ref<Button> _clickGuideButton, _claimButton;
    Ref<ResourceItemControl> _rewardControl;
    // The whole row, this place included. Each place reads the others' _shown through it.
    std::vector<Ref<EventOfferQuestItemControl>> _allQuests;
    // The quest and its progress record. Without a quest the place is empty. A quest without a
    // record has not progressed yet and can't be claimed.
    PlayerEventOfferOperation::ShownQuest _shown;
    LoadedIcon _questIcon, _rewardIcon;

    // Runs for one place after another. The closing UpdateUI picks a quest that the places before
    // it don't show; those after it are still empty at a first opening and exclude nothing.
    void Initialize(std::vector<Ref<EventOfferQuestItemControl>> allQuests) {
        BeginLife();
        // Clearing the quest on close keeps a later opening from excluding quests that are left
        // over from this one.
        WhenClosed([this] { _shown = {}; });
        _allQuests = std::move(allQuests);
        UIExtensions::SetClickListener(_clickGuideButton, [this] { OnClickGuide(); });
        UIExtensions::SetClickListener(_claimButton, [this] { OnClaim(false); });
        // A new claim state can change the button or the quest itself, so the whole place is drawn
        // again. A progress message, below, changes just the count and the slider.
        Listen<UpdateQuestClaimStateMessage>(QuestGroupType::EventOffer,
                                             [this](const UpdateQuestClaimStateMessage& message) {
                                                 if (Counts(message.QuestType, message.QuestTargetId)) UpdateUI();
                                             });
        Listen<UpdateQuestProgressMessage>(QuestScope{}, [this](const UpdateQuestProgressMessage& message) {
            if (Counts(message.QuestType, message.QuestTargetId)) UpdateProgress();
        });
        UpdateUI();
    }

    // Matches by type and target, as the messages are compared here without a quest id. It is
    // false for an empty place, so UpdateProgress isn't called from a message when there is no
    // quest to read.
    bool Counts(QuestType type, int targetId) const {
        return _shown.quest && _shown.quest->questType == type && _shown.quest->questTargetId == targetId;
    }
    bool CanClaim() const { return _shown.record && _shown.record->QuestStateType == QuestStateType::CanClaim; }
    // Needs a quest in _shown, as does Description. Callers check that first.
    const QuestLevelConfigItem& Level() const { return _shown.quest->DefaultLevel(); }

    std::string Description() const {
        return DataUtils::GetQuestShortDescriptionEventOffer(_shown.quest->questType, _shown.quest->questTargetId,
                                                             Level().questRequireNumberBigInt,
                                                             RunningEvent().VisualId());
    }

    // Quests that this place must not pick. If places 1, 2 and 3 show quest 11, quest 12 and
    // nothing, place 1 gets {12} and place 3 gets {11, 12}.
    std::vector<int> OtherQuestIds() const {
        std::vector<int> ids;
        for (const auto& other : _allQuests)
            if (other->_id != _id && other->_shown.quest) ids.push_back(other->_shown.quest->questId);
        return ids;
    }

    // Picks the quest again and redraws everything. _shown has to be replaced first, because
    // CanClaim, Level and Description all read it.
    void UpdateUI() {
        _shown = RunningEvent().GetCurrentQuestToDisplay(_id, OtherQuestIds());
        // Exactly one of the three looks is active: nothing left without a quest, claimable when
        // the record says so, and in progress otherwise, also when there is no record.
        _nothingLeftGameObject->setActive(!_shown.quest);
        _canClaimGameObject->setActive(_shown.quest && CanClaim());
        _inprogressGameObject->setActive(_shown.quest && !CanClaim());
        if (!_shown.quest) return;
        // Only the first reward is pictured, while OnClaim grants the whole list. The level needs
        // at least one reward row.
        const ResourceData& reward = Level().rewards.at(0);
        _questInfoDescriptionText->setText(Description());
        _questIcon.Show(_questIconImage, EventQuestIcon(*_shown.quest), Life());
        _rewardIcon.Show(_questRewardImage, UISpriteKeys::GetSpriteResource(reward.ResourceId()), Life());
        // The reward control is filled only for a claimable quest. The task is started without
        // waiting, so the progress below is set at once.
        if (CanClaim()) run(Offer::ShowReward(_rewardControl, reward));
        UpdateProgress();
    }

    void UpdateProgress() {
        // A missing record counts as zero, so a fresh quest that needs 50 starts with an empty
        // share of 50.
        const BigInt value = _shown.record ? _shown.record->CurrentValue : BigInt();
        _questInfoProgressText->setText(NumberExtensions::GetFormatNumber(value) + "/" + Level().questRequireNumber);
        EventMap::ShowShare(*_infoSlider, value, Level().questRequireNumberBigInt);
    }

    void OnClickGuide() {
        if (_shown.quest)
            DataUtils::TriggerGoToQuest(_shown.quest->questType, _shown.quest->questTargetId,
                                        Level().questRequireNumberBigInt, true);
    }

    // Grants and records the claim, then saves, then shows the rewards. The checks leave without
    // any change if the place is empty, the quest isn't done, or it is already recorded as claimed
    // for this place.
    void OnClaim(bool forTest) override {
        if (!_shown.quest || !CanClaim() || RunningEvent().IsClaimedQuest(_shown.quest->GetSavedId(0), _id)) return;
        const QuestConfigItem& quest = *_shown.quest;
        const std::string sourceId = std::to_string(quest.questId);
        constexpr auto source = ResourceEarnSourceType::StageQuest;
        const ResourceRows granted = EventMap::Purse().AddResources(quest.DefaultLevel().rewards, source, sourceId);
        // Level 0 here matches GetSavedId(0) in the check above, so both speak of the same saved
        // entry. The other places' quests are passed along just as they are when a quest is
        // picked.
        RunningEvent().ClaimQuest(quest, 0, _id, OtherQuestIds());
        const ResourceRows coins =
            EventMap::GiveTournamentCoins(IntervalTournamentActivityType::CompleteTaskEvent, 1, source, sourceId);
        // One save after the reward, the claim and the tournament coins stores the three changes
        // together, before any display starts.
        EventMap::Save();
        if (!forTest) DataUtils::DisplayRewards(granted, _rewardControl->object().position());
        if (!coins.empty()) DataUtils::DisplayRewards(coins, _claimButton->object().position());
    }

    FIELDS_AND_BASE(EventOfferQuestItemControl, BaseWidget, _id, _infoSlider, _canClaimGameObject,
                    _inprogressGameObject, _nothingLeftGameObject, _questInfoDescriptionText, _questInfoProgressText,
                    _questIconImage, _questRewardImage, _clickGuideButton, _claimButton, _rewardControl)
};
COMPONENT(EventOfferQuestItemControl);

/// Starts the quests, and names one that is done to a player who is busy in a window.
struct EventOfferQuestNotificationControl : EventHomeWidget {
    std::vector<Ref<EventOfferQuestItemControl>> _questItemControls;
    Ref<Object> _notiGameObject;
    Ref<Text> _questDescriptionText;
    Ref<Button> _goToButton;

    void Initialize() override {
        BeginLife();
        // Nothing is named until a message arrives, so the banner starts hidden whatever the
        // markup says.
        _notiGameObject->setActive(false);
        UIExtensions::SetClickListener(_goToButton, [this] {
            EventMap::GoTo(GameSceneType::EventOfferDefault);
            _notiGameObject->setActive(false);
        });
        // Each place gets the full row, itself included. They are set up before the listener below
        // is added, because NameWhatIsDone reads what they show.
        for (const auto& entry : _questItemControls) entry->Initialize(_questItemControls);
        Listen<UpdateQuestClaimStateMessage>(
            QuestGroupType::EventOffer,
            [this](const UpdateQuestClaimStateMessage& message) { NameWhatIsDone(message); });
    }

    /// Only when it gets done. The banner stays until the player follows it or claims a quest, and so has seen the
    /// whole row; closing the window alone leaves it there.
    void NameWhatIsDone(const UpdateQuestClaimStateMessage& message) {
        // Hiding comes before the search, so a banner that the loop turns on in the same call
        // stays on.
        if (message.QuestStateType == QuestStateType::Claimed) _notiGameObject->setActive(false);
        for (const auto& entry : _questItemControls) {
            // CanClaim is true only with a record, so it must be tested before the record's Id is
            // read. A finished quest that no place shows raises no banner.
            if (!entry->CanClaim() || entry->_shown.record->Id != message.QuestId) continue;
            _questDescriptionText->setText(entry->Description());
            _notiGameObject->setActive(true);
        }
    }

    FIELDS_AND_BASE(EventOfferQuestNotificationControl, EventHomeWidget, _questItemControls, _notiGameObject,
                    _questDescriptionText, _goToButton)
};
COMPONENT(EventOfferQuestNotificationControl);

}  // namespace Runtime
