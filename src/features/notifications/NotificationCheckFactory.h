#pragma once
#include <functional>
#include <set>
#include <vector>

#include "core/resources/ResourceId.h"
#include "engine/base/Ref.h"
#include "engine/bus/Hub.h"
#include "engine/task/Task.h"
#include "features/notifications/NotificationTypes.h"

namespace Runtime {

/// Whether there is something to claim or buy behind a button. Write one by deriving from `NotificationCheck`.
class INotificationCheck : public engine::Shared {
public:
    virtual std::vector<ResourceId> ResourceIdChecks() const = 0;  ///< it is asked again when one of them changes
    virtual int32_t Level() const = 0;                             ///< the look, 1 to 3; higher ones are asked first
    /// Subscribes those of its message types that aren't in the set yet, and adds them to it.
    virtual void AddSubscribers(std::set<NotificationMessageType>& notificationMessageTypes,
                                engine::Subscriptions& subscriptions, std::function<void()> handleAction) const = 0;
    virtual engine::Task<bool> CheckUpdate(engine::Token token) = 0;
};

struct NotificationCheckFactory {
    /// A new check; none for a type that has none.
    static engine::Ref<INotificationCheck> TryGetNotificationCheck(NotificationType type);
    /// Asks once, for those who choose a tab or start a lesson. False for a type without a check.
    static engine::Task<bool> Ask(NotificationType type, engine::Token token = {});

    /// See NOTIFICATION_CHECK.
    struct Registration {
        Registration(NotificationType type, engine::Ref<INotificationCheck> (*create)());
    };
};

}  // namespace Runtime
