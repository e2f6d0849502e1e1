/*
 * Fuses pets in bulk: one window lists the planned fusions and carries them out at a tap, a second
 * shows the pets that came of it one after another. The plan stays in _dataItems from listing to
 * tapping, so what is fused is what was on screen. The first window saves and closes before the
 * second opens, handing over the new pets in its modal data.
 */
#include "engine/tween/ObjectTweens.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/collections/pets/LootingPetParts.h"

namespace Runtime {
namespace {

struct LootingPetAutoFuseItemControlData : CellData {
    explicit LootingPetAutoFuseItemControlData(LootingPetFuseItemData fusion)
        : CellData(-1), fusion(std::move(fusion)) {}
    LootingPetFuseItemData fusion;
};

struct LootingPetAutoFuseItemControl : BaseCell<LootingPetAutoFuseItemControlData> {
    Ref<LootingPetControl> _targetPetControl, _firstMaterial, _secondMaterial, _resultPetControl;

    Task<> Fill(Ref<LootingPetAutoFuseItemControlData> data) override {
        const auto& [target, first, second] = data->fusion;
        _targetPetControl->Show(target);
        _firstMaterial->Show(first);
        _secondMaterial->Show(second);
        // The result is worked out for display; the pets themselves are fused in OnAutofuse.
        _resultPetControl->Show(Loot().CalculateNextPetAfterAutoFuse(target, first, second));
        co_return;
    }

    FIELDS(LootingPetAutoFuseItemControl, _targetPetControl, _firstMaterial, _secondMaterial, _resultPetControl)
};
COMPONENT(LootingPetAutoFuseItemControl);

struct ReceivedFusedPetModalData : IModalData {
    explicit ReceivedFusedPetModalData(std::vector<PetRef> pets) : pets(std::move(pets)) {}
    std::vector<PetRef> pets;
};

/// Lists the fusions that are planned, and does all of them at a tap.
struct LootingPetAutoFuseModal : BaseModal<EmptyModalData> {
    Ref<BaseUnlimitedScroller> _scroller;
    Ref<Button> _autofuseButton, _closeBtn;

    std::vector<LootingPetFuseItemData> _dataItems;
    bool _isDone = false;

    Task<> BaseInitialize(Ref<EmptyModalData>) override {
        CloseOnTap(_closeBtn, *this);
        UIExtensions::SetClickListener(_autofuseButton, [this] { run(OnAutofuse()); });
        _isDone = false;
        // Keeps the plan in step with pets gained or lost while the window is open. After the tap
        // it stays quiet, or the fusion's own changes could refill a list that is about to close.
        Listen<ChangeLootingPetsNumberMessage>(LootingScope{}, [this] {
            if (!_isDone) run(ShowPlan());
        });
        return ShowPlan();
    }

    Task<> ShowPlan() {
        _dataItems = Loot().GetAutoFusedItems();
        std::vector<Ref<LootingPetAutoFuseItemControlData>> cells;
        for (const auto& fusion : _dataItems) cells.push_back(make<LootingPetAutoFuseItemControlData>(fusion));
        return ShowRows(*_scroller, ControlIds::LOOTING_PET_AUTO_FUSE, cells);
    }

    Task<> OnAutofuse() {
        _isDone = true;
        // The exchange empties _dataItems, so the same plan cannot be handed over twice.
        const auto fused = make<ReceivedFusedPetModalData>(Loot().AutoFusePets(std::exchange(_dataItems, {})));
        Get<SaveLoadManager>().Save(false, false);
        co_await CloseOnceOpenAsync(false);
        co_await UIManager::ShowWhenIdle(ModalIds::RECEIVED_FUSED_PET_ITEMS, fused);
    }

    FIELDS_AND_BASE(LootingPetAutoFuseModal, BaseModal, _scroller, _autofuseButton, _closeBtn)
};
COMPONENT(LootingPetAutoFuseModal);

/// Lets the pet cell on its object pop up in a container.
struct LootingPetSimpleControl : DataControl<PlayerLootingPetData> {
    // The pet is drawn by the LootingPetControl on the same object, which must therefore be there;
    // this class adds the punch.
    Task<> BaseInitialize(PetRef pet) override {
        get<LootingPetControl>()->Show(pet);
        engine::punchScale(&object(), engine::vec3(0.2f), 0.25f);
        co_return;
    }

    FIELDS_AND_BASE(LootingPetSimpleControl, DataControl)
};
COMPONENT(LootingPetSimpleControl);

struct ReceivedFusedPetModal : BaseModal<ReceivedFusedPetModalData> {
    Ref<ControlContainer> _container;
    Ref<Button> _closeButton;

    Task<> BaseInitialize(Ref<ReceivedFusedPetModalData> data) override {
        CloseOnTap(_closeButton, *this);
        WhenClosed([] { PlaySfx(SoundIds::REWARD_CLAIM); });
        // Not awaited, so the window can finish opening while pets still arrive.
        run(ShowOneByOne(data->pets));
        co_return;
    }

    // Takes the list by value because the task outlasts BaseInitialize and its data. With 0.06 s
    // before each, ten pets need at least 0.6 s.
    Task<> ShowOneByOne(std::vector<PetRef> pets) {
        co_await StopOnClose();
        for (const PetRef& pet : pets) {
            co_await engine::delay(0.06f, Life());
            co_await _container->show({ControlIds::LOOTING_PET, false}, {pet});
        }
    }

    FIELDS_AND_BASE(ReceivedFusedPetModal, BaseModal, _container, _closeButton)
};
COMPONENT(ReceivedFusedPetModal);

}  // namespace
}  // namespace Runtime
