/*
 * Lets short effects give themselves back to the pool when their animation calls FinishedEffect,
 * so nobody else has to track them; the coin effect also needs InitData to set its amount after
 * each rental.
 */
#include "gameplay/objects/FlyEffects.h"

#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/StringExtensions.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"

namespace Runtime {

COMPONENT(SimpleFlyEffect);
COMPONENT(ReceiveCoin);

void ReceiveCoin::describe(engine::Fields<ReceiveCoin>& f) { FIELD_LIST(ReceiveCoin, _text) }

void SimpleFlyEffect::FinishedEffect() { Get<PoolManager>().Return(&object()); }

void ReceiveCoin::InitData(const engine::BigInt& coin) { _text->setText(NumberExtensions::GetFormatNumber(coin)); }

void ReceiveCoin::FinishedEffect() { Get<PoolManager>().Return(&object()); }

}  // namespace Runtime
