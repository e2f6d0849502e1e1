/*
 * Holds two activities that show a change of world. The first puts up the icon of the event's
 * world. The second plays a card: it shows the world left, folds, changes to the world reached and
 * waits for a tap to unfold. Its buttons appear one after the other, so the continue action can be
 * reached only once the card is open again. Delays, tweens and loads carry the activity's life
 * token.
 */
#include "ui/home/road/WorldActivitiesData.h"

#include "app/ui/BaseControl.h"
#include "core/Get.h"
#include "core/assets/AssetLoader.h"
#include "core/ids/AssetKeys.h"
#include "core/util/UIExtensions.h"
#include "data/operations/DataUtils.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/Text.h"
#include "engine/tween/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "ui/common/LoadedIcon.h"

namespace Runtime {
namespace {

using engine::Args;
using engine::Object;
using engine::Ref;
using engine::Task;
using engine::vec2;

struct TransitionToEventActivity : BaseActivity {
    Ref<engine::Image> _eventIcon;
    Ref<Object> _commonObject, _moonObject;
    LoadedIcon _icon;

    Task<> Initialize(Args args) override {
        BeginLife();
        Ref<TransitionToEventActivityData> data;
        MemoryExtensions::BeginGet(args).Get(data);
        _commonObject->setActive(true);
        _moonObject->setActive(false);
        _icon.Replace({_eventIcon}, UISpriteKeys::GetWorldIcon(data->worldId), Life());
        return {};
    }

    FIELDS_AND_BASE(TransitionToEventActivity, BaseActivity, _eventIcon, _commonObject, _moonObject)
};
COMPONENT(TransitionToEventActivity);

struct NextWorldActivity : BaseActivity {
    // The height is the same in both, so folding changes the breadth alone, from 760 to 160.
    static inline const vec2 OPEN{760, 500}, FOLDED{160, 500};

    Ref<engine::Image> _worldIcon;
    Ref<engine::Text> _worldName;
    Ref<engine::CanvasGroup> _canvasGroupContent;
    Ref<engine::Animator> _scaleAnimation;
    Ref<engine::Rect> _rectContent;
    Ref<engine::Button> _openButton, _tapToContinueButton;
    Ref<Object> _flashEffect;
    Ref<NextWorldActivityData> _data;

    Task<> Initialize(Args args) override {
        MemoryExtensions::BeginGet(args).Get(_data);
        BeginLife();
        // Puts back all that StartAsync and OnClickOpen change, so the card begins open, visible
        // and without buttons even if the activity is initialized again.
        _canvasGroupContent->setAlpha(1);
        _rectContent->setSizeDiff(OPEN);
        _rectContent->object().setLocalScale(engine::vec3(1));
        _scaleAnimation->setEnabled(false);
        _flashEffect->setActive(false);
        _openButton->object().setActive(false);
        _tapToContinueButton->object().setActive(false);
        UIExtensions::SetClickListener(_openButton, [this] { return OnClickOpen(); });
        UIExtensions::SetClickListener(_tapToContinueButton, [this] {
            if (_data->continueAction) _data->continueAction();
        });
        // The load of the old world's picture is part of the returned task, so whoever awaits
        // Initialize gets a card that is complete.
        return ShowWorld(_data->previousWorldId);
    }

    void DidEnter(Args) override { engine::run(StartAsync()); }

    Task<> StartAsync() {
        // Gives the player 1.5 seconds with the old world. Folding then fades the content to 0, so
        // the change of name and picture below isn't seen.
        co_await engine::delay(1.5f, Life());
        co_await Resize(FOLDED, 0);
        _scaleAnimation->setEnabled(true);
        _openButton->object().setActive(true);
        co_await ShowWorld(_data->currentWorldId);
    }

    Task<> OnClickOpen() {
        // Goes first, so that a second tap can't start another unfolding. The button to continue
        // comes only after the tween has ended.
        _openButton->object().setActive(false);
        _flashEffect->setActive(true);
        co_await Resize(OPEN, 1);
        _tapToContinueButton->object().setActive(true);
    }

    /// Only the worlds of events have pictures of their own; the others are known by their first stage.
    Task<> ShowWorld(int worldId) {
        _worldName->setText(DataUtils::GetWorldName(worldId));
        const std::string icon = UISpriteKeys::GetStageIcon(worldId, 1);
        _worldIcon->setSprite(co_await Get<AssetLoader>().LoadSprite(icon, Life()));
    }

    Task<> Resize(vec2 size, float alpha) {
        constexpr float seconds = 0.5f;
        // This tween is started and not waited for; the returned task is that of the size. Both
        // last the same half second, so awaiting the one covers the other.
        engine::tweenAlpha(_canvasGroupContent, alpha, seconds).easing(engine::Easing::OutBack).token(Life());
        const auto get = [this] { return _rectContent->sizeDiff; };
        const auto set = [this](vec2 value) { _rectContent->setSizeDiff(value); };
        return engine::tween(get, set, size, seconds).easing(engine::Easing::OutBack).token(Life());
    }

    FIELDS_AND_BASE(NextWorldActivity, BaseActivity, _worldIcon, _worldName, _canvasGroupContent, _scaleAnimation,
                    _rectContent, _openButton, _tapToContinueButton, _flashEffect)
};
COMPONENT(NextWorldActivity);

}  // namespace
}  // namespace Runtime
