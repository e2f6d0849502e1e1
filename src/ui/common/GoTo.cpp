/*
 * Leads the player from a quest to the place where it is fulfilled. TriggerGoToQuest either
 * publishes a modal message or starts ScrollToTarget, which moves the camera to a stall and may
 * click it. World input is held back only for the duration of the camera's move.
 */
#include <algorithm>

#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "data/operations/DataUtils.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/Stall.h"
#include "ui/home/CurrentWorldModal.h"
#include "ui/upgrades/UpgradesModal.h"

namespace Runtime {
namespace {

/// No drags and taps while the camera is on its way, however that ends.
struct WorldInputPause {
    // Tied to a scope so that the destructor lifts the restriction on every way out, an exception
    // from an awaited scroll included.
    WorldInputPause() { Get<InputManager>().SetRestricted(true); }
    ~WorldInputPause() { Get<InputManager>().SetRestricted(false); }
    WorldInputPause(const WorldInputPause&) = delete;
    WorldInputPause& operator=(const WorldInputPause&) = delete;
};

void Open(const char* modalId, const engine::Ref<IModalData>& data) {
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(modalId, data));
}

}  // namespace

// Quest types outside these cases do nothing, without a toast. The number and the flag are not
// used.
void DataUtils::TriggerGoToQuest(QuestType type, int targetId, const engine::BigInt&, bool) {
    switch (type) {
        case QuestType::HireStaff:
        case QuestType::UnlockUpgrade:
            return Open(ModalIds::UPGRADES, engine::make<UpgradesModalData>(targetId, type));
        case QuestType::FinishMap:
        case QuestType::UnlockNewWorld:
        case QuestType::PassWorld:
            return Open(ModalIds::CURRENT_WORLD, engine::make<CurrentWorldModalData>(false));
        case QuestType::UnlockStall:
        case QuestType::UpgradeStallToLevel:
            return run(ScrollToTarget(targetId, true));
        case QuestType::UpgradeStall:
            // This type names no stall, so the first id stands in: a targetId of 5 still leads to
            // stall 1.
            return run(ScrollToTarget(1, true));
        default:
            return;
    }
}

engine::Task<> DataUtils::ScrollToTarget(int targetId, bool clicked) {
    const auto& stalls = Get<GameplayManager>().CurrentStalls();
    const auto found = std::find_if(stalls.begin(), stalls.end(),
                                    [&](const engine::Ref<Stall>& stall) { return stall->StallId() == targetId; });
    // A stall that the current stage lacks ends the trip before input is touched.
    if (found == stalls.end()) co_return;
    // A copy of the handle, since the stall list may change during the awaits and would leave the
    // iterator dangling.
    const engine::Ref<Stall> stall = *found;
    InputManager& input = Get<InputManager>();
    {
        const WorldInputPause pause;
        co_await engine::nextFrame(input.destroyToken());
        co_await input.ForceScrollToPosition(stall->object().position(), input.destroyToken(), -3);
    }
    // Comes after the inner block on purpose: by then the pause is destroyed and input is
    // unrestricted again.
    if (clicked) input.ForceClick(stall);
}

}  // namespace Runtime
