// Whole stages with what the maps of world 1 don't have, watched frame by frame.
#include "core/bus/WorldMessenger.h"
#include "core/messages/OrderMessages.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/animation/Animator.h"
#include "gameplay/actors/Food.h"
#include "gameplay/actors/guests/CurveTrip.h"
#include "gameplay/actors/guests/Guest.h"
#include "gameplay/actors/pets/PetHolder.h"
#include "gameplay/actors/staff/CharacterMain.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/GameTest.h"

using namespace Runtime;
using engine::Ref;
using engine::vec3;

namespace {

/// Workers stand behind a wall along z = 0, guests before it. Water lies at z = 4 and z = 8.
const std::map<std::string, const char*> PIECES = {
    {"yard", R"(<template>
  <StageContainer _worldId="1" _stageId="1" _unitWidth="18"/>
  <object name="_boundMap" layer="Bounds" position="0 40 -40"><BoxCollider size="14 10 26"/></object>
  <object name="_mainSpawnPoint" position="0 0 2"><MainSpawnPoint/></object>
  <object name="ways"><WalkGrid size="24 36"/></object>
  <object layer="Obstacle"><BoxCollider size="30 1 0.6"/></object>
  <object name="_processOrderPoints[]" position="-3 0 0.9" rotation="0 180 0"><ProcessOrderPoint id="1"/></object>
  <tip name="_tipPoints[]" id="1" position="-3 0.8 0"/>
</template>)"},
    {"yard-place", R"(<template id="1" row="0" stays="false">
  <ReceiveOrderPoint id="$id" rowId="$row" notReleaseGuest="$stays"/>
  <object name="_startPoint" position="-4 0 -4"><GuestMoveStartPoint _prefabStaffsName="guest_a, guest_b"/></object>
  <object name="_endPoint" position="4 0 -4"><GuestMoveEndPoint/></object>
</template>)"},
    {"yard-ride", R"(<template index="1" back="false" a="0 0 0" b="0 0 0">
  <StaffTravelPath isBackPath="$back" pathIndex="$index" oppositePathIndex="$index" servedStallIds="1"
      travelToolPrefab="yard-boat" petTravelToolPrefab="yard-pet-boat" path="@self"/><CurvePath points="$a, $b"/>
  <object name="startPoint" position="$a"><StaffTravelStartPoint/></object>
  <object name="endPoint" position="$b"><StaffTravelEndPoint/></object>
</template>)"},
    {"yard-flight", R"(<template back="false" a="0 0 0" b="0 0 0">
  <ThroughWallPath isBackPath="$back" path="@self"/><CurvePath points="$a, $b"/>
  <object name="startPoint" position="$a"><StartThroughWallPoint/></object>
  <object name="endPoint" position="$b"><EndThroughWallPoint/></object>
</template>)"},
    {"yard-boat", R"(<template><StaffTravelTool moveSpeed="6"/>
  <object name="visual"><object name="holdingTransform"/></object></template>)"},
    {"yard-pet-boat", R"(<template><PetTravelTool moveSpeed="6"/>
  <object name="visual"><object name="holdingTransform"/></object></template>)"},
    {"yard-cart", R"(<template><CharacterRider/>
  <object name="visualCharacterTransform" position="0 0.3 0"/><object name="visualFoodTransform" position="0 0.3 0"/>
</template>)"}};

/// The stall lies two rides away. Guests come by bus; pets fly into a serving area.
const char* const ISLANDS = R"(<template from="yard">
  <object layer="Obstacle" position="0 0 4"><BoxCollider size="30 1 1"/></object>
  <object layer="Obstacle" position="0 0 8"><BoxCollider size="30 1 1"/></object>
  <stall name="_stalls[]" position="0 0 12"><Stall _stallId="1"/></stall>
  <yard-ride name="_staffTravelPaths[]" index="1" a="1 0 3" b="1 0 5"/>
  <yard-ride name="_staffTravelPaths[]" index="1" back="true" a="-1 0 5" b="-1 0 3"/>
  <yard-ride name="_staffTravelPaths[]" index="2" a="1 0 7" b="1 0 9"/>
  <yard-ride name="_staffTravelPaths[]" index="2" back="true" a="-1 0 9" b="-1 0 7"/>
  <object name="flights"><StageTemplateContainer/>
    <yard-flight name="goPath" a="3 0 2.5" b="-2 0 1.5"/><yard-flight name="backPath" back="true" a="-2 0 1.5" b="3 0 2.5"/>
  </object>
  <object name="_processOrderPoints[]" position="3 0 0.9" rotation="0 180 0"><ProcessOrderPoint id="2"/></object>
  <object name="one" position="-3 0 -0.9"><ReceiveOrderPoint id="1" _isUsedContainerGuest="true" _containerGuest="@bus"/></object>
  <object name="two" position="3 0 -0.9"><ReceiveOrderPoint id="2" _isUsedContainerGuest="true" _containerGuest="@bus"/></object>
  <object name="road"><CurvePath points="-9 0 -5, 0 0 -5, 9 0 -5"/></object>
  <object name="depot" position="-9 0 -5"/><object name="stop" position="0 0 -5" rotation="0 60 0"/><object name="away" position="9 0 -5"/>
  <object name="bus">
    <ContainerGuest goPath="@road" backPath="@road" startPoint="@depot" endPoint="@stop" finishPoint="@away" moveSpeed="5"
        rotateVisual="true" rotateByTargetAtFinished="true" rotateSpeed="90" guestPrefabNames="guest_a, guest_b" receiveOrderPoints="@one, @two"/>
    <object name="visual">
      <object name="spawnPoints[]" position="0 0 0.5"><ContainerGuestSpawnPoint/></object>
      <object name="spawnPoints[]" position="0 0 -0.5"><ContainerGuestSpawnPoint/></object>
    </object>
  </object>
  <StageContainer _receiveOrderPoints="@one, @two" _containerGuests="@bus"/>
</template>)";

/// The main character only cooks and fills shelves; a waiter on a cart serves two rows, one who stays, and a group.
const char* const SHELVES = R"(<template from="yard">
  <StageContainer _cantMainOrder="true" _cantWaiterProduceAll="true" _isHaveRider="true" _riderPrefabName="yard-cart"/>
  <stall name="_stalls[]" position="0 0 6"><Stall _stallId="1"/></stall>
  <object name="_staffSpawnPoints[]" position="5 0 2"><StaffSpawnPoint _staffType="CanOrderAndProduceSome_Waiter"/></object>
  <object name="_receiveFoodPoints[]" position="-3 0 3.5"><ReceiveFoodPoint/><object name="_placeFood"/></object>
  <object name="_receiveFoodPoints[]" position="3 0 3.5"><ReceiveFoodPoint/><object name="_placeFood"/></object>
  <yard-place name="_receiveOrderPoints[]" position="-3 0 -0.9"/>
  <yard-place name="_receiveOrderPoints[]" position="-3 0 -1.9" row="1"/>
  <object name="_waitingReceiveOrderPoints[]" position="-3 0 -2.9"><WaitingReceiveOrderPoint rowOrderId="1" isFinalPoint="true"/></object>
  <object name="_processOrderPoints[]" position="0 0 0.9" rotation="0 180 0"><ProcessOrderPoint id="2"/></object>
  <yard-place name="_receiveOrderPoints[]" position="0 0 -0.9" id="2" stays="true"/>
  <object name="_processOrderPoints[]" position="3 0 0.9" rotation="0 180 0"><ProcessOrderPoint id="3"/></object>
  <object name="road"><CurvePath points="-9 0 -7, 0 0 -7, 9 0 -7"/></object>
  <object name="_receiveOrderPoints[]" position="3 0 -7">
    <ReceiveOrderPoint id="3" _isUsedGroupGuest="true" _goGroupGuestPath="@road" _backGroupGuestPath="@road"/>
    <object name="_startGroupGuestPoint" position="-12 0 0"/><object name="_endGroupGuestPoint" position="6 0 0"/>
    <object name="_groupGuest"><GroupGuest moveSpeed="5" guestPrefabNames="guest_c"/>
      <object name="visual"/><object name="spawnPoints[]"/><object name="spawnPoints[]" position="1 0 0"/>
    </object>
  </object>
</template>)";

