/*
 * Follows the staff, the main character, helpers and pets through hiring, buffs, visits, rides and
 * deliveries. The Workers tests use a small stage written out above their fixture, where no guest
 * orders, so nothing happens but what a test starts. The later fixtures play real stages with
 * guests and count finished orders through CompletedOrderMessage. Most tests change the player's
 * data or publish a message, then run the game until the characters have reacted, since they walk,
 * ride and change state over time.
 */
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/OrderMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/WindowMessages.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/operations/features/PlayerHelperOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/animation/Animator.h"
#include "gameplay/BusyStageTest.h"
#include "gameplay/actors/pets/FoodPetFollower.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/actors/staff/CharacterHelper.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/actors/staff/ExtraWorker.h"
#include "gameplay/points/ProcessOrderPoint.h"
#include "gameplay/points/StaffSpawnPoint.h"
#include "gameplay/points/StaffTravelPath.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "play/player/SimplePlayer.h"
#include "support/GameTest.h"

using namespace Runtime;
using engine::Ref;
using Gameplay::StatType;

namespace {

/// A stage where nobody orders. Beyond the water, at x = 6, lies what only a ride leads to.
const char* const STAGE = R"(
<template>
  <StageContainer _worldId="1" _stageId="1" _boundMap="@bound" _mainSpawnPoint="@home" _staffSpawnPoints="@staff"
      _processOrderPoints="@counter" _tipPoints="@tip" _staffTravelPaths="@go, @back"/>
  <object name="bound"><BoxCollider centre="0 5 0" size="14 10 26"/></object>
  <object name="home"><MainSpawnPoint/></object>
  <object name="staff" position="-2 0 0">
    <StaffSpawnPoint _triggeredUpgradeId="1" _characterId="3" _staffType="CanDoBoth_Cashier"/>
  </object>
  <object name="counter" position="0 0 -3"><ProcessOrderPoint/></object>
  <object name="tip" position="0 0 -4">
    <TipPoint _collider="@self" _visual="@look" _ui="@price" _text="@price"/><BoxCollider/>
    <object name="look"/><object name="price"><Text/></object>
  </object>
  <object name="go"><StaffTravelPath pathIndex="1" oppositePathIndex="1" endHightOffset="0.5" servedStallIds="1"
      travelToolPrefab="boat" petTravelToolPrefab="pet-boat" path="@self"/><CurvePath points="2 0 0, 6 0.5 0"/>
    <object name="startPoint" position="2 0 0"><StaffTravelStartPoint/></object>
    <object name="endPoint" position="6 0.5 0"><StaffTravelEndPoint/></object>
  </object>
  <object name="back"><StaffTravelPath isBackPath="true" pathIndex="1" oppositePathIndex="1"
      travelToolPrefab="boat" petTravelToolPrefab="pet-boat" path="@self"/><CurvePath points="6 0.5 1, 2 0 1"/>
    <object name="startPoint" position="6 0.5 1"><StaffTravelStartPoint/></object>
    <object name="endPoint" position="2 0 1"><StaffTravelEndPoint/></object>
  </object>
</template>)";

// Starts the game on the small stage and hands each test the main character with both pets already
// present.
struct Workers : GameTest {
    Workers() {
        // The templates have to be defined before start, which loads the stage by this name. The
        // boats are named by the stage's travel paths.
        engine.define("stage_1_1", STAGE);
        engine.define(
            "boat",
            R"(<template><StaffTravelTool/><object name="visual"/><object name="holdingTransform"/></template>)");
        engine.define(
            "pet-boat",
            R"(<template><PetTravelTool/><object name="visual"/><object name="holdingTransform"/></template>)");
        start();
        main = game().CharacterMain();
        // The pets arrive some time after the stage, and tests index into them without a check.
        runUntil([&] { return main->Pets().size() == 2; });
    }
    static GameplayManager& game() { return Get<GameplayManager>(); }
    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    float mainStat(StatType stat) const { return main->GetTotalStatValue(stat); }
    // Null while nobody with this id is on the stage, which lets tests wait both for an arrival
    // and for a departure.
    static Ref<Character> worker(int id) {
        for (const Ref<Character>& worker : game().CurrentCharacters())
            if (worker->Id() == id) return worker;
        return nullptr;
    }

    Ref<CharacterMain> main;
};

