#pragma once
#include <functional>

#include "engine/task/Task.h"

namespace Runtime {

struct Reloads;

struct GameReload {
    /// Starts the game anew in place, behind the loading screen: `prepare` loads the player with whom it goes on. False
    /// when that failed; the player is told.
    static engine::Task<bool> Run(std::function<engine::Task<>()> prepare = {});

    /// Whether another player may be about to take this one's place: what he is granted now would go with him.
    static bool IsUnderWay();
    /// Says so as long as it lives.
    class UnderWay {
    public:
        UnderWay();
        ~UnderWay();
        UnderWay(const UnderWay&) = delete;
        UnderWay& operator=(const UnderWay&) = delete;

    private:
        engine::Ref<Reloads> _reloads;
    };
};

}  // namespace Runtime
