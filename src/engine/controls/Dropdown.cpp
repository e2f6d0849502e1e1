/*
 * Builds the list of options anew at each unfolding and destroys it at folding. The rows hold
 * indexes into the options, so changing these folds the list first. A click on a row folds and
 * then selects; `select` clamps the index, updates the label and reports only a real change. The
 * finished list is put under the dropdown before its place on the screen is checked.
 */
#include "engine/controls/Dropdown.h"

#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/graphics/Image.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutGroups.h"

namespace engine {
COMPONENT(Dropdown);

namespace {

constexpr float RowHeight = 76;
constexpr float MostHeight = 760;
constexpr Colour Paper{0.87f, 0.95f, 1, 1}, Ink{0.25f, 0.17f, 0.12f, 1}, Chosen{1, 0.87f, 0.55f, 1};

// If the point cannot be converted, the list counts as fitting and stays below.
bool leavesTheScreen(const Rect& list) {
    vec2 bottom;
    return localPoint(list, vec2(0), bottom) && bottom.y > list.low().y;
}

Ref<Image> plainBox(Object& object, const Colour& colour) {
    const Ref<Image> box = object.add<Image>();
    box->plain = box->hit = true;
    box->setColour(colour);
    return box;
}

}  // namespace

void Dropdown::clearOptions() {
    fold();
    options_.clear();
    select(0);
}

void Dropdown::addOptions(const std::vector<std::string>& options) {
    fold();
    options_.insert(options_.end(), options.begin(), options.end());
    if (label) label->setText(selectedText());
}

const std::string& Dropdown::selectedText() const {
    static const std::string none;
    // Without options `selected_` is still 0, so the index needs this check. The empty text is
    // static because a reference to it is returned.
    return selected_ < int(options_.size()) ? options_[size_t(selected_)] : none;
}

void Dropdown::select(int index) {
    // The upper bound never falls below 0, as `clamp` needs it not to be under the lower one. Of
    // three options, index 7 selects 2; of none, it selects 0.
    const int before = std::exchange(selected_, std::clamp(index, 0, std::max(int(options_.size()) - 1, 0)));
    if (label) label->setText(selectedText());
    if (selected_ != before) onValueChanged(selected_);
}

void Dropdown::onPointerClick(const PointerEvent&) { list_ ? fold() : unfold(); }

void Dropdown::fold() {
    if (list_) scene().destroy(*list_);
    list_ = nullptr;
}

void Dropdown::unfold() {
    list_ = scene().create("options");
    const Ref<Rect> view = list_->add<Rect>();
    view->anchorMin = {0, 0};
    view->anchorMax = {1, 0};
    view->pivot = {0.5f, 1};
    // Three options take 228 pixels. Ten fill the 760 exactly, and from the eleventh on the list
    // scrolls.
    view->sizeDiff = {0, std::min(RowHeight * float(options_.size()), MostHeight)};
    plainBox(*list_, Paper);
    const Ref<Canvas> canvas = list_->add<Canvas>();  // above whatever follows in the window
    canvas->sortingOverride = true;
    canvas->sortingLayer = "Overlay";
    canvas->sortingOrder = std::numeric_limits<int32_t>::max();
    list_->add<RayReceiver>();

    const Ref<Object> rows = scene().create("rows", list_.get());
    const Ref<Rect> content = rows->add<Rect>();
    content->anchorMin = content->pivot = {0, 1};
    content->anchorMax = {1, 1};
    content->sizeDiff = {0, 0};
    rows->add<Column>();
    rows->add<Fitter>()->fitHeight = true;
    const Ref<ScrollView> scroll = list_->add<ScrollView>();
    scroll->viewport = view;
    scroll->content = content;
    for (int i = 0; i < int(options_.size()); ++i) addRow(*rows, i);
    scene().add(*list_, &object());
    if (leavesTheScreen(*view)) {
        // Turned over: its lower edge now sits on the dropdown's upper one.
        view->setAnchors({0, 1}, {1, 1});
        view->setPivot({0.5f, 0});
    }
    rebuildNow(*content);
    // 1 is the top and 0 the bottom: the second of five options gives 1 - 1/4 = 0.75. Counting at
    // least two options avoids a division by zero.
    scroll->setVerticalPosition(1 - float(selected_) / float(std::max<size_t>(options_.size(), 2) - 1));
}

void Dropdown::addRow(Object& list, int index) {
    const Ref<Object> row = scene().create("option", &list);
    row->add<Rect>()->sizeDiff = {100, RowHeight};
    plainBox(*row, index == selected_ ? Chosen : Paper);
    row->add<Button>()->onClick.add([this, index] {
        fold();
        select(index);
    });
    const Ref<Object> words = scene().create("text", row.get());
    const Ref<Rect> place = words->add<Rect>();
    place->anchorMin = vec2(0);
    place->anchorMax = vec2(1);
    place->sizeDiff = {-32, 0};
    const Ref<Text> text = words->add<Text>();
    text->setText(options_[size_t(index)]);
    text->setColour(Ink);
}

}  // namespace engine
