#include "app/ui/UIManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/EventMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/ShopMessages.h"
#include "core/tables/shop/IAPConfig.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerShopData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/events/PlayerGeneralRankOperation.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "devtools/cheats/DebugGroups.h"
#include "engine/controls/Button.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/Text.h"
#include "events/mini_events/ui/MiniEventWindowData.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"
#include "support/SeenOffers.h"
#include "support/StandInWindow.h"
#include "ui/home/buttons/EventButtons.h"
#include "ui/home/buttons/FeatureButtons.h"
#include "ui/home/buttons/MiniEventButtons.h"
#include "ui/home/buttons/OfferButtons.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Ref;

// Features in whatever state a test needs.

struct DailyRewards : PlayerDailyRewardsOperation {
    // The daily rewards document is new and empty, but the tracking operation comes from the
    // running game, so this can be made once start() has set up SaveLoadManager and not before.
    DailyRewards()
        : PlayerDailyRewardsOperation(engine::make<PlayerDailyRewardsData>(),
                                      Get<SaveLoadManager>().PlayerTrackingOperation) {}
    // IsJustTriggered is handed out once: std::exchange returns it and leaves false behind. With
    // both flags set, the first call answers triggered and just triggered, and the second answers
    // triggered alone. IsTriggered and IsIntroducing stay until the test changes them.
    TriggerAnswer CheckAndTriggerDailyTasks() override {
        return {tasks.IsTriggered, std::exchange(tasks.IsJustTriggered, false), tasks.IsIntroducing};
    }
    bool IsTriggeredDailyTasks() const override { return tasks.IsTriggered; }
    bool CheckAndTriggerSevenDayRewards() override { return false; }
    TriggerAnswer tasks;
};

// The set of offers decides alone what is for sale. Unlock conditions and the number of earlier
// purchases don't count, so a test opens or ends an offer by changing the set. Buttons still have
// to be told, as changing the set publishes nothing.
struct Shop : PlayerShopOperation {
    Shop() : PlayerShopOperation(make<PlayerShopData>(), make<PlayerWorldData>()) {}
    // The second argument is ignored, so both ways of asking get the same answer for a product.
    bool CanShowOfferBasedOnBuyTimeAndUnlockCondition(const IAPConfigItem& row, bool) const override {
        return offers.contains(row.productId);
    }
    bool CanDisplayFirstPurchase() const override { return offers.contains(IAPProductId::FirstPurchase); }
    bool IsTriggeredPiggyBank() const override { return true; }
    bool ShouldDisplayCollectPiggyBank() const override { return true; }
    bool IsMaxCurrentPiggyGem() const override { return isPiggyFull; }
    std::set<IAPProductId> offers;
    bool isPiggyFull = false;
};

// Puts a switch in place of the calendar: the event can be shown as long as runs is true, which it
// is from the start. The inherited constructors let it wrap operations that take different
// arguments.
template <class Operation>
struct Season : Operation {
    using Operation::Operation;
    bool IsCanShow() const override { return runs; }
    bool runs = true;
};

// A mini event with empty data of its own that takes no arguments, so make can build it for
// whichever operation it wraps. It shares the general rank operation of the running game, which
// therefore has to be started first.
template <class Operation>
struct MiniEvent : Season<Operation> {
    MiniEvent()
        : Season<Operation>(make<PlayerMiniGameData>(), nullptr, Get<SaveLoadManager>().PlayerGeneralRankOperation) {}
    int VisualId() const override { return visualId; }
    // The field is the reverse of the answer: owes = true means that the rewards of the previous
    // season are still unclaimed.
    bool PreviousSeasonClaimedRewards() const override { return !owes; }
    int visualId = 1;
    bool owes = false;
};

// A rush event that either runs or waits for its start, with one number of seconds for both. It
// must be given both values, since here the two states exclude each other and change what the
// seconds mean.
template <class Operation>
struct Rush : Operation {
    Rush(bool runs, double seconds) : Operation(make<PlayerMiniGameData>(), nullptr), runs(runs), seconds(seconds) {}
    bool IsCanShow() const override { return runs; }
    bool IsWaitingNextEvent() const override { return !runs; }
    // The time that doesn't apply is made easy to tell apart. Rush(false, 10) starts in 10 seconds
    // but reports 10009 remaining, while Rush(true, 300) has 300 remaining and reports -1 until
    // its start. A button that reads the wrong one shows a wrong time or picks the wrong event.
    double GetRemainTime() const override { return runs ? seconds : seconds + 9999; }
    double GetRemainTimeToStart() const override { return runs ? -1 : seconds; }
    bool runs;
    double seconds;
};

