#pragma once
#include <string>

#include "engine/reflect/Enum.h"
#include "engine/scene/Object.h"
#include "engine/task/Task.h"

namespace Runtime::Looting {

/// Their names begin the names of templates: "RegenTextEffect", "RegenStatusEffect", "RegenTextDamage".
ENUM(BattleEffectType, int32_t, Poison = 1, Regen = 2, OpponentDodge = 3, OpponentGetCrit = 4, OpponentGetPoison = 5,
     OpponentGetStun = 6, Steal = 7, Combo = 8, PetKill = 9, StatReducedZero = 10)

/// The words, numbers and marks of a fight. All but the attached marks go back to their pools by themselves.
struct BattleEffects {
    static constexpr const char* TARGET_HIT_EXPLOSION = "TargetHitExplosion";

    static engine::Task<> SpawnTextEffect(BattleEffectType type, engine::vec3 position, engine::Token token);
    static engine::Task<> SpawnTextDamage(std::string text, BattleEffectType type, engine::vec3 position,
                                          engine::Token token);
    static engine::Task<> SpawnDealtDamage(engine::vec3 position, int64_t deltaHp, bool isCrit, engine::Token token);
    static engine::Task<> SpawnStatusEffect(BattleEffectType type, engine::Ref<engine::Object> parent,
                                            engine::Token token);
    /// A mark that stays until it is removed; never a second one of its kind.
    static engine::Task<> AttachStatusEffect(BattleEffectType type, engine::Ref<engine::Object> parent,
                                             engine::Token token);
    static void RemoveStatusEffect(BattleEffectType type, const engine::Object& parent);
};

}  // namespace Runtime::Looting
