/*
 * Plays fingers on a simulated screen and checks what buttons, toggles, sliders, scrolling lists,
 * particles, masks and gestures make of them. Controls supplies the taps and drags, and its tests
 * mostly have listeners append words to the shared log, so one string shows both what happened and
 * in which order. Scrolling builds a list on top of that and counts how often its position is
 * told. Input is taken up when the core steps, so a test has to step or run the core before it
 * looks at the result.
 */
#include "engine/controls/Button.h"
#include "engine/controls/Emitter.h"
#include "engine/controls/HoleMask.h"
#include "engine/controls/ScrollSnap.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/input/Gestures.h"
#include "engine/input/TouchInput.h"
#include "engine/ui_fixture.h"

using namespace engine;

namespace {

// The middle of the root lies at (540, 960) and y grows upwards. A button at position (0, 0) is
// 100 wide and so reaches from 490 to 590, and one at (200, 0) is hit at 740.
struct Controls : InterfaceTest {
    TouchInput touches;
    std::string log;

    // Press and release get a step each, so the controls see them in different frames.
    void tap(vec2 point) {
        input().press(point);
        core.step();
        input().release(point);
        core.step();
    }
    // The finger stays down at the end, so that a test can look at the drag before it releases.
    // With 5 frames each step covers a fifth of the way, and the last lands exactly on the target.
    void drag(vec2 from, vec2 to, int frames = 5) {
        input().press(from);
        core.step();
        for (int i = 1; i <= frames; ++i) {
            input().move(glm::mix(from, to, float(i) / float(frames)));
            core.step();
        }
    }
    Ref<Button> button(const char* name, Object& parent, vec2 position = vec2(0)) {
        const auto button = box(name, parent, vec2(100), position)->object().add<Button>();
        // Only the pointer to the name is captured, so the text must outlive the button, as the
        // literals used here do.
        button->onClick.add([this, name] { log += name; });
        return button;
    }
};

struct Pressed : Component, PointerDownHandler, PointerUpHandler {
    std::string* log = nullptr;
    void onPointerDown(const PointerEvent&) override { *log += "down "; }
    void onPointerUp(const PointerEvent&) override { *log += "up "; }
    FIELDS(Pressed)
};

TEST_F(Controls, AClickNeedsPressAndReleaseOnTheSameButton) {
    const auto a = button("a", *root), b = button("b", *root, {200, 0});
    tap({540, 960});
    EXPECT_EQ(log, "a");
    // Pressed on a and released on b: neither may click.
    drag({540, 960}, {740, 960});
    input().release({740, 960});
    core.step();
    EXPECT_EQ(log, "a") << "released over another one";
    b->interactable = false;
    tap({740, 960});
    const auto group = root->add<CanvasGroup>();
    // Switching off the group on the root also switches off the button below it.
    group->interactable = false;
    tap({540, 960});
    EXPECT_EQ(log, "a");
    EXPECT_EQ(hitAt({540, 960}), "a") << "it still takes the touch";
}

TEST_F(Controls, ADoubleTapLeavesAloneWhatTookTheButtonsPlace) {
    const auto free = button("free ", *root), price = button("price ", *root);
    price->object().setActive(false);
    free->onClick.add([&] {
        free->object().setActive(false);
        price->object().setActive(true);
    });
    tap({540, 960});
    // 0.2 seconds after the first tap the second still counts as part of a double tap. The price
    // button that now lies under the finger is left unpressed, though it is active.
    core.run(0.2f);
    tap({540, 960});
    EXPECT_EQ(log, "free ");
    // By now half a second has passed, and the price button takes both quick taps, because it was
    // already there before the first of them.
    core.run(0.3f);
    tap({540, 960});
    tap({540, 960});
    EXPECT_EQ(log, "free price price ");
}

TEST_F(Controls, ADoubleTapLeavesAloneTheWindowThatItOpened) {
    const auto open = button("open ", *root);
    open->onClick.add([&] { button("buy ", rect("window", *root, vec2(500))->object()); });
    tap({540, 960});
    core.run(0.3f);
    // The second tap lands a few units off, as a finger does, and must still be taken for the same
    // double tap.
    tap({545, 950});
    EXPECT_EQ(log, "open ");
    core.run(0.2f);
    tap({540, 960});
    EXPECT_EQ(log, "open buy ");
}

TEST_F(Controls, ADoubleTapLeavesAloneWhatLayBehindAWindow) {
    button("behind ", *root);
    const auto window = rect("window", *root, vec2(500));
    const auto close = button("close ", window->object());
    // Destroying the window uncovers the button behind it, right under the finger of a second tap.
    close->onClick.add([&] { scene().destroy(window->object()); });
    tap({540, 960});
    core.run(0.2f);
    tap({550, 950});
    EXPECT_EQ(log, "close ");
    core.run(0.3f);
    tap({540, 960});
    EXPECT_EQ(log, "close behind ");
}

TEST_F(Controls, QuickTapsReachWhatWasThereBefore) {
    const auto a = button("a", *root);
    button("b", *root, {110, 0});
    // Button a covers 490 to 590 and b covers 600 to 700. So 480 is a miss, 500 and 585 hit a, and
    // 605 hits b. Nothing new has appeared, so being quick must cost no tap.
    for (const vec2 point : {vec2(480, 960), vec2(500, 960), vec2(585, 960), vec2(605, 960)}) tap(point);
    EXPECT_EQ(log, "aab") << "also right beside another one, or after a miss";
}

TEST_F(Controls, AButtonThatSellsTheNextThingWaitsOutADoubleTapButNotAFastHand) {
    const auto sale = button("a", *root);
    // After renew() the button counts as one that has just appeared, though it is the same object.
    sale->onClick.add([&] { the<EventSystem>().renew(sale->object()); });
    const auto tapTimes = [&](int count) {
        // The comma keeps the pause inside the loop: taps follow each other by 0.2 seconds, and
        // half a second after the last one ends the series.
        for (int taps = 0; taps < count; ++taps) tap({540, 960}), core.run(0.2f);
        core.run(0.5f);
        return std::exchange(log, "");
    };
    EXPECT_EQ(tapTimes(2), "a");
    // Of ten taps only one is lost. Were each click to start a new wait, a fast hand would lose
    // many more.
    EXPECT_EQ(tapTimes(10), "aaaaaaaaa");
    EXPECT_EQ(tapTimes(2), "a");
}

TEST_F(Controls, AButtonGivesWayOnlyInItsPicture) {
    const auto pressed = button("a", *root);
    input().press({540, 960});
    core.run(0.2f);
    // Only the drawn scale shrinks. The scale of the object itself stays at 1, so code that reads
    // it notices no press.
    EXPECT_LT(pressed->get<Rect>()->drawnScale(), 0.97f);
    EXPECT_EQ(pressed->object().localScale(), vec3(1));
    input().release({540, 960});
    core.run(1);
    EXPECT_EQ(pressed->get<Rect>()->drawnScale(), 1);
}

TEST_F(Controls, AWindowMayGoInsideTheClickOfItsButton) {
    const auto window = rect("window", *root, vec2(500));
    const auto close = button("close ", window->object());
    close->onClick.add([&] { scene().destroy(window->object()); });
    // The list of listeners is emptied while it is being told, after the window is already
    // destroyed. The third listener must be heard all the same.
    close->onClick.add([&] { close->onClick.removeAll(); });
    close->onClick.add([&] { log += "sound"; });
    tap({540, 960});
    EXPECT_EQ(log, "close sound");
    EXPECT_FALSE(window);
}

TEST_F(Controls, UpReachesTheObjectThatGotDown) {
    const auto pressed = button("click", *root)->object().add<Pressed>();
    pressed->log = &log;
    input().press({540, 960});
    core.step();
    // The object is switched off and the finger leaves it, yet the up belongs to whoever got the
    // down. Otherwise a pressed control would never learn that the press has ended.
    pressed->object().setActive(false);
    input().release({10, 10});
    core.step();
    EXPECT_EQ(log, "down up ");
}

TEST_F(Controls, TogglesTellOnlyRealChanges) {
    const auto tabs = rect("tabs", *root)->object().add<ToggleGroup>();
    std::vector<Ref<Toggle>> toggles;
    // On the screen these three stand at 340, 540 and 740.
    for (const float x : {-200.f, 0.f, 200.f}) {
        const Ref<Object> object = scene().create("tab");
        object->add<Rect>()->anchoredPos = {x, 0};
        object->add<Plain>();
        const auto toggle = object->add<Toggle>();
        toggle->group = tabs;
        // Taken before the push, so it is the toggle's own place in the vector, and captured by
        // value because it changes with each round.
        const int index = int(toggles.size());
        toggle->onValueChanged.add([this, index](bool on) { log += (on ? "+" : "-") + std::to_string(index); });
        toggles.push_back(toggle);
        scene().add(*object, root.get());
    }
    // It is off already, so nothing is told.
    toggles[0]->setIsOn(false);
    EXPECT_EQ(log, "");
    toggles[0]->setIsOn(true);
    toggles[0]->setIsOn(true);
    // This hits toggle 2. The group first switches off toggle 0, then 2 goes on, which gives
    // "-0+2". The second tap finds it already on and changes nothing.
    tap({740, 960});
    tap({740, 960});
    EXPECT_EQ(log, "+0-0+2") << "a tap cannot switch off the last one";
    toggles[2]->setIsOn(false);
    EXPECT_EQ(log, "+0-0+2-2") << "code can";

    // A listener sets the same toggle again: the inner change is told first, then the outer telling goes on.
    log.clear();
    toggles[1]->onValueChanged.removeAll();
    toggles[1]->onValueChanged.add([&](bool on) {
        // The inner change arrives here with false, and that ends the recursion.
        if (on) toggles[1]->setIsOn(false);
    });
    toggles[1]->onValueChanged.add([&](bool on) { log += on ? "on " : "off "; });
    toggles[1]->setIsOn(true);
    EXPECT_EQ(log, "off on ");
}

TEST_F(Controls, ASliderReadsExactlyWhatItWasGiven) {
    const auto slider = rect("bar", *root, {400, 20})->object().add<Slider>();
    slider->fill = rect("fill", slider->object())->object().add<Image>();
    slider->setValue(0.25f);
    EXPECT_EQ(slider->fill->fill(), 0.25f);
    slider->setValue(1.5f);
    EXPECT_EQ(slider->value(), 1);
}

// The view shows 500 of a content 1500 high, so 1000 is left to scroll. Position 1 is the top and
// 0 the bottom.
struct Scrolling : Controls {
    Ref<Rect> view = rect("view", *root, {400, 500});
    Ref<ScrollView> scroll = view->object().add<ScrollView>();
    Ref<Rect> content;
    int told = 0;

