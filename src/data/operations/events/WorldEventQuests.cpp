/*
 * Pays the world event's quests, both during a season and after it. While it runs,
 * ClaimReachedQuests grants the free and premium rewards of a quest's first level and records them
 * as claimed. Afterwards SettleQuests writes the saved ids of reached but unclaimed levels into
 * two lists, and ClaimRewardsNotClaimed pays from those lists and empties them. Free and premium
 * claims are kept apart in _data throughout.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/QuestMessages.h"
#include "core/tables/events/RewardEventWorldConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "data/documents/PlayerWorldEventData.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestBook.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

// The book is a temporary built anew on each call, so what is claimed through it has to land in
// the lists of _data it is given.
QuestBook PlayerWorldEventOperation::Quests() const {
    return {QuestGroupType::None, _data->EventPlayerQuests, _data->EventClaimedRewardWithSavedIds};
}

void PlayerWorldEventOperation::InitQuests() {
    // The order of the two tests matters: while the event can't be shown the flag stays unset, and
    // a later call can still set the quests up.
    if (!IsCanShow(false) || std::exchange(_isInitedQuest, true)) return;
    std::vector<QuestConfigItem> quests;
    for (const RewardEventWorldQuestConfigItem& row : QuestsConfig(EventMode::None)) quests.push_back(row.data);
    Quests().SetUp(quests);
}

engine::Ref<PlayerQuestData> PlayerWorldEventOperation::TryGetPlayerQuestData(int questId) const {
    return Quests().Find(questId);
}

bool PlayerWorldEventOperation::IsClaimedQuest(int savedId) const { return Quests().IsClaimed(savedId); }

bool PlayerWorldEventOperation::IsClaimedPremium(int savedId) const {
    return _data->PremiumEventClaimedRewardWithSavedIds.contains(savedId);
}

// Only level 0 is looked at, the one ClaimReachedQuests pays.
bool PlayerWorldEventOperation::CanClaimPremium(const QuestConfigItem& quest) const {
    const engine::Ref<PlayerQuestData> record = TryGetPlayerQuestData(quest.questId);
    return record && !record->CanClaimed.empty() && IsUnlockedBattlePass() && !IsClaimedPremium(quest.GetSavedId(0));
}

// Records the claim and tells listeners, but grants nothing; the caller has to call Grant for
// that.
void PlayerWorldEventOperation::ClaimedQuestPremium(const QuestConfigItem& quest, int level) {
    _data->PremiumEventClaimedRewardWithSavedIds.add(quest.GetSavedId(level));
    const QuestGroupType group = Quests().Group();
    WorldMessenger::Publish(group, UpdateQuestClaimStateMessage{group, quest.questType, quest.questTargetId,
                                                                QuestStateType::None, quest.questId});
}

// A level lists the free reward, the premium one, and what replaces that when the player can't hold more of it.
const ResourceData* PlayerWorldEventOperation::RewardOf(const QuestConfigItem& quest, bool isPremium, size_t level) {
    if (level >= quest.items.size()) return nullptr;
    const ResourceRows& rows = quest.items[level].rewards;
    size_t place = isPremium ? 1 : 0;
    // The size is checked before a replacement is considered. With two rows place stays 1 even if
    // the player can't hold more; with three it becomes 2.
    if (isPremium && rows.size() > 2 &&
        !Get<SaveLoadManager>().PlayerResourceOperation->CanAddMoreResourceId(rows[1].ResourceId()))
        place = 2;
    return place < rows.size() ? &rows[place] : nullptr;
}

ResourceRows PlayerWorldEventOperation::Grant(const QuestConfigItem& quest, bool isPremium, size_t level) const {
    const ResourceData* reward = RewardOf(quest, isPremium, level);
    if (!reward) return {};
    using Source = ResourceEarnSourceType;
    // The event number fills the thousands: quest 12 of an event numbered 3 is tracked as 3012.
    // Quest ids have to stay below 1000 for these numbers to remain distinct.
    return Get<SaveLoadManager>().PlayerResourceOperation->AddResource(
        *reward, isPremium ? Source::WorldEventRewardPremium : Source::WorldEventReward,
        std::to_string(quest.questId + int(EventId()) * 1000));
}

PlayerWorldEventOperation::Claimed PlayerWorldEventOperation::ClaimReachedQuests() {
    std::vector<ResourceRows> granted;
    std::vector<EventBadge> badges;
    for (const auto& [quest, badge] : QuestsConfig(CurrentEventMode())) {
        if (Quests().CanClaim(quest)) {
            granted.push_back(Grant(quest, false, 0));
            Quests().Claim(quest, 0);
            // TrySetBadge is asked only for quests that carry a badge, and only the badges it
            // accepts are reported back.
            if (badge != EventBadge::None &&
                Get<SaveLoadManager>().PlayerGeneralOperation->TrySetBadge(EventId(), CurrentEventMode(), badge))
                badges.push_back(badge);
            Get<FirebaseManager>().LogEvent(FirebaseEvents::CLAIM_QUEST_EVENT,
                                            {{"quest_id", quest.questId},
                                             {"event_type", std::string(engine::enumName(EventId()))},
                                             {"event_id", CurrentId()}});
        }
        if (CanClaimPremium(quest)) {
            granted.push_back(Grant(quest, true, 0));
            ClaimedQuestPremium(quest, 0);
        }
    }
    // One save after the loop stores the grants together with the claims that go with them.
    Get<SaveLoadManager>().Save();
    return {ResourceDataExtenstions::MergeRewards(granted), badges};
}

// ---- After the season

void PlayerWorldEventOperation::SettleQuests() {
    // The references are const, yet add below still writes to the player's data.
    const auto& free = _data->EventNotClaimedRewardWithSavedIds;
    const auto& premium = _data->PremiumEventNotClaimedRewardWithSavedIds;
    // Ids in either list are still waiting for ClaimRewardsNotClaimed, so nothing is settled on
    // top of them.
    if (!free.empty() || !premium.empty()) return;
    _data->FinishedClaimedAll = false;
    for (const auto& [quest, badge] : QuestsConfig(EventMode::None)) {
        const engine::Ref<PlayerQuestData> record = TryGetPlayerQuestData(quest.questId);
        if (!record) continue;
        // From now on only the late claim pays them.
        record->CanClaimed.clear();
        if (record->QuestStateType == QuestStateType::CanClaim) record->QuestStateType = QuestStateType::Claimed;
        for (const QuestLevelConfigItem& level : quest.items) {
            // Reaching the number exactly is enough: with levels at 10, 20 and 30, a value of 20
            // lists the first two.
            if (record->CurrentValue < level.questRequireNumberBigInt) continue;
            // Saved ids are built from questLevel both here and in ClaimRewardsNotClaimed. If the
            // two differed, listed rewards wouldn't be found again.
            const int savedId = quest.GetSavedId(level.questLevel);
            if (!IsClaimedQuest(savedId)) free.add(savedId);
            // The pass has to be unlocked by now, because the late claim goes by the list alone.
            if (IsUnlockedBattlePass() && !IsClaimedPremium(savedId)) premium.add(savedId);
        }
    }
}

bool PlayerWorldEventOperation::ShouldClaimRewardsNotClaimed() const {
    return !_data->FinishedClaimedAll && !(_data->EventNotClaimedRewardWithSavedIds.empty() &&
                                           _data->PremiumEventNotClaimedRewardWithSavedIds.empty());
}

ResourceRows PlayerWorldEventOperation::ClaimRewardsNotClaimed() {
    std::vector<ResourceRows> granted;
    for (const auto& [quest, badge] : QuestsConfig(EventMode::None))
        for (size_t level = 0; level < quest.items.size(); ++level) {
            // The id comes from questLevel, while Grant takes the position in items, since
            // RewardOf indexes with it.
            const int savedId = quest.GetSavedId(quest.items[level].questLevel);
            if (_data->EventNotClaimedRewardWithSavedIds.contains(savedId))
                granted.push_back(Grant(quest, false, level));
            if (_data->PremiumEventNotClaimedRewardWithSavedIds.contains(savedId))
                granted.push_back(Grant(quest, true, level));
        }
    // The flag and the lists change before the save, so the rewards are stored together with the
    // fact that they were paid.
    _data->FinishedClaimedAll = true;
    _data->EventNotClaimedRewardWithSavedIds.clear();
    _data->PremiumEventNotClaimedRewardWithSavedIds.clear();
    Get<SaveLoadManager>().Save();
    return ResourceDataExtenstions::MergeRewards(granted);
}

}  // namespace Runtime
