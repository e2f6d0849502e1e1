/*
 * Drives modal, activity, sheet and control containers through showing, hiding, reuse, failure and
 * cancelling, and checks the steps their views go through. The views append words to the global
 * steps; stepTime makes their waiting steps last and failsToStart makes a modal throw. These
 * globals outlive a test, so the fixture's constructor resets them. A container call returns a
 * Task: a test advances frames with core where the work needs them, then reads the status, the log
 * and the scene.
 */
#include "engine/base/Log.h"
#include "engine/templates/Templates.h"
#include "engine/windows/ActivityContainer.h"
#include "engine/windows/ControlContainer.h"
#include "engine/windows/SheetContainer.h"
#include "engine/windows/StackContainer.h"
#include "engine/windows/WindowContainers.h"
#include "ui_fixture.h"

using namespace engine;

namespace {

std::string steps;   // what the test views did, a word each
float stepTime = 0;  // how long their waiting steps take
bool failsToStart = false;

struct Word : Shared {
    std::string text;
    explicit Word(std::string t) : text(std::move(t)) {}
};
Args word(const char* text) { return {make<Word>(text)}; }

void note(const View& view, const std::string& step) { steps += view.object().name() + "." + step + " "; }

// Takes the view and the text by value, because a coroutine may go on after its caller's
// temporaries are gone. With stepTime at 0 it finishes without waiting.
Task<> work(Ref<View> view, std::string step) {
    if (stepTime > 0) co_await delay(stepTime);
    note(*view, step);
}

struct TestCard : Plain {
    FIELDS_AND_BASE(TestCard, Plain)
};
COMPONENT(TestCard);

struct TestModal : Modal {
    float startWidth = 0;
    int openings = 0;
    Task<> Initialize(Args) override {
        ++openings;
        // Read before the wait, so it shows whether the view already had its size when its start
        // began.
        startWidth = Rect::of(object())->width();
        co_await work(this, "start");
        // Thrown after the step is logged, so "start" stands in the log of a failed modal too.
        if (failsToStart) throw std::runtime_error("no");
    }
    Task<> WillPushEnter(Args) override {
        note(*this, "will");
        co_return;
    }
    void DidPushEnter(Args) override { note(*this, "did"); }
    Task<> WillPopExit(Args) override {
        note(*this, "exit" + std::to_string(object().findAbove<ModalContainer>()->count()));
        co_return;
    }
    Task<> Cleanup() override {
        // Taken before the wait, so the logged number is the count at the beginning of the
        // cleanup.
        const size_t left = object().findAbove<ModalContainer>()->count();
        co_await work(this, "clean" + std::to_string(left));
    }
    FIELDS_AND_BASE(TestModal, Modal, openings)
};
COMPONENT(TestModal);

struct TestActivity : ActivityView {
    Task<> Initialize(Args) override { return work(this, "start"); }
    Task<> Cleanup() override { return work(this, "clean"); }
    FIELDS_AND_BASE(TestActivity, ActivityView)
};
COMPONENT(TestActivity);

struct TestSheet : SheetView {
    std::string content;
    Task<> Initialize(Args args) override {
        content = args[0].as<Word>()->text;
        co_return;
    }
    Task<> Cleanup(Args) override {
        // Logs the word it was given, which tells apart two sheets made from the same template.
        steps += content + ".clean ";
        co_return;
    }
    FIELDS_AND_BASE(TestSheet, SheetView)
};
COMPONENT(TestSheet);

struct TestControl : ControlView {
    Task<> Initialize(Args args) override { return work(this, args[0].as<Word>()->text); }
    // The control places itself here, and a test checks that its container leaves it there.
    void DidEnter(Args) override { object().setPosition({300, 400, 0}); }
    Task<> Cleanup(Args) override {
        note(*this, "clean");
        co_return;
    }
    FIELDS_AND_BASE(TestControl, ControlView)
};
COMPONENT(TestControl);

struct WindowTest : InterfaceTest {
    Installed<Templates> templates;
    Installed<Windows> windows;
    Ref<WindowContainers> layers = root->add<WindowContainers>();
    Ref<ModalContainer> modals;

