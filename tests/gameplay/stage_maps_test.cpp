#include "core/ids/AssetKeys.h"
#include "engine/camera/Camera.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/EngineTest.h"

namespace Runtime {

struct StageMaps : engine::EngineTest {};

// Draws the maps of world 1, as the camera shows them, to build/pictures.
TEST_F(StageMaps, ShowTheirStalls) {
    for (int stage = 1; stage <= 7; ++stage) {
        const std::string map = PrefabKeys::GetStage(1, stage);
        engine.load("map-camera");
        engine.load(map);
        const engine::Ref<StageContainer> container = find(map)->get<StageContainer>();
        EXPECT_FALSE(container->Stalls().empty());
        for (const engine::Ref<Stall>& stall : container->Stalls()) stall->UI()->object().setActive(false);
        engine::mainCamera()->orthographicSize = container->UnitWidth() * 1920 / 1080 / 2;
        run(0.8f);
        savePicture("stage-" + std::to_string(stage));
        engine.unload();
    }
}

}  // namespace Runtime
