// The home screen of the event's map. Its own widgets are in events/event_offer/ui/home.
#include <algorithm>
#include <set>

#include "app/ui/BaseScreen.h"
#include "core/audio/AudioManager.h"
#include "core/messages/GameplayMessages.h"
#include "core/messages/QuestMessages.h"
#include "core/types/ProductExtensions.h"
#include "data/operations/OfflineEarnings.h"
#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"
#include "events/event_offer/ui/EventWindow.h"
#include "events/event_offer/ui/home/EventHomeWidget.h"
#include "features/activity/HomeIntervalActivityEventItemControl.h"
#include "gameplay/timers/world/StageTimers.h"
#include "shop/ads/IAAManager.h"
#include "shop/purchase/Checkout.h"
#include "shop/ui/ShopWindowData.h"
#include "tutorial/TutorialManager.h"
#include "ui/common/MayInterrupt.h"
#include "ui/home/ArrivalPopups.h"
#include "ui/home/buttons/HomeBoostAdsItemControl.h"
#include "ui/home/buttons/HomeButtonControl.h"
#include "ui/home/buttons/HomeInvestorItemControl.h"
#include "ui/rewards/RewardWindowData.h"
#include "ui/routes/Route.h"

namespace Runtime {

/// An entry of the bottom bar: the way to its window, or while that is open the way back.
struct EventHomeTab : EventHomeWidget {
    GameSceneType scene{};
    Ref<Button> _entryBtn, _closeBtn;

    // Wires both buttons, then follows the modal messages, so that the button shown depends on the
    // window itself and not on which tap opened it.
    void Initialize() override {
        BeginLife();
        const auto goTo = [](GameSceneType target) {
            if (!Get<UIManager>().IsTransitioning()) EventMap::GoTo(target);
        };
        UIExtensions::SetClickListener(_entryBtn, [this, goTo] { goTo(scene); });
        // The way back is a scene too: ShowScene answers EventOfferDefault by hiding the open
        // modals.
        UIExtensions::SetClickListener(_closeBtn, [goTo] { goTo(GameSceneType::EventOfferDefault); });
        if (scene == GameSceneType::EventOfferManager)
            Get<TutorialManager>().DefineButton(TutorialKey::HOME_EVENT_OFFER_MANAGER_BUTTON,
                                                _entryBtn->get<engine::Rect>());
        Listen<WillEnterModalMessage>(UIScope{}, [this](const WillEnterModalMessage& message) {
            // The message comes for other modals as well, hence the comparison with the window of
            // this tab's own scene.
            if (message.Modal->path() == Route::EventWindowOf(scene)) ShowOpen(true);
        });
        Listen<WillPopExitModalMessage>(UIScope{}, [this](const WillPopExitModalMessage& message) {
            if (message.Modal->path() == Route::EventWindowOf(scene)) ShowOpen(false);
        });
        ShowOpen(false);
    }

    void ShowOpen(bool isOpen) {
        _entryBtn->object().setActive(!isOpen);
        _closeBtn->object().setActive(isOpen);
    }

    FIELDS_AND_BASE(EventHomeTab, EventHomeWidget, scene, _entryBtn, _closeBtn)
};
COMPONENT(EventHomeTab);

// Puts the event's home screen together, shows the window that belongs to a scene, and opens
// waiting popups by itself. A started stage sets the flags and starts PresentPopups; its loop
// calls PresentNext, which uses the flags up one at a time. Beside it, a check on each second's
// tick closes offers whose season has ended.
struct EventOfferHomeScreen : BaseScreen<EmptyScreenData>, IBoostAdsUI {
    Ref<Button> _eventOfferExitButton, _settingsButton;
    Ref<engine::CanvasGroup> _homeScreenMainContentCanvasGroup;
    Ref<HomeBoostAdsItemControl> _boostAdsItemControl;
    Ref<HomeInvestorItemControl> _investorItemControl;
    Ref<HomeIntervalActivityEventItemControl> _intervalActivityEventItemControl;
    Ref<HomeButtonControl> _tournamentItemControl;
    bool _isStarted = false, _losedFocus = false;
    // Used up by PresentNext. OnArrived sets the first, also on a return to the app; the second is
    // set when a stage starts.
    bool _isOfflineDue = false, _isLastDayDue = false;
    std::set<int> _stuckBoxes;  ///< whose window opened none

    Task<> BaseInitialize(Ref<EmptyScreenData>) override {
        Get<AudioManager>().SetEnvironmentType(AudioEnvironmentType::Home);
        // Nothing is due until StartStageMessage arrives, and boxes that got stuck earlier may be
        // tried again.
        _isStarted = _losedFocus = _isOfflineDue = _isLastDayDue = false;
        _stuckBoxes.clear();
        // Listened for before the first await, so a stage that starts while the configuration
        // loads is not missed.
        Listen<StartStageMessage>(GameplayScope{}, [this] { OnStageStarted(); });
        SubscribeToWindows();
        UIExtensions::SetClickListener(_eventOfferExitButton, [] { OpenModal(ModalIds::EVENT_OFFER_GATE); });
        UIExtensions::SetClickListener(_settingsButton, [] { OpenModal(ModalIds::SETTINGS); });
        CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);

