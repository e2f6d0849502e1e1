/*
 * Leads the player into and out of the world event and shows what its quests pay.
 * WorldEventQuestCell::AllOf builds the quest rows both for the gate, where they can be claimed,
 * and for the preview of a mode, where they can't. The gate reloads its rows after a purchase for
 * this event and after a claim. Entering goes through EnterHeldEvent, either straight from the
 * gate or from the choice of a mode, which is offered once Normal has a gold badge.
 */
#include "core/ids/AssetKeys.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/event_offer/EventModeConfig.h"
#include "core/tables/events/RewardEventWorldConfig.h"
#include "core/tables/events/StallsEventWorldConfig.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "events/world_event/WorldEventModal.h"
#include "shop/ui/StoreButton.h"
#include "ui/common/resources/ReceivedItemsModal.h"

namespace Runtime {

// ---- A quest with its two rewards

struct WorldEventRewardDisplayItemControl : engine::Component {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Object> _notiGameObject, _claimedObject, _lockedObject;

    // A null reward hides the whole display and there is nothing to wait for. The three marks are
    // set independently, so the caller must pass flags that make sense together.
    Task<> Initialize(const ResourceData* reward, bool canClaim, bool isClaimed, bool isLocked) {
        object().setActive(reward != nullptr);
        _notiGameObject->setActive(canClaim);
        _claimedObject->setActive(isClaimed);
        _lockedObject->setActive(isLocked);
        return reward ? RewardWindow::ShowReward(_resourceItemControl, *reward) : Task<>();
    }

    FIELDS(WorldEventRewardDisplayItemControl, _resourceItemControl, _notiGameObject, _claimedObject, _lockedObject)
};
COMPONENT(WorldEventRewardDisplayItemControl);

struct WorldEventQuestCell : CellData {
    WorldEventQuestCell() : CellData(0) {}
    RewardEventWorldQuestConfigItem config;
    Ref<PlayerQuestData> playerQuestData;  ///< none in a preview
    std::function<void()> claimAction;

    /// The quests of a mode that have a record. Without `claim` they are only shown.
    static std::vector<Ref<WorldEventQuestCell>> AllOf(EventMode mode, const std::function<void()>& claim) {
        std::vector<Ref<WorldEventQuestCell>> cells;
        for (const RewardEventWorldQuestConfigItem& row : HeldEvent().QuestsConfig(mode)) {
            const Ref<PlayerQuestData> record = HeldEvent().TryGetPlayerQuestData(row.data.questId);
            // Quests without a record or without items get no row, so there may be fewer rows than
            // entries in QuestsConfig.
            if (!record || row.data.items.empty()) continue;
            // The reference points into the vector and holds only until the next emplace_back,
            // which may move the elements.
            const auto& cell = cells.emplace_back(make<WorldEventQuestCell>());
            cell->config = row;
            cell->claimAction = claim;
            // The record is what makes a row live. A preview goes without it, so State() gives
            // None and nothing in the row can be claimed.
            if (claim) cell->playerQuestData = record;
        }
        return cells;
    }
    QuestStateType State() const { return playerQuestData ? playerQuestData->QuestStateType : QuestStateType::None; }
};

struct WorldEventRewardItemControl : BaseCell<WorldEventQuestCell> {
    Ref<Image> _iconImage, _badgeImage;
    Ref<Text> _description;
    Ref<Button> _claimButton;
    Ref<WorldEventRewardDisplayItemControl> _normalRewardContainer, _premiumRewardContainer;
    LoadedIcon _icon, _badge;

