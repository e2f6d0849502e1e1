/*
 * Shows one timed offer at a time on a badge that it shares with the sales. While nothing is
 * offered, UpdateTime rotates the sales and counts down to CheckAndShow, which picks a type that
 * is due; after that it counts the offer's own time down to OnHide, which gives the place back to
 * the sales. _currentType carries the state: None means that no offer is up. A tap opens the
 * window for the type and hands it a callback into OnHide, so an offer can end by time or through
 * its window.
 */
#include "ui/home/buttons/HomeLoopAdsOfferItemControl.h"

#include <algorithm>
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/config/DataConfigManager.h"
#include "core/ids/SoundIds.h"
#include "core/ids/WindowIds.h"
#include "core/messages/DataMessages.h"
#include "core/messages/Scopes.h"
#include "core/messages/WindowMessages.h"
#include "core/time/TimeManager.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerSettingsOperation.h"
#include "data/operations/world/PlayerWorldOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/graphics/Image.h"
#include "engine/input/Input.h"
#include "engine/number/Random.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/TweenAnimation.h"
#include "features/ad_offers/LoopAdsOfferModals.h"
#include "gameplay/stage/GameplayManager.h"
#include "ui/home/buttons/HomeOfferBadge.h"
#include "ui/home/buttons/HomeSaleFaces.h"

