/*
 * Feeds mouse wheel, keyboard and working folder to the engine as a desktop computer does, and
 * checks what the controls make of them. Small pages are built from markup by put(), while the
 * gift code window is opened as in the game.
 */
#include "core/ids/WindowIds.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Wheel.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

struct Desktop : WindowTest {
    engine::Ref<engine::Object> put(const std::string& markup) {
        engine.define("page",
                      "<template><Rect/><Canvas sortingLayer='Overlay'/><RayReceiver/>" + markup + "</template>");
        const engine::Ref<engine::Object> page = engine.load("page");
        run(0.05f);
        return page;
    }
};

TEST_F(Desktop, TheWheelMovesTheListUnderTheMouseWithinItsEnds) {
    const auto page =
        put("<scroll width='600' height='400'><rect height='2000'/></scroll>"
            "<image name='cover' sprite='plain' hit='true' stretch='all' active='false'/>");
    // The position runs from 1 down to 0. The list has 2000 - 400 = 1600 pixels to scroll, and a
    // notch takes a tenth of that. At x = 100 the mouse is beside the list, so the second turn
    // changes nothing, and fifty notches stop at 0. Once the cover is active it takes the wheel
    // from the list.
    const auto positionAfter = [&](engine::vec2 mouse, float notches) {
        engine::turnWheel(mouse, notches);
        return page->findBelow<engine::ScrollView>()->verticalPosition();
    };
    EXPECT_NEAR(positionAfter({540, 960}, -1), 0.9, 0.01);
    EXPECT_NEAR(positionAfter({100, 960}, -1), 0.9, 0.01);
    EXPECT_NEAR(positionAfter({540, 960}, -50), 0, 0.001);
    page->find("cover")->setActive(true);
    EXPECT_NEAR(positionAfter({540, 960}, 1), 0, 0.001);
}

TEST_F(Desktop, AGiftCodeIsTypedAtOnceAndSentByEnter) {
    int complaints = 0;
    engine::Subscriptions heard;
    heard += WorldMessenger::Subscribe<ShowToastMessage>(UIScope{}, [&] { ++complaints; });
    open(ModalIds::GIFT_CODE);
    // No field is tapped first: Enter reaches the window directly, and the empty code brings
    // exactly one toast.
    engine::input().keyDown(engine::Key::Enter);
    step();
    EXPECT_EQ(complaints, 1) << "it is empty";

    // A line break inside typed text is dropped and does not end the input. The label keeps the
    // end of the long text and the caret in view instead of shrinking.
    engine::input().type(std::string(80, 'W') + "\nend");
    step();
    const auto field = find("_codeInputField")->get<engine::InputField>();
    EXPECT_EQ(field->text(), std::string(80, 'W') + "end");
    EXPECT_TRUE(field->label->text().ends_with("Wend|"));
    EXPECT_FALSE(field->label->fit().shrunk || field->label->fit().overflows);
}

TEST_F(Desktop, OneHandPointsAtATime) {
    const auto page = put("<pointer name='urgent' priority='4'/><pointer name='later' priority='1'/>");
    const auto isSeen = [&](const char* name) { return !engine::Rect::of(*page->find(name))->hidden(); };
    EXPECT_TRUE(isSeen("urgent") && !isSeen("later"));
    page->find("urgent")->setActive(false);
    EXPECT_TRUE(isSeen("later"));
}

TEST_F(Desktop, StrangeAssetsInTheCurrentFolderAreNotTaken) {
    const TempFolder elsewhere;
    std::filesystem::create_directories(elsewhere / "assets");
    // The current folder belongs to the whole process, so it has to be put back for the tests that
    // follow.
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::current_path(elsewhere / ".");
    EXPECT_EQ(engine::Catalogue::findFolder(), engine.assets());
    std::filesystem::current_path(before);
}

}  // namespace
}  // namespace Runtime
