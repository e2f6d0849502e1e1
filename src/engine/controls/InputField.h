#pragma once
#include "engine/base/Event.h"
#include "engine/graphics/Text.h"
#include "engine/input/Handlers.h"

namespace engine {

/// One line to type into, once it was clicked or focused. Of a long text it shows the end meanwhile.
class InputField : public Component, public PointerClickHandler, public TextTaker {
public:
    Ref<Text> label;          ///< shows what was typed
    Ref<Object> placeholder;  ///< shown while there is nothing
    Event<> submitted;        ///< by the Enter key

    const std::string& text() const { return text_; }
    void setText(std::string text);
    void focus();
    bool isTypedInto() const { return focused_; }

    static void describe(Fields<InputField>& f);

    void onCreate() override { show(); }
    void onDisable() override;
    void onPointerClick(const PointerEvent& event) override;
    void onTyped(std::string_view text) override;
    void onKey(Key key) override;
    void onTakesText(bool takes) override;

private:
    void show();

    std::string text_;
    bool focused_ = false;
};

}  // namespace engine
