#pragma once
#include <deque>
#include <mutex>

#include "engine/base/Log.h"
#include "engine/scene/Component.h"

namespace engine {

class Text;

/// Shows the latest lines of the log, the newest first. While its window is closed, a popup counts what has come and
/// opens it. It listens also while it is switched off. Its template is "log-console".
class LogConsole : public Component {
public:
    void show();
    void hide();
    void clear();
    bool popupEnabled() const { return popupEnabled_; }
    void setPopupEnabled(bool enabled);
    void togglePopup() { setPopupEnabled(!popupEnabled_); }

    void onCreate() override;
    void onUpdate() override;
    void onDestroy() override;
    static void describe(Fields<LogConsole>& f);
    CALLS(LogConsole, show, hide, clear, togglePopup)

private:
    struct Line {
        log::Level level;
        std::string text;
        int times = 1;
    };

    void hear(log::Level level, std::string_view message);
    void setOpen(bool open);

    Ref<Object> window_, popup_;
    Ref<Text> words_, counts_;
    bool popupEnabled_ = true;
    log::Sink before_;

    std::mutex lock_;  // other threads log too; guards the rest
    std::deque<Line> lines_;
    int heard_[3] = {};  // by level
    bool changed_ = true;
};

}  // namespace engine
