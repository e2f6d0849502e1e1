/*
 * Turns zombies into zombie food, many at a time from a list or a single one after a confirmation.
 * Both windows go through SellZombies, which removes the copies, grants the food and saves, and
 * then through ShowZombieFood, which displays what was granted. In the list, each entry of
 * _zombies holds its own pick. Toggling one, a rarity button and a reload all lead to UpdateUI,
 * which counts the picks and works out the food anew.
 */
#include <set>

#include "core/messages/WindowMessages.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/zombies/ZombiePetCharacterItemControl.h"
#include "looting/ui/collections/zombies/ZombieWindowData.h"
#include "ui/common/resources/ResourceItemControl.h"

namespace Runtime {
namespace {

/// Each uid stands for one copy. Answers the food that was granted.
ResourceRows SellZombies(const std::vector<int64_t>& uids) {
    // Removal comes first because it answers the amount of food to grant. A uid may occur more
    // than once: two copies of a stack are sold by listing its uid twice.
    const int food = Loot().RemoveZombiesToConvertToExp(uids);
    const ResourceRows granted = Get<SaveLoadManager>().PlayerResourceOperation->AddResource(
        MoneyType::ZombieFood, food, ResourceEarnSourceType::SellZombie);
    Get<SaveLoadManager>().Save(false, false);
    return granted;
}

// Takes the rows by value, since it goes on after a wait, when those of the caller may be gone.
// The sale is saved by then, so only the display is put off.
Task<> ShowZombieFood(ResourceRows granted, engine::vec3 from) {
    co_await UIManager::Idle();
    DataUtils::DisplayRewards(granted, from, {.shouldOpenPopup = true});
}

/// Sells any number of the zombies that are in no slot.
struct SellZombiesModal : BaseModal<EmptyModalData> {
    using Cell = ZombiePetCharacterItemControl;

    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Text> _numberOfZombieSelectedText, _numberZombieFoodPaidBackText;
    Ref<Object> _emptyPlaceholder;
    Ref<Button> _commonFilterButton, _rareFilterButton, _epicFilterButton, _closeBtn;
    Ref<CommonButton> _sellButton;

    // One entry per copy, so entries may share a stack and still be picked one by one.
    Cell::Data::List _zombies;
    std::set<RarityType> _pickedRarities;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_commonFilterButton, [this] { SelectByRarity(RarityType::Common); });
        UIExtensions::SetClickListener(_rareFilterButton, [this] { SelectByRarity(RarityType::Rare); });
        UIExtensions::SetClickListener(_epicFilterButton, [this] { SelectByRarity(RarityType::Epic); });
        _sellButton->SetClickListener([this] { OnClickSell(); });
        Listen<OnToggleSelectSellZombieMessage>(LootingScope{}, [this] { UpdateUI(); });
        Listen<ChangeZombiePetsNumberMessage>(LootingScope{}, [this] { run(LoadItems()); });
        // Clears the old list before LoadItems, which would otherwise pass it to PickAgain.
        PickNothing();
        return LoadItems();
    }

    void PickNothing() {
        _pickedRarities.clear();
        _zombies.clear();
    }

    Task<> LoadItems() {
        // The exchange hands back the old list while the new one takes its place, because
        // PickAgain needs both.
        const auto before =
            std::exchange(_zombies, Cell::Data::OnePerCopy(Loot().ListLootingZombiePetsButNotEquipped()));
        for (const auto& copy : _zombies) copy->isUsedForSelected = true;
        std::ranges::stable_sort(_zombies, std::greater(), [](const auto& copy) {
            return std::pair(copy->stack->RarityType, copy->stack->CurrentExp);
        });
        // The key is the pointer to the stack, which is the same for all its copies, so entries
        // are matched by stack and not by single copy.
        PickAgain(before, _zombies, [](const Cell::Data& copy) { return copy.stack.raw(); });
        _emptyPlaceholder->setActive(_zombies.empty());
        UpdateUI();
        return ShowRows(*_scroller, ControlIds::LOOTING_ZOMBIE_CHARACTER_ITEM, _zombies);
    }

    std::vector<Cell::Data::Stack> Selected() const {
        std::vector<Cell::Data::Stack> copies;
        for (const auto& copy : _zombies)
            if (copy->isSelected) copies.push_back(copy->stack);
        return copies;
    }

