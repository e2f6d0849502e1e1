#pragma once
#include "app/ui/WindowData.h"
#include "core/types/Quests.h"

namespace Runtime {

/// What the stage's upgrades are opened with: the quest that leads there, if one does. The list scrolls to the worker
/// (HireStaff) or the upgrade (UnlockUpgrade) that it asks for.
struct UpgradesModalData : IModalData {
    explicit UpgradesModalData(int targetId = 0, QuestType questType = QuestType::HireStaff)
        : targetId(targetId), questType(questType) {}
    int targetId;
    QuestType questType;
};

}  // namespace Runtime