    // Draws a quest with its normal and its premium reward. They are claimed separately in the
    // data but share one button, whose action in the gate claims every reached quest and not just
    // this row's.
    Task<> Fill(Ref<WorldEventQuestCell> data) override {
        const PlayerWorldEventOperation& event = HeldEvent();
        const QuestConfigItem& quest = data->config.data;
        _description->setText(DataUtils::GetQuestDescription(
            quest.questType, quest.questTargetId, quest.DefaultLevel().questRequireNumberBigInt, FoodOf(quest)));
        ShowBadge(data->config.badgeMileStone);

        // Guards the premium questions below, so a preview shows no reward as claimable, claimed
        // or locked, whatever the player has done.
        const bool isLive = bool(data->playerQuestData);
        const bool canClaim = data->State() == QuestStateType::CanClaim;
        const bool canClaimPremium = isLive && event.CanClaimPremium(quest);
        // Shown if either reward can be claimed, for example when the premium one opens after the
        // normal one was taken.
        _claimButton->object().setActive(canClaim || canClaimPremium);
        // A preview needs no listener, since its button was just hidden.
        if (isLive) UIExtensions::SetClickListener(_claimButton, data->claimAction);
        // The normal reward is never locked; only the premium one depends on the battle pass.
        co_await _normalRewardContainer->Initialize(event.RewardOf(quest, false), canClaim,
                                                    data->State() == QuestStateType::Claimed, false);
        co_await _premiumRewardContainer->Initialize(event.RewardOf(quest, true), canClaimPremium,
                                                     isLive && event.IsClaimedPremium(quest.GetSavedId(0)),
                                                     isLive && !event.IsUnlockedBattlePass());
    }

    static FoodType FoodOf(const QuestConfigItem& quest) {
        // Only these two quest types have a target id that names a stall. The others get no food.
        if (quest.questType != QuestType::UnlockStall && quest.questType != QuestType::UpgradeStallToLevel)
            return FoodType::None;
        // The target id holds the stage in its thousands and the stall, counted from 1, in the
        // rest: 3002 is stage 3 and its second stall, at index 1.
        const StageStallConfig* stage = HeldEvent().StallsConfig().TryGetStallsMachines(quest.questTargetId / 1000);
        // For an id such as 3000 the subtraction gives -1, which becomes a huge size_t. The bounds
        // check below then rejects it, as it does a stall beyond the stage's list.
        const size_t place = size_t(quest.questTargetId % 1000 - 1);
        return stage && place < stage->stalls.size() ? stage->stalls[place].foodType : FoodType::None;
    }

    void ShowBadge(EventBadge badge) {
        _badgeImage->object().setActive(badge != EventBadge::None);
        // Most of the work is skipped for a quest that leads to no badge, and None never reaches
        // the icon lookup.
        if (badge == EventBadge::None) return;
        _badge.Replace({_badgeImage}, UISpriteKeys::GetBadgeIcon(badge), Life());
        _icon.Replace({_iconImage}, UISpriteKeys::GetWorldIcon(HeldEvent().CurrentWorldId()), Life());
    }

    FIELDS(WorldEventRewardItemControl, _iconImage, _badgeImage, _description, _claimButton, _normalRewardContainer,
           _premiumRewardContainer)
};
COMPONENT(WorldEventRewardItemControl);

// ---- The gate

/// The gate and the choice of a mode stay open when the event ends.
static void EnterHeldEvent(EventMode mode) {
    // Asked at the click and not when the window opens, because the event may have ended in
    // between.
    if (!HeldEvent().IsCanShow(false)) return ShowToast(Words("world_event_is_over"));
    Get<GameplayManager>().EnterWorldEvent(mode);
}

struct WorldEventEnterExitModal : WorldEventModal {
    Ref<Image> _eventBackground;
    Ref<Text> _eventNameText, _missionCompleteText;
    Ref<Object> _premiumLockedGameObject;
    Ref<StoreButton> _premiumButton;
    Ref<Button> _enterButton, _exitButton, _badgeButton, _rankingButton;
    Ref<ControlContainer> _container;
    Ref<VerticalUnlimitedScroller> _scroller;
    LoadedIcon _background;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        const PlayerWorldEventOperation& event = HeldEvent();
        // A purchase may unlock the battle pass, which changes the locks, the premium button and
        // what can be claimed. Purchases for other events are ignored.
        Listen<BoughtIAPMessage>(ShopScope{}, [this](const BoughtIAPMessage& message) {
            if (message.ConfigItem.eventId == HeldEvent().EventId()) run(LoadRewardsAsync());
        });
        UIExtensions::SetClickListener(_enterButton, [] { OnEnter(); });
        UIExtensions::SetClickListener(_exitButton, [] { Get<GameplayManager>().LeaveWorldEvent(); });
        UIExtensions::SetClickListener(_rankingButton, [] { OpenModal(ModalIds::WORLD_EVENT_LEADERBOARD); });
        UIExtensions::SetClickListener(_badgeButton, [] { OpenModal(ModalIds::WORLD_EVENT_BADGES); });
        // Done before the premium button and the rewards are set up, so they are drawn after the
        // check of what was bought.
        RewardWindow::Saved().PlayerShopOperation->ValidateBoughtIAP(event.EventId(), event.CurrentId());

