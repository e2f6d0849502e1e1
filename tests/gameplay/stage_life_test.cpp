/*
 * Runs a live stage through the moments at which it is built, left, torn down or reloaded, and
 * checks that actors, gold and windows come out right. Most tests build or play a stage, set off
 * an event by a message or a call, step the game until its effect shows, and then count what
 * stands in the scene or compare what the game reports. Several step in while another action is
 * still under way, so how many frames pass between two calls is part of what they test. Helpers,
 * extra workers and pets are set up through the player's operations, as they must outlast a
 * rebuilt stage.
 */
#include <set>

#include "BusyStageTest.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/ShopMessages.h"
#include "core/util/MathHelper.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/guests/GuestVehicles.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/points/GuestMovePoints.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/WaitingPoints.h"
#include "gameplay/stage/StageContainer.h"
#include "tutorial/TutorialManager.h"
#include "ui/home/HomeScreen.h"
#include "ui/save/GameReload.h"

using namespace Runtime;
using engine::Ref;

namespace {

struct StageLife : BusyStageTest {
    /// Names of the objects that stand in the scene by themselves, as all actors do.
    static std::multiset<std::string> loose() {
        // A multiset keeps duplicates, so two leftovers of the same name don't pass for one.
        // Inactive objects are left out, and children of other objects aren't looked at.
        std::multiset<std::string> names;
        for (const Ref<engine::Object>& object : engine::scene().root().children())
            if (object->active()) names.insert(object->name());
        return names;
    }
    template <class T>
    static size_t count() {
        return engine::scene().findAll<T>().size();
    }
    static PlayerHelperOperation& invitation() { return *player().PlayerHelperOperation; }
    // The helpers must be generated first, as the invitation then picks one of them.
    static void invite() {
        invitation().GenerateHelpers();
        invitation().StartInvite(1);
    }
    // Only announces the change and returns; the caller has to run the game for it to happen. The
    // fourth value tells whether the world changes too, so the current world is read beforehand.
    static void change(int worldId, int stageId) {
        const int from = game().CurrentWorldId();
        WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{from, worldId, stageId, worldId != from, true});
    }
};

TEST_F(StageLife, ATearDownAtAnyMomentLeavesNobodyBehind) {
    // The scene without a stage is the measure for all that follows: whatever stands in it after 3
    // s belongs there and is no leftover.
    game().DeInitializeCurrentMap(true, false);
    run(3);
    const auto empty = loose();
    build(3);
    buyEverything();
    invite();
    player().PlayerWorldOperation->SetEnableExtraWorker(1000);
    // Each number is how many frames the stage lives after opening, from none at all to 900. The
    // close steps from 13 to 18 catch the tear-down at neighbouring frames, where one frame may
    // decide whether an actor already exists.
    for (const int frames : {0, 5, 13, 14, 15, 16, 18, 30, 90, 900}) {
        game().DeInitializeCurrentMap(true, false);
        engine::run([]() -> engine::Task<> {
            co_await game().PrepareStage(false, {});
            open();
        });
        for (int i = 0; i < frames; ++i) step();
        // Even counts get the quick tear-down before the full one, so both running in a row is
        // tested too. The odd ones, 5, 13 and 15, get only the full one.
        if (frames % 2 == 0) game().QuickDeintializeCurrentMap();
        game().DeInitializeCurrentMap(true, false);
        run(3);  // effects end by themselves
        EXPECT_EQ(loose(), empty) << "after " << frames << " frames";
    }
    // After ten tear-downs the stage must still work, and the helper and the extra worker must
    // each come back exactly once.
    rebuild();
    open();
    servesMore(3);
    EXPECT_EQ(count<CharacterHelper>(), 1u);
    EXPECT_EQ(count<ExtraWorker>(), 1u);
}

TEST_F(StageLife, EachTillPulsesWhileAnOrderIsTaken) {
    play(5);  // counters and a drive-through
    const auto tills = engine::scene().findAll<ProcessOrderVisual>();
    EXPECT_EQ(tills.size(), 4u);
    // The tills are watched one after another, each with its own limit of 60, and a height above
    // 1.1 at one look is enough.
    for (const Ref<ProcessOrderVisual>& till : tills)
        EXPECT_TRUE(runUntil([&] { return till->object().localScale().y > 1.1f; }, 60));
}

