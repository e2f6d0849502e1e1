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
    if (!data) data = engine::make<EmptyModalData>();
    finish(WorldMessenger::PublishAsync(UIScope{}, ShowModalMessage{modalId, data, true, true}));
    ASSERT_TRUE(find(modalId)) << modalId << " didn't open";
}

void WindowTest::savePictures(const std::string& name) {
    constexpr int tall = 2400;
    if (!engine.window()) engine.openWindow({.title = "test", .size = {1080, tall}, .offscreen = true});
    for (const int height : {1920, tall}) {
        engine::screen().setResolution(1080, height, false);
        run(0.1f);
        engine.picture();  // letters and sprites met for the first time are there in the next one
        engine::Picture picture = engine.picture();
        picture.pixels.erase(picture.pixels.begin(), picture.pixels.begin() + 1080 * 4 * (tall - height) / 2);
        picture.pixels.resize(size_t(1080) * 4 * height);
        picture.size.y = height;
        const std::filesystem::path folder = engine.assets().parent_path() / "build" / "pictures";
        std::filesystem::create_directories(folder);
        engine::writePng(picture, folder / (name + (height == tall ? "-tall.png" : ".png")));
    }
}

}  // namespace Runtime
