/*
 * Opens the help desk's page at the configured domain, with the remote config deciding whether
 * enableContactUs is ALWAYS or NEVER.
 */
#include "ui/settings/HelpShiftManager.h"

#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "engine/services/Links.h"
#include "engine/services/Settings.h"

namespace Runtime {
namespace {

std::string Domain() { return engine::the<engine::Settings>().text("helpdesk.domain"); }

}  // namespace

bool HelpShiftManager::ENABLED() { return !Domain().empty(); }

void HelpShiftManager::ShowFAQ() {
    // Without a domain the address would have no host, so nothing is opened.
    if (!ENABLED()) return;
    const char* contact = Get<RemoteConfigManager>().GetEnableHelpCenterContactUs() ? "ALWAYS" : "NEVER";
    engine::openUrl("https://" + Domain() + "/?enableContactUs=" + contact);
}

}  // namespace Runtime
