/*
 * Checks how windows open, cover one another, fail and close. Small probe windows, controls and
 * pages count what happens to them, and the fixture registers templates that contain them. The
 * tests publish messages or call the window manager directly, let game time run, and then compare
 * the stack of open windows, the counters and the states of tasks. Much depends on what is still
 * under way: a test that doesn't settle or finish first does so to catch a window in the middle of
 * its work.
 */
#include "app/ui/BaseControl.h"
#include "app/ui/BlockScreen.h"
#include "app/ui/CommonButton.h"
#include "app/ui/RequestRetryScreen.h"
#include "app/ui/SheetContainerModal.h"
#include "core/ids/WindowIds.h"
#include "core/messages/SceneMessages.h"
#include "engine/input/Input.h"
#include "engine/templates/Templates.h"
#include "engine/windows/ControlContainer.h"
#include "engine/windows/StackContainer.h"
#include "engine/windows/WindowContainers.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

using engine::make;
using engine::Ref;
using engine::Task;

// Lets a test put its own code into a probe: onStart runs while the probe is being initialized,
// and may wait or throw; onCleanup runs when a ProbeModal is cleaned up.
struct ProbeData : IModalData {
    std::function<Task<>()> onStart;
    std::function<void()> onCleanup;
};

// A window that keeps the token of its latest opening, so that a test can see whether the work of
// that opening was cancelled.
struct ProbeModal : BaseModal<ProbeData> {
    engine::Token token;
    std::function<void()> onCleanup;

    Task<> BaseInitialize(Ref<ProbeData> data) override {
        token = lifeCycleCts.token();
        // Copied because Cleanup is given no data. Without data it is emptied, or a window used
        // again would run the callback of its last opening. The show() of the fixture sends no
        // data.
        onCleanup = data ? data->onCleanup : nullptr;
        if (data && data->onStart) co_await data->onStart();
    }
    Task<> Cleanup() override {
        // If this throws, the cleanup of the base isn't reached, which is what
        // FailuresLeaveTheOthersAtWork tries out.
        if (onCleanup) onCleanup();
        return BaseModal::Cleanup();
    }
    FIELDS_AND_BASE(ProbeModal, BaseModal)
};
COMPONENT(ProbeModal);

struct ProbeNews {};

// A control that counts the news it hears and the fillings it completes, and writes down what it
// draws. Its data must not be null.
struct ProbeControl : DataControl<ProbeData> {
    int heard = 0, filled = 0;
    std::string drawn;

    Task<> BaseInitialize(Ref<ProbeData> data) override {
        // Listens before the first wait, so a filling that is overtaken has subscribed as well. If
        // that subscription outlived it, one piece of news would count twice.
        Listen<ProbeNews>(UIScope{}, [this] { ++heard; });
        if (data->onStart) co_await data->onStart();
        // Reached only by a filling that was allowed to go on after its wait.
        ++filled;
    }
    // Asks to be the newest before it pauses, so a later call can overtake it during the pause and
    // keep it from drawing.
    Task<> Redraw(std::string what) {
        co_await Newest();
        co_await Pause();
        drawn += what;
    }
    static Task<> Pause() { co_await engine::delay(0.1f); }
    FIELDS_AND_BASE(ProbeControl, DataControl)
};
COMPONENT(ProbeControl);

struct ProbeScreen : BaseScreen<EmptyScreenData> {
    FIELDS_AND_BASE(ProbeScreen, BaseScreen)
};
COMPONENT(ProbeScreen);

// The counter and the switch are static because the pages are made from a template, and a test
// holds no page of its own to ask.
struct ProbeSheet : BaseSheet<EmptySheetData> {
    static inline int starts = 0;
    static inline bool fails = false;
    Task<> BaseInitialize(Ref<EmptySheetData>) override {
        // Counted before the wait and the failure, so a page that fails has started too.
        ++starts;
        co_await engine::delay(0.1f);
        if (fails) throw std::runtime_error("no such page");
    }
    FIELDS_AND_BASE(ProbeSheet, BaseSheet)
};
COMPONENT(ProbeSheet);

