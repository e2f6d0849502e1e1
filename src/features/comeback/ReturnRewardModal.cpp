// The comeback: its window, and its pages of gifts, quests and packs.
#include "app/launch/GameManager.h"
#include "app/ui/SheetContainerModal.h"
#include "core/tables/features/ReturnRewardConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/operations/features/PlayerReturnRewardOperation.h"
#include "features/quests/Days.h"
#include "features/quests/MilestoneBar.h"
#include "features/quests/QuestList.h"
#include "features/quests/RewardWindow.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "shop/ui/ProductCards.h"
#include "ui/common/CharacterTabToggle.h"

namespace Runtime {
namespace {

using namespace RewardWindow;

constexpr auto COMEBACK_SOURCE = ResourceEarnSourceType::ReturnReward;

PlayerReturnRewardOperation& Comeback() { return *Saved().PlayerReturnRewardOperation; }
// Looked up anew on each call. The sheets below take their gifts, quests, milestones and packs
// from this one row.
const ReturnRewardConfigItem& ComebackRow() {
    return Get<DataConfigManager>().GetData<ReturnRewardConfig>()->GetData();
}

// The frame around the three pages. It owns the tabs and the clock, while each page listens for
// UpdatedReturnRewardMessage and redraws itself.
struct ReturnRewardModal : SheetContainerModal<EmptyModalData>, IReturnRewardTimerUI {
    Ref<Button> _closeButton;
    Ref<Text> _timerText;
    std::vector<Ref<CharacterTabToggle>> _toggles;

    // The keys are the indexes that the tabs pass to LoadSheetByIndex, so the order of _toggles
    // has to match them: 0 gifts, 1 quests, 2 packs.
    Pages SheetDictionary() const override {
        return {{0, {SheetIds::RETURN_REWARD_LOGIN}},
                {1, {SheetIds::RETURN_REWARD_QUEST}},
                {2, {SheetIds::RETURN_REWARD_PACKS}}};
    }

    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        UIExtensions::SetClickListener(_closeButton, [] { Close(); });
        FollowTimer(this, Get<GameManager>().ReturnRewardTimer);
        const auto show = [this](int index) { return LoadSheetByIndex(index, true); };
        // The tab to open first is chosen by the operation and not fixed at 0. `show` is passed in
        // so that choosing a tab loads its page.
        co_await CharacterTabToggle::InitAll(_toggles, Comeback().CheckOpenSheetPriority(), show, Life());
    }

    void SetupReturnRewardVisual() override {
        // Without a triggered login streak there is no comeback to show, so the window closes
        // itself. CloseOnceOpen is used because this can be called while the window is still
        // opening.
        if (!Comeback().IsTriggeredLoginStreak()) CloseOnceOpen();
    }
    void UpdateCurrentReturnRewardTime(double time) override { _timerText->setText(TimeLeft("end_in", time)); }

    FIELDS_AND_BASE(ReturnRewardModal, SheetContainerModal, _closeButton, _timerText, _toggles)
};
COMPONENT(ReturnRewardModal);

// ---- Gifts

struct ReturnRewardLoginSheet : BaseSheet<EmptySheetData> {
    Ref<DayCells> _days;
    Ref<AbstractCommonButton> _claimButton;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        _claimButton->SetClickListener([this] { OnClaim(); });
        Listen<UpdatedReturnRewardMessage>(DataScope{}, [this] { SetUpVisualLoginStreak(); });
        SetUpVisualLoginStreak();
        std::vector<ResourceRows> gifts;
        for (const auto& day : ComebackRow().returnLoginResources) gifts.push_back(day.reward);
        return _days->Show(gifts);
    }

    // Asks the operation for the whole state each time and keeps none here, so it can be run again
    // after any change.
    void SetUpVisualLoginStreak() {
        _claimButton->SetInteractable(Comeback().CanClaimAnyLoginStreakReward());
        _days->SetupVisual(Comeback().CurrentLoginStreak(),
                           [](int dayId) { return Comeback().CanClaimLoginStreakReward(dayId); });
    }

    // With day 1 claimed and days 2 and 3 ready, one press marks and pays 2 and 3, then shows both
    // in one list. Each day is checked and marked before its reward is added, and the save follows
    // once after the loop.
    void OnClaim() {
        ResourceRows granted;
        for (const ReturnRewardReturnLoginResources& day : ComebackRow().returnLoginResources) {
            if (!Comeback().CanClaimLoginStreakReward(day.returnLoginDayId)) continue;
            Comeback().ClaimLoginStreakReward(day.returnLoginDayId);
            // The day's id goes along with the source, so each payment can be told apart by day.
            Append(granted, Wallet().AddResources(day.reward, COMEBACK_SOURCE, std::to_string(day.returnLoginDayId)));
        }
        SaveAndShow(granted, _claimButton->object().position());
    }

