/*
 * Runs a window of four tabbed pages that share the data the window was opened with. On opening it
 * picks the first tab from the open type, from what is waiting for the player, or from the tab
 * shown last, then fixes which tabs are visible and loads the page. Later changes go through the
 * toggles, whose callback loads the page, and a swipe merely chooses another toggle. Until the
 * lesson about buying gold is done, the currency tab comes first and swipes do nothing.
 */
#include <array>

#include "app/ui/SheetContainerModal.h"
#include "app/ui/Window.h"
#include "app/world/InputManager.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/operations/shop/PlayerShopOperation.h"
#include "data/operations/shop/PlayerVipOperation.h"
#include "engine/input/Gestures.h"
#include "engine/reflect/AtLeast.h"
#include "engine/tween/ObjectTweens.h"
#include "features/notifications/NotificationCheckFactory.h"
#include "shop/ui/ShopWindowData.h"
#include "ui/common/Lessons.h"
#include "ui/common/MayInterrupt.h"
#include "ui/common/ShopTabToggle.h"

namespace Runtime {
namespace {

/// The shop. A tab is chosen by a tap, or by a swipe to the side.
struct ShopModal : SheetContainerModal<ShopModalData> {
    static constexpr int SPECIAL_OFFER_SHEET_INDEX = 0, ARENA_SHEET_INDEX = 1, LOOP_OFFER_SHEET_INDEX = 2,
                         CURRENCY_SHEET_INDEX = 3, NUMBER_OF_TAB = 4;

    engine::AtLeast<NUMBER_OF_TAB, Ref<ShopTabToggle>> _toggles;
    Ref<Object> _animationContent;
    float _distanceToNextSheet = 50, _animationOffset = 200;

    Ref<ShopModalData> _data;
    // It is -1 until a first tab is chosen, which GetSuitableSheetByNoti takes to mean that there
    // is no earlier tab to return to.
    int currentSheetIndex = -1;
    // Worked out by LoadSheet at each opening and not updated while the window stands. Swipes skip
    // the tabs that are false here.
    std::array<bool, NUMBER_OF_TAB> _currentSheetActiveStates{};
    engine::vec2 _dragStart{0};
    engine::Tween _slide;

    Pages SheetDictionary() const override {
        return {{SPECIAL_OFFER_SHEET_INDEX, {SheetIds::SHOP_SPECIAL_OFFER, _data}},
                {ARENA_SHEET_INDEX, {SheetIds::SHOP_ARENA_OFFER, _data}},
                {LOOP_OFFER_SHEET_INDEX, {SheetIds::SHOP_LOOP_OFFER, _data}},
                {CURRENCY_SHEET_INDEX, {SheetIds::SHOP_CURRENCY, _data}}};
    }

    Task<> BaseInitialize(Ref<ShopModalData> data) override {
        // SheetDictionary puts _data into the entry of each page, so it has to be set before the
        // pages are asked for.
        _data = data;
        co_await SheetContainerModal::BaseInitialize(data);
        co_await LoadSheet();
        ListenForSwipes();
    }

    static bool HasLearnedToShop() { return IsLessonDone(TutorialId::INTRODUCE_BUY_GOLD); }

    // ---- Tabs

    Task<> LoadSheet() {
        // currentSheetIndex must keep its old value until this returns, as the choice may fall
        // back to it.
        const int selected = co_await FirstSheet();
        currentSheetIndex = selected;
        SaveLoadManager& player = Get<SaveLoadManager>();
        // The order must match the sheet indices. The last entry, currency, is always true, and
        // the search in OnDragStop relies on that to end.
        _currentSheetActiveStates = {
            CheckCanOpenSpecialShop(), player.PlayerShopOperation->IsUnlocked(ShopDailyRewardType::Shovels),
            player.PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::SquadCollection), true};
        for (const Ref<ShopTabToggle>& toggle : _toggles) toggle->Clean();
        for (int index = 0; index < NUMBER_OF_TAB; ++index) {
            _toggles[index]->Init(index == selected, [this, index](bool isOn) {
                // Only the toggle that turns on loads a page; the one that turns off must not
                // start a load of its own.
                if (isOn) run(ShowSheet(index));
            });
            _toggles[index]->object().setActive(_currentSheetActiveStates[index]);
        }
        co_await LoadSheetByIndex(selected, true);
    }

    /// Waits for a page that is still loading, so that the page is always that of the chosen tab.
    Task<> ShowSheet(int index) {
        co_await Newest();
        currentSheetIndex = index;
        co_await UIManager::Idle(Life());
        co_await LoadSheetByIndex(index, true);
    }

    Task<int> FirstSheet() {
        if (!HasLearnedToShop()) co_return CURRENCY_SHEET_INDEX;
        switch (_data->openType) {
            case ShopOpenType::SpecialOffer:
                co_return SPECIAL_OFFER_SHEET_INDEX;
            case ShopOpenType::ArenaOffer:
                co_return ARENA_SHEET_INDEX;
            case ShopOpenType::LoopOffer:
                co_return LOOP_OFFER_SHEET_INDEX;
            case ShopOpenType::None:
            case ShopOpenType::BuyEventCurrency:
                // These two types name no tab, so the choice goes by what waits for the player.
                co_return co_await GetSuitableSheetByNoti();
            default:
                // BuyGem, BuyGold, OpenNormalShop and BuySkipAds all end here; the currency page
                // itself tells them apart when it scrolls.
                co_return CURRENCY_SHEET_INDEX;
        }
    }