        // Exactly one of the enter and exit buttons is active, depending on where the player
        // stands when the window opens.
        const bool isInside = Get<GameplayManager>().IsInEventWorld();
        _enterButton->object().setActive(!isInside);
        _exitButton->object().setActive(isInside);
        // There is no ranking to open until a mode has been entered.
        _rankingButton->object().setActive(event.CurrentEventMode() != EventMode::None);
        _eventNameText->setText(Words(LocalizeKeys::GetWorldEventName(event.EventId())));
        _background.Show(_eventBackground, UISpriteKeys::GetWorldEventBackground(event.EventId()), Life());
        _premiumButton->Sell(event.ModeConfig().battlePassProductId);
        // This and the next load are started without waiting, so neither holds up the opening of
        // the window.
        run(ResourceItemControl::ShowAll(_container, event.ModeConfig().possibleRewards));
        run(LoadRewardsAsync());
        FollowEvent();
        co_return;
    }

    Task<> LoadRewardsAsync() {
        co_await Newest();
        // The opening, a purchase and a claim can all start this method, so the event's state is
        // read after the wait above and not handed in.
        const PlayerWorldEventOperation& event = HeldEvent();
        _premiumLockedGameObject->setActive(!event.IsUnlockedBattlePass());
        _premiumButton->object().setActive(!event.IsUnlockedBattlePass());

        const auto cells = WorldEventQuestCell::AllOf(event.CurrentEventMode(), [this] { OnClaim(); });
        // With rows Claimed, CanClaim, CanClaim and None, completed ends at 3 and lastToClaim at
        // 2. If nothing can be claimed, lastToClaim stays 0, the top of the list.
        int completed = 0, lastToClaim = 0;
        for (int place = 0; place < std::ssize(cells); ++place) {
            const QuestStateType state = cells[place]->State();
            // State() covers the normal reward alone, so a row with just its premium reward open
            // doesn't draw the jump.
            if (state == QuestStateType::CanClaim) lastToClaim = place;
            completed += state == QuestStateType::CanClaim || state == QuestStateType::Claimed;
        }
        const std::string progress =
            formatText("{0}/{1}", completed, int(event.QuestsConfig(event.CurrentEventMode()).size()));
        _missionCompleteText->setText(formatText(Words(LocalizeKeys::KEY_MISSION_WITH_PROGRESS), progress));
        co_await ShowRows(*_scroller, ControlIds::WORLD_EVENT_REWARD, cells);
        // The jump must follow ShowRows, since the index refers to the rows it has just put in.
        _scroller->JumpTo(lastToClaim);
    }

    void OnClaim() {
        // One call claims all reached quests, so the new badges and rewards of several rows may
        // arrive together.
        const PlayerWorldEventOperation::Claimed claimed = HeldEvent().ClaimReachedQuests();
        for (const EventBadge badge : claimed.newBadges)
            ShowToast(Words(LocalizeKeys::GetUnlockBadge(badge)), ToastType::Success);
        if (!claimed.rewards.empty())
            OpenModal(ModalIds::RECEIVED_ITEMS, make<ReceivedItemsModalData>(claimed.rewards));
        // Reloaded even if nothing was granted, so the rows match the event's state again.
        run(LoadRewardsAsync());
    }

