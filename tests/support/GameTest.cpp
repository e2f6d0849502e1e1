#include "support/GameTest.h"

#include <unistd.h>

#include <fstream>

#include "app/launch/VideoPlayerManager.h"
#include "core/ids/WindowIds.h"

namespace Runtime {

void GameTest::prepare(const std::string& settings) {
    end();
    std::ofstream(folder_ / "settings.json") << settings;
    game_ = std::make_unique<Game>(engine::Settings(folder_ / "settings.json"),
                                   engine::Folders{folder_ / "data", folder_ / "hosted"});
}

void GameTest::reachHome() {
    runUntil(
        [&] {
            usleep(100);  // stores work beside the frames
            if (find("cut-scenes/_skipButton")) Get<VideoPlayerManager>().ForceStop();
            return isAtHome();
        },
        60);
}

void GameTest::end() {
    if (!game_) return;
    engine.quit();
    engine.unload();
    game_.reset();
}

void GameTest::kill() {
    std::filesystem::copy(folder_ / "data", folder_ / "left", std::filesystem::copy_options::recursive);
    end();
    std::filesystem::remove_all(folder_ / "data");
    std::filesystem::rename(folder_ / "left", folder_ / "data");
}

bool GameTest::isAtHome() const {
    return find(ScreenIds::HOME) && !find(ActivityIds::LOADING) && !find("cut-scenes/_videoContainer");
}

}  // namespace Runtime
