// The cells of the stalls' pets and eggs.
#pragma once
#include "app/ui/BaseControl.h"
#include "characters/ui/WornSlot.h"
#include "core/types/Actors.h"
#include "ui/lists/Cell.h"

namespace Runtime {

struct PlayerPetData;

struct PetControlData : CellData {
    explicit PetControlData(engine::Ref<PlayerPetData> pet, bool controlByOther = false,
                            std::string controlDescription = {});

    int32_t petId;  ///< 0 for an egg. It is drawn as this and in `rarityType`, whatever has become of it since
    RarityType rarityType;
    engine::Ref<PlayerPetData> playerData;
    bool controlByOther;  ///< only to be looked at: no tap, no mark of news, but the description
    std::string controlDescription;
};

/// A pet or egg, in a list or standing in a window as `<ui-control-pet/>`.
class PetControl : public BaseCell<PetControlData> {
public:
    using Data = PetControlData;

    const engine::Ref<Data>& ControlData() const { return _data; }
    void UpdateDescription();  ///< draws all of it anew
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateDescription(); }

    static void describe(engine::Fields<PetControl>& f);

private:
    engine::Task<> Fill(engine::Ref<Data> data) override;

    engine::Ref<ItemFace> _face;
    engine::Ref<engine::Text> _descriptionText;
    engine::Ref<engine::Object> _descriptionContainer, _newMark;
    engine::Ref<engine::Button> _clickButton;
    engine::Ref<Data> _data;
};

/// The same for a `ControlContainer`, or for `MemoryExtensions::InitializeControl`: `<ui-control-pet-simple/>`.
class PetSimpleContainerControl : public DataControl<PetControlData> {
public:
    FIELDS_AND_BASE(PetSimpleContainerControl, DataControl, _petControl)

private:
    engine::Task<> BaseInitialize(engine::Ref<PetControlData> pet) override;

    engine::Ref<PetControl> _petControl;
};

/// The pet that walks on one side of the chef: `<pet-holder side="Left"/>`. It ends with its window.
class PetHolderControl : public WornSlot {
public:
    void Initialize(std::function<void()> openSheetAction);

    FIELDS_AND_BASE(PetHolderControl, WornSlot, _positionType)

private:
    void UpdateUI();
    void OpenInfo() override;

    PetPositionType _positionType{};
};

}  // namespace Runtime
