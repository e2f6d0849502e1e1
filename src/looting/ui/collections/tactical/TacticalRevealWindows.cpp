/*
 * Shows what a chest draw or an enhancement of all items has brought. Each modal first calls
 * Prepare with the id of its item control, then fills the _items of its RevealModal base with
 * RevealedTactical entries. RevealedTacticalControl draws one entry, and the level pair tells the
 * two uses apart: a drawn item keeps 0 for both, which hides its levels.
 */
#include "core/messages/WindowMessages.h"
#include "looting/ui/RevealModal.h"
#include "looting/ui/collections/tactical/LootingTacticalEquipmentInUsedControl.h"
#include "looting/ui/collections/tactical/TacticalWindowData.h"

namespace Runtime {
namespace {

struct RevealedTactical : engine::Shared {
    explicit RevealedTactical(int32_t id, int32_t beforeLevel = 0, int32_t afterLevel = 0)
        : id(id), beforeLevel(beforeLevel), afterLevel(afterLevel) {}
    int32_t id, beforeLevel, afterLevel;  ///< no levels for one that was drawn
};

struct RevealedTacticalControl : DataControl<RevealedTactical> {
    Ref<ItemFace> _face;
    Ref<Object> _flashLight, _levels;
    Ref<Text> _beforeLevelText, _afterLevelText;

    Task<> BaseInitialize(Ref<RevealedTactical> item) override {
        // After an upgrade from 2 to 5 the face shows 5 and the texts show 2 and 5. A drawn item
        // has 0 here, so its face bears no level.
        ShowTactical(*_face, item->id, item->afterLevel);
        _levels->setActive(item->afterLevel > 0);
        _beforeLevelText->setText(std::to_string(item->beforeLevel));
        _afterLevelText->setText(std::to_string(item->afterLevel));
        // Not awaited, so the control is initialized without waiting out the 0.6 seconds before
        // the light.
        run(StartFlashLight());
        co_return;
    }

    Task<> StartFlashLight() {
        _flashLight->setActive(false);
        co_await engine::delay(0.6f, Life());
        _flashLight->setActive(true);
    }

    FIELDS_AND_BASE(RevealedTacticalControl, DataControl, _face, _flashLight, _levels, _beforeLevelText,
                    _afterLevelText)
};
COMPONENT(RevealedTacticalControl);

struct LootingTacticalChestRewardsModal : RevealModal<LootingTacticalChestRewardsModalData> {
    Task<> BaseInitialize(Ref<LootingTacticalChestRewardsModalData> data) override {
        Prepare(ControlIds::LOOTING_TACTICAL_EQUIPMENT_CHEST_REWARD);
        for (const int32_t id : data->rewardedTacticalEquipmentIds) _items.push_back(make<RevealedTactical>(id));
        // Holds data by its Ref, so that onClose still exists at closing. It is checked first
        // because calling an empty std::function throws.
        WhenClosed([data] {
            if (data->onClose) data->onClose();
            WorldMessenger::Publish(UIScope{}, ClosedTacticalGachaResultMessage{});
        });
        WorldMessenger::Publish(UIScope{}, InitializedTacticalGachaResultMessage{});
        co_return;
    }

    FIELDS_AND_BASE(LootingTacticalChestRewardsModal, RevealModal)
};
COMPONENT(LootingTacticalChestRewardsModal);

/// Enhances all that can be, as it opens.
struct LootingTacticalEquipmentUpgradedModal : RevealModal<EmptyModalData> {
    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        Prepare(ControlIds::LOOTING_TACTICAL_EQUIPMENT_UPGRADED);
        // This call does the upgrade and answers each item's level before and after. The save has
        // to follow it, or the new levels would not be in it.
        for (const TacticalUpgradeData& item : Loot().UpgradeAllTacticalEquipments())
            _items.push_back(make<RevealedTactical>(item.equipmentId, item.previousLevel, item.currentLevel));
        Get<SaveLoadManager>().Save(false, false);
        co_return;
    }

    FIELDS_AND_BASE(LootingTacticalEquipmentUpgradedModal, RevealModal)
};
COMPONENT(LootingTacticalEquipmentUpgradedModal);

}  // namespace
}  // namespace Runtime
