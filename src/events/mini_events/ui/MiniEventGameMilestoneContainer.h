#pragma once
#include "core/types/Events.h"
#include "features/quests/MilestoneStrip.h"

namespace Runtime {

/// `<mini-event-milestones/>`: the milestones of a mini event.
class MiniEventGameMilestoneContainer : public MilestoneStrip {
public:
    engine::Task<> Initialize(EventId eventId);  ///< fills it; from then on it follows the event's progress message

    FIELDS_AND_BASE(MiniEventGameMilestoneContainer, MilestoneStrip)

private:
    void ListenToProgress(EventId eventId);
};

}  // namespace Runtime
