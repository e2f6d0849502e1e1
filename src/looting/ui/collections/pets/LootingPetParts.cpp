/*
 * Turns a pet's data into what the pet windows show: an icon face, a list cell and a panel of
 * stats. The numbers rest on StepOf, the table row for the pet's rarity and stars. LootingPetStats
 * hands an optional fused step down to each of its lines, which then show the value now beside the
 * value after the fusion; without that step the second text stays empty. The rule for which pets
 * may serve as fusion material is kept here as well.
 */
#include "looting/ui/collections/pets/LootingPetParts.h"

#include "core/tables/looting/LootingRarityPetConfig.h"
#include "core/types/LootingStatExtensions.h"
#include "engine/reflect/FieldLists.h"
#include "looting/ui/LootingWindow.h"
#include "looting/ui/StatList.h"

namespace Runtime {
namespace {

std::string PetBonusText(Looting::StatType type, float value) { return "+" + StatList::ValueText(type, value); }

/// Empty without a step.
std::string PetBonusText(const PlayerLootingPetStatData& stat, const LootingRarityPetConfigItem* step) {
    if (!step) return {};
    // The step needs to know which sort of stat it is asked about, and the value depends on the
    // stat's own count of updates rather than on the pet's level.
    const bool isAttribute = CharacterLootingStatTypeExtensions::IsBattleAttribute(stat.StatType);
    return PetBonusText(stat.StatType, step->GetBattleStatValue(isAttribute, stat.NumberOfLevelUpdatedTimes));
}

}  // namespace

COMPONENT(LootingPetControl);
COMPONENT(LootingPetRarityUnlockControl);
COMPONENT(LootingPetStats);

void ShowPet(ItemFace& face, const PlayerLootingPetData& pet) {
    face.Show(UISpriteKeys::GetLootingPetIcon(pet.Id), pet.RarityType, pet.Stars, std::to_string(pet.Level));
}

// The row fits the rarity and stars at the time of the call, so it has to be looked up again once
// a fusion has changed them.
const LootingRarityPetConfigItem& StepOf(const PlayerLootingPetData& pet) {
    return LootTable<LootingRarityPetConfig>().GetData(pet.RarityType, pet.Stars);
}

// The target never counts as its own material. Take a target with uid 7 and Id 12: a pet with uid
// 8 and Id 15, equal in rarity and stars, fits only if the target's step does not ask for the same
// type.
bool IsMaterialFor(const PlayerLootingPetData& pet, const PlayerLootingPetData& target) {
    return pet.Uid != target.Uid && pet.RarityType == target.RarityType && pet.Stars == target.Stars &&
           (pet.Id == target.Id || !StepOf(target).mergedRequiredSameType);
}

void LootingPetControl::describe(engine::Fields<LootingPetControl>& f) {
    FIELD_LIST(LootingPetControl, _face, _marks, _fuseLockPanel)
}

// The data made here has neither callback, so Fill leaves the button dead and UpdateUI shows no
// selection mark.
void LootingPetControl::Show(PetRef pet) { run(GenerateAsync(make<LootingPetControlData>(std::move(pet)))); }

Task<> LootingPetControl::Fill(Ref<LootingPetControlData> data) {
    _data = data;
    // This also protects the listener below, which calls selectedAction without testing it, and
    // calling an empty std::function throws.
    get<Button>()->interactable = bool(data->selectedAction);
    UIExtensions::SetClickListener(get<Button>(), [data] { data->selectedAction(data->ownedData); });
    UpdateUI();
    co_return;
}

// Reads the pet through the shared reference each time, so changes to its level, lock or use show
// without a new Fill.
void LootingPetControl::UpdateUI() {
    if (!IsAlive()) return;
    const PetRef& pet = _data->ownedData;
    ShowPet(*_face, *pet);
    // A cell without an isSelected callback counts as not selected.
    _marks->Show(_data->isSelected && _data->isSelected(pet), pet->Uid == Loot().EquippedPetUid());
    _fuseLockPanel->setActive(pet->IsFuseLocked);
}

void LootingPetRarityUnlockControl::describe(engine::Fields<LootingPetRarityUnlockControl>& f) {
    FIELD_LIST(LootingPetRarityUnlockControl, _checkUnlockRarityType, _checkUnlockRarityStars, _unlockedPanel,
               _lockedPanel, _unlockTag)
}

// There are three outcomes: the pet has the stat, the fusion would bring it, or it stays locked
// and only the rarity tag is filled.
void LootingPetRarityUnlockControl::UpdateUI(const PlayerLootingPetData& pet,
                                             const LootingRarityPetConfigItem* fusedStep) {
    const bool hasIt = pet.IsRarityStatDataUnlocked(_checkUnlockRarityType, _checkUnlockRarityStars);
    const bool isShown = hasIt || (fusedStep && fusedStep->rarityType >= _checkUnlockRarityType &&
                                   fusedStep->star >= _checkUnlockRarityStars);
    _unlockedPanel->object().setActive(isShown);
    _lockedPanel->setActive(!isShown);
    if (!isShown) return _unlockTag->Show(_checkUnlockRarityType, _checkUnlockRarityStars);
    const auto stat = pet.GetUnlockedRarityStatData(_checkUnlockRarityType, _checkUnlockRarityStars);
    // A stat that only the fusion brings starts from "+0%", while one the pet already has starts
    // from its present bonus.
    _unlockedPanel->Show(stat->StatType,
                         {hasIt ? PetBonusText(*stat, &StepOf(pet)) : "+0%", PetBonusText(*stat, fusedStep)});
}

void LootingPetStats::describe(engine::Fields<LootingPetStats>& f) {
    FIELD_LIST(LootingPetStats, _healthLine, _attackLine, _firstStatLine, _rarityUnlockControls)
}

void LootingPetStats::Show(const PlayerLootingPetData& pet, const LootingRarityPetConfigItem* fusedStep,
                           int fusedLevel) {
    const LootingRarityPetConfigItem& step = StepOf(pet);
    const auto& growth = LootTable<LootingRarityPetConfig>().levelBuffSteps;
    // Takes the getter as a pointer to member, so health and attack share one path. The present
    // value uses the pet's own level and the other one fusedLevel, which matters only when there
    // is a fused step.
    const auto show = [&](StatLine& line, Looting::StatType type, auto valueAt) {
        line.Show(type, {PetBonusText(type, (step.*valueAt)(pet.Level, growth)),
                         fusedStep ? PetBonusText(type, (fusedStep->*valueAt)(fusedLevel, growth)) : ""});
    };
    show(*_healthLine, Looting::StatType::Health, &LootingRarityPetConfigItem::GetHpStatValue);
    show(*_attackLine, Looting::StatType::Attack, &LootingRarityPetConfigItem::GetAtkStatValue);
    const PlayerLootingPetStatData& first = *pet.FirstStatData;
    _firstStatLine->Show(first.StatType, {PetBonusText(first, &step), PetBonusText(first, fusedStep)});
    // Each line decides for itself whether it is unlocked, so all of them get the same pet and
    // step.
    for (const auto& line : _rarityUnlockControls) line->UpdateUI(pet, fusedStep);
}

}  // namespace Runtime
