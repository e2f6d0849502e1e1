#pragma once
#include <map>
#include <set>

#include "core/types/Quests.h"
#include "engine/number/BigInt.h"
#include "engine/reflect/Fields.h"

namespace Runtime {

/// Progress of one quest. What is not saved is set anew whenever its feature registers it.
struct PlayerQuestData : engine::Shared {
    int32_t Id = 0;               ///< the quest's id in its design table
    engine::BigInt CurrentValue;  ///< progress counted so far
    int64_t MaxClaimed = 0;
    std::set<int32_t> CanClaimed;                     ///< saved ids of the levels whose number is reached
    std::map<int32_t, engine::BigInt> RequireNumber;  ///< by level
    Runtime::QuestGroupType QuestGroupType{};         ///< the feature the quest belongs to
    Runtime::QuestStateType QuestStateType{};

    static void describe(engine::Fields<PlayerQuestData>& f);
};

}  // namespace Runtime
