#pragma once
#include "engine/base/Ref.h"
#include "engine/reflect/Enum.h"
#include "engine/task/Task.h"

namespace Runtime {

ENUM(NotificationType, int32_t, None = 0, CanUnlockUpgrade = 1)

/// Whether there is something to claim or buy behind a button.
class INotificationCheck : public engine::Shared {
public:
    virtual engine::Task<bool> CheckUpdate(engine::Token token) = 0;
};

struct NotificationCheckFactory {
    /// A new check; none for a type that has none.
    static engine::Ref<INotificationCheck> TryGetNotificationCheck(NotificationType type);
};

}  // namespace Runtime
