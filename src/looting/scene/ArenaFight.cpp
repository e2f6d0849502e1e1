/*
 * Runs an arena fight from its start to its result window, both real fights against another
 * player's profile and simulated ones. Starting clears what the last fight left, puts up the
 * scenery, spawns both fighters from records and hands them over to the walk-in and the blows.
 * When the fight is decided, a real one is booked and saved on the device first and sent to the
 * server second; a simulated one skips both. A cancellation source, renewed at each start, stops
 * the waiting steps of a fight once it is ended, so the sending of ratings takes the manager's
 * longer-lived token instead.
 */
#include "app/ui/BlockScreen.h"
#include "app/ui/Window.h"
#include "core/assets/PoolManager.h"
#include "core/audio/AudioManager.h"
#include "core/ids/SoundIds.h"
#include "core/messages/ArenaMessages.h"
#include "core/messages/SceneMessages.h"
#include "data/operations/QuestManager.h"
#include "data/operations/looting/FightPrize.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "engine/base/Log.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/fighters/ModelHolder.h"
#include "looting/fighters/PVPArenaHeroBridge.h"
#include "looting/fighters/RoadThings.h"
#include "looting/scene/BattlePoints.h"
#include "looting/scene/FighterRecords.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "pvp/service/PVPPlayerEloCalculator.h"
#include "pvp/service/PVPService.h"
#include "pvp/ui/ArenaWindowData.h"
#include "ui/common/ConfirmActionModal.h"

namespace Runtime {

using Looting::CharacterStateType;

namespace {

PlayerPVPArenaOperation& ArenaRules() { return *Get<SaveLoadManager>().PlayerPVPArenaOperation; }

void LeaveArenaFightFor(GameSceneType scene) {
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{scene, true});
}

// Picks where a side's record comes from. A simulated opponent is the second prepared record, and
// the player's side is the first one unless the simulation uses the local player; then, as in a
// real fight, the record is built from a profile. In a real fight both records get the same pair
// of rating changes, reckoned from the player's rating against the opponent's, whichever side is
// asked for.
Ref<Looting::PVPArenaHeroData> ArenaRecordOf(const Looting::CharacterBattleFightingManager& fight, bool isOpponent) {
    if (fight.IsSimulate && isOpponent) return fight.SecondSimulateCharacterData;
    if (fight.IsSimulate && !fight.IsSimulateUsingLocal) return fight.FirstSimulateCharacterData;
    const Ref<PVPPlayer> opponent = ArenaRules().CurrentOpponentPlayer();
    const Ref<PVPPlayer> profile = isOpponent ? opponent : ArenaRules().GetMyCurrentPlayer();
    const Ref<Looting::PVPArenaHeroData> record = FighterRecords::OfProfile(*profile, isOpponent);
    if (fight.IsSimulate) return record;
    record->deltaEloPointWin = PVPPlayerEloCalculator::GetElo(true, ArenaRules().Elo(), opponent->Elo);
    record->deltaEloPointLose = PVPPlayerEloCalculator::GetElo(false, ArenaRules().Elo(), opponent->Elo);
    return record;
}

/// All that this device keeps of a fight, in one go with its ticket: whatever happens to the hosted calls afterwards,
/// no rating rises unpaid and no ticket is paid for nothing.
void BookArenaFight(const PVPBattleFightCompletedMessage& result) {
    SaveLoadManager& player = Get<SaveLoadManager>();
    QuestManager& quests = Get<QuestManager>();
    // The ticket goes on a win and on a loss alike; simulated fights don't come here.
    player.PlayerResourceOperation->RemoveResource(MoneyType::PVPTicker, 1, ResourceSpendSourceType::FightArena);
    ArenaRules().IncreaseCurrentFight(result.IsPlayerWin);
    quests.UpdateQuests(QuestType::FightArena, 0, 1);
    if (result.IsPlayerWin) {
        // A beaten opponent leaves the list of those to choose from, but a win in revenge leaves
        // that list alone and counts for its own quest instead.
        if (result.IsRevenge)
            quests.UpdateQuests(QuestType::WinRevenge, 0, 1);
        else
            ArenaRules().RemoveCurrentOpponentsCanSelectPVPPlayerIds({result.FightPVPPlayer->PlayerId});
        player.PlayerResourceOperation->AddResource(MoneyType::MasterPoint, result.DeltaMasterPoint,
                                                    ResourceEarnSourceType::ArenaWin);
        FightPrize::Keep(true);
        quests.UpdateQuests(QuestType::WinArena, 0, 1, {.force = true});
        quests.UpdateQuests(QuestType::WinArenaStreak, 0, 1);
        player.PlayerShopOperation->IncreaseHiddenStashKill();
    } else {
        // A loss sets the streak to 0 by overriding its value, where a win passes 1 without
        // overriding.
        quests.UpdateQuests(QuestType::WinArenaStreak, 0, 0, {.overrideValue = true});
    }
    player.Save(true);
}

/// False when the player's own rating couldn't be changed; then nobody's is. It goes on when the player leaves the
/// fight.
Task<bool> SendArenaRatings(PVPBattleFightCompletedMessage result, engine::Token fight, engine::Token token) {
    // The screen is blocked under the fight's token while the calls heed the other one, so ending
    // the fight doesn't come between the two rating changes.
    const BlockScreen::Blocked blocked(fight);
    const int delta = result.IsPlayerWin ? result.DeltaEloWin : result.DeltaEloLose;
    const std::string opponentId = result.FightPVPPlayer->PlayerId;
    PVPService& service = Get<PVPService>();
    // The player's own change goes first, and the opponent's follows with the opposite sign and
    // outcome if that succeeded: a change of 12 for the player sends -12 for the opponent.
    const bool isRated = co_await service.UpdateLocalPlayerEloOnServer(delta, result.IsRevenge, opponentId);
    token.throwIfCancelled();
    if (isRated) co_await service.UpdateFightPlayerEloAndRecordLogOnServer(!result.IsPlayerWin, opponentId, -delta);
    co_return isRated;
}

void ShowArenaResult(const PVPBattleFightCompletedMessage& result) {
    PlaySfx(result.IsPlayerWin ? SoundIds::ARENA_WIN : SoundIds::ARENA_LOSE);
    if (!result.IsSimulate)
        return OpenModal(
            ModalIds::PVP_ARENA_BATTLE_RESULT,
            make<PVPArenaBattleResultModalData>(result.DeltaEloWin, result.DeltaEloLose, result.DeltaMasterPoint,
                                                result.FightPVPPlayer, result.IsPlayerWin));
    // The back key also closes the question, and while that moves the fight's window would stay.
    const auto leave = []() -> Task<> {
        co_await UIManager::Idle();
        LeaveArenaFightFor(GameSceneType::DefaultGame);
    };
    // The same action is handed over twice below, so either answer leaves the fight. The inner
    // lambda captures nothing, so its coroutine doesn't depend on a closure that may be gone when
    // it resumes.
    const auto onConfirm = [leave] { engine::run(leave()); };
    ConfirmActionModal::Ask(
        make<ConfirmActionData>("CONFIRM", "Exit", onConfirm, onConfirm, Words("confirm"), Words("confirm")),
        ModalIds::CONFIRM_ACTION_CUSTOM);
}

}  // namespace

