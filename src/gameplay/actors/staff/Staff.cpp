/*
 * Gives stage workers a role, equipment that plays along with their animation, and a walking speed
 * that is worked out again whenever one of two stats changes. Staff::Initialize copies its data,
 * creates the stats and then calls FollowSpeed, which looks up the worker's own MoveSpeed and so
 * needs InitStats to have run. Equipment is awaited before the base class initializes.
 */
#include "gameplay/actors/staff/Staff.h"

#include "characters/CharacterEquipmentHolder.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

using engine::Ref;
using engine::Task;
using Gameplay::StatType;

COMPONENT(Staff);

void RoleWorker::describe(engine::Fields<RoleWorker>& f) {
    f.base<Character>();
    OPTIONAL_LIST(RoleWorker, _equipmentHolder)
}

void RoleWorker::SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) {
    Character::SetAnimation(animation, animationSpeed, forceUpdate);
    if (_equipmentHolder) _equipmentHolder->SetAnimation(animation, animationSpeed, forceUpdate);
}

// AllMoveSpeedMultiplier starts at 1 because followers multiply their speed by it; 0 would hold
// them still.
StatsMap RoleWorker::WorkerStats(float speed, float produceFoodTime) {
    StatsMap stats{{StatType::MoveSpeed, engine::make<EntityStat>(speed)},
                   {StatType::ProduceFoodTime, engine::make<EntityStat>(produceFoodTime)},
                   {StatType::OrderSpeedMultiplier, engine::make<EntityStat>(1.f)},
                   {StatType::AllMoveSpeedMultiplier, engine::make<EntityStat>(1.f)}};
    using enum StatType;
    for (const StatType type : {InstantFoodRate, PerfectFoodRate, AllProduceFoodTime, AllInstantFoodRate,
                                AllPerfectFoodRate, AllProfitMultiplier, PerfectFoodProfitMultiplier, DivineFoodRate,
                                DivineFoodProfitMultiplier, AllDivineFoodRate, AllDoubleFoodRate})
        stats[type] = engine::make<EntityStat>(0.f);
    return stats;
}

// A null multiplier counts as 1. Calling it again replaces both listeners, and the update at the
// end sets the speed without waiting for a change.
void RoleWorker::FollowSpeed(Ref<EntityStat> multiplier) {
    _speedMultiplier = std::move(multiplier);
    _multiplierListener = StatListener(_speedMultiplier, [this] { UpdateMoveSpeed(); });
    _speedListener = StatListener(TryGetStat(StatType::MoveSpeed), [this] { UpdateMoveSpeed(); });
    UpdateMoveSpeed();
}

void RoleWorker::UpdateMoveSpeed() {
    // A multiplier of 1.5 on a MoveSpeed of 4 gives 6.
    moveSpeed = (_speedMultiplier ? _speedMultiplier->TotalValue() : 1) * GetTotalStatValue(StatType::MoveSpeed);
}

void RoleWorker::DeInitialize() {
    Character::DeInitialize();
    // Both callbacks capture this, so they must not stay registered once the worker is put away.
    _multiplierListener.Drop();
    _speedListener.Drop();
    if (_equipmentHolder) _equipmentHolder->DeInitialize();
}

Task<> Staff::Initialize(Ref<CharacterData> characterData) {
    const Ref<StaffData> data = characterData.as<StaffData>();
    _id = data->id;
    _characterId = data->characterId;
    _role = data->role;
    _main = data->main;
    InitStats({{StatType::ProduceFoodTime, engine::make<EntityStat>(1.f)},
               {StatType::MoveSpeed, engine::make<EntityStat>(data->defaultMoveSpeed)}});
    FollowSpeed(_main ? _main->TryGetStat(StatType::AllMoveSpeedMultiplier) : nullptr);
    // A worker that keeps its template's model is not dressed by character id.
    if (!data->isOverrideCharacterPrefab && _equipmentHolder)
        co_await _equipmentHolder->Initialize(_characterId, false);
    co_await Character::Initialize(characterData);
}

}  // namespace Runtime
