/*
 * Carries what an opener hands to three arena windows: the wanted sheet of rewards, the outcome of
 * a fight, and the two players to set side by side.
 */
#pragma once
#include "app/ui/WindowData.h"
#include "data/documents/PVPPlayer.h"

namespace Runtime {

// The lobby's season reward button passes None, so it asks for no particular sheet.
enum class PVPArenaRewardSheetType { None = 0, Daily = 1, Seaonly = 2 };

struct PVPArenaRewardsModalData : IModalData {
    explicit PVPArenaRewardsModalData(PVPArenaRewardSheetType sheetType) : sheetType(sheetType) {}
    PVPArenaRewardSheetType sheetType;
};

struct PVPArenaBattleResultModalData : IModalData {
    PVPArenaBattleResultModalData(int32_t deltaEloPointWhenWin, int32_t deltaEloPointWhenLose, int32_t deltaMasterPoint,
                                  engine::Ref<PVPPlayer> fightPVPPlayer, bool isWin)
        : deltaEloPointWhenWin(deltaEloPointWhenWin),
          deltaEloPointWhenLose(deltaEloPointWhenLose),
          deltaMasterPoint(deltaMasterPoint),
          fightPVPPlayer(std::move(fightPVPPlayer)),
          isWin(isWin) {}
    // Both Elo changes travel, and isWin decides which one the result window shows. The master
    // point change is shown there as a gain either way.
    int32_t deltaEloPointWhenWin, deltaEloPointWhenLose, deltaMasterPoint;
    // The opponent, who is shown as the winner when isWin is false.
    engine::Ref<PVPPlayer> fightPVPPlayer;
    bool isWin;
};

/// Somebody's profile beside the player's own.
struct PVPArenaPlayerInfoModalData : IModalData {
    PVPArenaPlayerInfoModalData(engine::Ref<PVPPlayer> localPVPPlayer, engine::Ref<PVPPlayer> selectedPVPPlayer,
                                bool isForFightPlayer, bool fromRevenge, bool isFromNoArena)
        : localPVPPlayer(std::move(localPVPPlayer)),
          selectedPVPPlayer(std::move(selectedPVPPlayer)),
          isForFightPlayer(isForFightPlayer),
          fromRevenge(fromRevenge),
          isFromNoArena(isFromNoArena) {}
    // After a tap on the player's own line in the ranking, both are the current player.
    engine::Ref<PVPPlayer> localPVPPlayer, selectedPVPPlayer;
    bool isForFightPlayer, fromRevenge;
    bool isFromNoArena;  ///< opened from an event's leaderboard
};

}  // namespace Runtime
