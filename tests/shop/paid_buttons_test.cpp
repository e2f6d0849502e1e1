// Every button that starts an ad or a purchase, wherever it stands.
#include <set>

#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "app/ui/Window.h"
#include "core/tables/shop/HiddenStashConfig.h"
#include "core/types/TypeExtensions.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniEventClaims.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/controls/ScrollView.h"
#include "event_offer/EventMapTest.h"
#include "features/investor/InvestorModal.h"
#include "features/lucky_wheel/LuckyWheelRules.h"
#include "looting/ui/LootingWindowData.h"
#include "play/player/ControlLooks.h"
#include "shop/ads/IAAManager.h"
#include "shop/purchase/IAPManager.h"
#include "shop/ui/StoreButton.h"
#include "support/EveryWindow.h"
#include "support/GameState.h"
#include "support/LatePlayer.h"
#include "ui/common/CharacterTabToggle.h"
#include "ui/common/ScrollToCard.h"
#include "ui/common/money/PriceButton.h"

namespace Runtime {
namespace {

using engine::Clickable;
using engine::Object;
using engine::Ref;

using Buttons = std::map<std::string, Ref<Clickable>>;  // by their ways through the window

// Drives real windows through their paid buttons: forAll walks windows and tabs, show opens one
// page, buttons lists what can be tapped there, and a check works on one button. The checks share
// `_page`, which says what show opens, and `_isTested`, which says what buttons lists. Controls
// are passed on as paths and not as references, because show builds the window anew and an old
// reference would point to the closed one.
class PaidButtons : public EventMapTest {
protected:
    // The late player is made while the remote events are already in force. The second restart
    // makes the tests begin with what is loaded again, not with what Make left in memory.
    void beLate() {
        restartWithRemote(LatePlayer::Events());
        LatePlayer::Make();
        restart();
    }

    /// For each button and each page of tabs. A check may open the page anew, and finds its button by the path.
    template <class Check>
    void forAll(const std::vector<OpenableWindow>& windows, Check check) {
        // Without a count, a walk that finds no button at all would pass, since no check would
        // have run.
        int count = 0;
        for (const OpenableWindow& window : windows) {
            if (window.id.ends_with("-2")) continue;  // another look of the same
            // Kept for the whole window and not for one page, so a button outside the tabs, whose
            // path is the same on all of them, is checked once.
            std::set<std::string> checked;
            const auto isNew = [&](const auto& button) { return checked.insert(button.first).second; };
            _page = {window};
            // Tab -1 is the page that the window opens with. With three tabs the walk goes through
            // -1, 0, 1 and 2, then show refuses 3, isThere stays false and the loop ends. A window
            // that does not open ends at -1, and one without tabs ends at 0.
            for (bool isThere = true; isThere; ++_page.tab) {
                isThere = false;
                // The page is opened again before each search, because the check before it may
                // have bought something, closed the window or gone elsewhere.
                while (show()) {
                    isThere = true;
                    const Buttons there = buttons();
                    // The predicate also marks: it inserts the paths that it meets and stops at
                    // the first one not yet in the set. One round therefore marks one new button,
                    // and when all are known the page is done.
                    const auto next = std::ranges::find_if(there, isNew);
                    if (next == there.end()) break;
                    SCOPED_TRACE(window.id + ", page " + std::to_string(_page.tab) + ", " + next->first);
                    check(next->first);
                    ++count;
                }
            }
        }
        EXPECT_GT(count, 4);
    }

    /// Opens the page anew. False when there is no such one.
    bool show() {
        // The order matters: windows close first, then the free things are taken, and then the
        // page opens, so that it is built from the state in which ads and purchases are offered.
        finish(Visit({}, 0));  // closes all
        runUntil([] { return !Get<UIManager>().IsCovered(); });
        takeWhatIsFree();
        const std::string& id = _page.window.id;
        OpenModal(id, _page.window.data);
        run(0.1f);
        settle();
        const Ref<engine::Modal> modal = Get<UIManager>().FindModal(id);
        // For tab -1 it is enough that the window has opened. Any other tab needs the toggles
        // below, so a missing window is ruled out here before it is dereferenced.
        if (!modal || _page.tab < 0) return bool(modal);
        const auto tabs = modal->object().findAllBelow<CharacterTabToggle>();
        // This is what ends the walk in forAll: the first index past the last toggle reports that
        // there is no such page.
        if (_page.tab >= std::ssize(tabs)) return false;
        tabs[size_t(_page.tab)]->setIsOn(true);
        settle();
        run(0.3f);
        return true;
    }

