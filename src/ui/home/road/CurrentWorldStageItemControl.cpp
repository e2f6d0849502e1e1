/*
 * Fills one row of the stage list and, on the current stage's row, lets the player move on.
 * Initialize subtracts the current stage id from the row's own, and that distance picks the look,
 * veils the foods and decides whether ShowCurrent runs. ShowCurrent notes whether the stalls are
 * maxed, connects both buttons to GoOn and fills in the rewards. UpdateButtons relies on that note
 * and on LeadsOn, and runs again as gold changes. GoOn either offers a reward run or hands over to
 * GoOnFromStage directly.
 */
#include "ui/home/road/CurrentWorldStageItemControl.h"

#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/config/RemoteConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/tables/looting/LootingCharacterLevelConfig.h"
#include "core/tables/world/ReceiveStageRewardModeConfig.h"
#include "core/tables/world/UnlockFeatureConfig.h"
#include "core/tracking/FirebaseManager.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/Worlds.h"
#include "looting/reward_run/RunWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/Words.h"
#include "ui/common/resources/ResourceItemControl.h"
#include "ui/home/StallLevels.h"
#include "ui/home/road/UnlockFeatureItemControl.h"

namespace Runtime {

using engine::make;
using engine::Task;

COMPONENT(CurrentWorldStageItemControl);

void CurrentWorldStageItemControl::describe(engine::Fields<CurrentWorldStageItemControl>& f) {
    FIELD_LIST(CurrentWorldStageItemControl, _normalColor, _completedColor, _secretColor, _stageName, _conditionText,
               _priceText, _levelTextUnlocked, _stageImage, _foodImages, _progressSlider, _goldButton, _freeButton,
               _rewardContainer);
    FIELD_LIST(CurrentWorldStageItemControl, _currentActiveStageContainer, _inactiveStageContainer, _conditionContainer,
               _characterLevelContainer, _rewardSection, _nextStageObject, _costObject, _comingSoonButton,
               _completedObjects, _inCompleteObjects, _nextIndicatorActiveObjects, _nextIndicatorInactiveObjects);
}

// Can be called again on the same row: it begins a new life and overwrites the stage, so what was
// bound to Life() belongs to one filling only.
Task<> CurrentWorldStageItemControl::Initialize(StageInfo stage, bool isLast) {
    BeginLife();
    _stage = std::move(stage);
    _isLast = isLast;
    // GoOn leaves this raised when the stage is left directly, so a row that is filled again has
    // to lower it.
    _isClicked = false;
    const GameplayManager& game = Get<GameplayManager>();
    // Only the first stage of the first world registers its condition text under this key, so no
    // other row takes the tutorial's target away.
    if (game.CurrentWorldId() == 1 && _stage.stageId == 1)
        Get<TutorialManager>().DefineButton(std::string(engine::enumName(TutorialKey::RENOVATE_PANEL)),
                                            _conditionText->get<engine::Rect>());
    // Names and pictures follow the visual world, while unlocks and the road ahead are looked up
    // by CurrentWorldId. The two must not be swapped.
    const int world = game.CurrentVisualWorldId();
    _stageName->setText(DataUtils::GetStageName(world, _stage.stageId));
    LoadedIcon().Replace({_stageImage}, UISpriteKeys::GetStageIcon(world, _stage.stageId), Life());
    // With stage 3 as the current one, stage 2 gives -1 (completed), stage 3 gives 0 (current),
    // stage 4 gives 1 (next, foods shown openly) and stage 5 gives 2 (foods veiled).
    const int stagesAhead = _stage.stageId - game.CurrentStageId();
    ShowState(stagesAhead);
    ShowFoods(stagesAhead > 1);
    // The other rows are done here, so their listeners and buttons are not set up.
    if (stagesAhead == 0) co_await ShowCurrent();
}

void CurrentWorldStageItemControl::ShowState(int stagesAhead) {
    const bool isCompleted = stagesAhead < 0;
    _stageName->setColour(isCompleted ? _completedColor : _normalColor);
    _currentActiveStageContainer->setActive(stagesAhead == 0);
    _inactiveStageContainer->setActive(stagesAhead != 0);
    _nextStageObject->setActive(stagesAhead == 1);
    TransformExtensions::SetActive(_completedObjects, isCompleted);
    TransformExtensions::SetActive(_inCompleteObjects, !isCompleted);
    // The last row has no road to a following one, so both sets are hidden there. On other rows
    // exactly one set shows, depending on whether the stage is completed.
    TransformExtensions::SetActive(_nextIndicatorActiveObjects, !_isLast && !isCompleted);
    TransformExtensions::SetActive(_nextIndicatorInactiveObjects, !_isLast && isCompleted);
}

/// Of stages further away only the outlines are given away.
void CurrentWorldStageItemControl::ShowFoods(bool isSecret) {
    for (size_t i = 0; i < _foodImages.size(); ++i) {
        // Picture slots beyond the number of stalls are hidden: with 3 stalls and 5 slots, the
        // last two go dark and are skipped below.
        _foodImages[i]->object().setActive(i < _stage.stalls.size());
        if (i >= _stage.stalls.size()) continue;
        // The colour is set in both cases, so a slot that was veiled in an earlier filling turns
        // white again.
        _foodImages[i]->setColour(isSecret ? _secretColor : engine::Colour{1, 1, 1, 1});
        LoadedIcon().Replace({_foodImages[i]}, UISpriteKeys::GetSpriteFood(_stage.stalls[i].foodType), Life());
    }
}

Task<> CurrentWorldStageItemControl::ShowCurrent() {
    // The gold button stands for the next stage in this world and the free one for the next world;
    // both share GoOn and its click guard.
    _goldButton->SetClickListener([this] { return GoOn(false); });
    _freeButton->SetClickListener([this] { return GoOn(true); });
    // Taken once per filling. UpdateButtons reads it later without asking again, so it has to be
    // set before the first call.
    _isMaxStallLevel = AreAllStallsMaxed();
    _conditionContainer->setActive(!_isMaxStallLevel);
    const char* condition = LeadsOn() ? LocalizeKeys::KEY_NEXT_WORLD_CONDITION : "last_stage_condition";
    _conditionText->setText(engine::formatText(Words(condition), Get<GameplayManager>().CurrentStallMaxLevel()));
    _progressSlider->setValue(StallProgress());
    // Gold matters only once the stalls are maxed: until then the button stays disabled whatever
    // the player owns, so there is nothing to listen for.
    if (_isMaxStallLevel)
        Listen<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& message) {
            if (message.ResourceId == ResourceId(MoneyType::Gold)) UpdateButtons();
        });
    UpdateButtons();
    _rewardSection->setActive(LeadsOn());
    // With nowhere to go there is nothing to announce, so the reward section stays hidden and no
    // tables are loaded.
    if (!LeadsOn()) co_return;
    co_await ShowRewards();
    co_await ShowHeroLevel();
}

