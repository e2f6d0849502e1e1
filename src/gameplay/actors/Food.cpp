#include "gameplay/actors/Food.h"

#include "core/util/FieldLists.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/render/Model.h"

namespace Runtime {

COMPONENT(Food);

void Food::describe(engine::Fields<Food>& f) { OPTIONAL_LIST(Food, _priceText, _goldImage) }

void Food::onCreate() {}

}  // namespace Runtime
