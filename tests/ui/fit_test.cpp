/*
 * Tests the check that finds texts and buttons which do not fit on the screen. The first test
 * hands pages to the check directly and compares its words; the second shows that it also runs
 * unasked while a test lets time pass.
 */
#include <gtest/gtest-spi.h>

#include "support/WindowTest.h"

namespace Runtime {
namespace {

using FitTest = WindowTest;

TEST_F(FitTest, NamesWhatDoesNotFit) {
    // The second string is a part of the expected complaint, and an empty one means that nothing
    // may be reported. The quiet cases are near relatives of the faulty ones: a button that covers
    // a text wholly instead of partly, or one off the screen but inactive.
    const std::pair<std::string, std::string> cases[] = {
        {"<button anchor='top' y='40'/>", "40 pixels beyond the upper edge of the screen"},
        {"<text text='Hello' anchor='right' x='90' width='200'/>", "beyond the right edge"},
        {"<rect width='100' height='100'><ClipRect/><text text='Hello there' width='400'/></rect>", "what clips it"},
        {"<text text='Far too many words' wrap='false' width='60'/>", "has no room"},
        {"<text text='Small' height='13'/>", "shrinks to size"},
        {"<text key='nobody_wrote_this' width='600'/>", "shows a key"},
        {"<text text='Level {0}' width='600'/>", "shows a key"},
        {"<text text='Hello there' width='600'/><button x='130' width='160'/>", "lies below the button"},
        {"<text text='Hello' width='600'/><button width='700'/>", ""},
        {"<text text='Hello there' width='600'/><image stretch='all' hit='true'/><button x='130' width='160'/>", ""},
        {"<text text='Player_12' width='2000'/>", ""},
        {"<button anchor='top' y='40' active='false'/>", ""},
        {"<scroll width='600' height='200'><rect height='3000'/><button/></scroll>", ""},
    };
    int number = 0;
    for (const auto& [markup, trouble] : cases) {
        const std::string name = "case-" + std::to_string(++number);
        engine.define(name, "<template><Rect/><Canvas/>" + markup + "</template>");
        const engine::Ref<engine::Object> canvas = engine.load(name);
        step();
        // Earlier pages are not unloaded, so the check is given only the canvas of this case. Just
        // the first misfit is compared.
        const std::vector<FitCheck::Misfit> misfits = FitCheck::misfitsOn(*canvas);
        ASSERT_EQ(misfits.empty(), trouble.empty()) << markup;
        if (!misfits.empty()) EXPECT_NE(misfits[0].trouble.find(trouble), std::string::npos) << misfits[0].trouble;
    }
}

TEST_F(FitTest, FailsATestByItself) {
    engine.define("stray", "<template><Rect stretch='all'/><button name='lost' anchor='left' x='-60'/></template>");
    engine.load("stray")->setParent(&windows().object());
    // The macro demands exactly one failure that contains this text, and keeps it from failing
    // this test.
    EXPECT_NONFATAL_FAILURE(run(2.5f), "stray/lost");
}

}  // namespace
}  // namespace Runtime
