#include "core/assets/PoolManager.h"
#include "core/config/GameConfig.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/time/TimeManager.h"
#include "core/tracking/FirebaseManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

struct AccountWindow : WindowTest {
    AccountWindow() {
        engine::Ref<engine::Object> object = engine::scene().create("game");
        object->add<TimeManager>();
        object->add<PoolManager>();
        object->add<GameConfig>();
        object->add<FirebaseManager>();
        engine::scene().add(*object);
        Get<TimeManager>().StartUpdateTime();
        finish(Get<RemoteConfigManager>().Initialize());
        Get<SaveLoadManager>().Initialize();
        Get<SaveLoadManager>().CreateOrInitPlayer();
        finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
    }
};

TEST_F(AccountWindow, Pictures) {
    open(ModalIds::SAVE_LOAD);
    run(1);
    savePictures("account-signed-out");
    tap("_loginWithGoogleButton");
    run(1);
    savePictures("account-panel");
}

}  // namespace
}  // namespace Runtime
