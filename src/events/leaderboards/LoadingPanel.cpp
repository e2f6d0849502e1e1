#include "events/leaderboards/LoadingPanel.h"

#include "app/ui/BlockScreen.h"
#include "app/ui/Window.h"
#include "core/util/FieldLists.h"
#include "data/cloud/AuthenticationManager.h"
#include "engine/base/Log.h"
#include "engine/controls/Slider.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/NetworkChecker.h"

namespace Runtime {
namespace {

Task<bool> HaveAccount() {
    if (!Get<AuthenticationManager>().NotHaveAccount()) co_return true;
    try {
        const BlockScreen::Blocked blocked;
        co_await engine::the<engine::SignIn>().signInAnonymously();
    } catch (const std::exception& problem) {
        engine::log::warning(std::string("nobody could be signed in: ") + problem.what());
        co_return false;
    }
    Get<AuthenticationManager>().SetUpPlayerIdAndNotReload();
    co_return true;
}

Task<bool> Succeeds(LoadingPanel::Work work) {
    try {
        co_return co_await work();
    } catch (const std::exception&) {
        engine::log::exception("a leaderboard could not be loaded");
    }
    co_return false;
}

}  // namespace

COMPONENT(LoadingPanel);

void LoadingPanel::describe(engine::Fields<LoadingPanel>& f) {
    FIELD_LIST(LoadingPanel, _loadingTitleText, _retryLoadingButton, _loadingProgressBarSlider,
               _fakeLoadingProgressMinDuration, _fakeLoadingProgressMaxDuration)
}

void LoadingPanel::Load(Work work, Show show) {
    BeginLife();
    // The button is there only after a failure, so one load runs at a time.
    UIExtensions::SetClickListener(_retryLoadingButton, [=, this] { run(CheckLoadCloudData(work, show)); });
    run(CheckLoadCloudData(work, show));
}

void LoadingPanel::Cover(Show show) {
    BeginLife();
    run(ShowAndFill(show));
}

Task<> LoadingPanel::CheckLoadCloudData(Work work, Show show) {
    co_await StopOnClose();
    DisplayBar();
    run(RunFakeProgressAsync());
    co_await UIManager::Idle(Life());  // what is said while windows move is dropped
    const bool isConnected = co_await Get<NetworkChecker>().CheckConnectionAsync();
    if (!isConnected) co_return co_await Fail(true);
    const bool hasAccount = co_await HaveAccount();
    if (!hasAccount) co_return co_await AskToSignIn();
    const bool isLoaded = co_await Succeeds(work);
    if (!isLoaded) co_return co_await Fail(false);
    if (show) co_await show();
    object().setActive(false);
}

Task<> LoadingPanel::ShowAndFill(Show show) {
    co_await StopOnClose();
    DisplayBar();
    const Task<> bar = RunFakeProgressAsync();
    co_await show();
    co_await bar;
    object().setActive(false);
}

Task<> LoadingPanel::RunFakeProgressAsync() {
    co_await Newest();
    const float duration = engine::Random::range(_fakeLoadingProgressMinDuration, _fakeLoadingProgressMaxDuration);
    for (float elapsed = 0; elapsed < duration; elapsed += engine::frameTime().unscaledDelta) {
        _loadingProgressBarSlider->setValue(elapsed / duration);
        co_await engine::nextFrame();
    }
    _loadingProgressBarSlider->setValue(1);
}

void LoadingPanel::DisplayLoadingMessage(const std::string& text, bool retryButton) {
    object().setActive(true);
    _loadingTitleText->setText(text);
    _retryLoadingButton->object().setActive(retryButton);
    _loadingProgressBarSlider->object().setActive(false);
}

void LoadingPanel::DisplayBar() {
    DisplayLoadingMessage(Words("loading_ranking") + "...", false);
    _loadingProgressBarSlider->object().setActive(true);
}

Task<> LoadingPanel::Fail(bool isTold) {
    const std::string text = Words(LocalizeKeys::KEY_PVP_FAILED_TO_LOAD);
    DisplayLoadingMessage(text, true);
    if (isTold) return {};
    const auto data = make<ConfirmActionData>(Words(LocalizeKeys::KEY_NOTIFICATION), text);
    return UIManager::ShowWhenIdle(ModalIds::CONFIRM_ACTION, data, Life());
}

Task<> LoadingPanel::AskToSignIn() {
    const std::string text = Words(LocalizeKeys::KEY_PVP_NEED_SIGN_IN);
    DisplayLoadingMessage(text, false);
    const auto data = make<ConfirmActionData>(
        Words(LocalizeKeys::KEY_NOTIFICATION), text, nullptr, [] { OpenModal(ModalIds::SETTINGS); }, Words("sign_in"),
        Words("cancel"));
    return UIManager::ShowWhenIdle(ModalIds::CONFIRM_ACTION_CUSTOM, data, Life());
}

}  // namespace Runtime
