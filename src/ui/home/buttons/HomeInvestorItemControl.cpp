/*
 * Runs a cycle of waiting and visiting, driven by UpdateTime, which counts one timer down to the
 * next visit and another down to its end. Show settles the gold and gems of a visit and brings up
 * the badge and, where the stage has one, the figure; OnHide ends the visit and sets the next
 * wait. A tap or a ClickInvestorMessage opens the window, which is handed the amounts and a
 * callback that ends this visit. Messages about stalls, boosts and managers refresh the gold in
 * the meantime.
 */
#include "ui/home/buttons/HomeInvestorItemControl.h"

#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/AssetKeys.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/EventOfferMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/ShopMessages.h"
#include "core/messages/WindowMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/StringExtensions.h"
#include "core/util/UIExtensions.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/controls/Slider.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "features/investor/InvestorModal.h"
#include "features/investor/InvestorOffer.h"
#include "gameplay/objects/Investor.h"
#include "gameplay/stage/GameplayManager.h"
#include "gameplay/stage/StageContainer.h"
#include "ui/common/Lessons.h"
#include "ui/home/buttons/HomeOfferBadge.h"

namespace Runtime {

using engine::Ref;

COMPONENT(HomeInvestorItemControl);

namespace {

// The first wait applies after Initialize and on each new stage; OnHide takes later ones from
// InvestorOffer::Interval.
constexpr float FIRST_INTERVAL = 50, DANGER_TIME = 8;  // seconds
constexpr int QUEST_REQUIRED_TO_PASS_BEFORE_INTRODUCE_INVESTOR = 3;

bool IsOnStage(int worldId, int stageId) {
    const PlayerWorldOperation& world = *Get<SaveLoadManager>().PlayerWorldOperation;
    return world.CurrentWorldId() == worldId && world.CurrentStageId() == stageId;
}

/// A newcomer learns other things first.
bool IsIntroduced() {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    if (!IsLessonDone(TutorialId::INTRODUCE_BUY_GOLD)) return false;
    // Stage (1, 1) is refused and (1, 2) depends on the claimed quest. Elsewhere the lesson alone
    // is enough: at (2, 1) neither pair matches, so the result is true.
    if (!IsOnStage(1, 2)) return !IsOnStage(1, 1);
    return save.PlayerWorldOperation->IsClaimedQuest(
        QuestIdExtenstions::GetQuestSavedId(QUEST_REQUIRED_TO_PASS_BEFORE_INTRODUCE_INVESTOR, 0));
}

}  // namespace

void HomeInvestorItemControl::describe(engine::Fields<HomeInvestorItemControl>& f){
    FIELD_LIST(HomeInvestorItemControl, _visual, _coinImage, _rewardText, _slider, _clickButton, _normalBg, _dangerBg)}

engine::Task<> HomeInvestorItemControl::Initialize() {
    _configItem = (co_await Get<DataConfigManager>().Load<InvestorConfig>())->Data();
    _isDisplaying = _isStarted = false;
    _currentTimeInterval = FIRST_INTERVAL;
    UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    Subscribe();
    // Ticks are requested after the config has arrived, since UpdateTime divides by its lifeTime.
    Get<TimeManager>().RegisterUpdateTime(Ref<IUpdateTime>(this));
    _visual->ForceHide();
}

void HomeInvestorItemControl::Subscribe() {
    const auto onLevel = [this] {
        _isStarted = true;
        UpdateCoinGain();
    };
    const auto update = [this] { UpdateCoinGain(); };
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, onLevel);
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(EventOfferScope{}, onLevel);
    _subscriptions += WorldMessenger::Subscribe<ClickInvestorMessage>(UIScope{}, [this] { OnClick(); });
    _subscriptions += WorldMessenger::Subscribe<UpdateBoostAdsMessage>(BoostAdsScope{}, update);
    _subscriptions += WorldMessenger::Subscribe<UpdatedShopBoostProfitMessage>(ShopScope{}, update);
    _subscriptions += WorldMessenger::Subscribe<EventOfferUpdatedRenovateMessage>(EventOfferScope{}, update);
    _subscriptions += WorldMessenger::Subscribe<EventOfferUpdatedManagerMessage>(
        EventOfferScope{}, [this](const EventOfferUpdatedManagerMessage& message) {
            if (message.LevelUp) UpdateCoinGain();
        });
}

