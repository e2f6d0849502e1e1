/*
 * Turns amounts held as text into big integers, in place, for quest levels and for currency
 * thresholds.
 */
#include "core/tables/QuestRows.h"

#include "core/tables/event_offer/EventsOfferRankThreshold.h"
#include "core/util/StringExtensions.h"

namespace Runtime {

// The big amount is not among the level's listed fields, so it keeps its default until this has
// run; comparisons against it must come later.
void ConvertQuest(QuestConfigItem& quest) {
    for (QuestLevelConfigItem& level : quest.items)
        level.questRequireNumberBigInt = StringExtensions::ParseToBigInteger(level.questRequireNumber);
}

void ConvertQuests(std::vector<QuestConfigItem>& quests) {
    for (QuestConfigItem& quest : quests) ConvertQuest(quest);
}

void ConvertThresholds(std::vector<EventsOfferRankThresholdConfigItem>& thresholds) {
    for (EventsOfferRankThresholdConfigItem& row : thresholds)
        row.requireCurrencyBigInt = StringExtensions::ParseToBigInteger(row.requireCurrency);
}

}  // namespace Runtime
