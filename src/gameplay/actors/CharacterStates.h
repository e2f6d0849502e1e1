#pragma once
#include <vector>

#include "core/types/ActorStates.h"
#include "gameplay/actors/StateManager.h"

namespace Runtime {

class Character;

/// What a worker can do, by its abilities: taking orders and serving, or placing food; cooking.
std::vector<engine::Ref<BaseState<CharacterStateType>>> MakeCharacterStates(Character& character, bool serves,
                                                                            bool cooks);

}  // namespace Runtime
