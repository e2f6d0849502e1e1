/*
 * Shows a food's price and dresses its model by quality. Place puts the object in its holder and
 * SetData writes the price, while LoadUiAsync fetches the sprite and material and may end later.
 * Food objects are rented and used again, so a plain order has to undo a special look.
 */
#include "gameplay/actors/Food.h"

#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/ids/AssetKeys.h"
#include "core/util/Constants.h"
#include "core/util/StringExtensions.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/render/Model.h"
#include "gameplay/orders/GuestOrder.h"
#include "gameplay/stage/GameplayManager.h"

namespace Runtime {

using engine::Ref;

COMPONENT(Food);

void Food::describe(engine::Fields<Food>& f) { OPTIONAL_LIST(Food, _priceText, _goldImage) }

// Must come before the first Cover, since Restore goes back to what is remembered here.
void Food::onCreate() { _look.Remember(object()); }

Ref<Food> Food::Place(engine::Object& food, engine::Object& holder, const GuestProducedOrder& order) {
    food.setParent(&holder, false);
    food.setLocalPosition({});
    food.setLocalScale(1);
    // The object has to carry a Food component, as the next line uses it.
    const Ref<Food> placed = food.get<Food>();
    placed->SetData(order);
    return placed;
}

void Food::SetData(const GuestProducedOrder& producedOrder) {
    SetData(producedOrder.price);
    run(LoadUiAsync(producedOrder.divine, producedOrder.perfect));
}

void Food::SetData(const engine::BigInt& value) {
    object().setLocalRotation(engine::NoRotation);
    if (_priceText) _priceText->setText(NumberExtensions::GetFormatNumber(value));
}

engine::Task<> Food::LoadUiAsync(bool isDivine, bool isPerfect) {
    const int load = ++_load;  // the last one counts, in whatever order they end
    AssetLoader& assets = Get<AssetLoader>();
    if (_goldImage) {
        const MoneyType money = Get<GameplayManager>().MapGold();
        const Ref<engine::Sprite> gold =
            co_await assets.LoadSprite(UISpriteKeys::GetSpriteMoney(money), destroyToken());
        // If a second load began during the wait, _load is 2 and this call, holding 1, stops
        // before it touches the colour.
        if (load != _load) co_return;
        _goldImage->setSprite(gold);
    }
    // Divine wins when an order is both.
    const char* colour = isDivine ? Constants::BLUE_COLOR : isPerfect ? Constants::YELLOW_COLOR : "#FFFFFF";
    if (_priceText) _priceText->setColour(StringExtensions::GetColor(colour));
    if (!isDivine && !isPerfect) co_return _look.Restore();
    const Ref<engine::Material> material =
        co_await assets.LoadMaterial(isDivine ? Constants::DIVINE_MAT : Constants::GOLD_MAT, destroyToken());
    if (load == _load) _look.Cover(material);
}

}  // namespace Runtime