TEST_F(Workers, AreHiredOutOfACrate) {
    EXPECT_FALSE(worker(1));
    // Matches _triggeredUpgradeId in the stage's staff spawn point. The upgrade is recorded first,
    // and the message then brings the crate.
    game().CompleteUpgrade(1);
    WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{game().UpgradeConfigItems().front()});
    Ref<NewBox> crate;
    runUntil([&] { return bool(crate = engine::scene().find<NewBox>()); });
    // A second's wait proves that the worker comes because of the click and not by himself.
    run(1);
    EXPECT_FALSE(worker(1)) << "the crate is still closed";
    crate->Click();
    runUntil([] { return bool(worker(1)); });
    // The position of the "staff" object, which holds the spawn point.
    EXPECT_EQ(worker(1)->object().position(), engine::vec3(-2, 0, 0));

    EXPECT_FLOAT_EQ(worker(1)->moveSpeed, main->moveSpeed);
    const float before = main->moveSpeed;
    // A buff on the main character's speed reaches the staff and the pets too. A speed of 4 would
    // become 6 for staff and 5.5 for a pet, which stays 0.5 slower.
    main->BuffStat(StatType::AllMoveSpeedMultiplier, 0.5f, StatModifyType::BaseBonus, EntityBuffSourceType::Upgrades,
                   1);
    EXPECT_FLOAT_EQ(main->moveSpeed, before * 1.5f);
    EXPECT_FLOAT_EQ(worker(1)->moveSpeed, before * 1.5f);
    EXPECT_FLOAT_EQ(main->Pets()[0]->moveSpeed, before * 1.5f - 0.5f);

    // Rebuilds the map to show that a worker hired earlier needs no new crate.
    game().DeInitializeCurrentMap(true, true);
    finish(game().Initialize());
    EXPECT_TRUE(worker(1)) << "who was hired is there at once";
}

TEST_F(Workers, TheMainCharacterLivesOffWhatThePlayerOwns) {
    std::vector<float> told;
    engine::Subscriptions subscriptions;
    subscriptions += WorldMessenger::Subscribe<ShowProfitChangeMessage>(
        UIScope{}, [&](const ShowProfitChangeMessage& message) { told.push_back(message.DeltaProfit); });
    // Both values are taken before anything is worn and serve as the level to which every removal
    // must return.
    const float profit = mainStat(StatType::AllProfitMultiplier);
    const float speed = mainStat(StatType::AllMoveSpeedMultiplier);
    PlayerCostumeOperation& costumes = *player().PlayerCostumeOperation;
    const int64_t hat = costumes.AddEquipment(1005, 1, 1, false)->CostumeUid;
    costumes.Equip(hat);
    const float raised = mainStat(StatType::AllProfitMultiplier) - profit;
    EXPECT_GT(raised, 0);
    EXPECT_NEAR(mainStat(StatType::AllMoveSpeedMultiplier), speed + 0.06f, 1e-5f);
    costumes.UnEquip(hat, false, true);
    EXPECT_FLOAT_EQ(mainStat(StatType::AllProfitMultiplier), profit);
    EXPECT_FLOAT_EQ(mainStat(StatType::AllMoveSpeedMultiplier), speed);
    ASSERT_EQ(told.size(), 2u);
    // One message for putting the hat on and one for taking it off, with opposite amounts.
    EXPECT_EQ(told[0], -told[1]);

    PlayerPetOperation& pets = *player().PlayerPetOperation;
    const Ref<PlayerPetData> egg = pets.AddEgg(RarityType::Ultimate, false);
    pets.Equip(egg->PetUid);
    EXPECT_FLOAT_EQ(mainStat(StatType::AllProfitMultiplier), profit) << "eggs give nothing";
    // Hatches the egg by hand: the data is changed first, because the message only names the pet
    // that has changed.
    egg->PetId = 7;
    egg->Level = 1;
    UpdatedPetMessage hatched{egg->PetUid, 7};
    hatched.Hatched = true;
    WorldMessenger::Publish(PetScope{}, hatched);
    EXPECT_TRUE(main->GuestOrderInstantly());
    EXPECT_GT(mainStat(StatType::AllProfitMultiplier), profit);
    costumes.Equip(hat);
    // The pet now raises the total as well, but the message must report the hat's share alone, as
    // it did the first time.
    EXPECT_NEAR(told.back(), told[0], 1) << "what the hat brings, without the pet";
    costumes.UnEquip(hat, false, true);
    // A repeated message for the same pet must replace its buffs. If they were added twice,
    // removing the pet would not lead back to the first profit.
    WorldMessenger::Publish(PetScope{}, UpdatedPetMessage{egg->PetUid, 7});  // has grown
    pets.Unequip(egg->PetUid);
    EXPECT_FALSE(main->GuestOrderInstantly());
    EXPECT_FLOAT_EQ(mainStat(StatType::AllProfitMultiplier), profit);
}

