/*
 * Collects log messages and shows them, newest first, with a count for each level. `hear` runs as
 * the log's sink and just stores; `onUpdate` builds the texts when something has changed. The
 * lines, counts and change flag are shared between the two and `clear`, and are used under
 * `lock_`.
 */
#include "engine/debug/LogConsole.h"

#include "engine/graphics/Text.h"

namespace engine {

COMPONENT(LogConsole);

namespace {

constexpr size_t MostLines = 100;
constexpr size_t MostLetters = 400;

std::string coloured(log::Level level, const std::string& text) {
    // Indexed by level, so the order has to match that of `log::Level`.
    static const std::string colours[] = {"#FFFFFF", "#FFCB3D", "#FF8A7A"};
    return "<color=" + colours[int(level)] + ">" + text + "</color>";
}

}  // namespace

void LogConsole::describe(Fields<LogConsole>& f) {
    f.field<&LogConsole::window_>("window");
    f.field<&LogConsole::popup_>("popup");
    f.field<&LogConsole::words_>("words");
    f.field<&LogConsole::counts_>("counts");
    f.field<&LogConsole::popupEnabled_>("popupEnabled");
}

void LogConsole::onCreate() {
    // Fetches the earlier sink before the new one is installed, since the new one passes each
    // message on to it.
    before_ = log::setSink({});
    log::setSink([this](log::Level level, std::string_view message) {
        hear(level, message);
        if (before_) before_(level, message);
    });
    hide();
}

void LogConsole::onDestroy() { log::setSink(before_); }

void LogConsole::hear(log::Level level, std::string_view message) {
    const std::lock_guard guard(lock_);
    // Cut before comparing, because the stored lines are cut too. Long messages that differ only
    // after the first 400 characters therefore count as repeats.
    message = message.substr(0, MostLetters);
    if (!lines_.empty() && lines_.back().level == level && lines_.back().text == message)
        ++lines_.back().times;
    else
        lines_.push_back({level, std::string(message)});
    // A call adds one line at most, so dropping one is enough.
    if (lines_.size() > MostLines) lines_.pop_front();
    // Counts repeats and lines that have since been dropped as well, so the totals can exceed what
    // is listed.
    ++heard_[int(level)];
    changed_ = true;
}

void LogConsole::clear() {
    const std::lock_guard guard(lock_);
    lines_.clear();
    std::fill(std::begin(heard_), std::end(heard_), 0);
    changed_ = true;
}

void LogConsole::show() { setOpen(true); }
void LogConsole::hide() { setOpen(false); }

void LogConsole::setPopupEnabled(bool enabled) {
    popupEnabled_ = enabled;
    // Applies the present state again, so that the popup follows the new setting.
    setOpen(window_->active());
}

void LogConsole::setOpen(bool open) {
    window_->setActive(open);
    popup_->setActive(popupEnabled_ && !open);
}

void LogConsole::onUpdate() {
    std::string words, counts;
    {
        const std::lock_guard guard(lock_);
        if (!std::exchange(changed_, false)) return;
        for (const Line& line : lines_) {
            const std::string times = line.times > 1 ? " (" + std::to_string(line.times) + " times)" : "";
            // Each line goes in front of the earlier ones, which puts the newest on top.
            words = coloured(line.level, line.text + times) + "\n" + words;
        }
        for (const log::Level level : {log::Level::Info, log::Level::Warning, log::Level::Error})
            counts += (counts.empty() ? "" : "  ") + coloured(level, std::to_string(heard_[int(level)]));
    }
    // The guard has ended here, so logging does not wait for the texts to be set.
    words_->setText(words);
    counts_->setText(counts);
}

}  // namespace engine
