#include "support/WindowTest.h"

#include "app/ui/BaseModal.h"
#include "core/audio/AudioManager.h"
#include "engine/audio/AudioSource.h"

namespace Runtime {

WindowTest::WindowTest() {
    WorldMessenger::Initialize();
    engine.load("interface");
    engine::Ref<engine::Object> sound = engine::scene().create("audio");
    sound->add<AudioManager>();
    engine::scene().add(*sound);
    finish(windows().Initialize());
}

void WindowTest::open(const std::string& modalId, engine::Ref<IModalData> data) {
    if (!data) data = engine::make<EmptyModalData>();
    finish(WorldMessenger::PublishAsync(UIScope{}, ShowModalMessage{modalId, data, true, true}));
    ASSERT_TRUE(find(modalId)) << modalId << " didn't open";
}

void WindowTest::savePictures(const std::string& name) {
    for (const int height : {1920, 2400}) {
        engine::screen().setResolution(1080, height, false);
        engine.openWindow({.title = name, .size = {1080, height}, .offscreen = true});
        run(0.1f);
        savePicture(height > 2000 ? name + "-tall" : name);
    }
}

}  // namespace Runtime
