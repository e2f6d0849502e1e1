#pragma once
#include <string>

#include "engine/task/Task.h"

namespace Runtime {

/// Somebody late in the game, for tests and measurements: in the last stage that has a map, with every feature open,
/// every event in season, and some of everything there is to own.
///
///     restartWithRemote(LatePlayer::Events());
///     LatePlayer::Make();
///     restart();
///     LatePlayer::FinishStage();
struct LatePlayer {
    static std::string Events();  ///< remote values with which all events run at any time
    /// Makes one of the player at home and saves him; he begins with the next start. `kinds`: he owns at most so many
    /// costumes, pets and the like.
    static void Make(size_t kinds = 1000);
    static void FinishStage();             ///< after that start: every stall at its highest level, every upgrade bought
    static engine::Task<> LearnLessons();  ///< all of them count as shown
    static void RaiseStall(int stallId, int level);  ///< to this level, for nothing; those before it are opened
};

}  // namespace Runtime
