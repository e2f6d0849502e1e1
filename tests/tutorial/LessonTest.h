#pragma once
#include "app/ui/UIManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "support/FeatureTest.h"
#include "support/Pupil.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime {

/// A new player who is taught.
class LessonTest : public FeatureTest {
protected:
    LessonTest() : FeatureTest("{}", Lessons::Taught) {}

    static TutorialManager& runner() { return Get<TutorialManager>(); }
    static bool knows(TutorialId lesson) { return player().PlayerTrackingOperation->IsCompletedTutorialId(lesson); }
    static void record(std::initializer_list<TutorialId> lessons) {
        for (const TutorialId lesson : lessons) player().PlayerTrackingOperation->CompleteTutorialId(lesson, true);
    }

    /// Waits for a talk and taps it to its end. With a name, its first line is drawn.
    void hearTalk(const std::string& picture = "", Place place = Place::current()) {
        if (!runUntil(Pupil::IsTalkShown, 20, place)) return;
        if (!picture.empty() && runUntil([] { return bool(find("_goOnSign")); }, 10, place)) savePicture(picture);
        runUntil([&] { return !Pupil::IsTalkShown() || !pupil.Follow(); }, 20, place);
        run(0.05f);
    }

    /// Waits until the hand points at this control, and taps where it points.
    void followHand(const std::string& control, const std::string& picture = "", Place place = Place::current()) {
        if (!runUntil([&] { return Pupil::PointedAt() == control; }, 10, place)) return;
        run(0.35f);
        if (!picture.empty()) savePicture(picture);
        pupil.Follow();
        run(0.1f);
    }

    /// The same for the control that a window has defined under this name.
    void followHandTo(const Lesson::Key& key, const std::string& picture = "", Place place = Place::current()) {
        const auto isLifted = [&] {
            const auto control = runner().TryGetButton(key.Name());
            return control &&
                   (runner().Overlay().Lifted() == control || runner().QuickTut().Overlay().Lifted() == control);
        };
        if (runUntil(isLifted, 15, place)) followHand(Pupil::PointedAt(), picture, place);
    }

    void expectFreeScreen() {
        EXPECT_FALSE(Pupil::IsBlocked());
        EXPECT_FALSE(Get<UIManager>().RestrictByTutorial());
        EXPECT_TRUE(isAtHome());
    }

    Pupil pupil;
};

}  // namespace Runtime
