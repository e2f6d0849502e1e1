#include "gameplay/stalls/StallUI.h"

#include "app/ui/CommonButton.h"
#include "app/ui/UIManager.h"
#include "app/ui/WindowData.h"
#include "app/world/InputManager.h"
#include "characters/ui/EquipmentShowProfitData.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/types/Tutorials.h"
#include "core/util/FieldLists.h"
#include "core/util/MathHelper.h"
#include "core/util/StringExtensions.h"
#include "core/util/TransformExtensions.h"
#include "data/documents/PlayerWorldData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/camera/Camera.h"
#include "engine/controls/Slider.h"
#include "engine/frame/Screen.h"
#include "engine/number/Random.h"
#include "engine/number/Round.h"
#include "engine/text/Format.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stalls/PressedButton.h"
#include "gameplay/stalls/Stall.h"
#include "gameplay/stalls/StallUIParts.h"
#include "tutorial/TutorialManager.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

COMPONENT(StallUI);

namespace {

constexpr float ROOM_ABOVE = 1100;  // pixels that an open panel needs
constexpr const char* NOT_ENOUGH = "#FF534C";

}  // namespace

void StallUI::describe(engine::Fields<StallUI>& f){
    FIELD_LIST(StallUI, _notiObject, _rightShowProfitControls, _leftShowProfitControls, _stallUIFeatures, _stallUIStars,
               _panelGO, _panelContainer, _lockContainerGO, _unlockContainerGO, _gemIconGO, _fastUpgradeButtonContainer,
               _coinDisplayTransform, _upgradeButton, _upgradeCommonButton, _fastUpgradeCommonButton, _maxButton,
               _progressBar, _levelText, _stallNameTexts, _upgradePriceGoldText, _timeProduceText, _profitGoldText,
               _fastUpgradeText, _actionText, _stallIconImage, _rewardCurrencyImage, _panelCanvasGroup, _canvases,
               _turnOffWhenShowed, _scaleTransforms, _defaultSize, _secondRewardIconImage, _thirdRewardIconImage)}

Ref<IClickable> StallUI::Parent() const {
    return _stall;
}
bool StallUI::IsShowing() const { return _panelContainer->active(); }
const Ref<Runtime::PlayerStallData>& StallUI::PlayerStallData() const { return _stall->PlayerData(); }
int StallUI::MaxStar() const { return _stall->StarConfigs().empty() ? 0 : _stall->StarConfigs().back().star; }

void StallUI::Initialize(Ref<Stall> stall, const Ref<engine::Sprite>& icon) {
    _stall = std::move(stall);
    const auto define = [&](TutorialKey key, const engine::Component& control) {
        const std::string name = std::string(engine::enumName(key)) + "_" + std::to_string(PlayerStallData()->StallId);
        Get<TutorialManager>().DefineButton(name, control.get<engine::Rect>());
    };
    define(TutorialKey::STALL_UNLOCK_BUTTON, *_upgradeButton);
    define(TutorialKey::STALL_COIN_DISPLAY, *_coinDisplayTransform);
    _fastUpgradeCommonButton->SetClickListener([this] { OnFastUpgrade(); });
    object().setActive(true);

    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(DataScope{}, [this](const AddedStallMessage& m) {
        if (m.StallId == PlayerStallData()->StallId) CheckDisplayNoti();
    });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId != _goldResourceId) return;
            CheckDisplayNoti();
            if (IsShowing()) UpdateButtons(m.IsRemoved);
        });

    _goldResourceId = Get<GameplayManager>().IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold;
    _panelContainer->setActive(false);
    CheckDisplayNoti();
    _stallIconImage->setSprite(icon);
    const SaveLoadManager& save = Get<SaveLoadManager>();
    _secondRewardIconImage->object().setActive(save.PlayerZombieHuntEventOperation->CanAccess());
    _thirdRewardIconImage->object().setActive(save.PlayerIntervalTournamentEventOperation->CanAccess());
    SetUpCameraForCanvas(engine::mainCamera());
}

