/*
 * Puts the save questions to the player through SaveDialogs::Current and answers each by button or
 * back key, checking the bool that comes back. Two login questions overlap, so queueing for the
 * window is covered as well.
 */
#include "ui/save/SaveQuestions.h"

#include "support/WindowTest.h"
#include "ui/common/Words.h"

namespace Runtime {
namespace {

struct SaveQuestionsTest : WindowTest {
    void waitForWindow() {
        runUntil([] { return windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    }
};

TEST_F(SaveQuestionsTest, AreAnswered) {
    auto answer = SaveDialogs::Current.ConfirmChangeDevice("Pocket 3000", Words("different_device_warning"));
    waitForWindow();
    savePictures("difference-device");
    tap("ui-modal-save-load-difference-device-warning/_confirmButton");
    EXPECT_TRUE(finish(answer));
    // The old window must be gone first, or waitForWindow could return on it instead of the login
    // question.
    runUntil([] { return !windows().IsOpenedAModal(); });

    answer = SaveDialogs::Current.ConfirmLogin();
    waitForWindow();
    const auto second = SaveDialogs::Current.ConfirmLogin();  // its window is taken: it waits
    run(1);
    // The back key answers the first question with false and frees the window for the second.
    WorldMessenger::Publish(UIScope{}, BackKeyMessage{});
    EXPECT_FALSE(finish(answer));
    waitForWindow();
    savePictures("confirm-login");
    tap("ui-modal-confirm-action-custom/confirmButton");
    EXPECT_TRUE(finish(second));
}

}  // namespace
}  // namespace Runtime
