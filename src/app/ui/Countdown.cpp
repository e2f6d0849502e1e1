/*
 * Writes the time left into a text, asking a source function instead of counting down itself. Show
 * stores the source and writes at once; after that the frame update looks again about every tenth
 * of a second, and Refresh touches the text only when the whole second has changed. A cancelled
 * opening or Stop drops both the source and the end callback.
 */
#include "app/ui/Countdown.h"

#include <algorithm>
#include <cmath>

#include "core/Get.h"
#include "core/l10n/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "engine/frame/FrameLoop.h"
#include "engine/graphics/Text.h"
#include "engine/scene/Object.h"
#include "engine/text/Format.h"

namespace Runtime {

COMPONENT(Countdown);

void Countdown::describe(engine::Fields<Countdown>& f) {
    f.field<&Countdown::words>("words");
    f.field<&Countdown::endWords>("endWords");
    f.field<&Countdown::timeColour>("timeColour");
    f.field<&Countdown::full>("full");
}

void Countdown::Show(Seconds left) { Show(std::move(left), {}, nullptr); }

void Countdown::ShowUntil(engine::DateTime end) {
    Show([end] { return (end - Get<TimeManager>().Now()).totalSeconds(); });
}

void Countdown::Show(Seconds left, engine::Token opening, std::function<void()> onEnd) {
    _left = std::move(left);
    _opening = std::move(opening);
    _onEnd = std::move(onEnd);
    // No real count is negative, so the Refresh below is sure to write the text.
    _shownSeconds = -1;
    Refresh();
}

void Countdown::Stop() {
    _left = nullptr;
    _onEnd = nullptr;
}

void Countdown::onEnable() {
    _untilNextLook = 0;
    _shownSeconds = -1;  // a text with a key shows its own words again
}

void Countdown::onUpdate() {
    constexpr float lookEvery = 0.1f;
    if (_opening.isCancelled()) Stop();
    _untilNextLook -= engine::frameTime().unscaledDelta;
    if (!_left || _untilNextLook > 0) return;
    _untilNextLook = lookEvery;
    // The callback is taken out before it runs, so it is called once and may itself call Show with
    // a new one.
    if (Refresh() <= 0 && _onEnd) std::exchange(_onEnd, nullptr)();
}

double Countdown::Refresh() {
    const double left = _left();
    // Rounds up and stops at zero: 61.3 gives 62, 0.2 gives 1, -3 gives 0. The caller still gets
    // the raw value.
    const int64_t seconds = int64_t(std::ceil(std::max(left, 0.0)));  // zero is shown only when it is over
    if (std::exchange(_shownSeconds, seconds) == seconds) return left;

    std::string text = full ? StringExtensions::GetFormatedTimeFull(double(seconds))
                            : StringExtensions::GetFormatedTime(double(seconds));
    // Coloured before it goes into the words, so the tag wraps the time alone.
    if (!timeColour.empty()) text = "<color=" + timeColour + ">" + text + "</color>";
    if (seconds == 0 && !endWords.empty())
        text = LocalizationManager::GetLocalize(endWords);
    else if (!words.empty())
        text = engine::formatText(LocalizationManager::GetLocalize(words), text);
    object().findBelow<engine::Text>(true)->setText(text);
    return left;
}

}  // namespace Runtime