/// Guests cook for themselves.
const char* const BUFFET = R"(<template from="yard">
  <object name="_stalls[]" from="stall" position="0 0 -4"><Stall _stallId="1"/></object>
  <yard-place name="_receiveOrderPoints[]" position="0 0 -3.6">
    <ReceiveOrderPoint selfServeSpecificFood="true" stallMachine="@_machines[0]"/>
  </yard-place>
</template>)";

/// Frames of a fast device, and the longest that the game makes.
struct Yard : GameTest, testing::WithParamInterface<float> {
    // Loads a stage and puts its stall into service. The stages name the pieces in their markup,
    // such as from="yard" or yard-place, so both are defined before start(). The ASSERT below ends
    // this method but not the test that called it; play() then sees the failure and doesn't step
    // at all.
    void open(const char* stage) {
        for (const auto& [name, text] : PIECES) engine.define(name, text);
        engine.define("stage_1_1", stage);
        start();
        subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
            FinishedProcessScope{}, [this](const CompletedOrderMessage& message) {
                ++served[message.GuestProducedOrder->guestOrder->guest->ReceiveOrderId()];
                byPets += message.DeliveredByPet;
            });
        ASSERT_TRUE(Get<GameplayManager>().CurrentStalls()[0]->UI()->OnUnlock());
        run(1);
        // The boxes are looked up once, after a second has run; this fixture doesn't click one
        // that appears later.
        for (const Ref<NewBox>& box : engine::scene().findAll<NewBox>()) box->Click();
    }

    // Moves the game by the parameter and checks the walkers after each step: 30 seconds are 120
    // steps of 0.25 s or about 900 of 1/30 s. The loop ends after the step with the first failure,
    // so a stuck walker isn't reported again for the rest of the time.
    void play(float seconds) {
        for (; seconds > 0 && !HasFailure(); seconds -= GetParam()) {
            step(GetParam());
            // The notes are rebuilt from the walkers found in this step. One that has left the
            // scene drops out, so a later walker at the same address doesn't inherit its place and
            // times. watch() still reads the old notes, hence the exchange after the loop.
            std::map<const Walker*, Seen> now;
            for (const Ref<Walker>& walker : engine::scene().findAll<Walker>()) now[walker.get()] = watch(*walker);
            seen = std::move(now);
        }
    }

    // What was noted of a walker in one step. The default stands for a walker that wasn't seen
    // before: isCarried = true keeps watch() from comparing it with the place 0 0 0, where it
    // never was.
    struct Seen {
        vec3 place{0};
        float slides = 0, treads = 0;  ///< for so many seconds
        bool isCarried = true;
    };
    // Judges a walker by its place and animation in two successive steps and returns the note for
    // the next one. A time grows from the earlier note and falls back to 0 as soon as place and
    // animation agree, because the new note starts at 0.
    Seen watch(const Walker& walker) {
        const engine::Object& body = walker.object();
        const Ref<engine::Animator> animator = walker.Visual().findBelow<engine::Animator>();
        const Seen before = seen[&walker];
        // A local position that differs from the world position means that a parent stands
        // elsewhere than at the origin, as a boat or the bus does. Such a walker is moved by its
        // parent, so it may stand still while it moves, and may cross water.
        Seen now{body.position(), 0, 0, body.localPosition() != body.position()};
        // The step before counts too: right after getting off, the distance to the last place was
        // partly ridden and not walked.
        if (!animator || now.isCarried || before.isCarried) return now;
        // The threshold holds for one step, whatever its length, and keeps rounding from passing
        // as movement.
        const bool moves = glm::distance(now.place, before.place) > 1e-4f;
        const bool walks = animator->state().starts_with("Walk") || animator->state() == "Fly";
        if (moves && !walks) now.slides = before.slides + GetParam();
        if (walks && !moves) now.treads = before.treads + GetParam();
        // One step of sliding is let pass, so the animation may change a step later than the
        // place. A second one in a row makes 2 x GetParam() and fails.
        EXPECT_LE(now.slides, GetParam()) << body.name() << " slides";
        // A short stand with the walking animation is allowed. With steps of 0.25 s the limit is
        // 0.9 s: three steps on the spot make 0.75 s and pass, the fourth makes 1 s and fails.
        EXPECT_LE(now.treads, 0.4f + 2 * GetParam()) << body.name() << " walks on the spot";
        // Walkers that ride have returned above, so those that get here must stay on their side of
        // each line.
        for (const float z : borders)
            EXPECT_EQ(now.place.z < z, before.place.z < z) << body.name() << " walks across z = " << z;
        return now;
    }

    /// Each line is still served after the stage has run for a while, and no food is left lying about.
    void expectBusy(int lines) {
        play(120);
        // Orders from the first two minutes don't count, or a line that worked at first and then
        // got stuck would pass. byPets isn't cleared: a delivery by a pet at any time will do.
        served.clear();
        play(180);
        // The lookup adds a zero for a line that served nobody, so the check fails with the number
        // of that line.
        for (int line = 1; line <= lines; ++line) EXPECT_GT(served[line], 0) << "line " << line;
        // Some food may be on its way at any moment; pieces that nobody takes would have piled up
        // over the 300 seconds.
        EXPECT_LE(engine::scene().findAll<Food>().size(), 4u);
        // The map is taken down in the middle of business, so this also has to clear what is being
        // carried or cooked. run() doesn't judge the walkers meanwhile, as play() would.
        Get<GameplayManager>().DeInitializeCurrentMap(true, true);
        run(1);
        EXPECT_TRUE(engine::scene().findAll<Walker>().empty());
        EXPECT_TRUE(engine::scene().findAll<Food>().empty());
    }

    // Values of z that nobody may cross on foot. The default is the wall; a test that sets its own
    // list has to repeat the 0.
    std::vector<float> borders{0};
    std::map<const Walker*, Seen> seen;
    std::map<int, int> served;  ///< by line
    int byPets = 0;
    // The handler writes to served and byPets through this. Members are destroyed in reverse
    // order, so the subscription, being last, goes before what it writes to.
    engine::Subscriptions subscriptions;
};
// Each TEST_P below runs once with either step. The long one shows logic that overshoots its goal
// or needs several frames for a short wait.
INSTANTIATE_TEST_SUITE_P(Frames, Yard, testing::Values(1 / 30.f, 0.25f));