    FIELDS_AND_BASE(ReturnRewardLoginSheet, BaseSheet, _days, _claimButton)
};
COMPONENT(ReturnRewardLoginSheet);

// ---- Quests

struct ReturnRewardQuestSheet : BaseSheet<EmptySheetData> {
    Ref<MilestoneBar> _milestones;
    Ref<DayTabs> _dayTabs;
    Ref<QuestList> _quests;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        std::vector<MilestoneBar::Milestone> milestones;
        for (const ReturnRewardQuestMilestones& row : ComebackRow().questMilestones)
            milestones.push_back({row.questMilestoneId, row.questMilestoneRequired, row.reward});
        // The bar gets its answers through these two functions, so it needs to know nothing of the
        // comeback.
        const MilestoneBar::Rules rules{[](int id) { return Comeback().IsClaimedQuestMilestone(id); },
                                        OnClaimRewardMilestone};
        co_await _milestones->Show(milestones, rules);
        // The operation answers with an index from 0, while the tabs and the quest table use day
        // ids from 1: index 0 opens day 1.
        const int firstDay = Comeback().GetTheDayIndexShouldDisplay() + 1;
        // The tabs are filled before the listener below is added, because that listener redraws
        // their marks.
        ShowTabs(firstDay);
        Listen<UpdatedReturnRewardMessage>(DataScope{}, [this] { _dayTabs->UpdateNotiUI(); });
        co_await LoadQuestByDay(firstDay);
    }

    // `open` is a function and not a number, so the tabs can ask for the streak again if it grows
    // while the page is shown.
    void ShowTabs(int chosen) {
        _dayTabs->Show({.open = [] { return Comeback().CurrentLoginStreak(); },
                        .chosen = chosen,
                        .canClaim = [](int dayId) { return Comeback().CanClaimReturnRewardQuest(dayId); },
                        .show = [this](int dayId) { run(LoadQuestByDay(dayId)); }});
    }

    // Fills the one list again for the chosen day. The day must have a row in the table, from
    // which the list takes its quests.
    Task<> LoadQuestByDay(int dayId) {
        const auto& day = FirstRow(ComebackRow().questByDays, &ReturnRewardQuestByDays::questDayId, dayId);
        const auto changed = [this] {
            _dayTabs->UpdateNotiUI();
            _milestones->UpdateProgress();
        };
        // `book` fetches the day's progress at each call, so the list doesn't work from an old
        // copy. bind_front fixes the day as the first argument of OfficialClaim, and the list
        // supplies the quest and the place.
        return _quests->Show({.book = [dayId] { return Comeback().GetQuestsOfDay(dayId); },
                              .quests = day.questConfigItem,
                              .claim = std::bind_front(OfficialClaim, dayId),
                              .cell = ControlIds::RETURN_REWARD_QUEST_ITEM,
                              .changed = changed});
    }

    // Pays a quest and then marks it claimed. The check at the top is made again at the press, so
    // a button drawn earlier can't pay for a quest that is no longer claimable.
    static void OfficialClaim(int dayId, const QuestConfigItem& quest, engine::vec3 place) {
        if (!Comeback().GetQuestsOfDay(dayId).CanClaim(quest)) return;
        const ResourceRows& rewards = quest.DefaultLevel().rewards;
        const ResourceRows granted = Wallet().AddResources(rewards, COMEBACK_SOURCE, std::to_string(quest.questId));
        // Only the first reward decides the coins: if it is 50 of some money, 50 quest coins are
        // granted beside it. A quest with no rewards, or whose first one isn't money, gives none.
        // The empty test must come first, as the next one reads element 0.
        if (!rewards.empty() && rewards[0].resourceType == ResourceType::Money)
            GrantCoins(MoneyType::ReturnRewardQuestCoin, rewards[0].resourceNumber, COMEBACK_SOURCE, quest.questId,
                       place);
        // Marked before SaveAndShow, so that the save holds the reward and the claim together.
        Comeback().ClaimReturnRewardQuest(dayId, quest, 0);
        SaveAndShow(granted, place);
    }

    // Marks the milestone before paying it, and saves both in one go. Its payments carry a source
    // of their own, apart from that of the quests.
    static void OnClaimRewardMilestone(const MilestoneBar::Milestone& milestone, engine::vec3 place) {
        if (!Comeback().CanClaimQuestMilestone(milestone.id)) return;
        Comeback().ClaimQuestMilestone(milestone.id);
        SaveAndShow(Wallet().AddResource(milestone.reward, ResourceEarnSourceType::ReturnRewardMilestone,
                                         std::to_string(milestone.id)),
                    place);
    }

    FIELDS_AND_BASE(ReturnRewardQuestSheet, BaseSheet, _milestones, _dayTabs, _quests)
};
COMPONENT(ReturnRewardQuestSheet);