struct ProbeTabs : SheetContainerModal<EmptyModalData> {
    // Both tabs use the same template, so one counter covers the pages of both.
    Pages SheetDictionary() const override { return {{0, {"probe-sheet"}}, {1, {"probe-sheet"}}}; }
    Task<> BaseInitialize(Ref<EmptyModalData> data) override {
        co_await SheetContainerModal::BaseInitialize(data);
        // The first page is part of the opening: the window isn't initialized until it has loaded,
        // and its failure is the failure of the window.
        co_await LoadSheetByIndex(0, true);
    }
    FIELDS_AND_BASE(ProbeTabs, SheetContainerModal)
};
COMPONENT(ProbeTabs);

// The fixture: it registers the probes under short names, records messages as words in `told`, and
// reads the stack back as text.
struct Windows : WindowTest {
    engine::Subscriptions subscriptions;
    std::string told;

    Windows() {
        for (const char* name : {"a", "b", "c", "d"}) define(name, "<ProbeModal/>");
        // Ignores the back key and hides the progress on the home screen; both are read in
        // TheBackKeyClosesWhatItMay.
        define("stubborn", R"(<ProbeModal ignoredBackKey="true" shouldDisableHomeProgress="true"/>)");
        define("tabs", R"(<ProbeTabs/><rect name="container"><SheetContainer/></rect>)");
        define("probe-cell", "<ProbeControl/>");
        // Holds a container to be filled with cells, a control that is there from the beginning,
        // and a button large enough to be hit in the middle of the screen.
        define("full",
               R"(<ProbeModal/><rect name="cells"><ControlContainer/></rect><rect name="own"><ProbeControl/></rect>
                          <image name="claim" width="300" height="300" sprite="plain" hit="true"><Button/></image>)");
        define("probe-sheet", "<ProbeSheet/>");
        for (const char* name : {ScreenIds::HOME, ScreenIds::HOME_EVENT_OFFER, "shop"}) define(name, "<ProbeScreen/>");
        define(ActivityIds::PARTICLE, "<BaseActivity/>");
        // Static values outlive a test, so each one begins by setting them back.
        ProbeSheet::starts = 0;
        ProbeSheet::fails = false;
    }
    static void define(const char* name, const std::string& content) {
        engine::the<engine::Templates>().define(name, "<template><Rect/>" + content + "</template>");
    }
    template <class Message>
    void tell(const char* word) {
        subscriptions += WorldMessenger::Subscribe<Message>(UIScope{}, [this, word] { told += word; });
    }
    template <class Message>
    static void publish(const Message& message) {
        WorldMessenger::Publish(UIScope{}, message);
    }
    // Carries no data, which ProbeModal allows.
    static ShowModalMessage show(const char* id) { return {id, nullptr, false}; }
    // Opens them one after another, so the last one named ends up in front.
    void openAll(std::initializer_list<const char*> ids) {
        for (const char* id : ids) open(id, make<ProbeData>());
    }
    void settle() {
        runUntil([] { return !windows().IsTransitioning(); });
    }
    // The paths of a layer from the back to the front, with a space between them; an empty layer
    // gives "". The name is looked up among the modal containers first and then among the screens,
    // and one of them must have it.
    static std::string stack(const char* layer = "Modals") {
        const auto layers = engine::scene().find<engine::WindowContainers>();
        Ref<engine::StackContainer> container = layers->find<engine::ModalContainer>(layer);
        if (!container) container = layers->find<engine::ScreenContainer>(layer);
        std::string names;
        for (const auto& entry : container->entries()) names += (names.empty() ? "" : " ") + entry.path;
        return names;
    }
};

