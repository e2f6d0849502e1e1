/*
 * Compares the installed version with two versions from the remote settings, the newest and the
 * lowest accepted one, to decide whether an update is offered, demanded or not mentioned.
 */
#include <charconv>

#include "app/launch/GameManager.h"
#include "core/Get.h"
#include "core/config/RemoteConfigManager.h"
#include "engine/base/Log.h"
#include "engine/services/Device.h"

namespace Runtime {
namespace {

/// None when a part is no whole number.
std::optional<std::vector<int32_t>> Parts(std::string_view version) {
    std::vector<int32_t> parts;
    const char* from = version.data();
    const char* const end = from + version.size();
    while (true) {
        const auto [rest, problem] = std::from_chars(from, end, parts.emplace_back());
        // "1.20.3" gives 1, 20, 3. An empty part, as in "1..2" or "1.", a letter, or a number too
        // big for int32_t gives none.
        if (problem != std::errc() || (rest != end && *rest != '.')) return std::nullopt;
        if (rest == end) return parts;
        from = rest + 1;
    }
}

}  // namespace

bool GameManager::IsHigherThanVersion(const std::string& versionOnRemoteConfig, bool includeEqual) {
    const std::vector<int32_t> installed = *Parts(engine::Application::Version);
    const auto remote = Parts(versionOnRemoteConfig);
    if (!remote) {  // nobody shall be sent to the store by a typing mistake
        engine::log::error("no version: \"" + versionOnRemoteConfig + "\"");
        return true;
    }
    // The first difference decides, by number and not by text: 1.10 is higher than 1.9. With 1.2
    // against 1.2.5 only two parts are compared, so they count as equal.
    for (size_t i = 0; i < std::min(installed.size(), remote->size()); ++i)
        if (installed[i] != (*remote)[i]) return installed[i] > (*remote)[i];
    return includeEqual;
}

GameManager::Update GameManager::CheckVersion() {
    const RemoteConfigManager& remote = Get<RemoteConfigManager>();
    if (IsHigherThanVersion(remote.GetGameNewestVersion(), true)) return {};
    // With 1.5 as newest and 1.2 as lowest, an installed 1.3 gets the soft update and 1.1 the
    // forced one; 1.5 has already returned above.
    const bool isAccepted = IsHigherThanVersion(remote.GetGameLowestVersion(), true);
    return {.isSoftUpdate = isAccepted, .isForcedUpdate = !isAccepted};
}

}  // namespace Runtime
