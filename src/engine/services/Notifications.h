#pragma once
#include <string>
#include <vector>

#include "engine/task/Task.h"

namespace engine {

/// Reminders outside the game's window.
class Notifications {
public:
    virtual ~Notifications() = default;
    virtual bool hasPermission() const = 0;
    virtual Task<> requestPermission() = 0;  ///< ends with the answer, whatever it is
    /// `repeatSeconds` 0: once.
    virtual void schedule(const std::string& title, const std::string& body, double seconds, double repeatSeconds,
                          const std::string& smallIcon, const std::string& largeIcon) = 0;
    virtual void cancelAll() = 0;
    virtual void showDue() {}  ///< the program calls it all the time, also while no frame runs
};

/// Shown by the desktop while the game runs in the background. What would be due after its end is dropped.
class DesktopNotifications final : public Notifications {
public:
    bool hasPermission() const override { return true; }
    Task<> requestPermission() override;
    void schedule(const std::string& title, const std::string& body, double seconds, double repeatSeconds,
                  const std::string& smallIcon, const std::string& largeIcon) override;
    void cancelAll() override { scheduled_.clear(); }
    void showDue() override;

private:
    struct Reminder {
        std::string title, body;
        double due, repeatSeconds;
    };
    std::vector<Reminder> scheduled_;
};

}  // namespace engine
