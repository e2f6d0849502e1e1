/*
 * Plays seasons of the event in the running game, mostly on the map, through taps, windows and
 * messages, and reads the results from balances, labels and the event's state. A test first begins
 * a season or stands on the map, then builds the stalls it needs, since panels and managers belong
 * to a stall. Game time moves just when a test runs, waits or skips hours, so labels are read
 * after a short run or a wait. The parametrised suite at the end plays one round on each of the
 * six maps.
 */
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerEventOfferData.h"
#include "data/documents/PlayerQuestData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/LevelLadder.h"
#include "data/operations/features/PlayerIntervalActivityEventOperation.h"
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"
#include "engine/app/Finger.h"
#include "engine/audio/AudioSource.h"
#include "engine/camera/Camera.h"
#include "engine/graphics/Image.h"
#include "engine/render/Model.h"
#include "event_offer/EventMapTest.h"
#include "events/event_offer/ui/EventOfferWindowData.h"
#include "events/event_offer/ui/cards/EventOfferCards.h"
#include "features/activity/ActivityCoins.h"
#include "features/activity/ActivityView.h"
#include "gameplay/event_offer/EventOfferStall.h"
#include "gameplay/event_offer/EventOfferStallUI.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/stage/StageContainer.h"
#include "shop/purchase/Checkout.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

using engine::BigInt;

// Adds what most tests here share: the event's own gold, which is kept apart from the main gold,
// and a way to open a stall's panel. openPanel runs on after the click so that the panel is up
// before it is pressed.
class EventMap : public EventMapTest {
protected:
    static BigInt gold() { return owned(MoneyType::GoldEventOffer); }
    void openPanel(int stallId) {
        stall(stallId).Click();
        run(0.6f);
    }
};

TEST_F(EventMap, AStallIsBoughtClaimedAndItsFoodBecomesScore) {
    standOnMap();
    const BigInt mainGold = owned(MoneyType::Gold);
    EXPECT_EQ(gold(), 50);
    runUntil([] { return bool(find("_placeHolderGO")); }, 20);
    savePicture("event-map-new");
    tap("_placeHolderGO/sign");
    doubleTap("_panelContainer/_upgradeButton");
    // The first level costs 20 of the 50 starting gold. A double tap that bought two levels would
    // show a lower balance here.
    EXPECT_EQ(gold(), 30) << "no level beside";
    run(0.5f);
    openCrates();

    runUntil([] { return bool(find("_claimFoodMoneyButton")); });
    run(5);
    savePicture("event-map-claim");
    EXPECT_EQ(gold(), 30) << "the gold waits for its claim";
    tap("_claimFoodMoneyButton");
    // One portion of food is worth 5, so the claim takes the gold from 30 to 35. The same 5
    // becomes score later, when a guest has been served, and adds no gold then.
    EXPECT_EQ(gold(), 35);
    runUntil([] { return event().Score() > 0; }, 30);
    EXPECT_EQ(event().Score(), 5);
    EXPECT_EQ(gold(), 35) << "serving pays no gold";

    // A manager who takes over pays out what waited.
    ASSERT_EQ(stall(1).UI()->CurrentHoldingGold(), 5);
    gameplay().AutomateStallEventOffer(1);
    run(0.2f);
    EXPECT_EQ(gold(), 40);

    // The player leaves with less than a first level costs. Coming back must lift the gold to at
    // least 50 while level, score and event currency stay as they were.
    setOwned(MoneyType::GoldEventOffer, 1);
    setOwned(MoneyType::EventCurrency, 7);
    leaveMap();
    EXPECT_EQ(owned(MoneyType::Gold), mainGold);
    restart();
    closeWindows();
    enterMap();
    EXPECT_EQ(event().StallLevel(1), 1);
    EXPECT_GE(gold(), 50);
    EXPECT_GE(event().Score(), 5) << "coming back poor wipes nothing";
    EXPECT_EQ(owned(MoneyType::EventCurrency), 7);
}

