/*
 * Gives tests the stage logic on tables they write themselves. The constructor puts the tables
 * into a temporary folder, installs a catalogue over it and adds the managers for orders and
 * gameplay to the scene. A test then picks a stage with goTo() and prepares it with start().
 */
#pragma once
#include <fstream>

#include "data/PlayerTest.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

/// A player on a stage whose tables the test writes. There is no map: only the numbers live.
class StageNumbersTest : public PlayerTest {
protected:
    using Tables = std::map<std::string, std::string>;
    static constexpr const char* HELPERS =
        R"({"items": [{"helperDuration": 60, "helperAskExtendDuration": 30, "helperWaitingInterval": 90}]})";
    static constexpr const char* PEOPLE = R"({"items": [{"tierId": 1, "items": [{"id": 5}]}]})";

    // The tables must contain "DefaultConfig", which the base class needs too; at() throws without
    // it.
    explicit StageNumbersTest(const Tables& tables)
        : PlayerTest({{"DefaultConfig", tables.at("DefaultConfig")},
                      {"HelperConfig", HELPERS},
                      {"DummyHelperConfig", PEOPLE},
                      {"LootingTacticalChestAdsConfig", R"({"items": [{"intervalWatchAds": 86400}]})"}}) {
        // The files are written before the catalogue is installed over their folder, so it never
        // sees the folder half filled.
        for (const auto& [name, text] : tables)
            std::ofstream(folder_ / ("Runtime.DataConfig." + name + ".json").c_str()) << text;
        catalogue_ = std::make_unique<engine::Installed<engine::Catalogue>>(folder_.path());
        engine::Ref<engine::Object> object = engine::scene().create("stage");
        object->add<OrderProcessManager>();
        object->add<GameplayManager>();
        engine::scene().add(*object);
    }

    static GameplayManager& game() { return Get<GameplayManager>(); }
    /// Prepares the stage that the player is on.
    bool start() { return phone.finish(game().Initialize()); }
    void goTo(int worldId, int stageId) { player().PlayerWorldOperation->SetStageId(worldId, stageId, false); }

private:
    TempFolder folder_;
    // Declared after the folder, so the catalogue is gone before the folder it was given.
    std::unique_ptr<engine::Installed<engine::Catalogue>> catalogue_;
};

}  // namespace Runtime