namespace Runtime {

using engine::Ref;
using enum LoopAdsOfferType;

COMPONENT(HomeLoopAdsOfferItemControl);

namespace {

const char* WindowOf(LoopAdsOfferType type) {
    switch (type) {
        case LootingOffer:
            return ModalIds::LOOP_ADS_OFFER_LOOT;
        case ArenaTicketOffer:
            return ModalIds::LOOP_ADS_OFFER_ARENA;
        case ProductiveOffer:
            return ModalIds::LOOP_ADS_OFFER_PRODUCTIVE;
        case ExtraWorkerOffer:
            return ModalIds::LOOP_ADS_OFFER_EXTRA_WORKER;
        default:
            // GemOffer ends up here. None doesn't get this far, since OnClick returns first when
            // nothing is displayed.
            return ModalIds::LOOP_ADS_OFFER_GEM;
    }
}

bool IsDue(const LoopAdsOfferTypeConfigItem& row) {
    const SaveLoadManager& save = Get<SaveLoadManager>();
    const std::pair place(save.PlayerWorldOperation->CurrentWorldId(), save.PlayerWorldOperation->CurrentStageId());
    // Pairs compare by world first and by stage only within the same world: a row that opens at
    // (2, 3) accepts (2, 4) and (3, 1) but not (2, 2). A row of type None is skipped because
    // showing it would look the same as showing nothing.
    return place >= std::pair(row.openWorldId, row.openStageId) && row.offerType != None &&
           save.PlayerSettingsOperation->ShouldOfferAds(row.offerType, row.delayTime);
}

}  // namespace

void HomeLoopAdsOfferItemControl::describe(engine::Fields<HomeLoopAdsOfferItemControl>& f){
    FIELD_LIST(HomeLoopAdsOfferItemControl, _visual, _gemContainer, _lootContainer, _productiveContainer,
               _extraWorkerContainer, _arenaContainer, _ticketObject, _progressImage, _clickButton, _warningAnimation,
               _sales)}

engine::Task<> HomeLoopAdsOfferItemControl::Initialize() {
    _configItem = (co_await Get<DataConfigManager>().Load<LoopAdsOfferConfig>())->Data();
    _isStarted = false;
    UIExtensions::SetClickListener(_clickButton, [this] { OnClick(); });
    _subscriptions += WorldMessenger::Subscribe<UpdatedStallLevelMessage>(DataScope{}, [this] { _isStarted = true; });
    Get<TimeManager>().RegisterUpdateTime(Ref<IUpdateTime>(this));
    // Needs the loaded config, from which it takes minDelay as the first wait.
    ForceHide();
    _sales->Initialize();
}

void HomeLoopAdsOfferItemControl::DeInitialize() {
    _isStarted = false;
    Get<TimeManager>().UnRegisterUpdateTime(Ref<IUpdateTime>(this));
    _sales->DeInitialize();
    _subscriptions.dispose();
}

void HomeLoopAdsOfferItemControl::ResetForNewStage() {
    // A stage with an open stall starts the wait at once; otherwise it begins with the next
    // UpdatedStallLevelMessage.
    _isStarted = Get<GameplayManager>().HasOpenStall();
    ForceHide();
}

void HomeLoopAdsOfferItemControl::ForceHide() {
    _currentType = None;
    _currentTimeInterval = _configItem.minDelay;
    _visual->ForceHide();
}

void HomeLoopAdsOfferItemControl::UpdateTime(float deltaTime) {
    // While a finger is down everything here stands still: the wait, the offer's remaining time
    // and the rotation of the sales.
    if (engine::input().touched()) return;  // a tap must reach what it was meant for
    if (!IsDisplaying()) {
        // Comes before the check for a stall, so the sales rotate even where offers haven't
        // started yet.
        _sales->Rotate(deltaTime);
        if (!_isStarted) return;
        if (_currentTimeInterval <= 0) return CheckAndShow();
        _currentTimeInterval -= deltaTime;
    } else if (_currentTimeExist <= 0) {
        OnHide();
    } else {
        // An offer of 40 seconds starts its warning at 10 left. The exchange is reached only in
        // that last quarter and lets the animation restart once per offer; CheckAndShow clears the
        // flag for the next.
        if (_currentTimeExist <= _timeExist * 0.25f && !std::exchange(_isWarning, true)) _warningAnimation->restart();
        _currentTimeExist -= deltaTime;
        _progressImage->setFill(_currentTimeExist / _timeExist);
    }
}

void HomeLoopAdsOfferItemControl::CheckAndShow() {
    // The first due row wins, so the order of the config decides between several.
    const auto row = std::ranges::find_if(_configItem.types, IsDue);
    if (row == _configItem.types.end()) {
        // Nothing is due, so the rows are searched again after a second rather than on every tick.
        _currentTimeInterval = 1;
        return;
    }
    _currentType = row->offerType;
    // Recorded as the offer appears, in the same operation that IsDue asks, whether or not the
    // player taps it.
    Get<SaveLoadManager>().PlayerSettingsOperation->OfferAds(_currentType);
    _timeExist = _currentTimeExist = row->displayTime;
    const double ticketRate = Get<GameplayManager>().GetMainStatValue(Gameplay::StatType::LoopAdsTicketRate);
    // Rolled once per offer, so that the ticket on the badge and the one in the window agree. At a
    // rate of 0.3 a roll of 0.2 brings a ticket and 0.5 doesn't.
    _isOfferTicketWhenWatchingAds = ticketRate >= engine::Random::value();

    _isWarning = false;
    // The last offer may have ended in the middle of its warning; pausing and resetting the scale
    // lets this one start at normal size.
    _warningAnimation->pause();
    _warningAnimation->object().setLocalScale(1);
    ShowPicture();
    _sales->HideAllSales();
    _visual->Show();
    AnnounceOffer(SoundIds::SOUND_UNLOCK_UPGRADE);
}

void HomeLoopAdsOfferItemControl::ShowPicture() {
    // Each container is switched on or off here, which also clears the picture of the offer
    // before.
    _gemContainer->setActive(_currentType == GemOffer);
    _lootContainer->setActive(_currentType == LootingOffer);
    _arenaContainer->setActive(_currentType == ArenaTicketOffer);
    _productiveContainer->setActive(_currentType == ProductiveOffer);
    _extraWorkerContainer->setActive(_currentType == ExtraWorkerOffer);
    _ticketObject->setActive(_isOfferTicketWhenWatchingAds);
    _progressImage->setFill(1);
}

LoopAdsOfferDataConfigItem HomeLoopAdsOfferItemControl::GetCurrentDataConfigItem() const {
    LoopAdsOfferDataConfigItem reached;
    for (const LoopAdsOfferDataConfigItem& row : _configItem.data)
        if (row.unlockWorldId <= Get<SaveLoadManager>().PlayerWorldOperation->CurrentWorldId()) reached = row;
    // The last matching row wins, so the rows must be sorted by rising unlockWorldId: with 1, 3
    // and 5, world 4 gets the row of 3. If none matches, a default item is returned.
    return reached;
}

void HomeLoopAdsOfferItemControl::OnClick() {
    if (!IsDisplaying()) return;
    // A window that was left open for long must not take the next offer away.
    const auto hide = [self = Ref<HomeLoopAdsOfferItemControl>(this), taken = _currentType] {
        if (self && (self->_currentType == taken || !self->IsDisplaying())) self->OnHide();
    };
    WorldMessenger::Publish(UIScope{}, ShowModalMessage(WindowOf(_currentType), engine::make<LoopAdsOfferModalData>(
                                                                                    GetCurrentDataConfigItem(), hide,
                                                                                    _isOfferTicketWhenWatchingAds)));
}

void HomeLoopAdsOfferItemControl::OnHide() {
    _currentType = None;
    _currentTimeInterval = _configItem.minDelay;
    _visual->Leave();
    _sales->CheckAndDisplaySale();
}

}  // namespace Runtime
