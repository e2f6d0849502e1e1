/*
 * Runs the tactical chest: a window that draws items for tickets or an ad, one that lists the
 * rates of each chest level, and one that shows how the ad draw grows. A draw is paid, made and
 * saved at once, and then the rewards window opens. What follows waits in a callback for that
 * window's closing: a refresh, the show of a new chest level, the follow-up to an ad or an offer
 * of tickets. If the level rose, the lack of tickets is passed on to the info window, which makes
 * the offer when it closes.
 */
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingTacticalChestAdsConfig.h"
#include "core/tables/looting/LootingTacticalChestConfig.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Rect.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/timers/features/DailyRewardTimers.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/CollectionParts.h"
#include "looting/ui/collections/tactical/TacticalWindowData.h"
#include "shop/ads/IAAManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/rewards/FlyIconTarget.h"

namespace Runtime {
namespace {

std::string TimesText(int number) { return formatText("x{0}", number); }

// Shared by the chest window and the ads window, so both count the watched ads against the same
// next row.
void ShowAdDrawProgress(CountBar& bar) {
    bar.ShowOrMax(Loot().GetCurrentTacticalWatchedAds(), Loot().GetNextTacticalAdsItem().required);
}

// Tells the info window why it opens. After a level-up it hides the navigation for a moment, and
// with a lack of tickets it offers them on closing.
struct LootingTacticalChestInfoModalData : IModalData {
    LootingTacticalChestInfoModalData(bool isUpgradedLevel, bool isLackResource)
        : isUpgradedLevel(isUpgradedLevel), isLackResource(isLackResource) {}
    bool isUpgradedLevel;
    bool isLackResource;  ///< the tickets don't pay for the last draw again
};

/// Draws tactical items for tickets or an ad.
struct LootingTacticalChestModal : BaseModal<EmptyModalData>, ITacticalUI, IBaseFlyIconTriggered {
    using Rules = CharacterLootingConstant;

    Ref<Text> _chestLevelText, _guaranteeText, _adsLabel, _adsLeftText, _adsTimeText;
    Ref<CountBar> _expBar, _adsBar;
    Ref<PriceButton> _smallDrawButton, _bigDrawButton;
    Ref<CommonButton> _adsButton;
    Ref<Button> _chestInfoButton, _adsInfoButton, _closeBtn;
    Ref<Object> _adsLeftContainer, _adsTimeContainer, _smallDrawDot, _bigDrawDot;
    // The show of a new level
    Ref<RaisedCell> _levelUpContent;
    Ref<engine::Animator> _animator;
    Ref<Object> _levelUpMask, _levelUpEffect, _starLevelPoint;

    // Set by the end event of the level-up animation and polled by ShowChestLevelUPVisualAsync,
    // which clears it before each play.
    bool _isAnimationOver = false;

    static ResourceData Tickets(int number) { return {MoneyType::TacticalTicket, number}; }
    // The count passes through TimesText first, so 10 goes into the phrase as "x10".
    static std::string DrawText(int number) { return formatText(Words("draw_with_number"), TimesText(number)); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        BindButtons();
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            // Other resources change nothing in this window. Spent tickets move only the dots,
            // added ones refresh everything.
            if (message.ResourceId != MoneyType::TacticalTicket) return;
            UpdateDots();
            if (message.IsAdded) UpdateUI();  // what a draw has changed shows only after its items
        });
        Listen<UpdatedTacticalWatchAdsMessage>(LootingScope{}, [this] { SetUpTacticalWatchAds(); });
        UpdateUI();
        const Ref<TacticalTimer> timer = Get<GameplayManager>().TacticalTimer();
        timer->RegisterUI(Ref<ITacticalUI>(this));
        // The callback keeps the timer, so the window is taken off the same object it was
        // registered with.
        WhenClosed([this, timer] { timer->UnregisterUI(Ref<ITacticalUI>(this)); });
        // Closing the window may cut the level-up show short before it clears its mask, so each
        // opening starts with it off.
        SetLevelUpVisual(false);
        // Sent last, when the window is filled and its buttons are bound.
        WorldMessenger::Publish(UIScope{}, InitializedTacticalChestModalMessage{});
        co_return;
    }