// Unlike the other doubles it works on the player's own documents, so what a test writes through
// PlayerData->EventOffer() concerns this event too. Waiting is exactly the opposite of running,
// and owed rewards are independent of both.
struct EventOffer : Season<PlayerEventOfferOperation> {
    EventOffer()
        : Season(Get<SaveLoadManager>().PlayerData->EventOffer(), Get<SaveLoadManager>().PlayerData->Resource(),
                 Get<SaveLoadManager>().PlayerGeneralRankOperation) {}
    bool IsWaitingNextEvent() const override { return !runs; }
    bool ClaimedPreviousRewards() const override { return !owes; }
    bool owes = false;
};

struct HomeButtons : GameTest {
    HomeButtons() {
        start();
        // Keeps the text of the latest toast; a newer one replaces it. The callback holds this, so
        // the subscription is stored in the fixture next to the string that it writes.
        heard += WorldMessenger::Subscribe<ShowToastMessage>(
            UIScope{}, [this](const ShowToastMessage& message) { toast = message.Message; });
    }

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    // The result is dereferenced at once, so the widget has to be in the scene already.
    template <class Widget>
    static Widget& widget() {
        return *engine::scene().find<Widget>(true);
    }
    // Tests take an empty result as "this button isn't shown", which is why they look for the part
    // that is tapped and not for the widget around it.
    static Ref<engine::Object> button(const std::string& widget) { return find(widget + "/_clickButton"); }
    // Grey is the colour effect on the plate being switched on. The button itself can still be
    // tapped, and answers with a toast.
    static bool isGrey(const std::string& widget) {
        return find(widget + "/plate")->get<engine::ColourAdjust>()->enabled();
    }
    static std::string text(const std::string& path) { return find(path)->get<engine::Text>()->text(); }

    // Goes through the whole change of stage as a player would, from collecting to starting.
    // Offers are marked as seen first, because the last wait needs all modals gone and an offer
    // that pops up would hold it. On return nothing is in transition, so the next tap reaches the
    // home screen.
    void travelTo(int stageId) {
        markOffersAsSeen();
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{1, 1, stageId, false, true});
        tap("_collectButton");
        run(1);
        tap("_startButton");
        runUntil([&] { return !Get<UIManager>().IsOpenedAModal() && isStill(); });
    }
    // Adding levels and telling the buttons are two steps, and without the message the home screen
    // wouldn't hear of it from here. The level sent is read back from the stage, so it is the
    // total and not the number added. The stall has to exist in the current stage.
    static void raise(int stallId, int levels) {
        GameplayManager& stage = Get<GameplayManager>();
        stage.AddLevelToStall(stallId, stage.GetStallConfig(stallId), levels);
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stallId, stage.TryGetStallData(stallId)->Level});
    }
    static bool isStill() { return !Get<UIManager>().IsTransitioning(); }
    // The wait is the check: it ends when the window is there and has finished moving. All modals
    // are closed afterwards, so that calls can follow one another and a window left from one can't
    // satisfy the next. A longer hold tests buttons that change with time.
    void expectTapOpens(const std::string& control, const std::string& window, float seconds = 0.1f) {
        finish(engine::finger::hold(control, seconds));
        runUntil([&] { return find(window) && isStill(); });
        finish(Get<UIManager>().HideAllModals(0, false, false, false));
    }
    // The old text is cleared first, or a toast from an earlier tap would end the wait at once. A
    // locked button must explain itself and open nothing, so callers that ignore the returned text
    // still check both.
    std::string toastAfterTap(const std::string& control) {
        toast.clear();
        tap(control);
        runUntil([&] { return !toast.empty(); });
        EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
        return toast;
    }

    std::string toast;
    engine::Subscriptions heard;
};

TEST_F(HomeButtons, TheVaultIsAnnouncedThenOpens) {
    EXPECT_FALSE(button("_vaultItemControl"));
    travelTo(4);
    // Fourteen levels are one too few: the button stays grey and its toast names 15. The single
    // level added further down is what unlocks it.
    raise(2, 14);
    EXPECT_TRUE(isGrey("_vaultItemControl"));
    EXPECT_NE(toastAfterTap("_vaultItemControl/_clickButton").find("15"), std::string::npos);
    savePicture("home-vault-locked");
    raise(2, 1);
    EXPECT_FALSE(isGrey("_vaultItemControl"));
    expectTapOpens("_vaultItemControl/_clickButton", ModalIds::VAULT);

    travelTo(6);
    EXPECT_EQ(text("_playerAvatarItemControl/_currentLevelText"), "Lv.1");
    EXPECT_TRUE(find("_playerAvatarItemControl/_visual")->get<engine::Button>()->interactable);
}

