/*
 * Builds the debug panel's index and pages out of what the groups describe, and keeps controls and
 * values in step. Opening a page creates a row per input and command, and each input gets a
 * binding that holds a pointer into the group. `exchangeValues` then runs every update, and also
 * before a page is left or a command is called, so that late edits still arrive. Since those
 * pointers die with the group, it checks first that the group still exists.
 */
#include "engine/debug/DebugPanel.h"

#include "engine/controls/Button.h"
#include "engine/controls/Dropdown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/debug/DeveloperScene.h"
#include "engine/frame/FrameLoop.h"
#include "engine/frame/Screen.h"
#include "engine/graphics/Text.h"
#include "engine/templates/Templates.h"

namespace engine {

COMPONENT(DebugPanel);

namespace {

constexpr float GestureSeconds = 2;
constexpr float GestureCorner = 200;  // pixels

// Values travel between a group and a control as text, whatever their kind.

std::string valueOf(const DebugPage::Input& input) {
    return input.type->kind == Kind::Text ? input.type->text(input.value) : integerText(*input.type, input.value);
}

/// What is no number of its range leaves the value as it was.
void setValue(const DebugPage::Input& input, const std::string& text) {
    // An emptied field means 0 for a number, but stays an empty text for a text.
    if (input.type->kind == Kind::Text)
        input.type->setText(input.value, text);
    else
        setInteger(text.empty() ? "0" : text, *input.type, input.value);
}

std::string contentOf(const Object& control) {
    if (const auto field = control.get<InputField>()) return field->text();
    if (const auto picker = control.get<Dropdown>()) return picker->selectedText();
    return control.get<Toggle>()->isOn() ? "1" : "0";
}

void showValue(const DebugPage::Input& input, const Object& control) {
    if (const auto field = control.get<InputField>()) return field->setText(valueOf(input));
    const int64_t value = input.type->integer(input.value);
    if (const auto tick = control.get<Toggle>()) return tick->setIsOn(value != 0);
    // The picker is selected by place in the list, not by value, so the entry has to be searched
    // for. A value without an entry leaves the selection as it is.
    const std::vector<EnumEntry>& entries = input.type->enumeration()->entries();
    for (size_t i = 0; i < entries.size(); ++i)
        if (entries[i].value == value) return control.get<Dropdown>()->select(int(i));
}

}  // namespace

void DebugPanel::describe(Fields<DebugPanel>& f) {
    f.field<&DebugPanel::root_>("root");
    f.field<&DebugPanel::backButton_>("backButton");
    f.field<&DebugPanel::emptyNote_>("emptyNote");
    f.field<&DebugPanel::title_>("title");
    f.field<&DebugPanel::rows_>("rows");
}

bool DebugPanel::isShown() const { return root_->active(); }

void DebugPanel::show() {
    if (!isDeveloperBuild()) return;
    root_->setActive(true);
    // The page is built anew, so it shows the present values. If its group is gone by now, the
    // index appears instead.
    group_ ? showPage(group_) : showIndex();
}

void DebugPanel::hide() {
    // Has to come before the bindings are dropped, or an edit from this frame would be lost.
    exchangeValues();
    bindings_.clear();
    root_->setActive(false);
}

void DebugPanel::onUpdate() {
    if (gestureEnds() || input().wentDown(HotKey)) toggle();
    exchangeValues();
}

bool DebugPanel::gestureEnds() {
    const vec2 finger = input().pointer();
    const bool rests =
        input().touched() && finger.x < GestureCorner && finger.y > float(screen().height()) - GestureCorner;
    // True just in the frame in which the time passes two seconds: a step from 1.99 to 2.01
    // counts, the next one from 2.01 does not. Resting on therefore does not toggle again; lifting
    // the finger or leaving the corner starts from 0.
    const float before = std::exchange(rested_, rests ? rested_ + frameTime().unscaledDelta : 0);
    return before < GestureSeconds && rested_ >= GestureSeconds;
}

// ---- Pages

void DebugPanel::beginPage(const std::string& heading) {
    bindings_.clear();
    for (const Ref<Object>& row : rows_->content->object().children()) {
        row->setActive(false);
        scene().destroy(*row);
    }
    title_->setText(heading);
    // Depends on `group_`, so callers set or clear that before they begin a page.
    backButton_->setActive(bool(group_));
    emptyNote_->setActive(false);
    rows_->setVerticalPosition(1);
}

void DebugPanel::showIndex() {
    // Writes pending edits while `group_` and the bindings still belong to the page being left.
    exchangeValues();
    group_ = nullptr;
    beginPage("Debug");
    const std::vector<Ref<DebugGroup>> groups = scene().findAll<DebugGroup>();
    emptyNote_->setActive(groups.empty());
    for (const Ref<DebugGroup>& group : groups) {
        DebugPage page;
        group->describePage(page);
        // The group may have been destroyed since the list was made; then the list is made again.
        addButton(page.title, [this, group] { group ? showPage(group) : showIndex(); });
    }
}

void DebugPanel::showPage(const Ref<DebugGroup>& group) {
    DebugPage page;
    group->describePage(page);
    group_ = group;
    beginPage(page.title);
    for (const DebugPage::Input& input : page.inputs) addInput(input);
    for (const DebugPage::Command& command : page.commands) {
        // Copies the call, because `page` ends with this method while the button lives on.
        addButton(command.name, [this, call = command.call] {
            exchangeValues();  // the last letter may have come in this very frame
            // The group may be gone by now, and the command may refer to it.
            if (group_) call();
        });
    }
}

Ref<Object> DebugPanel::addRow(const std::string& address, const std::string& name) {
    const Ref<Object> row = the<Templates>().get(address)->create();
    row->setName(name);
    scene().add(*row, &rows_->content->object());
    row->childNamed("label")->get<Text>()->setText(name);
    return row;
}

void DebugPanel::addButton(const std::string& name, std::function<void()> call) {
    addRow("debug-button", name)->get<Button>()->onClick.add(std::move(call));
}

// ---- Inputs

void DebugPanel::addInput(const DebugPage::Input& input) {
    const Kind kind = input.type->kind;
    // The row's template has a control for each kind of input, and the fitting one is switched on.
    // Numbers and texts share the field.
    const Ref<Object> control = addRow("debug-input", input.label)
                                    ->childNamed(kind == Kind::Flag   ? "tick"
                                                 : kind == Kind::Enum ? "picker"
                                                                      : "field");
    control->setActive(true);
    if (kind == Kind::Enum) {
        std::vector<std::string> names;
        for (const EnumEntry& entry : input.type->enumeration()->entries()) names.emplace_back(entry.name);
        // The options have to be there before `showValue` can select one.
        control->get<Dropdown>()->addOptions(names);
    }
    showValue(input, *control);
    // Remembers what the control made of the value, not the value itself, so that a difference in
    // notation does not pass for an edit.
    bindings_.push_back({input, control, contentOf(*control)});
}

void DebugPanel::exchangeValues() {
    // A raw pointer without a live group means that the group was destroyed while its page was
    // open, so the bindings' values must not be touched. Clearing the bindings first also keeps
    // `showIndex`, which calls this method again, from coming back to this branch.
    if (group_.raw() && !group_ && !bindings_.empty()) {
        bindings_.clear();
        return showIndex();
    }
    for (Binding& binding : bindings_) {
        const Ref<InputField> field = binding.control->get<InputField>();
        const std::string content = contentOf(*binding.control);
        // Edits go to the group before anything is read back; the other way round, an input read
        // every frame would overwrite them.
        if (content != binding.shown) setValue(binding.input, content);
        // Once the typing is over, a field shows what the group really has.
        const bool wasTypedInto = std::exchange(binding.typedInto, field && field->isTypedInto());
        // A field in use is left alone, or the value would replace the text under the user's
        // fingers.
        if (!binding.typedInto && (wasTypedInto || binding.input.reading == DebugPage::EveryFrame))
            showValue(binding.input, *binding.control);
        binding.shown = contentOf(*binding.control);
    }
}

}  // namespace engine
