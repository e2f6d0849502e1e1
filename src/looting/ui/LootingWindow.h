#pragma once
// What the sources of the looting mode's windows need, beyond what all windows do.
#include "app/ui/Window.h"
#include "core/ids/AssetKeys.h"
#include "core/messages/LootingMessages.h"
#include "data/operations/looting/PlayerLootingOperation.h"
#include "looting/ui/LootingWindowData.h"
#include "ui/routes/Route.h"

namespace Runtime {

inline PlayerLootingOperation& Loot() { return *Get<SaveLoadManager>().PlayerLootingOperation; }
inline bool HasLootingTicket() { return Payment::CanPay({MoneyType::LootingTicket, 1}); }

/// A table that the looting rules read, and that is therefore loaded.
template <class Table>
const Table& LootTable() {
    return *Get<DataConfigManager>().GetData<Table>();
}

void CloseOnTap(const Ref<Button>& button, BaseModal<>& window);
void PlaySfx(std::string soundId, float loudness);
/// Looks for a flash sale of each in turn, as soon as no window moves, and shows the first that is due.
void OfferSale(std::vector<MoneyType> lacking);

/// For the windows of other features.
inline void GoToWindow(const char* id, Ref<IModalData> data = make<EmptyModalData>()) {
    engine::run(Route::Follow(Route::Window(id, data)));
}

template <class Objects>
void SetAllActive(const Objects& objects, bool active) {
    for (const Ref<Object>& object : objects) object->setActive(active);
}

}  // namespace Runtime
