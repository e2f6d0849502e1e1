// The two games of chance on the event map. A play is paid, drawn, granted and saved at the tap; the motion only shows
// it.
#include <cmath>
#include <map>

#include "characters/CharacterEquipmentHolder.h"
#include "characters/preview/FigurePreviews.h"
#include "core/util/EventExtensions.h"
#include "core/util/MathHelper.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "engine/base/Log.h"
#include "engine/tween/TweenAnimation.h"
#include "events/event_offer/ui/EventWindow.h"
#include "gameplay/timers/event_offer/EventOfferTimers.h"
#include "shop/offers/OfferParts.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/money/KeptSecret.h"
#include "ui/effects/RunningLight.h"
#include "ui/effects/SlotReels.h"

namespace Runtime {

/// How many plays one tap buys.
struct MiniGamePlayOption : engine::Component {
    // The typeId picks the row of the cost table, and that cost covers the whole tap: it is not
    // multiplied by numberCount. The numberCount multiplies the reward and the tournament coins.
    int32_t typeId = 0, numberCount = 1;
    Ref<Object> activeVisual;
    Ref<Button> clickButton;

    FIELDS(MiniGamePlayOption, typeId, numberCount, activeVisual, clickButton)
};
COMPONENT(MiniGamePlayOption);

// Holds everything the two games share: choice, price, payment, draw and grant. A derived game
// supplies its rates window, its set-up and the motion for a result that is already settled.
struct EventOffersMiniGame_Modal : BaseModal<EmptyModalData>, IEventOfferDiscountMiniGameUI {
    static constexpr auto ACTIVITY = IntervalTournamentActivityType::PlayMiniGameEvent;

    std::vector<Ref<MiniGamePlayOption>> _multiSpinButtons;
    Ref<AbstractCommonButton> _spinButton;
    Ref<Button> _closeButton, _infoButton;
    Ref<Text> _currentValueText, _oldPriceText, _bonusTournamentCoinText;
    Ref<Object> _maskToIgnoreClick, _bonusTournamentBadge;
    Ref<CharacterPreview> _characterHolder;
    Ref<MiniGamePlayOption> _multiSpinType;  ///< kept from one opening to the next
    bool _isSpinning = false;

    virtual const char* RatesWindow() const = 0;
    virtual void SetUpGame() = 0;
    // Receives an index into rewardsData, not a slotId. The task must last as long as the motion,
    // because Spin waits for it before it shows the rewards.
    virtual Task<> Present(int rowIndex) = 0;

    static const EventsOfferMiniGameItem& Game() { return EventTables().miniGame; }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Get<TutorialManager>().DefineButton(TutorialKey::EVENT_OFFER_MINI_GAME_PLAY_BUTTON,
                                            _spinButton->get<engine::Rect>());
        UIExtensions::SetClickListener(_closeButton, [this] { CloseOnceOpen(); });
        UIExtensions::SetClickListener(_infoButton, [this] { OpenModal(RatesWindow()); });
        _spinButton->SetClickListener([this] { run(Spin()); });
        for (const Ref<MiniGamePlayOption>& option : _multiSpinButtons)
            UIExtensions::SetClickListener(option->clickButton, [this, option] { Choose(option); });
        // An earlier choice is restored only once the tutorial of this game is completed. Until
        // then each opening starts with the first option, so the list of options must not be
        // empty.
        const bool knowsGame = Get<SaveLoadManager>().PlayerTrackingOperation->IsCompletedTutorialId(
            TutorialId::INTRODUCE_EVENT_OFFER_PLAY_MINI_GAME);
        // This has to come before the purse and the discount timer are followed: their callbacks
        // refresh the price, and Cost() reads _multiSpinType without a null check.
        Choose(_multiSpinType && knowsGame ? _multiSpinType : _multiSpinButtons.front());
        EventMap::OnChange(*this, MoneyType::EventsOfferPlayCoin, [this] { UpdateCurrencyValueText(); });
        Offer::Follow(this, Get<GameplayManager>().EventOfferDiscountMiniGameTimer());
        SetSpinning(false);
        // Closing during a spin ends the coroutine before its own SetSpinning(false), so the
        // restriction on the UIManager has to be lifted here.
        WhenClosed([this] { SetSpinning(false); });
        SetUpGame();
        co_await _characterHolder->ShowCharacter(
            EventOfferConstant::GetGiveCurrencyCharacter(RunningEvent().VisualId()), {}, Life());
    }

    // Marks the chosen option and refreshes what depends on it. With 2 tournament coins for a play
    // and an option of 10 plays the badge reads "+20"; with 0 coins it is hidden.
    void Choose(const Ref<MiniGamePlayOption>& chosen) {
        _multiSpinType = chosen;
        for (const auto& option : _multiSpinButtons) option->activeVisual->setActive(option == chosen);
        const int coins = EventMap::TournamentCoins(ACTIVITY) * chosen->numberCount;
        _bonusTournamentBadge->setActive(coins > 0);
        _bonusTournamentCoinText->setText(formatText("+{0}", coins));
        UpdateCurrencyValueText();
    }

