#include "gameplay/actors/BaseCharacter.h"

namespace Runtime {

/// A person of the stall world who only stands in a window: it takes no orders and makes no food.
class BaseCharacterUI : public BaseCharacter {
public:
    bool CanProduceAll() const override { return false; }
    bool CanOrderAndServe() const override { return false; }
    const std::vector<FoodType>& FoodsCanProduce() const override { return _noFoods; }
    const std::vector<FoodType>& FoodsCantProduce() const override { return _noFoods; }
    Runtime::CharacterType CharacterType() const override { return Runtime::CharacterType::UI; }
    engine::Ref<BaseCharacter> Main() const override { return nullptr; }
    int Id() const override { return -1; }
    void UpdateTime(float) override {}

    static void describe(engine::Fields<BaseCharacterUI>& f) { f.base<BaseCharacter>(); }

private:
    std::vector<FoodType> _noFoods;
};
COMPONENT(BaseCharacterUI);

class HelperCharacterUI : public BaseCharacterUI {
public:
    static void describe(engine::Fields<HelperCharacterUI>& f) { f.base<BaseCharacterUI>(); }
};
COMPONENT(HelperCharacterUI);

}  // namespace Runtime