TEST_F(StageLife, ABusIsSeenToSetOffAndToStop) {
    play(2);
    const Ref<engine::Animator> bus = engine::scene().find<ContainerGuest>()->object().findBelow<engine::Animator>();
    // Each wait goes on from where the last one ended, so the states must come in this order. The
    // second Start shows that the bus sets off again after it has stopped.
    for (const char* state : {"Start", "Finished", "Start"})
        EXPECT_TRUE(runUntil([&] { return bus->state() == state; }, 60)) << state;
}

TEST_F(StageLife, AHelperBringsTheGuestsThatHisCardPromises) {
    play(3);
    invite();
    // The helper arrives some time after the invitation, and he has to exist before his stat can
    // be raised.
    runUntil([] { return bool(game().CharacterHelper()); });
    game().CharacterHelper()->BuffStat(Gameplay::StatType::GoldenCustomerRate, 1, StatModifyType::BaseBonus,
                                       EntityBuffSourceType::CostumeSubStat, 0);
    runUntil([] {
        return std::ranges::any_of(game().CurrentGuests(), [](const auto& guest) { return guest->IsGolden(); });
    });
}

TEST_F(StageLife, TalentsBringHungryGuestsDivineFoodAndSecondOrders) {
    play(3);
    using enum Gameplay::StatType;
    for (const Gameplay::StatType talent : {GreedyCustomerRate, AllDivineFoodRate, AnotherOrderRate})
        game().CharacterMain()->BuffStat(talent, 1, StatModifyType::BaseBonus, EntityBuffSourceType::CostumeSubStat, 0);
    // Orders() is tested before its size is asked for, since a guest may have none yet. Eight or
    // more orders count as hungry.
    const auto isHungry = [](const auto& guest) { return guest->Orders() && guest->Orders().size() >= 8; };
    // The effects are awaited in this order, and at the moment each is found some guest present
    // must have a big order.
    for (const char* cheer :
         {PrefabKeys::PREFAB_EFFECT_GREEDY, PrefabKeys::PREFAB_EFFECT_DIVINE, PrefabKeys::PREFAB_EFFECT_ANOTHER}) {
        runUntil([&] { return bool(find(cheer)); }, 100);
        EXPECT_TRUE(std::ranges::any_of(game().CurrentGuests(), isHungry)) << cheer;
    }
}

TEST_F(StageLife, AReloadInTheMiddleOfAStageChangeEndsOnTheNewStage) {
    for (const int stageId : {1, 3})
        for (const float seconds : {0.f, 0.7f, 2.f}) {
            SCOPED_TRACE(testing::Message() << "from stage " << stageId << " after " << seconds << " s");
            build(stageId);
            change(1, stageId + 1);
            // The change gets no time, 0.7 s or 2 s before the reload cuts in, so it is met at
            // three different points. With two starting stages that makes six runs.
            run(seconds);
            EXPECT_TRUE(finish(GameReload::Run({})));
            // Taken right after the reload. If the interrupted change went on and replaced the
            // stage during the next 5 s, this reference would no longer hold a living one.
            const Ref<StageContainer> built = game().StageContainer();
            run(5);
            EXPECT_TRUE(built) << "the change must not go on and build it again";
            EXPECT_EQ(game().CurrentStageId(), stageId + 1);
            EXPECT_FALSE(find(ActivityIds::NEXT_STAGE));
            EXPECT_TRUE(isAtHome());
            // The new stage waits for its start button, and guests may come only after the tap.
            tap("ui-modal-new-stage/_startButton");
            run(3);
            EXPECT_FALSE(game().CurrentGuests().empty());
        }
}

TEST_F(StageLife, AReloadThatMeetsTheWayToAnotherModeEndsAtTheStalls) {
    build(6);
    for (const GameSceneType mode : {GameSceneType::LootingGame, GameSceneType::PVPArenaGame}) {
        for (int times = 0; times < 2; ++times) {  // what was read before opens sooner
            // The reload starts in the same frame as the switch to the other mode, before that
            // switch could get anywhere. Afterwards the stage must stand, whichever mode was asked
            // for.
            WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{mode, true});
            EXPECT_TRUE(finish(GameReload::Run({})));
            run(5);
            EXPECT_TRUE(game().StageContainer()) << int(mode);
        }
    }
}

TEST_F(StageLife, TwoReloadsAtOnceBringOneHomeScreen) {
    // The task is kept and not waited for, so the second reload starts 0.2 s into the first. Both
    // must still end with success, and one home screen must be left.
    const engine::Task<bool> first = GameReload::Run({});
    run(0.2f);
    EXPECT_TRUE(finish(GameReload::Run({})));
    EXPECT_TRUE(finish(first));
    EXPECT_EQ(count<HomeScreen>(), 1u);
}