TEST_F(Windows, AnnounceEachStepAndCancelTheirWork) {
    tell<InitializedModalMessage>("start ");
    tell<WillEnterModalMessage>("will ");
    tell<DidEnterModalMessage>("did ");
    tell<WillPopExitModalMessage>("exit ");
    tell<CleanupModalMessage>("end ");
    publish(show("a"));
    settle();
    const Ref<ProbeModal> window = windows().CurrentModal().as<ProbeModal>();
    const engine::Token first = window->token;
    EXPECT_TRUE(window->IsFinishedTransition());
    // Nothing is awaited between this and the checks: the closing is complete when the call
    // returns.
    publish(HideModalMessage{});
    EXPECT_EQ(told, "start will did exit end ");
    EXPECT_TRUE(first.isCancelled());
    EXPECT_FALSE(window->IsFinishedTransition());
    openAll({"a"});
    // The same window object serves the second opening, so its token must be a new one while the
    // old one stays cancelled.
    EXPECT_EQ(windows().CurrentModal(), window.get());
    EXPECT_FALSE(window->token.isCancelled());
    EXPECT_TRUE(first.isCancelled());
}

TEST_F(Windows, RequestsDuringAnotherOneAreDropped) {
    publish(show("a"));
    // Sent while "a" is still opening. It is dropped and not queued, so "b" doesn't turn up after
    // settling either.
    publish(show("b"));
    settle();
    EXPECT_EQ(stack(), "a");
    openAll({"b"});
    publish(show("b"));  // in front already
    settle();
    EXPECT_EQ(stack(), "a b");
    // A count and not a flag: while it is above zero, neither a request to hide nor the back key
    // has any effect. It must be lowered again for the rest of the test.
    ++windows().IsLoadingSheet;
    publish(HideModalMessage{});
    publish(BackKeyMessage{});
    EXPECT_EQ(stack(), "a b");
    --windows().IsLoadingSheet;

    publish(HideModalMessage{});  // over when the call returns, so that the next one can open
    publish(show("c"));
    EXPECT_TRUE(windows().IsTransitioning());
    settle();
    EXPECT_EQ(stack(), "a c");
}

TEST_F(Windows, OneThatOthersCoverOpensAnewInFrontOfThem) {
    openAll({"a", "b", "c"});
    // Taken before the second opening, to show that the first one's work ends even though the
    // window is shown again.
    const engine::Token before = windows().FindModal("a").as<ProbeModal>()->token;
    int starts = 0;
    const auto again = make<ProbeData>();
    // Returns a finished task without being a coroutine, so the count goes up at the call itself.
    again->onStart = [&]() -> Task<> { return ++starts, Task<>(); };
    open("a", again);
    // From "a b c" the window moves to the front instead of appearing twice.
    EXPECT_EQ(stack(), "b c a");
    EXPECT_EQ(starts, 1) << "it shows what it is asked for now";
    EXPECT_TRUE(before.isCancelled());
    publish(HideAllModalMessage{});
    EXPECT_EQ(stack(), "");
}

TEST_F(Windows, TakeNoTapsWhileTheyComeOrGo) {
    int claims = 0;
    const auto tapTheMiddle = [&] {
        const engine::vec2 middle(engine::screen().width() / 2, engine::screen().height() / 2);
        engine::input().press(middle);
        engine::input().release(middle);
        // Short on purpose: the window must still be coming or going when the tap is over.
        run(0.02f);
    };
    publish(ShowModalMessage{"full", nullptr});
    runUntil([] { return windows().IsOpenedAModal(); });
    find("full/claim")->get<engine::Button>()->onClick.add([&] {
        ++claims;
        BaseModal<>::Close();
    });
    run(0.05f);
    // The window counts as open but hasn't finished coming, so this tap must not reach the button.
    tapTheMiddle();
    EXPECT_EQ(claims, 0);
    tap("full/claim");  // waits for its turn
    ASSERT_EQ(stack(), "full");
    // The button has been clicked once and the window is on its way out, though still on the
    // stack. A second claim here would make the count 2.
    tapTheMiddle();
    settle();
    EXPECT_EQ(claims, 1);
    EXPECT_EQ(stack(), "");
}

