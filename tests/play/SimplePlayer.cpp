/*
 * Plays a stage without a person, one pass for each call of Act. A pass closes windows, collects
 * boxes and tips, spends gold on the offer with the lowest weighted price until nothing more can
 * be bought, and then asks for the next stage. Stalls, prices and gold are read from the running
 * game each time. Between passes the stage id and the leaving flag are kept: once a new stage is
 * asked for, buying stops until the id changes.
 */
#include "play/SimplePlayer.h"

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/RowMessages.h"
#include "core/messages/Scopes.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/app/Finger.h"
#include "gameplay/points/TipPoint.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "gameplay/stalls/NewBox.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUI.h"

namespace Runtime {

using engine::Ref;

static GameplayManager& World() { return Get<GameplayManager>(); }
static PlayerResourceOperation& Purse() { return *Get<SaveLoadManager>().PlayerResourceOperation; }

void SimplePlayer::Act() {
    CloseWindows();
    // The steps below read the stage's container, stalls and prices, so without a stage only the
    // windows are handled.
    if (!World().StageContainer()) return;
    // Compares with the id of the last pass before that is overwritten. A new id means that the
    // change asked for in GoOn has happened, and buying may start again.
    if (_stage != World().CurrentStageId()) _isLeaving = false;
    _stage = World().CurrentStageId();
    OpenBoxes();
    TakeTips();
    if (_isLeaving) return;
    Buy();
    GoOn();
}

void SimplePlayer::CloseWindows() {
    for (const char* button : {"ui-modal-new-stage/_startButton", "ui-modal-new-stage-receive-rewards/_collectButton"})
        if (engine::finger::find(button)) run(engine::finger::tap(button));
}

void SimplePlayer::OpenBoxes() {
    for (const Ref<NewBox>& box : engine::scene().findAll<NewBox>()) box->Click();
}

void SimplePlayer::TakeTips() {
    for (const Ref<TipPoint>& point : World().StageContainer()->TipPoints())
        if (point->HaveTip()) point->Click();
}

void SimplePlayer::Buy() {
    while (BuyBest()) ++_purchases;
}

bool SimplePlayer::BuyBest() {
    // New stalls, workers and machines earn more than one more level does, so they may cost more.
    constexpr int Level = 6, Stall = 2, Upgrade = 1;
    // Keeps the real price, since the key in the map is the weighted one and can't be used for
    // paying.
    struct Offer {
        engine::BigInt price;
        std::function<bool()> buy;
    };
    std::multimap<engine::BigInt, Offer> offers;
    const auto consider = [&](const engine::BigInt& price, int weight, std::function<bool()> buy) {
        // A level for 100 counts as 600, a stall for 250 as 500 and an upgrade for 550 as 550, so
        // the stall comes first, then the upgrade, then the level.
        offers.emplace(price * weight, Offer{price, std::move(buy)});
    };
    for (const Ref<Runtime::Stall>& stall : World().CurrentStalls()) {
        const Ref<PlayerStallData>& data = stall->PlayerData();
        if (!data || data->Level >= World().CurrentStallMaxLevel()) continue;
        if (data->Level < 1)
            consider(stall->ConfigData().unlockGoldRequiredBigInt, Stall, [stall] { return stall->UI()->OnUnlock(); });
        else
            consider(data->GetGoldUpgrade(), Level, [stall] { return stall->UI()->OnUpgrade(); });
    }
    // Upgrades are left out until at least one stall is unlocked.
    const bool isOpen = std::ranges::any_of(World().CurrentStalls(),
                                            [](const Ref<Runtime::Stall>& stall) { return stall->IsUnlocked(); });
    for (const StageUpgradeConfigItem& upgrade : World().UpgradeConfigItems())
        if (isOpen && !World().IsCompletedUpgrade(upgrade.upgradeId))
            consider(upgrade.goldRequiredBigInt, Upgrade, [upgrade] { return BuyUpgrade(upgrade); });
    for (const auto& [worth, offer] : offers) {
        // Stops at the first offer that is too dear, even if a later one could be paid. With 120
        // gold in the example above, he waits for the stall and leaves the level for 100.
        if (!Purse().IsEnoughResource(MoneyType::Gold, offer.price)) return false;  // worth to save for
        if (offer.buy()) return true;  // some are refused: the first stage leads to its upgrades
    }
    return false;
}

bool SimplePlayer::BuyUpgrade(const StageUpgradeConfigItem& upgrade) {
    // Completed first and paid after, so a refused upgrade costs nothing. The price isn't checked
    // here: BuyBest has done so just before.
    if (!World().CompleteUpgrade(upgrade.upgradeId)) return false;
    Purse().RemoveResource(MoneyType::Gold, upgrade.goldRequiredBigInt, ResourceSpendSourceType::None, "", true);
    WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{upgrade});
    return true;
}

void SimplePlayer::GoOn() {
    // A stall without data or below the highest level keeps him on this stage.
    for (const Ref<Stall>& stall : World().CurrentStalls())
        if (!stall->PlayerData() || stall->PlayerData()->Level < World().CurrentStallMaxLevel()) return;
    if (!Purse().IsEnoughResource(MoneyType::Gold, World().CurrentCompleteStageGoldRequired())) return;
    if (World().CurrentStageIsFinal()) return;
    // Keeps the next passes from spending the gold for the change or asking for it twice.
    _isLeaving = true;
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{World().CurrentWorldId(), World().CurrentWorldId(),
                                                                World().CurrentStageId() + 1, false, true});
}

}  // namespace Runtime