    Task<int> GetSuitableSheetByNoti() {
        // VIP news or a sale goes before the free rewards, which are then asked in the order of
        // the table. The first that answers yes wins, so free shovels beat free gems.
        if (Get<SaveLoadManager>().PlayerVipOperation->HasAnyNotification() || HasSale())
            co_return SPECIAL_OFFER_SHEET_INDEX;
        static constexpr std::pair<NotificationType, int> FREE_REWARDS[] = {
            {NotificationType::CanClaimFreeShopShovelsInDay, ARENA_SHEET_INDEX},
            {NotificationType::CanClaimFreeShopSkinTicketsInDay, LOOP_OFFER_SHEET_INDEX},
            {NotificationType::CanClaimFreeShopGemInDay, CURRENCY_SHEET_INDEX}};
        for (const auto& [type, index] : FREE_REWARDS)
            if (co_await NotificationCheckFactory::Ask(type)) co_return index;
        co_return currentSheetIndex < 0 ? CURRENCY_SHEET_INDEX : currentSheetIndex;
    }

    static bool HasSale() {
        const PlayerShopOperation& shop = *Get<SaveLoadManager>().PlayerShopOperation;
        return shop.IsShowingFlashSale() || shop.IsShowingExclusiveSale();
    }

    static bool CheckCanOpenSpecialShop() {
        SaveLoadManager& player = Get<SaveLoadManager>();
        const auto isOffered = [&](IAPProductId product) {
            return player.PlayerShopOperation->CanShowOfferBasedOnBuyTimeAndUnlockCondition(product, false);
        };
        // One thing to offer is enough to show the tab.
        return player.PlayerShopOperation->IsUnlocked(ShopDailyRewardType::Gacha) ||
               isOffered(IAPProductId::IncreaseAllProfit) || isOffered(IAPProductId::IncreaseAllProfitX4Forever) ||
               isOffered(IAPProductId::IncreaseProfitThreeDays) || HasSale() ||
               player.PlayerTrackingOperation->IsReachedWorldDataForUnlock(UnlockFeatureType::BunkerClub);
    }

    // ---- Swipes

    void ListenForSwipes() {
        using engine::vec3;
        const Ref<engine::Gestures> gestures = Get<InputManager>().TouchInputController();
        const int start = gestures->dragStart.add([this](const vec3& at, bool) { _dragStart = engine::vec2(at); });
        const int stop = gestures->dragStop.add([this](const vec3& at, const vec3&) { OnDragStop(engine::vec2(at)); });
        // The handlers hold this window, so they must leave the gestures when it closes. The
        // content goes back to 0 because a killed slide would leave it displaced.
        WhenClosed([this, gestures, start, stop] {
            gestures->dragStart.remove(start);
            gestures->dragStop.remove(stop);
            _slide.kill();
            PutContentAt(0);
        });
    }

    void OnDragStop(engine::vec2 position) {
        if (!IsPlayerFree(this) || !HasLearnedToShop()) return;
        const engine::vec2 way = position - _dragStart;
        // The way must be more sideways than up or down, and long enough. With a distance of 50, a
        // way of (-60, 20) is about 63 long and counts; (-30, 10) is too short and (40, -60) too
        // steep.
        if (std::abs(way.y) >= std::abs(way.x) || std::hypot(way.x, way.y) < _distanceToNextSheet) return;

        // A swipe to the right leads to the lower index, one to the left to the higher.
        const int step = way.x > 0 ? -1 : 1;
        int index = currentSheetIndex;
        // Adding NUMBER_OF_TAB keeps the remainder from going negative: from tab 0 with step -1 it
        // is (0 - 1 + 4) % 4 = 3. Hidden tabs are passed over, and if no other is visible the
        // search comes back to the current one.
        do index = (index + step + NUMBER_OF_TAB) % NUMBER_OF_TAB;
        while (!_currentSheetActiveStates[index]);
        _slide.kill();
        // The content jumps aside and slides back to 0. With an offset of 200, a swipe to the left
        // starts it at 200, so it follows the finger's direction.
        PutContentAt(float(step) * _animationOffset);
        _slide = engine::tweenLocalAxis(_animationContent, 0, 0, 0.3f);
        _toggles[index]->Choose();
    }

    void PutContentAt(float x) {
        engine::vec3 position = _animationContent->localPosition();
        position.x = x;
        _animationContent->setLocalPosition(position);
    }

    FIELDS_AND_BASE(ShopModal, SheetContainerModal, _toggles, _animationContent, _distanceToNextSheet, _animationOffset)
};
COMPONENT(ShopModal);

}  // namespace
}  // namespace Runtime
