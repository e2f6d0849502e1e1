#pragma once
#include <benchmark/benchmark.h>

#include <filesystem>

#include "core/Get.h"
#include "engine/app/Engine.h"
#include "engine/services/Services.h"

/// The whole game on a device of its own: from nothing to the home screen, in real time, as a player sees it.
struct RunningGame {
    engine::Engine engine;
    const engine::Services services;
    const engine::Installed<Runtime::Singles> singles;

    /// `isSeen`: drawn at 540 x 960. `remote`: values in place of the shipped ones, as JSON.
    RunningGame(const std::filesystem::path& folder, bool isSeen, std::string remote = {});
    ~RunningGame();

    void draw();  ///< ends when the picture is there
};

/// An empty folder that goes with the measurement.
struct DeviceFolder {
    std::filesystem::path path;
    explicit DeviceFolder(const char* name) : path(std::filesystem::temp_directory_path() / name) { clear(); }
    ~DeviceFolder() { clear(); }
    void clear() const { std::filesystem::remove_all(path); }
};
