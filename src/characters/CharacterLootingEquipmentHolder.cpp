/*
 * Dresses a looting hero: skin, gear, bell and an aura that follows from the set with the most
 * worn pieces. Dress starts the skin and then one Equip per piece; each Equip hangs its part and
 * afterwards works out the aura again. Because these run side by side, the latest list of worn ids
 * is shared in _wornIds, and the build number stops an Equip from adding an aura to a newer skin.
 * After DeInitialize, Equip does nothing until Initialize is called again.
 */
#include "characters/CharacterLootingEquipmentHolder.h"

#include "core/Get.h"
#include "core/audio/AudioManager.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/tables/looting/LootingSkinSetConfig.h"
#include "core/util/CostumeIds.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"
#include "engine/task/Scheduler.h"

namespace Runtime {

using engine::Task;

COMPONENT(CharacterLootingEquipmentHolder);

namespace {

/// Of the set with the most worn pieces; among equals the finest. Empty without any.
std::string AuraOf(const std::vector<int32_t>& wornIds) {
    const auto& sets = Get<DataConfigManager>().GetData<LootingSkinSetConfig>()->items;
    std::map<int32_t, int> counts;
    std::pair<int, int32_t> best{0, 0};  // pieces and quality
    int32_t bestId = 0;
    for (const int32_t id : wornIds)
        for (const LootingSkinSetConfigItem& set : sets)
            for (const LootingEquipmentId& piece : set.equipmentIds) {
                if (piece.equipmentId != id) continue;
                // Counts grow one by one, so a set passes through all its ranks and the best one
                // stays. With two pieces of a set of quality 3 and one of quality 5, the ranks are
                // (1,3), (2,3) and (1,5), and (2,3) wins. Pieces are compared before quality, and
                // on a full tie the set that came first is kept.
                const std::pair rank{++counts[set.id], set.qualityOrder};
                if (rank <= best) continue;
                best = rank;
                bestId = set.id;
            }
    return best.first > 0 ? PrefabKeys::GetAura(bestId, best.first) : "";
}

}  // namespace

void CharacterLootingEquipmentHolder::describe(engine::Fields<CharacterLootingEquipmentHolder>& f) {
    f.base<FigureBuilder>();
    FIELD_LIST(CharacterLootingEquipmentHolder, bellHolder, auraHolder)
}

Task<> CharacterLootingEquipmentHolder::Initialize(int characterId, bool isUI) {
    DeInitialize();
    // Must follow DeInitialize, which sets the flag and would make every Equip return at once.
    _isReleased = false;
    return ChangeSkin(characterId, isUI);
}

void CharacterLootingEquipmentHolder::DeInitialize() {
    _isReleased = true;
    // The base knows nothing of the bell and the aura, so they are claimed below. Claiming also
    // outdates loads under way, whose parts then go back to the pool on arrival.
    TakeAllOff();
    Claim(bellHolder, "");
    Claim(auraHolder, "");
}

Task<> CharacterLootingEquipmentHolder::Equip(CostumePositionType positionType, int equipmentId, bool isUI,
                                              std::vector<int32_t> currentEquippedIds) {
    if (_isReleased) co_return;  // its owner has waited for a skin that was taken away meanwhile
    const uint32_t build = _build;
    _wornIds = std::move(currentEquippedIds);
    Requests requests = ClaimSlot(positionType, equipmentId);
    // ClaimSlot has no case for the bell and returns no requests. Ids other than 1 and 2 only
    // empty the holder.
    if (positionType == CostumePositionType::Bell)
        requests = {Claim(bellHolder, equipmentId == 1 || equipmentId == 2 ? PrefabKeys::GetBell(equipmentId) : "")};
    co_await Place(std::move(requests), isUI);
    // Reads the shared list and not this call's own, since another Equip may have brought a newer
    // one during the wait.
    if (build == _build) co_await CheckAndUpdateAuraAsync(isUI, _wornIds);
}

Task<> CharacterLootingEquipmentHolder::CheckAndUpdateAuraAsync(bool isForUI,
                                                                const std::vector<int32_t>& currentEquippedIds) {
    return Place({Claim(auraHolder, AuraOf(currentEquippedIds))}, isForUI);
}

Task<> CharacterLootingEquipmentHolder::Dress(HeroLook look, bool isUI) {
    std::vector<Task<>> steps;
    steps.push_back(Initialize(look.characterId, isUI));
    for (const int32_t id : look.gearIds) {
        const CostumePositionType position =
            CostumeConfigExtensions::ConvertToCostumePositionType(CostumeConfigExtensions::GetLootingCostumeType(id));
        // A piece that the look doesn't show is taken off with 0, yet it still counts for the
        // aura, because the whole gear list is passed along.
        steps.push_back(Equip(position, look.Shows(id) ? id : 0, isUI, look.gearIds));
    }
    steps.push_back(Equip(CostumePositionType::Bell, look.bellId, isUI, look.gearIds));
    co_await engine::whenAll(std::move(steps));
}

void CharacterLootingEquipmentHolder::PlayWalkSoundWhenLoot() {
    if (isWalkingToLoot && isWalkingToLoot())
        run(Get<AudioManager>().PlaySfx(SoundIds::FOOT_STEP, AudioEnvironmentType::Looting));
}

std::string CharacterLootingEquipmentHolder::AddressOf(CostumePositionType position, int equipmentId) const {
    using enum LootingEquipmentCostumeType;
    if (position == CostumePositionType::Hat) return PrefabKeys::GetLootingEquipment(Hat, equipmentId);
    // The base asks for an address only for the hat and the two tools, so what is left here is the
    // left tool.
    return PrefabKeys::GetLootingEquipment(position == CostumePositionType::RightTool ? Gun : Melee, equipmentId);
}

FigureBuilder::Headwear CharacterLootingEquipmentHolder::HeadwearOf(int equipmentId) const {
    if (CostumeConfigExtensions::IsLootingGameGlass(equipmentId)) return Headwear::Glasses;
    return CostumeConfigExtensions::IsLootingGameHatAndGlass(equipmentId) ? Headwear::HatAndGlasses : Headwear::Hat;
}

void CharacterLootingEquipmentHolder::Play(const std::string& animation) { animator->play(animation, 0); }

}  // namespace Runtime
