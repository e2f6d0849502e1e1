/*
 * Plays fights between guests and the enemies of a stage, such as runners on a lane, roaming
 * zombies and a big target. A test hands the enemies' markup to build(), mostly opens the stall
 * with sell() if guests are to fight, and lets the game run until a condition holds. Runners and
 * zombies can come back as the same objects, so several tests check that a hit meant for one life
 * doesn't touch the next. Others look for what gets stuck or stays behind when enemies, the player
 * or the whole map go away at a bad moment.
 */
#include "core/assets/PoolManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/WindowMessages.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/actors/ZombieOnMap.h"
#include "gameplay/actors/guests/GuestHoldItem.h"
#include "gameplay/objects/CharacterGoOnPath.h"
#include "gameplay/objects/CharacterGoOnPathMap.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/objects/Map1Zombie.h"
#include "gameplay/objects/ThrowToEnemyPoint.h"
#include "gameplay/objects/Thrower.h"
#include "gameplay/objects/ZombieOnMapPath.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "support/GameTest.h"

namespace Runtime {

using engine::BigInt;
using engine::Ref;

/// The game on a small first stage: one stall, two counters, and the enemies that the test brings.
struct FightsTest : GameTest {
    static constexpr const char* FIELD = R"(<zombie-field name="_zombieOnMapPaths[]" position="0 0 -4" delay="5 2"/>)";
    static constexpr const char* LANE = R"(<runner-lane position="0 0 -4" catapult="yes"/>)";
    static constexpr const char* TARGET = R"(<big-target position="0 0 -4" value="300"/>)";

    // The enemies go into the stage's own template, so they have to be complete elements, and the
    // stage must be defined before start().
    void build(const std::string& enemies) {
        engine.define("stage_1_1", R"(<template from="stage" home="0 0 3">
            <stall name="_stalls[]" position="0 0 5"><Stall _stallId="1"/></stall>
            <order-line id="1" position="-1.4 0 1.8"/><order-line id="2" position="1.4 0 1.8" start="6 0 -5"/>)" +
                                       enemies + "</template>");
        start();
        run(1);
    }
    /// Opens the stall. Whatever it cooks, its guests take it for this food.
    void sell(FoodType food) {
        // Set before the first trade(), which writes it into the orders; until then it is the zero
        // value of FoodType.
        sold = food;
        game().AddLevelToStall(1, game().GetStallConfig(1), 10);
        WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{1, 10});
    }
    // Lets no time pass itself. Guests keep arriving with orders of their own, so one call isn't
    // enough for a longer stretch of play.
    void trade() {
        for (const Ref<NewBox>& box : all<NewBox>()) box->Click();
        for (const Ref<Guest>& guest : game().CurrentGuests()) guest->OrderedFoodType = sold;
    }
    bool tradeUntil(const std::function<bool()>& condition, float limit = 60, Place place = Place::current()) {
        // The comma runs trade() before condition(), so the condition sees boxes clicked and
        // orders already changed.
        return runUntil([&] { return trade(), condition(); }, limit, place);
    }

    template <class T>
    static std::vector<Ref<T>> all() {
        return engine::scene().findAll<T>();
    }
    static GameplayManager& game() { return Get<GameplayManager>(); }
    static BigInt money(MoneyType type) { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(type); }
    // Searches the scene anew at each call, and at(0) throws if no lane is found there.
    static Ref<CharacterGoOnPathMap> lane() { return all<CharacterGoOnPathMap>().at(0); }
    static Ref<ZombieOnMapPath> field() { return all<ZombieOnMapPath>().at(0); }
    // Sets the stage number to 2 while the scene of the first stage stays, so rules that depend on
    // the number can be tested without another map.
    static void pretendNextStage() { Get<SaveLoadManager>().PlayerWorldOperation->SetStageId(1, 2, false); }

    FoodType sold{};
};

// Runners