TEST_F(HomeButtons, AFeatureThatOpensFliesToItsButton) {
    StandInWindow::define(ModalIds::DAILY_TASKS);
    const auto daily = make<DailyRewards>();
    player().PlayerDailyRewardsOperation = daily;
    // The double is installed and set before travelling, so the new stage meets a feature that is
    // announced but not yet open, which shows as a grey button.
    daily->tasks = {.IsIntroducing = true};
    travelTo(2);
    EXPECT_TRUE(isGrey("_dailyTasksControl"));
    toastAfterTap("_dailyTasksControl/_clickButton");

    // The first raise uses up IsJustTriggered and sends the icon off. The second comes 0.6 seconds
    // later, when the answer is triggered but no longer just triggered, and that must not bring
    // the button out early. After another 1.5 seconds the icon is gone and the button has taken
    // its place in colour.
    daily->tasks = {.IsTriggered = true, .IsJustTriggered = true};
    raise(1, 1);
    run(0.6f);
    savePicture("home-fly-icon");
    raise(1, 1);
    EXPECT_FALSE(button("_dailyTasksControl")) << "its icon is on the way";
    run(1.5f);
    EXPECT_FALSE(find("ui-control-fly-icon-daily_tasks"));
    ASSERT_TRUE(button("_dailyTasksControl"));
    EXPECT_FALSE(isGrey("_dailyTasksControl"));
    expectTapOpens("_dailyTasksControl/_clickButton", ModalIds::DAILY_TASKS);
}

TEST_F(HomeButtons, ChestsOfAllKindsAreCountedAndTheFavouriteFoodRunsDown) {
    StandInWindow::define(ModalIds::SELECT_FAVORITE_ITEM);
    travelTo(4);
    EXPECT_FALSE(find("_homeGachaItemControl/_notiContainer"));
    using enum ResourceType;
    // Three boxes of each of four kinds must add up to 12. A button that left out one kind would
    // show 9.
    for (const ResourceType type : {GachaBox, StageChest, PetGachaBox, CharacterGachaBox})
        player().PlayerResourceOperation->SetResource(ResourceId(type, 1), 3, true);
    EXPECT_EQ(text("_homeGachaItemControl/count"), "12");

    EXPECT_TRUE(find("_inactiveFavoriteFoodContainer"));
    raise(1, 1);
    GameplayManager& stage = Get<GameplayManager>();
    stage.StartSelectFavoriteFood(1);
    run(0.3f);
    EXPECT_FALSE(find("_inactiveFavoriteFoodContainer"));
    // After 0.3 seconds the bar must have begun to fall but still be above 0.9. A bar that stands
    // still at 1 fails as well as one that runs out within about three seconds.
    const float fill = find("_activeFavoriteFoodProgressImage")->get<engine::Image>()->fill();
    EXPECT_TRUE(fill > 0.9f && fill < 1) << fill;
}

