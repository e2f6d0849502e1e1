/*
 * Plays the first stage to its end through the buttons of the home screen, travels to the second
 * and claims a quest there, comparing what the purse holds with what the screen shows. The
 * fixture's helpers change levels and gold directly, and tapWindow waits for each button before it
 * is tapped. A separate test, which needs no running game, checks how an amount is split among
 * flying particles.
 */
#include "app/ui/UIManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/GameTest.h"
#include "ui/common/CurrencyParticle.h"

namespace Runtime {
namespace {

struct Home : GameTest {
    Home() { start(); }

    static GameplayManager& stage() { return Get<GameplayManager>(); }
    static PlayerResourceOperation& purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }
    static void setGold(int64_t amount) { purse().SetResource(MoneyType::Gold, amount, true); }
    static std::string gems() { return find("gems/_valueText")->get<engine::Text>()->text; }
    static void raise(int stallId, int levels) {
        stage().AddLevelToStall(stallId, stage().GetStallConfig(stallId), levels);
        // The level is read back after the change, so the listeners are told the new one and not
        // the number that was added.
        WorldMessenger::Publish(DataScope{},
                                UpdatedStallLevelMessage{stallId, stage().TryGetStallData(stallId)->Level});
    }
    void tapWindow(const char* button) {
        // The button may exist while its window still moves in, so the end of the transition is
        // awaited too.
        runUntil([&] { return find(button) && !Get<UIManager>().IsTransitioning(); }, 20);
        tap(button);
    }
};

TEST_F(Home, LeadsFromTheFirstStageToTheNextAndItsQuests) {
    EXPECT_FALSE(find("_nextMapItemControl/_clickButton")) << "there is nothing to go on with";
    savePicture("home-first");
    for (const StallConfigItem& stall : std::vector(stage().CurrentStallsConfig()))
        raise(stall.stallId, stage().CurrentStallMaxLevel());
    setGold(1000);
    run(0.1f);
    EXPECT_FALSE(find("_canNextStageContainer")) << "2000 are asked for";
    tapWindow("_nextMapItemControl/_clickButton");
    run(1);
    savePicture("world-poor");
    setGold(1000000);
    savePicture("world-rich");
    tapWindow("_goldButton");
    tapWindow("_collectButton");
    tapWindow("_startButton");
    EXPECT_EQ(stage().CurrentStageId(), 2);
    EXPECT_EQ(purse().GetResource(MoneyType::Gem), 20);

    raise(1, 1);
    run(3);
    savePicture("home-quest");
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 10);
    run(1);
    savePicture("home-claim");
    tapWindow("_claimButton");
    // The purse and its display part here: the label stays at 20 until the particles arrive, and
    // then shows 20 + 3 = 23.
    EXPECT_EQ(gems(), "20") << "they are on their way";
    run(0.7f);
    savePicture("home-gems");
    run(2);
    EXPECT_EQ(gems(), "23");
    EXPECT_EQ(purse().GetResource(MoneyType::Gem), 23);
    EXPECT_FALSE(find("_claimButton")) << "the next quest has just begun";
}

TEST(CurrencyParticles, CarryTheWholeAmount) {
    // Up to 10 the number of shares is the amount itself, so 0 gives none and 3 gives three.
    // Beyond that there are ten: 25 can't be divided evenly among them, yet nothing may be lost.
    for (const int value : {0, 3, 10, 15, 25, 1005, 50000}) {
        engine::BigInt sum = 0;
        const auto shares = CurrencyParticle::Split(value, 10);
        for (const engine::BigInt& share : shares) sum += share;
        EXPECT_EQ(sum, value);
        EXPECT_EQ(shares.size(), size_t(std::min(value, 10)));
    }
}

}  // namespace
}  // namespace Runtime