        co_await Get<DataConfigManager>().Load<IAPConfig>();
        _boostAdsItemControl->Initialize();
        WhenClosed([this] { _boostAdsItemControl->DeInitialize(); });
        Offer::Follow(this, Get<GameplayManager>().BoostAdsTimer());
        // Registered before the await below, so that the control is also deinitialized if the
        // screen closes while it still initializes.
        WhenClosed([this] { _investorItemControl->DeInitialize(); });
        co_await _investorItemControl->Initialize();
        CollectEventOfferButton(object());
        // Finds the tabs too, since EventHomeTab is an EventHomeWidget, and reaches their own
        // Initialize through the virtual call.
        for (const auto& widget : object().findAllBelow<EventHomeWidget>(true)) widget->Initialize();
        _intervalActivityEventItemControl->Initialize();
        WhenClosed([this] { _intervalActivityEventItemControl->Deinitialize(); });
        _tournamentItemControl->Initialize();
        WhenClosed([this] { _tournamentItemControl->DeInitialize(); });
    }

    void SetupBoostAds() override { _boostAdsItemControl->SetupBoostAds(); }
    void UpdateTimeBoostAds(double seconds) override { _boostAdsItemControl->UpdateTimeBoostAds(seconds); }
    void EndTimeBoostAds() override { _boostAdsItemControl->EndTimeBoostAds(); }

    // ---- Windows