void HomeInvestorItemControl::DeInitialize() {
    // With _isDisplaying cleared, a window that is still open may call back later: OnHide then
    // sets the interval and returns.
    _isStarted = _isDisplaying = false;
    if (_investor) _investor->DespawnInvestor(false);
    Get<TimeManager>().UnRegisterUpdateTime(Ref<IUpdateTime>(this));
    _subscriptions.dispose();
}

void HomeInvestorItemControl::ResetForNewStage() {
    const GameplayManager& game = Get<GameplayManager>();
    if (_investor) _investor->DespawnInvestor(false);
    // The old figure is despawned before this replaces the reference. Without a map or a figure it
    // stays null, and visits go on with the badge alone.
    _investor = game.Map() ? game.Map()->object().findBelow<Investor>(true) : nullptr;
    _isDisplaying = false;
    _currentTimeInterval = FIRST_INTERVAL;
    _isStarted = game.HasOpenStall();
    _visual->ForceHide();
}

void HomeInvestorItemControl::UpdateTime(float deltaTime) {
    if (!_isStarted || !IsIntroduced()) return;
    if (!_isDisplaying) {
        // The timer is tested before it is reduced: with ticks of one second, 50 of them bring a
        // wait of 50 to 0 and the 51st calls Show.
        if (_currentTimeInterval <= 0) return Show();
        _currentTimeInterval -= deltaTime;
    } else if (_currentTimeExist <= 0) {
        OnHide();
    } else {
        // Exactly 8 seconds left still counts as normal; 7.9 shows the danger background.
        _dangerBg->setActive(_currentTimeExist < DANGER_TIME);
        _normalBg->setActive(_currentTimeExist >= DANGER_TIME);
        _currentTimeExist -= deltaTime;
        _slider->setValue(_currentTimeExist / _configItem.lifeTime);
    }
}

void HomeInvestorItemControl::Show() {
    // Set ahead of the call because UpdateCoinGain returns at once while nothing is displayed.
    _isDisplaying = true;
    UpdateCoinGain();
    // Without gold there is no visit. The interval stays at or below zero, so the next tick tries
    // again.
    _isDisplaying = _coinGain > 0;
    if (!_isDisplaying) return;
    ++_visit;
    _currentTimeExist = _configItem.lifeTime;
    _gemGain = InvestorOffer::RollGems(_configItem);
    if (_investor) {
        _investor->SpawnInvestor(_coinGain, _gemGain);
        AnnounceOffer(SoundIds::INVESTOR_APPEAR);
    }
    _visual->Show();
    // A step of zero sets the background and the slider for the full lifetime now instead of on
    // the next tick. It takes the displaying branch, so it doesn't come back to Show.
    UpdateTime(0);
    const MoneyType gold = Get<GameplayManager>().MapGold();
    _coinIcon.Show(_coinImage, UISpriteKeys::GetSpriteMoney(_gemGain > 0 ? MoneyType::Gem : gold), destroyToken());
}

void HomeInvestorItemControl::UpdateCoinGain() {
    if (!_isDisplaying) return;
    _coinGain = InvestorOffer::Gold(_configItem);
    // A gain of zero leaves the old text standing, though the figure still receives the new
    // amount.
    if (_coinGain > 0) _rewardText->setText("+" + NumberExtensions::GetFormatNumber(_coinGain));
    if (_investor) _investor->UpdateCoin(_coinGain);
}

void HomeInvestorItemControl::OnClick() {
    if (!_isDisplaying) return;
    // A window that was left open for long must not send the next one away.
    const auto hide = [self = Ref<HomeInvestorItemControl>(this), visit = _visit] {
        if (self && self->_visit == visit) self->OnHide();
    };
    WorldMessenger::Publish(
        UIScope{}, ShowModalMessage(ModalIds::INVESTOR, engine::make<InvestorModalData>(_coinGain, _gemGain, hide)));
}

/// His time may have run out behind his window; he leaves only once.
void HomeInvestorItemControl::OnHide() {
    // Comes before the check on purpose: when the window calls back after his time ran out, the
    // wait starts afresh from that moment.
    _currentTimeInterval = InvestorOffer::Interval(_configItem);
    if (!std::exchange(_isDisplaying, false)) return;
    if (_investor) _investor->DespawnInvestor(true);
    _visual->Leave();
}

}  // namespace Runtime
