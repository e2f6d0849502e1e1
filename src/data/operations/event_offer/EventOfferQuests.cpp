// The quests of the event: each column is a queue, of which the home screen shows the front.
#include <algorithm>

#include "data/documents/PlayerEventOfferData.h"
#include "data/operations/QuestBook.h"
#include "data/operations/event_offer/EventOfferTables.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"

namespace Runtime {
namespace {

/// What these count begins when their turn comes.
bool CountsAnew(QuestType type) {
    using enum QuestType;
    // The count serves as a yes or no. Types not listed keep what they gathered while waiting,
    // such as UpgradeEventCardToLevel, which records a level reached.
    return std::ranges::count(
        std::initializer_list{EarnCash, EarnCashBoss, GetEventCurrency, UpgradeEventCard, SpendEventCurrency, Renovate,
                              EarnEventCard, PlayMiniEventOfferGame},
        type);
}

const std::vector<QuestConfigItem>& QuestsIn(const EventOfferTables& tables, int column) {
    return FirstRow(tables.quests.columns, &EventsOfferQuestsColumnConfigItem::column, column).quests;
}

}  // namespace

// With a single column all slots share it, so slots 1, 2 and 3 lead to the same queue. Otherwise
// the slot's id is the column's.
int PlayerEventOfferOperation::ColumnOf(int slotId) const {
    const auto& columns = _tables->quests.columns;
    return columns.size() == 1 ? columns.front().column : slotId;
}

// Made anew for each use, on top of the saved records and claims of the event.
QuestBook PlayerEventOfferOperation::BookOf(int column) const {
    return QuestBook::OfDay(column, QuestGroupType::EventOffer, _data->EventQuests, _data->QuestsClaimedRewards, {});
}

void PlayerEventOfferOperation::InitQuests() {
    if (!IsCanShow() || !IsInEvent()) return;
    // Opens every column of the table first, so that the loop over the saved columns below covers
    // them too.
    for (const EventsOfferQuestsColumnConfigItem& column : _tables->quests.columns)
        QuestBook::OpenDay(column.column, _data->EventQuests, _data->QuestsClaimedRewards);
    for (const auto& [column, records] : _data->EventQuests) BookOf(column).SetUp(QuestsIn(*_tables, column));
}

bool PlayerEventOfferOperation::IsClaimedQuest(int savedId, int slotId) const {
    return BookOf(ColumnOf(slotId)).IsClaimed(savedId);
}

// Takes the column itself: unlike in IsClaimedQuest, the index isn't sent through ColumnOf.
engine::Ref<PlayerQuestData> PlayerEventOfferOperation::TryGetPlayerQuestData(int questId, int slotIndex) const {
    return BookOf(slotIndex).Find(questId);
}

// Before the claim, waiting quests of the column that count anew are set back, so that progress
// made behind the front doesn't finish them early.
void PlayerEventOfferOperation::ClaimQuest(const QuestConfigItem& item, int level, int slotQuestIndex,
                                           const std::vector<int>& ignoreQuestIds) {
    const int column = ColumnOf(slotQuestIndex);
    QuestBook::OpenDay(column, _data->EventQuests, _data->QuestsClaimedRewards);
    const QuestBook book = BookOf(column);
    const bool isShared = _tables->quests.columns.size() < 2;
    for (const QuestConfigItem& other : QuestsIn(*_tables, column)) {
        const engine::Ref<PlayerQuestData> record = book.Find(other.questId);
        if (other.questId == item.questId || !record || record->QuestStateType == QuestStateType::Claimed) continue;
        // In a shared column the ids to ignore keep their progress. With several columns that list
        // has no effect.
        if (!CountsAnew(other.questType) || (isShared && std::ranges::count(ignoreQuestIds, other.questId))) continue;
        record->CurrentValue = 0;
        // Even a quest that was complete but unclaimed starts over, with its claimed levels
        // forgotten.
        record->QuestStateType = QuestStateType::InProgress;
        record->CanClaimed.clear();
    }
    book.Claim(item, level);
    Get<QuestManager>().CheckWhatIsLeft();
}

// The table's order is the queue: of 11, 12 and 13 in a shared column, with 11 claimed and 12
// ignored, 13 is shown. Quests without a record are passed over, and the result is empty when none
// is left.
auto PlayerEventOfferOperation::GetCurrentQuestToDisplay(int positionId, const std::vector<int>& ignoredQuestIds) const
    -> ShownQuest {
    const int column = ColumnOf(positionId);
    const bool isShared = _tables->quests.columns.size() < 2;
    for (const QuestConfigItem& quest : QuestsIn(*_tables, column)) {
        if (isShared && std::ranges::count(ignoredQuestIds, quest.questId)) continue;
        const engine::Ref<PlayerQuestData> record = TryGetPlayerQuestData(quest.questId, column);
        if (record && record->QuestStateType != QuestStateType::Claimed) return {&quest, record};
    }
    return {};
}

}  // namespace Runtime
