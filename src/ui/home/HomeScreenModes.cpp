/*
 * Switches between the modes of the game and makes room on the home screen for the windows they
 * open. A click in the bottom bar publishes a scene change; OnSceneChanged answers it by replacing
 * the open windows with the one that belongs to the scene. As windows enter and leave, the screen
 * hides or restores its main content, tells the matching slot and lends its visitors to windows
 * that can host them.
 */
#include "app/launch/GameManager.h"
#include "app/ui/BaseModal.h"
#include "app/ui/UIManager.h"
#include "characters/ui/CharacterWindowData.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/messages/Scopes.h"
#include "core/types/GameSceneExtensions.h"
#include "core/util/UIExtensions.h"
#include "engine/ui/Canvas.h"
#include "looting/ui/IVisitorHost.h"
#include "shop/ui/ShopWindowData.h"
#include "ui/home/HomeScreen.h"
#include "ui/home/buttons/HomeButtonsAway.h"
#include "ui/home/buttons/HomeModeSlot.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::Ref;

namespace {

ShopOpenType ShopPageOf(GameSceneType scene) {
    switch (scene) {
        case GameSceneType::ShopPanelBuyGem:
            return ShopOpenType::BuyGem;
        case GameSceneType::ShopPanelBuyGold:
            return ShopOpenType::BuyGold;
        case GameSceneType::ShopPanelBuySkipAds:
            return ShopOpenType::BuySkipAds;
        case GameSceneType::ShopPanelBuyNormal:
            return ShopOpenType::OpenNormalShop;
        case GameSceneType::ShopPanelLoopOffer:
            return ShopOpenType::LoopOffer;
        case GameSceneType::ShopPanelArenaOffer:
            return ShopOpenType::ArenaOffer;
        case GameSceneType::ShopPanelSpecialOffer:
            return ShopOpenType::SpecialOffer;
        // Scenes that aren't a shop page end here, so a new page needs its own case as well.
        default:
            return ShopOpenType::None;
    }
}

Ref<IModalData> WindowDataOf(GameSceneType scene) {
    // The shop comes first because several scenes share its window and differ only in the page
    // they ask for.
    if (GameSceneExtensions::IsShop(scene)) return engine::make<ShopModalData>(ShopPageOf(scene));
    if (scene == GameSceneType::CharacterPanel) return engine::make<CharacterModalData>(0);
    return engine::make<EmptyModalData>();
}

}  // namespace

void HomeScreen::HandleClickBottomButtonScene(GameSceneType scene) {
    // Clicks during a transition are dropped, not queued, so two quick taps don't start two
    // changes.
    if (!Get<UIManager>().IsTransitioning()) WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{scene, true});
}

void HomeScreen::OnSceneChanged(const GameSceneChangedMessage& message) {
    const GameSceneType scene = message.ToGameSceneType;
    const char* window = Route::WindowOf(scene);
    const bool needsWholeScreen = scene == GameSceneType::PVPArenaBattle || scene == GameSceneType::ReceiveStageRewards;
    // Runs for each scene change, so going on to any other scene brings the content back.
    CanvasGroupExtensions::SetActive(*_homeScreenAllContentCanvasGroup, !needsWholeScreen);
    if (scene == GameSceneType::DefaultGame) WorldMessenger::Publish(UIScope{}, HideAllModalMessage{false, 0});
    // A scene without a window has nothing to open, so its change ends here.
    if (!window) return;
    // The others change the scene beneath, which a fade would show without its window.
    const bool animation =
        scene == GameSceneType::CharacterPanel || (message.PlayAnimation && GameSceneExtensions::IsShop(scene));
    WorldMessenger::Publish(UIScope{}, HideAllAndShowModalMessage(window, WindowDataOf(scene), animation));
}

Ref<HomeModeSlot> HomeScreen::SlotOf(const std::string& window) const {
    // Each slot's scene needs a window of its own, since the comparison below can't take a null
    // name.
    for (const Ref<HomeModeSlot>& slot : _modeSlots)
        if (window == Route::WindowOf(slot->scene)) return slot;
    return nullptr;
}

void HomeScreen::OnWindowEnters(const WillEnterModalMessage& message) {
    // Either is enough: the entering window asks for it, or the manager already does.
    if (message.Modal->ShouldDisableHomeProgress() || Get<UIManager>().ShouldHideHomeProgress())
        CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, false);

    const std::string& window = message.Modal->path();
    if (const Ref<HomeModeSlot> slot = SlotOf(window)) slot->OnWindowEnters();
    if (const Ref<IVisitorHost> host = message.Modal.as<IVisitorHost>())
        run(host->MoveAdsOfferToVisual(_adsOfferVisual, _investorVisual));
    if (const auto buttons = message.Modal->object().findBelow<HomeButtonsAway>(true)) buttons->Initialize();
    // These three windows play in a scene of their own, which is set up as they enter.
    if (window == ModalIds::LOOTING_GAME) Get<GameManager>().SetUpLootingScene();
    if (window == ModalIds::PVP_ARENA_GAME) Get<GameManager>().SetUpArenaGameScene();
    if (window == ModalIds::PVP_ARENA_BATTLE) Get<GameManager>().SetupArenaBattleScene();
}

void HomeScreen::OnWindowLeaves(const WillPopExitModalMessage& message) {
    // The leaving window is still in the count, so it is taken out here. If it is the only one
    // that hides the content, 1 - 1 = 0 and the content returns; with a second one, 2 - 1 = 1
    // keeps it hidden. A window that doesn't hide it subtracts nothing.
    const int others =
        Get<UIManager>().NumberOfModalRequireHideHomeProgress() - int(message.Modal->ShouldDisableHomeProgress());
    if (message.ShouldDisplayHomeProgress && others <= 0)
        CanvasGroupExtensions::SetActive(*_homeScreenMainContentCanvasGroup, true);

    if (const Ref<HomeModeSlot> slot = SlotOf(message.Modal->path())) slot->OnWindowLeaves();
    // Uses the same test as on entering, so the visitors come back from the windows that could
    // receive them.
    if (message.Modal.as<IVisitorHost>()) TakeVisitorsBack();
}

void HomeScreen::TakeVisitorsBack() {
    _adsOfferVisual->object().setParent(&_adsOfferContainer->object(), false);
    _investorVisual->object().setParent(&_investorContainer->object(), false);
}

}  // namespace Runtime
