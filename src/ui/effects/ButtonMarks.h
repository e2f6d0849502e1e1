#pragma once
#include <limits>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace Runtime {

// What buttons tell a column that has no room for all of them.

/// On a `<badge/>`, also the red one of a `<dot/>`, which is seen only while there is news.
class NewsMark : public engine::Component {
public:
    bool isReward = false;  ///< it waits to be claimed

    FIELDS(NewsMark, isReward)
};

/// Stands beside a text that shows how long an offer or event still lasts.
class Deadline : public engine::Component {
public:
    static void Show(engine::Text& text, double seconds);
    double Seconds() const { return _seconds; }

    FIELDS(Deadline)

private:
    double _seconds = std::numeric_limits<double>::infinity();
};

}  // namespace Runtime
