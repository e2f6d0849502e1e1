#pragma once
#include <cstdint>

#include "engine/base/Ref.h"

namespace Runtime {

class PVPPlayer;

// On PVPArenaScope.

/// An arena fight ended: win or loss, master points, the opponent, revenge, rating changes for a win and a loss,
/// simulated or real.
struct PVPBattleFightCompletedMessage {
    bool IsPlayerWin = false;
    int32_t DeltaMasterPoint = 0;
    engine::Ref<PVPPlayer> FightPVPPlayer;
    bool IsRevenge = false;
    int32_t DeltaEloWin = 0;
    int32_t DeltaEloLose = 0;
    bool IsSimulate = false;
};

/// The arena fight is set up.
struct PVPBattleFightFinishedSetupMessage {};

/// A zombie skill effect changed.
struct PVPArenaZombieSkillEffectUpdated {};

/// The arena lobby visuals are set up.
struct FinishedSetupVisualArenaMessage {};

/// A new arena day.
struct UpdatePVPDayMessage {};

/// A new arena season.
struct UpdatePVPSeasonMessage {};

/// Daily arena rewards changed.
struct UpdatePVPDayRewardsMessage {};

/// Season rewards changed.
struct UpdatePVPSeasonRewardsMessage {};

/// A master milestone claim state changed.
struct UpdatedClaimMasterMilestoneStateMessage {};

/// The rank rewards were opened.
struct ClickedArenaRankRewardsMessage {};

}  // namespace Runtime
