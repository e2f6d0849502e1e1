/*
 * Renders pages of objects off screen, saves each as a PNG and checks that enough triangles and
 * colours came out. A Showcase brings up a window, a core and the renderers, then adds the
 * template named after its page. A test may add more objects before draw lets the core run,
 * renders and reads the pixels back. No reference picture is compared, so the two counts catch an
 * empty or flat image and the rest is left to the eye.
 */
#include <gtest/gtest.h>

#include "engine/frame/Core.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/motion/Motion.h"
#include "engine/render/Billboard.h"
#include "engine/render/ModelPicture.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Interface.h"

using namespace engine;

namespace {

/// A page that shows how people and things look together, drawn to build/pictures.
struct Showcase {
    Showcase(const std::string& page, ivec2 size)
        : window({.title = page, .size = size, .offscreen = true, .smooth = true}), page(page) {
        screen().setResolution(size.x, size.y, false);
        face.sprites->photographer = takePicture;
        core.frames->add(Phase::Draw, [] { Renderer::advanceAll(frameTime().delta); });
        add(page + "-showcase");
    }

    Object& add(const std::string& address) {
        const Ref<Object> subject = templates->get(address)->create();
        scene().add(*subject);
        return *subject;
    }

    void draw() {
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
        // Four bytes make a pixel. The first three are packed into one number and the fourth is
        // left out, so pixels that differ in it alone count as one colour.
        for (size_t i = 0; i < picture.pixels.size(); i += 4)
            colours.insert(picture.pixels[i] << 16 | picture.pixels[i + 1] << 8 | picture.pixels[i + 2]);
        EXPECT_GT(colours.size(), 1000u);
    }

    // Members are built in this order and destroyed in reverse. The renderer takes the painter of
    // canvases, so canvases must stay above it.
    Window window;
    const std::string page;
    Core core;
    Installed<Catalogue> files{"assets"};
    Motion motion;
    Interface interface;
    Face face{"assets"};
    Installed<Templates> templates;
    CanvasPainter canvases;
    WorldRenderer renderer{&canvases.painter()};
};

}  // namespace

TEST(WorldShowcase, DrawsTheCastThePetsAndAStreet) {
    // Each Showcase is a temporary that is gone before the next page builds its own core and
    // catalogue.
    for (const std::string page : {"cast", "pets", "street"}) Showcase(page, {1080, 1920}).draw();
}

TEST(WorldShowcase, DrawsEveryFoodWithItsMachineAndPicture) {
    Showcase showcase("machines", {2300, 2100});
    std::map<std::string, std::string> foods;  // by file, so that those of a folder stand together
    for (const std::string& address : showcase.files->addresses(".xml"))
        if (address.starts_with("f_")) foods[showcase.files->file(address, ".xml")] = address.substr(2);
    int count = 0;
    for (const auto& [file, food] : foods) {
        // Rows hold twelve foods, from x = -10.5 to 10.4. The thirteenth has count 12, so it
        // starts the next row at x = -10.5 and z = 12.5 - 3.2 = 9.3.
        const vec3 place(float(count % 12) * 1.9f - 10.5f, 0, 12.5f - float(count / 12) * 3.2f);
        ++count;
        // A food without a machine file keeps its cell, with just the food and its picture in it.
        if (showcase.files->has("mk_" + food, ".xml")) showcase.add("mk_" + food).setLocalPosition(place);
        showcase.add("f_" + food).setLocalPosition(place + vec3(-0.35f, 0, -1.2f));
        const Ref<Object> picture = scene().create(food);
        const Ref<Billboard> billboard = picture->add<Billboard>();
        billboard->setSprite(the<Sprites>().find("FoodSpriteAtlas[sprite-ui-" + food + "]"));
        picture->setLocalPosition(place + vec3(0.4f, 0.2f, -1.2f));
        scene().add(*picture);
    }
    showcase.draw();
}
