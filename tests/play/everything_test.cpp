#include <cstdio>

#include "gameplay/stage/GameplayManager.h"
#include "play/player/SimplePlayer.h"
#include "support/GameTest.h"

namespace Runtime {
namespace {

/// Somebody who uses every feature as soon as it opens.
struct EverythingTest : GameTest {
    EverythingTest() : GameTest(Lessons::Taught) {
        fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
        fit.excuse("_hiddenReel");                          // its prizes run through their frame
        fit.excuse("ui-control-fly-resource");              // rises from where it was earned, in view or not
        player.Windows().complain = [this](const std::string& trouble) {
            const std::string picture = "trouble-" + std::to_string(++troubles);
            savePicture(picture);
            std::string moves;
            for (const std::string& move : player.Windows().LastMoves()) moves += "\n  " + move;
            ADD_FAILURE() << trouble << ": build/pictures/" << picture << ".png, after" << moves;
        };
    }

    void play(int minutes) {
        for (int second = 0; second < 60 * minutes; ++second) {
            run(1);
            player.Act();
        }
    }

    SimplePlayer player{SimplePlayer::Interest::Everything};
    int troubles = 0;
};

TEST_F(EverythingTest, TheFirstHourLeadsThroughAllThatOpens) {
    start();
    play(60);
    EXPECT_GE(Get<GameplayManager>().CurrentStageId(), 4);
    std::string taps;
    for (const auto& [name, times] : player.Windows().Taps()) taps += std::to_string(times) + " " + name + "\n";
    for (const char* used : {"ui-modal-daily-tasks", "ui-modal-lucky-wheel-new", "ui-modal-looting-equipment-reward",
                             "ui-modal-menu", "ui-modal-online-streak", "ui-modal-pvp-arena-game", "ui-modal-shop"})
        EXPECT_NE(taps.find(used), taps.npos) << used << " wasn't used, only\n" << taps;
}

}  // namespace
}  // namespace Runtime
