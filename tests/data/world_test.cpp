/*
 * Tests how the player's world data follows a stage: what a new stage resets or keeps, when start
 * gold applies, how timed boosts add up, and how stage quests and feature unlocks are judged. Each
 * test builds its state through the fixture's small helpers, calls the world or unlock operation,
 * and reads back documents, quest data or tracked events. Quest tests must call InitQuests after
 * setting the stage's quest list, because that call matches the list with the saved progress. Time
 * comes from a simulated phone, so delays pass without real waiting.
 */
#include "PlayerTest.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/documents/PlayerLootingData.h"
#include "data/documents/PlayerResourceInventoryData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"

using namespace Runtime;

namespace {

// The second row also asks for a stall at a level, and the third waits for a tutorial, so both can
// stay closed although their stage has been reached.
const char* const FEATURES = R"({"items": [
    {"featureType": 4, "unlockWorldId": 1, "unlockStageId": 3},
    {"featureType": 10, "unlockWorldId": 1, "unlockStageId": 2, "unlockStallId": 7, "unlockStallLevel": 10},
    {"featureType": 8, "unlockWorldId": 1, "unlockStageId": 1, "shouldWaitTutId": 17}]})";

struct World : PlayerTest {
    World()
        : PlayerTest({{"DefaultConfig", R"({"items": [{"favoriteFoodDelay": 1800, "favoriteFoodDuration": 600}]})"},
                      {"HelperConfig", R"({"items": [{"openedWorldId": 1, "openedStageId": 2}]})"},
                      {"UnlockFeatureConfig", FEATURES}}) {}

    static PlayerWorldOperation& world() { return *player().PlayerWorldOperation; }
    static PlayerTrackingOperation& unlocks() { return *player().PlayerTrackingOperation; }
    // Writes straight into the saved map, with no purchase and no quest update. A stall already
    // stored under the same id is replaced.
    void addStall(int id, int level) {
        auto stall = engine::make<PlayerStallData>();
        stall->StallId = id;
        stall->Level = level;
        world().Stalls()[id] = stall;
    }
    // Builds a quest with a single level, numbered 1, which is why claims and saved ids below pass
    // 1. It is static because the captureless lambdas that supply quest lists call it without a
    // fixture.
    static QuestConfigItem quest(int id, QuestType type, int target, int required) {
        QuestConfigItem item;
        item.questId = id;
        item.questType = type;
        item.questTargetId = target;
        item.items.resize(1);
        item.items[0].questLevel = 1;
        item.items[0].questRequireNumberBigInt = required;
        return item;
    }
};

// Stalls, completed upgrades and the kill target belong to one stage and go with it, while vaults
// and a running productive boost carry over.
TEST_F(World, ANewStageStartsOver) {
    const auto passed = count(QuestType::PassWorld, 2);
    EXPECT_TRUE(world().IsNew());
    world().SetStageId(3, 2, false);
    EXPECT_EQ(passed->CurrentValue, 0);
    addStall(1, 4);
    world().CompleteUpgrade(5);
    world().IncreaseKillTarget(9);
    world().SetEnableProductive(60);
    documents()->World()->Vaults[1] = 3;
    world().SetStageId(3, 1, false);
    EXPECT_EQ(passed->CurrentValue, 0) << "a new stage drops the quests of the one before";
    EXPECT_TRUE(world().Stalls().empty());
    EXPECT_FALSE(world().IsCompletedUpgrade(5));
    // Id 0 counts as completed even right after the reset, unlike id 5, which was really bought
    // and then forgotten.
    EXPECT_TRUE(world().IsCompletedUpgrade(0));
    EXPECT_EQ(world().CurrentKillTarget(), 0);
    EXPECT_TRUE(world().IsEnableProductive());
    EXPECT_EQ(documents()->World()->Vaults[1], 3);
    // The start lies 3600 seconds in the past, beyond the configured delay and duration together
    // (1800 + 600 = 2400).
    EXPECT_EQ((phone.now - world().TimeStartSelectedFavoriteFood()).totalSeconds(), 3600);
    EXPECT_EQ(tracker.events, (std::vector<std::string>{"start_map 3.2", "start_map 3.1"}));
    world().SetStageId(12, 1, false);
    EXPECT_EQ(world().VisualWorldId(), 4);
}

