#include "core/assets/PoolManager.h"
#include "core/config/DataConfigManager.h"
#include "core/config/GameConfig.h"
#include "core/config/LaunchTables.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/tracking/FirebaseManager.h"
#include "data/cloud/AuthenticationManager.h"
#include "data/documents/PlayerQuestData.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/operations/QuestManager.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Text.h"
#include "gameplay/orders/OrderProcessManager.h"
#include "gameplay/stage/GameplayManager.h"
#include "support/WindowTest.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/CurrencyParticle.h"

namespace Runtime {
namespace {

/// The home screen over the second stage, with the game's own tables but without a map.
struct Home : WindowTest {
    Home() {
        engine::Ref<engine::Object> game = engine::scene().create("game");
        game->add<GameConfig>();
        game->add<FirebaseManager>();
        game->add<PoolManager>();
        game->add<OrderProcessManager>();
        game->add<GameplayManager>();
        game->add<TutorialManager>();
        engine::scene().add(*game);
        finish(Get<FirebaseManager>().Initialize());
        finish(LaunchTables::Load());
        player().Initialize();
        player().CreateOrInitPlayer();
        finish(Get<AuthenticationManager>().LoadPlayer(true, false, false, false));
        Get<QuestManager>().Initialize();
        player().PlayerWorldOperation->SetStageId(1, 2, false);
        finish(stage().Initialize());
        finish(Get<QuestManager>().CheckAndInitQuests());
        stage().CheckAndAddStalls(true);
        closeAll();
        finish(windows().LoadHomeScreen(false));
        stage().AddLevelToStall(1, stage().GetStallConfig(1), 1);
        WorldMessenger::Publish(GameplayScope{}, StartStageAfterFinishedSetupTut{});
        run(1);
    }

    static SaveLoadManager& player() { return Get<SaveLoadManager>(); }
    static GameplayManager& stage() { return Get<GameplayManager>(); }
    static std::string text(const char* place) { return find(place)->get<engine::Text>()->text; }
    static void setGold(int64_t amount) {
        player().PlayerResourceOperation->SetResource(MoneyType::Gold, amount, true);
    }
    void closeAll() {
        runUntil([] { return !windows().IsTransitioning(); });
        finish(windows().HideAllModals(0, false, true, true));
    }
    void completeStage() {
        for (const StallConfigItem& stall : stage().CurrentStallsConfig()) {
            const auto data = stage().TryGetStallData(stall.stallId) ? stage().TryGetStallData(stall.stallId)
                                                                     : stage().AddStall(stall.stallId);
            data->Level = stage().CurrentStallMaxLevel();
            WorldMessenger::Publish(DataScope{}, UpdatedStallLevelMessage{stall.stallId, data->Level});
        }
    }
};

TEST_F(Home, AClaimedQuestPaysOnceAndItsGemsFlyToTheCounter) {
    setGold(125400);
    savePictures("home");
    Get<QuestManager>().UpdateQuests(QuestType::SellFood, 0, 10);
    run(1);
    savePictures("home-claim");
    const std::string before = text("gems/_valueText");
    tap("_claimButton");
    EXPECT_EQ(text("gems/_valueText"), before) << "they are on their way";
    run(0.9f);
    savePictures("home-gems");
    run(2);
    EXPECT_EQ(text("gems/_valueText"), "3");
    EXPECT_FALSE(find("_claimButton")) << "the next quest has just begun";
    EXPECT_EQ(player().PlayerResourceOperation->GetResource(MoneyType::Gem), 3);
}

TEST_F(Home, LeadsToTheNextStage) {
    tap("_nextMapItemControl/_clickButton");
    runUntil([] { return windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    savePictures("world-early");
    closeAll();
    completeStage();
    setGold(1000000);
    run(1);
    savePictures("home-ready");
    tap("_nextMapItemControl/_clickButton");
    runUntil([] { return windows().IsOpenedAModal() && !windows().IsTransitioning(); });
    savePictures("world");
    tap("_goldButton");
    runUntil([] { return find("ui-modal-new-stage-receive-rewards") && !find("ui-activity-next-stage"); });
    EXPECT_EQ(stage().CurrentStageId(), 3);
    EXPECT_EQ(player().PlayerResourceOperation->GetResource(MoneyType::Gem), 20);
    savePictures("stage-rewards");
}

TEST(CurrencyParticles, CarryTheWholeAmount) {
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