TEST_F(StageLife, TheFirstStageIsLeftWithoutItsFilm) {
    const auto lessons = [] { return Get<TutorialManager>().TutorialSteps(); };
    play(1);
    // Waiting for a lesson comes first, because back() must not be called on an empty list.
    runUntil([&] { return !lessons().empty(); });
    EXPECT_EQ(lessons().back(), int(TutorialId::MAP1_END_MAP_CUTSCENE));
    bool isUncovered = false;
    // Subscribed before the change is announced, so the message can't slip by unheard.
    subscriptions +=
        WorldMessenger::Subscribe<FinishedPrepareStageTransitionMessage>(GameplayScope{}, [&] { isUncovered = true; });
    change(1, 2);
    runUntil([&] { return isUncovered; });
    EXPECT_TRUE(isAtHome());
    // The new stage begins with its own start gold; what was earned on the first one isn't carried
    // over.
    EXPECT_EQ(gold(), game().CurrentStartGold());
    EXPECT_TRUE(game().CurrentGuests().empty()) << "the greeting starts it";
    open();
    runUntil([&] { return !lessons().empty(); });
    EXPECT_EQ(lessons().back(), int(TutorialId::INTRODUCE_BUY_GOLD));
}

TEST_F(StageLife, TheNextWorldBeginsAfreshWithTheSameHands) {
    // Goes from the last stage of world 1 to the first of world 2, with a helper and an extra
    // worker at work when the change begins.
    play(7);
    invite();
    player().PlayerWorldOperation->SetEnableExtraWorker(1000);
    servesMore(3);
    change(2, 1);
    // Two waits are needed: before the change gets going the window isn't there either, so waiting
    // only for its absence would end at once.
    runUntil([] { return bool(find(ActivityIds::NEXT_STAGE)); });
    runUntil([] { return !find(ActivityIds::NEXT_STAGE); });
    EXPECT_EQ(game().CurrentWorldId(), 2);
    EXPECT_EQ(gold(), game().CurrentStartGold());
    // The start gold must pay for the first stall, as no stall is open that could earn any.
    EXPECT_GE(gold(), game().GetStallConfig(1).unlockGoldRequiredBigInt);
    EXPECT_FALSE(game().HasOpenStall());
    EXPECT_EQ(count<Character>(), 3u) << "the main character, the helper and the extra worker";
    // The game's own list must agree with the scene, so that no character is listed without
    // standing there, or the other way round.
    EXPECT_EQ(game().CurrentCharacters().size(), 3u);
}

TEST_F(StageLife, EachServedItemPaysItsStallsPriceOnce) {
    play(2);
    // The expected price is worked out at the moment of each sale, from the profit that the stall
    // shows and the global multiplier.
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [](const auto& message) {
        const GuestProducedOrder& item = *message.GuestProducedOrder;
        const engine::BigInt shown = game().TryGetStallData(item.guestOrder->stallId)->GetGoldGainIncludeBonusProfit();
        EXPECT_EQ(item.price, MathHelper::Multiply(shown, game().GetGlobalMultiplierProfit()));
    });
    const engine::BigInt before = gold();
    servesMore(20);
    // One more frame passes after the last item before the gold is compared with the sum that the
    // base fixture has kept in paid.
    step();
    EXPECT_EQ(gold() - before, paid);
}

TEST_F(StageLife, PetsCountInTheProfitAsSoonAsTheStageStands) {
    build(2);
    buyEverything();
    // Measured with everything bought, so the pet is the only thing that differs after the
    // rebuild. The second reading follows with no waiting in between.
    const engine::BigInt without = game().CalculateGoldGainInSecond();
    PlayerPetOperation& pets = *player().PlayerPetOperation;
    pets.Equip(pets.AddPet(3, false)->PetUid);
    rebuild();
    EXPECT_GT(game().CalculateGoldGainInSecond(), without);
}

TEST_F(StageLife, OnlyTipsPayOnTheEventsMap) {
    const auto eventGold = [] { return player().PlayerResourceOperation->GetResource(MoneyType::GoldEventOffer); };
    const engine::BigInt before = gold();
    player().PlayerEventOfferOperation->EnterEvent();
    // The last argument tells tips from sales. Of 100 from a sale and 7 as a tip only the 7 may
    // arrive; if both counted it would be 107. The ordinary gold stays as it was.
    Get<OrderProcessManager>().ReceiveGold(100, {}, false);
    Get<OrderProcessManager>().ReceiveGold(7, {}, true);
    EXPECT_EQ(eventGold(), 7);
    EXPECT_EQ(gold(), before);
}