Looting::CharacterBattleFightingManager& LootingPVPArenaEntitiesManager::PVPFightManager() const {
    return *_pvpFightManager;
}

Looting::ModelHolder& LootingPVPArenaEntitiesManager::ArenaFlagContainer(bool isOpponent) const {
    return isOpponent ? *_pvpArenaRightFlagContainer : *_pvpArenaLeftFlagContainer;
}

// Returns normally also when the fight broke off: the error is logged, the player is told and
// brought back to the arena. A cancelled fight throws on instead, without a toast or a change of
// scene.
Task<> LootingPVPArenaEntitiesManager::StartFightOpponent() {
    // Must come before the new source is set: it cancels the one held at that moment, so in the
    // reverse order this fight would begin already cancelled.
    HandlePVPArenaBattleEnded();
    _arenaCts = {};
    const engine::Token token = _arenaCts.token();
    engine::run(Get<AudioManager>().PlaySfx(SoundIds::BATTLE_START, AudioEnvironmentType::None, 0.8f));
    try {
        co_await SetUpArena(token);
        co_await WalkInAndFight(*_pvpFightManager, LocalPVPArenaHeroBridge, FightPVPArenaHeroBridge, token);
        co_return;
    } catch (...) {
        token.throwIfCancelled();
        engine::log::exception("an arena fight broke off");
    }
    // Stands after the handler because C++ allows no co_await inside one. The clearing up cancels
    // the token, so it has to follow the wait that uses it.
    ShowToast(Words("have_err_occured"));
    co_await engine::waitUntil([] { return !Get<UIManager>().IsTransitioning(); }, token);
    HandlePVPArenaBattleEnded();
    LeaveArenaFightFor(GameSceneType::PVPArenaGame);
}