TEST_P(Yard, WorkersAndPetsRideToTheStallAndGuestsComeByBus) {
    // The stall at z = 12 and the counters at z = 0.9 lie on different sides of both waters, so
    // the food has to ride over z = 4 and z = 8.
    borders = {0, 4, 8};
    open(ISLANDS);
    PlayerPetOperation& pets = *Get<SaveLoadManager>().PlayerPetOperation;
    for (const int petId : {3, 5}) pets.Equip(pets.AddPet(petId, false)->PetUid);  // one serves, one takes tips
    const Ref<TipPoint> tip = engine::scene().find<TipPoint>();
    // The tip has to be gone 30 seconds after it was put down. The later rounds show that it is
    // also fetched again after a first time.
    for (int round = 0; round < 3; ++round) {
        tip->EnableTip(1);
        play(30);
        EXPECT_FALSE(tip->HaveTip());
    }
    expectBusy(2);
    EXPECT_GT(byPets, 0);
}

TEST_P(Yard, CooksFillShelvesForAWaiter) {
    open(SHELVES);
    expectBusy(3);
}

TEST_P(Yard, GuestsServeThemselves) {
    open(BUFFET);
    expectBusy(1);
}

// These tests have no parameter, because they choose their steps themselves.
struct Actors : GameTest {};

