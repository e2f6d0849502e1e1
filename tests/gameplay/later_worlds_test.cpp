/*
 * Plays the stages of every world from the second on and checks that guests are really served
 * there, not just that the data loads. For one world the test walks its stages in order, taking
 * each from a single stall with no staff, through one level in every stall, to everything bought.
 * Progress is measured by the messages for completed orders, which fill local sets and counters
 * while the game is stepped until a condition holds or a limit runs out. A second fixture follows
 * a pet's deliveries on two stages of world 2.
 */
#include <algorithm>
#include <map>
#include <set>

#include "BusyStageTest.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/types/TypeExtensions.h"
#include "core/util/Constants.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/characters/PlayerPetOperation.h"
#include "gameplay/actors/CharacterParts.h"
#include "gameplay/actors/pets/Pet.h"
#include "gameplay/objects/MainStageTarget.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/points/TravelTools.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/Worlds.h"
#include "gameplay/stalls/Stall.h"

using namespace Runtime;
using engine::Ref;

namespace {

// The parameter is the world number. The checks build on one another within a stage: each one
// leaves its stalls and levels in place for the next, so their order in the test matters.
struct LaterWorlds : BusyStageTest, testing::WithParamInterface<int> {
    /// A stage as it begins: one stall, and nobody is hired.
    void expectServedFromTheStart() {
        // The level is bought before the rebuild, so the stage that opens already has its one
        // stall standing.
        game().AddLevelToStall(1, game().GetStallConfig(1), 1);
        rebuild();
        open();
        EXPECT_TRUE(servesMore(3));
    }
    /// Until then guests buy one thing at a time, which leaves him nothing to do.
    void expectTargetToFallBeforeTheFourthWorkerComes() {
        // Index 5 is the sixth upgrade in the list, and at() throws if a stage has fewer. A stage
        // without a target passes unchecked.
        const engine::BigInt& hisPrice = game().UpgradeConfigItems().at(5).goldRequiredBigInt;
        if (const auto target = game().StageContainer()->MainStageTarget()) EXPECT_LE(target->InitValue(), hisPrice);
    }
    // Gives each stall of the stage one level and waits until every one has sold something. A
    // stall leaves the set with its first completed order, so an empty set means that none was
    // passed over.
    void expectNewStallsToSell() {
        std::set<int> idle;
        for (const StallConfigItem& stall : game().CurrentStallsConfig()) {
            game().AddLevelToStall(stall.stallId, stall, 1);
            idle.insert(stall.stallId);
        }
        // Declared after the set that its handler refers to, so it is destroyed first, while the
        // set still exists.
        engine::Subscriptions heard;
        heard += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [&](const auto& message) {
            idle.erase(message.GuestProducedOrder->guestOrder->stallId);
        });
        rebuild();
        open();
        // The text is put together only when the check fails. That matters because begin() of an
        // empty set, which is what success leaves, must not be dereferenced.
        EXPECT_TRUE(runUntil([&] { return idle.empty(); }, 900)) << "nobody buys at stall " << *idle.begin();
    }
    /// With everything bought, until each line was served and each stall sold something.
    void expectServedEverywhere() {
        // Each id starts with a zero. Without these entries a line or stall that nobody used would
        // be missing from the maps, and the checks over them would pass without noticing it.
        std::map<int, int> lines, stalls;
        for (const auto& point : game().StageContainer()->ReceiveOrderPoints()) lines[point->Id()] = 0;
        for (const auto& stall : game().StageContainer()->Stalls()) stalls[stall->StallId()] = 0;
        EXPECT_GE(lines.size(), 3u);
        engine::Subscriptions heard;
        heard += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [&](const auto& message) {
            ++lines[message.GuestProducedOrder->guestOrder->guest->ReceiveOrderId()];
            ++stalls[message.GuestProducedOrder->guestOrder->stallId];
        });
        // Some stages have workers ride to a stall, or all the time.
        const Ref<StageContainer> map = game().StageContainer();
        const auto speedsUpRides = [](const StageUpgradeConfigItem& upgrade) {
            return UpgradeTypeExtensions::ShouldUpdateTravelSpeed(upgrade.upgradeType);
        };
        // Both sides must agree: a stage sells an upgrade for travel speed exactly when it has
        // paths to travel on.
        EXPECT_EQ(std::ranges::any_of(game().UpgradeConfigItems(), speedsUpRides), !map->StaffTravelPaths().empty());
        // Begins as true where the stage has neither paths nor a rider, since there is no ride to
        // wait for.
        bool hasRidden = map->StaffTravelPaths().empty() && !map->IsHaveRider();
        const auto isBusy = [](const auto& place) { return place.second >= 3; };
        runUntil(
            [&] {
                // Once seen, a ride stays counted, because the tool may be gone again by the time
                // the slowest line has its three items.
                hasRidden |= !engine::scene().findAll<StaffTravelTool>().empty() ||
                             !engine::scene().findAll<CharacterRider>().empty();
                return hasRidden && std::ranges::all_of(lines, isBusy) && std::ranges::all_of(stalls, isBusy);
            },
            240);
        // Each line and stall is checked by itself, so a failure names the one that fell short and
        // how far it got.
        for (const auto& [line, items] : lines) EXPECT_GE(items, 3) << "served at line " << line;
        for (const auto& [stall, items] : stalls) EXPECT_GE(items, 3) << "sold by stall " << stall;
    }
    /// Gifts and offers follow one another.
    void closeWindows() {
        // Ends after a quiet stretch: ten looks 0.2 s apart, or 2 s, if no window shows up. An
        // open window sets the count back to 0 and the loop raises it to 1, so nine more quiet
        // looks, 1.8 s, must follow. While a window is in transition it is not closed yet, but it
        // still restarts the count.
        const UIManager& windows = Get<UIManager>();
        for (int calm = 0; calm < 10; ++calm) {
            run(0.2f);
            if (!windows.IsOpenedAModal()) continue;
            if (!windows.IsTransitioning()) BaseModal<>::Close(false);
            calm = 0;
        }
    }
};