TEST_F(EventMap, TheInvestorStandsInSightAndAGuideLeadsToAStall) {
    standOnMap();
    buildStall(2);
    runUntil([] { return bool(find("investor/_visual")); }, 60);
    run(4);
    // The point lies one unit above the figure's origin, so the tap lands on the body and not on
    // the ground at its feet. It is projected just before the tap because camera and figure may
    // have moved during the wait.
    const engine::vec3 point =
        engine::mainCamera()->worldToScreen(find("investor/_visual")->position() + engine::vec3(0, 1, 0));
    finish(engine::finger::tap(engine::vec2(point)));
    settle();
    savePicture("event-investor");
    const auto picture = find("ui-modal-investor/_coinImage")->get<engine::Image>()->sprite();
    EXPECT_EQ(picture, find("balances/gold/_iconImage")->get<engine::Image>()->sprite());
    closeWindows();

    press("quest-2");
    EXPECT_NE(lastToast, "") << "cash is earned all over the map";
    // Lacking event currency opens a guide window, unlike cash, which gets just a toast. Its
    // button must both close the window and bring up the panel of stall 1.
    DataUtils::TriggerGoToLackResource(MoneyType::EventCurrency, false);
    settle();
    press("ui-modal-money-guide/_goToButton");
    runUntil([] { return stall(1).UI()->IsShowing(); }, 3);
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
}

TEST_F(EventMap, AnOpenPanelFollowsTheBoost) {
    standOnMap();
    buildStall(1, 5);
    openPanel(1);
    // Returns a predicate rather than a result, so one helper serves for a check at once and for
    // runUntil. It keeps the bare pointer, which is fine for string literals as they live as long
    // as the program.
    const auto shows = [](const char* profit) {
        return [profit] { return text("_panelContainer/_profitGoldText") == profit; };
    };
    EXPECT_TRUE(shows("25")());
    // The boost doubles the profit from 25 to 50 and then runs out by itself. The panel stays open
    // throughout, so both changes must reach a label that is already shown.
    event().SetBoostAdsTime(3, false);
    runUntil(shows("50"), 2);
    runUntil(shows("25"), 5);
}

TEST_F(EventMap, AManagerWhoIsFoundStepsBesideTheOpenPanel) {
    standOnMap();
    buildStall(1, 5);
    openPanel(1);
    const std::string manager = CharacterShowProfitData::CONTROL;
    // The first pass expects no manager and gives the first card; the second expects him and gives
    // another. That second card must not put a second figure beside the panel.
    for (int cards = 0; cards < 2; ++cards) {
        EXPECT_EQ(bool(find(manager)), cards > 0);
        give({ResourceType::EventCharacterCard, 1});
        run(0.5f);
    }
    EXPECT_TRUE(find(manager));
    EXPECT_FALSE(find(manager + "#2"));
}

TEST_F(EventMap, StarsPayOneKindEachAndCardsWorkAtOnce) {
    standOnMap();
    // Level 9 is one upgrade short of a star. The press reaches it, and the star pays two cards
    // for manager 1 but no event currency.
    buildStall(1, 9);
    setOwned(MoneyType::GoldEventOffer, 100000);
    openPanel(1);
    press("_panelContainer/_upgradeButton");
    savePicture("event-map-panel");
    EXPECT_EQ(event().ManagerLadder(1).Cards(), 2);
    EXPECT_EQ(owned(MoneyType::EventCurrency), 0);
    EXPECT_EQ(stall(1).UI()->CalculateCurrentGoldProfit(), 100);

    // The cards are there but the currency is missing, so the level-up is refused and the gap is
    // priced at 60 gems. With 20 currency it succeeds, uses up all of it and doubles the profit
    // from 100 to 200.
    EXPECT_FALSE(event().LevelUpManager(1));
    EXPECT_EQ(event().ManagerLadder(1).GemsForMissing(), 60);
    give(MoneyType::EventCurrency, 20);
    EXPECT_TRUE(event().LevelUpManager(1));
    EXPECT_EQ(owned(MoneyType::EventCurrency), 0);
    EXPECT_EQ(stall(1).UI()->CalculateCurrentGoldProfit(), 200);

    give({ResourceType::EventCharacterCard, 6});
    // The card of manager 6 works on stall 1 without any level-up: the base time of 3 is divided
    // by the multiplier. The assertion above 1 matters, as a multiplier of 1 would let the next
    // check pass without any effect.
    const BigInt speed = event().ManagerLadder(6).Current().multiplier;
    ASSERT_GT(speed, 1);
    EXPECT_FLOAT_EQ(stall(1).PlayerData()->ProduceTime, 3 / speed.toFloat());

    buildStall(1, 300);
    // With this much gold, a refused upgrade can't be put down to a lack of money.
    setOwned(MoneyType::GoldEventOffer, BigInt::pow(10, 30));
    EXPECT_FALSE(stall(1).UI()->OnUpgrade()) << "the last star is the top";
}