    static void OnEnter() {
        const PlayerWorldEventOperation& event = HeldEvent();
        // The choice needs a running event, no mode entered yet and gold in Normal. An ended event
        // takes the direct way too, where EnterHeldEvent tells the player that it is over.
        const bool mayChoose = event.IsCanShow(false) && event.CurrentEventMode() == EventMode::None &&
                               RewardWindow::Saved().PlayerGeneralOperation->GetBadge(
                                   event.EventId(), EventMode::Normal) == EventBadge::Gold;
        if (!mayChoose) return EnterHeldEvent(EventMode::Normal);
        OpenModal(ModalIds::WORLD_EVENT_MODE_DISPLAY, make<WorldEventSelectDifficultModalData>(event.EventId()));
    }

    FIELDS_AND_BASE(WorldEventEnterExitModal, WorldEventModal, _eventBackground, _eventNameText, _missionCompleteText,
                    _premiumLockedGameObject, _premiumButton, _enterButton, _exitButton, _badgeButton, _rankingButton,
                    _container, _scroller)
};
COMPONENT(WorldEventEnterExitModal);

// ---- The choice of a mode, and what each one pays

struct WorldEventSelectDifficultButton : engine::Component {
    EventMode mode{};
    Ref<Object> _recommendGameObject;
    Ref<Button> _clickButton, _rewardInfoButton;

    void Initialize(bool isRecommended, bool isShow) {
        object().setActive(isShow);
        _recommendGameObject->setActive(isRecommended);
        // The mode is read at the click from this button, so the listeners need the button to
        // outlive them.
        UIExtensions::SetClickListener(_clickButton, [this] { EnterHeldEvent(mode); });
        UIExtensions::SetClickListener(_rewardInfoButton, [this] {
            OpenModal(ModalIds::WORLD_EVENT_REWARDS, make<WorldEventRewardsModalData>(mode));
        });
    }

    FIELDS(WorldEventSelectDifficultButton, mode, _recommendGameObject, _clickButton, _rewardInfoButton)
};
COMPONENT(WorldEventSelectDifficultButton);

struct WorldEventSelectDifficultModal : BaseModal<WorldEventSelectDifficultModalData> {
    // The order matters: a button is unlocked by gold in the mode of the button before it.
    std::vector<Ref<WorldEventSelectDifficultButton>> _enterButtons;  ///< from the easiest on
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<WorldEventSelectDifficultModalData> data) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        bool hasHarder = false;
        // Goes from the hardest down, so the first unlocked mode it meets is the one to recommend.
        // The decrement sits in the condition, which keeps the unsigned index from wrapping inside
        // the loop and makes an empty list harmless.
        for (size_t place = _enterButtons.size(); place-- > 0;) {
            // With four buttons and gold in the first two modes, places 1 and 2 are earned. Place
            // 2 is recommended, place 3 is hidden, and place 0 is shown.
            const bool isEarned = place > 0 && RewardWindow::Saved().PlayerGeneralOperation->GetBadge(
                                                   data->eventId, _enterButtons[place - 1]->mode) == EventBadge::Gold;
            // The easiest mode is shown without any badge, but is never the recommended one.
            _enterButtons[place]->Initialize(isEarned && !hasHarder, isEarned || place == 0);
            hasHarder = hasHarder || isEarned;
        }
        co_return;
    }

    FIELDS_AND_BASE(WorldEventSelectDifficultModal, BaseModal, _enterButtons, _closeBtn)
};
COMPONENT(WorldEventSelectDifficultModal);

struct WorldEventRewardsModal : BaseModal<WorldEventRewardsModalData> {
    Ref<Text> _titleText;
    Ref<Button> _closeBtn;
    Ref<VerticalUnlimitedScroller> _scroller;

    Task<> BaseInitialize(Ref<WorldEventRewardsModalData> data) override {
        UIExtensions::SetClickListener(_closeBtn, [] { Close(); });
        _titleText->setText(Words(LocalizeKeys::GetWorldEventRewardTitle(data->eventMode)));
        // The empty function makes AllOf build a preview, without records or claims.
        return ShowRows(*_scroller, ControlIds::WORLD_EVENT_REWARD, WorldEventQuestCell::AllOf(data->eventMode, {}));
    }

    FIELDS_AND_BASE(WorldEventRewardsModal, BaseModal, _titleText, _closeBtn, _scroller)
};
COMPONENT(WorldEventRewardsModal);

}  // namespace Runtime