TEST_P(LaterWorlds, ServeGuestsAtEachLineOfEachStage) {
    const int world = GetParam();
    for (int stage = 1; stage <= 7; ++stage) {
        const std::string name = std::to_string(world) + "-" + std::to_string(stage);
        SCOPED_TRACE("stage " + name);
        // HasMap takes the world first, while build and play take the stage first. A missing map
        // ends the test for this world, as ASSERT returns from the body; the later checks only
        // record their failures and go on.
        ASSERT_TRUE(HasMap(world, stage));
        build(stage, world);
        expectServedFromTheStart();
        expectTargetToFallBeforeTheFourthWorkerComes();
        expectNewStallsToSell();
        play(stage, world);
        expectServedEverywhere();
        closeWindows();
        // Comes after the windows are closed, so that none of them covers the stage in the
        // picture.
        fit.savePictures("busy-" + name);
    }
}

struct Pets : BusyStageTest {};

// Stage 7 is watched for the pet's way through the wall and stage 6 for its travel tool. On both,
// three deliveries must follow, so the pet has to finish its trips and not only set out.
TEST_F(Pets, BringFoodThroughTheirDoorAndOnTheirCarpet) {
    PlayerPetOperation& pets = *player().PlayerPetOperation;
    pets.Equip(pets.AddPet(3, false)->PetUid);
    int delivered = 0;
    subscriptions += WorldMessenger::Subscribe<CompletedOrderMessage>(
        FinishedProcessScope{}, [&](const auto& message) { delivered += message.DeliveredByPet; });
    play(7, 2);
    const auto isInTheDoor = [] {
        return std::ranges::any_of(engine::scene().findAll<Pet>(), [](const Ref<Pet>& pet) {
            return pet->CurrentState() == PetStateType::GoThroughWallToBringFood;
        });
    };
    EXPECT_TRUE(runUntil(isInTheDoor, 120));
    EXPECT_TRUE(runUntil([&] { return delivered >= 3; }, 120));
    play(6, 2);
    // The subscription goes on through the change of stage, so the count is cleared and the second
    // stage must bring three deliveries of its own.
    delivered = 0;
    EXPECT_TRUE(runUntil([] { return !engine::scene().findAll<PetTravelTool>().empty(); }, 120));
    EXPECT_TRUE(runUntil([&] { return delivered >= 3; }, 120));
}

// Range leaves out its end, hence the + 1: with a last world of 5 the tests would run for 2, 3, 4
// and 5.
INSTANTIATE_TEST_SUITE_P(From2, LaterWorlds, testing::Range(2, Constants::MAX_WORLD + 1));

}  // namespace