TEST_F(FightsTest, RunnersKeepTheirLimitStartInTurnAndStopAtTheEnd) {
    build(R"(<runner-lane position="0 0 -4" _limitSpawn="3" _delaySpawn="1"/>)");
    // Two are asked for, yet after 1.5 s just one is found in the scene: they set out one after
    // the other.
    finish(lane()->SpawnCharacterAsync(false, 2));
    run(1.5f);
    EXPECT_EQ(all<CharacterGoOnPath>().size(), 1u);
    // Without force the lane fills up to its limit: 2 + 4 stops at 3, and a full lane takes
    // nobody. With force the limit doesn't count: 3 + 4 = 7.
    for (const auto& [force, alive] : {std::pair{false, 3u}, {false, 3u}, {true, 7u}}) {
        finish(lane()->SpawnCharacterAsync(force, 4));
        EXPECT_EQ(lane()->Characters().size(), alive);
    }
    run(20);
    for (const auto& runner : lane()->Characters()) EXPECT_NEAR(runner->object().position().x, 3.5f, 0.3f);

    const Ref<Guest> guest = game().CurrentGuests().at(0);
    // A selected runner counts as taken, so the guest's targets begin with the next one in the
    // list. Six others are free, which is why nobody has to be spawned.
    lane()->Characters()[0]->IsSelected = true;
    finish(Get<OrderProcessManager>().SetCharacterTargetsForGuest(guest, all<ThrowToEnemyPoint>().at(0)));
    EXPECT_EQ(lane()->Characters().size(), 7u) << "there were enough free ones";
    ASSERT_GE(guest->CharacterGoOnPathTargets.size(), 2u);
    EXPECT_EQ(&guest->CharacterGoOnPathTargets[0]->object(), &lane()->Characters()[1]->object());
}

TEST_F(FightsTest, RunnersThatAGuestLacksAreSpawned) {
    build(R"(<runner-lane position="0 0 -4" _limitSpawn="99"/>)");
    const Ref<Guest> guest = game().CurrentGuests().at(0);
    // A round brings one runner while the guest gets at least two targets, so the call has to
    // spawn the rest. Killing them at the end keeps them from serving as free ones in the next
    // round.
    for (int draw = 0; draw < 8; ++draw) {
        finish(lane()->SpawnCharacterAsync(false, 1));
        finish(Get<OrderProcessManager>().SetCharacterTargetsForGuest(guest, all<ThrowToEnemyPoint>().at(0)));
        EXPECT_GE(guest->CharacterGoOnPathTargets.size(), 2u);
        for (const RunnerTarget& runner : guest->CharacterGoOnPathTargets) runner.Kill();
    }
}

TEST_F(FightsTest, ARunnerPaysOnceAndALateHitSparesItsNextLife) {
    engine.define("follower", R"(<template from="runner"><CharacterGoOnPath _triggerSpawn="true"/></template>)");
    build(R"(<runner-lane position="0 0 -4" who="follower" _limitSpawn="1"/>)");
    finish(lane()->SpawnCharacterAsync(false, 1));
    // The handle stands for this life of the runner, not for the object. That matters below, where
    // the next life is found in the same object.
    const RunnerTarget first(lane()->Characters().at(0));
    runUntil([&] { return first->IsInitialized(); });
    // The amount that this life pays at its death.
    first->SetTarget(1500);
    first.Kill();
    ASSERT_EQ(lane()->Characters().size(), 1u) << "its death brings the next one";
    const RunnerTarget second(lane()->Characters()[0]);
    ASSERT_EQ(&second->object(), &first->object());
    // The old handle must not reach the new life, although both point to the same object.
    first.Kill();
    EXPECT_TRUE(second.IsAlive());
    second->SetTarget(7);
    // Leaving isn't dying: it pays nothing and brings no follower. The Kill() after it goes
    // through the arrow to the runner itself, past the handle's check, so the runner has to
    // refuse. The 7 would show up in the sum if it didn't.
    second->DeInitialize();
    second->Kill();
    run(2);
    EXPECT_EQ(money(MoneyType::EventRankCurrency), BigInt(1500));
    EXPECT_TRUE(all<CharacterGoOnPath>().empty());
}

TEST_F(FightsTest, ARunnerWithBonesThrowsThemAtTheBarricade) {
    build(R"(<runner-lane position="0 0 -4" who="runner-worker"/>)");
    finish(lane()->SpawnCharacterAsync(false, 1));
    runUntil([] { return bool(find("flying-bone")); }, 8);
    run(0.15f);
    savePicture("runner-bone");
    // The thrower leaves while its bone is in the air; the bone has to be gone a second later all
    // the same.
    lane()->Characters().at(0)->DeInitialize();
    run(1);
    EXPECT_FALSE(find("flying-bone"));
}

// Guests with their food

