/*
 * Drives a notification dot from a list of notification types. On creation it makes the checks and
 * sorts them by level; while enabled it listens to their resources and messages, and each hit asks
 * the checks in order until one is due. That check sets the look, and if none is due the graphic
 * is hidden. A trigger asks twice, at once and in the next late update, to catch data written
 * after the message.
 */
#include <algorithm>

#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "engine/scene/Object.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "ui/effects/ButtonMarks.h"

namespace Runtime {
namespace {

/// The `<dot/>`: shows the look of the highest check that is due, and listens for as long as it is active itself.
class NotificationIcon : public engine::Component {
public:
    engine::Ref<engine::Object> graphicObject;  ///< a child: an icon that hid itself would never hear again
    engine::Ref<engine::Object> firstLevelNotification, secondLevelNotification, thirdLevelNotification;
    std::vector<NotificationType> notificationTypes;

    // The checks have to be loaded before the first `onEnable`, which asks them and subscribes for
    // them.
    void onCreate() override {
        ShowLevel(2);
        LoadResourceIdsAndChecks();
    }

    void onEnable() override {
        // Asks at once, because changes made while the icon was disabled were not heard.
        UpdateNotification();
        if (!resourceIdChecks.empty())
            subscriptions += WorldMessenger::Subscribe<UpdatedResourceMessage>(
                DataScope{}, [this](const UpdatedResourceMessage& message) { HandleMessage(message); });
        LoadSubscribers();
    }

    void onLateUpdate() override {
        // `exchange` clears the flag before asking, so several triggers in a frame lead to one
        // late question, and that question doesn't request another.
        if (std::exchange(_asksAgain, false)) engine::run(UpdateNotifcationAsync());
    }

    void onDisable() override { subscriptions.dispose(); }

    FIELDS(NotificationIcon, graphicObject, firstLevelNotification, secondLevelNotification, thirdLevelNotification,
           notificationTypes)

private:
    void LoadResourceIdsAndChecks() {
        for (const NotificationType type : notificationTypes) {
            const engine::Ref<INotificationCheck> check = NotificationCheckFactory::TryGetNotificationCheck(type);
            if (!check) continue;
            checks.push_back(check);
            // The enum's name decides here: renaming a `CanClaim...` type would change how its
            // mark looks.
            if (engine::enumName(type).starts_with("CanClaim")) rewards.insert(check.raw());
            for (const ResourceId id : check->ResourceIdChecks())
                if (!Watches(id)) resourceIdChecks.push_back(id);
        }
        // Highest level first, so the first due check wins. Equal levels keep their order from
        // `notificationTypes`.
        std::ranges::stable_sort(checks, std::greater(), [](const auto& check) { return check->Level(); });
    }

    void LoadSubscribers() {
        // Starts empty on each enabling, since `onDisable` has dropped the former subscriptions.
        std::set<NotificationMessageType> subscribed;
        for (const engine::Ref<INotificationCheck>& check : checks)
            check->AddSubscribers(subscribed, subscriptions, [this] { UpdateNotification(); });
    }

    bool Watches(ResourceId id) const { return std::ranges::find(resourceIdChecks, id) != resourceIdChecks.end(); }

    void HandleMessage(const UpdatedResourceMessage& message) {
        if (Watches(message.ResourceId)) UpdateNotification();
    }

    /// A payment is announced before what it bought is written down, so the checks are asked again at the frame's end.
    void UpdateNotification() {
        _asksAgain = true;
        engine::run(UpdateNotifcationAsync());
    }

    engine::Task<> UpdateNotifcationAsync() {
        const engine::Token token = destroyToken();
        for (const engine::Ref<INotificationCheck>& check : checks) {
            const bool isDue = co_await check->CheckUpdate(token);
            // The icon may be destroyed during the wait, so its members must not be touched before
            // this test.
            if (token.isCancelled()) co_return;
            if (!isDue) continue;
            ShowLevel(check->Level());
            graphicObject->setActive(true);
            if (const auto news = graphicObject->findBelow<NewsMark>()) news->isReward = rewards.contains(check.raw());
            co_return;
        }
        graphicObject->setActive(false);
    }

    void ShowLevel(int32_t level) {
        // An unknown level keeps the current look.
        if (level < 1 || level > 3) return;
        firstLevelNotification->setActive(level == 1);
        secondLevelNotification->setActive(level == 2);
        thirdLevelNotification->setActive(level == 3);
    }

    std::vector<ResourceId> resourceIdChecks;
    engine::Subscriptions subscriptions;
    std::vector<engine::Ref<INotificationCheck>> checks;
    // The plain pointers stay valid because `checks` holds the references.
    std::set<const INotificationCheck*> rewards;  ///< those for something to claim
    bool _asksAgain = false;
};
COMPONENT(NotificationIcon);

}  // namespace
}  // namespace Runtime
