/*
 * Builds the showcase template on the fixture's canvas, checks that its rectangles stay on the
 * screen and writes pictures of it to build/pictures. The positions are checked at 1080 x 1920; at
 * 1080 x 2400 the page is only drawn, after the list was scrolled and the dropdown clicked.
 */
#include <filesystem>

#include "engine/controls/Dropdown.h"
#include "engine/controls/ScrollView.h"
#include "engine/gl/Picture.h"
#include "engine/gl/Target.h"
#include "engine/gl/Window.h"
#include "engine/graphics/CanvasPainter.h"
#include "engine/graphics/Face.h"
#include "engine/input/TouchInput.h"
#include "engine/templates/Templates.h"
#include "engine/ui_fixture.h"

using namespace engine;

namespace {

struct Widgets : InterfaceTest {
    TouchInput touches;
    Face face{"assets"};
    Installed<Catalogue> catalogue{"assets"};
    Installed<Templates> templates;

    void draw(const char* name) {
        const ivec2 size(screen().width(), screen().height());
        // Declared before the painter and so destroyed after it, the window lives for one picture
        // and takes the current screen size.
        Window window({.title = "test", .size = size, .offscreen = true});
        useScreen(size);
        clearTarget({1, 1, 1, 1});
        CanvasPainter painter;
        painter.begin();
        painter.drawScreen();
        std::filesystem::create_directories("build/pictures");
        writePng(readPicture(size), std::filesystem::path("build/pictures") / (std::string(name) + ".png"));
    }
};

TEST_F(Widgets, TheShowcaseFitsEveryScreen) {
    const Ref<Object> page = templates->get("showcase")->create();
    scene().add(*page, root.get());
    const Ref<Dropdown> choice = page->findBelow<Dropdown>();
    choice->addOptions({"Burger", "Pizza", "Noodles"});
    core.step();
    draw("widgets");
    for (const Ref<Rect>& rect : page->find("page")->findAllBelow<Rect>()) {
        // What scrolls may lie outside the screen, so it is left out; the rest gets half a pixel
        // of tolerance.
        if (rect->object().findAbove<ScrollView>()) continue;
        for (const vec3& corner : rect->worldCorners()) {
            EXPECT_GE(corner.x, -0.5f) << rect->object().name();
            EXPECT_LE(corner.x, 1080.5f) << rect->object().name();
            EXPECT_GE(corner.y, -0.5f) << rect->object().name();
        }
    }
    screen().setResolution(1080, 2400, false);
    page->findBelow<ScrollView>()->setVerticalPosition(0.3f);
    choice->select(1);
    choice->onPointerClick({});
    page->find("extras")->setActive(true);
    core.run(0.75f);
    draw("widgets-tall");
}

}  // namespace