    void SubscribeToWindows() {
        Listen<GameSceneChangedMessage>(UIScope{}, [](const GameSceneChangedMessage& message) { ShowScene(message); });
        Listen<TickSecondMessage>(DataScope{}, [] { CloseEndedOffer(); });
        Listen<WillEnterModalMessage>(UIScope{}, [this](const WillEnterModalMessage& message) {
            if (message.Modal->ShouldDisableHomeProgress() || Get<UIManager>().ShouldHideHomeProgress())
                CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, false);
        });
        Listen<WillPopExitModalMessage>(UIScope{}, [this](const WillPopExitModalMessage& message) {
            // The closing window may still be in this count, so one that hides the content is
            // allowed for. If it is the only one, 1 <= 1 brings the content back; with another
            // such window open, 2 <= 1 keeps it hidden. For a window that doesn't hide the content
            // the count must be 0.
            const int hiding = Get<UIManager>().NumberOfModalRequireHideHomeProgress();
            if (message.ShouldDisplayHomeProgress && hiding <= int(message.Modal->ShouldDisableHomeProgress()))
                CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);
        });
    }

    /// What is sold for this season closes with it, though not while he pays: it tells him what becomes of that. Nor
    /// during an ad, which at home would pay into the next season. Prizes and questions keep the player here until he
    /// closes them, and so do the presents of a pack that he has bought.
    static void CloseEndedOffer() {
        const Ref<BaseModal<>> window = Get<UIManager>().CurrentModal();
        if (!window || !RunningEvent().MustLeave()) return;
        if (Checkout::IsBusy() || Get<IAAManager>().IsShowingRewardedAd()) return;
        const std::string id = window->path();
        // A pack window counts only while its product isn't bought, so the same window is closed
        // before the purchase and stays after it.
        const bool isPack = std::ranges::any_of(EventTables().packs, [&](const EventOfferPack& pack) {
            return EventOfferPackWindow::Of(pack.iapProductId).id == id &&
                   !RunningEvent().IsBoughtIAPPackage(pack.iapProductId);
        });
        if (isPack || id == ModalIds::INVESTOR || id == ModalIds::INTERVAL_ACTIVITY_EVENT_SALE) window->CloseOnceOpen();
    }

    static void ShowScene(const GameSceneChangedMessage& message) {
        using enum GameSceneType;
        const GameSceneType scene = message.ToGameSceneType;
        // Replaces whatever is open by one window. A window that needs no data of its own gets an
        // empty object.
        const auto show = [&](const std::string& window, Ref<IModalData> data = make<EmptyModalData>()) {
            WorldMessenger::Publish(UIScope{}, HideAllAndShowModalMessage(window, data, message.PlayAnimation));
        };
        const auto showShop = [&](ShopOpenType focus) { show(ModalIds::EVENT_OFFER_SHOP, make<ShopModalData>(focus)); };
        switch (scene) {
            case EventOfferDefault:
                return WorldMessenger::Publish(UIScope{}, HideAllModalMessage{false, 0});
            case EventOfferRenovate:
            case EventOfferManager:
            case EventOfferRank:
                return show(Route::EventWindowOf(scene));
            case EventOfferShop:
                return showShop(ShopOpenType::None);
            case EventOfferShopFocusGem:
                return showShop(ShopOpenType::BuyGem);
            case EventOfferShopFocusSkipAds:
                return showShop(ShopOpenType::BuySkipAds);
            case EventOfferShopFocusEventCurrency:
                return showShop(ShopOpenType::BuyEventCurrency);
            case EventOfferPlayMiniGame: {
                // The window depends on the type in the event's tables. A type without a branch
                // here opens nothing and is logged.
                const EventsOfferMiniGameType game = EventTables().miniGame.eventId;
                if (game == EventsOfferMiniGameType::SlotMachine)
                    return show(ModalIds::EVENT_OFFER_MINI_GAME_SLOT_MACHINE);
                if (game == EventsOfferMiniGameType::LuckyWheel)
                    return show(ModalIds::EVENT_OFFER_MINI_GAME_LUCKY_WHEEL);
                return engine::log::error(formatText("[EventOfferHomeScreen] Unknown minigame type {0}", int(game)));
            }
            default:
                return;
        }
    }

    // ---- What opens by itself

    void OnStageStarted() {
        _investorItemControl->ResetForNewStage();
        _boostAdsItemControl->UpdateUI();
        // The last day pack becomes due once per stage start, and _isStarted lets onFocus count
        // later returns as arrivals.
        _isStarted = _isLastDayDue = true;
        OnArrived();
        run(PresentPopups());
    }

    void onFocus(bool hasFocus) override {
        const bool isBack = hasFocus && _losedFocus;
        _losedFocus = !isBack;
        if (isBack && _isStarted && IsAlive()) OnArrived();
    }

    void OnArrived() {
        ArrivalPopups::CountVisit();
        // Only noted here: the window waits until the player is free, and PresentNext then asks
        // again whether there is anything to collect.
        _isOfflineDue = EventOfflineEarnings::HasAny();
        if (!_isOfflineDue) RunningEvent().RestartOfflineTime();  // or later stalls would be paid for it
    }

    static bool IsFreeOnMap() {
        return RunningEvent().IsInEvent() && !RunningEvent().MustLeave() &&
               !Get<GameplayManager>().IsTransitioningFromEventOffer && IsPlayerFree();
    }

    /// Two looks in a row must find the player free, so that nothing slips in between two windows that belong together.
    Task<> PresentPopups() {
        const engine::Token token = co_await Newest();
        // The loop has no exit of its own and relies on the token given to delay to end it.
        for (bool wasFree = false;;) {
            co_await engine::delay(0.25f, token);
            // The exchange returns the former look and stores the new one. Free at 0.25 s gives
            // false and only stores true; free again at 0.5 s gives true twice and presents. One
            // busy look starts the count over.
            if (std::exchange(wasFree, IsFreeOnMap()) && wasFree) co_await PresentNext();
        }
    }

    Task<> PresentNext() {
        constexpr IAPProductId lastPack = IAPProductId::EventOfferLastDayPack3;
        // Opens at most one window per call, in the order offline earnings, last day pack, box.
        // The flag is cleared even if HasAny now says no, so it can't bring up the window at a
        // later look.
        if (std::exchange(_isOfflineDue, false) && EventOfflineEarnings::HasAny())
            co_return OpenModal(ModalIds::EVENT_OFFER_OFFLINE_REWARDS);
        // Asked once: if the pack can't be shown now, it isn't tried again before the next stage
        // start.
        if (std::exchange(_isLastDayDue, false) &&
            RunningEvent().CanShowOfferBasedOnBuyTimeAndUnlockCondition(lastPack))
            co_return EventOfferPackWindow::Of(lastPack).Open();

        const auto boxOf = [](int id) { return ResourceId(ResourceType::EventOfferGachaBox, uint16_t(id)); };
        // 0 stands for no box, so a chest id has to be positive to be found. The highest id goes
        // first: with boxes 1 and 3 held, 3 is presented now and 1 in a later pass.
        int best = 0;
        for (const auto& chest : EventTables().chests.chests)
            if (!_stuckBoxes.contains(chest.chestId) && EventMap::Purse().IsEnoughResource(boxOf(chest.chestId), 1))
                best = std::max(best, chest.chestId);
        if (best == 0) co_return;
        // Counted before the window opens, to tell afterwards whether it used up a box.
        const BigInt held = EventMap::Purse().GetResource(boxOf(best));
        co_await UIManager::ShowWhenIdle(ModalIds::GACHA_PRESENTING, make<GachaPresentingModalData>(boxOf(best), false),
                                         Life());
        // With 2 held before, 1 left means that a box was opened, and a later pass may open the
        // other. Still 2 means that none was; the id is then skipped until BaseInitialize runs
        // again, or the loop would bring up the same window over and over.
        if (EventMap::Purse().GetResource(boxOf(best)) >= held) _stuckBoxes.insert(best);
        // Holds the loop until the window has gone, so that the next popup doesn't come on top of
        // it.
        co_await UIManager::Closed(ModalIds::GACHA_PRESENTING, Life());
    }

    FIELDS_AND_BASE(EventOfferHomeScreen, BaseScreen, _eventOfferExitButton, _settingsButton,
                    _homeScreenMainContentCanvasGroup, _boostAdsItemControl, _investorItemControl,
                    _intervalActivityEventItemControl, _tournamentItemControl)
};
COMPONENT(EventOfferHomeScreen);

}  // namespace Runtime
