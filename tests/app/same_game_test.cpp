// However a player comes to where he is, he finds the same there as after a start of the game.
#include <regex>

#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/types/Quests.h"
#include "data/documents/PlayerDailyRewardsData.h"
#include "data/documents/PlayerData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/QuestManager.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerEventRushOperation.h"
#include "data/operations/features/PlayerDailyRewardsOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/number/Random.h"
#include "engine/store/KeyValueStore.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/FailingCloud.h"
#include "support/FeatureTest.h"
#include "support/GameState.h"
#include "support/LatePlayer.h"
#include "ui/routes/Route.h"
#include "ui/save/GameReload.h"

namespace Runtime {
namespace {

using engine::DateTime;

// The tests bring a player to the same point in two ways, without closing the game and through a
// start, and compare the GameState of both. This works only if the texts, the clock, the random
// numbers and the time played are equal on both sides, which the helpers see to.
class SameGame : public FeatureTest {
protected:
    using Texts = engine::KeyValueStore::Texts;

    SameGame() { restartWithRemote(LatePlayer::Events()); }

    // The player is saved first, because the store's texts lag behind the documents in memory
    // until then.
    static Texts saved() {
        player().Save(true, false);
        return engine::the<engine::Preferences>().texts();
    }
    static void replaceSave(const Texts& texts) {
        // The documents in memory belong to the player before, so they are let go before his texts
        // are replaced.
        player().PlayerData = nullptr;
        engine::the<engine::Preferences>().replaceAll(texts);
        engine::the<engine::Preferences>().save();
    }
    /// The player is another one from now on, at this time and with the same luck as always.
    void replacePlayer(const Texts& texts, DateTime now) {
        replaceSave(texts);
        // From here on the clock is the given time plus the frame time that has passed since this
        // call. It moves with the frames of the test and not with the computer's clock, so a slow
        // machine sees the same times.
        DateTime::setClock([now, start = engine::frameTime().unscaledTime] {
            return now + engine::TimeSpan::fromSeconds(engine::frameTime().unscaledTime - start);
        });
        engine::Random::seed(1);
    }
    // The way through a fresh start, which gives the state that the other ways are measured by.
    void startAs(const Texts& texts, DateTime now) {
        replacePlayer(texts, now);
        restart();
    }
    /// `onceLoaded` runs while the windows still show the player before.
    void loadWhileRunning(const Texts& texts, DateTime now, std::function<engine::Task<>()> onceLoaded = {}) {
        EXPECT_TRUE(finish(GameReload::Run([=, this]() -> engine::Task<> {
            // The texts are replaced inside the reload, once it has begun. The player's id is read
            // after CreateOrInitPlayer(), so that it is the new player's and not that of the one
            // before.
            replacePlayer(texts, now);
            player().CreateOrInitPlayer();
            co_await player().LoadPlayer(player().PlayerSettingsOperation->PlayerId(), true, true, false, false);
            if (onceLoaded) co_await onceLoaded();
        })));
        reachHome();
    }
    // Windows are closed before and after the wait, because more of them may open during those 22
    // seconds. Both sides of a comparison must come through here, or they would differ by the time
    // played alone.
    GameState playAWhile() {
        closeWindows();
        run(22);
        closeWindows();
        return GameState::Now();
    }
    void follow(const Route& route) {
        closeWindows();
        engine::run(Route::Follow(route));
        run(4);
    }
    void changeMaps(bool toEvent) {
        closeWindows();
        // The operation changes what the player has, and the message makes the scene follow.
        // Neither does the other's work, and ten seconds leave room for the change of maps.
        toEvent ? player().PlayerEventOfferOperation->EnterEvent() : player().PlayerEventOfferOperation->ExitEvent();
        WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{toEvent});
        run(10);
        closeWindows();
    }
};

TEST_F(SameGame, WhoeverIsLoadedWhileItRunsFindsNothingOfThePlayerBefore) {
    closeWindows();
    const DateTime now = DateTime::utcNow();
    // Three players take over in turn: a new one, a late one, and the late one on the map of the
    // event. The one they replace is the late player with his stage finished.
    std::map<std::string, Texts> players{{"new", saved()}};
    LatePlayer::Make();
    restart();
    players["late"] = saved();
    changeMaps(true);
    players["visitor"] = saved();
    restart();
    changeMaps(false);
    LatePlayer::FinishStage();
    const Texts before = saved();

    // Each name says who is loaded next, and the function says what the player before is doing at
    // that moment. The last one does nothing special and shows the plain change of players.
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"new",
         [&] {
             playAWhile();
             open(ModalIds::TUTORIAL_SELECT_CHARACTER, engine::make<TutorialSelectCharacterModalData>());
             press("_itemControls[2]");
         }},
        {"late", [&] { follow(Route::Window(ModalIds::DAILY_TASKS)); }},
        {"visitor", [&] { follow(Route::Arena()); }},
        {"new",
         [&] {
             follow(Route::Looting());
             press("_lootButton");
             waitFor(ModalIds::LOOTING_EQUIPMENT_REWARD);  // loading closes it: the next player must not pay for it
         }},
        {"late", [&] { changeMaps(true); }},
        {"new", [] {}},
    };
    std::map<std::string, GameState> started;
    for (const auto& [name, texts] : players) {
        startAs(texts, now);
        started[name] = playAWhile();
    }
    for (const auto& [name, play] : moments) {
        startAs(before, now);
        play();
        loadWhileRunning(players[name], now);
        // The function that could excuse a difference refuses each one, so here the states have to
        // be wholly equal.
        EXPECT_EQ(started[name].DifferencesTo(playAWhile(), [](auto&) { return false; }), "") << name;
    }
}

