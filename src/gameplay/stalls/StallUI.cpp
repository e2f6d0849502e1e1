/*
 * Runs the panel over one stall: when it opens and closes, what it says of the level, and what its
 * button does. Initialize must come first, since the stall's data is reached through _stall and
 * prices are checked against _goldResourceId. Show fills the panel and then makes it visible, and
 * OnClosed brings back what Show had turned off. While the panel is open, each change of the gold
 * it sells for leads to UpdateButtons, which picks between unlocking, upgrading and the ad. That
 * choice also sets the flag that lets UnClick offer a profit boost on the way out.
 */
#include "gameplay/stalls/StallUI.h"

#include "app/ui/CommonButton.h"
#include "app/ui/WindowData.h"
#include "characters/ui/EquipmentShowProfitData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/types/Tutorials.h"
#include "core/util/MathHelper.h"
#include "data/documents/PlayerWorldData.h"
#include "data/documents/ResourceRecords.h"
#include "data/operations/PlayerGeneralOperation.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/characters/PlayerCostumeOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/number/Random.h"
#include "engine/number/Round.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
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

// The base's fields are described along with these. The stall, the gold's id and the offer flag
// are left out, as they are set while the game runs.
void StallUI::describe(engine::Fields<StallUI>& f) {
    f.base<StallPanel>();
    FIELD_LIST(StallUI, _stallUIFeatures, _fastUpgradeButtonContainer, _coinDisplayTransform, _fastUpgradeCommonButton,
               _fastUpgradeText, _turnOffWhenShowed)
}

Ref<IClickable> StallUI::Parent() const { return _stall; }
const Ref<Runtime::PlayerStallData>& StallUI::PlayerStallData() const { return _stall->PlayerData(); }
// Relies on the rows being sorted by star, since the last one is taken as the top. With no rows
// the answer is 0, so IsAtTop holds even for a stall without stars and no upgrade is sold.
int StallUI::MaxStar() const { return _stall->StarConfigs().empty() ? 0 : _stall->StarConfigs().back().star; }
bool StallUI::IsAtTop() const { return PlayerStallData()->Star >= MaxStar(); }

void StallUI::Initialize(Ref<Stall> stall, const Ref<engine::Sprite>& icon) {
    _stall = std::move(stall);
    const auto define = [&](TutorialKey key, const engine::Component& control) {
        // The stall's id keeps the names apart, as every stall registers the same two keys: stall
        // 3 defines STALL_UNLOCK_BUTTON_3.
        const std::string name = std::string(engine::enumName(key)) + "_" + std::to_string(PlayerStallData()->StallId);
        Get<TutorialManager>().DefineButton(name, control.get<engine::Rect>());
    };
    define(TutorialKey::STALL_UNLOCK_BUTTON, *_upgradeButton);
    define(TutorialKey::STALL_COIN_DISPLAY, *_coinDisplayTransform);
    _fastUpgradeCommonButton->SetClickListener([this] { OnFastUpgrade(); });
    object().setActive(true);

    // Dropping earlier subscriptions first keeps a second Initialize from handling each message
    // twice.
    _subscriptions.dispose();
    _subscriptions += WorldMessenger::Subscribe<AddedStallMessage>(DataScope{}, [this](const AddedStallMessage& m) {
        if (m.StallId == PlayerStallData()->StallId) CheckDisplayNoti();
    });
    _subscriptions +=
        WorldMessenger::Subscribe<UpdatedResourceMessage>(DataScope{}, [this](const UpdatedResourceMessage& m) {
            if (m.ResourceId != _goldResourceId) return;
            CheckDisplayNoti();
            // A closed panel needs just its dot; Show refreshes the buttons anyway. IsRemoved
            // tells spending from earning, which decides whether an offer may follow.
            if (IsShowing()) UpdateButtons(m.IsRemoved);
        });

    _goldResourceId = Get<GameplayManager>().IsInEventWorld() ? MoneyType::GoldWorldEvent : MoneyType::Gold;
    SetUpPanel(icon);
}

void StallUI::DeInitialize() {
    if (!_stall) return;  // the stage ends before it is built
    _subscriptions.dispose();
    // Cancels the badges' pending fades, so that none goes on after the stall has been taken down.
    for (const Ref<StallUIFeature>& feature : _stallUIFeatures) feature->DeInitialize();
    _upgradeButton->DeIntialize();
    if (IsShowing()) ForceHidePanel();
}

