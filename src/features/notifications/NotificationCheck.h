#pragma once
#include "engine/number/BigInt.h"
#include "features/notifications/NotificationCheckFactory.h"

namespace Runtime {

class SaveLoadManager;

/// Base of all checks: one of them holds only its condition. See README.md.
class NotificationCheck : public INotificationCheck {
public:
    std::vector<ResourceId> ResourceIdChecks() const override;
    int32_t Level() const override { return _level; }
    void AddSubscribers(std::set<NotificationMessageType>& notificationMessageTypes,
                        engine::Subscriptions& subscriptions, std::function<void()> handleAction) const override;
    /// Answers `IsDue`. A check that has to load a table overrides this one in its place.
    engine::Task<bool> CheckUpdate(engine::Token token) override;

protected:
    using enum NotificationMessageType;

    NotificationCheck(int32_t level, std::initializer_list<ResourceId> watched,
                      std::initializer_list<NotificationMessageType> messageTypes);

    virtual bool IsDue() const { return false; }

    /// Keep none of its operations: a log-out and a load from the cloud replace them.
    static SaveLoadManager& Player();
    static bool Owns(ResourceId id, const engine::BigInt& amount);

private:
    int32_t _level;
    std::vector<ResourceId> _watched;
    std::vector<NotificationMessageType> _messageTypes;
};

/// Beside the class: the factory makes it for this value of NotificationType.
#define NOTIFICATION_CHECK(Type, Check)                                    \
    static const NotificationCheckFactory::Registration registered##Check( \
        NotificationType::Type, []() -> engine::Ref<INotificationCheck> { return engine::make<Check>(); })

}  // namespace Runtime
