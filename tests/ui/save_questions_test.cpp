#include "ui/save/SaveQuestions.h"

#include "app/ui/SplashScreen.h"
#include "data/save/SaveDialogs.h"
#include "support/WindowTest.h"

namespace Runtime {
namespace {

struct SaveQuestions : WindowTest {
    SaveQuestions() {
        Get<SplashScreen>().Initialize(false, false);
        ConnectSaveDialogs();
    }
    ~SaveQuestions() override {
        SaveDialogs::Block = [](bool) {};
        SaveDialogs::ConfirmLogin = []() -> engine::Task<bool> { co_return false; };
        SaveDialogs::ConfirmChangeDevice = [](std::string) -> engine::Task<bool> { co_return false; };
    }
    void waitForWindow() {
        runUntil([] { return windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    }
};

TEST_F(SaveQuestions, AreAnswered) {
    auto answer = SaveDialogs::ConfirmChangeDevice("Pocket 3000");
    waitForWindow();
    savePictures("difference-device");
    tap("ui-modal-save-load-difference-device-warning/_confirmButton");
    EXPECT_TRUE(finish(answer));
    runUntil([] { return !windows().IsOpenedAModal(); });

    answer = SaveDialogs::ConfirmLogin();
    waitForWindow();
    const auto second = SaveDialogs::ConfirmLogin();  // its window is taken: it waits
    run(1);
    WorldMessenger::Publish(UIScope{}, BackKeyMessage{});
    EXPECT_FALSE(finish(answer));
    waitForWindow();
    savePictures("confirm-login");
    tap("ui-modal-confirm-action-custom/confirmButton");
    EXPECT_TRUE(finish(second));
}

}  // namespace
}  // namespace Runtime