    void BindButtons() {
        // Number and cost are copied into the handler, because it runs long after this call has
        // ended.
        const auto sell = [this](PriceButton& button, int number, int cost) {
            button.object().find("label")->get<Text>()->setText(DrawText(number));
            button.SetPrice(Tickets(cost));
            // Life() is taken at the tap, so the draw belongs to the opening in which it was made.
            button.OnCanPay([this, number, cost] { DrawItems(number, cost, false, Life()); });
        };
        sell(*_smallDrawButton, 10, Rules::TACTICAL_SMALL_TICKETS_REQUIRED);
        sell(*_bigDrawButton, 20, Rules::TACTICAL_BIG_TICKETS_REQUIRED);
        Get<TutorialManager>().DefineButton(TutorialKey::GACHA_TACTICAL_BUTTON, _smallDrawButton->get<engine::Rect>());
        _adsButton->SetClickListener([this] { OnDrawAds(); });
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_adsInfoButton, [] { OpenModal(ModalIds::LOOTING_TACTICAL_CHEST_ADS_INFO); });
        UIExtensions::SetClickListener(_chestInfoButton, [] {
            // Opened by hand, so there is neither a level-up to present nor an offer to make.
            OpenModal(ModalIds::LOOTING_TACTICAL_CHEST_INFO, make<LootingTacticalChestInfoModalData>(false, false));
        });
    }

    void UpdateUI() {
        const auto& levels = LootTable<LootingTacticalChestConfig>();
        const int level = Loot().LootingTacticalChestLevel();
        _chestLevelText->setText(std::to_string(level));
        // The bar counts towards the next level: at level 3 the goal is the required value of
        // level 4. At the top level 0 is passed instead, so that no row past the last is asked
        // for.
        _expBar->ShowOrMax(Loot().LootingTacticalChestLevelExp(),
                           level < levels.GetMaxLevel() ? levels.GetData(level + 1).required : 0);
        // Draws still to go: the constant less the draws counted so far.
        const int left =
            Rules::TACTICAL_CHEST_LEGEND_ITEM_DRAW_NUMBER - Loot().LootingTacticalChestLegendItemDrawNumber();
        _guaranteeText->setText(
            formatText(Words("tactical_draw_guarantee_description"), InColor("marked", std::to_string(left))));
        ShowAdDrawProgress(*_adsBar);
        _adsLabel->setText(DrawText(Loot().GetCurrentTacticalAdsItem().drawNumber));
        UpdateDots();
    }

    // Kept apart from UpdateUI so that the dots can follow a payment at once, while the level and
    // its bar wait until the rewards are closed.
    void UpdateDots() {
        _smallDrawDot->setActive(Payment::CanPay(Tickets(Rules::TACTICAL_SMALL_TICKETS_REQUIRED)));
        _bigDrawDot->setActive(Payment::CanPay(Tickets(Rules::TACTICAL_BIG_TICKETS_REQUIRED)));
    }

    // Settles which of three states the ad button is in: ready, waiting for the next ad, or used
    // up for the day. If the limit were 5 with 2 ads watched, the text would read "3/5". A count
    // above the limit is held at 0.
    void SetUpTacticalWatchAds() override {
        const int left = std::max(Rules::TACTICAL_DAILY_ADS_LIMIT - Loot().CurrentDailyWatchedAdsTactical(), 0);
        // Waiting needs ads that are left. Once they are used up the counter at 0 is shown, not
        // the countdown, and the button is off all the same.
        const bool isWaiting = left > 0 && !Loot().ShouldWatchAdsTacticalByTimeCondition();
        _adsLeftText->setText(formatText("{0}/{1}", left, Rules::TACTICAL_DAILY_ADS_LIMIT));
        _adsLeftContainer->setActive(!isWaiting);
        _adsTimeContainer->setActive(isWaiting);
        _adsButton->SetInteractable(left > 0 && !isWaiting);
        UpdateTacticalWatchAds(Loot().GetRemainTimeToWatchAdsTacticalDaily());
    }

    // Changes only the text of the countdown; whether it is visible is settled in
    // SetUpTacticalWatchAds. Time below zero is shown as zero.
    void UpdateTacticalWatchAds(double remainTime) override {
        _adsTimeText->setText(StringExtensions::GetFormatedTime(std::max(remainTime, 0.0)));
    }

    void OnDrawAds() {
        // A tap during a transition or a running ad is dropped, so a second tap can't ask for
        // another ad.
        if (Get<UIManager>().IsTransitioning() || Get<IAAManager>().IsShowingRewardedAd()) return;
        // The callback may come after the window has closed. The reference keeps the object alive
        // until then, and the token taken at the tap tells whether that opening is still on.
        Get<IAAManager>().WatchFor(RewardAdsType::Tactical,
                                   [self = Ref(this), opening = Life()](const IAACallbackData& ad) {
                                       // Read when the ad reports back, not at the tap.
                                       const int number = Loot().GetCurrentTacticalAdsItem().drawNumber;
                                       self->DrawItems(number, 0, ad.useTicket, opening);
                                   });
    }

    /// Without a cost it is for an ad, which pays also when this `opening` of the window is over.
    void DrawItems(int drawTimes, int cost, bool useTicket, engine::Token opening) {
        // A cost of 0 is the only sign of an ad draw, so a draw for tickets must have a cost above
        // 0.
        const bool fromAds = cost == 0;
        // Paying comes first; if it fails, nothing is drawn, saved or shown.
        if (!fromAds && !Payment::TryPay(Tickets(cost), ResourceSpendSourceType::DrawTactical)) return;
        const PlayerLootingOperation::DrawnTacticals drawn = Loot().DrawTacticals(drawTimes, fromAds);
        // Saved before the rewards are shown, so the draw is kept even if the game ends while they
        // are on screen.
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::REWARD_CLAIM);
        // Asked after the payment, so it is about repeating the same draw. Were the cost 10 and 15
        // tickets held, 5 would be left and the flag would be set.
        const bool isLacking = !Payment::CanPay(Tickets(cost));
        // Everything is captured by value, since this runs when DrawItems has long returned. If
        // the opening is over, the window is left untouched, but the ad follow-up and the ticket
        // offer still take place.
        const auto onClose = [=, self = Ref(this), isLevelUp = drawn.IsChestLevelUp] {
            const bool isOpen = !opening.isCancelled();
            // The early return leaves the refresh to the show, and the ticket offer to the info
            // window that ends it.
            if (isOpen && isLevelUp) return engine::run(self->ShowChestLevelUPVisualAsync(isLacking));
            if (isOpen) self->UpdateUI();
            if (fromAds) engine::run(FollowAd(useTicket));
            if (isLacking) OfferSale({MoneyType::TacticalTicket});
        };
        engine::run(UIManager::ShowWhenIdle(ModalIds::LOOTING_TACTICAL_CHEST_REWARDS,
                                            make<LootingTacticalChestRewardsModalData>(drawn.Ids, onClose)));
    }

    // Static because it needs nothing of the window, which may be closed by now. It waits for the
    // UI to be idle before it brings up the ad offer.
    static Task<> FollowAd(bool useTicket) {
        co_await UIManager::Idle();
        co_await DataUtils::ShowOfferAds(useTicket);
    }

    // Runs the new level in order: mask and raised content, animation, a pause, then the info
    // window. The waits carry the Life() token, which ties them to this opening.
    Task<> ShowChestLevelUPVisualAsync(bool isLackResource) {
        co_await StopOnClose();
        SetLevelUpVisual(true);
        const Ref<AnimationHolder> events = _animator->get<AnimationHolder>();
        // Both handlers are set before play, so that no event of the animation is missed. The icon
        // sent here has the one type that Receives accepts.
        events->presentEffect = IfStillOpen([this] {
            _levelUpEffect->setActive(true);
            WorldMessenger::Publish(UIScope{}, StartFlyIconMessage{.SpawnPosition = _animator->object().position(),
                                                                   .FlyIconType = FlyIconType::LevelUpTacticalChest,
                                                                   .ScaleTarget = 0.5f,
                                                                   .StayTime = 0.75f});
        });
        events->onEnd = [this] { _isAnimationOver = true; };
        // Left at true from an earlier show, it would end the wait below at once.
        _isAnimationOver = false;
        PlaySfx(SoundIds::OPEN_NEW_STAGE);
        _animator->play("level_up", 0);
        co_await engine::waitUntil([this] { return _isAnimationOver; }, Life());
        // Holds the result on screen for 2.5 seconds more after the animation has ended.
        co_await engine::delay(2.5f, Life());
        // A find of the hero's, who loots on, may lie above.
        const auto isOnTop = [this] {
            const UIManager& windows = Get<UIManager>();
            // No transition may be running, and the modal in front must be this one, which is told
            // by its path.
            return !windows.IsTransitioning() && windows.CurrentModal()->path() == path();
        };
        co_await engine::waitUntil(isOnTop, Life());
        OpenModal(ModalIds::LOOTING_TACTICAL_CHEST_INFO, make<LootingTacticalChestInfoModalData>(true, isLackResource));
        SetLevelUpVisual(false);
        // Brings the new level and its bar up to date here as well, without relying on the flying
        // icon having landed.
        UpdateUI();
    }

    // The effect goes off in both cases, because it is turned on only by the animation's
    // presentEffect event.
    void SetLevelUpVisual(bool isOn) {
        _levelUpMask->setActive(isOn);
        _levelUpContent->SetRaised(isOn);
        _levelUpEffect->setActive(false);
    }

    bool Receives(FlyIconType type) const override { return type == FlyIconType::LevelUpTacticalChest; }
    // Taken from the star point at each call, so it follows the layout.
    engine::vec3 Position() const override { return _starLevelPoint->position(); }
    void ToggleContainer(bool) override {}
    // The icon may land when the window is no longer alive, hence the check. The refresh makes the
    // new level appear with the landing.
    void Triggered(Ref<FlyIconTriggeredData>) override {
        if (!IsAlive()) return;
        UpdateUI();
        ShowAgain(*_starLevelPoint);
    }

    FIELDS_AND_BASE(LootingTacticalChestModal, BaseModal, _chestLevelText, _guaranteeText, _adsLabel, _adsLeftText,
                    _adsTimeText, _expBar, _adsBar, _smallDrawButton, _bigDrawButton, _adsButton, _chestInfoButton,
                    _adsInfoButton, _closeBtn, _adsLeftContainer, _adsTimeContainer, _smallDrawDot, _bigDrawDot,
                    _levelUpContent, _animator, _levelUpMask, _levelUpEffect, _starLevelPoint)
};
COMPONENT(LootingTacticalChestModal);