/// What the next stage opens, and what leaving this one pays.
Task<> CurrentWorldStageItemControl::ShowRewards() {
    const auto features = co_await Get<DataConfigManager>().Load<UnlockFeatureConfig>();
    const int world = Get<GameplayManager>().CurrentWorldId();
    for (const UnlockFeatureConfigItem& feature : features->items) {
        // A feature belongs to the stage at which it opens. On stage 3 of world 2, only rows for
        // world 2 and stage 4 pass.
        if (feature.unlockWorldId != world || feature.unlockStageId != _stage.stageId + 1) continue;
        if (!feature.isShowNextMap) continue;
        const engine::Args args{make<UnlockFeatureItemControl::Data>(feature.featureType)};
        co_await _rewardContainer->show({ControlIds::UNLOCK_FEATURE, false}, args);
    }
    for (const ResourceData& reward : _stage.completeRewards) {
        const engine::Args args{make<ResourceItemControl::Data>(reward)};
        co_await _rewardContainer->show({ControlIds::RESOURCE_ITEM, false}, args);
    }
}

/// The level that the hero of the looting mode may pass from the next stage on.
Task<> CurrentWorldStageItemControl::ShowHeroLevel() {
    const auto levels = co_await Get<DataConfigManager>().Load<LootingCharacterLevelConfig>();
    const auto row = std::ranges::find_if(levels->items, [&](const LootingCharacterLevelConfigItem& item) {
        return item.unlockedWorldId == Get<GameplayManager>().CurrentWorldId() &&
               item.unlockedStageId == _stage.stageId + 1;
    });
    // Without a row for the next stage the level is 0, which hides the container below. It also
    // stays hidden until the looting mode itself has been reached.
    const int level = row == levels->items.end() ? 0 : row->level;
    _levelTextUnlocked->setText(std::to_string(level));
    _characterLevelContainer->setActive(
        level > 0 &&
        Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::Looting));
}

