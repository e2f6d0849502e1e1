/*
 * Fills the milestone strip from the season's config rows and updates it whenever the event's own
 * progress message arrives. The rules given to the strip look the season up by event id at each
 * call, so they always read current points and claims. Listening starts after Show has been
 * called, and the task of Show goes back to the caller to await.
 */
#include "events/mini_events/ui/MiniEventGameMilestoneContainer.h"

#include "events/mini_events/ui/MiniEventWindow.h"

namespace Runtime {

COMPONENT(MiniEventGameMilestoneContainer);

Task<> MiniEventGameMilestoneContainer::Initialize(EventId eventId) {
    std::vector<Milestone> milestones;
    for (const MiniEventGameMilestoneConfigItem& row : MiniEventClaims::Season(eventId).GetMilestones())
        milestones.push_back({row.milestoneId, row.milestoneRequired, row.reward});
    // A claim ignores which milestone was tapped, because ReachedMilestones gets only the event
    // id.
    const Rules rules{
        .isClaimed = [eventId](int id) { return MiniEventClaims::Season(eventId).IsClaimedMilestone(id); },
        .claim = [eventId](const Milestone&,
                           engine::vec3 place) { ShowClaimed(MiniEventClaims::ReachedMilestones(eventId), place); },
        .points = [eventId] { return MiniEventClaims::Season(eventId).GetCurrentMilestonePoint().toInt64(); }};
    Task<> shown = Show(ControlIds::MINI_EVENT_GAME_MILESTONE_ITEM, milestones, rules);
    ListenToProgress(eventId);
    return shown;
}

void MiniEventGameMilestoneContainer::ListenToProgress(EventId eventId) {
    const auto update = [this] { UpdateProgress(); };
    switch (eventId) {
        case EventId::BoatBreaker:
            return Listen<UpdateBoatBreakerProgressStateMessage>(BoatBreakerScope{}, update);
        case EventId::EasterEgg:
            return Listen<UpdateEasterEggProgressStateMessage>(EasterEggScope{}, update);
        case EventId::SlotMachine:
            return Listen<UpdateSlotMachineProgressStateMessage>(SlotMachineScope{}, update);
        // An event without a case of its own ends up here, and its strip would then follow the
        // ZombieHunt message instead of its own progress.
        default:
            return Listen<UpdateZombieHuntProgressStateMessage>(ZombieHuntScope{}, update);
    }
}

}  // namespace Runtime
