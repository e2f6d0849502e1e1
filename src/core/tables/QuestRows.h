#pragma once
#include "core/resources/QuestConfigItem.h"

namespace Runtime {

struct EventsOfferRankThresholdConfigItem;

// These read the required amounts, which tables hold as texts.
void ConvertQuest(QuestConfigItem& quest);
void ConvertQuests(std::vector<QuestConfigItem>& quests);
void ConvertThresholds(std::vector<EventsOfferRankThresholdConfigItem>& thresholds);

}  // namespace Runtime
