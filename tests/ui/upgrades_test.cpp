/*
 * Tests the upgrade and vault windows and the scene objects that react to upgrades. The windows
 * are opened by message, tapped as a player would, and judged by completed upgrades, vault levels
 * and the gold or gems that remain. The scenery cases build small rooms from templates, complete
 * upgrades directly and publish UpdatedUpgradeMessage themselves, since no window does it for them
 * there.
 */
#include "app/ui/UIManager.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/WindowIds.h"
#include "core/messages/RowMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "data/operations/world/PlayerVaultOperation.h"
#include "gameplay/StallsTest.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/upgrades/TriggeredByUpgrade.h"
#include "ui/upgrades/UpgradesModal.h"
#include "ui/upgrades/VaultItemModal.h"

using namespace Runtime;
using engine::Ref;

namespace {

struct UpgradeWindowsTest : StallsTest {
    // Finishes the publishing task and then runs a little longer, so that the window is ready for
    // taps and pictures.
    void open(const char* id, Ref<IModalData> data) {
        finish(WorldMessenger::PublishAsync(UIScope{}, ShowModalMessage(id, std::move(data))));
        run(0.3f);
    }
    static engine::BigInt gems() { return player().PlayerResourceOperation->GetResource(MoneyType::Gem); }
    static void setGems(int64_t amount) { player().PlayerResourceOperation->SetResource(MoneyType::Gem, amount, true); }
};

TEST_F(UpgradeWindowsTest, BoughtUpgradesLeaveTheList) {
    buyFirst();
    const engine::BigInt price = game().UpgradeConfigItems()[1].goldRequiredBigInt;
    const engine::BigInt next = game().UpgradeConfigItems()[2].goldRequiredBigInt;
    // The gold covers upgrades 2 and 3 together, so the double tap below could pay for both.
    // Exactly the price of 3 must remain, which shows that one purchase went through.
    player().PlayerResourceOperation->SetResource(MoneyType::Gold, price + next, true);
    open(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
    savePicture("upgrades");
    EXPECT_FALSE(find("fast-upgrade/row")) << "not on the first stage";
    int bought = 0;
    subscriptions += WorldMessenger::Subscribe<UpdatedUpgradeMessage>(
        DataScope{}, [&](const UpdatedUpgradeMessage& m) { bought = m.Upgrade.upgradeId; });
    doubleTap("ui-control-upgrade-item#2/_upgradeBtn");
    EXPECT_EQ(bought, 2);
    EXPECT_TRUE(game().IsCompletedUpgrade(2));
    EXPECT_EQ(gold(), next);
    // The path to the row stays the same while the upgrade behind it changes: it bought 2 above
    // and now stands for 3, which is refused without gold and then bought.
    setGold(0);
    run(0.4f);
    tap("ui-control-upgrade-item#2/_upgradeBtn");
    EXPECT_FALSE(game().IsCompletedUpgrade(3)) << "too dear";
    setGold(1000000);
    tap("ui-control-upgrade-item#2/_upgradeBtn");
    EXPECT_EQ(bought, 3) << "it has moved up";

    const size_t all = game().UpgradeConfigItems().size();
    // Completes all but the last upgrade, including those already bought. Writing i + 1 < all
    // rather than i < all - 1 keeps the unsigned size from wrapping if the list were empty.
    for (size_t i = 0; i + 1 < all; ++i) game().CompleteUpgrade(game().UpgradeConfigItems()[i].upgradeId);
    // The upgrades were completed behind the window's back, so it is closed and opened afresh to
    // show the one that is left.
    tap("_closeBtn");
    runUntil([] { return !Get<UIManager>().IsOpenedAModal(); });
    open(ModalIds::UPGRADES, engine::make<UpgradesModalData>());
    savePicture("upgrades-few");
    EXPECT_FALSE(find("_emptyContainer"));
    setGold(1000000000);
    tap("ui-control-upgrade-item/_upgradeBtn");
    run(0.3f);
    savePicture("upgrades-none");
    EXPECT_TRUE(find("_emptyContainer"));
}

TEST_F(UpgradeWindowsTest, GemsBuyTheNextUpgrade) {
    // The fast row is absent on the first stage, hence the move to another. Its data has to be
    // loaded before the upgrade list is read.
    player().PlayerWorldOperation->SetStageId(1, 2, false);
    finish(game().LoadStageData());
    // The division rounds down: with 7 items half is 3, upgrades 1 to 3 are completed below, and 4
    // is the one that gems should buy.
    const int half = int(game().UpgradeConfigItems().size()) / 2;  // those are offered for an ad
    for (int id = 1; id <= half; ++id) game().CompleteUpgrade(id);
    setGold(0);
    setGems(60);
    // The window is opened for upgrade half + 3, yet the gem offer has to be for the next one in
    // line, half + 1.
    open(ModalIds::UPGRADES, engine::make<UpgradesModalData>(half + 3, QuestType::UnlockUpgrade));
    savePicture("upgrades-fast");
    doubleTap("_fastUpgradeItemControl/_upgradeBtn");
    EXPECT_TRUE(game().IsCompletedUpgrade(half + 1));
    // One purchase takes 60 gems to 55; had the second tap paid too, fewer would be left.
    EXPECT_EQ(gems(), 55);
    setGold(1000000000);
    EXPECT_FALSE(find("_fastUpgradeItemControl/row")) << "gold is there now";
}

TEST_F(UpgradeWindowsTest, VaultsAreUnlockedAndLevelled) {
    // The 45 gems are traced through the window: the free unlock takes none, level 2 of the first
    // vault takes 10 and leaves 35, and unlocking the second vault takes 20 and leaves 15.
    setGems(45);
    open(ModalIds::VAULT, engine::make<EmptyModalData>());
    const auto level = [](int id) { return player().PlayerVaultOperation->GetVaultLevel(id); };
    // The second tap must not run on into buying level 2, so both the level and the gems are
    // checked.
    doubleTap("ui-control-vault-item/_freeButton");
    EXPECT_EQ(level(1), 1);
    EXPECT_EQ(gems(), 45);
    run(0.5f);
    tap("ui-control-vault-item/_upgradeButton");
    EXPECT_EQ(level(1), 2);
    EXPECT_EQ(gems(), 35) << "the second level costs 10";
    doubleTap("ui-control-vault-item#2/_upgradeButton");
    EXPECT_EQ(gems(), 15) << "unlocked, and no level bought as well";
    setGems(5);
    run(0.4f);
    savePicture("vault");
    finish(Get<DataConfigManager>().Load<UnlockFeatureConfig>());
    tap("ui-control-vault-item#2/_upgradeButton");
    EXPECT_EQ(level(2), 1) << "too dear";
    run(0.5f);
    tap("ui-modal-vault/_closeBtn");
    run(0.5f);

    setGems(100);
    // The window for a single vault works on the same level as the list: vault 2 was left at 1
    // there and goes to 2 here.
    open(ModalIds::VAULT_ITEM, engine::make<VaultItemModalData>(2));
    tap("ui-modal-vault-item/_upgradeButton");
    EXPECT_EQ(level(2), 2);
    run(0.4f);
    savePicture("vault-item");
    tap("ui-modal-vault-item/_closeBtn");
    run(0.5f);
    open(ModalIds::VAULT_ITEM, engine::make<VaultItemModalData>(8));
    // Half a percent must not be rounded to a whole number, such as 0% or 1%.
    EXPECT_EQ(find("_nextValue")->findBelow<engine::Text>()->text(), "0.5%") << "small steps are seen, too";
}

TEST_F(UpgradeWindowsTest, SceneryFollowsTheUpgrades) {
    // Upgrade 1 removes the ruin and upgrade 3 brings the house. The garden needs two of the
    // upgrades 1, 2 and 3, so it appears with the second and stays with the third.
    engine.define("room", R"(<template>
        <ToggleByUpgrade _disables="@ruin" _disableUpgradeId="1" _enables="@house" _enableUpgradeId="3"/>
        <object name="ruin"/><object name="house"/>
        <object name="garden"><TriggeredByUpgrade multipleUpgrade="true" upgradeIdsIncludeInTriggeredProcess="1, 2, 3"
            requiredNumberIfMultipleUpgrade="2"/></object></template>)");
    const Ref<engine::Object> room = engine.load("room");
    room->get<ToggleByUpgrade>()->Initialize();
    room->findBelow<TriggeredByUpgrade>()->Initialize();
    // Joins the names of the active children in scene order, each with a space after it. That is
    // why the house comes before the garden in the last expected text.
    const auto shown = [&] {
        std::string names;
        for (const Ref<engine::Object>& thing : room->children())
            if (thing->active()) names += thing->name() + " ";
        return names;
    };
    EXPECT_EQ(shown(), "ruin ");
    for (const auto& [id, expected] : {std::pair{1, ""}, {2, "garden "}, {3, "house garden "}}) {
        // Completion is recorded before it is announced, so a component that looks it up on the
        // message finds it. Ids start at 1 and the list at 0, hence id - 1.
        game().CompleteUpgrade(id);
        WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{game().UpgradeConfigItems()[id - 1]});
        EXPECT_EQ(shown(), expected);
    }
}

TEST_F(UpgradeWindowsTest, AnUpgradeBringsATableInACrate) {
    engine.define("room", R"(<template><object name="place">
        <TriggeredByUpgrade upgradeIdTrigger="2" shouldOpenedByBox="true" tableCount="3"/></object></template>)");
    const Ref<engine::Object> table = engine.load("room")->childNamed("place");
    table->get<TriggeredByUpgrade>()->Initialize();
    EXPECT_FALSE(table->active());
    for (int id : {1, 2}) {
        game().CompleteUpgrade(id);
        // Only the id is filled in; the other fields keep their defaults.
        StageUpgradeConfigItem upgrade;
        upgrade.upgradeId = id;
        WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{upgrade});
    }
    // Upgrade 2 brings the crate first. The table stays inactive until the crate has been tapped
    // and has had time to open.
    runUntil([&] { return bool(find("new-box")); }, 0.2f);
    EXPECT_FALSE(table->active());
    tap("new-box");
    runUntil([&] { return table->active(); }, 0.2f);
    EXPECT_TRUE(table->get<TriggeredByUpgrade>()->IsAvailable());
}

// They may hide the next crate.
TEST_F(UpgradeWindowsTest, ACrateOpensByATapOnItsWords) {
    // The callback sets this by reference, so it has to outlive the wait at the end.
    bool isOpen = false;
    const Ref<engine::Object> crate = engine.load("new-box-new-staff");
    crate->get<NewBox>()->Initialize(NewBoxType::NEW_STAFF, [&]() -> engine::Task<> {
        isOpen = true;
        return {};
    });
    // Turned on by hand so that the speech is there to tap; the tap goes to the words and not to
    // the box.
    crate->find("_textContainer")->setActive(true);
    run(0.1f);
    tap("new-box-new-staff/speech");
    EXPECT_TRUE(runUntil([&] { return isOpen; }, 1));
}

}  // namespace
