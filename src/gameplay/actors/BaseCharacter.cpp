/*
 * Keeps what actors share: their place in the time updates, the target they hold and their stats.
 * A life begins by clearing the last walk and registering with TimeManager, and ends by cancelling
 * the token source and leaving TimeManager. Buffs write into statsMap and the getters read from
 * it.
 */
#include "gameplay/actors/BaseCharacter.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

using engine::Ref;

void BaseCharacter::describe(engine::Fields<BaseCharacter>& f){FIELD_LIST(BaseCharacter, _visual, animators)}

engine::Task<> BaseCharacter::Initialize(Ref<CharacterData> characterData) {
    highOffset = characterData->highOffset;
    currentAnim.clear();
    moveToTargets.clear();
    currentAnimators = animators;
    Get<TimeManager>().RegisterUpdateTime(this);
    return {};
}

void BaseCharacter::DeInitialize() {
    lifeTimeCancellationTokenSource.cancel();
    Get<TimeManager>().UnRegisterUpdateTime(this);
}

void BaseCharacter::SetTarget(Ref<ITarget> newTarget) {
    // The old target is released before the new one is taken. newTarget must not be null, as it is
    // used at once.
    if (target) target->UnSelect();
    target = std::move(newTarget);
    target->SetSelected(object());
}

void BaseCharacter::InitStats(StatsMap stats) { statsMap = std::move(stats); }

void BaseCharacter::BuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType,
                             EntityBuffSourceType sourceType, int sourceId) {
    // operator[] adds an empty reference for a missing type, which the next line fills with a stat
    // of base 0.
    Ref<EntityStat>& stat = statsMap[statType];
    if (!stat) stat = engine::make<EntityStat>(0.f);
    stat->BuffValue(value, modifyType, sourceType, sourceId);
}

void BaseCharacter::DebuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType,
                               EntityBuffSourceType sourceType, int sourceId) {
    // A debuff of 0.2 goes in as a buff of -0.2, so RemoveBuffStat is given the same source to
    // take it off.
    BuffStat(statType, -value, modifyType, sourceType, sourceId);
}

void BaseCharacter::RemoveBuffStat(Gameplay::StatType statType, EntityBuffSourceType sourceType, int sourceId) {
    if (const Ref<EntityStat> stat = TryGetStat(statType)) stat->RemoveBuff(sourceType, sourceId);
}

Ref<EntityStat> BaseCharacter::TryGetStat(Gameplay::StatType statType) const {
    // Uses find, so that asking for a stat does not add an entry.
    const auto found = statsMap.find(statType);
    return found == statsMap.end() ? nullptr : found->second;
}

float BaseCharacter::GetBaseStatValue(Gameplay::StatType statType) const {
    const Ref<EntityStat> stat = TryGetStat(statType);
    return stat ? stat->BaseValue() : 0;
}

float BaseCharacter::GetTotalStatValue(Gameplay::StatType statType) const {
    const Ref<EntityStat> stat = TryGetStat(statType);
    return stat ? stat->TotalValue() : 0;
}

}  // namespace Runtime
