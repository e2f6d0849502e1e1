#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/The.h"
#include "engine/windows/View.h"
#include "engine/windows/WindowSettings.h"

namespace engine {

/// What to show, and how.
struct ViewOptions {
    std::string path;  ///< the address of its template
    bool playAnimation = true;
    bool loadAsync = true;  ///< false: a template that isn't in memory yet holds up the frame

    // Some compilers destroy plain aggregates twice when they are written inside a co_await expression.
    ViewOptions(std::string templatePath, bool animated = true, bool asynchronous = true)
        : path(std::move(templatePath)), playAnimation(animated), loadAsync(asynchronous) {}
};

/// Serves all containers: settings, transitions, and the instances that nobody shows at the moment.
class Windows {
public:
    Windows() : settings_(make<WindowSettings>()) {}
    void install(Ref<WindowSettings> settings) { settings_ = std::move(settings); }
    const WindowSettings& settings() const { return *settings_; }

    /// An instance as the last child of `parent`, active and laid out, but neither drawn nor hit until it enters.
    /// Waits only for a template that has to be loaded.
    template <class T>
    Task<Ref<T>> rent(ViewOptions options, Ref<Object> parent) {
        const Ref<View> view = co_await rentView(options, parent);
        const Ref<T> typed = view.template as<T>();
        if (!typed) refuse(*view, typeid(T));
        co_return typed;
    }
    /// Takes it from the scene. Its widgets keep their places in the world until the next renting.
    void release(View& view, const ViewSettings& kind);
    /// Destroys the instances that nobody shows: those that come later remember nothing.
    void forgetReleased();

    /// Off: its controls do nothing, while it still keeps touches from what lies beneath.
    static void setTakesTaps(View& view, bool takesTaps);

    /// Draws the view from now on, coming in by its transition; the backdrop fades along. Ends as cancelled when the
    /// view was destroyed, before or meanwhile.
    Task<> enter(Ref<View> view, bool playAnimation, const ViewSettings& kind, Ref<View> backdrop = nullptr);
    Task<> exit(Ref<View> view, bool playAnimation, const ViewSettings& kind, Ref<View> backdrop = nullptr);

    int newId() { return ++lastId_; }  ///< never used twice, so that a late request can't meet a stranger

private:
    Task<Ref<View>> rentView(ViewOptions options, Ref<Object> parent);
    Ref<Object> create(const std::string& path) const;
    Task<> play(Ref<View> view, Transition transition, bool enters, Ref<View> backdrop);
    [[noreturn]] void refuse(View& view, const std::type_info& wanted);
    static void keepPlace(View& view);

    Ref<WindowSettings> settings_;
    std::map<std::string, std::vector<Ref<View>>, std::less<>> idle_;
    Ref<Object> idleRoot_;
    int lastId_ = 0;
};

/// Goes on after a failure, so that a window is never left half closed, and reports the first one at the end.
class FirstFailure {
public:
    void note() {  ///< inside a catch block
        if (!failure_) failure_ = std::current_exception();
    }
    void rethrow() const {
        if (failure_) std::rethrow_exception(failure_);
    }

private:
    std::exception_ptr failure_;
};

}  // namespace engine
