#include <gtest/gtest.h>

#include <filesystem>

#include "core/ids/AssetKeys.h"
#include "engine/camera/Camera.h"
#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/motion/Motion.h"
#include "engine/render/WorldRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"
#include "gameplay/stage/StageContainer.h"

using namespace engine;
using namespace Runtime;

// Draws the maps of world 1, as the camera shows them, to build/pictures.
TEST(StageMaps, ShowTheirStalls) {
    for (int stage = 1; stage <= 7; ++stage) {
        Window window({.title = "map", .size = {1080, 1920}, .offscreen = true, .smooth = true});
        Core core;
        Installed<Catalogue> files("assets");
        Motion motion;
        Interface interface;
        Face face("assets");
        Installed<Templates> templates;
        CanvasPainter canvases;
        WorldRenderer renderer(&canvases.painter());
        core.frames->add(Phase::Draw, [] { advanceRenderers(frameTime().delta); });
        const Ref<Object> map = templates->get(PrefabKeys::GetStage(1, stage))->create();
        scene().add(*map);
        const Ref<StageContainer> container = map->get<StageContainer>();
        const Ref<Object> camera = templates->get("map-camera")->create();
        scene().add(*camera);
        camera->findBelow<Camera>()->orthographicSize = container->UnitWidth() * 1920 / 1080 / 2;
        core.run(0.8f);
        for (int i = 0; i < 2; ++i) {  // letters and sprites met in the first picture are there for the second
            canvases.begin();
            renderer.draw(window.size());
        }
        std::filesystem::create_directories("build/pictures");
        writePng(readPicture(window.size()), "build/pictures/stage-" + std::to_string(stage) + ".png");
        EXPECT_GT(renderer.triangles(), 10000u);
        EXPECT_FALSE(container->Stalls().empty());
    }
}
