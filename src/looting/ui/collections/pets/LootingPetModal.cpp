/*
 * Shows one chosen battle pet in detail together with a scrolling list of all the pets owned, and
 * lets the player feed, equip, lock or fuse it. The choice is kept as a uid, not as a reference,
 * so each refresh looks the pet up again. Actions change the player's data first; the window then
 * redraws through UpdateUI, either directly or when a pet message arrives. A change in the number
 * of pets goes further and rebuilds the whole list in LoadLootingPetItems.
 */
#include "characters/preview/ModelPreview.h"
#include "core/tables/looting/LootingPetLevelConfig.h"
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "engine/tween/TweenAnimation.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/pets/LootingPetParts.h"
#include "ui/settings/SwitchToggle.h"

namespace Runtime {
namespace {

/// All battle pets of the player's, and what can be done with the chosen one.
struct LootingPetModal : BaseModal<EmptyModalData> {
    static constexpr int SMALL_FEED = 30, LARGE_FEED = 300;

    Ref<ModelPreview> _preview;
    Ref<Text> _nameText, _levelText;
    Ref<RarityTag> _rarityTag;
    Ref<LootingPetStats> _stats;
    Ref<CountBar> _expBar;
    Ref<engine::TweenAnimation> _levelPop;
    Ref<SwitchToggle> _lockToggle;
    Ref<PriceButton> _smallFeedButton, _largeFeedButton;
    Ref<CommonButton> _equipButton, _fuseButton, _autoFuseButton;
    Ref<Button> _summonButton, _maxButton, _closeBtn;
    Ref<Object> _betterMark, _fuseBadge;
    Ref<BaseUnlimitedScroller> _scroller;

    int64_t _selectedUid = -1;
    // Id of the pet whose model the preview was last told to show, or 0 before the first refresh
    // of an opening.
    int32_t _shownSpecies = 0;

    // Callers test the result, because the uid starts at -1 and may outlive the pet it stood for.
    PetRef Selected() const { return Loot().GetLootingPetData(_selectedUid); }

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        // Without this reset a second opening with the same species would not show the model
        // again, since UpdateUI skips an unchanged one.
        _shownSpecies = 0;
        // If no pet is better, the earlier choice stays, and LoadLootingPetItems replaces it only
        // when it can't be found.
        if (const PetRef better = Loot().BetterPet()) _selectedUid = better->Uid;
        BindButtons();
        Listen<ChangeLootingPetsNumberMessage>(LootingScope{}, [this] { run(LoadLootingPetItems()); });
        Listen<UpdatedLootingPetMessage>(LootingScope{}, [this](const UpdatedLootingPetMessage& message) {
            if (message.IsEquipped) UpdateAutoFuseButton();  // it spares the pet in use
            // Auto-fuse changes hundreds of others, and the list is made anew after that.
            if (message.IsEquipped || message.Uid == _selectedUid) UpdateUI();
        });
        return LoadLootingPetItems();
    }

    void BindButtons() {
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_summonButton, [] { OpenModal(ModalIds::LOOTING_PET_CHEST); });
        UIExtensions::SetClickListener(_maxButton, [this] {
            // UpdateLevel shows this button only at the top level of the pet's present step. A pet
            // that can still rise gets the longer description, one at the last step gets the word
            // for maximum with its level.
            if (const PetRef pet = Selected())
                ShowToast(CanRise(*pet) ? Words("pet_level_max_description")
                                        : Words("max") + " " + LevelText(pet->Level));
        });
        _autoFuseButton->SetClickListener([] { OpenModal(ModalIds::LOOTING_PET_AUTO_FUSE); });
        _fuseButton->SetClickListener([this] {
            if (Selected()) OpenModal(ModalIds::LOOTING_PET_FUSE, make<LootingPetFuseModalData>(Selected()));
        });
        _equipButton->SetClickListener([this] {
            // Nothing is redrawn here; the button and the marks in the list follow when the pet
            // message reaches the listener.
            Loot().EquipLootingPet(_selectedUid);
            Get<SaveLoadManager>().Save(false, false);
            PlaySfx(SoundIds::WEAPON_EQUIP);
        });
        // Bones and experience are the same number: the small button asks for 30 bones and feeds
        // 30, the large one does so with 300.
        for (const auto& [button, bones] : {std::pair(_smallFeedButton, SMALL_FEED), {_largeFeedButton, LARGE_FEED}}) {
            button->SetPrice({MoneyType::PetBone, bones});
            button->OnCanPay([this, exp = bones] { Feed(exp); });
        }
    }

    Task<> LoadLootingPetItems() {
        const engine::List<PetRef> pets = Loot().GetLootingPetsData();
        // The fallback is the pet in use, then the first one in the order of the data, which need
        // not be the first of the sorted list below.
        if (!Selected() && !pets.empty())
            _selectedUid = Loot().GetEquippedLootingPetData() ? Loot().EquippedPetUid() : pets[0]->Uid;
        _lockToggle->Initialize(Selected() && Selected()->IsFuseLocked, [this](bool isLocked) { OnLock(isLocked); });
        std::vector<Ref<LootingPetControlData>> cells;
        for (const PetRef& pet : pets) {
            cells.push_back(make<LootingPetControlData>(pet));
            // The uid is read at the time of the question, so a new choice needs only a redraw of
            // the cells and no new list.
            cells.back()->isSelected = [this](const PetRef& shown) { return shown->Uid == _selectedUid; };
            cells.back()->selectedAction = [this](const PetRef& tapped) {
                // The exchange gives back the former uid, so a tap on the pet already chosen does
                // nothing.
                if (std::exchange(_selectedUid, tapped->Uid) != tapped->Uid) UpdateUI();
            };
        }
        // Best first: rarity decides, stars only break a tie, and pets equal in both keep the
        // order of the data.
        std::ranges::stable_sort(cells, std::greater(), [](const auto& cell) { return Quality(*cell->ownedData); });
        UpdateAutoFuseButton();
        UpdateUI();
        return ShowRows(*_scroller, ControlIds::LOOTING_PET, cells);
    }

