/*
 * Lays the dark layer, holes, hints and hands of a lesson over the game and keeps them on their
 * targets. Points of the world and of other canvases pass through OnCanvas, and everything is
 * placed in the overlay's own space. The focus and the pointed-at control are stored, and onUpdate
 * places holes and hands from them again, while hints are placed once. EnableBlockCanvas(true) and
 * DisableHand hide the holes, so they belong before a new focus. Clear undoes all of it, including
 * the lifted control.
 */
#include "tutorial/overlay/TutorialOverlay.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Text.h"
#include "engine/reflect/FieldLists.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "tutorial/overlay/TalkPanel.h"

namespace Runtime {

using engine::Rect;
using engine::Ref;
using engine::vec2;
using engine::vec3;

namespace {

constexpr float PIXEL_PER_UNIT = 100;
constexpr int32_t LIFTED_ORDER = 20000;  // between the block and the hands

// Taken from the two corners and not from the object's position, which depends on the pivot.
vec3 MiddleOf(const Rect& control) { return control.object().toWorld(vec3((control.low() + control.high()) / 2.f, 0)); }

}  // namespace

COMPONENT(TutorialOverlay);

void TutorialOverlay::describe(engine::Fields<TutorialOverlay>& f) {
    FIELD_LIST(TutorialOverlay, _blockCanvas, _mask, _secondaryMask, _upHand, _downHand, _textHorizontalBlock,
               _textVerticalBlock, _blackLayer, _maskContainer, _topPointer, _bottomPointer, _tutorialHorizontalText,
               _tutorialVerticalText, _talkContainer)
}

void TutorialOverlay::Initialize() {
    _talkContainer->Initialize();
    Clear();
}

TalkPanel& TutorialOverlay::Talk() const { return *_talkContainer; }

// The canvas faces the camera, which has no perspective: this holds for the world and for other canvases alike.
vec2 TutorialOverlay::OnCanvas(const vec3& worldPoint) const { return vec2(object().toLocal(worldPoint)); }

// One step along x and z at once, so both axes of the ground are measured together. The difference
// removes the place of the origin, and abs the direction of the axes.
vec2 TutorialOverlay::OneUnitSizeOnUI() const { return glm::abs(OnCanvas({1, 0, 1}) - OnCanvas(vec3(0))); }

// ---- Switches

void TutorialOverlay::Clear() {
    RemoveButtonAvailable();
    DisableText();
    DisableHand();
    EnableBlockCanvas(false);
    EnableBlackMask(false, false);
}

void TutorialOverlay::EnableBlockCanvas(bool value) {
    _blockCanvas->object().setActive(value);
    // Switching the block off leaves talk and holes as they are; switching it on hides both.
    if (!value) return;
    _talkContainer->object().setActive(false);
    _maskContainer->setActive(false);
}

bool TutorialOverlay::IsBlocking() const { return _blockCanvas->object().active(); }

// Talk and holes exclude each other but share the dark layer. With value false all three go,
// whatever forTalk says.
void TutorialOverlay::EnableBlackMask(bool value, bool forTalk) {
    _talkContainer->object().setActive(value && forTalk);
    _maskContainer->setActive(value && !forTalk);
    _blackLayer->setActive(value);
}

void TutorialOverlay::DisableHand() {
    // A drag left running would go on writing _handOffset and so move the next hand.
    for (engine::Tween& tween : std::exchange(_focusAnimations, {})) tween.kill();
    // With no control in the focus and none pointed at, onUpdate has nothing left to place.
    _focus = {};
    _pointedAt = nullptr;
    for (engine::Object* part : {&_upHand->object(), &_downHand->object(), _blackLayer.get(), _maskContainer.get()})
        part->setActive(false);
}

void TutorialOverlay::DisableText() {
    _textHorizontalBlock->object().setActive(false);
    _textVerticalBlock->object().setActive(false);
}

// ---- The lifted control

void TutorialOverlay::AddCanvasForButton(Ref<Rect> control) {
    // The former control is let down first. If the same one is lifted twice, its state is thus
    // noted as it was before the lesson and not as lifted.
    RemoveButtonAvailable();
    _lifted = std::move(control);
    engine::Object& lifted = _lifted->object();
    // Notes which parts the control had of its own, so that only those added here are removed
    // later.
    const bool hasCanvas = bool(lifted.get<engine::Canvas>()), hasReceiver = bool(lifted.get<engine::RayReceiver>());
    const Ref<engine::Canvas> canvas = hasCanvas ? lifted.get<engine::Canvas>() : lifted.add<engine::Canvas>();
    if (!hasReceiver) lifted.add<engine::RayReceiver>();
    // The three sorting values are copied here, before they are overwritten below.
    _letDown = [=, before = std::tuple(canvas->sortingOverride, canvas->sortingLayer, canvas->sortingOrder)] {
        // The control may have been destroyed while it was lifted.
        if (!canvas) return;
        std::tie(canvas->sortingOverride, canvas->sortingLayer, canvas->sortingOrder) = before;
        // The receiver is found through the canvas, so it has to go before the canvas does.
        if (!hasReceiver) canvas->object().remove(*canvas->get<engine::RayReceiver>());
        if (!hasCanvas) canvas->object().remove(*canvas);
    };
    canvas->sortingOverride = true;
    canvas->sortingLayer = "Tutorials";
    canvas->sortingOrder = LIFTED_ORDER;
}

void TutorialOverlay::RemoveButtonAvailable() {
    _lifted = nullptr;
    // Emptied before it runs, so the state is restored once and a further call does nothing.
    if (const auto letDown = std::exchange(_letDown, nullptr)) letDown();
}

// ---- Holes

void TutorialOverlay::FocusOnTarget(FocusLook look) {
    // Stored first, because PlaceHole reads inWorldSpace from it.
    _focus = std::move(look);
    EnableBlackMask(true, false);
    // EnableBlackMask has just switched the layer on, so the wish of the look has to come after
    // it.
    _blackLayer->setActive(_focus.useBlackLayer);
    PlaceHole(*_mask, _focus.main);
    OpenHole(*_mask, _focus.inWorldSpace);
    // OpenHole shows the hole, so this must follow it. A hidden hole is still placed, since the
    // hint measures from it.
    _mask->object().setActive(_focus.useMask);
    _secondaryMask->object().setActive(false);
    if (_focus.secondary.control) {
        PlaceHole(*_secondaryMask, _focus.secondary);
        OpenHole(*_secondaryMask, _focus.inWorldSpace);
    }
    ShowHint(_focus.hint);
}

void TutorialOverlay::FocusOnTarget(vec3 target, vec2 scale, const TutorialHint& hint, bool useBlackLayer) {
    // A spot has no control. The empty focus makes PlaceHole return early, so onUpdate leaves the
    // size and position set below alone.
    _focus = {};
    EnableBlackMask(true, false);
    _blackLayer->setActive(useBlackLayer);
    _secondaryMask->object().setActive(false);
    _mask->setSize(OneUnitSizeOnUI() * scale);
    _mask->setAnchoredPos(OnCanvas(target));
    // An earlier focus may have turned the hole to fit a tilted control.
    _mask->object().setLocalRotation(engine::NoRotation);
    OpenHole(*_mask, true);
    ShowHint(hint);
}

void TutorialOverlay::OpenHole(Rect& hole, bool takesTouches) {
    hole.object().setActive(true);
    hole.object().childNamed("touches")->setActive(takesTouches);
    // The hole closes in on its target from double size. The tween is kept so that DisableHand can
    // end it.
    hole.object().setLocalScale({2, 2, 1});
    _focusAnimations.push_back(engine::tweenScale(&hole.object(), vec3(1), 0.3f));
}

void TutorialOverlay::PlaceHole(Rect& hole, const TutorialFrame& frame) const {
    if (!frame.control) return;
    const auto corners = frame.control->worldCorners();
    // Corners 0 and 3 span the width and corners 0 and 1 the height.
    const vec2 corner = OnCanvas(corners[0]), across = OnCanvas(corners[3]) - corner;
    // For a control in the world the border shrinks and grows with the view. If a unit measures 50
    // on the canvas, a border of 30 becomes 30 * 50 / 100 = 15.
    const vec2 border = frame.border * (_focus.inWorldSpace ? OneUnitSizeOnUI().x / PIXEL_PER_UNIT : 1);
    // Lengths keep the true size of a tilted control. A width of 200 with a border of 30 on both
    // sides gives 260.
    hole.setSize(vec2(glm::length(across), glm::length(OnCanvas(corners[1]) - corner)) + 2.f * border);
    hole.setAnchoredPos(OnCanvas(MiddleOf(*frame.control)) + frame.offset);
    // The hole turns with the lower edge: an edge running (100, 100) gives 45 degrees.
    hole.object().setLocalRotation(glm::angleAxis(std::atan2(across.y, across.x), vec3(0, 0, 1)));
}

void TutorialOverlay::ShowHint(const TutorialHint& hint) {
    // An empty text returns before DisableText, so a hint that already stands is left as it is.
    if (hint.text.empty()) return;
    DisableText();
    const bool isBeside = hint.side == PositionType::Left || hint.side == PositionType::Right;
    Rect& block = isBeside ? *_textVerticalBlock : *_textHorizontalBlock;
    (isBeside ? _tutorialVerticalText : _tutorialHorizontalText)->setText(hint.text);
    block.object().setActive(true);

    const float sign = hint.side == PositionType::Top || hint.side == PositionType::Right ? 1 : -1;
    // Distance from middle to middle: a hole 200 high, a block 100 high and an offset of 20 give
    // 170.
    const vec2 apart = (_mask->size() + block.size()) / 2.f + hint.offset;
    const float aside = hint.secondAxisOffset / (hint.side == PositionType::Top ? OneUnitSizeOnUI().x : 1);
    const vec2 wished = _mask->anchoredPos + sign * (isBeside ? vec2(apart.x, aside) : vec2(aside, apart.y));
    constexpr float edge = 24;
    // How far the block may move from the middle. A canvas of 1080 and a block of 600 leave 240 -
    // 24 = 216. The floor of 0 keeps the clamp's bounds in order when the block is too wide.
    const float room = std::max((_blockCanvas->width() - block.width()) / 2 - edge, 0.f);
    block.setAnchoredPos(vec2(std::clamp(wished.x, -room, room), wished.y));

    // The tip stays with the hole when the block is pulled into view.
    const float reach = block.width() / 2 - 2 * edge;
    // A hint above the hole uses the pointer at its bottom, one below it the pointer at its top.
    // Beside the hole neither matches and both are hidden.
    for (const auto& [tip, side] :
         {std::pair(_bottomPointer, PositionType::Top), {_topPointer, PositionType::Bottom}}) {
        tip->setActive(hint.side == side);
        Rect& rect = *Rect::of(*tip);
        // Shifts the tip by what the clamp took away: wished at 300 but held at 216, the tip moves
        // 84 to the right, as far as the block's width allows.
        rect.setAnchoredPos(vec2(std::clamp(wished.x - block.anchoredPos.x, -reach, reach), rect.anchoredPos.y));
    }
}

// ---- Hands

void TutorialOverlay::PointAtRectTransform(Ref<Rect> target, bool isUp, vec2 offset) {
    _pointedAt = std::move(target);
    _handOffset = offset;
    const float y = OnCanvas(MiddleOf(*_pointedAt)).y;
    // With a canvas 1920 high, a control at y = -900 and a hand of 200, 900 + 200 exceeds 960, so
    // a hand below would leave the screen.
    const bool lacksRoom = (isUp ? -y : y) + _upHand->height() > _blockCanvas->height() / 2;
    // Lack of room flips the wish, and enough room keeps it. The other side is not tested.
    _isHandUp = isUp != lacksRoom;
    _upHand->object().setActive(_isHandUp);
    _downHand->object().setActive(!_isHandUp);
    PlaceHand();
}

void TutorialOverlay::DragAtRectTransform(Ref<Rect> start, Ref<Rect> end, bool isUp) {
    // Measured once, so the path keeps its length and direction even if the controls move. Its
    // start still follows the first control.
    const vec2 way = OnCanvas(MiddleOf(*end)) - OnCanvas(MiddleOf(*start));
    // Has to come before the tween, as it sets _handOffset back to zero.
    PointAtRectTransform(std::move(start), isUp);
    const auto read = [this] { return _handOffset; };
    const auto write = [this](vec2 offset) { _handOffset = offset; };
    // Moves only the offset, and PlaceHand adds it at each update. The token ends the tween with
    // the overlay, whose pointer both functions hold.
    _focusAnimations.push_back(engine::tween(read, write, way, 1).loops(0).token(destroyToken()));
}

void TutorialOverlay::PlaceHand() {
    if (!_pointedAt) return;
    // Near the edge, so that the finger leaves the control's words free.
    const auto corners = _pointedAt->worldCorners();
    // Measured from the middle, where the edge lies at 0.5: on a control 100 high the hand is
    // placed 30 from the middle.
    const float toEdge = 0.3f * glm::length(OnCanvas(corners[1]) - OnCanvas(corners[0]));
    const vec2 place = OnCanvas(MiddleOf(*_pointedAt)) + _handOffset + vec2(0, _isHandUp ? -toEdge : toEdge);
    (_isHandUp ? _upHand : _downHand)->setAnchoredPos(place);
}

void TutorialOverlay::onUpdate() {
    PlaceHole(*_mask, _focus.main);
    PlaceHole(*_secondaryMask, _focus.secondary);
    PlaceHand();
}

}  // namespace Runtime
