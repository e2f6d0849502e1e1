/*
 * Leads the arena's windows by taps on element paths and waits until each step has loaded, on top
 * of ArenaTest. A test first makes the player a fighter, then enters the lobby from the home
 * screen. Once a fight is started, watchFight must come before takeChest, which needs the result
 * window and ends in the reloaded lobby.
 */
#pragma once
#include "ArenaTest.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "data/documents/PlayerAuthData.h"
#include "looting/combat/CharacterBattleFightingManager.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"
#include "support/SeenOffers.h"

namespace Runtime {

/// The ways through the arena's windows, by taps.
struct ArenaWindows : ArenaTest {
    // The closing slash lets a child's name be appended, and keeps the battle's path from being a
    // prefix of its result's.
    const std::string lobby = "ui-modal-pvp-arena-game/", profile = "ui-modal-pvp-arena-fight-player-info/",
                      result = "ui-modal-pvp-arena-battle-result/", battle = "ui-modal-pvp-arena-battle/";

    void becomeFighter(const std::string& name, float health, float attack) {
        unlock(UnlockFeatureType::Arena);
        player().PlayerData->Auth()->PlayerName = name;
        // Four pieces share the totals evenly: 400 health and 40 attack give each piece 100 and
        // 10.
        for (const int id : {1001, 2008, 3011, 4001}) wear(id, health / 4, attack / 4);
        setOwned(MoneyType::PVPTicker, 3);
        for (int i = 0; i < 3; ++i) arena().IncreaseCurrentFight(false);  // past the bots of the first fights
    }

    void waitForLobby(Place place = Place::current()) {
        waitUntil([&] { return find(lobby + "_rankText") && !find(lobby + "_loadingPanel"); }, 60, place);
        settle();
    }
    void tapArena() {
        markOffersAsSeen();
        closeWindows();
        press("ui-screen-home/modes/arena/_entryBtn");
    }
    void enterLobby(Place place = Place::current()) {
        tapArena();
        waitForLobby(place);
    }

    /// The other player of this machine takes over: another device's folder, the same hosted one.
    void changePlayers() {
        end();
        const auto resting = dataFolder().string() + "-resting", between = dataFolder().string() + "-between";
        // Swapping two folders takes a third name, since neither is free while both exist. At the
        // first change nothing rests yet, so the game restarts without a data folder.
        std::filesystem::rename(dataFolder(), between);
        if (std::filesystem::exists(resting)) std::filesystem::rename(resting, dataFolder());
        std::filesystem::rename(between, resting);
        restart();
    }

    void watchFight() {
        waitFor(battle + "_localSide");
        Get<LootingPVPArenaEntitiesManager>().PVPFightManager().SpeedUp = 8;
        waitUntil([&] { return bool(find(result + "_nextButton")); }, 120);
        settle();
    }
    void takeChest() {
        press(result + "_nextButton");
        press("ui-modal-fight-select-reward/_claimButton");
        waitFor("ui-modal-gacha-presenting");
        BaseModal<>::Close();
        waitForLobby();
    }
    void look(const std::string& button, const std::string& picture) {
        press(button);
        // The window gets time to open before its picture is taken.
        run(1.3f);
        savePicture("arena-" + picture);
    }
    void closeTop() { press(Get<UIManager>().CurrentModal()->path() + "/_closeButton"); }
};

}  // namespace Runtime
