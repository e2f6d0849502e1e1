#pragma once
#include <vector>

#include "core/types/Actors.h"
#include "core/types/Foods.h"
#include "gameplay/actors/EntityStat.h"
#include "gameplay/actors/Walker.h"

namespace Runtime {

struct CharacterTypeExtensions {
    static bool IsGuest(CharacterType type) { return type == CharacterType::Guest || type == CharacterType::CarGuest; }
};

/// What an actor is given at the start of its life. Each kind of actor has its own, derived from this.
struct CharacterData : engine::Shared {
    explicit CharacterData(float highOffset) : highOffset(highOffset) {}
    float highOffset = 0;  ///< the height at which it walks
};

/// Everyone who walks on a stage. Actors come from the pool: a life lasts from Initialize to DeInitialize.
class BaseCharacter : public Walker {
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

    virtual void SetTarget(engine::Ref<ITarget> target);
    void SetProcessTarget(engine::Ref<IShouldProcess> target) { processTarget = std::move(target); }

    // Stats. One that the actor lacks is 0; the first buff creates it.
    virtual void InitStats(StatsMap statsMap);
    void BuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType, EntityBuffSourceType sourceType,
                  int sourceId);
    void DebuffStat(Gameplay::StatType statType, float value, StatModifyType modifyType,
                    EntityBuffSourceType sourceType, int sourceId);
    void RemoveBuffStat(Gameplay::StatType statType, EntityBuffSourceType sourceType, int sourceId);
    engine::Ref<EntityStat> TryGetStat(Gameplay::StatType statType) const;  ///< none when it lacks it
    float GetBaseStatValue(Gameplay::StatType statType) const;
    float GetTotalStatValue(Gameplay::StatType statType) const;

    const engine::Ref<IShouldProcess>& ProcessTarget() const { return processTarget; }

    float highOffset = 0;  ///< the height at which it walks

    static void describe(engine::Fields<BaseCharacter>& f);

protected:
    std::vector<engine::Ref<engine::Animator>> animators;
    engine::Ref<IShouldProcess> processTarget;
    StatsMap statsMap;
};

}  // namespace Runtime
