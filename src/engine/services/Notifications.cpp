/*
 * Holds reminders in memory and starts notify-send for those whose time has come. Nothing happens
 * by itself: showDue has to be called again and again, and it compares with the same FrameLoop
 * clock that schedule used.
 */
#include "engine/services/Notifications.h"

#include <limits>

#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Device.h"
#include "engine/services/Links.h"
#include "engine/task/Scheduler.h"

namespace engine {

Task<> DesktopNotifications::requestPermission() { co_await nextFrame(); }

// The icons are ignored. At a clock of 100, `seconds` 30 makes the reminder due at 130.
void DesktopNotifications::schedule(const std::string& title, const std::string& body, double seconds,
                                    double repeatSeconds, const std::string&, const std::string&) {
    scheduled_.push_back({title, body, the<FrameLoop>().realTime() + seconds, repeatSeconds});
}

void DesktopNotifications::showDue() {
    const double now = the<FrameLoop>().realTime();
    for (Reminder& reminder : scheduled_) {
        if (reminder.due > now) continue;
        // "--" ends the options, so a title that starts with a dash is still taken as text.
        if (!startProgram({"notify-send", "--app-name", Application::Product, "--", reminder.title, reminder.body}))
            log::info("a reminder was due, but this desktop shows none: " + reminder.title);
        // Counted from now, not from the missed time: due at 130 but seen at 200, a reminder
        // repeated after 60 comes next at 260, once and not twice. One without repetition stays in
        // the list but is never due again.
        reminder.due = reminder.repeatSeconds > 0 ? now + reminder.repeatSeconds : std::numeric_limits<double>::max();
    }
}

}  // namespace engine
