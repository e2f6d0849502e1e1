/*
 * Uploads made-up players to an arena season, starts simulated arena fights, and writes Elo
 * results and remote settings to the log. Creating bots is a loop of waits: choose a table, build
 * the player, store it. A fight is prepared by filling the arena's fight manager and then
 * announcing the change of scene, in that order, so that the data is in place for whoever receives
 * the message. A refused input or a failed step shows a toast and ends the command.
 */
#include "core/config/RemoteConfigManager.h"
#include "core/messages/SceneMessages.h"
#include "core/tables/pvp/SimulateBattleConfig.h"
#include "core/types/FighterData.h"
#include "data/documents/PVPPlayer.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "data/operations/pvp/PVPBots.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "devtools/cheats/DebugGroups.h"
#include "engine/services/Device.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "pvp/service/PVPPlayerEloCalculator.h"
#include "pvp/service/PVPSeasonStore.h"

namespace Runtime {

void DebugCheatArena::describePage(DebugPage& page) {
    page.title = "Cheat Arena";
    page.input("Number Of Bots", _numberOfCheat, DebugPage::EveryFrame);
    page.input("Min Elo", _minElo, DebugPage::EveryFrame);
    page.input("Max Elo", _maxElo, DebugPage::EveryFrame);
    page.input("Season Id", _seasonId, DebugPage::EveryFrame);
    page.input("Rank Id", _rankId, DebugPage::EveryFrame);
    page.command("CreateBotsForArena", [this] { return CreateBotsForArena(); });
}

Task<> DebugCheatArena::CreateBotsForArena() {
    // How much of the device id goes into a bot's id; a shorter one is used whole. A bot numbered
    // 3 and made at second 1000 gets "bot", up to 20 characters of the device id, and then
    // "_1000_3".
    constexpr int ID_LENGTH = 20;
    if (_numberOfCheat < 1) co_return ShowToast("Number invalid");
    if (_rankId < 1 || _rankId > PVPArenaConstant::MAX_RANK) co_return ShowToast("Rank Id invalid");
    if (_seasonId < 1) co_return ShowToast("Season Id invalid");
    // The range must span at least two values: 1000 to 1000 is refused, 1000 to 1001 passes. As
    // the minimum is 1 or more, a maximum left at 0 is refused as well.
    if (_minElo < 1 || _minElo >= _maxElo) co_return ShowToast("Elo invalid");

    // The player's own record supplies the platform for the table query and the bots, and is also
    // passed on to PVPBots.
    const Ref<PVPPlayer> own = Cheats::Player().PlayerPVPArenaOperation->GetMyCurrentPlayer();
    // From here on the run works with copies of the inputs, because it waits several times and the
    // fields can be edited meanwhile. All bots of a run thus share one season, rank and Elo range.
    const int seasonId = _seasonId;
    const PVPSeasonStore season(seasonId);
    const PVPTable kind{.startRank = _rankId, .platform = own->SeasonPlatform};
    PVPBotWishes wishes{{}, _minElo, _maxElo, true, kind.startRank, kind.platform};
    // Bots are stored one at a time and the first failure ends the run, leaving those already
    // uploaded in place. The table is chosen anew for each bot, so one run may spread over several
    // tables.
    for (int left = _numberOfCheat; left > 0; --left) {
        const std::optional<int> table = co_await season.ChooseTable(kind);
        if (!table) co_return ShowToast("The table query failed");
        engine::log::warning(formatText("Partition Data: Table Id ({0})", *table));
        ShowToast("Finished Load Query", ToastType::Success);

        const Ref<PVPPlayer> bot = co_await PVPBots::CreatePlayerWithFakeDataAsync(own, wishes, {});
        // Made-up players are numbered anew in every run, and would replace those of the last.
        bot->PlayerId = "bot" + engine::the<engine::Device>().uniqueId().substr(0, ID_LENGTH) + "_" +
                        std::to_string(engine::DateTime::utcNow().unixSeconds()) + "_" + bot->PlayerId;
        // Season and table have to be set before SaveOwn, which is handed the finished record.
        bot->SeasonId = seasonId;
        bot->SeasonTableId = *table;
        const bool isStored = co_await season.SaveOwn(*bot);
        if (!isStored) co_return ShowToast("The upload was refused");
        ShowToast("Finished Upload Player", ToastType::Success);
    }
}

void DebugGameManager::describePage(DebugPage& page) {
    page.title = "Game Manager";
    page.input("Is Won", _isWon, DebugPage::EveryFrame);
    page.input("My Elo", _myElo, DebugPage::EveryFrame);
    page.input("Opponent Elo", _opponentElo, DebugPage::EveryFrame);
    page.command("Calculate", [this] { Calculate(); });
    page.command("ShowRemoteConfig", [] { ShowRemoteConfig(); });
}

void DebugGameManager::Calculate() const {
    engine::log::error(std::to_string(PVPPlayerEloCalculator::GetElo(_isWon, _myElo, _opponentElo)));
}

void DebugGameManager::ShowRemoteConfig() {
    const RemoteConfigManager& remote = Get<RemoteConfigManager>();
    engine::log::warning(formatText("==== EventSegmentType: {0}", remote.GetEventSegmentType()));
    engine::log::warning(formatText("==== FlashSaleSkipAdsType: {0}", remote.GetFlashSaleSkipAdsType()));
}

void DebugSimulateBattle::describePage(DebugPage& page) {
    page.title = "SimulateBattle";
    page.input("First Player Id", _firstPlayerId, DebugPage::EveryFrame);
    page.input("Second Player Id", _secondPlayerId, DebugPage::EveryFrame);
    page.command("StartBattle", [this] { return StartBattle(false); });
    page.command("StartBattleWithLocalDataAsFirstPlayer", [this] { return StartBattle(true); });
}

// Loads its table itself, since Cheats::Table serves only those loaded at launch. The checks of
// the scene and stage stand after that wait, and nothing waits between them and the message, so
// what they found still holds when the fight is announced.
Task<> DebugSimulateBattle::StartBattle(bool usesLocalPlayer) {
    const auto table = co_await Get<DataConfigManager>().Load<SimulateBattleConfig>();
    // Null means that the local player fights first, and _firstPlayerId is then not read.
    // Otherwise it points into the table, which the local variable holds until the function ends.
    const SimulateBattleConfigItem* first = usesLocalPlayer ? nullptr : &table->GetItem(_firstPlayerId);
    // A row with characterId 0 counts as missing, for either side.
    if (first && first->characterId == 0) co_return ShowToast("First player data not found!");
    const SimulateBattleConfigItem& second = table->GetItem(_secondPlayerId);
    if (second.characterId == 0) co_return ShowToast("Second player data not found!");
    if (Get<UIManager>().CurrentGameSceneType == GameSceneType::PVPArenaBattle) co_return ShowToast("A fight is on");
    if (Get<GameplayManager>().IsInEventOffer()) co_return ShowToast("Leave the event's map first");
    if (!Cheats::CheckStageStands()) co_return;

    auto& fight = Get<LootingPVPArenaEntitiesManager>().PVPFightManager();
    // All three flags are written at every start, so that none keeps its value from an earlier
    // fight.
    fight.IsRevenge = false;
    fight.IsSimulate = true;
    fight.IsSimulateUsingLocal = usesLocalPlayer;
    // Left as it was when the local player fights first; IsSimulateUsingLocal tells the two cases
    // apart.
    if (first) fight.FirstSimulateCharacterData = first->GetCharacterData(false);
    fight.SecondSimulateCharacterData = second.GetCharacterData(true);
    Cheats::HidePanel();
    WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::PVPArenaBattle, true});
}

}  // namespace Runtime
