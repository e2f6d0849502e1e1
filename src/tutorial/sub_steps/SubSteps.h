// The kinds of sub-step that lessons are made of, each set up by a record (../README.md).
#pragma once
#include <functional>

#include "core/bus/WorldMessenger.h"
#include "core/types/Tutorials.h"
#include "tutorial/TutorialStepController.h"
#include "tutorial/overlay/TalkPanel.h"
#include "tutorial/overlay/TutorialOverlay.h"

namespace Runtime::Lesson {

using Condition = std::function<bool()>;
using Routine = std::function<engine::Task<>(engine::Token)>;  ///< the token ends with the sub-step

/// A message that ends a sub-step: `Message<UpdatedUpgradeMessage>(DataScope{})`.
using Ending = std::function<engine::Subscription(std::function<void()> end)>;
template <class Record, class Scope>
Ending Message(Scope scope, std::function<bool(const Record&)> fits = {}) {
    return [=](std::function<void()> end) {
        return WorldMessenger::Subscribe<Record>(scope, [=](const Record& message) {
            if (!fits || fits(message)) end();
        });
    };
}

/// When and where a talk or a focus has its turn. Left empty: as soon as no window is open.
struct Gate {
    Condition when;                  ///< until then the game goes on undisturbed
    bool showsWhileWaiting = false;  ///< popups hold back already meanwhile
    Condition skipIf;                ///< on to the next sub-step instead
    Routine prepare;
    std::vector<std::string> over;  ///< modals that may be on top; for any other it waits until the player closes it
    std::string in;                 ///< instead: the modal that it belongs to, which the tap before has opened
    Condition needs;                ///< at its turn; without it the lesson is left
    bool interrupts = false;        ///< comes with the next tap, which waits for this lesson, not while he reads
};

struct Scroll {
    std::function<engine::vec3()> to;  ///< none when empty
    float speed = 5;
};

/// Lines on the talk panel.
struct Talk {
    Gate gate;
    std::vector<TalkContent> lines;
    int characters = 2;
    int firstCharacterId = 1, secondCharacterId = 2;
    bool hidesHome = false;
    Scroll scroll;
    Routine before;  ///< the first line, once the camera is there
    std::function<engine::Task<>(int count, engine::Token)> afterLine;
    Routine after;  ///< the last line, before the camera goes back
    Scroll scrollBack;
    std::function<void()> onExit;  ///< however it ends
};
inline TalkContent First(std::string key) { return {true, std::move(key)}; }
inline TalkContent Second(std::string key) { return {false, std::move(key)}; }

/// The name under which a window has defined a control; with an id for those that each item has.
class Key {
public:
    Key() = default;
    Key(std::string name);
    Key(TutorialKey key);
    Key(TutorialKey key, int64_t id);
    Key(TutorialKey key, int64_t (*id)());  ///< asked when its turn has come
    Key(std::string (*name)());             ///< likewise

    explicit operator bool() const { return bool(_name); }
    std::string Name() const { return _name(); }

private:
    std::function<std::string()> _name;
};

enum class Hand { None, Up, Down };  ///< where it points

/// Darkens the screen around a control, which alone takes taps. Its tap does what it always does, and goes on.
struct Focus {
    Gate gate;
    float pause = 0;  ///< seconds under the block first, for lists that still settle
    Key control;
    Key framed;  ///< if the hole is to lie around another one
    engine::vec2 border{10}, offset{0};
    Key second;  ///< gets a hole too
    engine::vec2 secondBorder{30};
    Hand hand = Hand::Up;
    float handShift = 0;
    TutorialHint hint;  ///< its text is a key
    bool inWorldSpace = false, useBlackLayer = true;
    std::function<void()> onTap;
    Ending endsOn;         ///< instead of the tap
    float looksFor = 0;    ///< seconds; above 0 the control is only shown, and a missing one is passed over
    Condition looksUntil;  ///< after those seconds
};

/// Goes on with a message, or once a condition holds.
struct Wait {
    Ending on;
    Condition until;
    Condition blocksWhile;  ///< asked in each frame
    bool shows = false;     ///< popups hold back also while it doesn't block
    std::string in;         ///< the lesson is left when the player closes this modal
};

/// Does something by itself, then goes on.
struct Act {
    Routine work;
    bool blocks = true;
    float pause = 0;  ///< afterwards
};

engine::Ref<TutorialSubStepController> MakeSubStep(Talk talk);
engine::Ref<TutorialSubStepController> MakeSubStep(Focus focus);
engine::Ref<TutorialSubStepController> MakeSubStep(Wait wait);
engine::Ref<TutorialSubStepController> MakeSubStep(Act act);

}  // namespace Runtime::Lesson