/// The rates of each level of the chest.
struct LootingTacticalChestInfoModal : BaseModal<LootingTacticalChestInfoModalData> {
    Ref<Text> _levelText;
    // A given set of lines that LoadInfo fills for the level in view; Browse passes over those
    // that are inactive.
    std::vector<Ref<RarityTag>> _rateLines;
    Ref<Object> _flashLight;
    std::vector<Ref<Object>> _navigation;
    Ref<Button> _previousButton, _nextButton, _closeBtn;

    // The level in view, which need not be the chest's own. LoadInfo keeps it between 1 and the
    // highest level.
    int _level = 1;

    Task<> BaseInitialize(Ref<LootingTacticalChestInfoModalData> data) override {
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_previousButton, [this] { Browse(-1); });
        UIExtensions::SetClickListener(_nextButton, [this] { Browse(1); });
        // The offer waits for the closing, so it does not cover the rates.
        if (data->isLackResource) WhenClosed([] { OfferSale({MoneyType::TacticalTicket}); });
        LoadInfo(Loot().LootingTacticalChestLevel());
        // After a level-up the navigation stays hidden until PresentLevelUpAsync brings it back.
        SetAllActive(_navigation, !data->isUpgradedLevel);
        if (data->isUpgradedLevel) run(PresentLevelUpAsync());
        co_return;
    }

    Task<> PresentLevelUpAsync() {
        ShowAgain(*_flashLight);
        // Gives the flash 0.8 seconds before the player can browse.
        co_await engine::delay(0.8f, Life());
        SetAllActive(_navigation, true);
    }

    void Browse(int by) {
        // Has to come first, because it fills the lines whose state the loop below tests.
        LoadInfo(_level + by);
        ShowAgain(_levelText->object());
        for (const auto& line : _rateLines)
            if (line->object().active()) ShowAgain(line->object());
    }

    void LoadInfo(int level) {
        const auto& levels = LootTable<LootingTacticalChestConfig>();
        // A step past either end lands on the end itself, so Browse can add its 1 or -1 without a
        // check.
        _level = std::clamp(level, 1, levels.GetMaxLevel());
        _levelText->setText(formatText(Words("level_with_value"), _level));
        // At each end the button that leads further is hidden: with 10 levels, level 10 keeps only
        // the previous button and level 1 only the next.
        _previousButton->object().setActive(_level > 1);
        _nextButton->object().setActive(_level < levels.GetMaxLevel());
        // The table rows are copied into the form that RarityTag takes, in the order of the table.
        std::vector<RarityTag::Rate> rates;
        for (const auto& row : levels.GetData(_level).rarityConfigItems)
            rates.push_back({row.rarity, row.star, row.rate});
        RarityTag::ShowRates(_rateLines, rates);
    }

    FIELDS_AND_BASE(LootingTacticalChestInfoModal, BaseModal, _levelText, _rateLines, _flashLight, _navigation,
                    _previousButton, _nextButton, _closeBtn)
};
COMPONENT(LootingTacticalChestInfoModal);

/// How the draw for an ad grows.
struct LootingTacticalChestAdsModal : BaseModal<EmptyModalData> {
    Ref<Text> _currentText, _nextText;
    Ref<CountBar> _adsBar;
    Ref<Button> _closeBtn;

    // Reads the values once on opening and listens to no message, so the numbers stay as they were
    // until it is opened again.
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        _currentText->setText(TimesText(Loot().GetCurrentTacticalAdsItem().drawNumber));
        _nextText->setText(TimesText(Loot().GetNextTacticalAdsItem().drawNumber));
        ShowAdDrawProgress(*_adsBar);
        co_return;
    }

    FIELDS_AND_BASE(LootingTacticalChestAdsModal, BaseModal, _currentText, _nextText, _adsBar, _closeBtn)
};
COMPONENT(LootingTacticalChestAdsModal);

}  // namespace
}  // namespace Runtime
