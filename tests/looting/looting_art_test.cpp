/*
 * Checks that the looting tables and the art agree: each zombie, pet, flag and piece of tactical
 * gear has an icon made from a model, and so do the arenas. Each model is drawn very small, and
 * its pixels go into one set for the whole test, so two things that look alike are reported even
 * if they come from different tables.
 */
#include <set>

#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/tables/looting/LootingFlagConfig.h"
#include "core/tables/looting/LootingPetConfig.h"
#include "core/tables/looting/LootingTacticalEquipmentConfig.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "data/operations/pvp/PVPArenaConstant.h"
#include "engine/render/ModelPicture.h"
#include "engine/sprites/Sprites.h"
#include "support/FeatureTest.h"

namespace Runtime {
namespace {

struct LootingArt : FeatureTest {
    // The loops below run from 1 up to and including these numbers, so a world or arena beyond
    // them goes unchecked.
    static constexpr int WORLDS = 9, ARENAS = 6;

    template <class Table>
    static const auto& rows() {
        return Get<DataConfigManager>().GetData<Table>()->_items;
    }
    /// The model exists, and no other looks the same.
    void expectOwnLook(engine::ModelView view) {
        // Small pictures keep the comparison quick and also make it stricter, since differences
        // too fine for 24 pixels don't count.
        view.pixels = 24;
        EXPECT_TRUE(looks.insert(engine::takePicture(view).pixels).second) << view.address << " looks like another";
    }
    /// The template that a sprite shows.
    std::string pictured(const std::string& sprite) {
        // The last layer is the one that has to hold the model.
        const engine::SpriteLayer& layer = engine::the<engine::Sprites>().find(sprite)->layers.back();
        EXPECT_EQ(layer.kind, engine::SpriteLayer::Model) << sprite;
        // EXPECT lets the test go on, so this keeps the model of a layer of another kind from
        // being used.
        if (layer.kind == engine::SpriteLayer::Model) expectOwnLook(layer.model);
        return layer.model.address;
    }

    std::set<std::vector<uint8_t>> looks;
};

TEST_F(LootingArt, AllThatTheTablesNameHasALookOfItsOwn) {
    for (const auto& row : rows<LootingZombieConfig>())
        EXPECT_EQ(pictured(UISpriteKeys::GetLootingZombiePetIcon(row.id)),
                  PrefabKeys::GetBattleZombiePetVisual(row.id));
    for (const auto& row : rows<LootingPetConfig>())
        EXPECT_EQ(pictured(UISpriteKeys::GetLootingPetIcon(row.id)), PrefabKeys::GetBattlePetVisual(row.id));
    for (const auto& row : rows<LootingFlagConfig>())
        EXPECT_EQ(pictured(UISpriteKeys::GetLootingFlagIcon(row.id)), PrefabKeys::GetFlag(row.id));
    // The address that is returned is not compared here; the call is made for its checks of layer
    // and look.
    for (const auto& row : rows<LootingTacticalEquipmentConfig>())
        pictured(UISpriteKeys::GetLootingTacticalEquipmentIcon(row.id));

    for (int world = 1; world <= WORLDS; ++world) expectOwnLook({.address = PrefabKeys::GetLootingMap(world)});
    for (int rank = 1; rank <= ARENAS; ++rank) {
        expectOwnLook({.address = PVPArenaConstant::GetPVPArenaScenaryPrefabKey(rank)});
        expectOwnLook({.address = "arena_environment_" + std::to_string(rank)});
        pictured("arena-" + std::to_string(rank));
    }
}

}  // namespace
}  // namespace Runtime
