#include "engine/services/Notifications.h"

#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"
#include "engine/services/Device.h"
#include "engine/services/Links.h"

namespace engine {
namespace {

Task<> remind(std::string title, std::string body, double seconds, double repeatSeconds, Token token) {
    double due = the<FrameLoop>().realTime() + seconds;
    do {
        co_await waitUntil([due] { return the<FrameLoop>().realTime() >= due; }, token);
        if (!startProgram({"notify-send", "--app-name", Application::Product, "--", title, body}))
            log::info("a reminder was due, but this desktop shows none: " + title);
        due += repeatSeconds;
    } while (repeatSeconds > 0);
}

}  // namespace

Task<> DesktopNotifications::requestPermission() { co_await nextFrame(); }

void DesktopNotifications::schedule(const std::string& title, const std::string& body, double seconds,
                                    double repeatSeconds, const std::string&, const std::string&) {
    run(remind(title, body, seconds, repeatSeconds, scheduled_.token()));
}

void DesktopNotifications::cancelAll() {
    scheduled_.cancel();
    scheduled_ = {};
}

}  // namespace engine