    WindowTest() {
        steps.clear();
        stepTime = 0;
        failsToStart = false;
        for (const char* name : {"a", "b", "c"})
            templates->define(name, R"(<template><Rect stretch="all"/><TestModal/><TestCard/>
                <object name="x"><Rect x="100" y="50" width="10" height="10"/></object></template>)");
        templates->define("over", R"(<template><Rect stretch="all"/><TestActivity/></template>)");
        templates->define("page", R"(<template><Rect stretch="all"/><TestSheet/></template>)");
        templates->define("cell", R"(<template><Rect/><TestControl/><TestCard/></template>)");
        templates->define("shade", R"(<template><Rect stretch="all"/><ModalBackdrop/><TestCard/></template>)");
        // A push that plays its animation grows the modal from half size in 0.2 seconds. The
        // backdrop comes from the shade template, which is why a hit on a modal lists "shade"
        // after it.
        auto settings = make<WindowSettings>();
        settings->backdrop = "shade";
        settings->modal.enter = make<Transition>();
        settings->modal.enter->duration = 0.2f;
        settings->modal.enter->scale = 0.5f;
        windows->install(settings);
        layers->addLayer({.name = "Modals"});
        modals = layers->find<ModalContainer>("Modals");
    }
    Task<> open(const char* path, bool playAnimation = false) { return modals->push({path, playAnimation}, {}); }
    // Gives the push at most 5 frames, so one that hangs fails instead of looping for ever. The
    // ASSERT leaves only this helper, not the calling test.
    void opened(const char* path) {
        const Task<> push = open(path);
        run(push);
        for (int i = 0; i < 5 && !push.isDone(); ++i) core.step();
        ASSERT_EQ(push.status(), TaskStatus::Completed);
    }
};

TEST_F(WindowTest, APushSpansAFrameAndRunsItsStepsInOrder) {
    opened("a");
    // Closing it puts the instance in the pool, where the next push finds it; hence the 2 openings
    // below.
    run(modals->pop(false));
    steps.clear();
    const Task<> push = open("a", true);  // from the pool
    EXPECT_FALSE(push.isDone());
    EXPECT_EQ(modals->count(), 0u);
    core.step();
    EXPECT_EQ(steps, "a.start a.will ");
    // One frame in, the growth from 0.5 is still under way; the run of 0.3 then covers the whole
    // transition of 0.2.
    EXPECT_LT(modals->top()->object().localScale().x, 1);
    core.run(0.3f);
    EXPECT_TRUE(push.isDone());
    EXPECT_EQ(steps, "a.start a.will a.did ");
    EXPECT_EQ(modals->top()->object().localScale(), vec3(1));
    EXPECT_EQ(modals->top().as<TestModal>()->openings, 2);  // the same instance with its fields
}

TEST_F(WindowTest, APopWithoutWaitsIsOverWhenTheCallReturns) {
    opened("a");
    opened("b");
    steps.clear();
    EXPECT_TRUE(modals->pop(false).isDone());
    EXPECT_EQ(steps, "b.exit2 b.clean1 ");  // counted while it leaves, gone when it cleans up
    EXPECT_EQ(modals->count(), 1u);
    EXPECT_TRUE(modals->pop(false).isDone());
    // The stack is already empty here, and a pop of nothing is done at once too.
    EXPECT_TRUE(modals->pop(false).isDone());
    EXPECT_EQ(modals->count(), 0u);
}

TEST_F(WindowTest, AnAnimatedPopEndsInTheFrameOfItsCleanup) {
    opened("a");
    stepTime = 0.1f;
    const Task<> pop = modals->pop(true);
    while (steps.find("clean") == std::string::npos) {
        // Ends the test if the pop finishes without a cleanup, which would otherwise keep this
        // loop going for ever.
        ASSERT_FALSE(pop.isDone());
        core.step();
    }
    EXPECT_TRUE(pop.isDone());
}

TEST_F(WindowTest, AWindowIsLaidOutButNotSeenWhileItStarts) {
    stepTime = 0.5f;
    const Task<> push = open("a");
    core.run(0.2f);
    const Ref<TestModal> modal = scene().find<TestModal>();
    // After 0.2 of the 0.5 seconds the modal exists at full width, but neither it nor the shade
    // can be hit.
    EXPECT_EQ(modal->startWidth, 1080);
    EXPECT_EQ(hitAt({500, 900}), "");
    core.run(0.5f);
    EXPECT_EQ(hitAt({500, 900}), "a shade");
}

TEST_F(WindowTest, AFailedStartLeavesTheStackAlone) {
    opened("a");
    failsToStart = true;
    const Task<> push = open("b");
    core.run(0.1f);
    EXPECT_EQ(push.status(), TaskStatus::Failed);
    EXPECT_EQ(modals->count(), 1u);
    EXPECT_EQ(hitAt({500, 900}), "a shade");
    // A path without a template does not throw at the call; the task is handed back still running.
    EXPECT_EQ(open("missing").status(), TaskStatus::Running);
}

TEST_F(WindowTest, WidgetsOfAClosedWindowKeepTheirPlace) {
    opened("a");
    const Ref<Object> widget = modals->top()->object().childNamed("x");
    const vec3 place = widget->position();
    run(modals->pop(false));
    EXPECT_FALSE(widget->activeInScene());
    EXPECT_EQ(widget->position(), place);
    opened("a");
    EXPECT_EQ(widget->position(), place);
    EXPECT_TRUE(widget->activeInScene());
}

TEST_F(WindowTest, AnActivityShownTwiceIsHiddenOnce) {
    layers->addLayer({.name = "Activities", .kind = WindowKind::Activity});
    const auto activities = layers->find<ActivityContainer>("Activities");
    // Nothing is shown yet, so this hide must pass without leaving a step in the log.
    run(activities->hide("over", true));
    run(activities->show({"over"}, {}));
    run(activities->show({"over"}, {}));
    core.run(0.1f);
    // The second show replaces the first activity, which is cleaned up before the new one starts.
    // So one hide is enough, and no instance is left in the scene.
    EXPECT_EQ(steps, "over.start over.clean over.start ");
    run(activities->hide("over", false));
    EXPECT_FALSE(activities->isShown("over"));
    EXPECT_EQ(scene().findAll<TestActivity>().size(), 0u);

    run(activities->show({"over"}, {}));  // hidden while it is still on its way
    run(activities->hide("over", false));
    core.run(0.1f);
    EXPECT_FALSE(activities->isShown("over"));
}

TEST_F(WindowTest, SheetsOfOnePathAreSeparateAndKeepTheirState) {
    const auto pages = rect("pages", *root, {400, 300})->object().add<SheetContainer>();
    const Task<int> first = pages->registerSheet({"page"}, word("one"));
    core.step();
    const Task<int> second = pages->registerSheet({"page"}, word("two"));
    // The second registration gets no frame of its own and must be done when its call returns.
    // Registering alone makes no sheet active.
    ASSERT_TRUE(first.isDone() && second.isDone());
    EXPECT_FALSE(pages->activeId());
    run(pages->show(first.result(), false));
    run(pages->show(second.result(), false));
    EXPECT_EQ(pages->activeId(), second.result());
    EXPECT_FALSE(pages->sheet(first.result())->object().active());
    EXPECT_EQ(pages->sheet(first.result()).as<TestSheet>()->content, "one");
    EXPECT_TRUE(pages->cleanup().isDone());
    // The sheets are cleaned in the order they were registered, the hidden one included. A further
    // cleanup finds nothing and is done at once.
    EXPECT_EQ(steps, "one.clean two.clean ");
    EXPECT_FALSE(pages->activeId());
    EXPECT_TRUE(pages->cleanup().isDone());
}

TEST_F(WindowTest, ControlsComeFromThePoolAtOnceAndGoOnce) {
    const auto cells = rect("cells", *root, {400, 300})->object().add<ControlContainer>();
    const Task<int> first = cells->show({"cell"}, word("1"));
    core.step();
    const Task<int> second = cells->show({"cell"}, word("2"));
    // The first control had a frame to arrive; this one must be complete as soon as the call
    // returns.
    ASSERT_TRUE(second.isDone());
    EXPECT_EQ(cells->control(second.result())->instanceId(), second.result());
    EXPECT_EQ(cells->control(second.result())->object().position(), vec3(300, 400, 0));
    run(cells->hide(first.result(), true));
    run(cells->hide(first.result(), true));
    // Two hides of one number give a single clean, and the hidden control is no longer a child of
    // the container.
    EXPECT_EQ(steps, "cell.1 cell.2 cell.clean ");
    EXPECT_EQ(cells->object().childCount(), 1u);
    const Task<int> third = cells->show({"cell"}, word("3"));
    run(cells->hide(first.result(), true));  // its number is never used again
    EXPECT_TRUE(cells->control(third.result()));
}

TEST_F(WindowTest, ACleanupTakesControlsThatAreStillOnTheirWay) {
    const auto cells = rect("cells", *root, {400, 300})->object().add<ControlContainer>();
    stepTime = 0.3f;
    const Task<int> late = cells->show({"cell"}, word("late"));
    core.run(0.1f);
    // The late control is 0.1 into its wait of 0.3. The cleanup does not wait for it but cancels
    // it, while the show started afterwards completes, so one child remains.
    EXPECT_TRUE(cells->cleanup().isDone());
    stepTime = 0;
    const Task<int> next = cells->show({"cell"}, word("next"));
    core.run(0.5f);
    EXPECT_EQ(late.status(), TaskStatus::Cancelled);
    EXPECT_EQ(next.status(), TaskStatus::Completed);
    EXPECT_EQ(cells->object().childCount(), 1u);
}

TEST_F(WindowTest, ARoutineMayWriteOptionsAndArgumentsInPlace) {
    const auto cells = rect("cells", *root, {400, 300})->object().add<ControlContainer>();
    int last = 0;
    run([&]() -> Task<> {
        // The options and arguments are temporaries of a co_await expression and have to live
        // until the wait is over. The first text is too long for a string's inner buffer, so it
        // needs memory of its own.
        for (const char* text : {"a longer text than fits into a small one", "b", "c"})
            last = co_await cells->show({std::string("cell")}, {make<Word>(text)});
        co_await modals->push({"a", false}, {make<Word>("x")});
        co_await modals->pop(false, {make<Word>("x")});
    });
    core.run(0.2f);
    EXPECT_EQ(cells->count(), 3u);
    EXPECT_TRUE(cells->control(last));
    // The routine popped its only modal, so the cleanup counted an empty stack.
    EXPECT_NE(steps.find("a.clean0"), std::string::npos);
}

}  // namespace
