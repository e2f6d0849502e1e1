/*
 * Watches the arena for a new day, a new season and new master milestones, and tells its windows
 * the time left to each. Days and seasons are only announced from here, while the milestones are
 * reset and saved on the spot.
 */
#include "gameplay/timers/pvp/PVPArenaTimer.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/ArenaMessages.h"
#include "data/operations/pvp/PVPUtil.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {
namespace {

void TellArenaTimes(IPVPArenaUI& ui) {
    const PlayerPVPArenaOperation& arena = *Get<SaveLoadManager>().PlayerPVPArenaOperation;
    ui.UpdateArenaDailyResetTimer(arena.GetRemainTimeToResetDaily());
    ui.UpdateArenaSeasonResetTimer(arena.GetRemainTimeToResetSeason());
    ui.UpdateMasterPointResetTimer(arena.GetRemainTimeToResetMasterMilestone());
}

}  // namespace

void PVPArenaTimer::CheckAndInitialize() {
    Start(0);
    PushToAll([this](IPVPArenaUI& ui) { Welcome(ui); });
}

void PVPArenaTimer::Welcome(IPVPArenaUI& ui) {
    ui.SetUpArenaVisual();
    ui.SetUpMasterPoint();
    TellArenaTimes(ui);
}

void PVPArenaTimer::Tick() {
    PlayerPVPArenaOperation& arena = *Get<SaveLoadManager>().PlayerPVPArenaOperation;
    const auto announce = [this](auto message) {
        PushToAll([](IPVPArenaUI& ui) { ui.SetUpArenaVisual(); });
        WorldMessenger::Publish(PVPArenaScope{}, message);
    };
    arena.ResetNewDays();
    // The day goes first: if day and season are both due, only the day is announced, and the
    // season waits for a tick on which no daily update is due.
    if (arena.ShouldUpdateDaily())
        announce(UpdatePVPDayMessage{});
    else if (arena.SeasonId() != Get<PVPUtil>().CurrentSeason())
        announce(UpdatePVPSeasonMessage{});
    if (arena.CheckAndResetMasterMilestone()) {
        Get<SaveLoadManager>().Save();
        PushToAll([](IPVPArenaUI& ui) { ui.SetUpMasterPoint(); });
    }
    // Comes last, so the times are read after any reset above.
    PushToAll(TellArenaTimes);
}

}  // namespace Runtime
