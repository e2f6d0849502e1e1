#pragma once
#include <functional>

#include "engine/controls/Button.h"
#include "engine/task/Task.h"

namespace engine {
class CanvasGroup;
}

namespace Runtime {

struct UIExtensions {
    /// The button's only listener from now on, followed by the click sound. An action may be a routine that waits.
    template <class Action>
    static void SetClickListener(const engine::Ref<engine::Button>& btn, Action action, bool turnOffSound = false) {
        btn->onClick.removeAll();
        if constexpr (std::is_void_v<std::invoke_result_t<Action&>>)
            btn->onClick.add(std::move(action));
        else
            btn->onClick.add([action] { engine::run(action); });
        if (!turnOffSound) AddClickSound(*btn);
    }
    static void ClearClickListener(const engine::Ref<engine::Button>& btn) { btn->onClick.removeAll(); }
    /// Beside the other listeners, for one click.
    static void SetOnceListener(const engine::Ref<engine::Button>& btn, std::function<void()> action);

private:
    static void AddClickSound(engine::Button& btn);
};

struct CanvasGroupExtensions {
    /// Shows or hides a panel that stays active.
    static void SetActive(engine::CanvasGroup& canvas, bool isActive);
};

/// What lies under the finger.
struct InputUtility {
    static std::vector<engine::Ref<engine::Object>> GetCurrentObjectsInPointerPosition();  ///< the topmost first
    static bool IsPointerOverUIObject();  ///< also when the interface takes no touches at all
};

}  // namespace Runtime
