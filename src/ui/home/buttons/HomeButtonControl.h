#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/ui/WindowData.h"
#include "core/bus/WorldMessenger.h"
#include "core/types/Features.h"
#include "core/types/Tutorials.h"
#include "engine/scene/Object.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace Runtime {

class IUpdateTime;

/// A button of the home screen that decides by itself whether it shows, and opens the window of its feature. Each kind
/// says which window that is and what it listens to.
class HomeButtonControl : public engine::Component {
public:
    void Initialize();
    /// Ends all that the button has listened to.
    void DeInitialize();
    void onDestroy() override { _subscriptions.dispose(); }

    static void Open(const std::string& window, engine::Ref<IModalData> data = engine::make<EmptyModalData>());
    /// A feature has just started: its icon shows itself for some seconds, then flies to its button.
    static void FlyIn(FlyIconType icon, float stayTime);

    virtual std::string Window() const = 0;

    static void describe(engine::Fields<HomeButtonControl>& f);

protected:
    virtual void SetUp() {}  ///< begins with a hidden button
    virtual void OnClick() { Open(Window()); }

    void Show(bool isWanted);
    void SetGrey(bool isGrey);  ///< it can still be tapped, and then says why
    void ShowTime(double seconds);
    void DefineForTutorials(TutorialKey key) const;

    // Listening, until DeInitialize.

    template <class Message, class Scope, class Handler>
    void On(Scope scope, Handler handler) {
        _subscriptions += WorldMessenger::Subscribe<Message>(scope, std::move(handler));
    }
    /// For the player reaching something: a stall's level or a stage.
    void OnProgress(const std::function<void()>& handler);
    /// `timer` looks the timer up, for a reload of the game replaces it; it may answer none.
    template <class Listener, class FindTimer>
    void Follow(Listener* listener, FindTimer timer) {
        if (timer()) timer()->RegisterUI(listener);
        _farewells.push_back([listener, timer] {
            if (timer()) timer()->UnregisterUI(listener);
        });
    }
    void FollowClock(IUpdateTime* listener);
    void AtFarewell(std::function<void()> action) { _farewells.push_back(std::move(action)); }

    static bool IsUnlocked(UnlockFeatureType feature);
    static bool IsIntroduced(UnlockFeatureType feature);  ///< it is shown before it opens
    static void Warn(std::string text);
    static std::string InBlue(const std::string& text) { return "<color=hint>" + text + "</color>"; }

    engine::Ref<engine::Button> _clickButton;
    engine::Ref<engine::Object> _visual;  ///< what is shown and hidden; none: the button
    engine::Ref<engine::Text> _remainTimeText;

private:
    engine::Subscriptions _subscriptions;
    std::vector<std::function<void()>> _farewells;
};

}  // namespace Runtime