void StallUI::CheckDisplayNoti() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    // A stall at level 0 is measured by its unlock price, a bought one by its next level, and a
    // full one has nothing to sell. The test runs last, only for an unlocked stall whose panel is
    // closed.
    const auto canBuy = [&] {
        if (stall.Level > 0) return !IsAtTop() && IsEnoughToUpgrade();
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
    const Ref<engine::ControlContainer> side = PrepareToOpen();
    for (const Ref<StallUIFeature>& feature : _stallUIFeatures) {
        // The fade of an earlier opening is cancelled before the badge is hidden; otherwise it
        // could still act on a badge shown in this one.
        feature->DeInitialize();
        feature->Hide();
    }
    // Texts, stars and buttons are filled in before the container becomes active, so the panel
    // doesn't appear with the figures of its last opening.
    ApplyDataToVisual();
    UpdateButtons(false);
    _panelContainer->setActive(true);
    _notiObject->setActive(false);
    run(LoadEquipments(side));
    return true;
}

Task<> StallUI::LoadEquipments(Ref<engine::ControlContainer> side) {
    if (PlayerStallData()->Level < 1) co_return;
    // The token belongs to this opening. It is looked at before each cell, so once it is cancelled
    // the remaining positions are passed over and a closed panel gets no further cells. Cells are
    // awaited one by one, which keeps the order hat, left tool, right tool, cloth.
    const engine::Token opening = _cts.token();
    using enum CostumePositionType;
    for (const CostumePositionType position : {Hat, LeftTool, RightTool, Cloth}) {
        const Ref<PlayerCostumeData> worn = Get<SaveLoadManager>().PlayerCostumeOperation->TryGetEquippedData(position);
        if (!worn || opening.isCancelled()) continue;
        const engine::Args args{engine::make<EquipmentShowProfitData>(worn, nullptr, false)};
        co_await side->show({ControlIds::EQUIPMENT_SHOW_PROFIT, false}, args);
    }
}

void StallUI::UnClick(bool forceClick) {
    // A forced close skips the offer. The offer is decided before Hide, while the flag of the last
    // UpdateButtons still stands.
    if (!forceClick && ShouldOfferProfit()) DisplayOffer();
    run(Hide());
}

// Must run when the container is already inactive: CheckDisplayNoti keeps the dot off as long as
// IsShowing holds.
void StallUI::OnClosed() {
    for (const Ref<Object>& thing : _turnOffWhenShowed) thing->setActive(true);
    CheckDisplayNoti();
}

// Whoever has just run out of gold may like a boost.
bool StallUI::ShouldOfferProfit() const {
    const GameplayManager& gameplay = Get<GameplayManager>();
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const int stallId = PlayerStallData()->StallId;
    // Only the furthest stalls qualify: with 6 stalls, id 4 is refused while 5 and 6 pass. Stall 1
    // is refused whatever their number.
    if (!_shouldDisplayOffer || stallId == 1 || stallId < int(gameplay.CurrentStalls().size()) - 1) return false;
    // Stages 1 to 3 make no offer, and neither does a running ad boost. The limit per session is
    // asked after these, and any active x2, x4 or x5 boost rules the offer out as well.
    if (gameplay.CurrentStageId() < 4 || save.PlayerGeneralOperation->IsBoostingAds()) return false;
    if (!save.PlayerSettingsOperation->ShouldSessionDisplay(SessionDisplayPopupType::BuffProfit)) return false;
    using enum NormalProductId;
    return !gameplay.IsEnableBoostProfit(BoostProfitx2) && !gameplay.IsEnableBoostProfit(BoostProfitX4) &&
           !gameplay.IsEnableBoostProfit(BoostProfitx5);
}

void StallUI::DisplayOffer() const {
    const PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
    const bool sellsDouble = shop.CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId::IncreaseAllProfit, false);
    const bool sellsFourfold =
        shop.CanShowOfferBasedOnBuyTimeAndUnlockCondition(IAPProductId::IncreaseAllProfitX4Forever, false);
    if (!sellsDouble && !sellsFourfold) return;
    // With one product on sale that one is shown without a draw; chance decides only when both
    // are.
    const bool isFourfold = sellsFourfold && (!sellsDouble || engine::Random::range(0, 2) == 0);
    const char* offer = isFourfold ? ModalIds::SHOP_OFFER_X4_PROFIT_FOREVER : ModalIds::SHOP_OFFER_X2_PROFIT;
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(offer, engine::make<EmptyModalData>()));
}

// ---- What the panel says

