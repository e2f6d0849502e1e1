/*
 * Turns three pets into one in two windows. In the first the target is fixed and the player fills
 * the material places from a list of pets that fit, with the result recalculated at each change
 * through Put. Its button closes it and passes three uids on. The second looks the pets up again,
 * fuses them during BaseInitialize, and plays the flight of the materials when the window has
 * entered; a null _currentData tells it that there is nothing to present.
 */
#include "core/tables/looting/LootingRarityPetConfig.h"
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/pets/LootingPetParts.h"

namespace Runtime {
namespace {

const LootingRarityPetConfigItem& StepAfter(const PlayerLootingPetData& pet) {
    return LootTable<LootingRarityPetConfig>().GetNextData(pet.RarityType, pet.Stars);
}

/// The place of the target or of a material.
struct LootingFusedPetInUsedControl : engine::Component {
    Ref<ItemFace> _face;
    Ref<Object> _flyer;  ///< holds the face, whose own size belongs to its appearing
    PetRef pet;          ///< none while it is empty

    void UpdateUI(PetRef shown) {
        pet = std::move(shown);
        _flyer->setActive(bool(pet));
        // FlyIn leaves the flyer at half size, so each refill restores it.
        _flyer->setLocalScale(1);
        if (!pet) return;
        ShowPet(*_face, *pet);
        PlayAnimation();
    }

    void PlayAnimation() const { ShowAgain(_face->object()); }

    FIELDS(LootingFusedPetInUsedControl, _face, _flyer)
};
COMPONENT(LootingFusedPetInUsedControl);

using FuseSlot = Ref<LootingFusedPetInUsedControl>;

struct LootingPetFusePresentModalData : IModalData {
    LootingPetFusePresentModalData(int64_t mainUid, int64_t firstMergedUid, int64_t secondMergedUid)
        : mainUid(mainUid), firstMergedUid(firstMergedUid), secondMergedUid(secondMergedUid) {}
    int64_t mainUid, firstMergedUid, secondMergedUid;
};

/// Lets the player pick the two pets that go into a third. It changes nothing itself.
struct LootingPetFuseModal : BaseModal<LootingPetFuseModalData> {
    FuseSlot _main;
    engine::AtLeast<2, FuseSlot> _materials;
    Ref<RarityTag> _fusedTag;
    Ref<LootingPetStats> _stats;
    Ref<Text> _fusedLevelText, _descriptionText;
    Ref<Object> _noMaterialText;
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<CommonButton> _fuseButton;
    Ref<Button> _closeBtn;

    Task<> BaseInitialize(Ref<LootingPetFuseModalData> data) override {
        const PlayerLootingPetData& target = *data->fusedPetData;
        CloseOnTap(_closeBtn, *this);
        _fuseButton->SetClickListener([this] { run(OnClickFuseButton()); });
        // The target must be in place before the first Put, because ShowResult reads through
        // _main->pet.
        _main->UpdateUI(data->fusedPetData);
        for (const FuseSlot& slot : _materials) {
            UIExtensions::SetClickListener(slot->get<Button>(), [this, slot] { Put(slot, nullptr); });
            Put(slot, nullptr);
        }
        _descriptionText->setText(
            Words(StepOf(target).mergedRequiredSameType ? "pet_fuse_description_2" : "pet_fuse_description_1"));
        Listen<ChangeLootingPetsNumberMessage>(LootingScope{}, [this] { run(LoadLootingFusedPetItems(*_main->pet)); });
        return LoadLootingFusedPetItems(target);
    }

    // Not a coroutine: `target` is read before the task is returned, so the reference need not
    // outlive the call. Locked pets are left out, as are those IsMaterialFor rejects.
    Task<> LoadLootingFusedPetItems(const PlayerLootingPetData& target) {
        std::vector<Ref<LootingPetControlData>> cells;
        for (const PetRef& pet : Loot().GetLootingPetsData()) {
            if (pet->IsFuseLocked || !IsMaterialFor(*pet, target)) continue;
            cells.push_back(make<LootingPetControlData>(pet));
            cells.back()->isSelected = [this](const PetRef& shown) { return bool(SlotOf(shown)); };
            cells.back()->selectedAction = [this](const PetRef& tapped) { OnSelectFusedPetItem(tapped); };
        }
        // Highest level first, then the higher Id: (5, 2), (7, 1), (5, 9) come out as (7, 1), (5,
        // 9), (5, 2).
        std::ranges::stable_sort(cells, std::greater(), [](const auto& cell) {
            return std::pair(cell->ownedData->Level, cell->ownedData->Id);
        });
        _noMaterialText->setActive(cells.empty());
        return ShowRows(*_scroller, ControlIds::LOOTING_FUSED_PET, cells);
    }

    /// For no pet: the first empty one.
    FuseSlot SlotOf(const PetRef& pet) const {
        for (const FuseSlot& slot : _materials)
            if (slot->pet == pet) return slot;
        return nullptr;
    }

    // A search for null finds the first empty place, so finding none means that the places are
    // full.
    bool IsFullSelected() const { return !SlotOf(nullptr); }

