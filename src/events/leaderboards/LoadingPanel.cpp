/*
 * Covers a window's content with a progress bar while a leaderboard loads, and turns into a
 * message when that fails. A load passes through the connection check, the account check, the
 * caller's work and the caller's show in that order, and the first step that fails ends it with a
 * text, a dialog or a retry button. The bar measures nothing: it fills over a random time beside
 * the real work. Switching the panel's object on and off is what hides and reveals the content,
 * through onEnable and onDisable.
 */
#include "events/leaderboards/LoadingPanel.h"

#include "app/ui/Window.h"
#include "data/cloud/AuthenticationManager.h"
#include "engine/base/Log.h"
#include "engine/controls/Slider.h"
#include "engine/frame/FrameLoop.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/LayoutGroups.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/NetworkChecker.h"

namespace Runtime {
namespace {

constexpr double SIGN_IN_SECONDS = 10;

/// The player gets the new identity whenever it comes, also after the panel has given up waiting.
Task<bool> SignInAnonymously() {
    try {
        co_await engine::the<engine::SignIn>().signInAnonymously();
    } catch (const std::exception& problem) {
        engine::log::warning(std::string("nobody could be signed in: ") + problem.what());
        co_return false;
    }
    AuthenticationManager& authentication = Get<AuthenticationManager>();
    // An account that was quicker has a player of its own: this one would take its place in the cloud.
    if (!authentication.IsAuthenticated()) authentication.SetUpPlayerIdAndNotReload();
    co_return true;
}

// True at once for a player who has an account. Otherwise the sign-in races against the deadline,
// and the result is read only if the task is done; a late sign-in counts as a failure here
// although it carries on.
Task<bool> HaveAccount() {
    if (!Get<AuthenticationManager>().NotHaveAccount()) co_return true;
    const Task<bool> signIn = SignInAnonymously();
    // Unscaled time keeps the deadline at ten real seconds even when the game's time is slowed or
    // stopped.
    const double end = engine::frameTime().unscaledTime + SIGN_IN_SECONDS;
    co_await engine::waitUntil([&] { return signIn.isDone() || engine::frameTime().unscaledTime >= end; });
    if (!signIn.isDone()) engine::log::warning("SignInAnonymouslyAsync timed out.");
    co_return signIn.isDone() && signIn.result();
}

// Turns an exception from the work into a plain false, so the caller has one kind of failure to
// handle. `work` is taken by value to keep its captures alive until the task has ended.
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
               _fakeLoadingProgressMinDuration, _fakeLoadingProgressMaxDuration, _loadingKey)
}

/// Only what stands apart from the content, such as the window's title, may reach beyond the panel.
void LoadingPanel::HideContent(bool isHidden) const {
    for (const Ref<Object>& covered : object().parent()->childList()) {
        // Only the siblings listed before the panel are covered; the walk ends at the panel
        // itself, so later ones are left as they are.
        if (covered == &object()) return;
        const auto element = covered->get<engine::LayoutElement>();
        if (!element || !element->ignoresLayout) engine::Rect::of(*covered)->setHidden(isHidden);
    }
}

void LoadingPanel::Load(Work work, Show show) {
    BeginLife();
    // The button is there only after a failure, so one load runs at a time.
    UIExtensions::SetClickListener(_retryLoadingButton, [=, this] { run(CheckLoadCloudData(work, show)); });
    run(CheckLoadCloudData(work, show));
}

void LoadingPanel::Refuse(const std::string& reason) {
    BeginLife();
    DisplayLoadingMessage(reason, false);
    run(Tell(reason));
}

void LoadingPanel::Cover(Show show) {
    BeginLife();
    run(ShowAndFill(show));
}

