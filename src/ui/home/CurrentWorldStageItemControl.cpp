/*
 * Fills one row of a world's stage list and, for the stage the player is on, lets him move on.
 * Initialize shows a stage as done, current or locked; for the current one alone ShowCurrent wires
 * the buttons, listens for gold changes and lists what comes next. UpdateButtons decides between
 * the next stage, the next world and nowhere. GoOn pays the rewards and publishes a
 * ChangeStageMessage, leaving the change itself to the receiver. Cleanup has to end what
 * ShowCurrent subscribed.
 */
#include "ui/home/CurrentWorldStageItemControl.h"

#include "app/ui/CommonButton.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/Scopes.h"
#include "core/tables/UnlockFeatureConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/Constants.h"
#include "core/util/FieldLists.h"
#include "core/util/StringExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "ui/common/ResourceItemControl.h"
#include "ui/home/UnlockFeatureItemControl.h"

namespace Runtime {

using engine::make;
using engine::Task;

COMPONENT(CurrentWorldStageItemControl);

namespace {

// Compares the sum of the levels, not stall by stall. A stall without data adds nothing, so with 4
// stalls and a maximum of 50 three full ones give 150, short of the 200 needed. With no stall
// configured 0 >= 0 holds and the answer is yes.
bool AreStallsAtMaximum() {
    const GameplayManager& game = Get<GameplayManager>();
    int64_t sum = 0;
    for (const StallConfigItem& config : game.CurrentStallsConfig())
        if (const auto stall = game.TryGetStallData(config.stallId)) sum += stall->Level;
    return sum >= int64_t(game.CurrentStallsConfig().size()) * game.CurrentStallMaxLevel();
}

}  // namespace

void CurrentWorldStageItemControl::describe(engine::Fields<CurrentWorldStageItemControl>& f){
    FIELD_LIST(CurrentWorldStageItemControl, _stageName, _conditionText, _priceText, _stageImage, _completedObject,
               _lockedObject, _currentStageContainer, _costObject, _goldButton, _freeButton, _comingSoonObject,
               _rewardContainer)}

Task<> CurrentWorldStageItemControl::Initialize(StageInfo stage, bool isLast) {
    _stage = std::move(stage);
    _isLast = isLast;
    // Makes the buttons work again when the same row is given another stage, since GoOn blocks
    // itself after one run.
    _isClicked = false;
    const GameplayManager& game = Get<GameplayManager>();
    const int world = game.CurrentVisualWorldId();
    _stageName->setText(DataUtils::GetStageName(world, _stage.stageId));
    _icon.Show(_stageImage, UISpriteKeys::GetStageIcon(world, _stage.stageId), destroyToken());
    // With stage 3 current, stages 1 and 2 show as completed, 3 opens its container and 4 upwards
    // show as locked.
    _completedObject->setActive(_stage.stageId < game.CurrentStageId());
    _lockedObject->setActive(_stage.stageId > game.CurrentStageId());
    const bool isCurrent = _stage.stageId == game.CurrentStageId();
    _currentStageContainer->setActive(isCurrent);
    if (isCurrent) co_await ShowCurrent();
}

Task<> CurrentWorldStageItemControl::ShowCurrent() {
    _goldButton->SetClickListener([this] { GoOn(false); });
    _freeButton->SetClickListener([this] { GoOn(true); });
    _isMaxStallLevel = AreStallsAtMaximum();
    _conditionText->object().setActive(!_isMaxStallLevel);
    _conditionText->setText(engine::formatText(LocalizationManager::GetLocalize(LocalizeKeys::KEY_NEXT_WORLD_CONDITION),
                                               Get<GameplayManager>().CurrentStallMaxLevel()));
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == ResourceId(MoneyType::Gold)) UpdateButtons();
        });
    UpdateButtons();
    co_await ShowRewards();
}