void StallUI::DeInitialize() {
    if (!_stall) return;  // the stage ends before it is built
    _subscriptions.dispose();
    for (const Ref<StallUIFeature>& feature : _stallUIFeatures) feature->DeInitialize();
    _upgradeButton->DeIntialize();
    if (IsShowing()) ForceHidePanel();
}

void StallUI::CheckDisplayNoti() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    const auto canBuy = [&] {
        if (stall.Level > 0) return stall.Star < MaxStar() && IsEnoughToUpgrade();
        return Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(
            _goldResourceId, _stall->ConfigData().unlockGoldRequiredBigInt);
    };
    _notiObject->setActive(!IsShowing() && stall.IsUnlocked && canBuy());
}

bool StallUI::IsEnoughToUpgrade() const {
    return Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(_goldResourceId,
                                                                            PlayerStallData()->GetGoldUpgrade());
}

// ---- Opening and closing

bool StallUI::Show() {
    if (IsShowing()) return false;
    for (const Ref<Object>& thing : _turnOffWhenShowed) thing->setActive(false);
    ScaleUIFollowCamera();
    ScrollIntoView();
    run(Get<AudioManager>().PlaySfx(SoundIds::OPEN_POPUP));
    _panelCanvasGroup->setAlpha(1);  // closing has faded it
    _panelContainer->setLocalScale(1);
    _cts = {};
    _panelGO->object().setLocalPosition(engine::vec3(0));  // the last opening may have had another view to fit into
    _panelGO->object().setLocalScale(1);
    const bool isNailedRight = TransformExtensions::FitThePanelInsideTheCameraView(*_panelGO, 1, 0.05f);
    for (const Ref<StallUIFeature>& feature : _stallUIFeatures) {
        feature->DeInitialize();
        feature->Hide();
    }
    ApplyDataToVisual();
    UpdateButtons(false);
    _panelContainer->setActive(true);
    _notiObject->setActive(false);
    run(LoadEquipments(isNailedRight ? _leftShowProfitControls : _rightShowProfitControls));
    return true;
}

Task<> StallUI::LoadEquipments(Ref<engine::ControlContainer> side) {
    if (PlayerStallData()->Level < 1) co_return;
    const engine::Token opening = _cts.token();
    using enum CostumePositionType;
    for (const CostumePositionType position : {Hat, LeftTool, RightTool, Cloth}) {
        const Ref<PlayerCostumeData> worn = Get<SaveLoadManager>().PlayerCostumeOperation->TryGetEquippedData(position);
        if (!worn || opening.isCancelled()) continue;
        const engine::Args args{engine::make<EquipmentShowProfitData>(worn, nullptr, false)};
        co_await side->show({ControlIds::EQUIPMENT_SHOW_PROFIT, false}, args);
    }
}

void StallUI::ScrollIntoView() {
    const Ref<engine::Camera> camera = engine::mainCamera();
    const engine::vec3 place = camera->worldToScreen(object().position());
    const float highest = float(engine::screen().height()) - ROOM_ABOVE;
    if (place.y < highest) return;
    InputManager& input = Get<InputManager>();
    const engine::vec3 seen = input.GetIntersectionPoint(camera->screenPointToRay({place.x, highest}));
    run(input.ForceScrollToPosition(object().position().z - seen.z, destroyToken()));
}

void StallUI::UnClick(bool forceClick) {
    if (!forceClick && ShouldOfferProfit()) DisplayOffer();
    run(Hide());
}

Task<> StallUI::Hide() {
    if (!IsShowing() || std::exchange(_isClosing, true)) co_return;
    tweenAlpha(_panelCanvasGroup, 0, 0.1f).easing(engine::Easing::InOutSine).token(_cts.token());
    co_await tweenScale(_panelContainer, 0, 0.1f).easing(engine::Easing::InOutSine).token(_cts.token());
    ForceHidePanel();
}

