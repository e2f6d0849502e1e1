#pragma once
#include <cstdint>

#include "core/types/Quests.h"
#include "core/types/Tutorials.h"

namespace Runtime {

// On QuestScope.

/// Progress of the quests of one type and target changed.
struct UpdateQuestProgressMessage {
    Runtime::QuestType QuestType{};
    int32_t QuestTargetId = 0;
};

/// Published on the channel of its QuestGroupType value: a quest's claim state changed.
struct UpdateQuestClaimStateMessage {
    QuestGroupType GroupType{};
    Runtime::QuestType QuestType{};
    int32_t QuestTargetId = 0;
    Runtime::QuestStateType QuestStateType{};
    int32_t QuestId = 0;
};

/// A tutorial was recorded complete, with FollowFlow.
struct CompleteTutorialMessage {
    Runtime::TutorialId TutorialId{};
    bool FollowFlow = false;
};

/// A soft tutorial was recorded complete.
struct CompleteSoftTutorialMessage {
    TutorialSoftId TutorialId{};
};

/// A tutorial started.
struct StartTutorialMessage {};

/// Tutorials are turned off.
struct TurnOffTutorialMessage {};

}  // namespace Runtime