// Before Begin the answer is yes even with 400 gold owned. After it, gold must be below the start
// amount: 400 is short of 500 but not of 400. A built stall rules it out whatever the gold.
TEST_F(World, StartGoldIsForThoseWhoHaveNotBuilt) {
    documents()->Resource()->SetResource(MoneyType::Gold, 400);
    EXPECT_TRUE(world().ShouldApplyStartData(400)) << "the game ended before the stage began";
    world().Begin();
    EXPECT_TRUE(world().ShouldApplyStartData(500));
    EXPECT_FALSE(world().ShouldApplyStartData(400));
    addStall(1, 25);
    EXPECT_FALSE(world().ShouldApplyStartData(500));
}

// A second boost extends the first: 60 + 60 = 120 seconds, so it still runs at 119 and has ended
// at 121. The message is sent for the start, not for the extension.
TEST_F(World, BoostsGrowAndTellOnlyOfTheirStart) {
    int started = 0;
    subscriptions += WorldMessenger::Subscribe<TriggeredExtraWorkerMessage>(LoopOfferAdsScope{}, [&] { ++started; });
    world().SetEnableExtraWorker(60);
    world().SetEnableExtraWorker(60);
    phone.run(119);
    EXPECT_TRUE(world().IsEnableExtraWorker());
    phone.run(2);
    EXPECT_FALSE(world().IsEnableExtraWorker());
    EXPECT_EQ(started, 1);
}

// Quests that can look at earlier deeds begin with credit for them, while counting quests begin at
// zero. The stage has three upgrades, two of them bought before the quests exist.
TEST_F(World, StageQuestsKnowWhatWasDoneBefore) {
    set(CurrentStage::UpgradeIds, [] { return std::vector<int>{1, 2, 3}; });
    set(CurrentStage::Quests, [] {
        return std::vector{quest(1, QuestType::SellFood, 0, 10), quest(2, QuestType::UnlockUpgrade, 0, 2),
                           quest(3, QuestType::KillBoss, 4, 1), quest(4, QuestType::UpgradeStall, 0, 5)};
    });
    // The looting progress is already past enemy 4, the boss quest's target, so that quest is
    // claimable at once.
    documents()->Looting()->LootingEnemyIdNumber = 5;
    // A saved quest whose id is missing from the stage's list, which InitQuests must remove.
    documents()->World()->StageQuests[99] = engine::make<PlayerQuestData>();
    world().CompleteUpgrade(1);
    world().CompleteUpgrade(2);
    phone.finish(world().InitQuests());
    const auto progress = [](int id) { return world().TryGetPlayerQuestData(id)->CurrentValue; };
    const auto state = [](int id) { return world().TryGetPlayerQuestData(id)->QuestStateType; };
    EXPECT_FALSE(world().TryGetPlayerQuestData(99));
    // Two are required but one upgrade remains, so progress starts at 2 - 1 = 1. Starting from 0
    // would leave the quest impossible to finish.
    EXPECT_EQ(progress(2), 1) << "one upgrade is left, which must do";
    EXPECT_EQ(state(3), QuestStateType::CanClaim);

    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 4);
    Get<QuestManager>().UpdateQuests(QuestType::UpgradeStall, 0, 4);
    world().CompleteUpgrade(3);
    std::vector<QuestStateType> told;
    subscriptions += WorldMessenger::Subscribe<UpdateQuestClaimStateMessage>(
        QuestGroupType::StageQuests, [&](const auto& message) { told.push_back(message.QuestStateType); });
    // Claiming twice sends the message twice but tracks the completion once, so a repeated claim
    // can't inflate the statistics.
    for (int i = 0; i < 2; ++i) world().ClaimedQuest(quest(3, QuestType::KillBoss, 4, 1), 1);
    EXPECT_EQ(told, std::vector(2, QuestStateType::Claimed));
    EXPECT_EQ(state(3), QuestStateType::Claimed);
    EXPECT_EQ(progress(1), 0) << "sold food counts from this claim on";
    // Unlike sold food, stall upgrades keep the 4 counted before the claim.
    EXPECT_EQ(progress(4), 4);
    EXPECT_EQ(state(2), QuestStateType::CanClaim);
    EXPECT_EQ(tracker.events, std::vector<std::string>{"complete_mision 0.0.3"});

    // Setting the quests up again must not reopen a claimed one, though its boss condition still
    // holds.
    phone.finish(world().InitQuests());
    EXPECT_EQ(state(3), QuestStateType::Claimed);
}

