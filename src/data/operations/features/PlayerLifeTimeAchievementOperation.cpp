/*
 * Counts achievement quests, turns claimed ones into points and opens milestones by those points.
 * InitQuests sets up the quest records from the table, and GetQuests wraps the stored records and
 * claims in a book on demand. ClaimQuest goes through that book and adds a point to the player's
 * resources. ClaimMilestone then compares the points with the next milestone and moves a single
 * stored id forward, which stands for the milestones claimed so far.
 */
#include "data/operations/features/PlayerLifeTimeAchievementOperation.h"

#include "core/messages/ProgressMessages.h"
#include "core/tables/features/AchievementConfig.h"
#include "data/documents/PlayerSegmentData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/features/FeatureRules.h"

namespace Runtime {

using namespace FeatureRules;

PlayerLifeTimeAchievementOperation::PlayerLifeTimeAchievementOperation(
    engine::Ref<PlayerSegmentData> data, engine::Ref<PlayerResourceOperation> resourceOperation,
    engine::Ref<PlayerTrackingOperation> trackingOperation)
    : _data(std::move(data)),
      _resourceOperation(std::move(resourceOperation)),
      _trackingOperation(std::move(trackingOperation)) {
    // The lists must exist before GetQuests hands them to a book.
    Complete(_data->LifeTimeAchievementQuestsData, _data->LifeTimeAchievementClaimedRewards);
}

TriggerAnswer PlayerLifeTimeAchievementOperation::CheckAndTriggerAchievement() {
    return IntroduceOrTrigger(*_trackingOperation, UnlockFeatureType::LifetimeAchievement, _data->IsAchievementInited);
}

// ---- Quests

QuestBook PlayerLifeTimeAchievementOperation::GetQuests() const {
    // The seed gives a record the progress that the player has already made, so that it need not
    // start from zero.
    const auto seed = [](const QuestConfigItem& quest, PlayerQuestData& record) {
        record.CurrentValue = DataUtils::GetQuestProgress(quest.questType, quest.questTargetId, record);
    };
    return {QuestGroupType::Achievement,
            _data->LifeTimeAchievementQuestsData,
            _data->LifeTimeAchievementClaimedRewards,
            {.repeats = true, .seed = seed}};
}

engine::Task<> PlayerLifeTimeAchievementOperation::InitQuests() {
    // The flag is set before the work, so a second call in the same run leaves at once.
    if (std::exchange(_isInitedQuests, true)) co_return;
    std::vector<QuestConfigItem> quests;
    for (const auto& row : RowOf<AchievementConfig>().quests) quests.push_back(row.questConfigItem);
    GetQuests().SetUp(quests);
}

// Checks nothing itself, and each call pays a point. Claiming three levels of one quest therefore
// gives three points.
void PlayerLifeTimeAchievementOperation::ClaimQuest(const QuestConfigItem& questConfig, int level) {
    GetQuests().Claim(questConfig, level);
    AddAchievementPoint(1);
    Announce(LifeTimeAchievementQuestClaimedMessage{questConfig.questId, level});
}

// ---- Points and milestones

void PlayerLifeTimeAchievementOperation::AddAchievementPoint(int amount) {
    _resourceOperation->AddResource(MoneyType::AchievementPoint, amount, ResourceEarnSourceType::AchievementQuest,
                                    "achievement_quest");
    // Sent after the resource is added, because the message carries the new total.
    Announce(LifeTimeAchievementPointChangedMessage{GetAchievementPoints()});
}

int64_t PlayerLifeTimeAchievementOperation::GetAchievementPoints() const {
    return _resourceOperation->GetResource(MoneyType::AchievementPoint).toInt64();
}

const std::vector<AchievementMilestoneConfigItem>& PlayerLifeTimeAchievementOperation::GetMilestones() const {
    return RowOf<AchievementConfig>().milestones;
}

// One id is enough because claims go in order. CanClaimAnyMilestone asks for this id plus 1, so
// the ids in the table must follow each other without gaps.
int PlayerLifeTimeAchievementOperation::GetCurrentClaimedMilestone() const {
    return _data->LifeTimeAchievementCurrentClaimedMilestone;
}

MilestonePair<AchievementMilestoneConfigItem> PlayerLifeTimeAchievementOperation::GetCurrentMilestoneProgress() const {
    return MilestonesAround(GetMilestones(), &AchievementMilestoneConfigItem::milestoneId,
                            GetCurrentClaimedMilestone());
}

// If the next milestone is 3 and needs 30 points, 30 points allow it, while 4 is refused even with
// 100. An id that is not above the last claimed one is refused too.
bool PlayerLifeTimeAchievementOperation::CanClaimMilestone(int milestoneId) const {
    const AchievementMilestoneConfigItem& next = GetCurrentMilestoneProgress().current;
    return milestoneId == next.milestoneId && milestoneId > GetCurrentClaimedMilestone() &&
           GetAchievementPoints() >= next.milestoneRequired;
}

std::optional<ResourceRows> PlayerLifeTimeAchievementOperation::ClaimMilestone(int milestoneId) {
    if (!CanClaimMilestone(milestoneId)) return std::nullopt;
    // Must be read before the claimed id moves on, or the lookup would answer with the milestone
    // after this one.
    const ResourceRows& rewards = GetCurrentMilestoneProgress().current.rewards;
    _data->LifeTimeAchievementCurrentClaimedMilestone = milestoneId;
    Announce(LifeTimeAchievementMilestoneClaimedMessage{milestoneId});
    return rewards;
}

}  // namespace Runtime
