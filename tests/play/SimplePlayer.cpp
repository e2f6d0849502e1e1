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
    if (!World().StageContainer()) return;
    if (_stage != World().CurrentStageId()) _isLeaving = false;
    _stage = World().CurrentStageId();
    OpenBoxes();
    TakeTips();
    if (_isLeaving) return;
    while (BuyLevel() || BuyUpgrade()) {
    }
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

bool SimplePlayer::BuyUpgrade() {
    for (const StageUpgradeConfigItem& upgrade : World().UpgradeConfigItems()) {
        if (World().IsCompletedUpgrade(upgrade.upgradeId)) continue;
        if (!Purse().IsEnoughResource(MoneyType::Gold, upgrade.goldRequiredBigInt)) continue;
        if (!World().CompleteUpgrade(upgrade.upgradeId)) continue;
        Purse().RemoveResource(MoneyType::Gold, upgrade.goldRequiredBigInt, ResourceSpendSourceType::None, "", true);
        const StageUpgradeConfigItem bought = upgrade;
        WorldMessenger::Publish(DataScope{}, UpdatedUpgradeMessage{bought});
        return true;
    }
    return false;
}

bool SimplePlayer::BuyLevel() {
    Ref<Stall> best;
    engine::BigInt price;
    for (const Ref<Stall>& stall : World().CurrentStalls()) {
        const Ref<PlayerStallData>& data = stall->PlayerData();
        if (!data) continue;
        const engine::BigInt cost =
            data->Level < 1 ? stall->ConfigData().unlockGoldRequiredBigInt : data->GetGoldUpgrade();
        if (data->Level >= World().CurrentStallMaxLevel()) continue;
        if (best && cost >= price) continue;
        best = stall;
        price = cost;
    }
    if (!best || !Purse().IsEnoughResource(MoneyType::Gold, price)) return false;
    return best->PlayerData()->Level < 1 ? best->UI()->OnUnlock() : best->UI()->OnUpgrade();
}

void SimplePlayer::GoOn() {
    for (const Ref<Stall>& stall : World().CurrentStalls())
        if (!stall->PlayerData() || stall->PlayerData()->Level < World().CurrentStallMaxLevel()) return;
    if (!Purse().IsEnoughResource(MoneyType::Gold, World().CurrentCompleteStageGoldRequired())) return;
    if (World().CurrentStageIsFinal()) return;
    _isLeaving = true;
    WorldMessenger::Publish(GameplayScope{}, ChangeStageMessage{World().CurrentWorldId(), World().CurrentWorldId(),
                                                                World().CurrentStageId() + 1, false, true});
}

}  // namespace Runtime