    static bool startsAdOrPurchase(const Object& button) {
        return button.get<CommonAdsButton>() || button.get<StoreButton>();
    }
    // A button without a price, with a price in something other than money, or with a price of
    // zero is left out. The check for prices taps with one less than the price, which needs at
    // least one to take away.
    static bool hasPrice(const Object& button) {
        const auto price = button.get<PriceButton>();
        return price && price->Price() && price->Price()->resourceType == ResourceType::Money &&
               price->Price()->resourceNumber > 0;
    }

    /// Those of the page that are tested, and take taps.
    Buttons buttons() const {
        Buttons found;
        const Ref<engine::Modal> modal = Get<UIManager>().FindModal(_page.window.id);
        if (!modal) return found;
        for (const Ref<Clickable>& control : modal->object().findAllBelow<Clickable>()) {
            const Object& button = control->object();
            // A disabled control is no entry at all, so for the callers a button that has gone
            // deaf looks the same as one that has gone away.
            if (!control->canClick() || !_isTested(button)) continue;
            std::string path;
            // Climbs from the button to the window and puts each name in front, which gives a path
            // such as "list#0/card#2/_buyBtn#1/". The sibling index keeps cards of the same name
            // apart; without it they would overwrite each other in the map.
            for (const Object* part = &button; part != &modal->object(); part = part->parent())
                path = part->name() + "#" + std::to_string(part->siblingIndex()) + "/" + path;
            found[path] = control;
        }
        return found;
    }

    Ref<Clickable> scrollTo(const std::string& path) {
        // Indexing the temporary map gives an empty reference for an unknown path, which the next
        // line turns into nullptr.
        const Ref<Clickable> button = buttons()[path];
        if (!button) return nullptr;
        // Scrolls just when the button is in a list and no point of it can be reached; a button
        // already in view stays where it is.
        if (const auto list = button->object().findAbove<engine::ScrollView>(); list && !ReachablePoint(*button))
            finish(ScrollToCard(list, &button->object(), {}));
        return button;
    }

    /// False when it answers neither with an ad nor with the way to the store.
    bool ask(const std::string& path) {
        const Ref<Clickable> button = scrollTo(path);
        if (!button) return false;
        // The point itself is not used for the tap. It proves that a finger could reach the
        // button, as calling onClick directly would work even on a covered one.
        const std::optional<engine::vec2> point = ReachablePoint(*button);
        if (!point) return false;
        // Two clicks without a frame between them stand for a hasty double tap. The callers then
        // expect one payment or one ticket, so a button that starts twice is noticed.
        for (int twice = 0; twice < 2; ++twice) button.as<engine::Button>()->onClick();
        run(0.1f);
        return Get<IAPManager>().IsPending() || Get<IAAManager>().IsShowingRewardedAd();
    }

    // Words and greyness in one string, so that a single comparison before and after shows whether
    // a refusal has changed the button. "none" also stands for a button that takes no taps at the
    // moment.
    std::string look(const std::string& path) const {
        const Buttons there = buttons();
        const auto button = there.find(path);
        return button == there.end() ? "none"
                                     : WordsOf(*button->second) + (LooksRefused(*button->second) ? " (grey)" : "");
    }

    /// Without what the stalls earn meanwhile.
    static std::map<MoneyType, engine::BigInt> purse() {
        static const std::set earned{MoneyType::Gold, MoneyType::GoldEventOffer, MoneyType::EventRankCurrency};
        std::map<MoneyType, engine::BigInt> amounts;
        for (const MoneyType money : engine::enumValues<MoneyType>())
            if (!earned.contains(money)) amounts[money] = owned(money);
        return amounts;
    }
    /// Also what waits for its next season.
    static int paid() {
        // Purchases, kept products and watched ads are added up, so one payment of either kind
        // raises the sum by one and the check need not know which kind the button starts.
        const PlayerShopOperation& shop = *player().PlayerShopOperation;
        return shop.GetTotalIAPCount() + int(shop.KeptProducts().size()) +
               player().PlayerGeneralOperation->NumberWatchedAds();
    }

    // Three rounds on one button: refused, paid, and paid again while the windows close. The
    // refusal must leave look and purse as they were, and each payment must raise paid by one, for
    // example from 7 to 8 and then to 9.
    void paysOnceAndGoesOn(const std::string& path) {
        const std::string before = look(path);
        const auto money = purse();
        ASSERT_TRUE(ask(path));
        answerStore(false);
        if (_page.window.id == ModalIds::OFFLINE_REWARDS) return;  // closes with the plain amount
        EXPECT_EQ(look(path), before);
        EXPECT_EQ(purse(), money);

        const int count = paid();
        ASSERT_TRUE(ask(path)) << "after a refusal";
        answerStore();
        EXPECT_EQ(paid(), count + 1);
        // Must be read before show on the next line, which opens the page anew and would hide
        // whether the button had outlived its purchase.
        const bool isStillThere = buttons().contains(path);
        // A page or button that is gone after the purchase is sold out, which is a good end and
        // not a failure.
        if (!show() || !buttons().contains(path)) return;
        lastToast.clear();
        if (!ask(path)) {  // a window that closes with its purchase may have nothing more to sell
            // Silence is a failure just for a button that stayed in place after the purchase; it
            // has to start something or say why not.
            EXPECT_FALSE(isStillThere && lastToast.empty()) << "nothing answers";
            return;
        }
        // Started before the answer, so that the windows are already closing when the payment
        // arrives. The payment has to count all the same.
        engine::run(closeBehindTheStore());
        answerStore();
        EXPECT_EQ(paid(), count + 2);
    }