TEST_F(Windows, CloseThemselvesAndWaitForTheirTurn) {
    openAll({"a"});
    const Ref<BaseModal<>> a = windows().CurrentModal();
    // Not awaited, so the two requests to close "a" and the one to show "c" all meet a window that
    // is still opening.
    publish(show("b"));
    const Task<> closing = a->CloseOnceOpenAsync();
    a->CloseOnceOpen();
    const Task<> showing = UIManager::ShowWhenIdle("c", make<ProbeData>());
    run(1);
    EXPECT_TRUE(showing.isDone());
    // "c" got its turn after "b", while "a" stays because others cover it; its closing waits until
    // it is in front.
    EXPECT_EQ(stack(), "a b c");
    EXPECT_FALSE(closing.isDone());
    // Closes two from the top, "c" and "b". That leaves "a" in front, and its waiting request then
    // closes it.
    publish(HideAllModalMessage{false, 2});
    finish(closing);
    EXPECT_EQ(stack(), "");
    openAll({"a"});
    // Time enough for a leftover request to act, since "a" was asked twice to close during its
    // last opening.
    run(0.5f);
    EXPECT_EQ(stack(), "a") << "a request of the last opening closed this one";
}

TEST_F(Windows, EndAllThatAnOpeningStartedAlsoWhenItFails) {
    int heard = 0, closed = 0, late = 0;
    bool fails = true;
    std::function<void()> callback;
    Ref<ProbeControl> own;
    Ref<engine::ControlContainer> cells;
    const auto data = make<ProbeData>();
    // Runs at both openings, first to fail and then to succeed, and registers its listeners anew
    // each time.
    data->onStart = [&]() -> Task<> {
        const Ref<ProbeModal> window = find("full")->get<ProbeModal>();
        window->Listen<ProbeNews>(UIScope{}, [&] { ++heard; });
        window->WhenClosed([&] { ++closed; });
        // Made at the first opening alone and called at both. It counts once, because the opening
        // it belongs to is over by the second call.
        if (!callback) callback = window->IfStillOpen([&] { ++late; });
        callback();
        own = find("full/own")->get<ProbeControl>();
        cells = find("full/cells")->get<engine::ControlContainer>();
        co_await own->Initialize({make<ProbeData>()});
        co_await cells->show({"probe-cell", false}, {make<ProbeData>()});
        if (fails) throw std::runtime_error("broken");
    };
    // The failure reaches whoever awaits the window, and what the opening registered is ended as
    // if it had been closed.
    EXPECT_THROW(finish(UIManager::ShowWhenIdle("full", data)), std::runtime_error);
    EXPECT_EQ(closed, 1);
    fails = false;
    open("full", data);
    // The failed opening had subscribed too, yet one piece of news is heard once. The second, sent
    // after closing, isn't heard at all.
    publish(ProbeNews{});
    EXPECT_EQ(cells->count(), 1u);
    publish(HideModalMessage{});
    publish(ProbeNews{});
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(own->heard, 1);
    // Once for the failed opening and once for the closed one.
    EXPECT_EQ(closed, 2);
    EXPECT_EQ(late, 1);
    EXPECT_EQ(cells->count(), 0u);
}

