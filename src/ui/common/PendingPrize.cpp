#include "ui/common/PendingPrize.h"

#include <utility>

#include "core/Get.h"
#include "data/documents/PlayerAuthData.h"
#include "data/documents/PlayerData.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

/// Nobody, while another player is being loaded.
static engine::DateTime WhoPlays() {
    const engine::Ref<PlayerData> player = Get<SaveLoadManager>().PlayerData;
    return player ? player->Auth()->RegisterTime : engine::DateTime();
}

void PendingPrize::Hold(std::function<void()> grant) {
    Settle();
    // Another player may be loaded meanwhile, who is owed nothing.
    _grant = [grant = std::move(grant), winner = WhoPlays()] {
        if (WhoPlays() == winner) grant();
    };
}

void PendingPrize::Settle() {
    if (const auto grant = std::exchange(_grant, nullptr)) grant();
}

void PendingPrize::SettleEarly() {
    if (!IsPending()) return;
    Settle();
    Get<SaveLoadManager>().Save(true, false);
}

}  // namespace Runtime
