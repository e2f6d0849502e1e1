#pragma once
#include "app/ui/WindowData.h"
#include "core/messages/SceneMessages.h"
#include "core/messages/WindowMessages.h"
#include "engine/bus/Hub.h"
#include "engine/scene/Component.h"

namespace engine {
class ActivityContainer;
class Canvas;
class ModalContainer;
class ScreenContainer;
}  // namespace engine

namespace Runtime {

class UIScreenNavigatorLauncher;

/// Owns the stacks of windows. Features don't call it to open or close one: they publish the records of
/// core/messages/WindowMessages.h on the UI scope. A request that comes while another one is still being served is
/// dropped; whoever needs its window asks with ShowWhenIdle. No window is open twice: one that others cover opens anew
/// in front of them, and one that is in front stays.
class UIManager : public engine::Component {
public:
    engine::Ref<UIScreenNavigatorLauncher> _launcher;

    /// How many tabbed windows are loading pages right now; no window opens or closes meanwhile.
    int32_t IsLoadingSheet = 0;
    /// What the player looks at. The home-screen loaders and whoever serves GameSceneChangedMessage set it.
    GameSceneType CurrentGameSceneType = GameSceneType::DefaultGame;

    engine::Task<> Initialize();  ///< ends when the layers of windows stand
    void Dispose();

    bool IsTransitioning() const { return _isTransitioning || IsLoadingSheet > 0; }
    /// Ends when no window comes or goes; at once if none does. A request made right then is served.
    static engine::Task<> Idle(engine::Token token = {});
    /// Opens a modal as soon as that can be, and ends when it has entered. Without data it is handed EmptyModalData.
    static engine::Task<> ShowWhenIdle(std::string id, engine::Ref<IModalData> data = nullptr, engine::Token token = {},
                                       bool animation = true);
    /// Ends when this modal isn't open and no window comes or goes.
    static engine::Task<> Closed(std::string id, engine::Token token = {});

    bool IsOpenedAModal() const { return NumberOfModals() > 0; }
    bool IsCovered() const;         ///< by an activity, other than the one in which currencies fly
    bool MustNotBeCovered() const;  ///< a modal that is open says so
    int32_t NumberOfModals() const;
    engine::Ref<BaseModal<>> CurrentModal() const;                      ///< the top one, or none
    engine::Ref<engine::Modal> FindModal(const std::string& id) const;  ///< none when it isn't open
    bool ShouldHideHomeProgress() const { return NumberOfModalRequireHideHomeProgress() > 0; }
    int32_t NumberOfModalRequireHideHomeProgress() const;
    bool ShouldKeepCanvasToOverlay() const;

    // Two switches that turn the back key off. Several windows share them, and the last word counts.
    void SetRestrictForTutorial(bool value) { _restrictByTutorial = value; }
    void SetRestrictBySpecial(bool value) { _restrictBySpecial = value; }
    bool RestrictByTutorial() const { return _restrictByTutorial; }
    bool RestrictBySpecial() const { return _restrictBySpecial; }

    engine::Task<> LoadHomeScreen(bool isEventOffer);  ///< at the launch
    engine::Task<> LoadHomeEventOffer();               ///< into the map of the event
    engine::Task<> LoadHomeScreenIfNeeded();           ///< after a change of stage
    engine::Task<> ReloadUI();                         ///< after the player's data was loaded anew
    /// Closes all modals, or with a number above 0 at most so many.
    engine::Task<> HideAllModals(int32_t numberOfRemain, bool animation, bool shouldHideHomeProgress,
                                 bool shouldDelayFrame);

    static void ShowNoAdsToast();  ///< the player asked for an ad, and none came
    static void SetUpCanvas(engine::Canvas& canvas);

    void onDestroy() override { Dispose(); }

    static void describe(engine::Fields<UIManager>& f);

private:
    class Transition;

    engine::Task<> ShowModal(ShowModalMessage message);
    engine::Task<> HideModal(HideModalMessage message);
    engine::Task<> HideAll(HideAllModalMessage message);
    engine::Task<> HideModalsAbove(HideModalsAboveMessage message);
    engine::Task<> HideAllAndShowModal(HideAllAndShowModalMessage message);
    engine::Task<> ShowScreen(ShowScreenMessage message);
    engine::Task<> HideScreen(HideScreenMessage message);
    engine::Task<> ShowActivity(ShowActivityMessage message);
    engine::Task<> HideActivity(HideActivityMessage message);
    bool Drops(const std::string& request) const;  ///< true, and logs it, while windows move
    void OnBackKey();

    engine::Task<> PushModal(ShowModalMessage message);
    engine::Task<> PopModal(bool playAnimation, bool shouldEnableHomeProgress);
    engine::Task<> CloseModal(engine::Ref<engine::StackedView> view, bool playAnimation, bool shouldEnableHomeProgress);
    engine::Task<> PushHome(bool isEventOffer);
    int32_t CountModals(bool BaseModal<>::* setting) const;
    template <class Container>
    engine::Ref<Container> PrepareContainer(const char* name);

    engine::Ref<engine::ScreenContainer> _screenContainer;
    engine::Ref<engine::ModalContainer> _modalContainer;
    engine::Ref<engine::ActivityContainer> _activityContainer;
    engine::Ref<engine::ActivityContainer> _toastContainer;
    engine::Subscriptions _subscriptions;
    bool _isTransitioning = false;
    bool _restrictBySpecial = false;
    bool _restrictByTutorial = false;
};

}  // namespace Runtime