// Moves a trip by hand and counts how often Advance() returns true. The path runs straight from x
// = 0 to 10, so distances can be read from x. The step that arrives still counts: from 1 to 6 by
// 1.5 the trip passes 2.5, 4 and 5.5 and reaches 6 in the fourth.
TEST_F(Actors, ATripEndsAtItsPlaceWhateverTheStep) {
    engine.define("road", R"(<template><CurvePath points="0 0 0, 5 0 0, 10 0 0"/></template>)");
    engine.load("road");
    struct Case {
        float from, to, step;
        int steps;
    };
    // To the very end, already there, and round to a place behind.
    for (const Case& c : {Case{1, 6, 1.5f, 4}, Case{0, 10, 3, 4}, Case{4, 3.9f, 1, 0}, Case{8, 2, 1.5f, 3}}) {
        // In the last case the goal lies behind the start: 8, 9.5, over the end at 10 to 1, then
        // 2, which makes three steps, while going back would take four. In the third case the goal
        // is just 0.1 behind and counts as reached, instead of costing a whole round.
        CurveTrip trip(engine::scene().find<engine::CurvePath>(), {c.from, 0, 0}, {c.to, 0, 1});
        // The bound of 100 turns a trip that doesn't end into a wrong count instead of a test that
        // hangs.
        int steps = 0;
        while (steps < 100 && trip.Advance(c.step)) ++steps;
        EXPECT_EQ(steps, c.steps) << c.from << " to " << c.to;
        // The goal is given beside the path, at z = 1, so x alone is compared. The tolerance of
        // 0.2 covers the third case, which stays 0.1 away from its goal.
        EXPECT_NEAR(trip.Position().x, c.to, 0.2f);
    }
}

TEST_F(Actors, APreviewShowsThePetThatWasChosenLast) {
    start();
    engine.define("preview",
                  R"(<template><PetHolder/><object name="leftHolder"/><object name="rightHolder"/></template>)");
    engine.load("preview");
    const Ref<PetHolder> preview = engine::scene().find<PetHolder>();
    const Ref<engine::Object> left = preview->object().find("leftHolder");
    preview->Initialize();
    // Pet 1 isn't passed to finish(), so pet 2 is asked for while the first call may still be
    // under way. Whichever of them ends first, pet 2 has to be the one that stays.
    engine::run(preview->Equip(PetPositionType::Left, 1, RarityType::Common, false));
    finish(preview->Equip(PetPositionType::Left, 2, RarityType::Common, false));
    // Leaves time for a late pet 1, which would show up as a second child or in place of pet 2.
    run(0.2f);
    ASSERT_EQ(left->childCount(), 1);
    EXPECT_EQ(left->child(0).name(), "pet_2");
    // Pet id 0 stands for no pet: the holder must be empty afterwards.
    finish(preview->Equip(PetPositionType::Left, 0, RarityType::Common, true));
    EXPECT_EQ(left->childCount(), 0);
}

}  // namespace