void StallUI::ForceHidePanel() {
    _cts.cancel();  // or the rest of a closing would hit the next opening
    _isClosing = false;
    run(_leftShowProfitControls->cleanup());
    run(_rightShowProfitControls->cleanup());
    for (const Ref<Object>& thing : _turnOffWhenShowed) thing->setActive(true);
    _upgradeButton->ForceCancel();
    _panelContainer->setActive(false);
    _panelContainer->setLocalScale(1);
    CheckDisplayNoti();
}

// Whoever has just run out of gold may like a boost.
bool StallUI::ShouldOfferProfit() const {
    const GameplayManager& gameplay = Get<GameplayManager>();
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const int stallId = PlayerStallData()->StallId;
    if (!_shouldDisplayOffer || stallId == 1 || stallId < int(gameplay.CurrentStalls().size()) - 1) return false;
    if (gameplay.CurrentStageId() < 4 || save.PlayerGeneralOperation->IsBoostingAds()) return false;
    if (!save.PlayerSettingsOperation->ShouldSessionDisplay(SessionDisplayPopupType::BuffProfit)) return false;
    using enum NormalProductId;
    return !gameplay.IsEnableBoostProfit(BoostProfitx2) && !gameplay.IsEnableBoostProfit(BoostProfitX4) &&
           !gameplay.IsEnableBoostProfit(BoostProfitx5);
}

void StallUI::DisplayOffer() const {
    const bool isForever = engine::Random::range(0, 2) == 0 &&
                           Get<SaveLoadManager>().PlayerShopOperation->CanShowOfferBasedOnBuyTimeAndUnlockCondition(
                               IAPProductId::IncreaseAllProfitX4Forever, false);
    const char* offer = isForever ? ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER : ModalIds::SHOP_OFFER_X2_PROFIT;
    if (UIManager::HasWindow(offer))
        WorldMessenger::Publish(UIScope{}, ShowModalMessage(offer, engine::make<EmptyModalData>()));
}

void StallUI::ScaleUIFollowCamera() {
    const float scale = _defaultSize * Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor();
    for (const Ref<Object>& panel : _scaleTransforms) panel->setLocalScale(scale);
}

void StallUI::SetUpCameraForCanvas(const Ref<engine::Camera>& camera) {
    ScaleUIFollowCamera();
    for (const Ref<engine::Canvas>& canvas : _canvases) canvas->camera = camera;
}

// ---- What the panel says

Ref<StallUIStar> StallUI::ApplyDataToVisual() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    const GameplayManager& gameplay = Get<GameplayManager>();
    const bool isBought = stall.Level != 0;
    _unlockContainerGO->setActive(isBought);
    _lockContainerGO->setActive(!isBought);
    _upgradePriceGoldText->setText(NumberExtensions::GetFormatNumber(
        isBought ? stall.CurrentGoldUpgrade : _stall->ConfigData().unlockGoldRequiredBigInt));
    _profitGoldText->setText(NumberExtensions::GetFormatNumber(
        MathHelper::Multiply(stall.GetGoldGainIncludeBonusProfit(), gameplay.GetGlobalMultiplierProfit())));
    const double seconds = double(stall.ProduceTime) / gameplay.GetGlobalMultiplierProduceFoodTime();
    _timeProduceText->setText(engine::formatText("{0}s", engine::roundEven(seconds, 1)));
    const std::string level = LocalizationManager::GetLocalize(LocalizeKeys::KEY_LEVEL);
    _levelText->setText(engine::formatText("{0} {1}", level, stall.Level));
    _levelText->object().setActive(isBought);
    _actionText->setText(
        LocalizationManager::GetLocalize(isBought ? LocalizeKeys::KEY_UPGRADE : LocalizeKeys::KEY_UNLOCK));
    const std::string name = LocalizationManager::GetLocalize(LocalizeKeys::GetFoodKey(_stall->FoodType()));
    for (const Ref<engine::Text>& text : _stallNameTexts) text->setText(name);
    const std::string levels = LocalizationManager::GetLocalize(LocalizeKeys::KEY_PLUS_STALL_LEVELS);
    _fastUpgradeText->setText(engine::formatText(levels, _stall->DefaultConfig().numberLevelFastUpgrade));
    ShowProgress();
    return ShowStars();
}

