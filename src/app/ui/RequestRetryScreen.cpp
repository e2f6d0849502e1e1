/*
 * Shows a panel with a retry button and runs the stored task on each press. The panel swaps
 * between its retry part and its loading part, and it goes away once the task ends without
 * throwing.
 */
#include "app/ui/RequestRetryScreen.h"

#include "core/l10n/LocalizationManager.h"
#include "core/util/UIExtensions.h"

namespace Runtime {

COMPONENT(RequestRetryScreen);

void RequestRetryScreen::SetUp(const std::string& title, const std::string& description) {
    _titleText->setText(LocalizationManager::GetLocalize(title));
    _descriptionText->setText(LocalizationManager::GetLocalize(description));
}

void RequestRetryScreen::SetReason(const std::string& reason) {
    _reasonText->object().setActive(true);
    // Keeps the first line only; without a line break find gives npos and the whole text stays.
    _reasonText->setText(reason.substr(0, reason.find('\n')));
}

void RequestRetryScreen::Display(RetryTask task) {
    _visualRoot->setActive(true);
    _waitingTask = std::move(task);
    ShowWaiting(false);
    UIExtensions::SetClickListener(_retryButton, [this] { OnRetry(); });
}

void RequestRetryScreen::ShowWaiting(bool isWaiting) {
    _retryPart->setActive(!isWaiting);
    _loadingPart->setActive(isWaiting);
}

void RequestRetryScreen::OnRetry() {
    ShowWaiting(true);
    engine::run(StartRetryAsync());
}

engine::Task<> RequestRetryScreen::StartRetryAsync() {
    // A copy of its own, so a Display during the wait can't replace the task that is running.
    const RetryTask task = _waitingTask;
    try {
        if (task) co_await task();
    } catch (const std::exception&) {
        ShowWaiting(false);
        co_return;
    }
    _visualRoot->setActive(false);
}

}  // namespace Runtime
