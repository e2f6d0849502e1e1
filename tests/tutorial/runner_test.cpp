/*
 * Drives the lesson runner with small lessons made up inside the tests. A lesson is a controller
 * filled by a lambda, handed to the runner in a list and taken in order. Its steps end through a
 * published message, a true condition or a followed hand, and the outcome is read from the
 * player's record of completed ids and from the screen. The last tests turn to the quick tutorial
 * and to the hint hands, which follow that same record.
 */
#include "core/messages/QuestMessages.h"
#include "engine/camera/Camera.h"
#include "engine/controls/ScrollView.h"
#include "engine/frame/Screen.h"
#include "engine/ui/Canvas.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"
#include "support/StandInWindow.h"
#include "tutorial/LessonTest.h"
#include "tutorial/lessons/Lesson.h"

namespace Runtime::Lesson {
namespace {

// Has no content: its arrival in the UI scope is what ends the lessons made by waiting().
struct Tick {};

struct Runner : LessonTest {
    struct Made : TutorialStepController {
        std::function<void(Made&)> fill;
        void SetupTutorial() override { fill(*this); }
        using TutorialStepController::Add;
    };

    // The lambda is stored here and runs when SetupTutorial is called, so whatever it captures by
    // reference must live until then.
    static Ref<TutorialStepController> lesson(int id, std::function<void(Made&)> fill) {
        const Ref<Made> step = make<Made>();
        step->fill = std::move(fill);
        step->Bind(id, runner());
        return step;
    }
    static Ref<TutorialStepController> waiting(int id) {
        return lesson(
            id, [](Made& step) { step.Add(Wait{.on = Message<Tick>(UIScope{}), .blocksWhile = [] { return true; }}); });
    }
    static void teach(BaseTutorialManager::Steps steps) {
        runner().SetupTutorialSteps(std::move(steps));
        runner().TurnOnTutorial();
    }
    static bool has(int id) { return player().PlayerTrackingOperation->IsCompletedTutorialId(id); }
};

TEST_F(Runner, AnEndedOrDisabledLessonMovesNothing) {
    const auto first = waiting(70001), second = waiting(502);
    teach({first, second});
    WorldMessenger::Publish(UIScope{}, Tick{});
    // The Tick has already ended this lesson. A further push on it must not carry over to the
    // second, which has just begun.
    first->NextToSubTutorial();
    EXPECT_TRUE(has(70001));
    // The id must be kept whole: cut to 16 bits, 70001 would become 70001 - 65536 = 4465.
    EXPECT_FALSE(has(70001 & 0xFFFF));
    EXPECT_TRUE(runner().IsRunning(502));

    runner().TurnOffTutorial(false);
    second->NextToSubTutorial();
    WorldMessenger::Publish(UIScope{}, Tick{});
    EXPECT_FALSE(has(502));
    EXPECT_FALSE(runner().IsShowing());
    expectFreeScreen();
}

TEST_F(Runner, AFailureOrAMissingWindowLeavesTheLessonUnrecorded) {
    expectTrouble("torn");
    const Routine fail = [](engine::Token) -> Task<> { throw std::runtime_error("torn"); };
    // The first lesson throws, the second asks for a window that is not open, and the third is
    // fulfilled at once. Reaching 503 thus proves that the runner got past both without recording
    // them.
    teach({lesson(501, [&](Made& step) { step.Add(Act{.work = fail}); }),
           lesson(502, [](Made& step) { step.Add(Talk{.gate = {.in = ModalIds::VAULT}, .lines = {First("skip")}}); }),
           lesson(503, [](Made& step) { step.Add(Wait{.until = [] { return true; }}); })});
    runUntil([] { return has(503); }, 4);
    EXPECT_FALSE(has(501) || has(502));
    expectFreeScreen();
}

TEST_F(Runner, TypesWholeCharactersInTheirColour) {
    const std::string line = "é*<3 <color=red>ab</color>c<";  // a key without words shows itself
    teach({lesson(501, [&](Made& step) { step.Add(Talk{.lines = {First(line)}, .characters = 1}); })});
    std::vector<std::string> seen;
    runUntil([&] {
        const std::string typed = find("_first/_talkText") ? text("_first/_talkText") : "";
        if (!typed.empty() && (seen.empty() || seen.back() != typed)) seen.push_back(typed);
        return bool(find("_goOnSign"));
    });
    // Eight visible characters, one step for each: é, <, 3, the space, a, b, c and <. The star and
    // the colour tags take no step. The assertion stops the test before the indexes below could
    // run past the end.
    ASSERT_EQ(seen.size(), 8u);
    // What follows stands there unseen, so no word jumps to another line.
    EXPECT_EQ(seen[0], "é<color=#00000000><3 abc<</color>");
    EXPECT_EQ(seen[1], "é<<color=#00000000>3 abc<</color>");
    // A coloured word stays in one piece, for Hindi joins its letters.
    EXPECT_EQ(seen[5], "é<3 <color=red>ab</color><color=#00000000>c<</color>");
    EXPECT_EQ(seen[7], "é<3 <color=red>ab</color>c<");
}

TEST_F(Runner, ARowIsScrolledIntoViewAndHinted) {
    raiseStall(1, 1);
    teach({});
    open(ModalIds::SETTINGS);
    // Twelve rows of 150 make 1800, three times the height of the template, so row11 has to be
    // scrolled to.
    engine.define("rows", R"(<template><Rect width="800" height="600"/>
        <image stretch="all" margin="-800" hit="true"/><scroll stretch="all">
        <button name="row$number" label="skip" height="150" repeat="12"/></scroll></template>)");
    const Ref<Object> rows = engine.load("rows");
    rows->setParent(find(ModalIds::SETTINGS).get(), false);
    runner().DefineButton("ROW", find("row11")->get<engine::Rect>());
    teach({lesson(501, [](Made& step) {
        step.Add(Focus{.gate = {.in = ModalIds::SETTINGS}, .control = Key("ROW"), .hint = {"conversation_1_1_4"}});
    })});
    followHand("row11", "lesson-hint");
    EXPECT_TRUE(has(501));
    EXPECT_LT(rows->findBelow<engine::ScrollView>()->verticalPosition(), 0.2f);
    EXPECT_TRUE(rows->findBelow<engine::ScrollView>()->enabled());
    EXPECT_FALSE(find("row11")->get<engine::Canvas>());
}

TEST_F(Runner, OnlyAHoleOverTheWorldLetsTapsThrough) {
    const Ref<Stall> stall = Get<GameplayManager>().CurrentStalls().at(0);
    teach({waiting(501)});
    runUntil([&] { return stall->object().active(); }, 20);
    run(5);  // the camera comes back from the film
    const engine::vec3 point = engine::mainCamera()->worldToScreen(stall->object().position());
    // The world point is measured from the bottom and a tap from the top: on a screen 1000 high, y
    // 300 becomes 700.
    const std::string place = formatText("{0} {1}", int(point.x), engine::screen().height() - int(point.y));
    tap(place);
    run(0.5f);
    EXPECT_FALSE(stall->UI()->IsShowing());
    runner().Overlay().FocusOnTarget(stall->object().position(), {3.5f, 3.5f}, {"Open it!", PositionType::Right, 20});
    run(0.5f);
    savePicture("lesson-spot");
    tap(place);
    run(0.5f);
    EXPECT_TRUE(stall->UI()->IsShowing());
}

TEST_F(Runner, TheRewardRunIsTaughtBesideTheStagesLessons) {
    hearTalk();
    StandInWindow::define(ModalIds::RECEIVE_STAGE_REWARDS_MODE);
    open(ModalIds::RECEIVE_STAGE_REWARDS_MODE);
    runner().StartQuickTutorial(TutorialId::INTRODUCE_RECEIVE_STAGE_REWARD_MODE);
    hearTalk();
    run(1);
    runner().DefineButton(TutorialKey::START_RECEIVE_STAGE_REWARD_MODE_BUTTON, find("_menuBtn")->get<engine::Rect>());
    followHand("_menuBtn");
    EXPECT_TRUE(knows(TutorialId::INTRODUCE_RECEIVE_STAGE_REWARD_MODE));
    // The quick lesson was recorded while the stage's own lesson kept its place.
    EXPECT_TRUE(runner().IsRunning(int(TutorialId::UNLOCK_UPGRADE)));
    runner().StartQuickTutorial(TutorialId::INTRODUCE_RECEIVE_STAGE_REWARD_MODE);
    EXPECT_FALSE(runner().QuickTut().IsShowing());
}

TEST_F(Runner, HintHandsFollowTheirRecords) {
    teach({});
    engine.define("hands", R"(<template>
        <object name="hard"><HardTutorialHand _tuts="LOOTING" _maxWorldId="1" _maxStageId="3"/><object name="_graphic"/></object>
        <object name="late"><HardTutorialHand _tuts="LOOTING" _maxWorldId="1" _maxStageId="0"/><object name="_graphic"/></object>
        <object name="both"><HardAndSoftTutorialHand _tuts="LOOTING" _softIds="PACK_PET" _maxWorldId="2"/><object name="_graphic"/></object>
        <object name="after"><SoftAndIgnoreHardTutorial _tuts="LOOTING" _softIds="PACK_PET"/><object name="_graphic"/></object>
        <object name="soft"><SoftTutorialHand _softIds="PACK_PET"/><object name="_graphic"/></object>
      </template>)");
    const Ref<Object> hands = engine.load("hands");
    // Names the hands whose graphic, their first child, is active, in template order with a space
    // after each name.
    const auto shown = [&] {
        std::string names;
        for (const Ref<Object>& hand : hands->children()) names += hand->child(0).active() ? hand->name() + " " : "";
        return names;
    };
    // The hand called late is left out: its bound of stage 0 lies before the player's first stage.
    EXPECT_EQ(shown(), "hard both soft ");
    teach({waiting(int(TutorialId::LOOTING))});
    // While the LOOTING lesson is open the purely soft hand steps back. No run() lies between
    // change and check, so the hands must answer at once.
    EXPECT_EQ(shown(), "hard both ");
    WorldMessenger::Publish(UIScope{}, Tick{});
    // With LOOTING recorded, hard has done its work, both stays on for its soft id, and after and
    // soft may show.
    EXPECT_EQ(shown(), "both after soft ");
    player().PlayerTrackingOperation->CompleteSoftTutorialId(TutorialSoftId::PACK_PET);
    EXPECT_EQ(shown(), "");
}

}  // namespace
}  // namespace Runtime::Lesson
