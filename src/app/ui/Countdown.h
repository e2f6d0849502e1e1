#pragma once
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/time/DateTime.h"

namespace engine {
class Text;
}

namespace Runtime {

/// Keeps the text on or below its object at the time that is left: `<timer/>` and `<countdown/>`. It rests while it is
/// hidden and asks its source anew each time, so it is right after a night in the background.
class Countdown : public engine::Component {
public:
    using Seconds = std::function<double()>;

    std::string words;       ///< key of a text with {0} for the time; empty: the time alone
    std::string endWords;    ///< key of what stands there when none is left; empty: the time at zero
    std::string timeColour;  ///< of the time within the words, a name in the theme
    bool full = false;       ///< "2d 3h 4m 5s" for "2d 3h"

    /// Each replaces what it counted before.
    void Show(Seconds left);
    void ShowUntil(engine::DateTime end);
    /// `onEnd` is called once, in a later frame, when no time is left, unless the opening has ended by then.
    void Show(Seconds left, engine::Token opening, std::function<void()> onEnd);
    void Stop();  ///< the text stays as it is

    void onEnable() override;
    void onUpdate() override;
    void onDestroy() override { Stop(); }

    static void describe(engine::Fields<Countdown>& f);

private:
    double Refresh();

    Seconds _left;
    std::function<void()> _onEnd;
    engine::Token _opening;
    float _untilNextLook = 0;
    int64_t _shownSeconds = -1;
};

}  // namespace Runtime
