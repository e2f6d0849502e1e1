#include "gameplay/actors/BaseCharacter.h"

#include "core/Get.h"
#include "core/time/TimeManager.h"
#include "core/util/FieldLists.h"
#include "engine/animation/Animator.h"
#include "gameplay/orders/GuestOrder.h"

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

void BaseCharacter::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    if (!forceUpdate && animation == currentAnim) return;
    currentAnim = animation;
    for (const Ref<engine::Animator>& animator : currentAnimators) {
        animator->speed = std::min(animationSpeed, 6.f);
        animator->update(0);
        animator->play(animation, 0);
    }
}

void BaseCharacter::SetTarget(Ref<ITarget> newTarget) {
    if (target) target->UnSelect();
    target = std::move(newTarget);
    target->SetSelected(object());
}

void BaseCharacter::SetGuestProduced(Ref<GuestOrder> guestOrder, const engine::BigInt& price, bool perfect,
                                     bool divine) {
    SetGuestProduced(engine::make<GuestProducedOrder>(std::move(guestOrder), price, perfect, divine));
}

void BaseCharacter::SetGuestProduced(Ref<GuestProducedOrder> producedOrder) {
    guestProducedOrder = std::move(producedOrder);
}

void BaseCharacter::SetMoveTargets(const std::vector<engine::vec3>& moveTargets) {
    moveToTargets.assign(moveTargets.begin(), moveTargets.end());
    GetNextMoveTarget();
}

const engine::vec3& BaseCharacter::GetNextMoveTarget() {
    if (!moveToTargets.empty()) {
        currentMoveToTarget = moveToTargets.front();
        moveToTargets.pop_front();
    }
    return currentMoveToTarget;
}

void BaseCharacter::InitStats(StatsMap stats) { statsMap = std::move(stats); }

void BaseCharacter::BuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType,
                             EntityBuffSourceType sourceType, int sourceId) {
    Ref<EntityStat>& stat = statsMap[statType];
    if (!stat) stat = engine::make<EntityStat>(0.f);
    stat->BuffValue(value, modifyType, sourceType, sourceId);
}

void BaseCharacter::RemoveBuffStat(Gameplay::StatType statType, EntityBuffSourceType sourceType, int sourceId) {
    if (const Ref<EntityStat> stat = TryGetStat(statType)) stat->RemoveBuff(sourceType, sourceId);
}

Ref<EntityStat> BaseCharacter::TryGetStat(Gameplay::StatType statType) const {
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