TEST_F(HomeButtons, OffersTakeTurnsAndGoWhenTheyAreBought) {
    using enum IAPProductId;
    for (const char* id : {ModalIds::SHOP_OFFER_X2_PROFIT, ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER,
                           ModalIds::SHOP_OFFER_STARTER_PACK, ModalIds::FIRST_PURCHASE, ModalIds::PIGGY_BANK})
        StandInWindow::define(id);
    const auto shop = make<Shop>();
    player().PlayerShopOperation = shop;
    travelTo(2);
    shop->offers = {IncreaseAllProfit, IncreaseAllProfitX4Forever, StarterPackRuby, FirstPurchase};
    // Announces a purchase without changing what is for sale, whereas buy below first takes the
    // offer out of the set. The order in buy matters, since buttons ask the shop again when the
    // message arrives.
    const auto tell = [](IAPProductId id) { WorldMessenger::Publish(ShopScope{}, BoughtIAPMessage{id, {}}); };
    const auto buy = [&](IAPProductId id) {
        shop->offers.erase(id);
        tell(id);
    };
    // Both offers share one place and stay in the scene while they take turns, so presence says
    // nothing. The one whose turn it is has its content at full scale.
    const auto shows = [](const std::string& cell) { return find(cell + "/_disappearContent")->localScale().x == 1; };

    // The set was filled after the stage had loaded, so the widget has to be started again to see
    // the offers. The first look comes after 1 second and the second after 6, with one turn in
    // between.
    widget<HomePackagesLoopItemControl>().Initialize();
    run(1);
    EXPECT_TRUE(shows("x4") && !shows("x2"));
    run(5);
    EXPECT_TRUE(shows("x2") && !shows("x4"));
    expectTapOpens("x2/_clickButton", ModalIds::SHOP_OFFER_X2_PROFIT, 6);  // it doesn't turn under the finger
    buy(IncreaseAllProfit);
    // With its partner bought, the remaining offer must take the place and keep it. Once that is
    // bought too, the whole container goes.
    run(6);
    EXPECT_TRUE(shows("x4") && !button("x2"));
    buy(IncreaseAllProfitX4Forever);
    EXPECT_FALSE(find("_homePackagesLoopItemControl/_visualContainer"));

    // Both offers have been in the set since the beginning, but their buttons haven't looked
    // since. Buying gems doesn't concern them and leaves them hidden; a purchase of their own kind
    // brings them out. Nothing is removed from the set here, so they stay for sale.
    tell(BuyGem2);
    EXPECT_FALSE(button("_starterPackItemControl") || button("_firstPurchaseItemControl"));
    tell(StarterPackTopaz);
    tell(FirstPurchase);
    EXPECT_EQ(text("_starterPackProfitText"), "650%");
    EXPECT_TRUE(button("_firstPurchaseItemControl"));
    // After DeInitialize the message must no longer reach the widget: the pack is taken out of the
    // set and announced, yet the button stays.
    widget<HomeStarterPackItemControl>().DeInitialize();
    buy(StarterPackRuby);
    EXPECT_TRUE(button("_starterPackItemControl")) << "it no longer listens";

    WorldMessenger::Publish(ShopScope{}, UpdatePiggyBankMessage{});
    run(0.1f);  // the column makes room for those that have come
    expectTapOpens("_piggyBankItemControl/_clickButton", ModalIds::UPGRADES);
    // The same button leads to the upgrades until the piggy bank is full, and then to the piggy
    // bank itself. No message follows the change, so the button has to notice it without being
    // told.
    shop->isPiggyFull = true;
    expectTapOpens("_piggyBankItemControl/_clickButton", ModalIds::PIGGY_BANK);
}

TEST_F(HomeButtons, TheOfferOfAWorldEventGoesWithItsLastPack) {
    travelTo(4);
    finish(DebugWorldEvent::StartWorldEvent(60));
    // The gate of the event opens by itself, without a tap, and has to be closed before the home
    // screen can be used.
    runUntil([&] { return find(ModalIds::WORLD_EVENT_GATE) && isStill(); });
    finish(Get<UIManager>().HideAllModals(0, false, false, false));
    PlayerWorldEventOperation& event = *Get<GameplayManager>().WorldEventOperation;
    const std::string window = ModalIds::GetWorldEventOffer(EventId::Plinko);
    // The button is loaded and put into the left column by hand, so it also needs its Initialize
    // called here.
    engine.load("home-world-event-offer")->setParent(find("ui-screen-home/left").get(), false);
    widget<HomeWorldEventOfferItemControl>().Initialize();
    // One of three packs is bought before the button is tried, and it must still lead to the
    // offer. It goes when the other two are bought as well.
    event.BoughtIAPPackage(IAPProductId::PlinkoBundle1);
    run(0.5f);
    expectTapOpens("home-world-event-offer/_clickButton", window);
    event.BoughtIAPPackage(IAPProductId::PlinkoBundle2);
    event.BoughtIAPPackage(IAPProductId::PlinkoBundle3);
    EXPECT_FALSE(button("home-world-event-offer"));
}

