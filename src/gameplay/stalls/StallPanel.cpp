/*
 * Drives the panel that opens at a stall and shows its level, price, earnings and stars.
 * SetUpPanel leaves it closed; PrepareToOpen scrolls the stall into view, fits the panel between
 * the screen's buttons and starts the refresh each second; Hide fades it out and ends in
 * ForceHidePanel, which undoes what opening began. The two share _cts, which stops a closing
 * animation, and _whileOpen, which holds the subscription of an open panel. The remaining methods
 * fill in figures and icons or hand out event rewards for stars.
 */
#include "gameplay/stalls/StallPanel.h"

#include "app/ui/CommonButton.h"
#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/audio/AudioManager.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/SoundIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/util/StringExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerResourceOperation.h"
#include "data/operations/events/MiniGameEventOperations.h"
#include "data/operations/events/PlayerIntervalTournamentEventOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/camera/Camera.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/text/Format.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/windows/ControlContainer.h"
#include "gameplay/stalls/PressedButton.h"
#include "gameplay/stalls/StallUIParts.h"
#include "ui/common/Words.h"

namespace Runtime {

using engine::Object;
using engine::Ref;
using engine::Task;

namespace {

constexpr float ROOM_ABOVE = 1100;  // pixels that an open panel needs
constexpr float BUTTONS = 120;      // pixels that the home screen's buttons take on either side
constexpr float CARDS = 150;        // and those that the cards beside a panel take
constexpr const char* NOT_ENOUGH = "lacking-light";

void GiveEventReward(const ResourceData& reward, const Object& from) {
    // AddResource runs as an argument, so the resource is granted before its display begins.
    DataUtils::DisplayRewards(
        Get<SaveLoadManager>().PlayerResourceOperation->AddResource(reward, ResourceEarnSourceType::None),
        from.position(), {.worldSpace = true});
}

/// Answers whether it stands on the right: the cards have their place on its inner side. On a wide screen it keeps to
/// the part that the narrowest one shows, for beside that there may be a second column of buttons.
bool KeepBesideButtons(engine::Rect& panel) {
    const Ref<engine::Camera> camera = engine::mainCamera();
    const bool isRight = camera->worldToViewport(panel.object().position()).x >= 0.5f;
    const auto width = float(engine::screen().width());
    // A wider screen adds half of its extra width: with 200 pixels more than LeastWidth the margin
    // is 120 + 100 = 220.
    const float margin = BUTTONS + (width - engine::Screen::LeastWidth) / 2;
    const auto corners = panel.worldCorners();
    engine::vec3 seen = camera->worldToScreen(corners[0]);
    const float breadth = camera->worldToScreen(corners[3]).x - seen.x;
    // Corner 0 gives the left edge and corner 3 the right one. The cards take their 150 pixels on
    // the inner side, so with a margin of 220 a panel on the right starts at 370 or further in.
    // The left limit is applied second and therefore wins when the panel is too broad for both.
    seen.x = std::min(seen.x, width - margin - (isRight ? 0 : CARDS) - breadth);
    seen.x = std::max(seen.x, margin + (isRight ? CARDS : 0));
    // Moves the panel by the distance between the wanted and the present corner, so it doesn't
    // matter where its pivot lies.
    panel.object().setPosition(panel.object().position() + camera->screenToWorld(seen) - corners[0]);
    return isRight;
}

}  // namespace

void StallPanel::describe(engine::Fields<StallPanel>& f) {
    FIELD_LIST(StallPanel, _notiObject, _rightShowProfitControls, _leftShowProfitControls, _stallUIStars, _panelGO,
               _panelContainer, _lockContainerGO, _unlockContainerGO, _gemIconGO, _upgradeButton, _upgradeCommonButton,
               _maxButton, _progressBar, _levelText, _stallNameTexts);
    FIELD_LIST(StallPanel, _upgradePriceGoldText, _timeProduceText, _profitGoldText, _actionText, _stallIconImage,
               _rewardCurrencyImage, _panelCanvasGroup, _canvases, _scaleTransforms, _defaultSize,
               _secondRewardIconImage, _thirdRewardIconImage);
}

// Restarts what plays on being switched on; an object that is already active has to go off first
// for that.
void StallPanel::Replay(Object& thing) {
    thing.setActive(false);
    thing.setActive(true);
}

void StallPanel::SetUpPanel(const Ref<engine::Sprite>& icon) {
    _panelContainer->setActive(false);
    _stallIconImage->setSprite(icon);
    SetUpCameraForCanvas(engine::mainCamera());
    OnClosed();
}

// ---- Opening and closing

Ref<engine::ControlContainer> StallPanel::PrepareToOpen() {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    _secondRewardIconImage->object().setActive(save.PlayerZombieHuntEventOperation->CanAccess());
    _thirdRewardIconImage->object().setActive(save.PlayerIntervalTournamentEventOperation->CanAccess());
    // Comes before KeepBesideButtons, which measures the panel's corners and needs them at their
    // final scale.
    ScaleUIFollowCamera();
    ScrollIntoView();
    run(Get<AudioManager>().PlaySfx(SoundIds::OPEN_POPUP));
    _panelCanvasGroup->setAlpha(1);  // closing has faded it
    // Keeps profit and time up to date while the panel is open; ForceHidePanel drops the
    // subscription.
    _whileOpen += WorldMessenger::Subscribe<TickSecondMessage>(DataScope{}, [this] { ShowEarnings(); });
    _panelContainer->setLocalScale(1);
    // A fresh source, as the one before was cancelled by the last ForceHidePanel and would stop
    // new animations.
    _cts = {};
    _panelGO->object().setLocalPosition(engine::vec3(0));  // the last opening may have had another view to fit into
    _panelGO->object().setLocalScale(1);
    // A panel on the right gets the controls on its left and the other way round, so that they
    // face the middle of the screen.
    return KeepBesideButtons(*_panelGO) ? _leftShowProfitControls : _rightShowProfitControls;
}

void StallPanel::ScrollIntoView() {
    const Ref<engine::Camera> camera = engine::mainCamera();
    const engine::vec3 place = camera->worldToScreen(object().position());
    // On a screen 1920 high the limit is 1920 - 1100 = 820: a stall at 700 stays where it is, one
    // at 1000 makes the view scroll.
    const float highest = float(engine::screen().height()) - ROOM_ABOVE;
    if (place.y < highest) return;
    InputManager& input = Get<InputManager>();
    const engine::vec3 seen = input.GetIntersectionPoint(camera->screenPointToRay({place.x, highest}));
    // The distance is the stall's depth minus that of the world point now seen at the limit, which
    // brings the stall to that height.
    run(input.ForceScrollToPosition(object().position().z - seen.z, destroyToken()));
}

Task<> StallPanel::Hide() {
    // The order matters: a panel that isn't showing returns before the flag is set, so its next
    // closing isn't blocked. A second call during the animation finds the flag set and leaves.
    if (!IsShowing() || std::exchange(_isClosing, true)) co_return;
    tweenAlpha(_panelCanvasGroup, 0, 0.1f).easing(engine::Easing::InOutSine).token(_cts.token());
    // Only this tween is awaited; the fade beside it takes the same 0.1 seconds.
    co_await tweenScale(_panelContainer, 0, 0.1f).easing(engine::Easing::InOutSine).token(_cts.token());
    ForceHidePanel();
}

// Closes at once, without animation, and is also the last step of Hide. The scale goes back to 1
// because the closing tween has shrunk the container to 0.
void StallPanel::ForceHidePanel() {
    _cts.cancel();  // or the rest of a closing would hit the next opening
    _isClosing = false;
    _whileOpen.dispose();
    run(_leftShowProfitControls->cleanup());
    run(_rightShowProfitControls->cleanup());
    _upgradeButton->ForceCancel();
    _panelContainer->setActive(false);
    _panelContainer->setLocalScale(1);
    OnClosed();
}

void StallPanel::ScaleUIFollowCamera() {
    // Worked out from _defaultSize and not from the present scale, so repeated calls don't add up.
    const float scale = _defaultSize * Get<InputManager>().ScaleUIGameObjectFollowOrthoSizeFactor();
    for (const Ref<Object>& panel : _scaleTransforms) panel->setLocalScale(scale);
}

void StallPanel::SetUpCameraForCanvas(const Ref<engine::Camera>& camera) {
    ScaleUIFollowCamera();
    for (const Ref<engine::Canvas>& canvas : _canvases) canvas->camera = camera;
}

// ---- What it says

void StallPanel::ShowFigures(const Figures& figures) {
    // Level 0 stands for a stall not yet bought: it shows the locked part and the unlock wording,
    // and hides the level.
    const bool isBought = figures.level != 0;
    _unlockContainerGO->setActive(isBought);
    _lockContainerGO->setActive(!isBought);
    _upgradePriceGoldText->setText(NumberExtensions::GetFormatNumber(figures.price));
    ShowEarnings();
    const std::string level = LocalizationManager::GetLocalize(LocalizeKeys::KEY_LEVEL);
    _levelText->setText(engine::formatText("{0} {1}", level, figures.level));
    _levelText->object().setActive(isBought);
    _actionText->setText(
        LocalizationManager::GetLocalize(isBought ? LocalizeKeys::KEY_UPGRADE : LocalizeKeys::KEY_UNLOCK));
    const std::string name = LocalizationManager::GetLocalize(LocalizeKeys::GetFoodKey(figures.food));
    for (const Ref<engine::Text>& text : _stallNameTexts) text->setText(name);
}

void StallPanel::ShowEarnings() {
    _profitGoldText->setText(NumberExtensions::GetFormatNumber(Profit()));
    _timeProduceText->setText(engine::formatText(Words("time_seconds"), Seconds()));
}

// Stars beyond one row start again over the same marks in the next colour. With 5 marks, 7 stars
// give fullRows 1 and inRow 2: the first two are lit, and the third counts as reachable if maxStar
// is at least 8. With 10 stars the whole row is lit in colour 1, not 2. The result is the mark of
// the latest star, or null for no stars or no marks.
Ref<StallUIStar> StallPanel::ShowStars(int star, int maxStar) {
    const int marks = int(_stallUIStars.size());
    if (marks == 0) return nullptr;
    const int fullRows = star / marks, inRow = star % marks;
    if (fullRows > 0 && inRow == 0) {  // a row has just been completed
        for (const Ref<StallUIStar>& mark : _stallUIStars) mark->SetColor(fullRows - 1, true, true);
        return _stallUIStars.back();
    }
    for (int i = 0; i < marks; ++i)
        _stallUIStars[i]->SetColor(fullRows, i < inRow, maxStar >= fullRows * marks + i + 1);
    return inRow > 0 ? _stallUIStars[inRow - 1] : nullptr;
}

void StallPanel::ShowRewardIcon(const std::string& icon) {
    // Remembers the new name and compares the old one in a single step; asking for the same icon
    // again loads nothing.
    if (std::exchange(_rewardIcon, icon) == icon) return;
    engine::run(this, [=, this]() -> Task<> {
        const Ref<engine::Sprite> sprite = co_await Get<AssetLoader>().LoadSprite(icon, destroyToken());
        // Another icon may have been asked for during the load, and a late sprite mustn't replace
        // the newer choice.
        if (icon == _rewardIcon) _rewardCurrencyImage->setSprite(sprite);
    });
}

void StallPanel::ShowCanPay(bool isEnough) {
    // The button's state and the price's colour change together, so both tell the same about
    // whether the player can pay.
    _upgradeCommonButton->SetInteractable(isEnough, !isEnough, !isEnough, false);
    _upgradePriceGoldText->setColour(isEnough ? engine::Colour() : StringExtensions::GetColor(NOT_ENOUGH));
}

// ---- What stars and new stalls bring

void StallPanel::Cheer() {
    run(Get<AudioManager>().PlaySfx(SoundIds::UPGRADE_STAR_MACHINE));
    Get<AudioManager>().PlayMediumVibrate();
}

// The serum is a fixed 4, while the coins depend on the activity. Each reward needs access to its
// own event.
void StallPanel::GiveEventRewardsOfStar(IntervalTournamentActivityType activity) {
    if (Get<SaveLoadManager>().PlayerZombieHuntEventOperation->CanAccess())
        GiveEventReward({MoneyType::ZombieSerum, 4}, _secondRewardIconImage->object());
    GiveTournamentCoins(activity, _thirdRewardIconImage->object());
    // An icon switched off in PrepareToOpen is passed over, because Replay would switch it on.
    for (const Ref<engine::Image>& icon : {_secondRewardIconImage, _thirdRewardIconImage})
        if (icon->object().active()) Replay(icon->object());
}

// Does nothing without access to the tournament, so callers needn't check first. The caller
// chooses the object from which the coins are shown.
void StallPanel::GiveTournamentCoins(IntervalTournamentActivityType activity, const Object& from) {
    const auto& tournament = Get<SaveLoadManager>().PlayerIntervalTournamentEventOperation;
    if (tournament->CanAccess())
        GiveEventReward({MoneyType::IntervalTournamentCoin, tournament->GetEarnCoin(activity)}, from);
}

}  // namespace Runtime