TEST_F(Windows, OnlyTheNewestFillingAndRedrawGoOn) {
    openAll({"full"});
    const Ref<ProbeControl> control = find("full/own")->get<ProbeControl>();
    const auto slow = make<ProbeData>();
    slow->onStart = ProbeControl::Pause;
    // Stays in its pause of 0.1 seconds while the second filling begins and overtakes it.
    const Task<> first = control->Initialize({slow});
    const engine::Token firstLife = control->Life();
    finish(control->Initialize({slow}));
    publish(ProbeNews{});
    EXPECT_TRUE(firstLife.isCancelled());
    // An overtaken filling ends as completed, not as cancelled, although its life is cancelled.
    EXPECT_EQ(first.status(), engine::TaskStatus::Completed) << "a window that awaits it must still open";
    // Of two fillings only the second got past its wait, and only its subscription is left.
    EXPECT_EQ(control->filled, 1);
    EXPECT_EQ(control->heard, 1);

    // Overtaken in the same way: it completes, but its word is never drawn.
    const Task<> old = control->Redraw("old ");
    finish(control->Redraw("new "));
    EXPECT_EQ(old.status(), engine::TaskStatus::Completed);
    const Task<> cut = control->Redraw("closed ");
    publish(HideModalMessage{});
    // Longer than the pause, so a redraw that had survived the closing would have drawn by now.
    // Unlike an overtaken one, it ends as cancelled.
    run(0.2f);
    EXPECT_EQ(cut.status(), engine::TaskStatus::Cancelled);
    EXPECT_EQ(control->drawn, "new ");
}

TEST_F(Windows, WhatIsDestroyedOnItsWayIsCancelled) {
    openAll({"full"});
    const auto slow = make<ProbeData>();
    slow->onStart = ProbeControl::Pause;
    const Task<int> cell =
        find("full/cells")->get<engine::ControlContainer>()->show({"probe-cell", true, false}, {slow});
    const Task<> window = UIManager::ShowWhenIdle("a", slow);
    // Both tasks are in their pause of 0.1 seconds when the scene goes; the 0.3 seconds afterwards
    // would let them finish if nothing stopped them.
    engine::scene().clear();
    run(0.3f);
    EXPECT_EQ(cell.status(), engine::TaskStatus::Cancelled);
    EXPECT_EQ(window.status(), engine::TaskStatus::Cancelled);
}

TEST_F(Windows, CloseFromTheTop) {
    openAll({"a", "b", "c", "d"});
    // The number limits how many are closed, counted from the front: one of four leaves "a b c".
    publish(HideAllModalMessage{false, 1});
    settle();
    EXPECT_EQ(stack(), "a b c");
    // Entry 0 is the one at the back, "a"; it stays, and those in front of it go.
    publish(HideModalsAboveMessage{false, engine::scene()
                                              .find<engine::WindowContainers>()
                                              ->find<engine::ModalContainer>("Modals")
                                              ->entries()[0]
                                              .view.as<engine::Modal>()});
    EXPECT_EQ(stack(), "a");
    openAll({"b"});
    // "a" is open at the back already. All are closed first, and it is then opened anew as the
    // only one.
    publish(HideAllAndShowModalMessage{"a", nullptr});
    settle();
    EXPECT_EQ(stack(), "a");
    publish(HideAllModalMessage{});
    EXPECT_EQ(stack(), "");
}

TEST_F(Windows, TheBackKeyClosesWhatItMay) {
    finish(windows().LoadHomeScreen(false));
    publish(ShowScreenMessage{"shop", make<EmptyScreenData>()});
    settle();
    openAll({"a", "stubborn"});
    EXPECT_TRUE(windows().ShouldHideHomeProgress());
    publish(BackKeyMessage{});
    // The front window refuses the key, and the key isn't passed on to "a" behind it.
    EXPECT_EQ(stack(), "a stubborn");
    // A plain request to hide closes even a window that ignores the back key.
    publish(HideModalMessage{});
    windows().SetRestrictBySpecial(true);
    publish(BackKeyMessage{});
    EXPECT_FALSE(windows().IsTransitioning());
    windows().SetRestrictBySpecial(false);
    // One step for each round: the first closes "a" and leaves the screens, the second leaves the
    // shop, and the third finds only the home screen, which stays.
    for (const char* screens : {"ui-screen-home shop", "ui-screen-home", "ui-screen-home"}) {
        publish(BackKeyMessage{});
        publish(BackKeyMessage{});  // the first is still at work, if there was anything to do
        settle();
        EXPECT_EQ(stack(), "");
        EXPECT_EQ(stack("Screens"), screens);
    }
}

