#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/motion/Motion.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"

using namespace engine;

// Draws the pages that show how people and things look together, to build/pictures.
TEST(WorldShowcase, DrawsTheCastThePetsAndAStreet) {
    for (const std::string page : {"cast", "pets", "street", "machines"}) {
        Window window({.title = page, .size = {1080, 1920}, .offscreen = true, .smooth = true});
        Core core;
        Installed<Catalogue> files("assets");
        Motion motion;
        Interface interface;
        Face face("assets");
        Installed<Templates> templates;
        CanvasPainter canvases;
        WorldRenderer renderer(&canvases.painter());
        core.frames->add(Phase::Draw, [] { Renderer::advanceAll(frameTime().delta); });
        scene().add(*templates->get(page + "-showcase")->create());
        core.run(0.8f);
        for (int i = 0; i < 2; ++i) {  // letters and sprites met in the first picture are there for the second
            canvases.begin();
            renderer.draw(window.size());
        }
        const Picture picture = readPicture(window.size());
        std::filesystem::create_directories("build/pictures");
        writePng(picture, "build/pictures/" + page + ".png");
        EXPECT_GT(renderer.triangles(), 10000u);
        std::set<uint32_t> colours;
        for (size_t i = 0; i < picture.pixels.size(); i += 4)
            colours.insert(picture.pixels[i] << 16 | picture.pixels[i + 1] << 8 | picture.pixels[i + 2]);
        EXPECT_GT(colours.size(), 1000u);
    }
}
