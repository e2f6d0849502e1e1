/*
 * Runs one group of quests on two shared collections, the progress records and the ids of claimed
 * levels. SetUp brings the records in line with the config and hands them to QuestManager; Claim
 * then marks a level and moves the quest to its next state. A level is open for claiming while its
 * saved id is in the record's CanClaimed but not among the claimed ones. For quests kept by day,
 * OpenDay has to come before OfDay if changes are to reach the given maps.
 */
#include "data/operations/QuestBook.h"

#include <algorithm>

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/QuestMessages.h"
#include "data/operations/QuestManager.h"

namespace Runtime {

using engine::Ref;

// A null collection is replaced by a new one that belongs to this book alone, so what is written
// there doesn't reach the caller's data.
QuestBook::QuestBook(QuestGroupType group, Records records, SavedIds claimed, Rules rules)
    : _group(group),
      _records(records ? records : Records::make()),
      _claimed(claimed ? claimed : SavedIds::make()),
      _rules(std::move(rules)) {}

QuestBook::QuestBook(QuestGroupType group, Records records, SavedIds claimed)
    : QuestBook(group, std::move(records), std::move(claimed), Rules()) {}

QuestBook QuestBook::OfDay(int dayId, QuestGroupType group, const engine::Map<int32_t, Records>& records,
                           const engine::Map<int32_t, SavedIds>& claimed, Rules rules) {
    return {group, records.contains(dayId) ? records.at(dayId) : Records(),
            claimed.contains(dayId) ? claimed.at(dayId) : SavedIds(), std::move(rules)};
}

void QuestBook::OpenDay(int dayId, const engine::Map<int32_t, Records>& records,
                        const engine::Map<int32_t, SavedIds>& claimed) {
    // Only what is missing is created; a day already open keeps its progress.
    if (!records[dayId]) records[dayId] = Records::make();
    if (!claimed[dayId]) claimed[dayId] = SavedIds::make();
}

void QuestBook::SetUp(const std::vector<QuestConfigItem>& quests) const {
    for (const QuestConfigItem& quest : quests) SetUpOne(quest);
    std::vector<int32_t> stale;
    for (const auto& [id, record] : _records)
        if (!std::ranges::count(quests, id, &QuestConfigItem::questId)) stale.push_back(id);
    // Removed in a second pass, because removing during the loop above would upset its iteration.
    for (const int32_t id : stale) _records.remove(id);
}

void QuestBook::SetUpOne(const QuestConfigItem& quest) const {
    Ref<PlayerQuestData>& record = _records[quest.questId];
    if (!record) record = engine::make<PlayerQuestData>();
    record->Id = quest.questId;
    record->QuestGroupType = _group;
    // Rebuilt from the config each time, while CurrentValue is left alone unless the seed changes
    // it.
    record->CanClaimed.clear();
    record->RequireNumber.clear();
    // Comes before the levels are compared, so that a value set by the seed counts.
    if (_rules.seed) _rules.seed(quest, *record);
    for (const QuestLevelConfigItem& level : quest.items) {
        record->RequireNumber.emplace(level.questLevel, level.questRequireNumberBigInt);
        // With levels at 10, 20 and 30 and a value of 25, the first two enter CanClaimed; if the
        // first was claimed, the second keeps the quest at CanClaim.
        const int savedId = quest.GetSavedId(level.questLevel);
        // What was claimed stays claimed, whatever its progress says.
        if (record->CurrentValue >= level.questRequireNumberBigInt || IsClaimed(savedId))
            record->CanClaimed.insert(savedId);
    }
    record->QuestStateType = HasUnclaimedLevel(*record)   ? QuestStateType::CanClaim
                             : record->CanClaimed.empty() ? QuestStateType::InProgress
                                                          : QuestStateType::Claimed;
    Get<QuestManager>().AddQuest(quest, record);
}

void QuestBook::Clear() const {
    _records.clear();
    _claimed.clear();
    Get<QuestManager>().ClearQuestsInGroup(_group);
}

void QuestBook::Claim(const QuestConfigItem& quest, int level) const {
    const int savedId = quest.GetSavedId(level);
    // Marked before MoveOn, which would otherwise still find this level unclaimed. The mark stays
    // even if the quest has no record.
    if (!IsClaimed(savedId)) _claimed.add(savedId);
    const Ref<PlayerQuestData> record = Find(quest.questId);
    if (!record) return;
    MoveOn(quest, *record, savedId);
    WorldMessenger::Publish(_group, UpdateQuestClaimStateMessage{_group, quest.questType, quest.questTargetId,
                                                                 record->QuestStateType, record->Id});
}

void QuestBook::MoveOn(const QuestConfigItem& quest, PlayerQuestData& record, int savedId) const {
    if (HasUnclaimedLevel(record)) {
        record.QuestStateType = QuestStateType::CanClaim;
    } else if (_rules.repeats && ++record.MaxClaimed < quest.questMaxClaimed) {
        record.CurrentValue = 0;
        record.QuestStateType = QuestStateType::InProgress;
        record.CanClaimed.erase(savedId);
        // Taken out of both collections, or the next round would count as claimed already.
        std::erase(_claimed.items(), savedId);
    } else {
        record.QuestStateType = QuestStateType::Claimed;
    }
}

void QuestBook::AnnounceAll() const { WorldMessenger::Publish(_group, UpdateQuestClaimStateMessage{}); }

Ref<PlayerQuestData> QuestBook::Find(int questId) const {
    const Ref<PlayerQuestData>* record = _records.find(questId);
    return record ? *record : nullptr;
}

// Looks at level 0 only; CanClaimAny covers the levels of all records.
bool QuestBook::CanClaim(const QuestConfigItem& quest) const {
    const Ref<PlayerQuestData> record = Find(quest.questId);
    return record && record->QuestStateType == QuestStateType::CanClaim && !IsClaimed(quest.GetSavedId(0));
}

bool QuestBook::HasUnclaimedLevel(const PlayerQuestData& record) const {
    return std::ranges::any_of(record.CanClaimed, [this](int savedId) { return !IsClaimed(savedId); });
}

bool QuestBook::CanClaimAny() const {
    return std::ranges::any_of(_records,
                               [this](const auto& entry) { return entry.second && HasUnclaimedLevel(*entry.second); });
}

}  // namespace Runtime
