/*
 * Plays the seven stages of world 1 with a simple player and measures how long each takes and how
 * long he waits for something to do. The test waits for a stage to stand, play() then acts once
 * per second until the stage changes, and the pace it returns is held against the limits. What
 * spans several stages, such as novelties, lessons and arrivals, is gathered in the fixture or in
 * subscriptions that outlive play(). The player and the stages build on each other, so they can't
 * be run apart.
 */
#include <cstdio>
#include <map>
#include <set>

#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/messages/Scopes.h"
#include "gameplay/actors/ZombieOnMap.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "play/player/SimplePlayer.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

/// The longest time for which a count stood still.
struct Lull {
    // Called once per second. The counts 4, 4, 4, 5 give 0, 1, 2 and 0 seconds, and a longest of
    // 2. Time in which it doesn't matter still adds to seconds, but isn't recorded until it
    // matters again.
    void watch(int count, bool matters) {
        seconds = std::exchange(last, count) == count ? seconds + 1 : 0;
        if (matters) longest = std::max(longest, seconds);
    }
    int last = 0, seconds = 0, longest = 0;
};

struct WorldOneTest : GameTest {
    WorldOneTest() : GameTest(Lessons::Taught) {}

    struct Pace {
        int seconds = 0;
        Lull purchase, quest;
    };

    static GameplayManager& game() { return Get<GameplayManager>(); }

    /// Until the next stage stands; the last one until there is nothing left to do.
    Pace play(int stage) {
        constexpr int FIRST_MINUTES = 600, LIMIT = 3600;
        // A twentieth of what the stage has to sell, rounded down: of 65 purchases the last 3.
        // Waiting for these isn't held against the game.
        const int lastPurchases = player.PurchasesLeft() / 20;
        Pace pace;
        bool isPictured = false;
        std::map<int, int> served;  // by order line
        // Each line is entered with 0, so that one where nobody was ever served fails below
        // instead of being overlooked.
        for (const auto& point : game().StageContainer()->ReceiveOrderPoints()) served[point->Id()] = 0;
        engine::Subscriptions subscriptions;
        subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [&](const auto& m) {
            ++served[m.GuestProducedOrder->guestOrder->guest->ReceiveOrderId()];
        });
        // A stage that never ends stops at 3600 s, which is 60 minutes and more than any stage is
        // allowed.
        while (game().CurrentStageId() == stage && ++pace.seconds < LIMIT) {
            run(1);
            player.Act();
            const int left = player.PurchasesLeft();
            pace.purchase.watch(player.Chances(), left > lastPurchases);
            pace.quest.watch(player.Claims(), player.HasQuest());
            // The stage is added so that reaching a new one counts as a novelty. Both novelty and
            // played go on from stage to stage, as the first ten minutes last longer than the
            // first stage.
            novelty.watch(player.Novelties() + stage, ++played <= FIRST_MINUTES);
            // One picture per stage, when about 15 % of its purchases are left.
            if (left <= 3 * lastPurchases && !std::exchange(isPictured, true))
                savePicture("play-" + std::to_string(stage));
            // After the final stage no other id follows, so the loop must end by itself.
            if (game().CurrentStageIsFinal() && left == 0 && !player.HasQuest()) break;
        }
        for (const auto& [line, items] : served) EXPECT_GT(items, 5) << "served at line " << line;
        return pace;
    }

    SimplePlayer player;
    Lull novelty;
    int played = 0;
};

