/*
 * Reports progress to QuestManager and reads the outcome from quest objects that the tests hold on
 * to. Claim and progress messages are appended to one string as they arrive, so their number and
 * order can be checked along with the values.
 */
#include "PlayerTest.h"
#include "core/messages/QuestMessages.h"

using namespace Runtime;

namespace {

struct Quests : PlayerTest {
    Quests() : PlayerTest({}) {
        subscriptions += WorldMessenger::Subscribe<UpdateQuestClaimStateMessage>(
            QuestGroupType::StageQuests,
            [this](const auto& message) { told += "claim" + std::to_string(message.QuestId); });
        subscriptions += WorldMessenger::Subscribe<UpdateQuestProgressMessage>(QuestScope{}, [this] { told += "."; });
    }
    static void report(QuestType type, int targetId, int value, QuestManager::Report how = {}) {
        Get<QuestManager>().UpdateQuests(type, targetId, value, how);
    }
    std::string told;
};

TEST_F(Quests, ProgressAddsSetsOrReplaces) {
    const auto quest = count(QuestType::SellFood);
    // The steps share one quest, so each starts from the value before it. Plain values add up (5 +
    // 3 = 8), setValue can lift but not lower (3 leaves 5, 9 replaces 8), and overrideValue also
    // goes down to 0.
    const struct {
        int value;
        QuestManager::Report how;
        int expected;
    } steps[] = {{5, {}, 5},
                 {3, {.setValue = true}, 5},
                 {3, {}, 8},
                 {9, {.setValue = true}, 9},
                 {0, {.overrideValue = true}, 0}};
    for (const auto& [value, how, expected] : steps) {
        report(QuestType::SellFood, 0, value, how);
        EXPECT_EQ(quest->CurrentValue, expected);
    }
    EXPECT_EQ(told, ".....");
    report(QuestType::CollectTips, 0, 1);
    EXPECT_EQ(told, ".....") << "nobody counts these";
}

TEST_F(Quests, ReachedLevelsCanBeClaimedOnce) {
    const auto quest = count(QuestType::SellFood), other = count(QuestType::SellFood, 0, 2, QuestGroupType::Arena);
    quest->RequireNumber = {{1, 2}, {2, 3}, {3, 9}};
    report(QuestType::SellFood, 0, 4);
    // A claim id is the quest id 7 times 100 plus the level; 4 meets the required 2 and 3 but not
    // 9.
    EXPECT_EQ(quest->CanClaimed, (std::set<int32_t>{701, 702}));
    EXPECT_EQ(quest->QuestStateType, QuestStateType::CanClaim);
    EXPECT_EQ(other->QuestStateType, QuestStateType::CanClaim);
    // The arena quest is claimable too, but the claim subscription listens to StageQuests alone.
    EXPECT_EQ(told, "claim7.");
    report(QuestType::SellFood, 0, 5);
    EXPECT_EQ(quest->CurrentValue, 4) << "waits for the claim";
    report(QuestType::SellFood, 0, 5, {.force = true});
    EXPECT_TRUE(quest->CanClaimed.contains(703));
    Get<QuestManager>().ClearQuestsInGroup(QuestGroupType::StageQuests);
    report(QuestType::SellFood, 0, 5, {.force = true});
    EXPECT_EQ(quest->CurrentValue, 9);
    // 4 + 5 + 5: the arena quest also skipped the unforced report, and clearing the stage group
    // left it alone.
    EXPECT_EQ(other->CurrentValue, 14);
}

TEST_F(Quests, LevelsOnTheWayCountAndOtherTypesDont) {
    std::vector<engine::Ref<PlayerQuestData>> levels;
    for (int level = 2; level <= 6; ++level) levels.push_back(count(QuestType::UpgradeItemToLevel, level));
    report(QuestType::UpgradeItemToLevel, 5, 1, {.previousValueTargetId = 2});
    // Going from 2 to 5 counts levels 3, 4 and 5 but not the start; index i holds level i + 2,
    // hence 1 to 3.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(levels[size_t(i)]->CurrentValue, i >= 1 && i <= 3) << "level " << i + 2;

    const auto upgrades = count(QuestType::UnlockUpgrade), crates = count(QuestType::OpenCrates, 5);
    report(QuestType::SpendMoney, int(MoneyType::SlotMachineSpin), 50);
    report(QuestType::UpgradeItemToLevel, 105, 1, {.previousValueTargetId = 99});
    EXPECT_EQ(upgrades->CurrentValue, 0);
    EXPECT_EQ(crates->CurrentValue, 0);
}

}  // namespace