TEST_F(SameGame, GuestsOfThePlayerBeforePayNobodyElse) {
    const Texts next = saved();
    // A finished stage brings guests who pay. They are still about when the next player has been
    // loaded, and for ten seconds his gold must not move.
    LatePlayer::FinishStage();
    playAWhile();
    loadWhileRunning(next, DateTime::utcNow(), []() -> engine::Task<> {
        const engine::BigInt gold = owned(MoneyType::Gold);
        co_await engine::delay(10);  // his seasons may take their time
        EXPECT_EQ(owned(MoneyType::Gold), gold);
    });
}

TEST_F(SameGame, AFightOfThePlayerBeforeIsWonForNobodyElse) {
    LatePlayer::Make();
    restart();
    const Texts next = saved();
    follow(Route::Looting());
    engine::run(Get<LootingPVPArenaEntitiesManager>().StartFightBoss());
    run(1);
    loadWhileRunning(next, DateTime::utcNow(), []() -> engine::Task<> {
        // A fight that is won moves the player on to another enemy. The number is taken once the
        // next player is loaded, and 20 seconds later it must be the same, although the fight had
        // begun.
        const int boss = player().PlayerLootingOperation->LootingEnemyIdNumber();
        co_await engine::delay(20);
        EXPECT_EQ(player().PlayerLootingOperation->LootingEnemyIdNumber(), boss);
    });
}

TEST_F(SameGame, WhoHasLevelsToBuyIsNotPaidForThoseOfThePlayerBefore) {
    LatePlayer::Make();
    restart();
    const Texts next = saved();
    LatePlayer::FinishStage();
    const auto canClaim = [] { return player().GetRushOperation(RushEventType::Star)->CanClaimCompleteRewards(); };
    // Makes sure that the player before really could claim. Otherwise the false below would prove
    // nothing about the change of players.
    EXPECT_TRUE(canClaim()) << "nothing is left to buy";
    loadWhileRunning(next, DateTime::utcNow());
    EXPECT_FALSE(canClaim());
}

