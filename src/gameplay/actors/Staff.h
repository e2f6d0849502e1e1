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

protected:
    WorkerRole _role;
};

/// A hired worker.
class Staff : public RoleWorker {
public:
    engine::Ref<BaseCharacter> Main() const override { return _main; }
    int Id() const override { return _id; }
    int CharacterId() const { return _characterId; }
    void SetAnimation(const std::string& animation, float animationSpeed, bool forceUpdate) override;
    engine::Task<> Initialize(engine::Ref<CharacterData> characterData) override;
    void DeInitialize() override;

    static void describe(engine::Fields<Staff>& f);

private:
    void UpdateMoveSpeed();

    int _id = 0;
    int _characterId = 0;
    engine::Ref<BaseCharacter> _main;
    bool _isOverrideCharacterPrefab = false;
    engine::Ref<CharacterEquipmentHolder> _equipmentHolder;
    StatListener _mainSpeedListener, _speedListener;
};

}  // namespace Runtime
