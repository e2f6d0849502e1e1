#pragma once
#include <map>

#include "core/tables/looting/LootingZombieConfig.h"

namespace Runtime::Looting {

/// What the zombies of both sides have done to one arena fighter. Entries stay when their turns have run out. Counting
/// down and using the survival publish PVPArenaZombieSkillEffectUpdated.
struct ZombieSkillEffects {
    std::map<StatType, int32_t> DictStatReducedZero;          ///< turns left
    std::map<int32_t, SkillReduceAttack> DictAttackReduced;   ///< by the slot of the opponent's zombie
    std::map<int32_t, SkillIncreaseAttack> DictAttackBuffed;  ///< by the slot of the own one
    bool ZombieHelpSurvive = false;

    void GetReducedStatZero(const SkillReduceStatToZero& skill);  ///< the longer lock holds
    /// What is left of a stat.
    float Apply(StatType statType, float value) const;
    /// What is left of a blow: a deadly one may spare the last point of health, once.
    float Soften(float damage, float currentHp);

    void CountDownAsAttacker();
    void CountDownAsDefender();

private:
    bool IsLocked(StatType statType) const;
    void CountDownLocks(std::initializer_list<StatType> statTypes);
};

}  // namespace Runtime::Looting
