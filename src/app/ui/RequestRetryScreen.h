#pragma once
#include "engine/controls/Button.h"
#include "engine/graphics/Text.h"
#include "engine/task/Task.h"

namespace Runtime {

using RetryTask = std::function<engine::Task<>()>;

/// Tells that a load failed, and tries it again as often as the player wants to.
class RequestRetryScreen : public engine::Component {
public:
    /// By the keys of the two texts; else those of its template stay.
    void SetUp(const std::string& title, const std::string& description);
    void SetReason(const std::string& reason);  ///< in small print, as it stands
    /// Returns at once. A task that ends without a failure closes the screen, whatever it achieved.
    void Display(RetryTask task);

    FIELDS(RequestRetryScreen, _titleText, _descriptionText, _reasonText, _visualRoot, _retryPart, _loadingPart,
           _retryButton)

private:
    void OnRetry();
    void ShowWaiting(bool isWaiting);
    engine::Task<> StartRetryAsync();

    engine::Ref<engine::Text> _titleText;
    engine::Ref<engine::Text> _descriptionText;
    engine::Ref<engine::Text> _reasonText;
    engine::Ref<engine::Object> _visualRoot;
    engine::Ref<engine::Object> _retryPart;
    engine::Ref<engine::Object> _loadingPart;
    engine::Ref<engine::Button> _retryButton;
    RetryTask _waitingTask;
};

}  // namespace Runtime
