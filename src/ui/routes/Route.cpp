/*
 * Builds routes through the game as plain values and carries them out later. The factory and
 * chaining methods only record a scene, windows, a last step and conditions; nothing moves until
 * Follow takes the route. Follow checks map and feature first, then publishes the scene change,
 * waits until the scene has arrived or was left for another, and at last asks for the windows and
 * runs the step. Requests go out as messages in UIScope, while UIManager is read for the current
 * state.
 */
#include "ui/routes/Route.h"

#include <algorithm>

#include "app/ui/UIManager.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/LocalizeKeys.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "core/messages/Scopes.h"
#include "core/types/GameSceneExtensions.h"
#include "core/util/CurrentPlayer.h"
#include "data/operations/DataUtils.h"
#include "data/operations/PlayerTrackingOperation.h"
#include "data/save/SaveLoadManager.h"
#include "engine/task/Scheduler.h"
#include "looting/scene/LootingPVPArenaEntitiesManager.h"

namespace Runtime {

using engine::Task;

namespace {

// A feature of None is never locked, so a route without Needs passes this check.
bool IsLocked(UnlockFeatureType feature) {
    return feature != UnlockFeatureType::None &&
           !Get<SaveLoadManager>().PlayerTrackingOperation->IsReachedWorldDataForUnlock(feature);
}

}  // namespace

const char* Route::EventWindowOf(GameSceneType scene) {
    using enum GameSceneType;
    // Asked before the switch because one predicate covers the shop scenes, which the switch
    // doesn't name. Whatever matches nothing gets the event's home screen, so the answer is never
    // null, unlike that of WindowOf.
    if (GameSceneExtensions::IsShopEventOffer(scene)) return ModalIds::EVENT_OFFER_SHOP;
    switch (scene) {
        case EventOfferRenovate:
            return ModalIds::EVENT_OFFER_RENOVATES;
        case EventOfferManager:
            return ModalIds::EVENT_OFFER_MANAGERS;
        case EventOfferRank:
            return ModalIds::EVENT_OFFER_LEADERBOARD;
        case EventOfferPlayMiniGame:
            return ModalIds::EVENT_OFFER_MINI_GAME_SLOT_MACHINE;
        default:
            return ScreenIds::HOME_EVENT_OFFER;
    }
}

const char* Route::WindowOf(GameSceneType scene) {
    using enum GameSceneType;
    if (GameSceneExtensions::IsShop(scene)) return ModalIds::SHOP;
    switch (scene) {
        case CharacterPanel:
            return ModalIds::CHARACTER;
        case LootingGame:
            return ModalIds::LOOTING_GAME;
        case PVPArenaGame:
            return ModalIds::PVP_ARENA_GAME;
        case PVPArenaBattle:
            return ModalIds::PVP_ARENA_BATTLE;
        case ReceiveStageRewards:
            return ModalIds::RECEIVE_STAGE_REWARDS_MODE;
        default:
            // Test for null before passing this on as a modalId: a std::string must not be built
            // from a null pointer.
            return nullptr;
    }
}

// ---- Writing one down

Route Route::Scene(GameSceneType scene, bool playAnimation) {
    Route route;
    route._scene = scene;
    route._playAnimation = playAnimation;
    return route;
}

Route Route::Window(std::string modalId, Data data) { return Route().Open(std::move(modalId), std::move(data)); }

Route Route::HomePopup(std::string modalId, Data data) {
    // The home is chosen for the map the player is on when the route is built, not when it is
    // followed. Follow compares the maps again.
    Route route =
        Scene(CurrentPlayer::IsInEventOffer() ? GameSceneType::EventOfferDefault : GameSceneType::DefaultGame);
    route._closesWindows = true;
    return std::move(route).Open(std::move(modalId), std::move(data));
}

Route Route::ArenaPopup(std::string modalId, Data data) {
    return Scene(GameSceneType::PVPArenaGame).Open(std::move(modalId), std::move(data));
}

Route Route::Open(std::string modalId, Data data) && {
    // Windows add up over several calls and are asked for in that order. Missing data is replaced
    // by EmptyModalData, so the message carries an object in either case.
    _windows.push_back({std::move(modalId), data ? data : Data(engine::make<EmptyModalData>())});
    return std::move(*this);
}

Route Route::Then(std::function<Task<>()> step) && {
    // There is one last step: a second call replaces the first. Needs likewise keeps only the
    // latest feature.
    _lastStep = std::move(step);
    return std::move(*this);
}

Route Route::Needs(UnlockFeatureType feature) && {
    _feature = feature;
    return std::move(*this);
}

Route Route::NotFromEventMap() && {
    _notFromEventMap = true;
    return std::move(*this);
}

Route Route::WithoutLootingVisual() && {
    _waitsForLootingVisual = false;
    return std::move(*this);
}

// ---- Taking it

bool Route::HasArrived() const {
    if (Get<UIManager>().IsTransitioning() || Get<UIManager>().CurrentGameSceneType != _scene) return false;
    // The visual matters for LootingGame alone. For another scene, or after WithoutLootingVisual,
    // the matching scene is enough.
    return _scene != GameSceneType::LootingGame || !_waitsForLootingVisual ||
           Get<LootingPVPArenaEntitiesManager>().IsHaveVisual;
}

/// Another way was taken meanwhile. The windows of this one would open whenever the player comes by again.
bool Route::IsAbandoned() const {
    // A looting scene still without its visual is neither arrived nor abandoned, so Follow goes on
    // waiting for it.
    return !Get<UIManager>().IsTransitioning() && Get<UIManager>().CurrentGameSceneType != _scene;
}

Task<> Route::Follow(Route route) {
    if (route.IsEmpty()) co_return;
    // Each of the two maps has a home screen of its own, which shows only what belongs to it.
    const bool isOnEventMap = CurrentPlayer::IsInEventOffer();
    // A route without a scene never changes the map, so a plain window can open on either one
    // unless NotFromEventMap was set.
    const bool changesMap = route._scene && GameSceneExtensions::IsEventOffer(*route._scene) != isOnEventMap;
    if (isOnEventMap && (changesMap || route._notFromEventMap))
        co_return Warn(LocalizationManager::GetLocalize(LocalizeKeys::KEY_YOU_SHOULD_EXIT_EVENT_FIRST));
    // Reached only from the main map, since the check above has already turned back changes from
    // the event map. The player is taken to the event's gate, and the rest of this route is
    // dropped.
    if (changesMap) co_return co_await Follow(EventOfferGate());
    if (IsLocked(route._feature)) co_return co_await DataUtils::ShowUnlockConditionFeatureToast(route._feature);

    if (route._scene) {
        // The scene would change even if the request for its window were dropped.
        co_await UIManager::Idle();
        WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{*route._scene, route._playAnimation});
        if (route._windows.empty() && !route._lastStep) co_return;
        // The reference stays valid during the wait because Follow holds the route by value in its
        // own coroutine.
        const auto isOver = [&route] { return route.HasArrived() || route.IsAbandoned(); };
        co_await engine::waitUntil(isOver, Get<UIManager>().destroyToken());
        // The wait also ends when the player went elsewhere. Windows and last step are then
        // dropped.
        if (!route.HasArrived()) co_return;
    }
    for (const Modal& window : route._windows) {
        // Waits again before each window, because the request before it may have set the UI
        // moving.
        co_await UIManager::Idle();
        if (route._closesWindows)
            WorldMessenger::Publish(UIScope{}, HideAllAndShowModalMessage(window.id, window.data));
        else
            WorldMessenger::Publish(UIScope{}, ShowModalMessage(window.id, window.data));
    }
    if (route._lastStep) co_await route._lastStep();
}

void Route::Warn(std::string text) {
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{std::move(text), ToastType::Warning});
}

}  // namespace Runtime
