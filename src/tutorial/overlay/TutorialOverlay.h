#pragma once
#include <functional>

#include "engine/bus/Hub.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Rect.h"

namespace engine {
class Text;
}

namespace Runtime {

class TalkPanel;

/// Where a hint stands, seen from the hole.
enum class PositionType { Top, Bottom, Left, Right };

struct TutorialHint {
    std::string text;  ///< none when empty
    PositionType side = PositionType::Top;
    float offset = 0, secondAxisOffset = 0;
};

/// A hole around a control. Lengths are pixels.
struct TutorialFrame {
    engine::Ref<engine::Rect> control;
    engine::vec2 border{30}, offset{0};
};

struct FocusLook {
    TutorialFrame main, secondary;
    TutorialHint hint;
    bool inWorldSpace = false;  ///< the controls lie in the world: taps in the hole reach it
    bool useMask = true;        ///< off: no main hole
    bool useBlackLayer = true;
};

/// What a lesson lays over the game: a block that takes all touches, a dark layer with holes, hands, hints and the
/// talk panel. Holes and hands follow their controls.
class TutorialOverlay : public engine::Component {
public:
    void Initialize();
    void Clear();  ///< hides all of it, and lets the lifted control down

    void EnableBlockCanvas(bool value);
    bool IsBlocking() const;
    void EnableBlackMask(bool value, bool forTalk);
    void DisableHand();
    void DisableText();

    /// Lifts a control above the block, so that it alone takes taps. One at a time.
    void AddCanvasForButton(engine::Ref<engine::Rect> control);
    void RemoveButtonAvailable();

    void FocusOnTarget(FocusLook look);
    /// A spot of the world; `scale` is its size there.
    void FocusOnTarget(engine::vec3 target, engine::vec2 scale, const TutorialHint& hint = {},
                       bool useBlackLayer = true);
    /// The hand that points up stands below the control. Where the screen ends there, the other one is taken.
    void PointAtRectTransform(engine::Ref<engine::Rect> target, bool isUp, engine::vec2 offset = {0, 0});
    void DragAtRectTransform(engine::Ref<engine::Rect> start, engine::Ref<engine::Rect> end, bool isUp = true);

    TalkPanel& Talk() const;
    const engine::Ref<engine::Rect>& Lifted() const { return _lifted; }
    engine::vec2 OneUnitSizeOnUI() const;  ///< of the world's ground

    void onUpdate() override;
    static void describe(engine::Fields<TutorialOverlay>& f);

private:
    engine::vec2 OnCanvas(const engine::vec3& worldPoint) const;
    void OpenHole(engine::Rect& hole, bool takesTouches);
    void PlaceHole(engine::Rect& hole, const TutorialFrame& frame) const;
    void PlaceHand();
    void ShowHint(const TutorialHint& hint);

    engine::Ref<engine::Rect> _blockCanvas, _mask, _secondaryMask, _upHand, _downHand;
    engine::Ref<engine::Rect> _textHorizontalBlock, _textVerticalBlock;
    engine::Ref<engine::Object> _blackLayer, _maskContainer, _topPointer, _bottomPointer;
    engine::Ref<engine::Text> _tutorialHorizontalText, _tutorialVerticalText;
    engine::Ref<TalkPanel> _talkContainer;

    FocusLook _focus;
    engine::Ref<engine::Rect> _lifted, _pointedAt;
    std::function<void()> _letDown;  ///< makes the lifted control as it was
    engine::vec2 _handOffset{0};
    bool _isHandUp = true;
    std::vector<engine::Tween> _focusAnimations;
};

}  // namespace Runtime
