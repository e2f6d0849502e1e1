#pragma once
#include <functional>

#include "characters/ui/EquipmentControl.h"

namespace Runtime {

/// A copy or a blueprint that may be picked, to be used up.
class EquipmentUpgradeControlData : public CellData {
public:
    explicit EquipmentUpgradeControlData(engine::Ref<EquipmentControlData> data)
        : CellData(-1), data(std::move(data)) {}

    bool IsSelectable() const;  ///< not what is worn

    engine::Ref<EquipmentControlData> data;
    bool isSelected = false;
    /// Hears a tap. Without it a tap picks or drops the copy and publishes `OnToggleSelectUpgradeMessage`.
    std::function<void(EquipmentUpgradeControlData&)> selectedAction;
};

/// Its cell, in the upgrade and in the tier-up window.
class EquipmentUpgradeControl : public BaseCell<EquipmentUpgradeControlData> {
public:
    using Data = EquipmentUpgradeControlData;

    void UpdateUI();
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    static void describe(engine::Fields<EquipmentUpgradeControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;
    void OnClick();

    engine::Ref<EquipmentControl> _equipmentControl;
    engine::Ref<engine::Object> _disableObject, _selectedObject;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
