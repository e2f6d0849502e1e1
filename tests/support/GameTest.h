#pragma once
#include <memory>

#include "core/Get.h"
#include "engine/services/Services.h"
#include "support/EngineTest.h"
#include "support/FitCheck.h"
#include "support/TempFolder.h"

namespace Runtime {

/// The whole game as players get it, on a device of its own that it can be started on again.
///
///     TEST_F(HomeTest, OpensTheShop) {
///         start();
///         tap("ui-screen-home/_shopButton");
///     }
class GameTest : public engine::EngineTest {
protected:
    /// Unless a test asks for them, every player has the lessons behind him.
    enum class Lessons { Recorded, Taught };

    explicit GameTest(Lessons lessons = Lessons::Recorded) : lessons(lessons) {}
    ~GameTest() override { end(); }

    /// From the first picture to the home screen; films are skipped. `settings` are those of the installation, as JSON.
    void start(const std::string& settings = "{}") {
        prepare(settings);
        engine.load("game");
        reachHome();
    }
    void prepare(const std::string& settings = "{}");  ///< everything but the scene
    void reachHome();
    /// As EngineTest's. Buttons of the home screen that are folded away are brought out first.
    void tap(const std::string& where, Place place = Place::current());
    /// The player closes the game.
    void end();
    /// The game ends without a warning: only what has reached the device is left.
    void kill();

    bool isAtHome() const;
    std::filesystem::path dataFolder() const { return folder_ / "data"; }

    Lessons lessons;       ///< counts from the next start on
    FitCheck fit{engine};  ///< watches all that the test brings to the screen

private:
    struct Game {
        Game(const engine::Settings& settings, const engine::Folders& folders) : services(settings, folders) {}
        engine::Services services;
        engine::Installed<Singles> singles;
        engine::CancelSource life;
    };

    TempFolder folder_;
    std::unique_ptr<Game> game_;
};

}  // namespace Runtime
