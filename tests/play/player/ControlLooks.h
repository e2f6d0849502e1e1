#pragma once
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/controls/Clickable.h"

namespace Runtime {

// What a player reads off a button.

engine::vec2 CentreOf(const engine::Rect& part);  ///< on the screen
/// Where it takes a tap now; none while it is covered or out of view.
std::optional<engine::vec2> ReachablePoint(const engine::Clickable& control);
std::string WordsOf(const engine::Clickable& control);
bool HasDot(const engine::Clickable& control);
bool LooksRefused(const engine::Clickable& control);  ///< grey, or with its price in red

/// What it does is good, whatever its window: it claims, raises, opens or buys for a currency that has no other use.
bool LooksInviting(const engine::Clickable& control);
bool LeadsElsewhere(const engine::Clickable& control);

/// For who spends gems only on purpose.
bool IsTooDear(const engine::Clickable& control, bool spendsGems);

}  // namespace Runtime
