/*
 * Takes a game with a far advanced save to a known state and drives it by hand for the
 * measurements. The constructor starts the game twice on one folder: the first run prepares the
 * save and ends, the second is the one that stays. Waiting here goes through step, so pictures are
 * drawn along the way when framesPerPicture asks for them; stepTimed leaves them out and times the
 * engine alone. The event map and the arena fight return to the caller only once guests are there
 * or the fight is prepared.
 */
#include "LateGame.h"

#include "app/launch/GameManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/pvp/SimulateBattleConfig.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/event_offer/PlayerEventOfferOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "gameplay/event_offer/RunningEvent.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/EveryWindow.h"
#include "support/LatePlayer.h"
#include "support/Pupil.h"

using namespace Runtime;

// The game in here is unloaded before the folder is handed back. As this runs in an argument of
// the base constructor, two engines never stand side by side.
static const std::filesystem::path& Prepared(const std::filesystem::path& folder) {
    const RunningGame game(folder, false);
    LatePlayer::Make();
    return folder;
}

LateGame::LateGame(const std::filesystem::path& folder, bool isSeen)
    : RunningGame(Prepared(folder), isSeen, LatePlayer::Events()) {
    LatePlayer::FinishStage();
    play(5);
    closeWindows();
    for (int turn = 0; turn < 3; ++turn) openCrates();
}

void LateGame::step() {
    engine.step();
    // With 10, frames 10, 20 and 30 are drawn. The test for 0 must come first, as it keeps the
    // remainder from dividing by zero.
    if (framesPerPicture && engine::frameTime().number % framesPerPicture == 0) draw();
}

double LateGame::stepTimed() {
    const double before = engine::the<engine::FrameLoop>().realTime();
    engine.step();
    return engine::the<engine::FrameLoop>().realTime() - before;
}

// Counts frames and not clock time: 0.5 makes 30 steps, however long they really take.
void LateGame::play(float seconds) {
    for (float frame = 0; frame < seconds * 60; ++frame) step();
}

void LateGame::closeWindows() { finish(Visit({}, 0)); }

// Clicks what is there after half a second. A crate that comes later waits for the next call; the
// constructor makes three.
void LateGame::openCrates() {
    play(0.5f);
    for (const auto& crate : engine::scene().findAll<NewBox>()) crate->Click();
}

void LateGame::lootByItself() {
    SaveLoadManager& player = Get<SaveLoadManager>();
    player.PlayerResourceOperation->SetResource(MoneyType::LootingTicket, 1000000000, true);
    PlayerLootingAutoLootSettingsData settings;
    settings.crowbarNumber = 1;
    settings.rarityType = RarityType::Mythic;
    settings.matchAllSelectedSettings = true;
    player.PlayerLootingOperation->UpdateAutoLootSettings(settings);
    player.PlayerLootingOperation->IsInAutoLootMode = true;
    engine::run(Get<LootingPVPArenaEntitiesManager>().StartLooting(true, true));
}

void LateGame::enterEventMap() {
    RunningEvent().EnterEvent();
    WorldMessenger::Publish(GameplayScope{}, ChangeToEventOfferMessage{true});
    GameplayManager& stage = Get<GameplayManager>();
    while (!stage.EventOfferStageContainer() || stage.CurrentGuests().empty()) step();
    Pupil pupil;  // the map greets newcomers
    // 1200 frames are 20 seconds of play, in which the pupil acts 40 times.
    for (int frame = 0; frame < 1200; ++frame) {
        if (frame % 30 == 0) pupil.Follow();
        step();
    }
    closeWindows();
    // Ids are tried from 1 upwards and the first one without a stall ends the loop, so this relies
    // on ids without gaps.
    for (int stallId = 1; stage.TryGetEventOfferStall(stallId); ++stallId) {
        stage.AddLevelToStallEventOffer(stallId, 50);
        WorldMessenger::Publish(EventOfferScope{}, UpdatedStallLevelMessage{stallId, 50});
    }
    openCrates();
    play(20);
}

void LateGame::startArenaFight() {
    const auto table = finish(Get<DataConfigManager>().Load<SimulateBattleConfig>());
    Looting::CharacterBattleFightingManager& fight = Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
    // The flag and both fighters have to be in place before the scene is set up from them.
    fight.IsSimulate = true;
    fight.FirstSimulateCharacterData = table->GetItem(1).GetCharacterData(false);
    fight.SecondSimulateCharacterData = table->GetItem(2).GetCharacterData(true);
    Get<GameManager>().SetCurrentStateType(GameSceneType::PVPArenaBattle);
    Get<GameManager>().SetupArenaBattleScene();
    while (!fight.FinishedPrepared) step();
}
