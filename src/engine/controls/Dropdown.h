#pragma once
#include "engine/graphics/Text.h"
#include "engine/input/Handlers.h"

namespace engine {

/// Shows one of several texts; a click unfolds them all to choose from.
class Dropdown : public Component, public PointerClickHandler {
public:
    Ref<Text> label;  ///< shows the selected one
    Event<int> onValueChanged;

    void clearOptions();
    void addOptions(const std::vector<std::string>& options);
    const std::string& selectedText() const;  ///< empty without options
    int selected() const { return selected_; }
    void select(int index);

    FIELDS(Dropdown, label, onValueChanged)

    void onPointerClick(const PointerEvent& event) override;
    void onDisable() override { fold(); }

private:
    void unfold();
    void fold();
    void addRow(Object& list, int index);

    std::vector<std::string> options_;
    int selected_ = 0;
    Ref<Object> list_;
};

}  // namespace engine