// ---- Packs

struct ReturnPackData : engine::Shared {
    explicit ReturnPackData(IAPProductId packId) : PackId(packId) {}
    IAPProductId PackId;  ///< `None`: the free one
};

// One cell for both kinds of pack: the free one with its own button and rewards, or a product
// drawn by the store's card. Either can be taken once a day, and the stock signs are shared.
struct ReturnRewardPackItemControl : DataControl<ReturnPackData> {
    Ref<ProductCard> _storePack;
    Ref<Object> _freePack, _onSale, _soldOut;
    Ref<AbstractCommonButton> _freeButton;
    Ref<ControlContainer> _freeRewards;
    Ref<Text> _leftInStockText;
    IAPProductId _packId = IAPProductId::None;

    bool IsFree() const { return _packId == IAPProductId::None; }

    Task<> BaseInitialize(Ref<ReturnPackData> data) override {
        // Must come first, since IsFree reads it and everything below depends on the answer.
        _packId = data->PackId;
        _freePack->setActive(IsFree());
        _storePack->object().setActive(!IsFree());
        _freeButton->SetClickListener([this] { OnClaimFree(); });
        Listen<UpdatedReturnRewardMessage>(DataScope{}, [this] { UpdateUI(); });
        UpdateUI();
        if (IsFree()) return ResourceItemControl::ShowAll(_freeRewards, ComebackRow().dailyFreeRewards);
        // The refresh is wrapped because a purchase can finish after the page is gone, when there
        // is nothing left to redraw.
        return _storePack->Show(ProductCard::Row(_packId), {.refresh = IfStillOpen([this] { UpdateUI(); })});
    }

    // The two kinds keep their daily record in different places, but the rest is the same: a taken
    // pack shows "0/1" left and the sold-out sign, one still to be had shows "1/1".
    void UpdateUI() {
        const bool isTaken = IsFree() ? Comeback().ReturnRewardIsClaimedFreePackToday()
                                      : Comeback().CheckIfThePackIsBoughtToday(_packId);
        _freeButton->SetInteractable(!isTaken);
        _onSale->setActive(!isTaken);
        _soldOut->setActive(isTaken);
        _leftInStockText->setText(formatText(Words("daily_limit_with_number"), isTaken ? "0/1" : "1/1"));
    }

    void OnClaimFree() {
        // The operation decides and marks in one call. If it refuses, nothing is paid or saved.
        if (!Comeback().ClaimFreePack()) return;
        SaveAndShow(
            Wallet().AddResources(ComebackRow().dailyFreeRewards, COMEBACK_SOURCE, "claim_free_pack_return_reward"),
            _freeButton->object().position());
    }

    FIELDS_AND_BASE(ReturnRewardPackItemControl, DataControl, _storePack, _freePack, _onSale, _soldOut, _freeButton,
                    _freeRewards, _leftInStockText)
};
COMPONENT(ReturnRewardPackItemControl);

// Lists the packs with the free one first and the rest in the table's order. Each is awaited
// before the next is added, which keeps that order.
struct ReturnRewardPackSheet : BaseSheet<EmptySheetData> {
    Ref<ControlContainer> _container;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        co_await Add(IAPProductId::None);
        for (const ReturnRewardReturnPack& pack : ComebackRow().returnPacks) co_await Add(pack.returnPackId);
    }

    Task<int> Add(IAPProductId packId) {
        return _container->show({ControlIds::RETURN_REWARD_PACK_ITEM, false}, {make<ReturnPackData>(packId)});
    }

    FIELDS_AND_BASE(ReturnRewardPackSheet, BaseSheet, _container)
};
COMPONENT(ReturnRewardPackSheet);

}  // namespace
}  // namespace Runtime