TEST_F(HomeButtons, AMiniEventIsGreyUntilItOpensAndGivesWayToItsRewards) {
    StandInWindow::define(ModalIds::GetEasterEggEvent(2));
    StandInWindow::define(ModalIds::MINI_EVENT_RECEIVE_REWARDS);
    const auto eggs = make<MiniEvent<PlayerEasterEggEventOperation>>();
    eggs->visualId = 2;
    player().PlayerEasterEggEventOperation = eggs;
    // Gives the widget a short name for the paths below, which search by name.
    widget<HomeEasterEggEventControl>().object().setName("eggs");
    travelTo(6);
    EXPECT_TRUE(isGrey("eggs") && find("eggs/look-2") && !find("eggs/look-1") && !find("eggs/_notiObject"));
    toastAfterTap("eggs/_clickButton");
    travelTo(7);
    EXPECT_TRUE(!isGrey("eggs") && find("eggs/_notiObject"));
    expectTapOpens("eggs/_clickButton", ModalIds::GetEasterEggEvent(2));

    // The season is over but its rewards are unclaimed: the event's own button goes and the reward
    // button takes its place. Both flags are set before the message, so that the widget sees them
    // together.
    eggs->runs = false;
    eggs->owes = true;
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventRankRewardsMessage{});
    EXPECT_FALSE(button("eggs"));
    tap("_rewardContent");
    runUntil([&] { return bool(find(ModalIds::MINI_EVENT_RECEIVE_REWARDS)); });
    // The rewards window is shared by mini events, so opening it isn't enough. The data it was
    // given must name this event.
    EXPECT_EQ(engine::scene().find<StandInWindow>()->data.as<MiniGameLeaderboardReceiveRewardsModalData>()->eventId,
              EventId::EasterEgg);
    eggs->owes = false;
    WorldMessenger::Publish(MiniEventScope{}, UpdateMiniEventRankRewardsMessage{});
    EXPECT_FALSE(find("_rewardContent") || button("eggs"));
}

TEST_F(HomeButtons, EventsShowWhatIsMostUrgent) {
    for (const char* id :
         {ModalIds::EVENT_OFFER_GATE, ModalIds::EVENT_OFFER_RECEIVE_REWARDS, ModalIds::RUSH_EVENT_GATE})
        StandInWindow::define(id);
    const auto offer = make<EventOffer>();
    player().PlayerEventOfferOperation = offer;
    const std::string gate = "_eventOfferItemControl/_clickButton";
    travelTo(5);
    EXPECT_TRUE(isGrey("_eventOfferItemControl") && !button("_eventRushItemControl"));
    toastAfterTap(gate);
    travelTo(6);
    expectTapOpens(gate, ModalIds::EVENT_OFFER_GATE);
    offer->runs = false;
    // The toast of a waiting event names the one to come, and visual id 2 gives the name expected
    // here.
    player().PlayerData->EventOffer()->CurrentVisualId = 2;
    EXPECT_NE(toastAfterTap(gate).find("Shell Cove"), std::string::npos);
    // Unclaimed rewards come before waiting. The event still doesn't run, but the button regains
    // its colour and a tap leads to the rewards and not to the toast.
    offer->owes = true;
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdatePreviousEventRewardStateMessage{});
    EXPECT_FALSE(isGrey("_eventOfferItemControl"));
    EXPECT_TRUE(find("_eventOfferItemControl/waits"));
    expectTapOpens(gate, ModalIds::EVENT_OFFER_RECEIVE_REWARDS);

    auto& rush = widget<HomeEventRushItemControl>();
    // Resets the real rush events so that the widget starts with no time to show. From here on,
    // the doubles alone decide.
    for (const auto& operation : player().GetAllRushOperation()) operation->CheckAndInitEvent(-1, {}, {});
    rush.Initialize();
    EXPECT_FALSE(find("_eventRushItemControl/time"));
    player().PlayerFeedPetRushEventOperation = make<Rush<PlayerFeedPetRushEventOperation>>(false, 10);
    rush.Initialize();
    EXPECT_TRUE(find("FeedPet"));
    // A running event comes before a waiting one, even though FeedPet starts in 10 seconds. Of the
    // two that run, the one that ends first wins: Looting with 300 against Tactical with 900.
    player().PlayerTacticalRushEventOperation = make<Rush<PlayerTacticalRushEventOperation>>(true, 900);
    player().PlayerLootingRushEventOperation = make<Rush<PlayerLootingRushEventOperation>>(true, 300);
    rush.Initialize();
    EXPECT_FALSE(find("FeedPet") || find("Tactical"));
    rush.UpdateEventRushVisual(300, RushEventType::Looting);
    // An event that runs reports -1 until its start, and that update must not overwrite the 300
    // seconds just shown.
    rush.UpdateEventRushVisualWaitingNextEvent(-1, RushEventType::Looting);
    EXPECT_EQ(text("Looting/time"), StringExtensions::GetFormatedTime(300.));
}

}  // namespace
}  // namespace Runtime
