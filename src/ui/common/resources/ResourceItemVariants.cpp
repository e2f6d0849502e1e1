/*
 * Holds three cells that show resources in special places. The first passes the data of a list
 * cell on to an ordinary ResourceItemControl, the second turns an item pack into a piece of gear
 * and draws that, and the third only answers a tap with a text about the boost of the current
 * world's event.
 */
#include "ui/common/resources/ResourceItemVariants.h"

#include "core/Get.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/LocalizeKeys.h"
#include "core/l10n/LocalizationManager.h"
#include "core/tables/looting/LootingEquipmentConfig.h"
#include "core/util/Constants.h"
#include "core/util/UIExtensions.h"
#include "data/documents/LootingRecords.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "gameplay/stage/GameplayManager.h"
#include "looting/ui/LootingEquipmentInfoItemControl.h"
#include "ui/common/ConfirmActionModal.h"
#include "ui/common/resources/ResourceInfo.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(ResourceUnlimitedItemControl);
COMPONENT(LootingEquipmentResourceItemControl);
COMPONENT(BoostProfitEventResourceItemControl);

// The cell data must be this class's own Data, as it is cast to it. The inner task is returned as
// it is, so the list waits for the inner control itself.
Task<> ResourceUnlimitedItemControl::GenerateAsync(Ref<CellData> cellData) {
    return MemoryExtensions::InitializeControl(_resourceItemControl, cellData.as<Data>()->controlData);
}

void LootingEquipmentResourceItemControl::describe(engine::Fields<LootingEquipmentResourceItemControl>& f) {
    f.base<BaseControl>();
    FIELD_LIST(LootingEquipmentResourceItemControl, _control)
    OPTIONAL_LIST(LootingEquipmentResourceItemControl, _clickButton)
}

Task<> LootingEquipmentResourceItemControl::Initialize(engine::Args args) {
    co_await BaseControl::Initialize(args);
    MemoryExtensions::BeginGet(args).Get(_controlData);
    const auto rows = co_await Get<DataConfigManager>().Load<LootingEquipmentConfig>();
    // Only the number of the incoming id is kept: whatever its type, number 7 becomes
    // LootingItemPack 7, both for making the gear and for explaining it.
    const ResourceId id(ResourceType::LootingItemPack, _controlData->resourceId.Id());
    const auto gear = Get<SaveLoadManager>().PlayerResourceOperation->CreateNewEquipmentByArenaItemPack(id.Id());
    // The tier comes from the table row of the gear made, not from the gear, which is why the
    // table is loaded first.
    run(_control->UpdateUI(gear->Id, gear->RarityType, gear->Stars, gear->Level, rows->GetData(gear->Id).tierType));
    // The id is captured by value because the listener outlives this coroutine's locals.
    if (_clickButton) UIExtensions::SetClickListener(_clickButton, [id] { ResourceInfo::Explain(id); });
}

void BoostProfitEventResourceItemControl::describe(engine::Fields<BoostProfitEventResourceItemControl>& f) {
    f.field<&BoostProfitEventResourceItemControl::_clickButton>("_clickButton");
}

void BoostProfitEventResourceItemControl::onEnable() {
    // The text is put together at the tap and not here, so it names the event of the world the
    // player is in at that time.
    UIExtensions::SetClickListener(_clickButton, [] {
        const EventId event = ConstanstExtensions::GetEventId(Get<GameplayManager>().CurrentWorldId());
        ConfirmActionModal::Tell(
            engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_BOOST_PROFIT_EVENT_DESCRIPTION),
                               LocalizationManager::GetLocalize(LocalizeKeys::GetWorldEventName(event))));
    });
}

}  // namespace Runtime
