#include "StallsTest.h"

#include "gameplay/stalls/NewBox.h"

using namespace Runtime;
using engine::Ref;

namespace {

TEST_F(StallsTest, AStallIsBoughtOnceSomebodyHasOrdered) {
    setGold(60);
    EXPECT_FALSE(find("stall1/plot")) << "nothing can be bought before";
    processFirstOrder();
    tap("stall1/plot");
    runUntil([&] { return stall(1)->UI()->IsShowing(); }, 0.1f);
    tap("stall1/_upgradeButton");
    EXPECT_EQ(data(1).Level, 1);
    EXPECT_EQ(gold(), 60 - game().GetStallConfig(1).unlockGoldRequiredBigInt);
    EXPECT_TRUE(data(2).IsUnlocked) << "the next one is offered";
    runUntil([&] { return !stall(1)->UI()->IsShowing(); }, 0.3f);

    EXPECT_FALSE(stall(1)->IsAvalable()) << "its machine is in a crate";
    tap("new-box-new-machine");
    runUntil([&] { return stall(1)->IsAvalable(); }, 0.2f);
    EXPECT_FALSE(game().IsJustOpened(1, 0));
}

TEST_F(StallsTest, HoldingTheButtonClimbsToTheTop) {
    buyFirst();
    setGold(1000000);
    int freeMachines = 0;
    subscriptions +=
        WorldMessenger::Subscribe<AvailableStallMachinePointMessage>(AvailablePointScope{}, [&] { ++freeMachines; });
    tap("stall1/floor");
    savePicture("stall-panel");
    const engine::Task<> holding = engine::finger::hold("stall1/_upgradeButton", 2);
    runUntil([&] { return data(1).Star == 1; }, 0.9f);
    run(0.13f);
    savePicture("stall-holding");
    finish(holding);
    EXPECT_EQ(data(1).Star, game().CurrentStarsConfig().back().star);
    EXPECT_FALSE(find("stall1/_upgradeButton")) << "there is no more to buy";
    EXPECT_EQ(player().PlayerResourceOperation->GetResource(MoneyType::Gem), 4) << "two for each star";
    savePicture("stall-top");

    tap("new-box-new-machine");
    runUntil([&] { return freeMachines == 1; }, 0.2f);
    EXPECT_TRUE(stall(1)->Machines()[1]->IsAvailable());
    EXPECT_EQ(stall(1)->Machines()[1]->MachineContainer()->childCount(), 1u) << "one model, however often it was shown";
    tap("540 1800");
    runUntil([&] { return !stall(1)->UI()->IsShowing(); }, 0.3f);
    tap("stall1/floor");
    savePicture("stall-again");  // a panel that has faded must be seen again
}

TEST_F(StallsTest, PricesMultiply) {
    buyFirst();
    const StallMachine& machine = *stall(1)->Machines()[0];
    const engine::BigInt plain = machine.GetGoldAfterProcess(false, false, false, false, false, 0);
    EXPECT_EQ(plain, data(1).GetGoldGainIncludeBonusProfit());
    EXPECT_EQ(machine.GetGoldAfterProcess(true, true, true, true, false, 0), plain * 6 * 26 * 2 * 16);
    EXPECT_EQ(machine.GetGoldAfterProcess(false, false, false, false, true, 2), plain * 3) << "a pet's bonus is added";
}

TEST_F(StallsTest, ACrateOpensForWhoeverPlacedIt) {
    std::string opened;
    const auto place = [&](const std::string& content) {
        const Ref<engine::Object> box = finish(Get<PoolManager>().Rent("new-box"));
        box->get<NewBox>()->Initialize(NewBoxType::NEW_STAFF, [&opened, content]() -> engine::Task<> {
            co_await engine::delay(0.5f);
            opened += content;
        });
        return box->get<NewBox>();
    };
    const Ref<NewBox> first = place("a");
    first->SetSubClickAction([&] { opened += "!"; });
    first->Click();
    first->Click();
    const Ref<NewBox> second = place("b");
    ASSERT_EQ(first, second) << "the pool hands out the same one while the first still opens";
    run(1);
    EXPECT_EQ(opened, "a!");
    second->Click();
    run(1);
    EXPECT_EQ(opened, "a!b");
}

}  // namespace
