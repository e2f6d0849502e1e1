#include "gameplay/actors/Food.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/render/Model.h"
#include "gameplay/orders/GuestOrder.h"

namespace Runtime {

using engine::Ref;

COMPONENT(Food);

void Food::describe(engine::Fields<Food>& f) { OPTIONAL_LIST(Food, _priceText, _goldImage) }

void Food::onCreate() {
    for (const Ref<engine::Model>& model : object().findAllBelow<engine::Model>(true))
        _defaultMaterial.emplace_back(model, model->materials());
}

void Food::SetData(const GuestProducedOrder& producedOrder) {
    object().setLocalRotation(engine::NoRotation);
    if (_priceText) _priceText->setText(NumberExtensions::GetFormatNumber(producedOrder.price));
    run(LoadUiAsync(producedOrder.divine, producedOrder.perfect));
}

engine::Task<> Food::LoadUiAsync(bool isDivine, bool isPerfect) {
    const int load = ++_load;  // the last one counts, in whatever order they end
    AssetLoader& assets = Get<AssetLoader>();
    if (_goldImage) {
        const Ref<engine::Sprite> gold =
            co_await assets.LoadSprite(UISpriteKeys::GetSpriteMoney(MoneyType::Gold), destroyToken());
        if (load != _load) co_return;
        _goldImage->setSprite(gold);
    }
    const char* colour = isDivine ? Constants::BLUE_COLOR : isPerfect ? Constants::YELLOW_COLOR : "#FFFFFF";
    if (_priceText) _priceText->setColour(StringExtensions::GetColor(colour));
    Ref<engine::Material> look;
    if (isDivine || isPerfect) {
        look = co_await assets.LoadMaterial(isDivine ? Constants::DIVINE_MAT : Constants::GOLD_MAT, destroyToken());
        if (load != _load) co_return;
    }
    for (auto& [model, materials] : _defaultMaterial)
        model->setMaterials(look ? std::vector<Ref<engine::Material>>(materials.size(), look) : materials);
}

}  // namespace Runtime
