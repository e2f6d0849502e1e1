/*
 * Starts the chosen state on the animator beside it, from its set time, even if that state already
 * plays.
 */
#include "engine/animation/CutScene.h"

namespace engine {

COMPONENT(CutScene);

void CutScene::play() { get<Animator>()->play(state, 0, time); }

}  // namespace engine
