#include "core/l10n/LocalizationManager.h"
#include "support/EveryWindow.h"
#include "support/FeatureTest.h"
#include "support/LatePlayer.h"

namespace Runtime {
namespace {

using EveryWindowTest = FeatureTest;

TEST_F(EveryWindowTest, OpensForALatePlayerAndClosesAgain) {
    LocalizationManager::SetLanguage("German");  // its long words find the places that are too small
    restartWithRemote(LatePlayer::Events());
    LatePlayer::Make();
    restart();
    LatePlayer::FinishStage();
    closeWindows();
    for (const OpenableWindow& window : EveryWindow()) {
        SCOPED_TRACE(window.id);
        EXPECT_NO_THROW(EXPECT_TRUE(finish(Visit(window, 1), 20)));
    }
}

}  // namespace
}  // namespace Runtime