    void takesOneTicket(const std::string& path) {
        // Sets the same tickets and gold before both pictures of the state. The spent ticket and
        // gold earned meanwhile thus cancel out and cannot pass for a reward.
        const auto state = [] {
            setOwned(MoneyType::SkipAds, 2);
            setOwned(MoneyType::Gold, 0);
            return GameState::Now();
        };
        // Taken after the page has opened, since show sets the tickets to zero and would undo the
        // two given here.
        const GameState before = state();
        EXPECT_FALSE(ask(path)) << "an ad is shown";
        // From 2 to 1 although ask clicks twice: the second click must not take another ticket.
        EXPECT_EQ(owned(MoneyType::SkipAds), 1);
        const auto isCounted = [](const std::string& name) {  // by any ad, or all the time
            return name.starts_with("clock ") || name.starts_with("button ") || name.find("Quest") != name.npos ||
                   name.find("Playing") != name.npos || name.find("TimePlay") != name.npos;
        };
        // Here a difference is wanted. An empty text would mean that the ticket is gone and
        // nothing but the ignored counters has moved.
        EXPECT_NE(state().DifferencesTo(before, isCounted), "") << "nothing is paid";
    }

    void takesItsPriceOrLeadsToMore(const std::string& path) {
        // A copy, because the button that it comes from is gone once show opens the page again
        // below.
        const ResourceData price = *buttons()[path]->object().get<PriceButton>()->Price();
        // Gives the player an amount, taps once and returns how much of it was taken. With a price
        // of 30, a tap with 29 must return 0, and one with 100,000 must return at most 30.
        const auto tapWith = [&](const engine::BigInt& amount) {
            setOwned(price.ResourceId(), amount);
            lastToast.clear();
            const Ref<Clickable> button = scrollTo(path);
            EXPECT_TRUE(button) << "deaf";
            if (button) button.as<engine::Button>()->onClick();
            settle();
            return amount - owned(price.ResourceId());
        };
        // An answer is a toast or any change of the top window, be it another one above this or
        // this one closed.
        const auto isAnswered = [this] {
            const Ref<engine::Modal> top = Get<UIManager>().CurrentModal();
            return !lastToast.empty() || top != Get<UIManager>().FindModal(_page.window.id);
        };
        EXPECT_EQ(tapWith(price.ResourceNumberBigInt() - 1), 0) << "one is missing";
        const bool showsItself = _page.window.id.find("shop") != std::string::npos;  // its own cards of gems
        EXPECT_TRUE(showsItself || isAnswered()) << "one is missing, and nothing answers";
        // Opened again because the tap with too little may have led to another window. A button
        // that is no longer there has nothing left to prove.
        if (show() && buttons().contains(path)) EXPECT_LE(tapWith(100'000), price.ResourceNumberBigInt());
    }

    static engine::Task<> closeBehindTheStore() {
        // Waits for the panel that stands for the store or the ad, so that the windows close
        // beneath an open payment and not before it.
        co_await engine::waitUntil([] { return engine::isTestPanelOpen(); });
        WorldMessenger::Publish(UIScope{}, HideAllModalMessage{false, 0});
    }

    // Decides what buttons lists, and through it what forAll visits. A test that wants other
    // buttons sets it before the walk begins.
    bool (*_isTested)(const Object& button) = startsAdOrPurchase;

private:
    /// What is free would stand in place of the ads, and tickets would skip them.
    static void takeWhatIsFree() {
        // Runs for every page that is opened, so each step below is either harmless when repeated
        // or guarded by a question whether it can still be done.
        for (const MoneyType money : {MoneyType::SkipAds, MoneyType::LuckyWheelSpin}) setOwned(money, 0);
        LuckyWheelRules::CompleteIntroduction();
        player().PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::INTRODUCE_BOOST_ADS);
        for (const EventId event : EventIdExtenstions::GetYearlyEventIds()) {
            MiniEventClaims::StartCoins(event);
            MiniEventClaims::DailyCoins(event);
        }
        PlayerShopOperation& shop = *player().PlayerShopOperation;
        for (const ShopDailyRewardType gift : engine::enumValues<ShopDailyRewardType>())
            if (shop.IsUnlocked(gift) && shop.CanClaimDailyRewards(gift)) shop.ClaimDailyRewards(gift);
        // Counts on from the present number, so it stops at 50 kills and adds none on the next
        // page.
        for (int wins = shop.HiddenStashKilled(); wins < 50; ++wins) shop.IncreaseHiddenStashKill();
        if (const auto& step = shop.GetCurrentHiddenStashRewardItem(); step.isFree && shop.CanClaimAnyHiddenStash())
            shop.ClaimedHiddenStashMilestone(step.rewardId);
        if (event().IsInEvent() && event().CanClaimDailyRewards()) event().ClaimDailyRewards();
        if (player().PlayerHelperOperation->CanResetFree()) player().PlayerHelperOperation->ResetHelpersOptions(true);

        PlayerLootingOperation& looting = *player().PlayerLootingOperation;
        if (!looting.IsLootingBoxLevelUp() && !looting.IsLootingBoxAtMaxLevel()) looting.UpgradeLootingBoxLevel();
        // Reckoned from the present moment at each page, so it still lies ahead after a check has
        // let time pass.
        player().PlayerData->Looting()->TimeContinueFightBoss =
            engine::DateTime::utcNow() + engine::TimeSpan::fromHours(30);
        PlayerDailyRewardsData& days = *player().PlayerData->DailyRewards();
        // The current milestone is also the highest claimed one, so the present day counts as
        // taken.
        days.SevenDaysRewardType = 0;
        days.SevenDaysRewardsHighestClaimedMilestone = days.SevenDaysRewardCurrentMielstone = 1;
    }

    // Assigning a window alone puts tab back to -1, which is how forAll starts each window afresh.
    struct Page {
        OpenableWindow window;
        int tab = -1;  ///< none: what the window opens with
    } _page;
};

TEST_F(PaidButtons, PayOnceAndGoOnAfterARefusal) {
    beLate();
    std::vector<OpenableWindow> windows = EveryWindow();
    // Added by hand with data of its own, in addition to what EveryWindow lists.
    windows.push_back({ModalIds::FIGHT_SELECT_REWARD, engine::make<FightSelectRewardModalData>(true)});
    forAll(windows, [this](const std::string& path) { paysOnceAndGoesOn(path); });
}

TEST_F(PaidButtons, PayOnceAndGoOnAfterARefusalOnTheEventMap) {
    standOnMap();
    buildStall(1, 5);
    std::vector<OpenableWindow> windows = EveryWindowOfEventMap();
    windows.push_back({ModalIds::INVESTOR, engine::make<InvestorModalData>(100, 1, [] {})});
    forAll(windows, [this](const std::string& path) { paysOnceAndGoesOn(path); });
}

TEST_F(PaidButtons, SayThatThereIsNoAd) {
    // Set just around beLate, whose restarts take it in, and removed at once so that it does not
    // reach later tests in the same process.
    setenv("GRAVELOT_ADS_NO_FILL", "true", 1);
    beLate();
    unsetenv("GRAVELOT_ADS_NO_FILL");
    forAll(EveryWindow(), [this](const std::string& path) {
        // Purchases are passed over, as the lack of ads does not touch them; forAll still counts
        // them as visited.
        if (!buttons()[path]->object().get<CommonAdsButton>()) return;
        const std::string before = look(path);
        const auto money = purse();
        lastToast.clear();
        EXPECT_FALSE(ask(path));
        EXPECT_FALSE(lastToast.empty());
        EXPECT_EQ(look(path), before);
        EXPECT_EQ(purse(), money);
    });
}

TEST_F(PaidButtons, TakeOneTicketInPlaceOfAnAd) {
    beLate();
    std::vector<OpenableWindow> windows = EveryWindow();
    // This window closes with the plain amount, so it is left out of the check for tickets.
    std::erase_if(windows, [](const OpenableWindow& window) { return window.id == ModalIds::OFFLINE_REWARDS; });
    forAll(windows, [this](const std::string& path) {
        if (buttons()[path]->object().get<CommonAdsButton>()) takesOneTicket(path);
    });
}

TEST_F(PaidButtons, TakeThePriceThatTheyShowOrLeadToMore) {
    beLate();
    // Must come before forAll; otherwise the walk would visit ads and purchases, which need not
    // have the PriceButton that the check dereferences.
    _isTested = hasPrice;
    forAll(EveryWindow(), [this](const std::string& path) { takesItsPriceOrLeadsToMore(path); });
}

}  // namespace
}  // namespace Runtime
