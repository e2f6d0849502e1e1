// Things that pop up now and then, such as what a figure says.
#include "core/util/MathHelper.h"
#include "engine/frame/FrameLoop.h"
#include "engine/tween/ObjectTweens.h"

namespace Runtime {
namespace {

using engine::Object;
using engine::Ref;

/// Waits `_interval` seconds, shows something for `_displayTime`, and shrinks it away while the next wait begins.
class BaseIntervalDisplay : public engine::Component {
public:
    // Takes one step a frame: count the wait, then show, then count the display time, then hide.
    // Hide sets the wait back to 0, which leads into the first branch again.
    void onUpdate() override {
        const float seconds = engine::frameTime().delta;
        if (_currentTime <= _interval)
            _currentTime += seconds;
        else if (!_displayed)
            Show();
        else if ((_currentDisplayTime += seconds) >= _displayTime)
            Hide();
    }

    FIELDS(BaseIntervalDisplay, _interval, _displayTime)

protected:
    virtual Ref<Object> Choose() const = 0;

private:
    void Show() {
        _currentDisplayTime = 0;
        _displayed = Choose();
        // With nothing chosen the wait stays over, so the next frame tries again.
        if (!_displayed) return;
        // The last Hide shrank it to 0, and it would stay invisible without this.
        _displayed->setLocalScale(1);
        _displayed->setActive(true);
    }
    void Hide() {
        // The wait starts with the shrinking, not after it: with an interval of 5 seconds, about
        // 4.6 are left once the 0.4 second tween is done.
        _currentTime = 0;
        _hideAnimation.kill();
        // The callback uses this, so the tween is tied to the component's destroy token.
        _hideAnimation =
            tweenScale(_displayed, 0, 0.4f).easing(engine::Easing::InBack).token(destroyToken()).onComplete([this] {
                // Emptying _displayed is what lets onUpdate show something again; until then the
                // object counts as displayed.
                std::exchange(_displayed, nullptr)->setActive(false);
            });
    }

    float _interval = 5, _displayTime = 5;
    float _currentTime = 0, _currentDisplayTime = 0;
    Ref<Object> _displayed;
    engine::Tween _hideAnimation;
};

class IntervalDisplay : public BaseIntervalDisplay {
public:
    // Hidden from the start, so that it first appears after one full wait.
    void onStart() override { _displayObject->setActive(false); }
    FIELDS_AND_BASE(IntervalDisplay, BaseIntervalDisplay, _displayObject)

private:
    Ref<Object> Choose() const override { return _displayObject; }
    Ref<Object> _displayObject;
};
COMPONENT(IntervalDisplay);

struct IntervalRandomDisplayObject {
    float rate = 0;  ///< its weight
    Ref<Object> go;
    FIELDS(IntervalRandomDisplayObject, rate, go)
};

/// Each time one of several, by chance.
class IntervalRandomDisplay : public BaseIntervalDisplay {
public:
    void onStart() override {
        for (const IntervalRandomDisplayObject& entry : _displayObjects) entry.go->setActive(false);
    }
    FIELDS_AND_BASE(IntervalRandomDisplay, BaseIntervalDisplay, _displayObjects)

private:
    // The rates are collected in the order of the list, so the index drawn from them also picks
    // the entry. An empty list returns null before any draw.
    Ref<Object> Choose() const override {
        if (_displayObjects.empty()) return nullptr;
        std::vector<float> rates;
        for (const IntervalRandomDisplayObject& entry : _displayObjects) rates.push_back(entry.rate);
        return _displayObjects.at(size_t(MathHelper::RandomChoiceFollowingDistribution(rates))).go;
    }
    std::vector<IntervalRandomDisplayObject> _displayObjects;
};
COMPONENT(IntervalRandomDisplay);

}  // namespace
}  // namespace Runtime
