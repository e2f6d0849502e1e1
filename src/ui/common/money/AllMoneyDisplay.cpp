#include "app/world/InputManager.h"
#include "core/Get.h"
#include "core/util/UIExtensions.h"
#include "ui/common/money/MoneyDisplayControl.h"

namespace Runtime {

using engine::Ref;

/// The list of the currencies that the player has or may get. It goes at the next tap elsewhere.
struct AllMoneyDisplayPanel : engine::Component, IClickable {
    Ref<engine::Object> _displayPanel;
    std::vector<Ref<MoneyDisplayControl>> _toggles;

    bool IsEnable() const { return _displayPanel->active(); }

    bool IgnoreWhenClickThroughUI() const override { return false; }
    bool ShouldGetParent() const override { return false; }
    void Click() override {
        for (const auto& counter : _toggles) counter->CheckDisplay();
        _displayPanel->setActive(true);
    }
    void UnClick(bool) override { _displayPanel->setActive(false); }

    FIELDS(AllMoneyDisplayPanel, _displayPanel, _toggles)
};
COMPONENT(AllMoneyDisplayPanel);

/// The button that drops it down.
struct AllMoneyDisplayControl : engine::Component {
    Ref<engine::Button> _button;
    Ref<AllMoneyDisplayPanel> _panel;

    void onEnable() override {
        UIExtensions::SetClickListener(_button, [this] {
            if (!_panel->IsEnable()) Get<InputManager>().ForceClick(_panel);
        });
    }

    FIELDS(AllMoneyDisplayControl, _button, _panel)
};
COMPONENT(AllMoneyDisplayControl);

}  // namespace Runtime