/// What the next stage opens, and what leaving this one pays.
Task<> CurrentWorldStageItemControl::ShowRewards() {
    const auto features = co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
    const int world = Get<GameplayManager>().CurrentWorldId();
    for (const UnlockFeatureConfigItem& feature : features->items) {
        // Looks one stage ahead in the same world: on stage 2 a feature with unlockStageId 3 is
        // listed, provided its isShowNextMap is set.
        if (feature.unlockWorldId != world || feature.unlockStageId != _stage.stageId + 1 || !feature.isShowNextMap)
            continue;
        const engine::Args args{make<UnlockFeatureItemControl::Data>(feature.featureType)};
        co_await _rewardContainer->show({ControlIds::UNLOCK_FEATURE, false}, args);
    }
    for (const ResourceData& reward : _stage.completeRewards) {
        const engine::Args args{
            make<ResourceItemControl::Data>(reward.ResourceId(), engine::BigInt(reward.ResourceNumberBigInt()))};
        co_await _rewardContainer->show({ControlIds::RESOURCE_ITEM, false}, args);
    }
}

void CurrentWorldStageItemControl::UpdateButtons() {
    // A last stage with a world after it gets the free button, one without gets the coming soon
    // object, and any other stage gets the gold button.
    const bool isVeryLast = _isLast && !HasWorldAfter(Get<GameplayManager>().CurrentWorldId());
    _comingSoonObject->setActive(isVeryLast);
    _freeButton->object().setActive(_isLast && !isVeryLast);
    _goldButton->object().setActive(!_isLast);
    if (_isLast) return _freeButton->SetInteractable(_isMaxStallLevel);

    const engine::BigInt& price = _stage.completeStageGoldRequired;
    // The price appears once the stalls are at their maximum, which is also when ShowCurrent hides
    // the condition text, so the two don't stand side by side.
    const bool showsPrice = price > 0 && _isMaxStallLevel;
    const bool canPay = Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(MoneyType::Gold, price);
    _priceText->setText(NumberExtensions::GetFormatNumber(price));
    _costObject->setActive(showsPrice);
    _goldButton->SetInteractable(_isMaxStallLevel && canPay);
}

/// The price is only compared: the next stage begins with gold of its own.
void CurrentWorldStageItemControl::GoOn(bool isNextWorld) {
    // Stores true and returns the old value, so a second tap can't pay the rewards twice.
    if (std::exchange(_isClicked, true)) return;
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const int world = Get<GameplayManager>().CurrentWorldId();
    save.PlayerWorldOperation->CurrentReceivedStageRewardModeRewards.clear();
    // The source id packs world and stage into one number: world 2, stage 3 becomes 2003.
    if (!_stage.completeRewards.empty())
        save.PlayerResourceOperation->AddResources(_stage.completeRewards, ResourceEarnSourceType::CompleteStage,
                                                   std::to_string(world * 1000 + _stage.stageId));
    const bool isLearnt =
        !isNextWorld && save.PlayerTrackingOperation->CheckAndCompleteSoftTutorial(TutorialSoftId::UPGRADE_TO_NEXT_MAP);
    if (isNextWorld || isLearnt) Get<SaveLoadManager>().Save(false, false);
    Get<FirebaseManager>().LogEvent("map_period", {{"period_sec", save.PlayerWorldOperation->PlayTime()}});
    ChangeStageMessage change{world, world, _stage.stageId + 1, false, true};
    // From world 2 this asks for world 3 at stage 1, where the line above asks for world 2 at the
    // next stage.
    if (isNextWorld) change = {world, world + 1, 1, true, true};
    WorldMessenger::Publish(GameplayScope{}, change);
}

// Not a coroutine itself, so the subscriptions end as soon as it is called, before the returned
// task is awaited. No gold message can then reach UpdateButtons while the rewards are taken down.
Task<> CurrentWorldStageItemControl::Cleanup() {
    _subscriptions.dispose();
    return _rewardContainer->cleanup();
}

}  // namespace Runtime
