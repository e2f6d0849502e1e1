/*
 * Listens to the game while it is played: one test follows the sounds from the first tap to the
 * next stage, the other turns music and effects off and on again. Both look at the audio sources
 * in the scene, so a sound has to be caught while it plays.
 */
#include "core/bus/WorldMessenger.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/WindowMessages.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "play/player/SimplePlayer.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

struct GameSoundsTest : GameTest {
    static bool isHeard(const std::string& sound) {
        return std::ranges::any_of(engine::scene().findAll<engine::AudioSource>(), [&](const auto& source) {
            // A muted source may still be playing, so mute and volume are asked too; otherwise the
            // switches would seem to do nothing.
            return source->isPlaying() && source->clip()->address() == sound && !source->mute() && source->volume() > 0;
        });
    }
    void hear(const std::string& sound, float within = 0.5f, Place place = Place::current()) {
        runUntil([&] { return isHeard(sound); }, within, place);
    }
};

TEST_F(GameSoundsTest, TheFirstStageIsHeardFromTheFirstTapToTheNextMap) {
    fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
    start();
    run(12);
    tapAt(Get<GameplayManager>().CurrentStalls().at(0)->object().position());
    hear(SoundIds::CLICK);
    run(1);
    tap("_upgradeButton");
    hear(SoundIds::UPGRADE_STAR_MACHINE);
    run(2);
    tapAt(engine::scene().find<NewBox>()->object().position());
    hear(SoundIds::UNBOX);
    hear(SoundIds::RECEIVE_COIN, 30);

    // Long enough for the track to end if it weren't repeated.
    run(300);
    EXPECT_TRUE(isHeard(MusicIds::BACKGROUND_W1_1)) << "the music goes round";

    SimplePlayer player;
    // Taken from the back: the transition must be heard first, then the opening of the stage, then
    // its music. One is struck off per second at most, and what is left after 600 s shows how far
    // it came.
    std::vector<std::string> awaited{MusicIds::BACKGROUND_W1_2, SoundIds::OPEN_NEW_STAGE, MusicIds::TRANSITION};
    for (int second = 0; second < 600 && !awaited.empty(); ++second) {
        player.Act();
        run(1);
        if (isHeard(awaited.back())) awaited.pop_back();
    }
    EXPECT_EQ(awaited, std::vector<std::string>{});
}

TEST_F(GameSoundsTest, TheSwitchesOfTheSettingsHold) {
    start();
    hear(MusicIds::BACKGROUND_W1_1, 10);
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::SETTINGS, nullptr));
    // Both switches start on, so the first round turns them off and the second on again.
    for (const bool on : {false, true}) {
        run(1);
        tap("_musicToggle");
        run(3);
        EXPECT_EQ(isHeard(MusicIds::BACKGROUND_W1_1), on);
        tap("_soundEffectToggle");
        // A click is short, so it is looked for one frame after the tap.
        step();
        EXPECT_EQ(isHeard(SoundIds::CLICK), on);
    }
}

}  // namespace
}  // namespace Runtime
