#pragma once

namespace Runtime {

/// Whether the event's map may close the player's windows by itself. Not while he buys, types, plays for a prize or
/// sees what he got; nor a question, which would be answered with no.
bool CanCloseWindowsOfEvent();

}  // namespace Runtime
