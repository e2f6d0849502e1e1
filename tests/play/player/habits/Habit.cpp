/*
 * Looks up habits in the list that the static Habits objects fill as they are constructed, and
 * answers the questions their conditions ask. For gives the first entry that fits and leaves isDue
 * and isRight to its caller, while ShouldStayIn asks isDue itself.
 */
#include "play/player/habits/Habit.h"

#include <algorithm>

#include "data/operations/PlayerResourceOperation.h"
#include "engine/app/Finger.h"
#include "engine/frame/FrameLoop.h"

namespace Runtime {

using engine::Object;

/// "_slots" is any of them, "_slots[2]" the third.
static bool IsNamed(std::string_view wanted, std::string_view name) {
    return name == wanted || name.substr(0, name.find('[')) == wanted;
}

// Compares the path from its last name upwards. For "shop/_entryBtn" the control itself must be
// "_entryBtn"; then its ancestors are searched for "shop", and levels between the two are skipped.
static bool Fits(const Habit& habit, const Object& control) {
    std::string_view names = habit.control;
    for (const Object* object = &control; object; object = object->parent()) {
        const size_t slash = names.rfind('/');
        const bool isMatch = IsNamed(names.substr(slash + 1), object->name());
        if (!isMatch && object == &control) return false;
        if (isMatch && slash == names.npos) return true;
        if (isMatch) names = names.substr(0, slash);
    }
    return false;
}

/// Some windows have several looks, told apart by a number.
static bool IsOf(const Habit& habit, std::string_view window) {
    if (!window.starts_with(habit.window)) return false;
    const std::string_view look = window.substr(habit.window.size());
    // "-2" is a look, "-12" or "-x" is not, so a longer id with the same beginning isn't mistaken
    // for this window.
    return look.empty() || (look.size() == 2 && look[0] == '-' && std::isdigit(static_cast<unsigned char>(look[1])));
}

bool Habits::ShouldStayIn(const std::string& window) {
    return std::ranges::any_of(
        All(), [&](const Habit& habit) { return habit.control.empty() && IsOf(habit, window) && habit.isDue(); });
}

const Habit* Habits::For(const std::string& window, const Object& control) {
    for (const Habit& habit : All())
        if (IsOf(habit, window) && Fits(habit, control)) return &habit;
    return nullptr;
}

static double lastAd = -1;

bool WantsAd() {
    constexpr double PAUSE = 180;
    const double now = engine::frameTime().time;
    // An ad noted at 100 s is followed by the next after 280 s.
    return lastAd < 0 || now < lastAd || now > lastAd + PAUSE;  // time begins anew with each game
}

void NoteAd() { lastAd = engine::frameTime().time; }

bool Sees(std::string_view control) { return bool(engine::finger::find(control)); }
bool Owns(ResourceId id, int amount) {
    return Get<SaveLoadManager>().PlayerResourceOperation->GetResource(id) >= amount;
}

}  // namespace Runtime
