#include <map>
#include <set>

#include "MiniEventTest.h"
#include "core/config/DataConfigManager.h"
#include "core/tables/events/BoatBreakerEventConfig.h"
#include "core/tables/events/EasterEggEventConfig.h"
#include "core/tables/events/ZombieHuntEventConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "core/tables/shop/IAPConfig.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerMiniGameData.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "engine/services/Store.h"
#include "events/mini_events/zombie_hunt/ZombieHunt.h"
#include "features/quests/MilestoneStrip.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/road/CurrentWorldModalData.h"

namespace Runtime {
namespace {

using MiniEventRules = MiniEventTest;

TEST_F(MiniEventRules, BoatsLieApartAndABoardWithoutRoomForAllCanStillBeCompleted) {
    PlayerBoatBreakerEventOperation& boats = *player().PlayerBoatBreakerEventOperation;
    std::vector<int32_t> free{8, 9, 10, 16, 17, 18};
    const std::set<std::vector<int32_t>> onlyWay{{10, 18, 9, 8, 17, 16}};
    boats.CreateBoat(7, 2, 3, free);
    EXPECT_TRUE(onlyWay.contains(boats.BoatPositions().at(7).items()) && free.empty());
    free = {6, 7, 8};
    boats.CreateBoat(8, 3, 1, free);
    EXPECT_FALSE(boats.BoatPositions().contains(8)) << "no boat goes round the edge";

    BoatBreakerEventConfigItem row = boats.Row();
    row.boats.push_back({6, 9, 1});
    boats.GenerateNewBoard(row);
    ASSERT_EQ(boats.BoatPositions().size(), 5u);
    for (const auto& [boat, slots] : boats.BoatPositions()) {
        EXPECT_FALSE(boats.ShouldClaimCompleteBoardReward());
        for (const int slot : slots) EXPECT_EQ(boats.RevealSlot(slot, boat).isBoatFound, slot == slots->back());
        boats.ClaimRevealBoatRewards(boat);
    }
    EXPECT_EQ(boats.PositionRevealed().size(), 19u);
    EXPECT_TRUE(boats.ShouldClaimCompleteBoardReward());
    EXPECT_EQ(boats.GetCurrentMilestonePoint(), 5);
}

TEST_F(MiniEventRules, SetsCountEachSlotOnceAndSavedIdsOutsideTheRowAreTheFirst) {
    PlayerEasterEggEventOperation& dice = *player().PlayerEasterEggEventOperation;
    for (const int slot : {2, 2, 10}) dice.JumpToSlotId(slot);
    EXPECT_FALSE(dice.ShouldClaimSet(1));
    dice.JumpToSlotId(18);
    EXPECT_TRUE(dice.ShouldClaimSet(1) && !dice.ShouldClaimSet(2));
    PlayerMiniGameData& saved = *player().PlayerData->MiniGame();
    saved.EasterEggCurrentSlotId = saved.EasterEggRollId = saved.EasterEggMilestoneType = 99;
    EXPECT_EQ(std::pair(dice.CurrentCharSlotId(), dice.CurrentRollId()), std::pair(1, 1));
    EXPECT_EQ(dice.GetMilestones().data(), dice.Row().GetMileStone(0).data());

    PlayerSlotMachineEventOperation& slots = *player().PlayerSlotMachineEventOperation;
    for (int spin = 0; spin < 24; ++spin) slots.LevelUpSet(spin % 6 + 1);
    EXPECT_TRUE(slots.NumberUnlockedOfSet(1) == 3 && slots.ShouldClaimSetAll());
    slots.ClaimAllSetReward();
    EXPECT_EQ(slots.NumberSetUnlocked(), 0);
}

TEST_F(MiniEventRules, TheWheelKeepsItsPromiseAndTakesNothingWithoutARow) {
    const auto wheel = player().PlayerData->MiniGame()->MiniEventLuckyWheelData.at(int(EventId::EasterEgg));
    wheel->CurrentSpinToCalculateFinalReward = 49;
    setOwned(MoneyType::MiniEventLuckyWheelSpin, 11);
    EXPECT_EQ(MiniEventClaims::Wheel(EventId::EasterEgg, 10).drawn.at(0).itemId, 1);
    EXPECT_EQ(std::pair(wheel->CurrentSpin, wheel->CurrentSpinToCalculateFinalReward), std::pair(10, 0));
    wheel->DataId = 77;
    const engine::BigInt tickets = owned(MoneyType::MiniEventLuckyWheelSpin);
    EXPECT_TRUE(MiniEventClaims::Wheel(EventId::EasterEgg, 1).drawn.empty());
    EXPECT_EQ(owned(MoneyType::MiniEventLuckyWheelSpin), tickets);
    EXPECT_FALSE(player().PlayerEasterEggEventOperation->CanClaimLuckyWheelMilestoneReward(1));
}

TEST_F(MiniEventRules, TheLastSeasonPaysItsPlaceOnlyOnce) {
    startEvent(EventId::SlotMachine, 2);  // its second season is the last that is known
    const auto slots = [] { return player().PlayerSlotMachineEventOperation; };
    restart(engine::TimeSpan::fromDays(18));
    slots()->SetCurrentDocumentId("table");
    restart(engine::TimeSpan::fromDays(7));
    ASSERT_FALSE(slots()->PreviousSeasonClaimedRewards());
    slots()->SetPreviousData(1);
    EXPECT_FALSE(MiniEventClaims::Rank(EventId::SlotMachine).empty());
    restart();
    EXPECT_TRUE(slots()->PreviousSeasonClaimedRewards());
}

TEST_F(MiniEventRules, TheHuntAdoptsItsNextSeasonWhileTheGameRuns) {
    startEvent(EventId::ZombieHunt);
    PlayerZombieHuntEventOperation& hunt = *player().PlayerZombieHuntEventOperation;
    const QuestConfigItem& quest = hunt.GetListQuest().front();
    const auto count = [&] { Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, 1); };
    EXPECT_TRUE(hunt.CanAccess() && !MiniEventClaims::StartCoins(EventId::ZombieHunt).empty());
    EXPECT_FALSE(hunt.ShouldClaimDailyRewards());
    for (int i = 0; i < 9; ++i) hunt.IncreaseTargetLevel();
    EXPECT_EQ(hunt.GetNextIncreaseSpotConfigItem().increaseSpotItemLevel, hunt.ZombieHuntCurrentIncreaseTargetLevel());
    hunt.FoundZombie(4);
    hunt.SetCurrentDocumentId("table");
    count();