TEST_F(EventMap, QuestsForMoreLevelsThanThereAreCountAsDone) {
    standOnMap();
    buildStall(1);
    // Cards and currency are given in plenty, so each while loop below ends because a ladder has
    // no further row and not because something ran out.
    setOwned(MoneyType::EventCurrency, 1'000'000);
    for (const auto& row : event().Tables().managers.cards) {
        event().AddEventOfferManager(row.id, 1000);
        while (event().LevelUpManager(row.id));
    }
    for (const auto& row : event().Tables().renovates.stalls) {
        event().AddEventOfferRenovates(row.stallId, 1000);
        while (event().LevelUpRenovate(row.stallId));
    }
    int claimed = 0;
    // Claiming is what brings up the next quest, so the loop walks through the whole list. Quests
    // that ask for ladder levels or spending get no help and must be claimable already; the others
    // are fed exactly the amount they require. A quest that isn't claimable ends the test at the
    // assertion, so the loop can't hang on it.
    while (const QuestConfigItem* quest = event().GetCurrentQuestToDisplay(1, {}).quest) {
        using enum QuestType;
        const bool asksForLevels =
            std::ranges::count(std::array{UpgradeEventCard, Renovate, SpendEventCurrency}, quest->questType) > 0;
        if (!asksForLevels)
            Get<QuestManager>().UpdateQuests(quest->questType, quest->questTargetId,
                                             quest->DefaultLevel().questRequireNumberBigInt);
        ASSERT_EQ(event().TryGetPlayerQuestData(quest->questId, 1)->QuestStateType, QuestStateType::CanClaim)
            << engine::enumName(quest->questType);
        event().ClaimQuest(*quest, 0, 1, {});
        ++claimed;
    }
    // Without this, a table with no quests would pass unnoticed.
    EXPECT_GT(claimed, 0);
}

TEST_F(EventMap, ABannerInTheWindowsNamesTheQuestThatHasJustBeenDone) {
    standOnMap();
    buildStall(1);
    // The text is read from the map before any window opens, to compare with the banner later. The
    // banner must name this second quest although the first is done and unclaimed too, because
    // this one was finished last.
    const auto earned = text("quest-2/_questInfoDescriptionText");
    setOwned(MoneyType::GoldEventOffer, 100);
    openPanel(1);
    press("_panelContainer/_upgradeButton");  // does the first, which stays unclaimed
    ASSERT_TRUE(find("quest-1/_canClaimGameObject"));
    press("tabs/managers/_entryBtn");
    give(MoneyType::GoldEventOffer, 400);
    EXPECT_EQ(text("quest-note/_questDescriptionText"), earned);
    press("tabs/managers/_closeBtn");
    // Claims the quest, so its place on the map now shows another one. That is why the text is
    // read again below.
    press("quest-2");
    closeWindows();

    const auto automated = text("quest-2/_questInfoDescriptionText");
    press("tabs/managers/_entryBtn");
    EXPECT_FALSE(find("quest-note/_notiGameObject")) << "claimed";
    gameplay().AutomateStallEventOffer(1);
    EXPECT_EQ(text("quest-note/_questDescriptionText"), automated);
    press("quest-note/_goToButton");
    press("tabs/managers/_entryBtn");
    give({ResourceType::EventCharacterCard, 1}, 20);  // does one whose turn comes later
    EXPECT_FALSE(find("quest-note/_notiGameObject")) << "left for later";
}

