/*
 * Moves the road past the hero and loads the backdrop it is made of. Initialize starts a load and
 * repeats it with each FinishedPrepareStageMessage; LoadBackground fills _lootingBackground, which
 * onUpdate scrolls once it is there. Each frame onUpdate also carries the current crate and the
 * tomb stones, which it reads from LootingPVPArenaEntitiesManager, and reports the crate's arrival
 * back there through a flag.
 */
#include "looting/scene/LootingBackgroundManager.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/GameplayMessages.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/frame/FrameLoop.h"
#include "engine/reflect/FieldLists.h"
#include "gameplay/objects/LootingBackground.h"
#include "looting/fighters/ModelHolder.h"
#include "looting/fighters/RoadThings.h"
#include "looting/scene/FightCamera.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime {

COMPONENT(LootingBackgroundManager);

// Both references are used without a null check, so they must be set before the first load and the
// first scroll.
void LootingBackgroundManager::describe(engine::Fields<LootingBackgroundManager>& f) {
    FIELD_LIST(LootingBackgroundManager, _lootingCamera, _backgroundContainer)
}

void LootingBackgroundManager::Initialize() {
    // Initialize may run again for the same component; without this, each stage message would
    // start one load per earlier call.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<FinishedPrepareStageMessage>(GameplayScope{},
                                                                             [this] { engine::run(LoadBackground()); });
    engine::run(LoadBackground());
}

engine::Task<> LootingBackgroundManager::LoadBackground() {
    // Cleared before the wait, so onUpdate does not scroll the old backdrop while the next one
    // loads.
    _lootingBackground = nullptr;
    const int worldId = Get<SaveLoadManager>().PlayerWorldOperation->VisualWorldId();
    const engine::Ref<engine::Object> backdrop =
        co_await _backgroundContainer->Show(PrefabKeys::GetLootingMap(worldId), destroyToken());
    if (!backdrop) co_return;
    _lootingBackground = backdrop->get<LootingBackground>();
    _lootingBackground->SetUp();
}

void LootingBackgroundManager::SetScrollingSpeed(float scrollingSpeed) {
    _scrollingSpeed = scrollingSpeed;
    ContinueScrolling();
}

void LootingBackgroundManager::onUpdate() {
    if (_stopScrolling) return;
    const float distance = _scrollingSpeed * engine::frameTime().delta;
    const auto carry = [distance](engine::Object& thing) {
        thing.setPosition(thing.position() - engine::vec3(distance, 0, 0));
    };
    LootingPVPArenaEntitiesManager& scene = Get<LootingPVPArenaEntitiesManager>();
    if (scene.CurrentLootCrate) {
        engine::Object& crate = scene.CurrentLootCrate->object();
        // Tested before anything moves, so the crate is not carried onto or past its stop. At
        // speed 2 and a delta of 0.05 the step is 0.1: a crate 0.08 away sets the flag, and stones
        // and backdrop stand still in that frame too.
        if (crate.position().x - scene.CrateStopPosition().x <= distance) {
            scene.CrateIsReachedMeetingPosition = true;
            return;
        }
        carry(crate);
    }
    for (const auto& stone : scene.TombStones) carry(stone->object());
    if (_lootingBackground && _lootingBackground->isRunning())
        _lootingBackground->Scroll(distance, _lootingCamera->SeenWidth());
}

}  // namespace Runtime
