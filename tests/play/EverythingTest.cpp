#include "play/EverythingTest.h"

#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"

namespace Runtime {

EverythingTest::EverythingTest(Lessons lessons) : GameTest(lessons) {
    fit.excuse("ui-modal-current-world/panel/stages");  // a guided player can't scroll this list
    fit.excuse("_hiddenReel");                          // its prizes run through their frame
    fit.excuse("ui-control-fly-resource");              // rises from where it was earned, in view or not
    player.Windows().complain = [this](const std::string& trouble) {
        const std::string picture =
            std::string(testing::UnitTest::GetInstance()->current_test_info()->name()) + std::to_string(++troubles);
        savePicture(picture);
        std::string moves;
        for (const std::string& move : player.Windows().LastMoves()) moves += "\n  " + move;
        ADD_FAILURE() << trouble << ": build/pictures/" << picture << ".png, after" << moves;
    };
}

void EverythingTest::startAt(int world, int stage) {
    start();
    Get<SaveLoadManager>().PlayerWorldOperation->SetStageIdForCheat(world, stage);
    Get<SaveLoadManager>().Save(true, false);
    end();
    start();
}

void EverythingTest::play(float minutes) {
    for (float left = 60 * minutes; left > 0; --left) {
        run(1);
        player.Act();
    }
}

}  // namespace Runtime
