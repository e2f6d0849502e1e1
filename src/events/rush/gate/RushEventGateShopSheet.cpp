/*
 * Sells rewards for rush coins, each up to a limit. The sheet does not load its items itself: it
 * follows the shop's timer, whose setup callback builds the list and whose ticks write the time
 * until the reset. Each item control reads the bought count and the coins anew for its look and
 * again at the tap, and passes a purchase to RushWindow::Present.
 */
#include "app/launch/GameManager.h"
#include "data/operations/events/PlayerEventRushShopOperation.h"
#include "events/rush/RushWindow.h"
#include "gameplay/timers/events/RushTimers.h"
#include "ui/common/resources/ResourceInfo.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {

// Controls take their data as a shared object, so the plain configuration item is wrapped in one.
struct RushShopItemData : engine::Shared {
    explicit RushShopItemData(RushShopRankRewardDisplayConfigItem item) : configItem(std::move(item)) {}
    RushShopRankRewardDisplayConfigItem configItem;
};

struct RushEventShopItemControl : DataControl<RushShopItemData> {
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<AbstractCommonButton> _buyButton;
    Ref<Text> _nameText, _currentRemainText, _costText;
    RushShopRankRewardDisplayConfigItem _item;

    static PlayerEventRushShopOperation& Shop() { return *Get<SaveLoadManager>().PlayerEventRushShopOperation; }
    // Uses _item, so it holds good once BaseInitialize has stored the item.
    ResourceData Price() const { return {MoneyType::RushEventCoin, _item.cost}; }
    int Bought() const { return Shop().GetCurrentBoughtItem(_item.rewardId); }

    Task<> BaseInitialize(Ref<RushShopItemData> data) override {
        // Kept as a copy, because the button and the resource message need it long after this
        // call. It must be set before UpdateUI, which reads the limit and the cost.
        _item = data->configItem;
        _nameText->setText(ResourceInfo::Name(_item.reward.ResourceId()));
        _costText->setText(std::to_string(_item.cost));
        _buyButton->SetClickListener([this] { OnBuy(); });
        // Coins can change through another item or another part of the game, and that decides
        // whether this one can still be paid.
        Listen<UpdatedResourceMessage>(DataScope{}, [this] { UpdateUI(); });
        UpdateUI();
        return RewardWindow::ShowReward(_resourceItemControl, _item.reward);
    }

    /// It can always be tapped, and then says what is in the way.
    void UpdateUI() {
        _currentRemainText->setText(RushWindow::LeftOfLimit(Bought(), _item.limit));
        // The limit goes before the price: a sold out item never counts as lacking coins. With 3
        // of 3 bought the button gets false, false, true, false; with 1 of 3 and too few coins it
        // gets false, true, true, true.
        const bool isLeft = Bought() < _item.limit, lacksCoins = isLeft && !Payment::CanPay(Price());
        _buyButton->SetInteractable(isLeft && !lacksCoins, lacksCoins, !isLeft || lacksCoins, lacksCoins);
    }

    void OnBuy() {
        // The same order as in UpdateUI, so a player is not led to more coins for an item that
        // can't be bought any more.
        if (Bought() >= _item.limit) return ShowToast(Words("reached_limit"));
        if (!Payment::CanPayElseLead(Price())) return;
        // A refused purchase yields no rows, and then Present neither saves nor shows anything.
        RushWindow::Present(Shop().BuyItem(_item.rewardId), _resourceItemControl->object().position());
    }

    FIELDS_AND_BASE(RushEventShopItemControl, DataControl, _resourceItemControl, _buyButton, _nameText,
                    _currentRemainText, _costText)
};
COMPONENT(RushEventShopItemControl);

struct RushEventGateShopSheet : BaseSheet<EmptySheetData>, IEventRushShopUI {
    Ref<Text> _remainTimeResetText;
    Ref<ControlContainer> _controlContainer;

    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        RewardWindow::FollowTimer(this, Get<GameManager>().EventRushShopTimer);
        return {};
    }

    // Each setup of the timer rebuilds the items, so the counts and the offers on the page are
    // read anew.
    void SetupUpdateEventRushShopTimer() override { run(LoadItemAsync()); }
    void UpdateEventRushShopTimer(double time) override {
        _remainTimeResetText->setText(formatText(Words("reset_in_line"), RewardWindow::TimeLeft(time)));
    }

    Task<> LoadItemAsync() {
        co_await Newest();
        co_await _controlContainer->cleanup();
        for (const auto& item : RushEventShopItemControl::Shop().CurrentRewards()) {
            const Args args{make<RushShopItemData>(item)};
            co_await _controlContainer->show({ControlIds::RUSH_EVENT_SHOP_ITEM, false}, args);
        }
    }

    FIELDS_AND_BASE(RushEventGateShopSheet, BaseSheet, _remainTimeResetText, _controlContainer)
};
COMPONENT(RushEventGateShopSheet);

}  // namespace Runtime