TEST_F(Workers, HelpersComeForSomeTime) {
    // Twenty seconds of help. The extra worker appears under id 20000 and the invited helper under
    // 10000.
    player().PlayerWorldOperation->SetEnableExtraWorker(20);
    runUntil([] { return bool(worker(20000)); });
    EXPECT_TRUE(worker(20000)->IsAvailable());
    EXPECT_FLOAT_EQ(worker(20000)->moveSpeed, 5.5f);

    player().PlayerHelperOperation->GenerateHelpers();
    player().PlayerHelperOperation->StartInvite(1);
    runUntil([] { return bool(worker(10000)); });
    const Ref<CharacterHelper> helper = game().CharacterHelper();
    EXPECT_TRUE(helper->IsAvailable());
    // The helper occupies the staff's spawn point for as long as he stays, and it is released
    // after he is sent away.
    EXPECT_TRUE(engine::scene().find<StaffSpawnPoint>()->IsSelected());
    // He arrived before the helper was invited, so 25 seconds are enough for his 20 to run out.
    runUntil([] { return !worker(20000); }, 25);
    // The invitation's end makes him inactive without removing him. He leaves only after the
    // extension is declined.
    runUntil([&] { return !helper->IsActive(); }, 1000);
    EXPECT_FALSE(helper->IsAvailable()) << "asks whether he may stay";
    std::string asked;
    engine::Subscriptions subscriptions;
    subscriptions += WorldMessenger::Subscribe<ShowModalMessage>(
        UIScope{}, [&](const ShowModalMessage& message) { asked = message.ResourcePath; });
    helper->Click();
    EXPECT_EQ(asked, ModalIds::INVITE_HELPER);
    player().PlayerHelperOperation->DeclineExtend();
    runUntil([] { return !worker(10000); });
    EXPECT_FALSE(engine::scene().find<StaffSpawnPoint>()->IsSelected()) << "others may rest there now";

    // Coming a second time shows that the arrival effect is still there after the first visit.
    player().PlayerWorldOperation->SetEnableExtraWorker(20);
    ASSERT_TRUE(runUntil([] { return bool(worker(20000)); }));
    EXPECT_TRUE(worker(20000)->object().find("_appearEffect")) << "lands in its dust the second time, too";
}

TEST_F(Workers, PetsFollowAndCollectTips) {
    PlayerPetOperation& pets = *player().PlayerPetOperation;
    pets.Equip(pets.AddPet(5, false)->PetUid);  // looks for tips every ten seconds
    const Ref<Pet> pet = main->Pets()[0];
    const auto tip = engine::scene().find<TipPoint>();
    tip->EnableTip(100);
    // The limit leaves room for one wait of ten seconds and the walk to the tip.
    runUntil([&] { return !tip->HaveTip(); }, 15);
    // Having collected the tip, the pet has to come back to the main character's side.
    runUntil([&] { return glm::distance(pet->object().position(), main->object().position()) < 1.5f; }, 15);
}

TEST_F(Workers, RideToWhereNobodyWalks) {
    const auto paths = engine::scene().findAll<StaffTravelPath>();
    // Picks the outward path whatever the order of the search: if the first is the way back, true
    // serves as index 1, otherwise false as index 0.
    const Ref<StaffTravelPath> go = paths[paths[0]->IsBackPath()];
    const Ref<Pet> pet = main->Pets()[0];
    // The holding target is the final aim, on the near side, while the current target is the start
    // of the ride. So the character has to cross and come back.
    main->SetHoldingTarget(engine::scene().find<ProcessOrderPoint>());
    main->SetTarget(go->StartPoint());
    // Started without waiting for its end, so that the stages of the ride can be watched below.
    engine::run(main->ChangeToState(CharacterStateType::WalkToProcessOrder));
    runUntil([&] { return main->CurrentState() == CharacterStateType::IdleGoProcessOrderOnTravel; });
    // The far landing lies at x = 6, so beyond 5.8 the crossing is practically done.
    runUntil([&] { return main->object().position().x > 5.8f; });
    // The path's index is remembered after the crossing and dropped on the way back, so an empty
    // set means the near side.
    EXPECT_EQ(main->PassedTravelPathIndeces(), std::set{1});
    runUntil([&] { return pet->PassedTravelPathIndeces().contains(1); });  // comes after
    runUntil([&] { return main->PassedTravelPathIndeces().empty(); });     // its place lies on this side
    runUntil([&] { return main->CurrentState() == CharacterStateType::ProccessOrder; });
    // The pet makes the same journey later, and x below 2 puts it past the near landing.
    runUntil([&] { return pet->PassedTravelPathIndeces().empty() && pet->object().position().x < 2; });
}