struct Fight {
    const char* name;
    FoodType food;
    const char* projectile;
    // googletest calls this to describe a parameter; without it a failure would show the bytes of
    // the struct.
    friend void PrintTo(const Fight& fight, std::ostream* out) { *out << fight.name; }
};
struct RunnerFightsTest : FightsTest, testing::WithParamInterface<Fight> {
    void SetUp() override {
        build(LANE);
        sell(GetParam().food);
    }
};
INSTANTIATE_TEST_SUITE_P(Foods, RunnerFightsTest,
                         testing::Values(Fight{"bottle", FoodType::MolotovCocktail, "flying-fire-bottle"},
                                         Fight{"pistol", FoodType::Pistol, "foam-ball"},
                                         Fight{"crab", FoodType::PetCrab, "flying-bubble"},
                                         Fight{"bomb", FoodType::FireBomb, "flying-bomb"}),
                         [](const auto& row) { return row.param.name; });

TEST_P(RunnerFightsTest, EveryRunnerOfAGuestIsHitAndATearDownInMidFlightLeavesNothing) {
    ASSERT_TRUE(tradeUntil([] { return lane()->Characters().size() >= 2; }));
    // Handles are kept instead of the runners, so one that is hit and comes back in a new life
    // still counts as hit.
    const RunnerTargets batch(lane()->Characters().begin(), lane()->Characters().end());
    tradeUntil([] { return bool(find(GetParam().projectile)); });
    run(0.15f);
    savePicture(std::string("fight-") + GetParam().name);
    // Six seconds are enough for the throw that is already under way, so a runner that was left
    // out shows as a time-out.
    tradeUntil([&] { return std::ranges::none_of(batch, &RunnerTarget::IsAlive); }, 6);
    EXPECT_EQ(money(MoneyType::EventRankCurrency), BigInt(0)) << "only the event's map counts for its rank";

    // Waits for another throw, so that the map is taken down with a projectile in the air, runners
    // on the lane and guests in the middle of an order.
    tradeUntil([] { return find(GetParam().projectile) && lane()->Characters().size() >= 2; });
    game().DeInitializeCurrentMap(true, true);
    run(3);
    EXPECT_FALSE(find(GetParam().projectile));
    EXPECT_TRUE(all<CharacterGoOnPath>().empty());
    EXPECT_TRUE(all<Guest>().empty());
    EXPECT_TRUE(all<GuestHoldItem>().empty());
}

TEST_P(RunnerFightsTest, NobodyWaitsForRunnersThatAreGone) {
    for (int round = 0; round < 3; ++round) {
        ASSERT_TRUE(tradeUntil([] { return !lane()->Characters().empty(); }));
        // The rounds wait 0, 1.5 and 3 seconds before the runners are taken away.
        run(1.5f * float(round));  // on the way, and when the first ones are hit
        // Goes through a copy, because a runner that leaves may change the lane's own list.
        for (const auto& runner : std::vector(lane()->Characters())) runner->DeInitialize();
    }
    tradeUntil([] { return !lane()->Characters().empty(); });
    // After the disturbed rounds a last batch must be finished in the normal way. A guest still
    // waiting for a runner that is gone would keep its throwing place selected.
    tradeUntil([] {
        return lane()->Characters().empty() &&
               std::ranges::none_of(all<ThrowToEnemyPoint>(), [](const auto& place) { return place->IsSelected; });
    });
}

TEST_F(FightsTest, TheCatapultServesEverybodyWhileThePlayerIsElsewhere) {
    build(LANE);
    sell(FoodType::FireBomb);
    const auto& runners = lane()->Characters();  // out of sight nobody finds the lane
    // The player leaves as soon as runners are there, or 0.7 s later with the order further on.
    // The twenty seconds away go on with trade(), so new guests get their orders changed too. Back
    // on the stage, the lane has to become empty.
    for (const float seconds : {0.f, 0.7f}) {
        SCOPED_TRACE(seconds);
        tradeUntil([&] { return !runners.empty(); });
        run(seconds);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::LootingGame, false});
        for (int second = 0; second < 20; ++second) trade(), run(1);
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, false});
        tradeUntil([&] { return runners.empty(); });
    }
}

TEST_F(FightsTest, AShotEndsAlsoWhenThePlayerComesBackInItsFrame) {
    build(LANE);
    const auto catapult = all<Thrower>().at(0)->object().findBelow<GuestAnimationEventHolder>();
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::LootingGame, false});
    // The shot has to be asked for while the catapult stands still. No frame runs between that and
    // the return, so the wait can't count on a frame in which the catapult is seen at rest.
    runUntil([&] { return !catapult->isRunning(); });
    const engine::Task<> shot = catapult->UntilFinished({});
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, false});
    runUntil([&] { return shot.isDone(); });

    const engine::Task<> next = catapult->UntilFinished({});
    // The same for the object itself: it is switched off and on again within one frame, and the
    // wait for it must still end.
    for (const bool isShown : {false, true}) catapult->object().setActive(isShown);
    runUntil([&] { return next.isDone(); });
}

