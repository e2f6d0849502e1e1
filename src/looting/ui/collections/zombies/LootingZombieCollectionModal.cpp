/*
 * Shows the zombie pets in their slots with the health and attack they add up to, and a list of
 * the pets that the player has. Reload draws both parts, on opening and when the number of pets
 * changes. A swap starts with a message that names the waiting zombie and ends with one that names
 * the zombie to give up its slot. A tap on the background, a reload or closing the window calls it
 * off.
 */
#include "core/messages/CharacterMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingZombieRarityConfig.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/zombies/ZombiePetCharacterItemControl.h"

namespace Runtime {
namespace {

/// The slots of the zombie pets, and every one that the player has.
struct LootingZombieCollectionModal : BaseModal<EmptyModalData> {
    using Cell = ZombiePetCharacterItemControl;

    std::vector<Ref<Cell>> _listEquippedCharacter;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Text> _textHealthBuffed, _textAttackBuffed;
    Ref<Object> _emptyPlaceholder;
    Ref<Button> _sellButton, _switchBackground, _closeBtn;

    int64_t _selectedZombieUid = 0;  ///< waits for a slot; 0 while no swap is on

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_sellButton, [] { OpenModal(ModalIds::LOOTING_ZOMBIE_SELL); });
        UIExtensions::SetClickListener(_switchBackground, [this] { SetSwapping(0); });
        WhenClosed([this] { SetSwapping(0); });
        Listen<ChangeZombiePetsNumberMessage>(LootingScope{}, [this] { run(Reload()); });
        Listen<EquipZombiePetWhenFullMessage>(
            UIScope{}, [this](const EquipZombiePetWhenFullMessage& message) { SetSwapping(message.ZombieUid); });
        Listen<SwapEquippedZombieMessage>(
            UIScope{}, [this](const SwapEquippedZombieMessage& message) { SwapWith(message.SelectedZombieUid); });
        return Reload();
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        WorldMessenger::Publish(UIScope{}, OpenedZombieCollectionModalMessage{});
    }

    Task<> Reload() {
        // Ends a running swap first, since the waiting zombie may be among those that are gone.
        SetSwapping(0);
        LoadEquippedZombies();
        Cell::Data::List copies = Cell::Data::OnePerCopy(Loot().ListLootingZombiePets());
        // std::greater puts the highest first: rarity decides, then zombie id, level and
        // experience. Ties keep the order in which they were listed.
        std::ranges::stable_sort(copies, std::greater(), [](const auto& copy) {
            const PlayerLootingZombiePetData& stack = *copy->stack;
            return std::tuple(stack.RarityType, stack.ZombieId, stack.Level, stack.CurrentExp);
        });
        _emptyPlaceholder->setActive(copies.empty());
        return ShowRows(*_scroller, ControlIds::LOOTING_ZOMBIE_CHARACTER_ITEM, copies);
    }

    void LoadEquippedZombies() {
        float health = 0, attack = 0;
        for (uint8_t slot = 0; slot < _listEquippedCharacter.size(); ++slot) {
            const Cell::Data::Stack zombie = Loot().TryGetEquippedLootingZombiePetData(slot);
            // Runs for an empty slot too, with an empty stack, so that the control is told of it.
            // Only then does the loop skip the sums, which need a zombie.
            run(_listEquippedCharacter[slot]->GenerateAsync(make<Cell::Data>(zombie, slot)));
            if (!zombie) continue;
            const auto& worth = LootTable<LootingZombieRarityConfig>().GetData(zombie->RarityType);
            health += worth.GetHealth(zombie->Level);
            attack += worth.GetAttack(zombie->Level);
        }
        _textHealthBuffed->setText(ZombieBonusText(health));
        _textAttackBuffed->setText(ZombieBonusText(attack));
    }

    /// While a zombie waits for a slot, a cover leaves only the open slots to be tapped.
    void SetSwapping(int64_t zombieUid) {
        _selectedZombieUid = zombieUid;
        _switchBackground->object().setActive(zombieUid != 0);
        // Slots beyond the number that the player can use stay lowered: with 3 open out of 5,
        // slots 0 to 2 are raised.
        for (int slot = 0; slot < std::ssize(_listEquippedCharacter); ++slot)
            _listEquippedCharacter[slot]->get<RaisedCell>()->SetRaised(zombieUid != 0 &&
                                                                       slot < Loot().GetMaxZombieSlotCanEquipped());
        for (const auto& cell : CellsInView<Cell>(*_scroller)) {
            // IsAlive is asked before the cell's data is read. The first match sets the local
            // zombieUid to 0, so of three cells with the same uid only one is raised. The field
            // keeps its value, as it was stored above.
            const bool isWaiting = cell->IsAlive() && cell->ControlData()->stack->ZombieUid == zombieUid;
            cell->get<RaisedCell>()->SetRaised(isWaiting);
            if (isWaiting) zombieUid = 0;  // one copy stands for its stack
        }
    }

    void SwapWith(int64_t slottedUid) {
        // Does nothing if no zombie waits, or if the waiting one itself was tapped.
        if (_selectedZombieUid == 0 || slottedUid == _selectedZombieUid) return;
        // The message names a zombie and not a slot, so the slot is found through the uid of the
        // zombie in it.
        Loot().EquipZombiePet(Loot().GetEquippedZombieIndex(slottedUid), _selectedZombieUid);
        Get<SaveLoadManager>().Save(false, false);
        PlaySfx(SoundIds::WEAPON_EQUIP);
        // Clears the waiting uid, so it has to come after EquipZombiePet has used it.
        SetSwapping(0);
    }

    FIELDS_AND_BASE(LootingZombieCollectionModal, BaseModal, _listEquippedCharacter, _scroller, _textHealthBuffed,
                    _textAttackBuffed, _emptyPlaceholder, _sellButton, _switchBackground, _closeBtn)
};
COMPONENT(LootingZombieCollectionModal);

}  // namespace
}  // namespace Runtime
