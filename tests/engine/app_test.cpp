/*
 * Covers the shell around the engine: touching controls by name, scripts of timed touches,
 * pictures of the screen, window shapes, the keyboard, switches and a short run of Program. The
 * AppTest cases share one page made from a template and reach its controls by path, then step or
 * run the engine to see the effect. The last two tests stand alone without that page.
 */
#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include <fstream>

#include "engine/app/DesktopEvents.h"
#include "engine/app/Program.h"
#include "engine/app/Switches.h"
#include "engine/app/TouchScript.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"
#include "support/TempFolder.h"

using namespace engine;

namespace {

struct AppTest : EngineTest {
    Ref<Object> page;

    AppTest() {
        // Both buttons are called "_btn", so a path or a number has to tell them apart. The cover
        // takes hits over the whole page but starts inactive.
        engine.define("test-page", R"(
            <template>
                <Rect/><Canvas/><RayReceiver/>
                <rect name="first" x="-200" width="200" height="200"><button name="_btn" label="one"/></rect>
                <rect name="second" x="200" width="200" height="200"><button name="_btn" label="two"/></rect>
                <rect name="cover" active="false" stretch="all"><Image plain="true" hit="true"/></rect>
            </template>)");
        page = engine.load("test-page");
    }
    int countClicks(const char* control) {
        int clicks = 0;
        const int id = find(control)->get<Button>()->onClick.add([&] { ++clicks; });
        tap(control);
        // The handler refers to the local counter, so it must be gone before the method returns.
        find(control)->get<Button>()->onClick.remove(id);
        return clicks;
    }
};

TEST_F(AppTest, ControlsAreTouchedByName) {
    EXPECT_EQ(countClicks("test-page/first/_btn"), 1);
    EXPECT_EQ(countClicks("second/_btn"), 1);
    // The number counts from one among controls of the same name.
    EXPECT_EQ(find("_btn#2"), find("second/_btn"));
    page->find("cover")->setActive(true);
    EXPECT_THROW(tap("first/_btn"), InputError) << "something covers it";
    EXPECT_THROW(tap("third"), InputError);
}

TEST_F(AppTest, ScriptsPlayTheGameAndNameTheirMistakes) {
    // The process id keeps test runs at the same time from writing to one another's script.
    const auto file = std::filesystem::temp_directory_path() / ("gravelot-touches-" + std::to_string(::getpid()));
    const auto write = [&](const char* text) { std::ofstream(file) << text; };
    // A plain number is a time from the start, while "+0.5" counts from the step before, here 1.5
    // seconds. A name may contain spaces, and what follows "#" is left out.
    write("# two steps\n1 tap second/_btn\n+0.5 picture a b.png  # later\n");
    std::string picture;
    int clicks = 0;
    find("second/_btn")->get<Button>()->onClick.add([&] { ++clicks; });
    const TouchScript script(file);
    const Task<> playing = script.play([&](const std::string& name) { picture = name; });
    // 0.9 lies before the tap at 1, so nothing may have been clicked yet.
    run(0.9f);
    EXPECT_EQ(clicks, 0);
    finish(playing);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(picture, "a b.png");
    EXPECT_NEAR(frameTime().time, 1.55, 0.1);

    // The script must be refused when it is read, before anything is played. Among the mistakes
    // are a missing time, an unknown action and a tap without a control.
    for (const char* wrong : {"tap x", "1 jump x", "1 drag a", "1 key left", "1 tap"}) {
        write(wrong);
        EXPECT_THROW(TouchScript{file}, InputError) << wrong;
    }
    std::filesystem::remove(file);
}

TEST_F(AppTest, PicturesShowTheScreen) {
    page->find("cover")->setActive(true);
    step();
    const Picture picture = engine.picture();
    EXPECT_EQ(picture.size, ivec2(540, 960));
    EXPECT_GT(picture.at(270, 480)[0], 250) << "the white cover";
}

TEST_F(AppTest, AWindowOfAnotherShapeShowsMoreAndAtLastDarkBars) {
    engine.define("camera", "<template><Camera isMain='true'/></template>");
    engine.load("camera");
    engine.openWindow({.title = "test", .size = {600, 480}, .offscreen = true});
    // The 600 by 480 window is wider than the widest shape shown, 3:4. The picture is therefore
    // 360 by 480 pixels with a bar of 120 on either side, at 4 screen units to the pixel. Window x
    // 300 becomes (300 - 120) * 4 = 720, and the top row becomes 1920 because screen y runs
    // upwards.
    EXPECT_EQ(ivec2(screen().width(), screen().height()), ivec2(1440, 1920));
    EXPECT_EQ(engine.screenPoint({300, 0}), vec2(720, 1920));
    step();
    const Picture picture = engine.picture();
    // 119 and 480 are the innermost columns of the bars; 120 and 479 are the outermost ones of the
    // picture.
    for (const int x : {119, 480}) EXPECT_LT(picture.at(x, 5)[2], 40) << x;
    for (const int x : {120, 479}) EXPECT_GT(picture.at(x, 5)[2], 200) << x;
}

TEST_F(AppTest, AFieldAsksForTheKeyboard) {
    engine.openWindow({.title = "test", .offscreen = true});
    DesktopEvents events(engine);
    const Ref<InputField> field = page->find("first")->add<InputField>();
    // The second round shows that a field which lost the keyboard can ask for it again.
    for (int i = 0; i < 2; ++i) {
        SDL_StopTextInput();  // as on a phone, also when the player puts the keyboard away
        events.take();
        EXPECT_FALSE(field->isTypedInto());
        field->focus();
        events.take();
        EXPECT_TRUE(SDL_IsTextInputActive());
    }
    field->object().setActive(false);  // its window is closed
    events.take();
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST(Switches, AreReadOrRefused) {
    // The count given to read() includes the program's name and must match this list.
    const char* good[] = {"game", "--offscreen", "--for", "2.5", "--data", "here", "--size", "100x200"};
    const Switches read = Switches::read(8, good);
    EXPECT_TRUE(read.offscreen && read.seconds == 2.5f && read.data == "here" && read.size == ivec2(100, 200));
    for (std::vector<const char*> wrong : {std::vector{"game", "--fro"},
                                           {"game", "--for"},
                                           {"game", "--for", "-1"},
                                           {"game", "--for", "soon"},
                                           {"game", "--size", "10x"},
                                           {"game", "x"}})
        EXPECT_THROW(Switches::read(int(wrong.size()), wrong.data()), InputError) << wrong.back();
}

TEST(Program, SharesWhatIsHostedAsItsSettingsSay) {
    const TempFolder folder;
    std::filesystem::create_directories(folder / "player");
    // The unnamed stream is closed at the end of the statement, so the settings are complete on
    // disk before Program reads them.
    std::ofstream(folder / "player/settings.json") << R"({"folder.hosted": ")" + (folder / "shared").string() + R"("})";
    Switches switches;
    switches.offscreen = true;
    // Limits the run, so that run() comes back by itself.
    switches.seconds = 0.1f;
    switches.data = folder / "player";
    switches.scene = "interface";
    Program(switches, [] { return std::shared_ptr<void>(); }).run();
    EXPECT_TRUE(std::filesystem::exists(folder / "shared/documents.db"));
}

}  // namespace