TEST_F(SameGame, AnswersForThePlayerBeforeChangeNothingOfTheNext) {
    closeWindows();
    const DateTime now = DateTime::utcNow();
    const Texts next = saved();
    LatePlayer::Make();
    restart();
    const Texts before = saved();
    std::optional<GameState> undisturbed;
    // The first way goes nowhere, and its state becomes the measure for the others. In that round
    // the state is compared with itself.
    for (const Route& way :
         {Route(), Route::Arena(), Route::Window(ModalIds::RUSH_EVENT_GATE),
          Route::Window(ModalIds::INTERVAL_TOURNAMENT_EVENT), Route::Window(ModalIds::EVENT_OFFER_GATE)}) {
        startAs(before, now);
        FailingCloud cloud;
        // The requests of the player before stay unanswered until the next one is loaded. Then the
        // cloud speaks again, and three frames let the late answers arrive.
        cloud.isSilent = true;
        follow(way);
        const auto modal = Get<UIManager>().CurrentModal();
        // The path is copied before the load, since the window may be gone when a failure has to
        // name it.
        const std::string window = modal ? modal->path() : "";
        loadWhileRunning(next, now, [&]() -> engine::Task<> {
            cloud.isSilent = false;
            for (int frames = 0; frames < 3; ++frames) co_await engine::nextFrame();
        });
        const GameState state = playAWhile();
        if (!undisturbed) undisturbed = state;
        EXPECT_EQ(undisturbed->DifferencesTo(state, [](auto&) { return false; }), "") << window;
    }
}

TEST_F(SameGame, WhoWalksTheRoadInOneGoFindsAllThatARestartBrings) {
    fit.excuse("ui-modal-current-world/panel/stages");  // nobody scrolls this list here
    struct Stop {
        std::string name;
        Texts texts;
        DateTime time;
        GameState state;
    };
    std::vector<Stop> road;
    const GameplayManager& stage = Get<GameplayManager>();
    // Stops at the first failure as well, because a stage that can't be left would keep this loop
    // going for ever.
    while (stage.CurrentWorldId() < 3 && !HasFailure()) {
        const std::string name = std::to_string(stage.CurrentWorldId()) + "-" + std::to_string(stage.CurrentStageId());
        closeWindows();
        if (name == "2-1") changeMaps(true), changeMaps(false);
        if (name == "2-2") follow(Route::Looting()), follow(Route::Scene(GameSceneType::DefaultGame));
        // The texts and the time are taken before playAWhile(), so that the restart below begins
        // at the same moment and plays the same stretch.
        road.push_back({name, saved(), DateTime::utcNow()});
        road.back().state = playAWhile();
        LatePlayer::FinishStage();
        run(1);
        closeWindows();
        // The player gets just the gold that the step to the next stage costs, whatever he earned
        // on the way.
        setOwned(MoneyType::Gold, stage.CurrentCompleteStageGoldRequired());
        press("_nextMapItemControl/_clickButton");
        // Remembered before the tap, because the wait below knows the arrival by the changed
        // number. It also wants home back and the window of the next stage closed.
        const int left = stage.CurrentStageId();
        tap(stage.CurrentStageIsFinal() ? "_freeButton" : "_goldButton");
        runUntil([&] { return stage.CurrentStageId() != left && isAtHome() && !find(ActivityIds::NEXT_STAGE); }, 20);
    }
    // Hints that were seen flying, and what is counted.
    const std::regex excused("TimePlayInSeconds|SecondsOfPlaying|EnteredGame");
    for (const Stop& stop : road) {
        // The road is walked to its end before any restart, and then each stop is started from its
        // own texts and time.
        startAs(stop.texts, stop.time);
        EXPECT_EQ(stop.state.DifferencesTo(playAWhile(), [&](auto& n) { return std::regex_search(n, excused); }), "")
            << stop.name;
    }
}