    static std::pair<RarityType, int> Quality(const PlayerLootingPetData& pet) { return {pet.RarityType, pet.Stars}; }

    // Pairs compare rarity first, so any rarity below Mythic can rise whatever its stars, Mythic
    // with 1 star still can, and Mythic with 2 can't.
    static bool CanRise(const PlayerLootingPetData& pet) { return Quality(pet) < std::pair(RarityType::Mythic, 2); }

    void UpdateAutoFuseButton() { _autoFuseButton->SetInteractable(!Loot().GetAutoFusedItems().empty()); }

    void UpdateUI() {
        const PetRef pet = Selected();
        // With no pets at all the detail part is left as it stands.
        if (!pet) return;
        _nameText->setText(Words(LocalizeKeys::GetBattlePetName(pet->Id)));
        _rarityTag->Show(pet->RarityType, pet->Stars);
        _stats->Show(*pet);
        _lockToggle->SetOn(pet->IsFuseLocked);
        UpdateLevel(*pet);
        UpdateButtons(*pet);
        // Feeding or locking comes through here too, and must not load the same model again.
        if (std::exchange(_shownSpecies, pet->Id) != pet->Id)
            run(_preview->Show(PrefabKeys::GetBattlePetVisual(pet->Id), Life()));
        // Cells out of view are skipped, as they refresh themselves in OnBecomeVisible.
        for (const auto& cell : CellsInView<LootingPetControl>(*_scroller)) cell->UpdateUI();
    }

    void UpdateLevel(const PlayerLootingPetData& pet) {
        // The cap belongs to the pet's rarity and stars, not to the level table. Below it the bar
        // counts towards the next row, so a pet at level 4 is measured against the requiredExp of
        // level 5; at the cap that row is not asked for.
        const bool isMax = pet.Level >= StepOf(pet).maxLevel;
        _levelText->setText(std::to_string(pet.Level));
        if (isMax)
            _expBar->ShowMax();
        else
            _expBar->Show(pet.ExpFeedCount, LootTable<LootingPetLevelConfig>().GetData(pet.Level + 1).requiredExp);
        _smallFeedButton->SetAvailable(!isMax);
        _largeFeedButton->SetAvailable(!isMax);
        _maxButton->object().setActive(isMax);
    }

    void UpdateButtons(const PlayerLootingPetData& pet) {
        _equipButton->SetInteractable(pet.Uid != Loot().EquippedPetUid());
        // A rarer one that was never fed may be weaker.
        _betterMark->setActive(Loot().GetCombatPower({.withPetUid = pet.Uid}) > Loot().GetCombatPower());
        // The badge only asks whether two materials exist, so the count stops at 2 and can be
        // tested for equality.
        int materials = 0;
        for (const PetRef& other : Loot().GetLootingPetsData())
            if (IsMaterialFor(*other, pet) && ++materials == 2) break;
        _fuseButton->SetInteractable(CanRise(pet));
        _fuseBadge->setActive(CanRise(pet) && materials == 2);
    }

    void Feed(int exp) {
        // The pet may take less than it is offered, and only what it took is charged: if 300 is
        // offered and 120 taken, 120 bones go.
        const PlayerLootingOperation::FedPet fed = Loot().FeedPet(_selectedUid, exp);
        // A pet that took nothing and did not rise costs nothing, and there is nothing to save.
        if (fed.ExpTaken <= 0 && !fed.IsLevelUp) return;
        Get<SaveLoadManager>().PlayerResourceOperation->RemoveResource(MoneyType::PetBone, fed.ExpTaken,
                                                                       ResourceSpendSourceType::FeedBattlePet);
        // Saved after the bones are removed, so that the fed pet and its price are stored
        // together.
        Get<SaveLoadManager>().Save(false, false);
        PlayFeedSound(fed.IsLevelUp);
        _levelPop->restart();
        // Tests whether the same feed could be paid once more from what is left.
        if (!Payment::CanPay({MoneyType::PetBone, exp})) OfferSale({MoneyType::PetBone});
    }

    void OnLock(bool isLocked) {
        const PetRef pet = Selected();
        // A call that repeats the pet's present state ends here, so setting the toggle from
        // UpdateUI can't lead to another save and redraw.
        if (!pet || std::exchange(pet->IsFuseLocked, isLocked) == isLocked) return;
        Get<SaveLoadManager>().Save(false, false);
        UpdateAutoFuseButton();
        UpdateUI();
    }

    FIELDS_AND_BASE(LootingPetModal, BaseModal, _preview, _nameText, _levelText, _rarityTag, _stats, _expBar, _levelPop,
                    _lockToggle, _smallFeedButton, _largeFeedButton, _equipButton, _fuseButton, _autoFuseButton,
                    _summonButton, _maxButton, _closeBtn, _betterMark, _fuseBadge, _scroller)
};
COMPONENT(LootingPetModal);

}  // namespace
}  // namespace Runtime