TEST_F(StageLife, AQueueThatOpensLaterFillsAndKeepsNoGap) {
    // Replaces the stage's template with one stall, one counter and three waiting places, and has
    // to be defined before build reads it. Index 0 is farthest from the counter, and index 2,
    // right before it, is marked as the final place.
    engine.define("stage_1_2", R"(<template from="stage">
      <stall name="_stalls[]" position="0 0 4"><Stall _stallId="1"/></stall>
      <object name="_receiveOrderPoints[]"><ReceiveOrderPoint id="1"/>
        <object name="_startPoint" position="0 0 -8"><GuestMoveStartPoint _prefabStaffsName="guest_a"/></object>
        <object name="_endPoint" position="4 0 0"><GuestMoveEndPoint/></object>
      </object>
      <object name="_waitingReceiveOrderPoints[]" position="0 0 -3"><WaitingReceiveOrderPoint orderId="1" index="0"/></object>
      <object name="_waitingReceiveOrderPoints[]" position="0 0 -2"><WaitingReceiveOrderPoint orderId="1" index="1"/></object>
      <object name="_waitingReceiveOrderPoints[]" position="0 0 -1">
        <WaitingReceiveOrderPoint orderId="1" index="2" isFinalPoint="true"/>
      </object>
    </template>)");
    build(2);
    const Ref<ReceiveOrderPoint> point = game().TryGetReceiveOrderPoint(1, 0);
    const auto queue = game().StageContainer()->WaitingReceiveOrderPoints();
    const auto isFull = [&] {
        return std::ranges::all_of(queue, [](const auto& place) { return bool(place->SelectedGuest()); });
    };
    // The counter is opened first and the waiting places after it, as when a line is bought later
    // in a running stage.
    point->Trigger(true);
    for (const auto& place : queue) place->Trigger(true);
    runUntil(isFull);
    // Guests are served faster than new ones come.
    for (int i = 0; i < 3; ++i) {
        // No frame passes between the three rounds, yet each needs a guest at the counter. So
        // Clean must have called up the next one from the queue before it returns.
        point->SelectedGuest()->WalkAwayTo(point->EndPoint());
        point->Clean(true);
    }
    // The queue has lost three guests at once and must close up and fill all three places again.
    runUntil(isFull);
}

TEST_F(StageLife, ALaneCallsNoSecondCarForAPlaceThatIsKept) {
    engine.define("stage_1_2", R"(<template from="stage"><drive-through id="5"/></template>)");
    build(2);
    const Ref<ReceiveOrderPoint> point = game().TryGetReceiveOrderPoint(5, 0);
    // The task is kept unfinished, so the place is cleaned while its first car is still on the
    // way. The lane must not take the place for free and send another: after 1 s there is one
    // guest, the first.
    const auto first = game().SpawnGuest(point);  // its model must be loaded
    game().TryGetCarWaitingPoint(5, 0, false, true)->Clean();
    run(1);
    ASSERT_TRUE(first.result());
    EXPECT_EQ(game().CurrentGuests().size(), 1u);
}

TEST_F(StageLife, AnExtraWorkerHiredAnewNeverBecomesTwo) {
    play(2);
    player().PlayerWorldOperation->SetEnableExtraWorker(1000);
    // The clock may or may not have seen the end of the last boost.
    for (const bool isSentAway : {false, true}) {
        runUntil([] { return game().CurrentCharacters().front().as<ExtraWorker>() != nullptr; });
        // He is caught in the middle of a task, when he can't simply be dropped or replaced at
        // once.
        runUntil([] { return !game().CurrentCharacters().front()->IsAvailable(); }, 30);  // at work
        if (isSentAway) WorldMessenger::Publish(LoopOfferAdsScope{}, FinishedExtraWorkerMessage{});
        WorldMessenger::Publish(LoopOfferAdsScope{}, TriggeredExtraWorkerMessage{});
        run(15);
        EXPECT_EQ(count<ExtraWorker>(), 1u);
    }
}

TEST_F(StageLife, AHelperWhoIsAskedToStayComesBackToAStageBuiltMeanwhile) {
    build(3);
    invite();
    runUntil([] { return invitation().IsInWaitingAskExtendDuration(); }, 1000);
    // Rebuilding while the question is still open leaves the new stage without a helper. Extending
    // must then bring him into this stage, ready for work, and not into the one he had left.
    rebuild();
    EXPECT_FALSE(game().CharacterHelper());
    invitation().StartExtend();
    runUntil([] { return game().CharacterHelper() && game().CharacterHelper()->IsAvailable(); });
}

}  // namespace