    // With the places full, a tap on any cell just replays their animation; taking a pet out then
    // needs a tap on its place. Otherwise a chosen pet is taken out, and a new one goes into the
    // first empty place.
    void OnSelectFusedPetItem(const PetRef& pet) {
        if (IsFullSelected())
            for (const FuseSlot& slot : _materials) slot->PlayAnimation();
        else if (const FuseSlot slot = SlotOf(pet))
            Put(slot, nullptr);
        else
            Put(SlotOf(nullptr), pet);
    }

    // Every change of a material goes through here, since the button, the chosen marks on the
    // cells and the preview all depend on the places.
    void Put(const FuseSlot& slot, PetRef pet) {
        slot->UpdateUI(std::move(pet));
        _fuseButton->SetInteractable(IsFullSelected());
        for (const auto& cell : CellsInView<LootingPetControl>(*_scroller)) cell->UpdateUI();
        ShowResult();
    }

    /// The pet grows by all that its materials have eaten.
    void ShowResult() {
        const PetRef& target = _main->pet;
        const LootingRarityPetConfigItem& next = StepAfter(*target);
        // Empty places are passed on as null, so the preview is also worked out with no material
        // or one chosen.
        const int level = Loot().CalculateNextPetAfterAutoFuse(target, _materials[0]->pet, _materials[1]->pet)->Level;
        _fusedTag->Show(next.rarityType, next.star);
        _fusedLevelText->setText(LevelText(level));
        _stats->Show(*target, &next, level);
    }

    Task<> OnClickFuseButton() {
        if (!IsFullSelected()) co_return;
        const auto fusion =
            make<LootingPetFusePresentModalData>(_main->pet->Uid, _materials[0]->pet->Uid, _materials[1]->pet->Uid);
        co_await CloseOnceOpenAsync();
        co_await UIManager::ShowWhenIdle(ModalIds::LOOTING_PET_FUSE_PRESENT, fusion);
    }

    FIELDS_AND_BASE(LootingPetFuseModal, BaseModal, _main, _materials, _fusedTag, _stats, _fusedLevelText,
                    _descriptionText, _noMaterialText, _scroller, _fuseButton, _closeBtn)
};
COMPONENT(LootingPetFuseModal);

/// Fuses and saves as it opens; what follows is only a show.
struct LootingPetFusePresentModal : BaseModal<LootingPetFusePresentModalData> {
    FuseSlot _main;
    engine::AtLeast<2, FuseSlot> _materials;
    Ref<RarityTag> _fusedTag;
    std::vector<Ref<Object>> _resultObjects;
    Ref<Button> _closeButton;

    PetRef _currentData;

    Task<> BaseInitialize(Ref<LootingPetFusePresentModalData> data) override {
        CloseOnTap(_closeButton, *this);
        SetAllActive(_resultObjects, false);
        // The pets are looked up and drawn before FusePet, so the places show the state before the
        // fusion. The target's reference is kept and read again as the result, which relies on
        // FusePet changing that same object.
        _currentData = Loot().GetLootingPetData(data->mainUid);
        _main->UpdateUI(_currentData);
        _materials[0]->UpdateUI(Loot().GetLootingPetData(data->firstMergedUid));
        _materials[1]->UpdateUI(Loot().GetLootingPetData(data->secondMergedUid));
        if (_currentData) {
            const LootingRarityPetConfigItem& next = StepAfter(*_currentData);
            if (!Loot().FusePet(data->mainUid, data->firstMergedUid, data->secondMergedUid, next.rarityType, next.star,
                                true))
                _currentData = nullptr;
        }
        Get<SaveLoadManager>().Save(false, false);
        co_return;
    }

    void DidPushEnter(Args args) override {
        BaseModal::DidPushEnter(args);
        if (_currentData)
            run(PresentMergeAsync());
        else
            CloseOnceOpen(false);
    }

    Task<> PresentMergeAsync() {
        // The flights start together but wait 0.5 s and 1.05 s, and each move takes 0.5 s: they
        // land at about 1.0 s and 1.55 s, and the result follows 0.5 s later, at about 2.05 s.
        co_await engine::whenAll(std::vector{FlyIn(_materials[0]->_flyer, 0.5f), FlyIn(_materials[1]->_flyer, 1.05f)});
        co_await engine::delay(0.5f, Life());
        _main->UpdateUI(_currentData);
        _fusedTag->Show(_currentData->RarityType, _currentData->Stars);
        SetAllActive(_resultObjects, true);
        PlaySfx(SoundIds::LEVEL_UP_BIG);
    }

    Task<> FlyIn(Ref<Object> material, float wait) {
        // The flyer is put back on close even if the flight is cut short; UpdateUI restores size
        // and visibility but not position.
        WhenClosed([material, home = material->localPosition()] { material->setLocalPosition(home); });
        const auto timed = [&](engine::Tween tween) {
            return tween.delay(wait).easing(engine::Easing::InBack).token(Life());
        };
        // The shrinking is not awaited: it runs beside the move and, at 0.3 s against 0.5 s, ends
        // first.
        timed(engine::tweenScale(material, 0.5f, 0.3f));
        co_await timed(engine::tweenPosition(material, _main->object().position(), 0.5f));
        material->setActive(false);
        _main->PlayAnimation();
        PlaySfx(SoundIds::UNBOX_FAST);
    }

    FIELDS_AND_BASE(LootingPetFusePresentModal, BaseModal, _main, _materials, _fusedTag, _resultObjects, _closeButton)
};
COMPONENT(LootingPetFusePresentModal);

}  // namespace
}  // namespace Runtime
