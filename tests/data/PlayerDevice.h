#pragma once
#include <gtest/gtest.h>

#include <memory>

#include "core/Get.h"
#include "core/config/GameConfig.h"
#include "core/time/TimeManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/save/SaveLoadManager.h"
#include "engine/assets/Catalogue.h"
#include "engine/frame/Core.h"
#include "engine/services/Services.h"
#include "support/TempFolder.h"

namespace Runtime {

/// A device with the game on it, without any window: stores in a folder, a hosted database that several devices may
/// share, a clock that follows the frames. Rules over saved data are tested on it, too.
class PlayerDevice {
public:
    struct User final : engine::SignIn {
        std::optional<SignIn::User> user;
        std::optional<SignIn::User> currentUser() const override { return user; }
    };

    explicit PlayerDevice(const std::filesystem::path& hosted) : hosted_(hosted) { start(); }
    ~PlayerDevice() { engine::DateTime::setClock({}); }

    /// Ends the process without any warning and starts the game again, with nothing but what was on the disk.
    void kill() {
        const std::filesystem::path disk = folder_ / ("disk" + std::to_string(++starts_)).c_str();
        std::filesystem::copy(data_, disk, std::filesystem::copy_options::recursive);
        data_ = disk;
        start();
    }

    /// Starts the game as the launch does, up to the loaded player.
    SaveLoadStateType load() {
        const bool isNew = manager().CreateOrInitPlayer();
        const bool fromCloud = isNew && signIn.user && !signIn.user->isAnonymous;
        return finish(Get<AuthenticationManager>().LoadPlayer(!fromCloud, false, fromCloud, false)).State;
    }

    void run(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) step();
    }
    void step() {
        now += engine::TimeSpan::fromSeconds(0.05);
        game_->core.step(0.05f);
        engine::the<engine::Preferences>().finishBackground();  // the game's time runs faster than the disk
    }
    /// Waits for a task; the hosted database works on a thread of its own.
    template <class T>
    T finish(engine::Task<T> task) {
        for (int i = 0; i < 20000 && !task.isDone(); ++i) {
            game_->core.step(0);
            usleep(50);
        }
        return task.result();
    }

    static SaveLoadManager& manager() { return Get<SaveLoadManager>(); }

    engine::DateTime now = engine::DateTime(2026, 3, 2, 12, 0, 0, engine::DateTime::Mark::Utc);
    User signIn;

private:
    struct Game {
        Game(const engine::Folders& folders, User& user) : services(engine::Settings(), folders), provided(user) {}
        engine::Core core;
        engine::Installed<engine::Catalogue> catalogue{engine::Catalogue::findFolder()};
        engine::Services services;
        engine::Provided<engine::SignIn> provided;
        engine::Installed<Singles> singles;
    };

    void start() {
        game_.reset();
        engine::DateTime::setClock([this] { return now; });
        game_ = std::make_unique<Game>(engine::Folders{data_, hosted_}, signIn);
        engine::Ref<engine::Object> object = engine::scene().create("game");
        object->add<TimeManager>();
        object->add<GameConfig>();
        engine::scene().add(*object);
        Get<TimeManager>().StartUpdateTime();
        manager().Initialize();
    }

    TempFolder folder_;
    std::filesystem::path data_ = folder_ / "disk0";
    std::filesystem::path hosted_;
    std::unique_ptr<Game> game_;
    int starts_ = 0;
};

}  // namespace Runtime
