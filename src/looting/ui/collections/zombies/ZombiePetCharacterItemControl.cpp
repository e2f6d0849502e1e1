/*
 * Draws a cell for a zombie in one of three forms, a stack of the player's, a slot for an equipped
 * zombie or a kind shown for information, and decides what a tap on it does. Fill stores the data,
 * wires the tap and picks between the zombie group and the two markers; UpdateUI then paints what
 * can change while the cell is up. Whether a cell is picked for sale is kept in the data, not in
 * the control, so a tap flips it there and repaints from it.
 */
#include "looting/ui/collections/zombies/ZombiePetCharacterItemControl.h"

#include "core/messages/CharacterMessages.h"
#include "core/tables/looting/LootingZombieConfig.h"
#include "engine/graphics/Effects.h"
#include "engine/reflect/FieldLists.h"
#include "engine/ui/Rect.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

COMPONENT(ZombiePetCharacterItemControl);

std::string ZombieBonusText(float healthOrAttack) {
    // Rounds to two decimals: 12.346 becomes 1234.6, then 1235, then 12.35.
    return formatText("+{0}", std::round(double(healthOrAttack) * 100) / 100);
}

// A null stack leaves zombieId at 0, which is how the control tells an empty slot from a zombie.
ZombiePetCharacterItemControlData::ZombiePetCharacterItemControlData(Stack stack, int32_t slotId)
    : CellData(-1), stack(stack), zombieId(stack ? stack->ZombieId : 0), slotId(slotId) {}

ZombiePetCharacterItemControlData::ZombiePetCharacterItemControlData(int index, int32_t zombieId, bool isUnlocked)
    : CellData(index), zombieId(zombieId), isInfoOnly(true), isUnlocked(isUnlocked) {}

auto ZombiePetCharacterItemControlData::OnePerCopy(const std::vector<Stack>& stacks) -> List {
    // A stack with a Number of 3 gives three cells that share it; a Number of 0 gives none.
    List copies;
    for (const Stack& stack : stacks)
        for (int copy = 0; copy < stack->Number; ++copy)
            copies.push_back(make<ZombiePetCharacterItemControlData>(stack));
    return copies;
}

void ZombiePetCharacterItemControl::describe(engine::Fields<ZombiePetCharacterItemControl>& f){
    FIELD_LIST(ZombiePetCharacterItemControl, _face, _marks, _levelLabel, _skillIcon, _zombieGroup, _emptyMarker,
               _lockMarker, _levelUpBadge, _pickedMark)}

Task<> ZombiePetCharacterItemControl::Fill(Ref<Data> data) {
    _data = data;
    if (data->Index == 0)
        Get<TutorialManager>().DefineButton(
            formatText("{0}_{1}", engine::enumName(TutorialKey::LOOTING_ZOMBIE_ITEM_BUTTON), 0), get<engine::Rect>());
    UIExtensions::SetClickListener(get<Button>(), [this] { OnClick(); });
    get<RaisedCell>()->Lower();
    const bool isEmpty = data->zombieId == 0;
    _zombieGroup->setActive(!isEmpty);
    _emptyMarker->setActive(isEmpty && !IsLockedSlot());
    _lockMarker->setActive(isEmpty && IsLockedSlot());
    Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
        if (message.ResourceId == MoneyType::ZombieFood) UpdateUI();
    });
    UpdateUI();
    co_return;
}

// Slots count from 0: with a maximum of 3, slots 0 to 2 are open and slot 3 is locked.
bool ZombiePetCharacterItemControl::IsLockedSlot() const {
    return _data->slotId >= Loot().GetMaxZombieSlotCanEquipped();
}

void ZombiePetCharacterItemControl::UpdateUI() {
    // An empty slot has no row in the table, so it must leave before the lookup.
    if (!IsAlive() || _data->zombieId == 0) return;
    const LootingZombieConfigItem& kind = LootTable<LootingZombieConfig>().GetData(_data->zombieId);
    const Data::Stack& stack = _data->stack;
    const bool isLocked = _data->isInfoOnly && !_data->isUnlocked;
    _face->Show(UISpriteKeys::GetLootingZombiePetIcon(kind.id), kind.rarity);
    // A kind has no stack, so once unlocked it reads as level 1.
    _levelLabel->setText(isLocked ? CharacterLootingConstant::GetDisplayedFightEnemyLevel(kind.id)
                                  : formatText(Words("level_with_value"), stack ? stack->Level : 1));
    _skill.Show(_skillIcon, UISpriteKeys::GetZombieSkillIcon(kind.skillIconName), Life());
    for (const auto& filter : _zombieGroup->findAllBelow<engine::ColourAdjust>(true)) filter->setEnabled(isLocked);

    // Guards the uses of stack below: where it is false, && stops before a null stack is read.
    const bool isOwn = stack && !_data->isUsedForSelected;
    const BigInt food = Get<SaveLoadManager>().PlayerResourceOperation->GetResource(MoneyType::ZombieFood);
    _marks->Show(_data->isSelected, isOwn && _data->slotId < 0 && Loot().IsZombieEquipped(stack->ZombieUid), isLocked,
                 isOwn && stack == Loot().BetterZombie());
    _pickedMark->setActive(_data->isSelected);
    _levelUpBadge->setActive(isOwn && Loot().CanLevelUpZombiePet(stack, food));
}

void ZombiePetCharacterItemControl::OnClick() {
    const int64_t uid = _data->stack ? _data->stack->ZombieUid : 0;
    // Picking for sale comes first, then a raised cell, which takes part in a swap even when its
    // slot is empty and uid is 0.
    if (_data->isUsedForSelected) {
        _data->isSelected = !_data->isSelected;
        UpdateUI();
        WorldMessenger::Publish(LootingScope{}, OnToggleSelectSellZombieMessage{_data});
    } else if (get<RaisedCell>()->IsRaised()) {
        WorldMessenger::Publish(UIScope{}, SwapEquippedZombieMessage{uid});
    } else if (_data->zombieId != 0) {
        OpenModal(ModalIds::LOOTING_ZOMBIE_INFO,
                  make<ZombieDetailModalData>(uid, _data->zombieId, 1, _data->isInfoOnly));
    } else if (IsLockedSlot()) {
        // Slot 2 gives 1 + 2 * 2, so the hint names world 5.
        const int world = 1 + 2 * _data->slotId;
        ShowToast(UnlocksAtWorldText(world, "hint"), ToastType::Warning);
    }
}

}  // namespace Runtime