    int Cost() const { return FirstRow(Game().costs, &EventsOfferMiniGameCost::typeId, _multiSpinType->typeId).cost; }
    // The discount is a fraction of the cost, and the result is rounded down in the player's
    // favour. If the fraction were 0.5, a cost of 15 would give 7.5 and a price of 7.
    int Price() const {
        if (!RunningEvent().IsDiscountMiniGame()) return Cost();
        return int(std::floor(float(Cost()) * (1 - EventOfferConstant::MINI_GAME_DISCOUNT)));
    }

    // Runs when the option, the coins held or the discount changes, since each can alter the text.
    // Holding 3 coins at a price of 5 gives "3/5", with only the 3 coloured as lacking.
    void UpdateCurrencyValueText() {
        const BigInt held = EventMap::Purse().GetResource(MoneyType::EventsOfferPlayCoin);
        const std::string amount = NumberExtensions::GetFormatNumber(held);
        // One text: parts of a row would change places in Arabic.
        _currentValueText->setText((held < Price() ? InColor("lacking", amount) : amount) + "/" +
                                   std::to_string(Price()));
        // The old price is the undiscounted cost, so it is shown only while the discount makes it
        // differ in meaning from the price beside it.
        _oldPriceText->object().setActive(RunningEvent().IsDiscountMiniGame());
        _oldPriceText->setText(std::to_string(Cost()));
    }

    // The start or end of the discount matters here only for the price. This window shows no time
    // left, so the tick below does nothing.
    void SetupEventOfferDiscountMiniGameVisual() override { UpdateCurrencyValueText(); }
    void UpdateEventOfferDiscountMiniGameVisual(double) override {}

    // The UIManager is told only when the state really changes, so the repeated calls with false
    // on opening, after a spin and on closing do not lift the restriction twice. The mask and the
    // button are set every time, which also puts a fresh layout in order.
    void SetSpinning(bool isSpinning) {
        if (std::exchange(_isSpinning, isSpinning) != isSpinning) Get<UIManager>().SetRestrictBySpecial(isSpinning);
        _maskToIgnoreClick->setActive(isSpinning);
        _spinButton->SetInteractable(!isSpinning);
    }

    // The figure may not be there yet, as its loading is the last step of opening. A spin then
    // goes on without the animation.
    void Animate(const char* animation) {
        if (const auto figure = _characterHolder->Holder()) figure->SetAnimation(animation, 1, false);
    }

    // The rates are collected in table order, so the chosen position is also the index of the row
    // in rewardsData.
    static int DrawByChance() {
        std::vector<float> rates;
        for (const auto& row : Game().rewardsData) rates.push_back(row.rate);
        return MathHelper::RandomChoiceFollowingDistribution(rates);
    }

    // A scripted result, if there is one, takes the place of chance; a negative index means there
    // is none. The script is asked before the roll count rises, and the count rises once a tap,
    // whatever the number of plays. An index outside the table falls back to row 0, so the table
    // must not be empty, which Spin checks.
    static int Draw(int plays) {
        const int scripted = RunningEvent().TryGetCustomMiniGameRewardIndex(plays);
        RunningEvent().IncreaseMiniGameCustomRollCount();
        const int index = scripted >= 0 ? scripted : DrawByChance();
        return index >= 0 && index < std::ssize(Game().rewardsData) ? index : 0;
    }

    // One tap makes one draw, even for several plays: the drawn reward is multiplied. A reward of
    // 50 with 10 plays pays 500, not ten separate results.
    Task<> Spin() {
        // Makes the window's closing end this coroutine. Between the payment and the save there is
        // no co_await, so closing cannot fall between paying and receiving.
        co_await StopOnClose();
        if (_isSpinning || Game().rewardsData.empty()) co_return;
        // The price is fixed once here, so the amount checked is the amount taken.
        const ResourceData price(MoneyType::EventsOfferPlayCoin, Price());
        if (!Payment::CanPay(price)) co_return ShowToast(Words("not_enough_resource"));

        const int plays = _multiSpinType->numberCount;
        const std::string season = std::to_string(RunningEvent().EventId());
        constexpr auto source = ResourceEarnSourceType::EventOfferMiniGame;
        SetSpinning(true);
        EventMap::Purse().RemoveResource(price, ResourceSpendSourceType::EventOfferMiniGame, season);
        RunningEvent().RollSpinEventMiniGame(plays);
        const int result = Draw(plays);
        ResourceRows granted =
            EventMap::Purse().AddResource(Game().rewardsData[size_t(result)].reward * float(plays), source, season);
        // The tournament coins join the same list, so that the secret during the motion and the
        // popup afterwards cover them too.
        for (const ResourceData& coins : EventMap::GiveTournamentCoins(ACTIVITY, plays, source, ""))
            granted.push_back(coins);
        // Saved before the first wait that follows the grant, so a player who leaves during the
        // motion keeps the result.
        EventMap::Save();

        Animate("Win");
        {
            // The secret lasts exactly as long as this block, so it is over once the motion has
            // ended and before the popup shows the rewards.
            const KeptSecret secret(granted);
            co_await Present(result);
        }
        co_await engine::delay(0.3f, Life());
        Animate(Anim::IDLE);
        DataUtils::DisplayRewards(granted, {}, {.shouldOpenPopup = true});
        co_await engine::delay(0.2f, Life());
        SetSpinning(false);
    }