// The last stage leads on only if another world follows; any other needs a map for the next stage
// number.
bool CurrentWorldStageItemControl::LeadsOn() const {
    const int world = Get<GameplayManager>().CurrentWorldId();
    return _isLast ? HasWorldAfter(world) : HasMap(world, _stage.stageId + 1);
}

// Shows at most one of the three buttons. If nothing follows and the stalls are not yet maxed,
// none of them shows.
void CurrentWorldStageItemControl::UpdateButtons() {
    const bool leadsOn = LeadsOn();
    _comingSoonButton->setActive(!leadsOn && _isMaxStallLevel);
    _freeButton->object().setActive(leadsOn && _isLast);
    _goldButton->object().setActive(leadsOn && !_isLast);
    // The way to the next world has no price, so maxed stalls are enough and the gold part below
    // is skipped.
    if (_isLast) return _freeButton->SetInteractable(_isMaxStallLevel);

    const engine::BigInt& price = _stage.completeStageGoldRequired;
    // A price of 0 is never displayed, and a real one appears only when the stalls no longer hold
    // the player back.
    const bool showsPrice = price > 0 && _isMaxStallLevel;
    const bool canPay = Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(MoneyType::Gold, price);
    _priceText->setText(NumberExtensions::GetFormatNumber(price));
    _costObject->setActive(showsPrice);
    // With maxed stalls, a price of 500 and 300 gold, the button is not interactable and the
    // second flag is true. With 500 gold or more, it is interactable and the flag is false.
    _goldButton->SetInteractable(_isMaxStallLevel && canPay, showsPrice && !canPay);
}

/// The run pays for the stage and leaves it. Who declines may ask again.
void CurrentWorldStageItemControl::OfferRewardRun(bool isNextWorld) {
    // Lowered before the window opens, because declining it brings no call back to this row.
    _isClicked = false;
    // Copied by value into the callback, which therefore does not depend on this row when the
    // player accepts.
    const PlayerWorldOperation::NextMapData left{Get<GameplayManager>().CurrentWorldId(), _stage.stageId,
                                                 _stage.completeRewards};
    const auto data = make<ReceiveStageRewardModeStartModalData>([left, isNextWorld] {
        PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
        // Both fields are written before the scene change is published, so whoever handles it
        // finds the stage that was left.
        world.CurrentNextMapData = left;
        world.CurrentNextMapDataIsNextWorld = isNextWorld;
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::ReceiveStageRewards, true});
    });
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(ModalIds::RECEIVE_STAGE_REWARDS_MODE_START, data));
}

/// The price is only compared: the next stage begins with gold of its own.
Task<> CurrentWorldStageItemControl::GoOn(bool isNextWorld) {
    // The flag is raised before the first wait, so a second click during that wait ends here.
    if (std::exchange(_isClicked, true)) co_return;
    co_await UIManager::Idle();  // a window that still moves could not be closed, and no greeting would open
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const int world = Get<GameplayManager>().CurrentWorldId();
    // Emptied on every way out, since the receive-rewards window reads this list and would
    // otherwise show the finds of an earlier run.
    save.PlayerWorldOperation->CurrentReceivedStageRewardModeRewards.clear();
    // A run is offered only if the remote mode is not 0, the world is no event world and the stage
    // has milestones. If one of these fails, the stage is left directly.
    if (Get<RemoteConfigManager>().GetChangeStageModeType() != 0 && !Get<GameplayManager>().IsInEventWorld()) {
        const auto runs = co_await Get<DataConfigManager>().Load<ReceiveStageRewardModeConfig>();
        if (!runs->GetData(_stage.stageId, world).milestones.empty()) co_return OfferRewardRun(isNextWorld);
    }
    GoOnFromStage(world, _stage.stageId, _stage.completeRewards, isNextWorld);
}

}  // namespace Runtime
