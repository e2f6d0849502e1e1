/*
 * Lets the player enter and leave the map of a world event and fills in the stage tables while
 * that map is played. The held event and its timer are replaced together. Entering and leaving
 * change the event's own state, save, and publish a stage change, while the loader makes the event
 * the current world and rebuilds its stalls, upgrades and stage list. Both ways are closed while a
 * stage is changing or the stalls' world is hidden.
 */
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigKeys.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/event_offer/EventModeConfig.h"
#include "core/tables/events/StallsEventWorldConfig.h"
#include "core/tables/events/UpgradesEventWorldConfig.h"
#include "core/tracking/FirebaseEvents.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "data/operations/events/PlayerWorldEventOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/timers/events/WorldEventTimer.h"

namespace Runtime {
namespace {

/// Other modes hide the stalls' world, where no map can be built then.
bool IsAtTheStalls(const GameplayManager& game) {
    return game.StageContainer() && game.StageContainer()->object().activeInScene();
}

}  // namespace

void GameplayManager::HoldWorldEvent(engine::Ref<PlayerWorldEventOperation> event) {
    // The timer belongs to one event, so the old one is shut down before a new one is made.
    // Passing null drops both.
    if (event != WorldEventOperation) {
        if (_worldEventTimer) _worldEventTimer->DeInitialize();
        _worldEventTimer = event ? engine::make<WorldEventTimer>(event) : nullptr;
        WorldEventOperation = std::move(event);
    }
    // Also runs when the same event is handed in again, which gives its timer another chance to
    // start.
    if (_worldEventTimer) _worldEventTimer->CheckAndInitialize();
}

// Null when no event is held or when the held one has another id, so callers have to check.
engine::Ref<WorldEventTimer> GameplayManager::TryGetWorldEventTimer(EventId eventId) const {
    return WorldEventOperation && WorldEventOperation->EventId() == eventId ? _worldEventTimer : nullptr;
}

// True only if the id is one of an event world, the held event is in that very world, and the
// player is in the event.
bool GameplayManager::IsHeldWorldEvent(int worldId) const {
    return ConstanstExtensions::IsWorldEventId(worldId) && WorldEventOperation &&
           WorldEventOperation->CurrentWorldId() == worldId && WorldEventOperation->IsInEvent();
}

int GameplayManager::QuestTargetOfStall(int stallId) const {
    // On the event's map a quest target depends on stage and stall together; elsewhere the stall
    // id itself is the target.
    return IsInEventWorld() ? PlayerWorldEventOperation::QuestTargetOf(CurrentStageId(), stallId) : stallId;
}

void GameplayManager::EnterWorldEvent(EventMode mode) {
    if (_isChangingStage || IsInEventWorld() || !IsAtTheStalls(*this)) return;
    if (!WorldEventOperation || !WorldEventOperation->IsCanShow(false)) return;
    PlayerWorldEventOperation& event = *WorldEventOperation;
    // Has to be read before the mode is set, as afterwards no entry would look like the first. On
    // later entries the mode passed in is ignored and the stored one stays.
    const bool isFirst = event.CurrentEventMode() == EventMode::None;
    if (isFirst) event.SetMode(mode);
    event.EnterEvent();
    Get<FirebaseManager>().LogEvent(FirebaseEvents::ENTER_WORLD_EVENT,
                                    {{"world", event.VisualWorldId()}, {"stage", event.CurrentStageId()}});
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{CurrentVisualWorldId(), event.VisualWorldId(),
                                                                event.CurrentStageId(), false, isFirst});
    Get<SaveLoadManager>().Save();
}

void GameplayManager::LeaveWorldEvent() {
    if (_isChangingStage || !IsInEventWorld() || !IsAtTheStalls(*this)) return;
    WorldEventOperation->ExitEvent();
    Get<SaveLoadManager>().Save();
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{CurrentVisualWorldId(), world.VisualWorldId(),
                                                                world.CurrentStageId(), false, false});
}

engine::Task<> GameplayManager::LoadEventStageData() {
    // A reference of its own keeps this load on one event, even if another is held while the table
    // is awaited.
    const engine::Ref<PlayerWorldEventOperation> event = WorldEventOperation;
    _currentWorldOperation = event;
    const auto upgrades = co_await Get<DataConfigManager>().Load<UpgradesEventWorldConfig>(
        DataConfigKeys::GetEventWorldUpgrade(event->EventId()));
    TakeStallsAndUpgrades(event->StallsConfig(), *upgrades);
    _currentStartGold = event->ModeConfig().startGold;
    // The event map has no gold goal and no stage quests here, so what the stage before left is
    // cleared.
    _currentCompleteStageGoldRequired = 0;
    _currentStageQuestConfig.clear();

    // Entries are appended below, so without this the stages of the world before would remain in
    // the list.
    _currentStagesInWorldConfig.clear();
    for (const StageUpgradesConfigItem& stage : upgrades->items) {
        StageInfo& info = _currentStagesInWorldConfig.emplace_back();
        info.worldId = CurrentVisualWorldId();
        info.stageId = stage.stageId;
        info.optimalPlay = 1;
        // A stage without an entry in the stalls table still gets its info, with an empty list of
        // stalls.
        if (const StageStallConfig* entry = event->StallsConfig().TryGetStallsMachines(stage.stageId))
            for (const StallConfigItem& stall : entry->stalls) info.stalls.push_back({stall.stallId, stall.foodType});
    }
}

}  // namespace Runtime
