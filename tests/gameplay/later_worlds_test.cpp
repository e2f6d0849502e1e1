#include <map>

#include "BusyStageTest.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "core/util/Constants.h"
#include "gameplay/points/ReceiveOrderPoint.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stage/Worlds.h"

using namespace Runtime;

namespace {

struct LaterWorlds : BusyStageTest {
    /// Plays a stage with everything bought until guests were served at each of its lines.
    void expectServedEverywhere() {
        std::map<int, int> lines;
        for (const auto& point : game().StageContainer()->ReceiveOrderPoints()) lines[point->Id()] = 0;
        EXPECT_GE(lines.size(), 3u);
        engine::Subscriptions heard;
        heard += WorldMessenger::Subscribe<CompletedOrderMessage>(FinishedProcessScope{}, [&](const auto& message) {
            ++lines[message.GuestProducedOrder->guestOrder->guest->ReceiveOrderId()];
        });
        const auto isBusy = [](const auto& line) { return line.second >= 3; };
        runUntil([&] { return std::all_of(lines.begin(), lines.end(), isBusy); }, 240);
        for (const auto& [line, items] : lines) EXPECT_GE(items, 3) << "served at line " << line;
    }
    /// Gifts and offers follow one another.
    void closeWindows() {
        const UIManager& windows = Get<UIManager>();
        for (int calm = 0; calm < 10; ++calm) {
            run(0.2f);
            if (!windows.IsOpenedAModal()) continue;
            if (!windows.IsTransitioning()) BaseModal<>::Close(false);
            calm = 0;
        }
    }
};

TEST_F(LaterWorlds, ServeGuestsAtEachLineOfEachStage) {
    for (int world = 2; world <= Constants::MAX_WORLD; ++world)
        for (int stage = 1; stage <= 7; ++stage) {
            if (!HasMap(world, stage)) continue;
            const std::string name = std::to_string(world) + "-" + std::to_string(stage);
            SCOPED_TRACE("stage " + name);
            play(stage, world);
            expectServedEverywhere();
            closeWindows();
            fit.savePictures("busy-" + name);
        }
}

}  // namespace
