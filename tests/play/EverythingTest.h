#pragma once
#include "core/messages/Scopes.h"
#include "gameplay/stage/GameplayManager.h"
#include "play/player/SimplePlayer.h"
#include "support/GameTest.h"

namespace Runtime {

/// Somebody who uses every feature as soon as it opens. A window that he can't leave and a button that answers nothing
/// fail the test, with a picture and his last moves.
struct EverythingTest : GameTest {
    explicit EverythingTest(Lessons lessons = Lessons::Taught);

    void startAt(int world, int stage);  ///< as a new player who begins there
    void play(float minutes);

    SimplePlayer player{SimplePlayer::Interest::Everything};
    int troubles = 0;
};

}  // namespace Runtime