TEST_F(EventMap, TheAutomatePackRunsEveryStallWhoseWorkDropsActivityCoins) {
    unlock(UnlockFeatureType::IntervalActivity);
    standOnMap();
    buildStall(2);
    open(ModalIds::EVENT_OFFER_PROFIT_DETAIL,
         engine::make<EventOfferCardModalData>(ResourceId(ResourceType::EventMachineShard, 2)));
    // The window stays open while the pack is bought, so a changed text shows that it refreshes
    // itself.
    const std::string profit = text("_profitText");
    Checkout::Buy(IAPProductId::EventOfferAutomatePack, {.showsRewards = false});
    answerStore();
    run(1.1f);
    EXPECT_NE(text("_profitText"), profit);
    closeWindows();
    EXPECT_EQ(owned(MoneyType::EventCurrency), 500);
    EXPECT_EQ(gameplay().CalculateGoldGainInSecondEventOffer(false), 2 * (2 + 20));
    const auto coins = gameplay().Map()->object().get<SpawnIntervalActivityCoinContainer>();
    // Moves the coin container on by an hour at once, so that a coin drops without that hour being
    // played.
    coins->UpdateTime(3600);
    runUntil([] { return bool(find("_visualCoinContainer")); });

    // Read before the tap, because tapping collects the coin and takes its label away. The same
    // amount must then appear as progress, out of 15.
    const std::string amount = text("_visualCoinContainer/_coinPointText");
    const std::string button = "_intervalActivityEventItemControl/_clickButton";
    tap("_visualCoinContainer/_clickButton");
    run(3);
    EXPECT_EQ(text(button + "/_currentProgressText"), amount + "/15");
    EXPECT_GE(ActivityEvents().GetRemainingTime(false), event().GetRemainTime()) << "it shows the season's time";
    // 20 coins are more than the 15 of the first step, so its reward can be claimed: 6 gems.
    setOwned(MoneyType::IntervalActivePassEventCoin, 20);
    press(button);
    run(1);
    press("ui-modal-interval-activity-event-info/_closeButton");
    savePicture("event-activity");
    const BigInt gems = owned(MoneyType::Gem);
    press("_tracks/_claimButton");
    EXPECT_EQ(owned(MoneyType::Gem), gems + 6);
}

TEST_F(EventMap, ItsFiguresTakeTapsAndALevelUpPlaysAtTheStall) {
    standOnMap();
    buildStall(2, 10);
    event().AddEventOfferManager(1, 1);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
    std::string opened;
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<ShowModalMessage>(UIScope{},
                                                         [&](const ShowModalMessage& m) { opened = m.ResourcePath; });
    // Presses a figure and returns the path of the window that opened, or an empty string if none
    // did. The exchange clears the record, so a result can't leak into the next call.
    const auto windowOf = [&](const std::string& figure) {
        run(0.5f);
        press(figure);
        closeWindows();
        return std::exchange(opened, "");
    };
    // The same figure leads to two windows: before the stall is automated it offers that,
    // afterwards it offers the manager's upgrade.
    EXPECT_EQ(windowOf("lot/_visual/_model/head"), ModalIds::EVENT_OFFER_AUTOMATE);
    gameplay().AutomateStallEventOffer(1);
    EXPECT_EQ(windowOf("lot/_visual/_model/head"), ModalIds::EVENT_OFFER_CHARACTER_UPGRADE);

    WorldMessenger::Publish(EventOfferScope{}, EventOfferTriggerTutBoostProfitMessage{2, {1, 2}});
    runUntil([] { return bool(find("_particleLevelUpGo")); });
    run(0.4f);
    savePicture("event-map-level-up");
    EXPECT_EQ(windowOf("giver/_model/head"), ModalIds::EVENT_OFFER_GIVE_CURRENCY);
    // Once the gift has been taken, the figure that gives it can still be pressed but opens
    // nothing until the wait is over.
    event().WatchAdsCurrency();
    EXPECT_EQ(windowOf("giver/_model/head"), "");
}

TEST_F(EventMap, LevelsOpenTheirPackAndStartTheCoinContest) {
    standOnMap();
    const int lesson =
        TutorialConstants::GetTutorialIdForIntroduceEventOffPack(int(IAPProductId::EventOfferStarterPack));
    player().PlayerTrackingOperation->CompleteTutorialId(lesson, false);
    // Both stalls stop one level short of 25, so a single upgrade of each sets off its own event.
    // The first call leaves stall 1 at level 1, hence the second. Stall 2 starts the contest and
    // stall 1 opens the pack, and the windows in between are closed to keep the two apart.
    buildStall(2, 24);
    buildStall(1, 24);
    setOwned(MoneyType::GoldEventOffer, BigInt::pow(10, 20));
    stall(2).UI()->OnUpgrade();
    run(1);
    EXPECT_TRUE(event().IsRankingMiniGame());
    EXPECT_GT(event().GetRemainTimeToDiscountMiniGame(), 0);
    closeWindows();
    stall(1).UI()->OnUpgrade();
    waitFor(ModalIds::EVENT_OFFER_SINGLE_PACK);
}