struct Drivers : BusyStageTest {};

TEST_F(Drivers, OrderEveryFoodAgainAfterTheFavourite) {
    play(5);
    game().StartSelectFavoriteFood(1);
    run(300);
    game().StopSelectFavoriteFood();
    // Lets orders placed during the favourite's time be finished, so that they do not count below.
    run(60);
    std::set<int> eaten;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
        FinishedProcessScope{},
        [&](const CompletedOrderMessage& m) { eaten.insert(m.GuestProducedOrder->guestOrder->stallId); });
    run(200);
    // A set holds each stall once, so equal sizes mean that every food was eaten at least once.
    EXPECT_EQ(eaten.size(), game().CurrentStalls().size());
}

struct FewGuests : BusyStageTest {};

TEST_F(FewGuests, OrderTheFavouriteMostAndTheOtherFoodStill) {
    build(3);
    // With twelve levels on each stall, all of them are open for orders after the rebuild.
    for (const StallConfigItem& stall : game().CurrentStallsConfig()) game().AddLevelToStall(stall.stallId, stall, 12);
    rebuild();
    const int favourite = game().CurrentStalls().back()->StallId();
    // Chosen before the stage opens, so that it applies from the first guest on.
    game().StartSelectFavoriteFood(favourite);
    open();
    std::map<int, int> eaten;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
        FinishedProcessScope{},
        [&](const CompletedOrderMessage& m) { ++eaten[m.GuestProducedOrder->guestOrder->stallId]; });
    run(400);
    EXPECT_EQ(eaten.size(), game().CurrentStalls().size());
    // The favourite must be strictly ahead of each other food, not just of their average.
    for (const auto& [stallId, number] : eaten)
        if (stallId != favourite) EXPECT_GT(eaten[favourite], number) << stallId;
}

TEST_F(FewGuests, AnAnimalThatIsSoldWalksBehindItsWorker) {
    play(5);
    Ref<FoodPetFollower> crab;
    runUntil([&] { return bool(crab = engine::scene().find<FoodPetFollower>()); }, 60);
    // Gives the animal a moment to start moving before its animation is read.
    run(0.4f);
    EXPECT_EQ(crab->object().findBelow<engine::Animator>()->state(), "Walk");
}

struct FirstStage : GameTest {};

TEST_F(FirstStage, GuestsGoOnOrderingAfterTheClockWasSetBack) {
    start();
    PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    world.StartSelectFavoriteFood(0);  // as if the stage had begun just now
    SimplePlayer player;
    int served = 0;
    engine::Subscriptions subscriptions;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{},
                                                                      [&](const CompletedOrderMessage&) { ++served; });
    // The condition also plays: each check lets the player act and moves the game on by 0.2
    // seconds.
    const auto haveEaten = [&] {
        player.Act();
        run(0.2f);
        return served >= 5;
    };
    runUntil(haveEaten, 90);
}

TEST_F(FirstStage, PetsBringFoodToGuestsEvenWhenTheyAreTakenOffOnTheWay) {
    start();
    PlayerPetOperation& pets = *Get<SaveLoadManager>().PlayerPetOperation;
    pets.Equip(pets.AddPet(3, false)->PetUid);
    SimplePlayer player;
    Ref<Pet> carrier;
    const auto findCarrier = [&] {
        player.Act();
        run(0.2f);
        for (const Ref<Pet>& pet : Get<GameplayManager>().CharacterMain()->Pets())
            if (pet->CurrentState() == PetStateType::WalkToBringFood) carrier = pet;
        return bool(carrier);
    };
    runUntil(findCarrier, 60);
    // Counting starts only once a pet is on its way, so earlier deliveries cannot satisfy the wait
    // below.
    int served = 0;
    engine::Subscriptions subscriptions;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
        FinishedProcessScope{}, [&](const CompletedOrderMessage& message) { served += message.DeliveredByPet; });
    // Taken off in the middle of the delivery. The food has to vanish from sight with the pet, yet
    // the guest must still be served.
    pets.Unequip(pets.GetPets()[0]->PetUid);
    run(0.1f);
    EXPECT_FALSE(carrier->object().find("_visual/_foodHolder")->activeInScene()) << "no food walks by itself";
    runUntil([&] { return served > 0; });
    // The pet's state must also come to rest, or it would stay busy with a delivery that is over.
    runUntil([&] { return PetStateTypeExtensions::IsAvailable(carrier->CurrentState()); });
}

}  // namespace
