#pragma once
#include "engine/debug/DebugGroup.h"
#include "engine/input/Input.h"

namespace engine {

class ScrollView;
class Text;

/// Lists the debug groups of the scene and shows the page of one. Opened and closed by its hot key, or by resting a
/// finger in the upper left corner of the screen. Its template is "debug-panel".
class DebugPanel : public Component {
public:
    static constexpr Key HotKey = Key::F1;

    void show();  ///< with the page that was shown last
    void hide();
    void toggle() { isShown() ? hide() : show(); }
    bool isShown() const;
    void showIndex();

    void onUpdate() override;
    static void describe(Fields<DebugPanel>& f);
    CALLS(DebugPanel, show, hide, toggle, showIndex)

private:
    /// Keeps an input and its control alike.
    struct Binding {
        DebugPage::Input input;
        Ref<Object> control;
        std::string shown;  // what the control held when it was last looked at
        bool typedInto = false;
    };

    bool gestureEnds();
    void showPage(const Ref<DebugGroup>& group);
    void beginPage(const std::string& heading);
    Ref<Object> addRow(const std::string& address, const std::string& name);
    void addButton(const std::string& name, std::function<void()> call);
    void addInput(const DebugPage::Input& input);
    void exchangeValues();

    Ref<Object> root_, backButton_, emptyNote_;
    Ref<Text> title_;
    Ref<ScrollView> rows_;

    Ref<DebugGroup> group_;  // none: the list of all
    std::vector<Binding> bindings_;
    float rested_ = 0;
};

}  // namespace engine