    FIELDS_AND_BASE(EventOffersMiniGame_Modal, BaseModal, _multiSpinButtons, _spinButton, _closeButton, _infoButton,
                    _currentValueText, _oldPriceText, _bonusTournamentCoinText, _maskToIgnoreClick,
                    _bonusTournamentBadge, _characterHolder)
};

// ---- The wheel

struct EventOffersMiniGame_LuckyWheel_Item : engine::Component {
    // Matches the slotId of a reward row, so an item finds its reward by this id and not by its
    // place in the layout.
    int32_t _id = 0;
    Ref<Image> _rewardImage;
    Ref<Text> _amountText;
    LoadedIcon _icon;

    void Initialize(engine::Token whileOpen) {
        const ResourceData& reward =
            FirstRow(EventTables().miniGame.rewardsData, &EventsOfferMiniGameItemReward::slotId, _id).reward;
        _icon.Replace({_rewardImage}, ResourceInfo::Icon(reward.ResourceId()), whileOpen);
        run(ResourceInfo::ShowAmount(_amountText, reward.ResourceId(), reward.ResourceNumberBigInt(), whileOpen));
    }

    FIELDS(EventOffersMiniGame_LuckyWheel_Item, _id, _rewardImage, _amountText)
};
COMPONENT(EventOffersMiniGame_LuckyWheel_Item);

struct EventOffersMiniGame_LuckyWheel_Modal : EventOffersMiniGame_Modal {
    Ref<RunningLight> _wheel;

    const char* RatesWindow() const override { return ModalIds::EVENT_OFFER_MINI_GAME_RATE; }
    // Clears the light left by an earlier spin, then fills the items again, because the rewards
    // come from the table of the running event.
    void SetUpGame() override {
        _wheel->Clear();
        for (const auto& item : object().findAllBelow<EventOffersMiniGame_LuckyWheel_Item>(true))
            item->Initialize(Life());
    }
    // The light runs to a row index while the items look up their reward by slotId. The order of
    // the lights must therefore follow the order of rewardsData, or the wheel would stop on
    // another reward than the one paid.
    Task<> Present(int rowIndex) override { return _wheel->RunTo(rowIndex, Life()); }

    FIELDS_AND_BASE(EventOffersMiniGame_LuckyWheel_Modal, EventOffersMiniGame_Modal, _wheel)
};
COMPONENT(EventOffersMiniGame_LuckyWheel_Modal);

// ---- The slot machine

struct EventOffersMiniGame_SlotMachine_Modal : EventOffersMiniGame_Modal {
    Ref<SlotReels> _reels;
    Ref<engine::TweenAnimation> _handleAnimator;

    const char* RatesWindow() const override { return ModalIds::EVENT_OFFER_MINI_GAME_RATE_SLOTMACHINE; }
    void SetUpGame() override {
        WhenClosed([this] { _reels->Halt(); });
    }
    // Turns the drawn row into what the reels need: the kind of reward as the symbol and the row's
    // required value. The handle is restarted so that its motion plays from the beginning at each
    // spin.
    Task<> Present(int rowIndex) override {
        const EventsOfferMiniGameItemReward& row = Game().rewardsData[size_t(rowIndex)];
        const auto kind =
            EventsOfferMiniRewardsTypeExtensions::GetRewardType(row.reward.resourceType, row.reward.resourceId);
        _handleAnimator->restart();
        return _reels->Roll(int(kind), row.required, Life());
    }

    /// For developers: logs what a thousand draws give.
    void TestRaritySpin() {
        constexpr int draws = 1000;
        for (const auto& row : Game().rewardsData)
            engine::log::info(
                formatText("Reward: Slot {0} - Required {1} - Rate {2}", row.slotId, row.required, row.rate));
        // Uses DrawByChance and not Draw, so scripted results do not distort the figures and the
        // player's roll count stays as it is. Counts are kept by slotId: 125 hits in 1000 draws
        // are logged as 12.50%.
        std::map<int, int> counts;
        for (int i = 0; i < draws; ++i) ++counts[Game().rewardsData.at(size_t(DrawByChance())).slotId];
        for (const auto& [slotId, count] : counts)
            engine::log::info(
                formatText("Slot Id: {0} - Count: {1} - Ratio: {2:0.00}%", slotId, count, 100.0 * count / draws));
    }

    FIELDS_AND_BASE(EventOffersMiniGame_SlotMachine_Modal, EventOffersMiniGame_Modal, _reels, _handleAnimator)
};
COMPONENT(EventOffersMiniGame_SlotMachine_Modal);

}  // namespace Runtime