// Plays world 1 from the first start to its end and prints the pace of each stage.
TEST_F(WorldOneTest, ASimplePlayerIsKeptBusyThroughAllStages) {
    // Chance is the same in every run, but any change to the game deals it anew: these leave room for that.
    const struct {
        // In minutes, by stage: the first may take from 180 to 330 seconds.
        float least, most;
    } minutes[] = {{3, 5.5f}, {4.5f, 8.5f}, {11, 18}, {11, 21}, {13.5f, 26}, {13.5f, 26}, {17, 28}};
    fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
    fit.excuse("ui-control-fly-resource");  // cups rise from a stall's panel, which this player never brings into view
    start();
    // Starts at 1 because the first stage is entered without a transition to wait for; the second
    // needs one message, the seventh six.
    int arrivals = 1;
    engine::Subscriptions subscriptions;
    subscriptions +=
        WorldMessenger::Subscribe<FinishedPrepareStageTransitionMessage>(GameplayScope{}, [&] { ++arrivals; });
    std::set<TutorialId> followed;
    subscriptions += WorldMessenger::Subscribe<CompleteTutorialMessage>(TutorialScope{}, [&](const auto& lesson) {
        // Completion alone isn't enough: a lesson counts if it was followed.
        if (lesson.FollowFlow) followed.insert(lesson.TutorialId);
    });
    for (int stage = 1; stage <= 7; ++stage) {
        SCOPED_TRACE("stage " + std::to_string(stage));
        ASSERT_TRUE(runUntil([&] { return arrivals == stage && game().Inited() && isAtHome(); }, 60));
        ASSERT_EQ(game().CurrentStageId(), stage);
        // Zombies are found as guests too, but aren't among the stage's current guests.
        const size_t guests = engine::scene().findAll<Guest>().size() - engine::scene().findAll<ZombieOnMap>().size();
        EXPECT_EQ(guests, game().CurrentGuests().size()) << "guests were left behind";
        const Pace pace = play(stage);
        const float took = float(pace.seconds) / 60;
        std::printf("stage %d: %4.1f minutes; at most %2d s with nothing to buy, %3d s for a quest\n", stage, took,
                    pace.purchase.longest, pace.quest.longest);
        EXPECT_GE(took, minutes[stage - 1].least);
        EXPECT_LE(took, minutes[stage - 1].most);
        EXPECT_LE(pace.purchase.longest, 50);
        EXPECT_LE(pace.quest.longest, 300);
    }
    std::printf("first ten minutes: at most %d s to something new\n", novelty.longest);
    // Read after the last stage, though it stopped recording after 600 played seconds.
    EXPECT_LE(novelty.longest, 55);  // one more draw of chance anywhere moves it by ten seconds and more

    using enum TutorialId;
    for (const TutorialId lesson : {UNLOCK_UPGRADE,
                                    INTRODUCE_NEXT_MAP,
                                    INTRODUCE_BOOST_ADS,
                                    MAP1_END_MAP_CUTSCENE,
                                    INTRODUCE_STAGE_QUEST,
                                    INTRODUCE_BUY_GOLD,
                                    MAP4_FIRST_CONVERSATION,
                                    UNLOCK_VAULT,
                                    INTRODUCE_ARENA,
                                    INTRODUCE_CHARACTER_COLLECTION,
                                    MAP3_FIRST_CONVERSATION,
                                    RECEIVE_LOOTING_CURRENCY,
                                    SELECT_CHARACTER,
                                    LOOTING,
                                    FIGHT_BOSS,
                                    EQUIP_ITEM,
                                    OPEN_GACHA_CHARACTER_CHEST,
                                    INTRODUCE_EVENT_RUSH,
                                    INTRODUCE_TACTICAL,
                                    INTRODUCE_BATTLE_PET})
        EXPECT_TRUE(followed.contains(lesson)) << engine::enumName(lesson) << " wasn't played to its end";

    // The road leads on into the next world.
    for (int second = 0; second < 10; ++second) {
        run(1);
        player.Act();  // closes what the last level has opened
    }
    tap("_nextMapItemControl/_clickButton");
    run(2);
    savePicture("play-end");
    // The next world must be offered as open, not as one still to come.
    EXPECT_TRUE(find("ui-modal-current-world/_freeButton"));
    EXPECT_FALSE(find("ui-modal-current-world/_comingSoonButton"));
    pressBack();
    runUntil([] { return !Get<UIManager>().IsOpenedAModal(); });
}

}  // namespace
}  // namespace Runtime