Task<> LoadingPanel::CheckLoadCloudData(Work work, Show show) {
    co_await StopOnClose();
    DisplayBar();
    // Not awaited: the bar fills while the checks and the work go on, and may stand full before
    // they are through.
    run(RunFakeProgressAsync(UsualSeconds()));
    co_await UIManager::Idle(Life());  // what is said while windows move is dropped
    const bool isConnected = co_await Get<NetworkChecker>().CheckConnectionAsync(Life());
    if (!isConnected) co_return co_await Fail(true);
    const bool hasAccount = co_await HaveAccount();
    if (!hasAccount) co_return co_await AskToSignIn();
    // Taken before the work starts, so that a Refuse during it, which begins a new life, shows up
    // as a cancelled token and its message is not overwritten.
    const engine::Token load = Life();
    const bool isLoaded = co_await Succeeds(work);
    if (load.isCancelled()) co_return;  // refused
    if (!isLoaded) co_return co_await Fail(false);
    if (show) co_await show();
    // A short last run brings the bar from wherever it stands to full before the panel goes.
    co_await RunFakeProgressAsync(0.15f);
    object().setActive(false);
}

Task<> LoadingPanel::ShowAndFill(Show show) {
    co_await StopOnClose();
    DisplayBar();
    // Bar and content run side by side, so the panel stays for the longer of the two: content
    // ready after 0.2 s under a 0.9 s bar is uncovered after 0.9 s.
    const Task<> bar = RunFakeProgressAsync(UsualSeconds());
    co_await show();
    co_await bar;
    object().setActive(false);
}

float LoadingPanel::UsualSeconds() const {
    return engine::Random::range(_fakeLoadingProgressMinDuration, _fakeLoadingProgressMaxDuration);
}

Task<> LoadingPanel::RunFakeProgressAsync(float seconds) {
    co_await Newest();
    const float from = _loadingProgressBarSlider->value();
    // Starting at 0.4 with 0.2 s to go, the bar stands at 0.55 after 0.05 s. With zero seconds the
    // loop is skipped, so nothing is divided by zero and the bar goes straight to full.
    for (float elapsed = 0; elapsed < seconds; elapsed += engine::frameTime().unscaledDelta) {
        _loadingProgressBarSlider->setValue(std::lerp(from, 1.f, elapsed / seconds));
        co_await engine::nextFrame();
    }
    _loadingProgressBarSlider->setValue(1);
    co_await engine::nextFrame();  // it is seen full
}

void LoadingPanel::DisplayLoadingMessage(const std::string& text, bool retryButton) {
    object().setActive(true);
    _loadingTitleText->setText(text);
    _retryLoadingButton->object().setActive(retryButton);
    _loadingProgressBarSlider->object().setActive(false);
}

void LoadingPanel::DisplayBar() {
    // Has to come first, because DisplayLoadingMessage hides the bar that the next line brings
    // back.
    DisplayLoadingMessage(Words(_loadingKey) + "...", false);
    _loadingProgressBarSlider->object().setActive(true);
    _loadingProgressBarSlider->setValue(0);
}

// Always leaves the text and the retry button on the panel; `isTold` only leaves out the dialog,
// for a failure the player has already heard of.
Task<> LoadingPanel::Fail(bool isTold) {
    const std::string text = Words(LocalizeKeys::KEY_PVP_FAILED_TO_LOAD);
    DisplayLoadingMessage(text, true);
    return isTold ? Task<>() : Tell(text);
}

// A plain function, not a coroutine: `text` may be a local of Fail, and it is read here before
// Fail returns.
Task<> LoadingPanel::Tell(const std::string& text) {
    const auto data = make<ConfirmActionData>(Words(LocalizeKeys::KEY_NOTIFICATION), text);
    return UIManager::ShowWhenIdle(ModalIds::CONFIRM_ACTION, data, Life());
}

// Offers no retry button, only a dialog with a way to the settings window.
Task<> LoadingPanel::AskToSignIn() {
    const std::string text = Words(LocalizeKeys::KEY_PVP_NEED_SIGN_IN);
    DisplayLoadingMessage(text, false);
    const auto data = make<ConfirmActionData>(
        Words(LocalizeKeys::KEY_NOTIFICATION), text, nullptr, [] { OpenModal(ModalIds::SETTINGS); }, Words("sign_in"),
        Words("cancel"));
    return UIManager::ShowWhenIdle(ModalIds::CONFIRM_ACTION_CUSTOM, data, Life());
}

}  // namespace Runtime
