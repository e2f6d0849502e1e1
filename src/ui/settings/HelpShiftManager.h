#pragma once

namespace Runtime {

/// The pages of a help desk, if the installation names one ("helpdesk.domain" in its settings).
struct HelpShiftManager {
    static bool ENABLED();
    static void ShowFAQ();  ///< in the player's browser
};

}  // namespace Runtime
