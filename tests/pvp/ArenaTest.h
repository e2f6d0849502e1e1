/*
 * Gives arena tests short ways to the player's data and to the season's documents in the database.
 * Tests can place rivals beside the player, dress the hero, and wait for what the database
 * answers. Frames run much faster than real time, so each wait sleeps a little per check; without
 * that the limit could pass before an answer comes.
 */
#pragma once
#include <unistd.h>

#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "data/cloud/FirestoreSaveLoadService.h"
#include "data/documents/PlayerData.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "data/operations/pvp/PVPUtil.h"
#include "data/operations/pvp/PlayerPVPArenaOperation.h"
#include "events/RankTest.h"
#include "pvp/service/PVPService.h"
#include "support/FailingCloud.h"

namespace Runtime {

/// The whole game, with a look into the season's documents.
class ArenaTest : public RankTest {
protected:
    using Request = FailingCloud::Request;
    using RankTest::hosted;

    static PlayerPVPArenaOperation& arena() { return *player().PlayerPVPArenaOperation; }
    static PlayerLootingOperation& looting() { return *player().PlayerLootingOperation; }
    static std::string ownId() { return player().PlayerSettingsOperation->PlayerId(); }

    static engine::cloud::Document documentOf(const std::string& id) {
        const std::string season = "pvp_season_" + std::to_string(Get<PVPUtil>().CurrentSeason());
        return Get<FirestoreSaveLoadService>().PVPCollection(season).document(id);
    }

    /// The database works beside the frames, and takes real time.
    void waitUntil(const std::function<bool()>& isDone, float limit = 60, Place place = Place::current()) {
        // Sleeps before asking, and at each check, by microsecondsPerFrame.
        runUntil([&] { return usleep(microsecondsPerFrame), isDone(); }, limit, place);
    }
    int microsecondsPerFrame = 300;
    template <class T>
    T hosted(engine::Task<T> task, Place place = Place::current()) {
        // Ten times the usual limit, after which result() is taken.
        waitUntil([&] { return task.isDone(); }, 600, place);
        return task.result();
    }

    /// Somebody like the player, in the same table; `changes` is JSON.
    void addRival(const std::string& id, int elo, const std::string& changes = "{}") {
        // Copied from the player, so the rival has every field that a real entry has.
        engine::json::Value fields = engine::cloud::toFields(*arena().GetMyCurrentPlayer());
        fields.set("name", id);
        fields.set("elo", elo);
        fields.set("mms", arena().GetMMS(elo, looting().GetCombatPower()));
        const engine::json::Value changed = engine::json::Value::parse(changes);
        // Applied last, so they win over name, elo and mms. An elo changed here leaves mms as it
        // was computed from the argument.
        for (const auto& [name, value] : *changed.as<engine::json::Value::Object>()) fields.set(name, value);
        hosted(documentOf(id).set(fields));
    }

    // Health and attack replace what the new gear came with, so that the hero's strength is known
    // to the test.
    static void wear(int gearId, float health, float attack) {
        const auto gear = looting().CreateNewLootingEquipmentData(gearId, 1, RarityType::Common, 1);
        gear->Hp = health;
        gear->Atk = attack;
        looting().AddLootingEquipment(gear);
    }
};

}  // namespace Runtime
