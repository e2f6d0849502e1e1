#pragma once
#include "engine/animation/Animator.h"

namespace engine {

/// Plays one state of the animator beside it from a chosen moment: the state's clip moves what hangs below, its events
/// call the game.
class CutScene : public Component {
public:
    std::string state = "Play";
    float time = 0;  ///< seconds from the start at which play() begins

    void play();

    FIELDS(CutScene, state, time)
    CALLS(CutScene, play)
};

}  // namespace engine
