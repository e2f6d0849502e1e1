/*
 * Serves the requests to open and close windows, which arrive as messages on the UI scope.
 * Initialize waits for the launcher's layers, looks up the containers and then subscribes the
 * handlers. Requests for modals and screens first ask Drops, which turns them away while windows
 * move, and then hold a Transition for as long as they work; activities do neither. The
 * home-screen loaders are called directly, work on the containers without asking Drops for their
 * screens, and set CurrentGameSceneType, which the back key reads.
 */
#include "app/ui/UIManager.h"

#include "app/ui/BaseModal.h"
#include "app/ui/UIScreenNavigatorLauncher.h"
#include "core/Get.h"
#include "core/bus/WorldMessenger.h"
#include "core/ids/WindowIds.h"
#include "core/l10n/LocalizationManager.h"
#include "core/messages/EffectMessages.h"
#include "engine/base/Log.h"
#include "engine/frame/StillPicture.h"
#include "engine/task/Scheduler.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "engine/windows/ActivityContainer.h"
#include "engine/windows/StackContainer.h"
#include "engine/windows/Windows.h"
#include "ui/routes/Route.h"

namespace Runtime {

using engine::Ref;
using engine::Task;

COMPONENT(UIManager);

// Only the launcher is described as a field; the containers stay null until Initialize has found
// them.
void UIManager::describe(engine::Fields<UIManager>& f) { f.field<&UIManager::_launcher>("_launcher"); }

/// Holds other requests off as long as it lives, so that a failure can't leave the game without windows.
class UIManager::Transition {
public:
    // The flag is a bool and not a count, so the end of an inner guard lowers it for the outer one
    // as well. A nested guard therefore belongs in the last thing its owner awaits, as PushModal
    // is in ShowModal.
    explicit Transition(UIManager& manager) : manager_(manager) { manager_._isTransitioning = true; }
    ~Transition() { manager_._isTransitioning = false; }
    Transition(const Transition&) = delete;
    Transition& operator=(const Transition&) = delete;

private:
    UIManager& manager_;
};

namespace {

// Looks through the whole stack and not only at its top, so a covered window counts as open too.
bool IsOpenAlready(const engine::StackContainer& stack, const std::string& path) {
    const bool isOpen = std::any_of(stack.entries().begin(), stack.entries().end(),
                                    [&](const engine::StackContainer::Entry& entry) { return entry.path == path; });
    if (isOpen) engine::log::info("dropped, for it is open already: show " + path);
    return isOpen;
}

}  // namespace

Task<> UIManager::Initialize() {
    // The launcher adds one layer for each entry of its settings, so with four entries the wait
    // ends at a count of 4. The token ends it when this component is destroyed first.
    co_await engine::waitUntil(
        [this] { return _launcher->count() >= _launcher->windowContainerSettings->layers.size(); }, destroyToken());
    _screenContainer = PrepareContainer<engine::ScreenContainer>("Screens");
    _modalContainer = PrepareContainer<engine::ModalContainer>("Modals");
    _activityContainer = PrepareContainer<engine::ActivityContainer>("Activities");
    _toastContainer = PrepareContainer<engine::ActivityContainer>("Toasts");

    // A second Initialize would otherwise serve each message twice.
    Dispose();
    // Record is deduced from the handler's parameter. The handler's task goes back to the
    // messenger, which is what lets ShowWhenIdle await a window through PublishAsync. The lambdas
    // hold a bare `this`, so the subscriptions must go before the manager does; onDestroy sees to
    // that through Dispose.
    const auto serve = [this]<class Record>(Task<> (UIManager::*handler)(Record)) {
        _subscriptions += WorldMessenger::Subscribe<Record>(
            UIScope{}, [this, handler](const Record& message) { return (this->*handler)(message); });
    };
    serve(&UIManager::ShowModal);
    serve(&UIManager::HideModal);
    serve(&UIManager::HideAll);
    serve(&UIManager::HideModalsAbove);
    serve(&UIManager::HideAllAndShowModal);
    serve(&UIManager::ShowScreen);
    serve(&UIManager::HideScreen);
    serve(&UIManager::ShowActivity);
    serve(&UIManager::HideActivity);
    _subscriptions += WorldMessenger::Subscribe<BackKeyMessage>(UIScope{}, [this] { OnBackKey(); });
}

void UIManager::Dispose() { _subscriptions.dispose(); }

template <class Container>
Ref<Container> UIManager::PrepareContainer(const char* name) {
    const Ref<Container> container = _launcher->find<Container>(name);
    // Thrown before Initialize reaches the subscriptions, so no handler is added for a container
    // that is null.
    if (!container) throw engine::InputError(std::string("the window layers lack one of the right kind: ") + name);
    engine::Rect& rect = *engine::Rect::of(container->object());
    // The two offsets push the corners outwards, so the layer reaches one unit past its anchors on
    // each side: stretched over a parent 1080 wide, it is 1082 wide.
    rect.setLowerLeftOffset(engine::vec2(-1));
    rect.setUpperRightOffset(engine::vec2(1));
    if (const Ref<engine::Canvas> canvas = container->template get<engine::Canvas>()) SetUpCanvas(*canvas);
    return container;
}

void UIManager::SetUpCanvas(engine::Canvas& canvas) {
    canvas.extraChannels = true;
    canvas.gammaColours = false;
}

void UIManager::ShowNoAdsToast() {
    const std::string text = LocalizationManager::GetLocalize("there_is_no_ads_to_load");
    WorldMessenger::Publish(UIScope{}, ShowToastMessage{text, ToastType::Err});
}

// ---- Waiting for one's turn

bool UIManager::Drops(const std::string& request) const {
    // IsTransitioning also counts tabbed windows that load pages, so a request can be dropped
    // though no handler is at work.
    if (IsTransitioning()) engine::log::info("dropped while windows move: " + request);
    return IsTransitioning();
}

Task<> UIManager::Idle(engine::Token token) {
    token.throwIfCancelled();
    const Ref<UIManager> windows = &Get<UIManager>();
    // The reference is tested on each poll, so a manager that is destroyed ends the wait; the
    // caller is then cancelled below instead of going on without windows.
    const auto isIdle = [&] { return !windows || !windows->IsTransitioning(); };
    // When nothing moves, no wait begins, and the caller can make its request before another one
    // gets in between.
    if (!isIdle()) co_await engine::waitUntil(isIdle, token);
    if (!windows) throw engine::Cancelled();
}

Task<> UIManager::ShowWhenIdle(std::string id, Ref<IModalData> data, engine::Token token, bool animation) {
    if (!data) data = engine::make<EmptyModalData>();
    // Nothing may be awaited between this line and the publishing, or another request could raise
    // the flag and this one would be dropped.
    co_await Idle(token);
    co_await WorldMessenger::PublishAsync(UIScope{}, ShowModalMessage{id, data, animation});
}

Task<> UIManager::Closed(std::string id, engine::Token token) {
    const Ref<UIManager> windows = &Get<UIManager>();
    // Absence from the stack proves nothing while windows move: ShowModal takes a covered modal
    // out and pushes it anew under one Transition.
    const auto isClosed = [&] { return !windows || (!windows->IsTransitioning() && !windows->FindModal(id)); };
    if (!isClosed()) co_await engine::waitUntil(isClosed, token);
    if (!windows) throw engine::Cancelled();  // the game has ended, and another may have begun
    // Mostly ends at once. It also notices a token that was cancelled beforehand when the modal
    // was closed already and no wait took place.
    co_await Idle(token);
}

// ---- Modals

Task<> UIManager::ShowModal(ShowModalMessage message) {
    if (Drops("show " + message.ResourcePath)) co_return;
    // With A below B, a request for B is dropped, one for A closes A and pushes it in front of B,
    // and one for C is simply pushed.
    const Ref<engine::Modal> open = FindModal(message.ResourcePath);
    if (open && open == _modalContainer->top())
        co_return engine::log::info("dropped, for it is in front already: show " + message.ResourcePath);
    // Taken only after Drops has been asked, as in the other handlers; the other way round, the
    // request would see its own flag and drop itself.
    const Transition transition(*this);
    if (open) co_await CloseModal(open, false, false);
    co_await PushModal(message);
}

Task<> UIManager::PushModal(ShowModalMessage message) {
    // HideAllAndShowModal comes here without a guard of its own.
    const Transition transition(*this);
    co_await _modalContainer->push({message.ResourcePath, message.PlayAnimation, message.LoadAsync}, {message.Args});
}

/// A window that fails while it leaves is gone all the same: the others must hear of it, and what follows goes on.
Task<> UIManager::CloseModal(Ref<engine::StackedView> view, bool playAnimation, bool shouldEnableHomeProgress) {
    // Fetched before the close, while the view is surely at hand. A view that is no BaseModal
    // gives null and skips the last step.
    const Ref<BaseModal<>> modal = view.as<BaseModal<>>();
    try {
        const Ref<BaseCloseModalData> data = engine::make<BaseCloseModalData>(shouldEnableHomeProgress);
        co_await _modalContainer->close(view, playAnimation, {data});
    } catch (const std::exception&) {
        engine::log::exception("a window failed while it closed");
    } catch (const engine::Cancelled&) {  // only the window's own work
    }
    // Does nothing when the container's close has already cleaned the modal up; after a failure it
    // is what sends the cleanup message.
    if (modal) modal->FinishCleanup();
}

Task<> UIManager::PopModal(bool playAnimation, bool shouldEnableHomeProgress) {
    return CloseModal(_modalContainer->top(), playAnimation, shouldEnableHomeProgress);
}

Task<> UIManager::HideModal(HideModalMessage message) {
    if (Drops("close the top modal")) co_return;
    const Transition transition(*this);
    co_await PopModal(message.PlayAnimation, true);
}

Task<> UIManager::HideAll(HideAllModalMessage message) {
    return HideAllModals(message.NumberModal, message.PlayAnimation, true, true);
}

// Despite its name, numberOfRemain is how many modals to close: with 5 open, 2 closes the top two
// and leaves three, while 0 or less closes them all. shouldHideHomeProgress travels on as the
// shouldEnableHomeProgress of the close data.
Task<> UIManager::HideAllModals(int32_t numberOfRemain, bool animation, bool shouldHideHomeProgress,
                                bool shouldDelayFrame) {
    if (Drops("close all modals")) co_return;
    const Transition transition(*this);
    for (int32_t closed = 0; IsOpenedAModal() && (numberOfRemain <= 0 || closed < numberOfRemain); ++closed)
        co_await PopModal(animation, shouldHideHomeProgress);
    // The guard still stands during this frame, so requests made in it are dropped.
    if (shouldDelayFrame) co_await engine::nextFrame();
}

Task<> UIManager::HideModalsAbove(HideModalsAboveMessage message) {
    if (Drops("close the modals above one")) co_return;
    const Transition transition(*this);
    // With A, B and C open and A given, C goes first and then B. If the given modal isn't in the
    // stack, the loop ends only when the stack is empty.
    while (IsOpenedAModal() && _modalContainer->top() != message.Modal.get())
        co_await PopModal(message.PlayAnimation, true);
}

/// From window to window at once: between the two, and through a fade, the scene beneath would lie bare.
Task<> UIManager::HideAllAndShowModal(HideAllAndShowModalMessage message) {
    if (Drops("close all and show " + message.ResourcePath)) co_return;
    // With a modal open the change is made without animation, and the picture below is told so;
    // with none open, the message's own choice stands.
    if (IsOpenedAModal()) message.PlayAnimation = false;
    const engine::StillPicture picture(!message.PlayAnimation);
    // No Transition is held here, for HideAllModals asks Drops itself and would turn this call
    // away.
    co_await HideAllModals(0, false, false, false);
    co_await PushModal(message);
    co_await engine::nextFrame();  // what it shows comes a frame after it
}

// Gives 0 before Initialize has found the container, so the queries built on it can be asked that
// early.
int32_t UIManager::NumberOfModals() const { return _modalContainer ? int32_t(_modalContainer->count()) : 0; }

Ref<BaseModal<>> UIManager::CurrentModal() const {
    return _modalContainer ? _modalContainer->top().as<BaseModal<>>() : nullptr;
}

Ref<engine::Modal> UIManager::FindModal(const std::string& id) const {
    for (const engine::StackContainer::Entry& entry : _modalContainer->entries())
        if (entry.path == id) return entry.view.as<engine::Modal>();
    return nullptr;
}

// Counts the open modals in which the given bool member is set; views that aren't a BaseModal
// don't count. With three open and two of them set, the result is 2.
int32_t UIManager::CountModals(bool BaseModal<>::* setting) const {
    if (!_modalContainer) return 0;
    return int32_t(std::count_if(_modalContainer->entries().begin(), _modalContainer->entries().end(),
                                 [&](const engine::StackContainer::Entry& entry) {
                                     const Ref<BaseModal<>> modal = entry.view.as<BaseModal<>>();
                                     return modal && (*modal).*setting;
                                 }));
}

int32_t UIManager::NumberOfModalRequireHideHomeProgress() const {
    return CountModals(&BaseModal<>::shouldDisableHomeProgress);
}

bool UIManager::MustNotBeCovered() const { return CountModals(&BaseModal<>::mustNotBeCovered) > 0; }

// False only when modals are open and none of them asks to leave the canvas as it is.
bool UIManager::ShouldKeepCanvasToOverlay() const {
    return !IsOpenedAModal() || CountModals(&BaseModal<>::notChangeCanvasToScreenCamera) > 0;
}

// ---- Screens and activities

Task<> UIManager::ShowScreen(ShowScreenMessage message) {
    // Unlike a covered modal, a covered screen isn't brought to the front: its request is dropped.
    if (Drops("show " + message.ResourcePath) || IsOpenAlready(*_screenContainer, message.ResourcePath)) co_return;
    const Transition transition(*this);
    co_await _screenContainer->push({message.ResourcePath, message.PlayAnimation, message.LoadAsync}, {message.Args});
}

Task<> UIManager::HideScreen(HideScreenMessage message) {
    if (Drops("close the top screen")) co_return;
    const Transition transition(*this);
    co_await _screenContainer->pop(message.PlayAnimation);
    co_await engine::nextFrame();
}

Task<> UIManager::ShowActivity(ShowActivityMessage message) {
    // Neither Drops nor a Transition is involved, so activities come and go while modals or
    // screens move.
    return _activityContainer->show({message.ResourcePath, message.PlayAnimation}, {message.Data});
}

Task<> UIManager::HideActivity(HideActivityMessage message) {
    return _activityContainer->hide(message.ResourcePath, message.PlayAnimation);
}

// ---- Back key

void UIManager::OnBackKey() {
    const Ref<BaseModal<>> modal = CurrentModal();
    // The banner of a new level lets taps through to the window below it, and so the key.
    const bool isUnderBanner = _activityContainer->isShown(ActivityIds::CHARACTER_LEVEL_UP);
    const bool isCovered = IsCovered() && !isUnderBanner;
    if (IsTransitioning() || isCovered || _restrictByTutorial || _restrictBySpecial) return;
    if (modal && modal->IgnoredBackKey()) return;
    // A mode's window is left together with its mode, as by the bar's way back.
    const GameSceneType scene = CurrentGameSceneType;
    // In these two scenes a modal gets the key through PressBackKey, even if it is the scene's own
    // window.
    const bool isMode = scene != GameSceneType::PVPArenaBattle && scene != GameSceneType::ReceiveStageRewards;
    const char* modeWindow = isMode ? Route::WindowOf(scene) : nullptr;
    if (modal && modeWindow && modal->path() == modeWindow)
        return WorldMessenger::Publish(UIScope{}, GameSceneChangedMessage{GameSceneType::DefaultGame, true});
    if (modal) return modal->PressBackKey();
    // The last screen stays: with two open the top one goes, with one nothing happens.
    if (_screenContainer->count() >= 2) engine::run(HideScreen({true}));
}

bool UIManager::IsCovered() const {
    // The particle activity is taken off the count as 0 or 1: alone it gives 1 > 1, not covered;
    // with another one 2 > 1, covered.
    return _activityContainer->count() > size_t(_activityContainer->isShown(ActivityIds::PARTICLE));
}

// ---- Home screens

Task<> UIManager::PushHome(bool isEventOffer) {
    co_await _screenContainer->push({isEventOffer ? ScreenIds::HOME_EVENT_OFFER : ScreenIds::HOME, false},
                                    {engine::make<EmptyScreenData>()});
}

Task<> UIManager::LoadHomeScreen(bool isEventOffer) {
    // A reload may have overtaken a way between the maps, whose home screen came after all others had gone.
    while (_screenContainer->count() > 0) co_await _screenContainer->pop(false);
    co_await _activityContainer->show({ActivityIds::PARTICLE, false}, {Ref<engine::Shared>()});
    co_await PushHome(isEventOffer);
    // Set only once the home screen has been pushed; a push that throws leaves the old value.
    CurrentGameSceneType = isEventOffer ? GameSceneType::EventOfferDefault : GameSceneType::DefaultGame;
}

Task<> UIManager::LoadHomeEventOffer() {
    co_await HideAllModals(0, false, false, false);
    co_await _screenContainer->pop(false);
    co_await PushHome(true);
    CurrentGameSceneType = GameSceneType::EventOfferDefault;
    // Published last, so that whoever hears it finds the new home screen and the new scene type in
    // place.
    WorldMessenger::Publish(UIScope{}, EventOfferGameSceneChangedMessage{GameSceneType::EventOfferDefault, false});
}

Task<> UIManager::LoadHomeScreenIfNeeded() {
    const auto& screens = _screenContainer->entries();
    // Goes on when the stack is empty or the event's home screen is on top; any other top screen
    // stays.
    if (!screens.empty() && screens.back().path != ScreenIds::HOME_EVENT_OFFER) co_return;
    co_await _screenContainer->pop(false);
    co_await PushHome(false);
    CurrentGameSceneType = GameSceneType::DefaultGame;
}

/// Only closes everything: the home screen comes back when all that it shows is there. Windows are made anew, so that
/// none remembers the player before.
Task<> UIManager::ReloadUI() {
    // HideAllModals would be dropped while windows move, and the old modals would stay open.
    co_await Idle();
    co_await HideAllModals(0, false, false, false);
    co_await _screenContainer->pop(false);
    engine::the<engine::Windows>().forgetReleased();
    CurrentGameSceneType = GameSceneType::DefaultGame;
}

}  // namespace Runtime
