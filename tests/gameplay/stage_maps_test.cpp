/*
 * Walks through the stage prefabs of all worlds, seven to a world, checks that each one found has
 * stalls, and saves a picture of it with the stalls' panels hidden.
 */
#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "engine/camera/Camera.h"
#include "engine/templates/Templates.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/EngineTest.h"

namespace Runtime {

struct StageMaps : engine::EngineTest {};

// Draws every map, as the camera shows it, to build/pictures.
TEST_F(StageMaps, ShowTheirStalls) {
    for (int number = 0; number < Constants::MAX_WORLD * 7; ++number) {
        // Number 9, for example, gives world 9 / 7 + 1 = 2 and stage 9 % 7 + 1 = 3.
        const int world = number / 7 + 1, stage = number % 7 + 1;
        const std::string map = PrefabKeys::GetStage(world, stage);
        if (!engine::the<engine::Templates>().markup(map)) continue;
        engine.load("map-camera");
        engine.load(map);
        const engine::Ref<StageContainer> container = find(map)->get<StageContainer>();
        EXPECT_FALSE(container->Stalls().empty());
        for (const engine::Ref<Stall>& stall : container->Stalls()) stall->UI()->object().setActive(false);
        // Half the height of a 1080 by 1920 portrait view that is exactly as wide as the map:
        // width 9 gives 8.
        engine::mainCamera()->orthographicSize = container->UnitWidth() * 1920 / 1080 / 2;
        run(0.8f);
        savePicture("stage-" + std::to_string(world) + "-" + std::to_string(stage));
        engine.unload();
    }
}

}  // namespace Runtime