    void UpdateUI() {
        // Holds a stack once for each picked copy: with three copies of one zombie picked, the
        // count is 3 and the food is worked out from a list of three.
        const auto selected = Selected();
        _numberOfZombieSelectedText->setText(formatText("x{0}", selected.size()));
        _numberZombieFoodPaidBackText->setText(formatText("x{0}", Loot().CalculateZombiesToConvertToExp(selected)));
        _sellButton->SetInteractable(!selected.empty());
    }

    void SelectByRarity(RarityType rarity) {
        // erase answers 0 if the rarity was not in the set, and only then is it added, so a second
        // tap on the same button takes it out again.
        if (!_pickedRarities.erase(rarity)) _pickedRarities.insert(rarity);
        // Sets every copy anew from the set, so picks made by hand give way: with only Rare on, a
        // Common copy picked before is dropped.
        for (const auto& copy : _zombies) copy->isSelected = _pickedRarities.contains(copy->stack->RarityType);
        for (const auto& cell : CellsInView<Cell>(*_scroller)) cell->UpdateUI();
        UpdateUI();
    }

    void OnClickSell() {
        std::vector<int64_t> uids;
        for (const auto& copy : Selected()) uids.push_back(copy->ZombieUid);
        // Comes after the uids are collected and before the sale. If the sale leads to a reload,
        // LoadItems then finds no old picks to carry over.
        PickNothing();
        run(ShowZombieFood(SellZombies(uids), _sellButton->object().position()));
    }

    FIELDS_AND_BASE(SellZombiesModal, BaseModal, _scroller, _numberOfZombieSelectedText, _numberZombieFoodPaidBackText,
                    _emptyPlaceholder, _commonFilterButton, _rareFilterButton, _epicFilterButton, _closeBtn,
                    _sellButton)
};
COMPONENT(SellZombiesModal);

/// Sells one copy, and leads back to the collection.
struct SellZombiePetConfirm : BaseModal<SellZombiePetConfirmData> {
    Ref<ZombiePetCharacterItemControl> _targetItemControl;
    Ref<ResourceItemControl> _resourceItemControl;
    Ref<Object> _dealPanel;
    Ref<Button> _buttonSell;
    std::vector<Ref<Button>> _buttonClose;

    Task<> BaseInitialize(Ref<SellZombiePetConfirmData> data) override {
        for (const Ref<Button>& button : _buttonClose) CloseOnTap(button, *this);
        UIExtensions::SetClickListener(_buttonSell, [this, uid = data->zombieUid] { run(OnClickSell(uid)); });
        const auto stack = Loot().TryGetLootingZombiePetData(data->zombieUid);
        _dealPanel->setActive(bool(stack));
        // Both controls below are built from the stack, so without one the deal panel stays hidden
        // and nothing else is filled.
        if (!stack) co_return;
        co_await _targetItemControl->GenerateAsync(make<ZombiePetCharacterItemControlData>(stack));
        co_await MemoryExtensions::InitializeControl(
            _resourceItemControl,
            make<ResourceItemControl::Data>(MoneyType::ZombieFood, Loot().CalculateZombiesToConvertToExp({stack})));
    }

    Task<> OnClickSell(int64_t zombieUid) {
        // Asks again at the tap, as the zombie may have gone since the window opened.
        if (!Loot().TryGetLootingZombiePetData(zombieUid)) co_return;
        // Taken while the window is still open. This and granted are locals, since both are needed
        // after it has closed.
        const engine::vec3 from = _resourceItemControl->object().position();
        const ResourceRows granted = SellZombies({zombieUid});
        co_await CloseOnceOpenAsync(false);
        // The collection need not be open. If it is, the windows above it are told to hide before
        // the food is shown, so that the reward popup comes after them.
        if (const auto collection = Get<UIManager>().FindModal(ModalIds::LOOTING_ZOMBIE_COLLECTION))
            WorldMessenger::Publish(UIScope{}, HideModalsAboveMessage(false, collection));
        co_await ShowZombieFood(granted, from);
    }

    FIELDS_AND_BASE(SellZombiePetConfirm, BaseModal, _targetItemControl, _resourceItemControl, _dealPanel, _buttonSell,
                    _buttonClose)
};
COMPONENT(SellZombiePetConfirm);

}  // namespace
}  // namespace Runtime