TEST_F(Windows, HomeScreensChangeWithTheMap) {
    finish(windows().LoadHomeScreen(false));
    // The home screen is there already, so the stack must still hold it once.
    finish(windows().LoadHomeScreenIfNeeded());
    EXPECT_EQ(stack("Screens"), ScreenIds::HOME);
    openAll({"a"});
    // Changing to the event's screen also closes the windows in front, and sets the scene type
    // that LoadHomeScreenIfNeeded must bring back.
    finish(windows().LoadHomeEventOffer());
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(stack("Screens"), ScreenIds::HOME_EVENT_OFFER);
    EXPECT_EQ(windows().CurrentGameSceneType, GameSceneType::EventOfferDefault);
    finish(windows().LoadHomeScreenIfNeeded());
    EXPECT_EQ(stack("Screens"), ScreenIds::HOME);
    EXPECT_EQ(windows().CurrentGameSceneType, GameSceneType::DefaultGame);
    openAll({"a"});
    finish(windows().ReloadUI());
    EXPECT_EQ(stack() + stack("Screens"), "") << "the launch loads the home screen again";

    finish(windows().LoadHomeEventOffer());  // a way to the event that had begun before
    finish(windows().LoadHomeScreen(false));
    EXPECT_EQ(stack("Screens"), ScreenIds::HOME);
}

TEST_F(Windows, FailuresLeaveTheOthersAtWork) {
    const auto failing = make<ProbeData>();
    failing->onStart = []() -> Task<> { throw std::runtime_error("cannot start"); };
    // Announced before the request, since the error is reported and not thrown to the publisher.
    expectTrouble("cannot start");
    publish(ShowModalMessage{"a", failing});
    settle();
    EXPECT_EQ(stack(), "");

    // The same data now starts well and fails at its end instead.
    failing->onStart = nullptr;
    failing->onCleanup = [] { throw std::runtime_error("cannot end"); };
    openAll({"b"});
    open("a", failing);
    // Subscribed after both openings, as only the endings matter here.
    tell<CleanupModalMessage>("end ");
    expectTrouble("cannot end");
    publish(HideAllModalMessage{});
    settle();
    // Both windows announce their end, and both leave, although the cleanup of "a" throws.
    EXPECT_EQ(told, "end end ");
    EXPECT_EQ(stack(), "");
}

TEST_F(Windows, TabsLoadTheirPagesOnce) {
    open("tabs");
    const Ref<ProbeTabs> tabs = windows().CurrentModal().as<ProbeTabs>();
    // Opening the window has loaded page 0.
    EXPECT_EQ(ProbeSheet::starts, 1);
    // Left running, so that the next two requests arrive while a page is loading.
    const Task<> second = tabs->LoadSheetByIndex(1, true);
    engine::run(tabs->LoadSheetByIndex(0, true));  // dropped
    publish(HideModalMessage{});                   // too
    EXPECT_TRUE(windows().IsTransitioning());
    finish(second);
    EXPECT_EQ(tabs->container->activeId(), 2);
    // Both pages have been loaded by now, so switching between them, or to the one that is shown,
    // starts nothing: the count stays at 2.
    for (const int index : {0, 1, 1}) finish(tabs->LoadSheetByIndex(index, true));
    finish(tabs->LoadSheetByIndex(0, false));
    EXPECT_EQ(ProbeSheet::starts, 2);
    EXPECT_FALSE(windows().IsTransitioning());

    publish(HideModalMessage{});
    ProbeSheet::fails = true;
    expectTrouble("no such page");
    publish(ShowModalMessage{"tabs", make<EmptyModalData>()});
    // Waits for the page to start, as the window might not be in transition yet; settling then
    // covers its failure.
    runUntil([] { return ProbeSheet::starts == 3; });
    settle();
    ProbeSheet::fails = false;
    open("tabs");
    // The page that failed isn't kept: opening the window again starts a new one.
    EXPECT_EQ(ProbeSheet::starts, 4);
}