TEST_F(FightsTest, AnHourOfAllWeaponsLeavesNobodyStuck) {
    build(std::string(LANE) + R"(<zombie-field name="_zombieOnMapPaths[]" position="0 0 -5"/>)" + TARGET);
    const FoodType foods[] = {FoodType::MolotovCocktail, FoodType::FireBomb, FoodType::Pistol, FoodType::PetCrab};
    sell(foods[0]);
    std::map<int, int> secondsByGuest;
    size_t mostRunners = 0;
    for (int second = 0; second < 3600; ++second) {
        // The food changes every 20 seconds and starts again after 80: second 85 gives 85 / 20 % 4
        // = 0, the first one. Orders under way are changed with it, which makes for awkward
        // combinations.
        sold = foods[second / 20 % 4];
        trade();
        run(1);
        mostRunners = std::max(mostRunners, lane()->Characters().size());
        // Adds a second for each guest in sight that has its UI. Nobody may reach 120, and the
        // ASSERT stops the hour at the first who does. The count goes by Id() and not by object.
        for (const Ref<Guest>& guest : all<Guest>())
            if (guest->CharacterType() == CharacterType::Guest && guest->UI())
                ASSERT_LT(++secondsByGuest[guest->Id()], 120) << "in state " << int(guest->CurrentState());
    }
    // More than 200 guests in the hour, or the limit above would prove little because hardly
    // anybody came.
    EXPECT_GT(secondsByGuest.size(), 200u);
    EXPECT_GE(mostRunners, 2u);
    EXPECT_LE(mostRunners, 9u);
    EXPECT_FALSE(game().StageContainer()->HasStandingTarget());
}

TEST_F(FightsTest, GuestsHitTheBigTargetFirstButNotTheNextStagesOne) {
    build(std::string(FIELD) + TARGET);
    sell(FoodType::Pistol);
    const auto taken = [] { return game().CurrentWorldOperation()->CurrentKillTarget(); };
    ASSERT_TRUE(tradeUntil([&] { return taken() > BigInt(0); }));
    run(0.1f);
    savePicture("fight-target");
    // The zombies still have their full three lives, so the hits so far went to the big target.
    for (const auto& zombie : field()->Zombies()) EXPECT_EQ(zombie->CurrentHealth(), 3);

    // A ball is in the air when the stage number changes. Neither its hit nor the forced kill may
    // be counted for the new stage, whose own count is read below.
    tradeUntil([] { return bool(find("foam-ball")); });
    pretendNextStage();
    run(1);
    game().StageContainer()->MainStageTarget()->ForceKill();
    EXPECT_EQ(taken(), BigInt(0));
}

TEST_F(FightsTest, ATargetBeatenBeforeItSetsOffStaysWhereItIs) {
    build(
        R"(<big-target position="0 0 -4"><change path="_mainStageTarget"><MainStageTarget _delayToStartWalking="10"/></change></big-target>)");
    const Ref<MainStageTarget> target = game().StageContainer()->MainStageTarget();
    const engine::vec3 place = target->object().position();
    target->ForceKill();
    // Runs past the delay of 10 seconds, after which the target would have started to walk.
    run(12);
    EXPECT_EQ(target->object().position(), place);
}

// Roaming zombies

TEST_F(FightsTest, AThrowCostsAZombieOneLifeButSparesTheOneThatComesAfterIt) {
    build(R"(<zombie-field name="_zombieOnMapPaths[]" position="0 0 -4" ids="1" count="1" delay="0.1 0.1"/>)");
    sell(FoodType::MolotovCocktail);
    const Ref<ZombieOnMap> zombie = field()->Zombies().at(0);
    // One throw takes one of the three lives.
    tradeUntil([&] { return zombie->CurrentHealth() == 2; });
    tradeUntil([] { return bool(find("flying-fire-bottle")); });
    // Takes the last two lives while a bottle is on its way. The next zombie follows after about a
    // tenth of a second, so it can be there before the bottle lands.
    zombie->MinusHealth(2, false);
    runUntil([] { return !find("flying-fire-bottle"); });
    // Makes sure that the new zombie is the same object; otherwise the full health below would
    // prove nothing about the bottle.
    ASSERT_EQ(field()->Zombies().at(0), zombie);
    EXPECT_EQ(zombie->CurrentHealth(), 3);
}