Ref<StallUIStar> StallUI::ShowStars() {
    const int marks = int(_stallUIStars.size());
    if (marks == 0) return nullptr;
    const int star = PlayerStallData()->Star;
    const int fullRows = star / marks, inRow = star % marks;
    if (fullRows > 0 && inRow == 0) {  // a row has just been completed
        for (const Ref<StallUIStar>& mark : _stallUIStars) mark->SetColor(fullRows - 1, true, true);
        return _stallUIStars.back();
    }
    for (int i = 0; i < marks; ++i)
        _stallUIStars[i]->SetColor(fullRows, i < inRow, MaxStar() >= fullRows * marks + i + 1);
    return inRow > 0 ? _stallUIStars[inRow - 1] : nullptr;
}

void StallUI::ShowProgress() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    const bool isAtTop = stall.Star >= MaxStar();
    _maxButton->object().setActive(isAtTop);
    _upgradeButton->object().setActive(!isAtTop);
    float progress = 1;
    std::string icon = UISpriteKeys::SPRITE_UI_CHECK_ICON;
    if (!isAtTop) {
        const int from = FirstRow(_stall->StarConfigs(), &StallStarConfig::star, stall.Star).starLevelRequired;
        const int to = FirstRow(_stall->StarConfigs(), &StallStarConfig::star, stall.Star + 1).starLevelRequired;
        progress = float(stall.Level - from) / float(to - from);
        icon =
            UISpriteKeys::GetSpriteMoney(MoneyType(Get<GameplayManager>().CurrentStageStarResourceData().resourceId));
    }
    _progressBar->setValue(progress);
    if (std::exchange(_rewardIcon, icon) == icon) return;
    engine::run(this, [=, this]() -> Task<> {
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(icon, destroyToken());
        if (icon == _rewardIcon) _rewardCurrencyImage->setSprite(sprite);
    });
}

void StallUI::UpdateButtons(bool isDecreased) {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    _upgradeButton->ClearFunction();
    _shouldDisplayOffer = false;
    if (stall.Level == 0) {
        _fastUpgradeButtonContainer->setActive(false);
        _upgradeButton->Initialize(nullptr, [this] { return OnUnlock(); });
        const bool isEnough = Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(
            _goldResourceId, _stall->ConfigData().unlockGoldRequiredBigInt);
        _upgradeCommonButton->SetInteractable(isEnough, !isEnough, !isEnough, false);
        return;
    }
    const bool isEnough = IsEnoughToUpgrade();
    _upgradeCommonButton->SetInteractable(isEnough, !isEnough, !isEnough, false);
    _upgradePriceGoldText->setColour(isEnough ? engine::Colour() : StringExtensions::GetColor(NOT_ENOUGH));
    if (isEnough) {
        const PressedButton::Action upgrade = [this] { return OnUpgrade(); };
        _upgradeButton->Initialize(upgrade, upgrade);
        _fastUpgradeButtonContainer->setActive(false);
        return;
    }
    const auto& stars = _stall->StarConfigs();
    const bool canSkip =
        !stars.empty() &&
        stall.Level + _stall->DefaultConfig().numberLevelFastUpgrade < stars.back().starLevelRequired &&
        Get<SaveLoadManager>().PlayerSettingsOperation->ShouldDisplayFastUpgradeStall(
            Get<GameplayManager>().IsInEventWorld());
    _fastUpgradeButtonContainer->setActive(canSkip);
    _shouldDisplayOffer = isDecreased;
}

}  // namespace Runtime
