/*
 * Brings the effects of a fight onto the screen, finding each template by a name built from the
 * effect's type and kind. Texts and numbers are placed at a position, while status marks are
 * rented from the PoolManager and hung below a parent. No list of marks is kept: they are found
 * again as children by that same name.
 */
#include "looting/fighters/BattleEffects.h"

#include "characters/CharacterHUD.h"
#include "core/Get.h"
#include "core/assets/PoolManager.h"
#include "core/util/CharacterLootingConstant.h"
#include "gameplay/objects/FightEffects.h"

namespace Runtime::Looting {

using engine::Object;
using engine::Ref;
using engine::Task;
using engine::Token;
using engine::vec3;

namespace {

// Poison with "TextDamage" gives "PoisonTextDamage", so renaming an enum value changes which
// template is looked up.
std::string EffectAddress(BattleEffectType type, const char* kind) {
    return std::string(engine::enumName(type)) + kind;
}

std::string StatusAddress(BattleEffectType type) { return EffectAddress(type, "StatusEffect"); }

}  // namespace

Task<> BattleEffects::SpawnTextEffect(BattleEffectType type, vec3 position, Token token) {
    co_await PlaceEffect(EffectAddress(type, "TextEffect"), position, token);
}

Task<> BattleEffects::SpawnTextDamage(std::string text, BattleEffectType type, vec3 position, Token token) {
    const Ref<Object> number = co_await PlaceEffect(EffectAddress(type, "TextDamage"), position, token);
    // The text can be filled in only after the await, when the placed object exists.
    number->get<CharacterTextDamage>()->InitData(text);
}

Task<> BattleEffects::SpawnDealtDamage(vec3 position, int64_t deltaHp, bool isCrit, Token token) {
    const Ref<Object> number =
        co_await PlaceEffect(CharacterLootingConstant::GetCharacterDealDamageTextDamagePrefabName(), position, token);
    number->get<CharacterDealDamageTextDamage>()->InitData(deltaHp, isCrit);
}

Task<> BattleEffects::SpawnStatusEffect(BattleEffectType type, Ref<Object> parent, Token token) {
    const Ref<Object> effect = co_await Get<PoolManager>().Rent(StatusAddress(type), true, token);
    effect->setParent(parent.get(), false);
    // Set after the parent, since the zero is meant relative to it.
    effect->setLocalPosition(vec3(0));
}

Task<> BattleEffects::AttachStatusEffect(BattleEffectType type, Ref<Object> parent, Token token) {
    // If the mark is already there, the caller gets an empty task and can await either way.
    return parent->childNamed(StatusAddress(type)) ? Task<>() : SpawnStatusEffect(type, parent, token);
}

void BattleEffects::RemoveStatusEffect(BattleEffectType type, const Object& parent) {
    Get<PoolManager>().Return(parent.childNamed(StatusAddress(type)));
}

}  // namespace Runtime::Looting
