/*
 * Dresses a figure in a skin and costumes: costume ids become positions, and the base class loads
 * and hangs the parts. The skin is started first, then one Equip for each costume, and all are
 * awaited together. The base's build number tells whether a skin that has finished loading is
 * still the wanted one.
 */
#include "characters/CharacterEquipmentHolder.h"

#include "core/ids/AssetKeys.h"
#include "core/util/CostumeIds.h"
#include "engine/animation/Animator.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

COMPONENT(CharacterEquipmentHolder);

void CharacterEquipmentHolder::describe(engine::Fields<CharacterEquipmentHolder>& f) { f.base<FigureBuilder>(); }

engine::Task<> CharacterEquipmentHolder::Initialize(int characterId, bool isUI) {
    _isInitialized = false;
    engine::Task<> skin = FigureBuilder::Initialize(characterId, isUI);
    // The base has raised _build by the time it returns its task, so this is the number of this
    // very skin. A later Initialize or DeInitialize changes it, and this call then leaves the flag
    // alone.
    const uint32_t build = _build;
    co_await skin;
    if (build == _build) _isInitialized = true;
}

void CharacterEquipmentHolder::DeInitialize() {
    ++_build;
    _isInitialized = false;
}

engine::Task<> CharacterEquipmentHolder::Dress(int characterId, std::vector<int32_t> costumeIds, bool isUI) {
    std::vector<engine::Task<>> steps;
    // Has to be first: it empties the points and sets the skin entry without which ClaimSlot
    // throws.
    steps.push_back(Initialize(characterId, isUI));
    for (const int32_t id : costumeIds) {
        const CostumeType type = CostumeConfigExtensions::GetCostumeType(id);
        if (type == CostumeType::None) continue;
        steps.push_back(Equip(CostumePositionTypeExtenstions::GetCostumePositionType(type), id, isUI));
    }
    co_await engine::whenAll(std::move(steps));
}

engine::Task<> CharacterEquipmentHolder::Equip(CostumePositionType positionType, int equipmentId, bool isUI) {
    co_await Place(ClaimSlot(positionType, equipmentId), isUI);
}

std::string CharacterEquipmentHolder::AddressOf(CostumePositionType position, int equipmentId) const {
    return PrefabKeys::GetEquipment(CostumePositionTypeExtenstions::GetCostumeType(position), equipmentId);
}

FigureBuilder::Headwear CharacterEquipmentHolder::HeadwearOf(int equipmentId) const {
    if (CostumeConfigExtensions::IsMainGameGlass(equipmentId)) return Headwear::Glasses;
    return CostumeConfigExtensions::IsMainGameHatAndGlass(equipmentId) ? Headwear::HatAndGlasses : Headwear::Hat;
}

void CharacterEquipmentHolder::Play(const std::string& animation) { animator->play(animation); }

}  // namespace Runtime