    Scrolling() {
        const Ref<Object> object = scene().create("content");
        content = object->add<Rect>();
        // Hung by its upper left corner, the content has an anchoredPos.y of 0 at the top, and the
        // value grows as the list scrolls down.
        content->anchorMin = content->anchorMax = content->pivot = {0, 1};
        content->sizeDiff = {400, 1500};
        object->add<Plain>();
        scene().add(*object, &view->object());
        scroll->viewport = view;
        scroll->content = content;
        // Let the first layout pass before listening, so that told starts from zero.
        core.step();
        scroll->onValueChanged.add([this](vec2) { ++told; });
    }
};

TEST_F(Scrolling, PositionsMoveTheContentAtOnceAndAreToldOnceInTheLateStep) {
    EXPECT_EQ(scroll->position(), vec2(0, 1));
    scroll->setVerticalPosition(0.5f);
    scroll->setVerticalPosition(0);
    // 1500 of content less 500 of view: the last of the two positions holds, without waiting for a
    // step.
    EXPECT_EQ(content->anchoredPos.y, 1000);
    EXPECT_EQ(told, 0);
    core.step();
    EXPECT_EQ(told, 1);
    core.step();
    EXPECT_EQ(told, 1);
    content->setSize(Axis::Vertical, 2000);
    core.step();
    EXPECT_EQ(told, 2) << "a new size is told as well";

    // Beyond the top by a tenth of the range: the content is 2000 high now, 1500 of it can scroll,
    // and 1 - 1.1 gives about -150.
    scroll->setVerticalPosition(1.1f);
    EXPECT_LT(content->anchoredPos.y, -100);
    core.run(1);
    EXPECT_NEAR(content->anchoredPos.y, 0, 0.01f) << "the limits bring it back";
    // 300 fits into the view of 500, so there is nothing to scroll and the 50 is undone.
    content->setSize(Axis::Vertical, 300);
    content->setAnchoredPos(vec2(0, 50));
    core.step();
    EXPECT_EQ(content->anchoredPos.y, 0) << "what fits is pinned to the top";
    EXPECT_EQ(scroll->verticalPosition(), 1);
}

TEST_F(Scrolling, ALongListComesToRest) {
    // At this size neighbouring floats lie 0.125 apart, so a position can't be met exactly. The
    // list must still settle instead of correcting itself and telling of it for ever.
    content->setSize(Axis::Vertical, 1500000.3f);
    for (const float position : {0.f, 0.333f, 1.f}) {
        scroll->setVerticalPosition(position);
        core.run(0.5f);
        // The first half second is for settling, and only what is told after it counts.
        told = 0;
        core.run(0.5f);
        EXPECT_EQ(told, 0) << position;
        EXPECT_NEAR(scroll->verticalPosition(), position, 1e-5f);
    }
}

TEST_F(Scrolling, AFingerScrollsGlidesAndClicksNothing) {
    const auto cell = button("cell", content->object(), {0, 600});
    drag({540, 900}, {540, 1100});
    // The finger goes up by 200, but the content follows only once the drag has begun.
    EXPECT_NEAR(content->anchoredPos.y, 160, 45) << "but for the slack before the drag";
    const float released = content->anchoredPos.y;
    input().release({540, 1100});
    // After the release the list glides on by itself.
    core.run(0.2f);
    EXPECT_GT(content->anchoredPos.y, released + 20);
    EXPECT_EQ(log, "");

    scroll->vertical = false;
    // -300 lies outside the limits, which would pull it back if the axis were on.
    content->setAnchoredPos(vec2(0, -300));
    core.run(0.5f);
    EXPECT_EQ(content->anchoredPos.y, -300) << "a switched-off axis is left alone";
    drag({540, 900}, {540, 1100});
    EXPECT_EQ(content->anchoredPos.y, -300);
}

TEST_F(Scrolling, AFingerMayTrembleWhileItTaps) {
    button("cell", content->object(), {0, 600});
    // The cell covers 1010 to 1110 in height, so both ends lie on it. A move of about 22 units is
    // still too small to become a drag.
    drag({540, 1040}, {550, 1060});
    input().release({550, 1060});
    core.step();
    EXPECT_EQ(log, "cell");
}

TEST_F(Scrolling, AFingerThatStopsAListPressesNothing) {
    // The button is larger than the whole content, so a tap anywhere in the view would hit it.
    box("rows", content->object(), vec2(1000, 3000))->object().add<Button>()->onClick.add([&] { log += "row "; });
    drag({540, 800}, {540, 1200});
    input().release({540, 1200});
    core.run(0.2f);
    // The list is still gliding, so this touch stops it and is used up by that. The same tap
    // clicks once the list rests.
    tap({540, 900});
    const float stopped = content->anchoredPos.y;
    core.run(0.2f);
    EXPECT_EQ(content->anchoredPos.y, stopped);
    EXPECT_EQ(log, "");
    tap({540, 900});
    EXPECT_EQ(log, "row ");
}

TEST_F(Scrolling, ASnappingListRestsWithARowInTheMiddle) {
    const auto snap = scroll->object().add<ScrollSnap>();
    for (int i = 0; i < 5; ++i)
        rect("row", content->object(), {400, 300}, {200, -150.f - 300 * float(i)})->setAnchors({0, 1}, {0, 1});
    snap->goToPage(2);
    core.run(1);
    // Pages count from 0. The middle of row 2 lies at 750, less half the view, 250, gives 500.
    EXPECT_NEAR(content->anchoredPos.y, 500, 1);
    drag({540, 900}, {540, 1080});
    input().release({540, 1080});
    core.run(1);
    // Dragging up by 180 carries the list one row on: 1050 - 250 = 800.
    EXPECT_NEAR(content->anchoredPos.y, 800, 1);
}

TEST_F(Controls, EveryParticleArrivesOnceWhateverTheFrameRate) {
    const auto run = [&](int count, float frame) {
        log.clear();
        const Ref<Object> object = scene().create("emitter");
        object->add<Rect>();
        const auto emitter = object->add<Emitter>();
        emitter->count = count;
        // Counts the single arrivals, so that "last" can show that all of them came before it.
        int any = 0;
        emitter->started.add([&] { log += "start "; });
        emitter->firstArrived.add([&] { log += "first "; });
        emitter->anyArrived.add([&] { ++any; });
        emitter->lastArrived.add([&] {
            log += std::to_string(any) + " last ";
            // Switched off from inside its own event, the emitter must still tell that it stopped.
            object->setActive(false);  // back to the pool
        });
        emitter->stopped.add([&] { log += "stop"; });
        scene().add(*object, root.get());
        core.run(4, frame);
        return log;
    };
    EXPECT_EQ(run(7, 1 / 60.f), "start first 7 last stop");
    // One frame of 3 seconds swallows the whole flight, and still no event may be lost, doubled or
    // told out of turn.
    EXPECT_EQ(run(7, 3), "start first 7 last stop");
    // With no particles there is no first arrival, but whoever waits for the last one must still
    // hear of it.
    EXPECT_EQ(run(0, 1 / 60.f), "start 0 last stop");
}

TEST_F(Controls, AMaskLeavesOutItsActiveHoles) {
    const auto mask = rect("mask", *root, {1080, 1920})->object().add<HoleMask>();
    const auto a = rect("a", *root, {100, 60}, {-200, 0}), b = rect("b", *root, {100, 100}, {300, 0});
    mask->holes = {a, b};
    b->object().setActive(false);
    a->object().setLocalScale({2, 2, 0});
    // Each call steps the core first, so it sees what was switched since the previous one.
    const auto quads = [&] {
        core.step();
        interface.canvases->inDrawingOrder();
        return root->get<Canvas>()->picture().quads();
    };
    ASSERT_EQ(quads().size(), 1u);
    // Hole a is 100 by 60 at twice its size around (-200, 0), so its lower left corner lies at
    // (-300, -60). The inactive b adds no quad.
    EXPECT_EQ(quads()[0].place(quads()[0].low), vec2(-300, -60));
    b->object().setActive(true);
    ASSERT_EQ(quads().size(), 2u);
    const auto& clips = root->get<Canvas>()->picture().clips();
    // Halfway between the middles, (-200 + 300) / 2 = 50, and not between the facing edges at -100
    // and 250, which would give 75.
    EXPECT_EQ(clips[quads()[0].clip].high.x, 50) << "cut halfway between the two";
    EXPECT_EQ(clips[quads()[1].clip].low.x, 50);
}

TEST_F(Controls, ATouchIsATapOrADragAndAClickComesFirst) {
    button("click ", *root);
    const auto gestures = scene().create("gestures", &scene().root())->add<Gestures>();
    vec3 current, offset;
    gestures->tap.add([this](vec3, bool again, bool rested) { log += again ? "double " : rested ? "long " : "tap "; });
    gestures->dragStart.add([this](vec3, bool) { log += "start "; });
    gestures->dragUpdate.add([&](vec3, vec3 now, vec3 correction) { current = now, offset = correction; });
    gestures->dragStop.add([this](vec3, vec3) { log += "stop "; });
    // One release makes both the button's click and the gesture's tap, the click first.
    tap({540, 960});
    EXPECT_EQ(log, "click tap ");
    tap({545, 960});
    EXPECT_EQ(log, "click tap click double ");
    log.clear();
    input().press({200, 300});
    core.step();
    // 10 units are within the slack and start nothing. The next move, 60 from the start, does.
    input().move({210, 300});
    core.step();
    EXPECT_EQ(log, "");
    input().move({260, 300});
    core.step();
    // The finger is at 260 when the drag is first told, so the correction must be -60 to lead back
    // to where it went down.
    EXPECT_EQ(current + offset, vec3(200, 300, 0)) << "nothing jumps when the drag begins";
    input().release({260, 300});
    core.step();
    EXPECT_EQ(log, "start stop ");
    log.clear();
    input().press({200, 300});
    // Held in place for 0.6 seconds, the touch is still a tap and no drag, but is told as rested.
    core.run(0.6f);
    input().release({200, 300});
    core.step();
    EXPECT_EQ(log, "long ");
}

}  // namespace
