#pragma once
#include <deque>
#include <vector>

#include "core/time/IUpdateTime.h"
#include "core/types/Actors.h"
#include "core/types/Foods.h"
#include "engine/number/BigInt.h"
#include "engine/task/Task.h"
#include "gameplay/actors/EntityStat.h"
#include "gameplay/actors/ITarget.h"

namespace engine {
class Animator;
}

namespace Runtime {

class GuestOrder;
class GuestProducedOrder;

/// What an actor is given at the start of its life. Each kind of actor has its own, derived from this.
struct CharacterData : engine::Shared {
    explicit CharacterData(float highOffset) : highOffset(highOffset) {}
    float highOffset = 0;  ///< the height at which it walks
};

/// Everyone who walks on a stage. Actors come from the pool: a life lasts from Initialize to DeInitialize.
class BaseCharacter : public engine::Component, public IUpdateTime {
public:
    virtual bool CanProduceAll() const = 0;
    virtual bool CanOrderAndServe() const = 0;
    virtual const std::vector<FoodType>& FoodsCanProduce() const = 0;
    virtual const std::vector<FoodType>& FoodsCantProduce() const = 0;
    virtual Runtime::CharacterSpeedType CharacterSpeedType() const { return Runtime::CharacterSpeedType::Normal; }
    virtual Runtime::CharacterType CharacterType() const = 0;
    virtual engine::Ref<BaseCharacter> Main() const = 0;  ///< the main character; none on the event-offer map
    virtual int Id() const = 0;

    virtual engine::Task<> Initialize(engine::Ref<CharacterData> characterData);
    virtual void DeInitialize();

    /// The same animation goes on unless forced.
    virtual void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate = false);
    virtual void SetTarget(engine::Ref<ITarget> target);
    void SetProcessTarget(engine::Ref<IShouldProcess> target) { processTarget = std::move(target); }
    void SetGuestProduced(engine::Ref<GuestOrder> guestOrder, const engine::BigInt& price, bool perfect, bool divine);
    void SetGuestProduced(engine::Ref<GuestProducedOrder> producedOrder);

    // The way: a queue of points and the one walked to now.
    void SetMoveTargets(const std::vector<engine::vec3>& moveTargets);
    const engine::vec3& GetNextMoveTarget();
    const engine::vec3& CurrentMoveToTarget() const { return currentMoveToTarget; }

    // Stats. One that the actor lacks is 0; the first buff creates it.
    virtual void InitStats(StatsMap statsMap);
    void BuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType, EntityBuffSourceType sourceType,
                  int sourceId);
    void RemoveBuffStat(Gameplay::StatType statType, EntityBuffSourceType sourceType, int sourceId);
    engine::Ref<EntityStat> TryGetStat(Gameplay::StatType statType) const;  ///< none when it lacks it
    float GetBaseStatValue(Gameplay::StatType statType) const;
    float GetTotalStatValue(Gameplay::StatType statType) const;

    const engine::Ref<ITarget>& Target() const { return target; }
    const engine::Ref<IShouldProcess>& ProcessTarget() const { return processTarget; }
    const engine::Ref<GuestProducedOrder>& ProducedOrder() const { return guestProducedOrder; }
    engine::Object& Visual() const { return *_visual; }  ///< the part that turns
    engine::Token LifeTimeToken() const { return lifeTimeCancellationTokenSource.token(); }

    float moveSpeed = 0;   ///< world units a second
    float highOffset = 0;  ///< the height at which it walks

    static void describe(engine::Fields<BaseCharacter>& f);

protected:
    engine::Ref<engine::Object> _visual;
    std::vector<engine::Ref<engine::Animator>> animators;
    engine::Ref<ITarget> target;
    engine::Ref<IShouldProcess> processTarget;
    engine::Ref<GuestProducedOrder> guestProducedOrder;
    std::deque<engine::vec3> moveToTargets;
    engine::vec3 currentMoveToTarget{0};
    std::string currentAnim;
    std::vector<engine::Ref<engine::Animator>> currentAnimators;  ///< with those of what it rides
    engine::CancelSource lifeTimeCancellationTokenSource;
    StatsMap statsMap;
};

}  // namespace Runtime