    skipHours(24 * 7);
    run(2);
    EXPECT_TRUE(hunt.IsWaitingNextEvent() && !hunt.PreviousSeasonClaimedRewards());
    EXPECT_EQ(hunt.PreviousValue(), 4);
    EXPECT_EQ(owned(MoneyType::ZombieHuntTicket), 0);
    EXPECT_EQ(hunt.ZombieHuntCurrentIncreaseTargetLevel(), 1);
    skipHours(24 * 11);
    run(2);
    count();
    EXPECT_EQ(hunt.TryGetPlayerQuestData(quest.questId)->CurrentValue, 1);
}

TEST_F(MiniEventRules, TheHuntsOddsAreThoseOfTheCampInEveryZone) {
    startEvent(EventId::ZombieHunt);
    player().PlayerLootingOperation->SetEnemyIdNumber(100);  // all were met
    PlayerZombieHuntEventOperation& hunt = *player().PlayerZombieHuntEventOperation;
    for (int i = 0; i < 9; ++i) hunt.IncreaseRarityLevel();
    const auto zombies = Get<DataConfigManager>().GetData<LootingZombieConfig>();
    for (int zone = 1; zone <= 4; ++zone) {
        std::vector<LootingZombieConfigItem> living = zombies->GetAllZombieConfigItems();
        std::erase_if(living, [&](const auto& zombie) { return zombie.zoneId != zone; });
        constexpr int VISITS = 600, TRIES = 7;
        std::map<RarityType, float> shares;
        for (int visit = 0; visit < VISITS; ++visit)
            for (std::vector<int> drawn; std::ssize(drawn) < TRIES;) {
                drawn.push_back(ZombieHunt::DrawZombie(living, drawn));
                shares[zombies->GetData(drawn.back()).rarity] += 1.f / (VISITS * TRIES);
            }
        for (const auto& rate : hunt.GetRarityChestConfigItem().rarityRates)
            if (rate.rarityChestRarityType <= RarityType::Epic) {
                EXPECT_NEAR(shares[rate.rarityChestRarityType], rate.rarityChestRarityRate, 0.05) << "zone " << zone;
            }
    }
}

TEST_F(MiniEventRules, ABoardAdoptsItsNextSeasonWhileTheGameRuns) {
    startEvent(EventId::BoatBreaker);
    const auto board = player().PlayerBoatBreakerEventOperation;
    const engine::DateTime start(2026, 6, 20, 0, 0, 0, engine::DateTime::Mark::Utc);
    skip(start - engine::DateTime::utcNow() - engine::TimeSpan::fromSeconds(20));
    run(15);
    EXPECT_FALSE(board->IsCanShow());
    run(40);
    EXPECT_TRUE(board->IsCanShow());
    EXPECT_EQ(board->CurrentSeasonId(), 902);
}

TEST_F(MiniEventRules, ABundleThatComesLateWaitsForTheSeasonThatUsesItsCoins) {
    constexpr EventId SLOTS = EventId::SlotMachine;
    startEvent(SLOTS, 2);
    MiniEventClaims::StartCoins(SLOTS);
    engine::the<engine::Store>().delivered({engine::Store::Outcome::Paid, "SlotMachineBundle4", "late", true});
    run(2);
    EXPECT_EQ(lastToast, "Your purchase waits for you in its event.");
    restart(engine::TimeSpan::fromDays(18));
    closeWindows();
    const auto slots = [] { return player().PlayerSlotMachineEventOperation; };
    ASSERT_TRUE(slots()->IsCanShow() && slots()->GetProductBuyTimeLimit(IAPProductId::SlotMachineBundle4) > 0);
    EXPECT_EQ(owned(MoneyType::MiniEventLuckyWheelSpin), 0) << "the welcome gift would take them";
    MiniEventClaims::StartCoins(SLOTS);
    waitFor(ModalIds::RECEIVED_ITEMS);
    restart();
    for (const ResourceData& reward :
         Get<DataConfigManager>().GetData<IAPConfig>()->GetData(IAPProductId::SlotMachineBundle4).rewards)
        EXPECT_GE(owned(reward.ResourceId()), reward.resourceNumber) << reward.ResourceId().Id();
    EXPECT_EQ(slots()->GetCurrentBoughtTime(IAPProductId::SlotMachineBundle4), 0) << "it was of another season";
}

TEST_F(MiniEventRules, WhoReachesTheHuntWhileOneRunsKeepsWhatHeGainsThere) {
    startEvent(EventId::ZombieHunt);
    goToStage(1, 5);
    for (const StallConfigItem& stall : std::vector(Get<GameplayManager>().CurrentStallsConfig()))
        raiseStall(stall.stallId, Get<GameplayManager>().CurrentStallMaxLevel());
    closeWindows();
    setOwned(MoneyType::Gold, Get<GameplayManager>().CurrentCompleteStageGoldRequired());
    open(ModalIds::CURRENT_WORLD, engine::make<CurrentWorldModalData>(false));
    press("_goldButton");
    waitFor("_collectButton");
    press("_collectButton");
    closeWindows();
    ASSERT_EQ(Get<GameplayManager>().CurrentStageId(), 6);

    const auto hunt = [] { return player().PlayerZombieHuntEventOperation; };
    ASSERT_TRUE(hunt()->CanAccess());
    const QuestConfigItem quest = hunt()->GetListQuest().front();
    Get<QuestManager>().UpdateQuests(quest.questType, quest.questTargetId, 1);
    open(ModalIds::ZOMBIE_HUNT_BUNDLES);
    buyInStore("_buyBtn");
    hunt()->FoundZombie(2);
    const engine::BigInt tickets = owned(MoneyType::ZombieHuntTicket);
    EXPECT_GT(tickets, 0);
    restart();
    EXPECT_EQ(owned(MoneyType::ZombieHuntTicket), tickets);
    EXPECT_EQ(hunt()->CurrentFoundZombie(), 2);
    EXPECT_EQ(hunt()->TryGetPlayerQuestData(quest.questId)->CurrentValue, 1);
}

TEST(MiniEventMilestones, TheBarEndsInTheMiddleOfTheReachedCell) {
    const std::vector<MilestoneStrip::Milestone> rows{{1, 4, {}}, {2, 10, {}}, {3, 20, {}}, {4, 40, {}}};
    for (const auto& [points, fill] : {std::pair(0, 0.f), {2, 0.0625f}, {4, 0.125f}, {15, 0.5f}, {40, 1.f}})
        EXPECT_FLOAT_EQ(MilestoneStrip::Fill(rows, points), fill) << points;
}

}  // namespace
}  // namespace Runtime
