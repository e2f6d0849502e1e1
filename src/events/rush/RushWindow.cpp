/*
 * Helpers that the rush windows share: they look up a rush's state, open its window, word a
 * purchase limit and show what was won.
 */
#include "events/rush/RushWindow.h"

#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime::RushWindow {

Ref<PlayerEventRushOperation> Rush(RushEventType type) { return Get<SaveLoadManager>().GetRushOperation(type); }
std::string Title(RushEventType type) { return Words(LocalizeKeys::GetRushEventTitle(type)); }
void Open(RushEventType type) { OpenModal(ModalIds::RUSH_EVENT_ITEM_GATE, make<RushEventItemGateModalData>(type)); }

void OpenZombieHunt() { engine::run(DataUtils::OpenZombieHuntEventGateAsync()); }

std::string LeftOfLimit(int bought, int limit) {
    // With a limit of 5, 2 bought gives "3/5"; 5 or more bought gives a red 0, so the left number
    // is never negative.
    return (bought < limit ? std::to_string(limit - bought) : InColor("lacking", "0")) + "/" + std::to_string(limit);
}

void Present(const std::optional<ResourceRows>& granted, engine::vec3 place) {
    if (!granted) return;
    Get<SaveLoadManager>().Save(true);
    DataUtils::DisplayRewards(*granted, place);
}

// The rows are taken by value because they are still read after the first suspension, when a
// caller's temporary may be gone.
Task<> ShowPrizes(Ref<ControlContainer> container, ResourceRows rewards) {
    co_await container->cleanup();
    for (const ResourceData& row : rewards) {
        const Args args{
            make<ResourceItemControl::Data>(row.ResourceId(), row.ResourceNumberBigInt(), RarityType::Legendary)};
        co_await container->show({ControlIds::RESOURCE_ITEM, false}, args);
    }
}

}  // namespace Runtime::RushWindow