TEST_F(Windows, TheBlockingScreenWaitsASecondBeforeItExplains) {
    const Ref<engine::Object> layer = find("block")->find("_blockingLayer");
    const auto explains = [&] { return layer->find("_waitingIndicator")->active(); };
    Get<BlockScreen>().Hide();  // one too many is harmless
    {
        const BlockScreen::Blocked blocked;
        run(0.8f);
        // A second block begins the wait anew. 1.6 seconds after the first, only 0.8 have passed
        // since this one, so nothing is explained; at 2.0 it is 1.2 and the indicator shows.
        const BlockScreen::Blocked inner;
        run(0.8f);
        EXPECT_TRUE(layer->active() && !explains());
        run(0.4f);
        EXPECT_TRUE(explains());
    }
    // Both blocks ended with the scope, and the layer goes with the last of them.
    EXPECT_FALSE(layer->active());

    openAll({"a"});
    // Tied to the life of the window: the layer must go when that ends, though this object lives
    // on to the end of the test.
    const BlockScreen::Blocked request(windows().CurrentModal()->Life());
    EXPECT_TRUE(layer->active());
    publish(HideModalMessage{});
    step();
    EXPECT_FALSE(layer->active()) << "whoever has left waits for nothing";
}

TEST_F(Windows, TheRetryScreenStaysUntilTheTaskSucceeds) {
    int tries = 0;
    Get<RequestRetryScreen>().Display([&]() -> Task<> {
        // Tries 1 and 2 fail and the third succeeds, so the screen must be there before each of
        // the three taps and gone after the last.
        if (++tries < 3) throw std::runtime_error("offline");
        co_return;
    });
    step();  // lays the window out
    for (int i = 1; i <= 3; ++i) {
        EXPECT_TRUE(find("retry/_visualRoot"));
        tap("retry/_retryButton");
        runUntil([&] { return tries == i; });
    }
    EXPECT_FALSE(find("retry/_visualRoot"));
}

TEST_F(Windows, ButtonsShowWhatTheyCanDo) {
    const Ref<engine::Object> made = engine::the<engine::Templates>().get("price-button")->create();
    engine::scene().add(*made, &*find("windows"));
    const auto button = made->get<AbstractCommonButton>();
    const auto grey = made->get<engine::ColourAdjust>();
    int clicks = 0;
    button->SetClickListener([&] { clicks += 100; });
    // Replaces the first listener. If both were kept, a click would count 101 instead of 1.
    button->SetClickListener([&] { ++clicks; });
    struct {
        // The first four go into SetInteractable, the last two are what must come of it. Only
        // visualOnly gives a button that looks grey and still takes clicks; sameBackground keeps
        // the colour when there is not enough, but not when it stands alone.
        bool interactable, notEnough, visualOnly, sameBackground, clickable, greyed;
    } const cases[] = {{true, false, false, false, true, false},
                       {false, true, false, false, false, true},
                       {false, false, true, false, true, true},
                       {false, true, false, true, false, false},
                       {false, false, false, true, false, true}};
    for (const auto& c : cases) {
        button->SetInteractable(c.interactable, c.notEnough, c.visualOnly, c.sameBackground);
        EXPECT_EQ(button->Interactable(), c.clickable);
        EXPECT_EQ(grey->enabled(), c.greyed);
        clicks = 0;
        // Calls the button itself, without going through the input, so its place on the screen
        // doesn't matter.
        made->get<engine::Button>()->onPointerClick({});
        EXPECT_EQ(clicks, c.clickable);
    }
}

}  // namespace
}  // namespace Runtime