TEST_F(FightsTest, ZombiesRoamDieOfThreeTapsAndAreReplaced) {
    build(FIELD);
    ASSERT_EQ(field()->Zombies().size(), 3u);
    const Ref<ZombieOnMap> zombie = field()->Zombies()[0];
    const engine::vec3 first = zombie->object().position();
    runUntil([&] { return glm::distance(zombie->object().position(), first) > 0.5f; }, 20);
    // The count is checked before each tap: the first two leave the zombie on the field, the third
    // removes it.
    for (int taps = 0; taps < 3; ++taps) {
        EXPECT_EQ(field()->Zombies().size(), 3u);
        zombie->Click();
    }
    // Two are left after 1.9 s and three are there again after 5.2 s, so the replacement comes in
    // between.
    run(1.9f);
    EXPECT_EQ(field()->Zombies().size(), 2u);
    run(3.3f);
    EXPECT_EQ(field()->Zombies().size(), 3u);
}

TEST_F(FightsTest, AFieldThatPlaysByItselfMayIgnoreTaps) {
    // This field isn't entered in the stage's _zombieOnMapPaths and still gets its three zombies,
    // by _autoPlay.
    build(R"(<zombie-field position="0 0 -4" cantClick="true" _autoPlay="true"/>)");
    ASSERT_EQ(field()->Zombies().size(), 3u);
    field()->Zombies()[0]->Click();
    EXPECT_EQ(field()->Zombies()[0]->CurrentHealth(), 3);
}

TEST_F(FightsTest, AZombiePaysGoldToAnybodyAndOffersGemsOnlyForATapAfterTheFirstStage) {
    build(FIELD);
    int offers = 0;
    engine::Subscriptions heard;
    // The comparison adds 1 for the gem offer and 0 for other windows, so those don't disturb the
    // count.
    heard += WorldMessenger::Subscribe<ShowModalMessage>(
        UIScope{}, [&](const ShowModalMessage& m) { offers += m.ResourcePath == "ui-modal-zombie-offer-gem"; });
    const auto kill = [&](const ResourceData& reward, bool byTap) {
        const Ref<ZombieOnMap> zombie = finish(Get<PoolManager>().Rent("character_zombie_1"))->get<ZombieOnMap>();
        finish(zombie->Initialize(engine::make<ZombieOnMapData>(false, 1.f, field(), reward, 0.f)));
        // Takes all three lives at once. byTap tells a player's tap from a guest's hit, which
        // matters for gems.
        zombie->MinusHealth(3, byTap);
        // Its next life may begin before the effect of its death is there.
        const ResourceData nothing{ResourceType::GivingGold, 0, 0};
        // The second life has a reward of nothing. If the death effect read the zombie's current
        // reward instead of the one it died with, the payment would be lost.
        engine::run(zombie->Initialize(engine::make<ZombieOnMapData>(false, 1.f, field(), nothing, 0.f)));
        zombie->DeInitialize();
        run(0.5f);
    };
    const BigInt gold = money(MoneyType::Gold), gems = money(MoneyType::Gem);
    kill({ResourceType::GivingGold, 0, 1}, false);
    EXPECT_GT(money(MoneyType::Gold), gold);
    // A tap on the first stage, so no offer. It has to come before pretendNextStage(), after which
    // the same tap does bring one.
    kill({MoneyType::Gem, 10}, true);
    pretendNextStage();
    kill({MoneyType::Gem, 10}, false);
    EXPECT_EQ(offers, 0);
    kill({MoneyType::Gem, 10}, true);
    EXPECT_EQ(offers, 1);
    // Gems are offered in a window but not paid by the kill itself.
    EXPECT_EQ(money(MoneyType::Gem), gems);
}

TEST_F(FightsTest, TheStrayZombiePaysOnceARound) {
    build(R"(<stray-zombie position="0 0 -0.8"/>)");
    const Ref<Map1Zombie> zombie = all<Map1Zombie>().at(0);
    for (int round = 0; round < 2; ++round) {
        // The zombie has to be near the middle, because the tap goes to a fixed place on the
        // screen.
        runUntil([&] { return std::abs(zombie->object().position().x) < 0.1f; }, 140);
        ASSERT_TRUE(find("walker/_visual"));
        const BigInt before = money(MoneyType::Gold);
        tap("540 900");
        run(0.5f);
        const BigInt paid = money(MoneyType::Gold);
        EXPECT_GT(paid, before);
        EXPECT_FALSE(find("walker/_visual"));
        // Calls the zombie directly, as its picture is gone. The two seconds after it would show a
        // late second payment; the next round then shows that it comes back and pays again.
        zombie->Click();
        run(2);
        EXPECT_EQ(money(MoneyType::Gold), paid);
    }
}

}  // namespace Runtime
