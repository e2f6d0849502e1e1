#pragma once
#include "app/ui/UIManager.h"
#include "data/documents/PlayerData.h"
#include "data/documents/PlayerGeneralData.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "support/FeatureTest.h"
#include "support/Pupil.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/sub_steps/SubSteps.h"

namespace Runtime {

/// What following lessons adds to a fixture of the whole game.
template <class Fixture>
class Taught : public Fixture {
protected:
    using Place = std::source_location;
    using Fixture::find, Fixture::isAtHome, Fixture::player, Fixture::run, Fixture::runUntil, Fixture::savePicture;

    Taught()
        requires std::same_as<Fixture, FeatureTest>
        : Fixture("{}", Fixture::Lessons::Taught) {}
    Taught() = default;

    /// For a fixture that has begun with all lessons recorded: from the next start on the missing ones are taught.
    void forget(std::initializer_list<TutorialId> ids) {
        this->lessons = Fixture::Lessons::Taught;
        for (const TutorialId id : ids) player().PlayerData->General()->CompletedTutorialIds.remove(int(id));
    }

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

using LessonTest = Taught<FeatureTest>;  ///< a new player

}  // namespace Runtime
