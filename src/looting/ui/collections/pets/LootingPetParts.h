#pragma once
#include "app/ui/WindowData.h"
#include "data/documents/LootingRecords.h"
#include "looting/ui/collections/CollectionParts.h"
#include "ui/common/ItemFace.h"
#include "ui/lists/Cell.h"

namespace engine {
class Button;
}

namespace Runtime {

struct LootingRarityPetConfigItem;
using PetRef = engine::Ref<PlayerLootingPetData>;

struct LootingPetFuseModalData : IModalData {
    explicit LootingPetFuseModalData(PetRef fusedPetData) : fusedPetData(std::move(fusedPetData)) {}
    PetRef fusedPetData;
};

void ShowPet(ItemFace& face, const PlayerLootingPetData& pet);
const LootingRarityPetConfigItem& StepOf(const PlayerLootingPetData& pet);
/// Whether it is another pet of the kind that the target's step asks for. Locks are the caller's business.
bool IsMaterialFor(const PlayerLootingPetData& pet, const PlayerLootingPetData& target);

struct LootingPetControlData : CellData {
    explicit LootingPetControlData(PetRef ownedData) : CellData(-1), ownedData(std::move(ownedData)) {}
    PetRef ownedData;
    std::function<void(const PetRef&)> selectedAction;  ///< may be empty, like the next
    std::function<bool(const PetRef&)> isSelected;
};

class LootingPetControl : public BaseCell<LootingPetControlData> {
public:
    void Show(PetRef pet);  ///< for one that is only looked at
    void UpdateUI();
    void OnBecomeVisible(ScrollerPanelSide) override { UpdateUI(); }

    static void describe(engine::Fields<LootingPetControl>& f);

private:
    engine::Task<> Fill(engine::Ref<LootingPetControlData> data) override;

    engine::Ref<ItemFace> _face;
    engine::Ref<CellMarks> _marks;
    engine::Ref<engine::Object> _fuseLockPanel;
    engine::Ref<LootingPetControlData> _data;
};

/// A stat that a pet has from a rarity on. Until then it names that rarity.
class LootingPetRarityUnlockControl : public engine::Component {
public:
    /// With `fusedStep` it also tells what a fusion makes of it.
    void UpdateUI(const PlayerLootingPetData& pet, const LootingRarityPetConfigItem* fusedStep);

    static void describe(engine::Fields<LootingPetRarityUnlockControl>& f);

private:
    RarityType _checkUnlockRarityType{};
    int32_t _checkUnlockRarityStars = 0;
    engine::Ref<StatLine> _unlockedPanel;
    engine::Ref<engine::Object> _lockedPanel;
    engine::Ref<RarityTag> _unlockTag;
};

/// `<pet-stats/>`: all that a pet adds to the hero.
class LootingPetStats : public engine::Component {
public:
    /// With `fusedStep` also what a fusion that leads to that step and level makes of it.
    void Show(const PlayerLootingPetData& pet, const LootingRarityPetConfigItem* fusedStep = nullptr,
              int fusedLevel = 0);

    static void describe(engine::Fields<LootingPetStats>& f);

private:
    engine::Ref<StatLine> _healthLine, _attackLine, _firstStatLine;
    std::vector<engine::Ref<LootingPetRarityUnlockControl>> _rarityUnlockControls;
};

}  // namespace Runtime
