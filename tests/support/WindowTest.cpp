/*
 * Prepares a game that can show windows: prefabs are loaded before the window manager and splash
 * screen are initialized, and open() then sends a show message and checks that the modal is there.
 */
#include "support/WindowTest.h"

#include "app/ui/BaseModal.h"
#include "app/ui/SplashScreen.h"

namespace Runtime {

WindowTest::WindowTest() {
    WorldMessenger::Initialize();
    engine.load("interface");
    engine.define("sounds", R"(
        <template>
            <AudioManager/>
            <object name="_musicAudioSource"><AudioSource/></object>
            <object name="_sfxLoopAudioSource"><AudioSource/></object>
        </template>)");
    engine.load("sounds");
    finish(windows().Initialize());
    Get<SplashScreen>().Initialize(false, false);
}

void WindowTest::open(const std::string& modalId, engine::Ref<IModalData> data) {
    // The message carries a data object even when the caller has none to give.
    if (!data) data = engine::make<EmptyModalData>();
    finish(WorldMessenger::PublishAsync(UIScope{}, ShowModalMessage{modalId, data, true, true}));
    ASSERT_TRUE(find(modalId)) << modalId << " didn't open";
}

void WindowTest::savePictures(const std::string& name) { fit.savePictures(name); }

}  // namespace Runtime