TEST_F(EventMap, AnOrderThatPassesSeveralStagesCountsThemAllAndStartsTheirCoinContest) {
    standOnMap();
    // One payment jumps straight to stage 13. The achievement must show 13 as well, since counting
    // payments instead of stages would leave it at 1.
    give(MoneyType::EventRankCurrency, BigInt::pow(10, 11));
    EXPECT_EQ(gameplay().CurrentEventOfferStageConfigItem().rewardId, 13);
    // The id of the achievement, used as a key below, not a number of stages.
    constexpr int FIFTY_STAGES = 95;
    EXPECT_EQ(player().PlayerLifeTimeAchievementOperation->GetQuests().Find(FIFTY_STAGES)->CurrentValue, 13);
    run(1);
    EXPECT_TRUE(event().IsRankingMiniGame());
}

TEST_F(EventMap, TheEndOfTheSeasonSendsThePlayerHomeAndOpensOneClaim) {
    standOnMap();
    buildStall(1);
    give(MoneyType::EventRankCurrency, 9000);
    EXPECT_EQ(gameplay().CurrentEventOfferStageConfigItem().rewardId, 2);
    EXPECT_TRUE(event().HaveNewStageRewards());
    // The season began an hour before the test, so 144 hours put the clock about an hour past its
    // end while the player is still on the map.
    skipHours(6 * 24);
    awaitHome();
    runUntil([] { return event().EventId() == 2; });
    run(3);
    // A restart without a goodbye shows that the unclaimed result had already been saved. The old
    // score moves to the previous values, and season 2 starts with no score and no stalls while it
    // waits for its first day.
    killAndRestart();
    EXPECT_FALSE(event().ClaimedPreviousRewards());
    EXPECT_EQ(event().PreviousSeasonId(), 1);
    EXPECT_EQ(event().PreviousValue(), 9000);
    EXPECT_EQ(event().PreviousRewardId(), 2);
    EXPECT_EQ(event().Score(), 0);
    EXPECT_TRUE(event().Stalls().empty());
    EXPECT_TRUE(event().IsWaitingNextEvent());
    // The clock is set back and then forward by the same amount: first 0 and 0, then -48 and 48
    // hours. It ends where it was, and the activity must again last as long as the season.
    for (const double wrongClock : {0, 48}) {
        for (const double hours : {-wrongClock, wrongClock}) {
            skipHours(hours);
            run(3);
        }
        EXPECT_NEAR(ActivityEvents().GetRemainingTime(false), event().GetRemainTime(), 1) << "as long as its season";
    }
}

TEST_F(EventMap, TheLastSeasonOfTheCalendarLeavesOnlyItsClaim) {
    beginSeason();
    give(MoneyType::EventRankCurrency, 9000);
    // The calendar is now empty, so the running season and its end are known from the save alone.
    // The claim must still appear, with no next season to trigger it.
    restartWithRemote("{}");
    skipHours(6 * 24);
    run(3);
    killAndRestart();
    EXPECT_FALSE(event().ClaimedPreviousRewards());
    EXPECT_EQ(event().PreviousValue(), 9000);
    EXPECT_EQ(event().Score(), 0);
}

TEST_F(EventMap, AFirstVisitThatEndedBehindTheCoverStartsWithTheGame) {
    beginSeason();
    // The state says the player is in the event, but no message follows, so the map is not shown
    // yet. The reload has to read that state and lead to the map by itself.
    event().EnterEvent();
    EXPECT_TRUE(finish(GameReload::Run()));
    awaitMap();
}

TEST_F(EventMap, AMapThatCannotBeLoadedLeadsBackHome) {
    beginSeason();
    // No map can be entered for data set 9. After the failure both the event state and the
    // transition flag must be reset, or the player would be stuck between two worlds.
    player().PlayerData->EventOffer()->CurrentDataId = 9;
    expectTrouble("the event's map can't be entered");
    event().EnterEvent();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    run(1);
    awaitHome();
    EXPECT_FALSE(event().IsInEvent());
    EXPECT_FALSE(gameplay().IsTransitioningFromWorld);
    restart();  // as if a newer game had begun the season
    EXPECT_EQ(event().DataId(), 1);
}

