/*
 * Checks layout, painting, touches and sorting of the interface on a canvas whose centre is (540,
 * 960). Ui and GridCells are two names for the same fixture, so the second only gives its test a
 * suite of its own. Anchored sizes answer at once, while layout groups settle in core.step() or
 * rebuildNow() and pictures are refreshed by inDrawingOrder(), so a test makes the matching call
 * before it reads a result.
 */
#include "engine/camera/Camera.h"
#include "engine/ui_fixture.h"

using namespace engine;

namespace {

using Ui = InterfaceTest;

TEST_F(Ui, RectanglesFollowTheirAnchorsAtOnce) {
    const auto panel = rect("panel", *root, {400, 300});
    const auto inner = rect("inner", panel->object());
    inner->setAnchors({0, 0}, {1, 1});
    inner->setLowerLeftOffset({10, 20});
    inner->setUpperRightOffset({-30, -40});
    // Anchored to both corners, the size follows the panel without a frame in between: 400 - 10 -
    // 30 = 360 and 300 - 20 - 40 = 240.
    EXPECT_EQ(inner->size(), vec2(360, 240));
    panel->setSize({500, 500});
    EXPECT_EQ(inner->size(), vec2(460, 440));
    EXPECT_EQ(inner->lowerLeftOffset(), vec2(10, 20));
    EXPECT_EQ(vec2(inner->worldCorners()[0]), vec2(540 - 250 + 10, 960 - 250 + 20));

    // Positions are another view of the same data.
    const auto corner = rect("corner", panel->object());
    corner->setAnchors({1, 1}, {1, 1});
    corner->object().setPosition({540, 960, 0});
    // The panel is 500 x 500 around (540, 960), so the corner this is anchored to is (790, 1210),
    // 250 further right and up.
    EXPECT_EQ(corner->anchoredPos, vec2(-250, -250));
    corner->setAnchoredPos(vec2(0, 0));
    EXPECT_EQ(vec2(corner->object().position()), vec2(790, 1210));
}

TEST_F(Ui, ShortWordsPlaceARectangle) {
    // Margins go left, top, right, bottom: 10 20 30 40 leaves x 10 to 970 and y 40 to 980. With
    // the anchor top right it is the upper right corner that x and y move, here to (980, 990). In
    // the third case the margin touches only the stretched axis; without an anchor the rectangle
    // is centred.
    const struct {
        std::vector<std::pair<const char*, const char*>> words;
        vec2 low, high;  // in the 1000 x 1000 parent
    } cases[] = {
        {{{"width", "200"}, {"height", "100"}, {"anchor", "top right"}, {"x", "-20"}, {"y", "-10"}},
         {780, 890},
         {980, 990}},
        {{{"stretch", "all"}, {"margin", "10 20 30 40"}}, {10, 40}, {970, 980}},
        {{{"stretch", "width"}, {"height", "80"}, {"anchor", "bottom"}, {"margin", "25"}}, {25, 0}, {975, 80}},
        {{{"width", "10"}, {"height", "10"}}, {495, 495}, {505, 505}},
    };
    const auto parent = rect("parent", *root, vec2(1000));
    for (const auto& one : cases) {
        const Ref<Object> object = scene().create("one");
        const Ref<Rect> rect = object->add<Rect>();
        for (const auto& [name, value] : one.words) {
            const FieldInfo* field = recordInfo<Rect>().find(name);
            ASSERT_TRUE(field) << name;
            void* address = field->in(rect.get());
            if (field->type->kind == Kind::Float)
                field->type->setNumber(address, std::stof(value));
            else if (field->type->kind == Kind::Enum)
                field->type->setInteger(address, *field->type->enumeration()->value(value));
            else
                ASSERT_TRUE(field->type->setText(address, value)) << value;
        }
        scene().add(*object, &parent->object());
        // The local position counts from the parent's centre; adding half of 1000 makes it count
        // from the lower left corner, as the cases do.
        const vec2 origin = vec2(object->localPosition()) + vec2(500);
        EXPECT_EQ(origin + rect->low(), one.low) << one.words[0].first;
        EXPECT_EQ(origin + rect->high(), one.high) << one.words[0].first;
    }
}

TEST_F(Ui, TabsShrinkAndGrowByTheirWishes) {
    const auto bar = rect("tabs", *root, {1080, 100});
    const auto row = bar->object().add<Row>();
    std::vector<Ref<LayoutElement>> tabs;
    for (float width : {140.f, 140.f, 140.f, 1500.f}) {
        tabs.push_back(rect("tab", bar->object())->object().add<LayoutElement>());
        tabs.back()->setPreferredWidth(width);
    }
    core.step();
    const auto width = [&](size_t i) { return tabs[i]->get<Rect>()->width(); };
    // The wishes add up to 3 * 140 + 1500 = 1920 in a bar of 1080, so all shrink by 0.5625, to
    // 78.75 and 843.75.
    EXPECT_NEAR(width(0), 140 * 1080 / 1920.f, 0.01f);
    EXPECT_NEAR(width(3), 1500 * 1080 / 1920.f, 0.01f);

    tabs[3]->setPreferredWidth(140);
    tabs[0]->setFlexibleWidth(1);
    EXPECT_NEAR(width(3), 1500 * 1080 / 1920.f, 0.01f) << "sizes hold until the layout settles";
    rebuildNow(*bar);
    // Now the wishes of 560 fit, and the flexible tab takes the rest: 1080 - 420 = 660. The last
    // tab ends at the right edge, 540 from the middle, so its centre is at 470.
    EXPECT_NEAR(width(0), 1080 - 3 * 140, 0.01f);
    EXPECT_NEAR(tabs[3]->get<Rect>()->object().localPosition().x, 540 - 70, 0.01f);
    tabs[1]->object().setActive(false);
    core.step();
    EXPECT_NEAR(width(0), 1080 - 2 * 140, 0.01f);
}

TEST_F(Ui, AGridHasAsManyColumnsAsFit) {
    const auto box = rect("grid", *root, {320, 500});
    const auto grid = box->object().add<Grid>();
    grid->gap = vec2(10);
    for (int i = 0; i < 5; ++i) rect("cell", box->object());
    // Three cells of 100 and two gaps of 10 need 320. Missing 0.0005 is tolerated, missing 1 is
    // not, and one column remains even where no cell fits.
    for (const auto& [width, columns] : {std::pair{320.f, 3}, {319.9995f, 3}, {319.f, 2}, {50.f, 1}}) {
        box->setSize(Axis::Horizontal, width);
        EXPECT_EQ(grid->columns(), columns) << width;
    }
    box->setSize(Axis::Horizontal, 320);
    core.step();
    // Child 4 is the middle one of the second row: 250 is the top, and its centre lies at y = 90.
    EXPECT_EQ(vec2(box->object().child(4).localPosition()), vec2(0, 250 - 100 - 10 - 50));
}

TEST_F(Ui, AFittedColumnGrowsWithItsText) {
    const auto card = rect("card", *root, {300, 50});
    card->object().add<Column>()->padding = {10, 10, 10, 10};
    card->object().add<Fitter>()->fitHeight = true;
    const auto text = box("text", card->object());
    const auto inner = rect("inner", card->object());
    inner->object().add<Row>();
    const auto deep = box("deep", inner->object());
    text->wishHeight = deep->wishHeight = 40;
    core.step();
    // Padding of 10 above and below and two children of 40 make 100. Later the 70 of deep must
    // reach the card through the inner row: 20 + 40 + 70 = 130.
    EXPECT_EQ(card->height(), 100);
    deep->rect().setSize(Axis::Vertical, 70);
    core.step();
    EXPECT_EQ(card->height(), 130);
    EXPECT_EQ(text->rect().width(), 280);

    // What stands in it on its own account is arranged all the same.
    inner->object().add<LayoutElement>()->ignoresLayout = true;
    inner->setSize(Axis::Horizontal, 200);
    deep->wishWidth = 60;
    deep->repaint(true);
    core.step();
    EXPECT_EQ(deep->rect().width(), 60);
}

TEST_F(Ui, OnlyChangedGraphicsArePaintedAgain) {
    const auto a = box("a", *root), b = box("b", *root);
    interface.canvases->inDrawingOrder();
    const uint32_t version = root->get<Canvas>()->pictureVersion();
    interface.canvases->inDrawingOrder();
    EXPECT_EQ(root->get<Canvas>()->pictureVersion(), version);
    a->setColour({1, 0, 0, 1});
    b->rect().setAnchoredPos(vec2(50, 0));
    interface.canvases->inDrawingOrder();
    EXPECT_EQ(a->paints, 2);
    EXPECT_EQ(b->paints, 1) << "moving needs no painting";
    // This reference is read again after later refreshes. Once a is hidden, slot 0 holds the quad
    // of b, so a new colour for a must not land there.
    const auto& quads = root->get<Canvas>()->picture().quads();
    ASSERT_EQ(quads.size(), 2u);
    EXPECT_EQ(quads[0].top, packColour({1, 0, 0, 1}));
    EXPECT_EQ(quads[1].place.origin, vec2(50, 0));

    a->object().setActive(false);
    interface.canvases->inDrawingOrder();
    a->setColour({0, 1, 0, 1});
    interface.canvases->inDrawingOrder();
    EXPECT_EQ(quads[0].top, packColour(b->colour())) << "not that of what is hidden";
}

TEST_F(Ui, SwitchedOffGraphicsAndDestroyedRectanglesDoNoHarm) {
    const auto a = box("a", *root);
    a->setEnabled(false);
    interface.canvases->inDrawingOrder();
    EXPECT_TRUE(root->get<Canvas>()->picture().quads().empty());
    EXPECT_EQ(hitAt({540, 960}), "");
    const Ref<Rect> late(&a->rect());
    scene().destroy(a->object());
    core.run(12);
    EXPECT_FALSE(late);
    late->setSize(vec2(50));  // a tween that nobody stopped
    late->setAnchoredPos(vec2(5));
    late->object().setLocalPosition(vec3(1));
    a->setAlpha(0.5f);
}

TEST_F(Ui, TouchesMeetWhatIsDrawnTopmostFirst) {
    const auto list = rect("list", *root, {200, 200});
    list->object().add<ClipRect>();
    box("low", *root);
    const auto row = box("row", list->object(), {100, 600});
    const auto high = box("high", *root);
    // The list has no graphic and so is not in the answer. low and high span y 910 to 1010; the
    // row is 600 high, but the list clips it to 860 to 1060.
    EXPECT_EQ(hitAt({540, 960}), "high low row");
    EXPECT_EQ(hitAt({540, 1050}), "row");
    EXPECT_EQ(hitAt({540, 1100}), "") << "clipped away";
    const auto group = high->object().add<CanvasGroup>();
    group->setAlpha(0);
    EXPECT_EQ(hitAt({540, 960}), "high low row") << "invisible things take touches";
    group->setBlocksRays(false);
    EXPECT_EQ(hitAt({540, 960}), "low row");
    row->rect().setHidden(true);
    EXPECT_EQ(hitAt({540, 960}), "low");
}

TEST_F(Ui, AControlIsLiftedAboveAnOverlayAndBack) {
    const auto list = rect("list", *root, {100, 100});
    list->object().add<ClipRect>();
    const auto button = box("button", list->object(), {100, 100}, {50, 0});
    const Ref<Object> overlay = canvas("overlay");
    overlay->get<Canvas>()->sortingLayer = "Tutorials";
    overlay->get<Canvas>()->sortingOrder = 5000;
    box("dark", *overlay, {1080, 1920});
    // The list shows x 490 to 590 and the button spans 540 to 640, so 580 lies in both and 620
    // only in the clipped part.
    EXPECT_EQ(hitAt({580, 960}), "dark button");

    // The second round would fail if removing the canvas and its receiver left something behind.
    for (int round = 0; round < 2; ++round) {
        const auto own = button->object().add<Canvas>();
        own->sortingOverride = true;
        EXPECT_TRUE(own->sortingOverride);
        own->sortingLayer = "Tutorials";
        own->sortingOrder = 20000;
        EXPECT_EQ(hitAt({580, 960}), "dark") << "no ray receiver yet";
        const auto receiver = button->object().add<RayReceiver>();
        EXPECT_EQ(hitAt({620, 960}), "button dark") << "the list's clip rectangle no longer holds";
        EXPECT_EQ(interface.canvases->inDrawingOrder().back(), own.get());
        button->object().remove(*receiver);
        button->object().remove(*own);
        EXPECT_EQ(hitAt({580, 960}), "dark button");
        EXPECT_EQ(hitAt({620, 960}), "dark");
    }
}

TEST_F(Ui, ScreenCanvasesLieInTheWorldOfTheCamera) {
    const Ref<Object> eye = scene().create("eye");
    const auto camera = eye->add<Camera>();
    camera->isMain = true;
    camera->orthographicSize = 9.6f;
    eye->setPosition({3, 20, -5});
    eye->setRotation(glm::angleAxis(glm::radians(45.f), vec3(1, 0, 0)));
    scene().add(*eye);
    const auto widget = box("widget", *root, vec2(100), {200, 300});
    core.step();
    // The canvas centre plus (200, 300) is pixel (740, 1260), and the moved and tilted camera must
    // see the widget there.
    const vec3 seen = camera->worldToScreen(widget->object().position());
    EXPECT_NEAR(seen.x, 740, 0.01f);
    EXPECT_NEAR(seen.y, 1260, 0.01f);

    // A label in the world is drawn below the screens and can be touched where the camera shows it.
    const Ref<Object> label = canvas("label");
    label->get<Canvas>()->mode = CanvasMode::World;
    label->setRotation(eye->rotation());
    label->setPosition(camera->screenToWorld({740, 1260, 30}));
    // Half the view is 9.6 units high, so 100 pixels make a unit and this scale shows the tag 100
    // pixels wide. Its edge is 50 from the centre: 49 hits, 51 misses.
    label->setLocalScale(0.01f);
    box("tag", *label);
    EXPECT_EQ(hitAt({740 + 49, 1260 - 49}), "widget tag");
    EXPECT_EQ(hitAt({740 + 51, 1260}), "");
}

using GridCells = InterfaceTest;

TEST_F(GridCells, AChangeInsideOneLeavesTheOthersAlone) {
    const Ref<Object> grid = &rect("grid", *root, vec2(500))->object();
    grid->add<Grid>();
    std::vector<Ref<Plain>> contents;
    for (int i = 0; i < 2; ++i) {
        Object& cell = rect("cell", *grid)->object();
        cell.add<Column>();
        cell.add<Fitter>()->fitHeight = true;
        cell.add<Plain>();
        contents.push_back(box("content", cell));
        contents.back()->wishHeight = 40;
    }
    // The graphic of the second cell itself, not of its content, so its count tells whether that
    // cell was painted again.
    const Ref<Plain> other = grid->child(1).get<Plain>();
    const auto paintsAfterAFrame = [&] {
        core.step();
        interface.canvases->inDrawingOrder();
        return other->paints;
    };
    const int paints = paintsAfterAFrame();
    contents[0]->wishHeight = 60;
    contents[0]->repaint(true);
    EXPECT_EQ(paintsAfterAFrame(), paints);
    EXPECT_EQ(Rect::of(grid->child(0))->height(), 60);
    grid->get<Grid>()->changed();
    // The grid lays out again here. Had it resized the cell and the fitter then put back the 40,
    // the cell would have been painted for nothing.
    EXPECT_EQ(paintsAfterAFrame(), paints) << "its fitter and the grid took turns";
    EXPECT_EQ(other->rect().height(), 40);
}

}  // namespace
