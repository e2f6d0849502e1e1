#include "ui/common/PendingPrize.h"

#include <utility>

#include "core/Get.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

void PendingPrize::Hold(std::function<void()> grant) {
    Settle();
    _grant = std::move(grant);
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