TEST_F(SameGame, WhoNeverClosesTheGameFindsAllThatARestartBrings) {
    LatePlayer::Make();
    player().PlayerData->DailyRewards()->SevenDaysRewardType = 0;
    player().Save();
    restart();
    LatePlayer::FinishStage();
    const Texts texts = saved();
    const DateTime start = DateTime::utcNow();
    // What is counted while stalls serve, offers that take turns, and what chance hides.
    const std::regex excused(
        "TimePlayInSeconds|SecondsOfPlaying|Quest|resource/Resource$|Clock|_investorItem|_loopAdsOffer|_sales/"
        "|BoatPositions");
    std::map<double, GameState> woken;
    for (const bool closesIt : {false, true}) {
        replaceSave(texts);
        // Puts the clock back to the same beginning. By the end of the first round the absences
        // alone have moved it by 47.25 days.
        restart(start - DateTime::utcNow());
        // The absences add up: 0.25, 1.25, 3.25 days and so on after the start. The long one of 30
        // days comes before one of 9, so the game also has to go on properly from a state that has
        // already lapsed.
        for (const double days : {0.25, 1., 2., 5., 30., 9.}) {
            closeWindows();
            player().PlayerDailyRewardsOperation->WatchAdsSevenDaysRewards(7);
            const auto away = engine::TimeSpan::fromDays(days);
            // The same time passes either with the game closed or with the player merely away from
            // it.
            closesIt ? restart(away) : leaveFor(away);
            const GameState state = playAWhile();
            // The first round fills the table and finds no difference to itself. The comparison
            // that counts is made in the second, under the same number of days.
            if (!closesIt) woken[days] = state;
            EXPECT_EQ(woken[days].DifferencesTo(state, [&](auto& n) { return std::regex_search(n, excused); }), "")
                << "after " << days << " days";
        }
    }
}

TEST_F(SameGame, WhoIsThereWhenADayOrASeasonEndsFindsAllThatARestartBrings) {
    LatePlayer::Make();
    restart();
    LatePlayer::FinishStage();
    // Every type of quest is moved a little before the save, so that the end of a day or a season
    // has something to reset.
    for (const engine::EnumEntry& type : engine::enumInfo<QuestType>().entries())
        Get<QuestManager>().UpdateQuests(QuestType(type.value), 0, 1, {.force = true});
    const Texts texts = saved();
    const DateTime seasonsEnd = player().PlayerBoatBreakerEventOperation->EndTime();
    const auto startWithoutGuests = [this](const Texts& save, DateTime now) {  // they would count for quests
        startAs(save, now);
        Get<OrderProcessManager>().DeInitialize();
    };
    const std::regex excused(
        "EnteredGame|DaysOfPlaying|SecondsOfPlaying|TimePlayInSeconds|_sales/"
        "|_investorItem|_loopAdsOffer|BoatPositions");
    // Two ends are tried, the coming midnight and the end of a season, each from the home scene
    // and from looting.
    for (const DateTime end : {DateTime::utcNow().date() + engine::TimeSpan::fromDays(1), seasonsEnd})
        for (const Route& place : {Route::Scene(GameSceneType::DefaultGame), Route::Looting()}) {
            startWithoutGuests(texts, end - engine::TimeSpan::fromSeconds(15));
            follow(place);
            // Saved before the end, so the restarted game has to work through it on its own and
            // can't inherit the result of the one that stayed.
            const Texts before = saved();
            // The game starts 15 seconds before the end. If getting to the place had used them up,
            // the end wouldn't be met while playing, and the test would say nothing.
            ASSERT_LT(DateTime::utcNow(), end);
            while (DateTime::utcNow() < end + engine::TimeSpan::fromSeconds(3)) step(0.1f);  // no jump of the clock
            // A start begins in this scene, so the game that stayed goes back there before the two
            // are compared.
            follow(Route::Scene(GameSceneType::DefaultGame));
            // Taken before playAWhile(), so that the restarted game plays the same 22 seconds from
            // the same moment.
            const DateTime now = DateTime::utcNow();
            const GameState stayed = playAWhile();
            startWithoutGuests(before, now);
            EXPECT_EQ(stayed.DifferencesTo(playAWhile(), [&](auto& n) { return std::regex_search(n, excused); }), "")
                << engine::toText(end);
        }
}

}  // namespace
}  // namespace Runtime
