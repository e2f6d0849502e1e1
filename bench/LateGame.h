#pragma once
#include "RunningGame.h"

/// The game of a late player (tests/support/LatePlayer.h), at home with no window open.
struct LateGame : RunningGame {
    LateGame(const std::filesystem::path& folder, bool isSeen);

    void step();
    double stepTimed();  ///< seconds
    void play(float seconds);
    template <class T>
    T finish(engine::Task<T> task) {
        while (!task.isDone()) step();
        return task.result();
    }
    void closeWindows();
    void openCrates();  ///< in which machines and workers come

    void lootByItself();
    void enterEventMap();
    void startArenaFight();

    int framesPerPicture = 0;  ///< 0: only draw() draws
};
