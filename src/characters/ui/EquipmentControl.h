#pragma once
#include <vector>

#include "core/types/Resources.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
}

namespace Runtime {

class ItemFace;
struct PlayerCostumeBluePrintData;
struct PlayerCostumeData;

/// One copy of a costume, or one blueprint: in a list, or standing in a window as `<ui-control-equipment/>`.
struct EquipmentControlData : CellData {
    EquipmentControlData(engine::Ref<PlayerCostumeData> stack, bool controlByOther);
    EquipmentControlData(const PlayerCostumeBluePrintData& blueprint, bool controlByOther);

    int32_t costumeId;
    RarityType rarityType;
    int32_t currentExp = 0;
    engine::Ref<PlayerCostumeData> playerData;  ///< none for a blueprint
    bool isBluePrint = false;
    bool controlByOther;  ///< only to be looked at: no tap, no mark of news
};

class EquipmentControl : public BaseCell<EquipmentControlData> {
public:
    using Data = EquipmentControlData;
    using Rows = std::vector<engine::Ref<Data>>;

    /// A row for each copy in the stacks, but for one copy of `kept`: the costume that the others are spent on.
    static Rows Copies(const std::vector<engine::Ref<PlayerCostumeData>>& stacks, bool controlByOther,
                       const engine::Ref<PlayerCostumeData>& kept = {});
    static void SortBestFirst(Rows& rows);

    void Display(engine::Ref<PlayerCostumeData> costume);  ///< for another window
    void UpdateUI();
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    static void describe(engine::Fields<EquipmentControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;
    void OnClick();

    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Object> _inUseMark, _newMark, _fragmentMark;
    engine::Ref<engine::Button> _equipmentButton;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
