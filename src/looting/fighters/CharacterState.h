#pragma once
#include <memory>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace Runtime::Looting {

class BossBridge;
class HeroBridge;
class PVPArenaHeroBridge;

enum class CharacterStateType : int32_t {
    None,
    Idle,
    MoveToFight,
    Fight,
    Loot,
    MoveBack,
    MoveToLoot,
    MoveForNothing,  ///< on the spot, while the road goes by
    Win,
    Lose
};

/// One thing that a fighter is busy with. The scene's manager says when the next one begins.
class ICharacterState {
public:
    explicit ICharacterState(CharacterStateType type) : Type(type) {}
    virtual ~ICharacterState() = default;

    const CharacterStateType Type;

    virtual engine::Task<> EnterBehavior(engine::Token) { return {}; }
    virtual void UpdateBehavior(float /*deltaTime*/) {}  ///< not before the entry has ended
    virtual void ExitBehavior() {}
};

using CharacterStates = std::vector<std::unique_ptr<ICharacterState>>;

CharacterStates HeroStates(HeroBridge& hero);
CharacterStates BossStates(BossBridge& boss);
CharacterStates ArenaHeroStates(PVPArenaHeroBridge& hero);

}  // namespace Runtime::Looting