engine::BigInt StallUI::Profit() const {
    return MathHelper::Multiply(PlayerStallData()->GetGoldGainIncludeBonusProfit(),
                                Get<GameplayManager>().GetGlobalMultiplierProfit());
}

double StallUI::Seconds() const {
    // The multiplier is a speed, so it divides: a ProduceTime of 5 at speed 2 gives 2.5 seconds.
    // It must not be 0.
    const float speed = Get<GameplayManager>().GetGlobalMultiplierProduceFoodTime();
    return engine::roundEven(double(PlayerStallData()->ProduceTime) / speed, 1);
}

// Level 0 means not bought yet, so the price shown is the one for unlocking. The answer is passed
// on from ShowStars, and FinishLevels uses it to burst the star just won.
Ref<StallUIStar> StallUI::ApplyDataToVisual() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    const bool isBought = stall.Level != 0;
    ShowFigures({_stall->FoodType(), stall.Level,
                 isBought ? stall.CurrentGoldUpgrade : _stall->ConfigData().unlockGoldRequiredBigInt});
    const std::string levels = LocalizationManager::GetLocalize(LocalizeKeys::KEY_PLUS_STALL_LEVELS);
    _fastUpgradeText->setText(engine::formatText(levels, _stall->DefaultConfig().numberLevelFastUpgrade));
    ShowProgress();
    return ShowStars(stall.Star, MaxStar());
}

void StallUI::ShowProgress() {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    const bool isAtTop = IsAtTop();
    _maxButton->object().setActive(isAtTop);
    _upgradeButton->object().setActive(!isAtTop);
    float progress = 1;
    std::string icon = UISpriteKeys::SPRITE_UI_CHECK_ICON;
    // The bar covers the stretch between two stars, not the whole level: with stars at levels 10
    // and 25, level 16 gives (16 - 10) / (25 - 10) = 0.4. At the top there is no next row to look
    // up, so the bar stays full and a check icon replaces the reward.
    if (!isAtTop) {
        const int from = FirstRow(_stall->StarConfigs(), &StallStarConfig::star, stall.Star).starLevelRequired;
        const int to = FirstRow(_stall->StarConfigs(), &StallStarConfig::star, stall.Star + 1).starLevelRequired;
        progress = float(stall.Level - from) / float(to - from);
        icon =
            UISpriteKeys::GetSpriteMoney(MoneyType(Get<GameplayManager>().CurrentStageStarResourceData().resourceId));
    }
    _progressBar->setValue(progress);
    ShowRewardIcon(icon);
}

void StallUI::UpdateButtons(bool isDecreased) {
    const Runtime::PlayerStallData& stall = *PlayerStallData();
    // The old action goes first, so a button that can't be paid for is left with none, and an
    // unlock action doesn't outlive the unlocking.
    _upgradeButton->ClearFunction();
    _shouldDisplayOffer = false;
    if (stall.Level == 0) {
        _fastUpgradeButtonContainer->setActive(false);
        // Unlocking fills only the second of the two actions, whereas an upgrade fills both with
        // the same one.
        _upgradeButton->Initialize(nullptr, [this] { return OnUnlock(); });
        const bool isEnough = Get<SaveLoadManager>().PlayerResourceOperation->IsEnoughResource(
            _goldResourceId, _stall->ConfigData().unlockGoldRequiredBigInt);
        ShowCanPay(isEnough);
        return;
    }
    const bool isEnough = IsEnoughToUpgrade();
    ShowCanPay(isEnough);
    if (isEnough) {
        const PressedButton::Action upgrade = [this] { return OnUpgrade(); };
        _upgradeButton->Initialize(upgrade, upgrade);
        _fastUpgradeButtonContainer->setActive(false);
        return;
    }
    const auto& stars = _stall->StarConfigs();
    // The ad must leave the stall short of its last star. If that needs level 100 and an ad brings
    // 5, level 94 qualifies (99), but 95 doesn't (100).
    const bool canSkip =
        !stars.empty() &&
        stall.Level + _stall->DefaultConfig().numberLevelFastUpgrade < stars.back().starLevelRequired &&
        Get<SaveLoadManager>().PlayerSettingsOperation->ShouldDisplayFastUpgradeStall(
            Get<GameplayManager>().IsInEventWorld());
    _fastUpgradeButtonContainer->setActive(canSkip);
    // Reached only when a bought stall's next level is too dear. The flag is set if spending led
    // here, and the next call clears it again.
    _shouldDisplayOffer = isDecreased;
}

}  // namespace Runtime
