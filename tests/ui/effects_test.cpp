/*
 * Loads small pages of markup, each with one or two behaviours, and compares them with positions
 * and times that can be worked out by hand. show() replaces the page and keeps its root; the tests
 * then let time pass or drag, and look objects up by name. The numbers in the markup and in the
 * expectations belong together, so a change to one needs the other.
 */
#include "app/world/InputManager.h"
#include "engine/render/Model.h"
#include "support/WindowTest.h"
#include "ui/effects/RotateObjectUIPanel.h"
#include "ui/layout/CSSGridContainer.h"

using namespace Runtime;
using engine::Object;
using engine::Rect;
using engine::Ref;
using engine::vec2;

namespace {

struct SmallBehaviours : WindowTest {
    Ref<Object> root;

    void show(const std::string& content) {
        engine.define("page", "<template><Rect/><Canvas/><RayReceiver/>" + content + "</template>");
        root = engine.load("page");
        step();
    }
    static Rect& rect(const char* name) { return *Rect::of(*find(name)); }
};

TEST_F(SmallBehaviours, DisplaysComeAndGoAtTheirIntervals) {
    show(R"(<IntervalDisplay _displayObject="@one"/><rect name="one"/>
            <IntervalRandomDisplay><_displayObjects rate="0" go="@never"/><_displayObjects rate="2" go="@chosen"/>
            </IntervalRandomDisplay><rect name="never"/><rect name="chosen"/>)");
    // The seconds add up to 4.9, 5.1, 10.2, 10.6, 14.9 and 15.2. Both displays thus appear at
    // about 5 seconds, go after 10.2 and are back by 15.2. An entry with rate 0 is not drawn.
    for (const auto& [seconds, isShown] :
         {std::pair(4.9f, false), {0.2f, true}, {5.1f, true}, {0.4f, false}, {4.3f, false}, {0.3f, true}}) {
        run(seconds);
        EXPECT_EQ(bool(find("one")), isShown) << engine::frameTime().time;
        EXPECT_EQ(bool(find("chosen")), isShown);
        EXPECT_FALSE(find("never"));
    }
    EXPECT_EQ(find("one")->localScale().x, 1);
}

TEST_F(SmallBehaviours, BackgroundsMoveWithoutEndOrGap) {
    show(R"(<UISpriteScroller backgrounds="@a, @b" scrollSpeed="170"/>
            <rect name="a" width="200"/><rect name="b" width="200" x="200"/>
            <object name="water"><Model/><UVscroll materialId="1" scrollSpeedY="0"/></object>)");
    // Each round scrolls 170 * 0.7 = 119 pixels, 1190 in all, so the two tiles of 200 swap places
    // several times. The left one must stay within one width of the edge, and the other exactly
    // one width behind it.
    for (int i = 0; i < 10; ++i) {
        run(0.7f);
        const auto [left, right] = std::minmax(rect("a").anchoredPos.x, rect("b").anchoredPos.x);
        EXPECT_TRUE(left > -200 && left <= 0) << left;
        EXPECT_NEAR(right - left, 200, 0.05);
    }
    const vec2 offset = find("water")->get<engine::Model>()->materials().at(1)->textureOffset();
    // The markup sets only the vertical speed to 0, so the horizontal default of a half per second
    // remains. The offset follows the engine's time, not the age of the page.
    EXPECT_EQ(offset, vec2(float(engine::frameTime().time) / 2, 0));
}

TEST_F(SmallBehaviours, OnlyADragThatBeginsOnThePreviewTurnsItsFigure) {
    show(R"(<InputManager _cameraTarget="@figure" _virtualCamera="@view" _touchInputController="@" enabled="false"/>
            <Gestures/><object name="view"><VirtualCamera/></object><object name="figure" rotation="0 30 0"/>
            <image name="preview" width="400" height="400" hit="true"><RotateObjectUIPanel rotateTransform="@figure"/></image>)");
    const Ref<RotateObjectUIPanel> panel = root->findBelow<RotateObjectUIPanel>();
    const auto facing = [&] { return find("figure")->forward().x; };
    // A second Initialize must not turn the figure twice. The drag of 90 pixels is a quarter turn
    // and gives -1; doubled, it would be a half turn and give 0 again. One Deinitialize is enough
    // to stop it.
    panel->Initialize();
    panel->Initialize();
    drag("100 960", "600 960");
    EXPECT_NEAR(facing(), 0, 1e-4);
    drag("540 960", "630 960");
    EXPECT_NEAR(facing(), -1, 1e-4);
    panel->Deinitialize();
    drag("540 960", "630 960");
    EXPECT_NEAR(facing(), -1, 1e-4);
}

TEST_F(SmallBehaviours, AGridOfTracksPlacesItsItems) {
    // Between tracks lies a gap of 10. The shares divide 1000 - 200 - 20 = 780 into 195 and 585,
    // and each row is (210 - 10) / 2 = 100 high. So "wide" is 195 + 10 + 585 = 790. Column -1 is
    // taken as the first and column 7 as the last, at 200 + 10 + 195 + 10 = 415.
    show(R"(<rect name="grid" width="1000" height="210">
              <CSSGridContainer><columns mode="Pixel" value="200"/><columns value="1"/><columns value="3"/>
                                <rows value="1"/><rows value="1"/></CSSGridContainer>
              <rect name="before"><CSSGridItem column="-1" rowSpan="2"/></rect>
              <rect name="wide"><CSSGridItem column="1" row="1" columnSpan="2"/></rect>
              <rect name="beyond"><CSSGridItem column="7" columnSpan="2"/></rect>
            </rect>)");
    const auto box = [](const char* name) { return engine::vec4(rect(name).anchoredPos, rect(name).size()); };
    EXPECT_EQ(box("before"), engine::vec4(0, 0, 200, 210));
    EXPECT_EQ(box("wide"), engine::vec4(210, -110, 790, 100));
    EXPECT_EQ(box("beyond"), engine::vec4(415, 0, 595, 100));
    // The fixed column and the gaps already need 220, so both shares become 0 and "wide" keeps
    // only the gap of 10 between them.
    rect("grid").setSize(engine::Axis::Horizontal, 100);
    EXPECT_EQ(box("wide"), engine::vec4(210, -110, 10, 100)) << "no room for shares";
}

}  // namespace
