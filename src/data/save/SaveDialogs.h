#pragma once
#include <functional>
#include <string>

#include "engine/task/Task.h"

namespace Runtime {

/// What the player sees of loading and saving. The interface puts its windows in; without one nothing is blocked, and
/// every question is answered with no. A question ends when it is answered or closed; it waits its turn by itself.
struct SaveDialogs {
    /// Each true is followed by one false.
    std::function<void(bool)> Block = [](bool) {};
    /// May the account's progress replace the one on this device?
    std::function<engine::Task<bool>()> ConfirmLogin = []() -> engine::Task<bool> { co_return false; };
    /// Another device saved the player last: may this one take over? The question says what is lost by it.
    std::function<engine::Task<bool>(std::string deviceModel, std::string question)> ConfirmChangeDevice =
        [](auto, auto) -> engine::Task<bool> { co_return false; };
    /// A document began anew after damage: may this player replace the one in the cloud?
    std::function<engine::Task<bool>()> ConfirmUpload = []() -> engine::Task<bool> { co_return false; };
    /// Comes before another player takes the place of this one: what the windows still pay or take is his.
    std::function<engine::Task<>()> EndWindows = []() -> engine::Task<> { return {}; };

    static SaveDialogs Current;

    struct Blocked {
        Blocked() { Current.Block(true); }
        ~Blocked() { Current.Block(false); }
        Blocked(const Blocked&) = delete;
    };
    /// For what the player has asked for: nothing else is tapped until the answer is there, and he sees that he waits.
    template <class T>
    static engine::Task<T> Await(engine::Task<T> request) {
        const Blocked blocked;
        co_return co_await request;
    }
};

inline SaveDialogs SaveDialogs::Current;

}  // namespace Runtime
