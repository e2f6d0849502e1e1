#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Get.h"
#include "core/ids/WindowIds.h"
#include "core/resources/ResourceId.h"
#include "data/save/SaveLoadManager.h"
#include "engine/scene/Object.h"

namespace Runtime {

/// A control that is worth a tap although neither its words nor a red dot ask for one, or isn't although they do. Each
/// feature names its own in a source of this folder:
///
///     static const Habits arena{{ModalIds::PVP_ARENA_GAME, "_fightButton", Habit::Always, IsWeaker}};
struct Habit {
    std::string_view window;   ///< its id, for one with several looks without their number
    std::string_view control;  ///< its name; "shop/_entryBtn" stands somewhere below an object "shop". "" is none: stay
    bool (*isDue)() = Always;
    bool (*isRight)(const engine::Object& control) = [](const engine::Object&) { return true; };  ///< of several

    static bool Always() { return true; }
    static bool Never() { return false; }
};

class Habits {
public:
    Habits(std::initializer_list<Habit> habits) { All().insert(All().end(), habits); }

    static const Habit* For(const std::string& window, const engine::Object& control);
    static bool ShouldStayIn(const std::string& window);  ///< something goes on there that is worth waiting for

private:
    static std::vector<Habit>& All() {
        static std::vector<Habit> all;
        return all;
    }
};

bool WantsAd();  ///< one every few minutes
void NoteAd();
bool Owns(ResourceId id, int amount = 1);
bool Sees(std::string_view control);  ///< found as a finger finds it: engine/app/Finger.h

}  // namespace Runtime