Task<> LootingPVPArenaEntitiesManager::SetUpArena(engine::Token token) {
    const BlockScreen::Blocked blocked(token);
    co_await _pvpArenaScenaryHolder->Show(PVPArenaConstant::GetPVPArenaScenaryPrefabKey(ArenaRules().Rank()), token);
    // The player's side comes first, then the opponent's. A bridge field is set once its fighter
    // has spawned, so both are filled when WalkInAndFight gets them.
    for (const bool isOpponent : {false, true}) {
        const char* address = isOpponent ? PVPArenaConstant::GetPVPArenaFightHeroPrefabKey()
                                         : PVPArenaConstant::GetPVPArenaHeroPrefabKey();
        const Ref<Looting::CharacterData> record = ArenaRecordOf(*_pvpFightManager, isOpponent);
        const Fighter fighter = co_await SpawnFighter(address, record, GetBattleSide(true, isOpponent).spawn, token);
        (isOpponent ? FightPVPArenaHeroBridge : LocalPVPArenaHeroBridge) = fighter->get<Looting::PVPArenaHeroBridge>();
    }
}

Task<> LootingPVPArenaEntitiesManager::PresentPVPFightCompleteAsync(PVPBattleFightCompletedMessage message) {
    // Copied before the first wait: a later fight replaces the source, and this presentation must
    // stay tied to its own fight.
    const engine::Token token = _arenaCts.token();
    _pvpFightManager->FinishedPrepared = false;
    const Fighter winner = message.IsPlayerWin ? LocalPVPArenaHeroBridge : FightPVPArenaHeroBridge;
    const Fighter loser = message.IsPlayerWin ? FightPVPArenaHeroBridge : LocalPVPArenaHeroBridge;
    // Neither pose is awaited, so the booking below isn't held up by the animations.
    engine::run(loser->TransitionToState(CharacterStateType::Lose, token));
    engine::run(winner->TransitionToState(CharacterStateType::Win, token));
    if (!message.IsSimulate) {
        // Runs before this method's first co_await, so leaving the fight can't come between the
        // result and its saving.
        BookArenaFight(message);
        const bool isRated = co_await SendArenaRatings(message, token, LifeTime());
        if (!isRated) {
            // The window then shows no change of rating for either outcome, while the points
            // booked on the device stay as they are.
            message.DeltaEloWin = message.DeltaEloLose = 0;
            ShowToast(Words("pvp_fight_not_rated"));
        }
    }
    co_await engine::delay(PVPArenaConstant::WAIT_TO_SHOW_FIGHT_RESULT_DURATION, token);
    co_await engine::waitUntil([] { return !Get<UIManager>().IsTransitioning(); }, token);
    ShowArenaResult(message);
}

Task<> LootingPVPArenaEntitiesManager::RemoveCurrentPVPHeroAndSpawnTombStone(Ref<Looting::PVPArenaHeroBridge> pvpHero,
                                                                             engine::vec3 spawnPosition,
                                                                             engine::Token token) {
    // The hero stays until the stone is placed, so the spot isn't empty while the stone loads.
    const Ref<Object> stone = co_await PlaceTombStone(PVPArenaConstant::GetTombStonePrefabKey(), spawnPosition, token);
    // Kept so that HandlePVPArenaBattleEnded can give the stone back to the pool.
    _arenaTombStone = stone->get<Looting::PVPTombStone>();
    (pvpHero->IsEnemy() ? FightPVPArenaHeroBridge : LocalPVPArenaHeroBridge) = nullptr;
    pvpHero->Destroy();
}

// Serves before a fight as well as after one that broke off, so it copes with missing fighters and
// a missing stone. Cancelling comes first, so that the old fight's steps are told to stop before
// its objects go.
void LootingPVPArenaEntitiesManager::HandlePVPArenaBattleEnded() {
    _arenaCts.cancel();
    _pvpFightManager->FinishedPrepared = false;
    // A field is emptied before its object is destroyed, so a second call finds nothing to destroy
    // twice.
    for (Ref<Looting::PVPArenaHeroBridge>* held : {&LocalPVPArenaHeroBridge, &FightPVPArenaHeroBridge})
        if (const auto fighter = std::exchange(*held, nullptr)) fighter->Destroy();
    if (const auto stone = std::exchange(_arenaTombStone, nullptr)) Get<PoolManager>().Return(&stone->object());
    for (const auto& holder : {_pvpArenaScenaryHolder, _pvpArenaLeftFlagContainer, _pvpArenaRightFlagContainer})
        holder->Clear();
}

}  // namespace Runtime
