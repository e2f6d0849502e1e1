/*
 * Keeps one creating function for each notification type, filled by static registrations, and
 * makes a new check on each request.
 */
#include "features/notifications/NotificationCheckFactory.h"

#include <map>

namespace Runtime {
namespace {

// A static inside a function is built on first use, so registrations in other source files can run
// in any order.
auto& RegisteredChecks() {
    static std::map<NotificationType, engine::Ref<INotificationCheck> (*)()> checks;
    return checks;
}

}  // namespace

NotificationCheckFactory::Registration::Registration(NotificationType type,
                                                     engine::Ref<INotificationCheck> (*create)()) {
    // `emplace` keeps the first entry, so a duplicate would otherwise be dropped silently. Thrown
    // during static initialization, this ends the program at start.
    if (!RegisteredChecks().emplace(type, create).second)
        throw std::logic_error("two checks for " + std::string(engine::enumName(type)));
}

engine::Ref<INotificationCheck> NotificationCheckFactory::TryGetNotificationCheck(NotificationType type) {
    const auto found = RegisteredChecks().find(type);
    return found == RegisteredChecks().end() ? nullptr : found->second();
}

engine::Task<bool> NotificationCheckFactory::Ask(NotificationType type, engine::Token token) {
    const engine::Ref<INotificationCheck> check = TryGetNotificationCheck(type);
    // Null means that no check is registered for the type.
    if (!check) co_return false;
    co_return co_await check->CheckUpdate(token);
}

}  // namespace Runtime
