/*
 * Feeds the general strip of milestones with the arena's master points. The rows come from the
 * config table, while claims and points are read through callbacks when the strip asks, and the
 * strip is refreshed whenever the master points change.
 */
#include "pvp/ui/lobby/MasterPointStrip.h"

#include "core/messages/ArenaMessages.h"
#include "core/tables/pvp/MasterRewardsBattleRankConfig.h"
#include "core/util/StringExtensions.h"
#include "pvp/ui/ArenaWindow.h"

namespace Runtime {
namespace {

BigInt MasterPoints() { return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::MasterPoint); }

void ClaimMasterMilestones(engine::vec3 place) {
    // The tapped milestone is not passed on: the operation itself decides what is granted.
    const ResourceRows granted = Arena().CollectMasterMilestones();
    // With nothing granted there is nothing to save or show.
    if (granted.empty()) return;
    // Saved before the rewards are displayed, so the claim does not depend on the display running
    // to its end.
    Get<SaveLoadManager>().Save();
    DataUtils::DisplayRewards(granted, place);
}

}  // namespace

COMPONENT(MasterPointStrip);

void MasterPointStrip::Initialize() {
    std::vector<Milestone> milestones;
    for (const MasterRewardsBattleRankConfigItem& row : PlayerPVPArenaOperation::MasterRewardsBattleRankConfig().items)
        milestones.push_back({row.mileStoneId, row.requiredMasterPoint, row.reward});
    run(Show(ControlIds::PVP_ARENA_MASTER_ITEM, milestones,
             {.isClaimed = [](int id) { return Arena().IsClaimedMasterMilestone(id); },
              .claim = [](const Milestone&, engine::vec3 place) { ClaimMasterMilestones(place); },
              .points = [] { return MasterPoints().toInt64(); }}));
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        // The message comes for other resources too, and those do not concern the strip.
        if (message.ResourceId == MoneyType::MasterPoint) UpdateProgress();
    });
}

std::string MasterPointStrip::PointsText() const { return NumberExtensions::GetFormatNumber(MasterPoints()); }

}  // namespace Runtime
