#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

namespace engine {
class LayoutElement;
class Toggle;
}  // namespace engine

namespace Runtime {

/// A tab that widens while it is chosen: `<wide-tab/>`, in a row with a `ToggleGroup`.
class ShopTabToggle : public engine::Component {
public:
    static constexpr float MIN_WIDTH = 140, MAX_WIDTH = 1500;  ///< wished; the row shares out what it has

    /// `action` hears every later change. Init all tabs of a row together, the chosen one with `isOn`.
    void Init(bool isOn, std::function<void(bool isOn)> action);
    void Choose();  ///< as a tap does
    void Toggle(bool value);
    void Clean();

    static void describe(engine::Fields<ShopTabToggle>& f);

private:
    engine::Ref<engine::Toggle> _toggle;
    engine::Ref<engine::LayoutElement> _layoutElement;
    engine::Tween _widening;
};

}  // namespace Runtime
