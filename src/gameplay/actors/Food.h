#pragma once
#include <vector>

#include "engine/number/BigInt.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace engine {
class Image;
class Material;
class Model;
class Text;
}  // namespace engine

namespace Runtime {

class GuestProducedOrder;

/// Food as it is carried and shown in the world, with its price.
class Food : public engine::Component {
public:
    void SetData(const GuestProducedOrder& producedOrder);

    void onCreate() override;
    static void describe(engine::Fields<Food>& f);

private:
    engine::Task<> LoadUiAsync(bool isDivine, bool isPerfect);

    int _load = 0;
    engine::Ref<engine::Text> _priceText;
    engine::Ref<engine::Image> _goldImage;
    /// The look it had when it was made.
    std::vector<std::pair<engine::Ref<engine::Model>, std::vector<engine::Ref<engine::Material>>>> _defaultMaterial;
};

}  // namespace Runtime
