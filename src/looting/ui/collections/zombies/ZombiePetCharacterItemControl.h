#pragma once
#include "data/documents/LootingRecords.h"
#include "looting/ui/collections/CollectionParts.h"
#include "ui/common/ItemFace.h"
#include "ui/lists/Cell.h"

namespace Runtime {

std::string ZombieBonusText(float healthOrAttack);  ///< "+12.5"

/// One copy of a zombie pet, an empty slot, or a kind of zombie.
class ZombiePetCharacterItemControlData : public CellData {
public:
    using Stack = engine::Ref<PlayerLootingZombiePetData>;
    using List = std::vector<engine::Ref<ZombiePetCharacterItemControlData>>;

    /// No stack: an empty slot.
    explicit ZombiePetCharacterItemControlData(Stack stack, int32_t slotId = -1);
    /// A kind, which is grey until the player has met it as a boss. A tap explains it.
    ZombiePetCharacterItemControlData(int index, int32_t zombieId, bool isUnlocked);
    static List OnePerCopy(const std::vector<Stack>& stacks);

    Stack stack;
    int32_t zombieId = 0;
    int32_t slotId = -1;             ///< that the cell stands for; none in lists
    bool isUsedForSelected = false;  ///< a tap picks it for sale
    bool isSelected = false;
    bool isInfoOnly = false, isUnlocked = false;
};

class ZombiePetCharacterItemControl : public BaseCell<ZombiePetCharacterItemControlData> {
public:
    using Data = ZombiePetCharacterItemControlData;

    const engine::Ref<Data>& ControlData() const { return _data; }
    void UpdateUI();
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    static void describe(engine::Fields<ZombiePetCharacterItemControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;
    void OnClick();
    bool IsLockedSlot() const;

    engine::Ref<ItemFace> _face;
    engine::Ref<CellMarks> _marks;
    engine::Ref<engine::Text> _levelLabel;
    engine::Ref<engine::Image> _skillIcon;
    engine::Ref<engine::Object> _zombieGroup, _emptyMarker, _lockMarker, _levelUpBadge, _pickedMark;
    LoadedIcon _skill;
    engine::Ref<Data> _data;
};

}  // namespace Runtime