TEST_F(EventMap, NoWindowOfHomeFollowsThere) {
    beginSeason();
    open(ModalIds::SETTINGS);
    // Held in a named variable so that it lasts through enterMap, where the message is published.
    // The window it opens comes after the one from settings, so closing windows just once at the
    // start of the move would not be enough.
    const engine::Subscription opening =  // another opens by itself at the last moment
        WorldMessenger::Subscribe<FinishedPrepareEventOfferMessage>(GameplayScope{}, [] {
            WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::BOOST_INFO, engine::make<EmptyModalData>()));
        });
    enterMap();
    EXPECT_FALSE(Get<UIManager>().IsOpenedAModal());
}

TEST_F(EventMap, AZombieWaitsForTheFirstWhoIsArmed) {
    standOnMap(4);
    run(1);
    EXPECT_EQ(engine::scene().findAll<CharacterGoOnPath>().size(), 1u);
}

TEST_F(EventMap, TheFifthIsSilentUntilItsFirstStall) {
    standOnMap(5);
    const auto music = find("music")->get<engine::AudioSource>();
    // Playing alone is not enough: a source that runs at volume 0 counts as silent too.
    const auto isHeard = [&] { return music->isPlaying() && music->volume() > 0; };
    // Closing the wheel hands the sound back to the map. That must not start the map's music while
    // there is no stall yet.
    DataUtils::TriggerGoToUse(MoneyType::LuckyWheelSpin);  // it has music of its own
    waitFor(ModalIds::LUCKY_WHEEL);
    closeWindows();
    run(2);
    EXPECT_FALSE(isHeard());
    tap("_placeHolderGO/sign");
    press("_panelContainer/_upgradeButton");
    run(3);
    EXPECT_TRUE(isHeard());
}

TEST_F(EventMap, TheGiantRisesWithTheStagesAndGlowsWithTheScore) {
    standOnMap(3);
    const engine::Ref<engine::Object> giant = find("lagoon-giant/_visual");
    // Taken before the score arrives, because the giant is measured against where it stood.
    const float lowest = giant->localPosition().y;
    give(MoneyType::EventRankCurrency, BigInt::pow(10, 20));
    // Two moments of one animation: just after the payment the rim is still below 2, and 1.2 later
    // it has reached 5 and the giant stands 1.9 higher.
    run(0.06f);
    EXPECT_LT(giant->get<engine::Model>()->ownMaterial().number("_RimSize"), 2);
    run(1.2f);
    EXPECT_EQ(giant->get<engine::Model>()->ownMaterial().number("_RimSize"), 5);
    EXPECT_FLOAT_EQ(giant->localPosition().y, lowest + 1.9f);
}

// The parameter is the visual id of the season, so each case plays on another map.
class EventMaps : public EventMap, public testing::WithParamInterface<int> {};

TEST_P(EventMaps, EveryFoodBecomesScore) {
    standOnMap(GetParam());
    const int stalls = int(event().Tables().stalls.machines.size());
    buildStall(stalls);
    for (const auto& card : event().Tables().managers.cards) event().AddEventOfferManager(card.id, 1);
    // True when no stall is left without gold, so each has finished at least one portion before
    // anything is claimed.
    const auto allHaveMade = [&] {
        for (int id = 1; id <= stalls; ++id)
            if (stall(id).UI()->CurrentHoldingGold() == 0) return false;
        return true;
    };
    runUntil(allHaveMade);
    BigInt made = 0;
    for (int id = 1; id <= stalls; ++id) {
        // The held gold is added up before the claim takes it out. The score must later equal this
        // sum exactly, so a portion that is lost or served twice would show.
        made += stall(id).UI()->CurrentHoldingGold();
        stall(id).UI()->OnClaimHoldingGold(true, false);
    }
    // Comes after the sum, so the higher level changes the scene for the picture but not the
    // amount expected as score.
    buildStall(2, 10);
    WorldMessenger::Publish(EventOfferScope{}, EventOfferUpdateWatchedAdsCurrencyMessage{});
    runUntil([] { return event().Score() > 0; }, 40);
    savePicture("event-map-" + std::to_string(GetParam()));
    runUntil([&] { return event().Score() == made; }, 60);
    EXPECT_GE(gameplay().CurrentEventOfferStageConfigItem().rewardId, 1);
}

// The end of the range is left out, so the parameters are 1 to 6.
INSTANTIATE_TEST_SUITE_P(Six, EventMaps, testing::Range(1, 7));

}  // namespace
}  // namespace Runtime