// The saved game meets a changed quest list: a claim outlives a raised requirement, and a quest
// whose type changed is judged by its new type.
TEST_F(World, StageQuestsOfALaterVersionFitTheSavedGame) {
    const auto stall = world().Stalls()[2] = engine::make<PlayerStallData>();
    stall->Level = 12;
    set(CurrentStage::Quests,
        [] { return std::vector{quest(1, QuestType::SellFood, 0, 10), quest(2, QuestType::SellFood, 0, 50)}; });
    phone.finish(world().InitQuests());
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 40);
    // The claim is stored under an id made from the quest and its level, apart from the progress.
    documents()->World()->StageQuestsClaimedRewardsWithSavedIds.add(CurrentStage::Quests()[0].GetSavedId(1));

    set(CurrentStage::Quests, [] {
        return std::vector{quest(1, QuestType::SellFood, 0, 99), quest(2, QuestType::UpgradeStallToLevel, 2, 30),
                           quest(3, QuestType::UpgradeStallToLevel, 2, 10), quest(4, QuestType::UnlockStall, 2, 1),
                           quest(5, QuestType::UnlockStall, 3, 1)};
    });
    phone.finish(world().InitQuests());
    std::vector<QuestStateType> states;
    for (int id = 1; id <= 5; ++id) states.push_back(world().TryGetPlayerQuestData(id)->QuestStateType);
    using enum QuestStateType;
    // Quest 1 stays claimed though 40 is below 99. Quest 2 drops its old 40, which would have
    // passed 30, and reads the stall's level 12. That level satisfies quest 3, stall 2 satisfies
    // quest 4, and stall 3 isn't built.
    EXPECT_EQ(states, (std::vector{Claimed, InProgress, CanClaim, CanClaim, InProgress}));
}

// The player stands at 2-3 with stall 7 at level 9. An earlier world passes whatever its stage, an
// equal stage or level passes, and stall 0 asks for no stall.
TEST_F(World, FeaturesUnlockByProgress) {
    const struct {
        int world, stage, stall, level;
        bool isReached;
    } cases[] = {{1, 9, 0, 0, true},  {2, 2, 0, 0, true}, {2, 3, 0, 0, true},   {2, 4, 0, 0, false},
                 {3, 1, 0, 0, false}, {2, 3, 7, 9, true}, {2, 3, 7, 10, false}, {2, 3, 8, 1, false}};
    world().SetStageId(2, 3, false);
    addStall(7, 9);
    for (const auto& [worldId, stageId, stall, level, isReached] : cases)
        EXPECT_EQ(unlocks().IsReachedWorldDataForUnlock(worldId, stageId, stall, level), isReached)
            << worldId << "-" << stageId << " stall " << stall << " level " << level;
}

TEST_F(World, UnlockedFeaturesAreRecordedOnce) {
    const auto& unlocked = documents()->General()->UnlockedFeatures;
    world().SetStageId(1, 2, false);
    EXPECT_FALSE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::Vaults));
    // The second argument waives the stall, which hasn't been built. This answer isn't recorded,
    // as the size of 1 below shows.
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::Vaults, true));
    EXPECT_FALSE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::OnlineStreak));
    unlocks().CompleteTutorialId(TutorialId::UNLOCK_VAULT, false);
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::OnlineStreak));
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::OnlineStreak));
    // The repeated question adds neither a second record nor a copy of the first.
    EXPECT_EQ(unlocked.size(), 1u);
    EXPECT_EQ(tracker.events.back(), "unlock_feature OnlineStreak");

    world().SetStageId(1, 3, false);
    // While the target is marked as finished the feature answers yes but isn't stored; the record
    // comes with the first question after the mark is lifted.
    world().UpdateFinishedTarget(true);
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::Arena));
    EXPECT_EQ(unlocked.size(), 1u) << "only introduced";
    world().UpdateFinishedTarget(false);
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::Arena));
    EXPECT_EQ(unlocked.size(), 2u);

    world().SetStageId(1, 1, false);
    // Stage 1-1 alone would not open it, so the answer must come from the record made above.
    EXPECT_TRUE(unlocks().IsReachedWorldDataForUnlock(UnlockFeatureType::Arena)) << "it closed when its row moved";
}

}  // namespace
