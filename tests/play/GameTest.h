#pragma once
#include "TempFolder.h"
#include "core/Get.h"
#include "engine/services/Services.h"
#include "support/EngineTest.h"

namespace Runtime {

/// The whole game as a newcomer starts it, without a screen.
class GameTest : public engine::EngineTest {
protected:
    GameTest() {
        engine.load("game");
    }
    ~GameTest() override { engine.unload(); }

private:
    TempFolder folder_;
    engine::Services services_{engine::Settings(), {folder_ / "data", folder_ / "hosted"}};
    engine::Installed<Singles> singles_;
};

}  // namespace Runtime
