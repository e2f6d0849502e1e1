#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/task/Task.h"

namespace Runtime {

/// Reminders that bring the player back. They are scheduled when the game loses the focus and dropped when it has it
/// again, so that none comes while it is played.
class PushNotificationManager : public engine::Component {
public:
    void Initialize();
    /// Repeated ones come every day.
    void SendNotification(const std::string& title, const std::string& body, int64_t fireTimeSeconds,
                          bool isRepeat = false);

    void onFocus(bool focused) override;

    FIELDS(PushNotificationManager)

private:
    engine::Task<> RequestPermission();
    void ScheduleAll();
    void ScheduleClaimHours();
    void CancelAll();

    bool _isInitialized = false;
};

}  // namespace Runtime
