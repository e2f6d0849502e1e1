#pragma once
#include "gameplay/actors/Character.h"

namespace Runtime {

class CharacterEquipmentHolder;

/// What a worker may do on this stage.
struct WorkerRole {
    bool canProduceAll = true;
    bool canOrder = true;
    std::vector<FoodType> foodsCanProduce;  ///< when it can't cook everything
    std::vector<FoodType> foodsCantProduce;
};

struct StaffData : CharacterData {
    StaffData(int id, int characterId, WorkerRole role, engine::Ref<BaseCharacter> main, float defaultMoveSpeed,
              float highOffset, bool isOverrideCharacterPrefab)
        : CharacterData(highOffset),
          id(id),
          characterId(characterId),
          role(std::move(role)),
          main(std::move(main)),
          defaultMoveSpeed(defaultMoveSpeed),
          isOverrideCharacterPrefab(isOverrideCharacterPrefab) {}

    int id = 0;
    int characterId = 0;  ///< whose model it wears
    WorkerRole role;
    engine::Ref<BaseCharacter> main;  ///< none on the event-offer map
    float defaultMoveSpeed = 0;
    bool isOverrideCharacterPrefab = false;  ///< keeps the model of its template
};

/// A worker with the role that the stage gives it. Base of all kinds.
class RoleWorker : public Character {
public:
    bool CanProduceAll() const override { return _role.canProduceAll; }
    bool CanOrderAndServe() const override { return _role.canOrder; }
    const std::vector<FoodType>& FoodsCanProduce() const override { return _role.foodsCanProduce; }
    const std::vector<FoodType>& FoodsCantProduce() const override { return _role.foodsCantProduce; }
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) override;
    void DeInitialize() override;

    static void describe(engine::Fields<RoleWorker>& f);

protected:
    /// Of the main character and those who bring their own bonuses.
    static StatsMap WorkerStats(float speed, float produceFoodTime);
    /// From now on it walks at its own speed times this.
    void FollowSpeed(engine::Ref<EntityStat> multiplier);
    virtual void UpdateMoveSpeed();

    WorkerRole _role;
    engine::Ref<CharacterEquipmentHolder> _equipmentHolder;  ///< none when its template has a model of its own

private:
    engine::Ref<EntityStat> _speedMultiplier;
    StatListener _multiplierListener, _speedListener;
};

/// A hired worker.
class Staff : public RoleWorker {
public:
    engine::Ref<BaseCharacter> Main() const override { return _main; }
    int Id() const override { return _id; }
    int CharacterId() const { return _characterId; }
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;

    FIELDS_AND_BASE(Staff, RoleWorker)

private:
    int _id = 0;
    int _characterId = 0;
    engine::Ref<BaseCharacter> _main;
};

}  // namespace Runtime
