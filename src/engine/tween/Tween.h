#pragma once
#include <functional>
#include <memory>

#include "engine/base/Ref.h"
#include "engine/task/Scheduler.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Easing.h"

namespace engine {

/// One running change of a value. Use Tween.
class TweenRun : public Shared {
public:
    void kill();
    bool isRunning() const { return status_ == TaskStatus::Running; }
    Task<> task();
    bool advance(float delta);  ///< false once it has ended

    Ref<Shared> target;  ///< the tween ends with it
    Easing easing = Easing::OutQuad;
    Curve curve;  ///< replaces the easing
    float seconds = 0;
    float delay = 0;
    int loops = 1;  ///< 0: endless
    bool backAndForth = false;
    Token token;
    std::function<void()> onStep, onComplete;

protected:
    virtual void begin() = 0;               ///< reads the value it starts from
    virtual void show(float progress) = 0;  ///< 0 is the start, 1 exactly the end

private:
    friend class Tweens;
    bool move(float delta);
    void end(TaskStatus status);

    TaskStatus status_ = TaskStatus::Running;
    uint64_t frame_ = 0;  // in which it was made: time counts from the next one on
    float elapsed_ = 0;
    bool begun_ = false;
    std::unique_ptr<Completion<>> awaited_;
};

/// A handle on a tween: a change of a value over time that runs by itself, also while its target is inactive.
///
///     _hideAnimation = tweenScale(_root, 0, 0.4f).easing(Easing::InBack).onComplete([=] { … });
///     co_await tweenAlpha(_group, 0, 0.1f).token(_token);
///
/// The end value is fixed when it is made, the start value is read when its delay is over. Awaiting a killed tween
/// ends as cancelled.
class Tween {
public:
    Tween() = default;
    explicit Tween(Ref<TweenRun> run) : run_(std::move(run)) {}

    Tween& easing(Easing easing);  ///< OutQuad unless set
    Tween& easing(Curve curve);
    Tween& delay(float seconds);
    Tween& backAndForth();  ///< without end
    Tween& loops(int count, bool backAndForth = false);
    Tween& token(Token token);
    Tween& onStep(std::function<void()> call);
    Tween& onComplete(std::function<void()> call);

    /// Leaves the value where it is; onComplete doesn't run. Harmless on an empty or ended one.
    void kill();
    bool isRunning() const { return run_ && run_->isRunning(); }
    explicit operator bool() const { return isRunning(); }

    operator Task<>() const { return run_->task(); }
    auto operator co_await() const { return run_->task().operator co_await(); }

private:
    Ref<TweenRun> run_;
};

/// Ends with the last one: co_await whenAll(tweenScale(…), tweenAlpha(…), task).
template <class First, class... More>
    requires(sizeof...(More) > 0)
Task<> whenAll(const First& first, const More&... more) {
    std::vector<Task<>> tasks{first};
    (tasks.push_back(more), ...);
    return whenAll(std::move(tasks));
}

/// Moves all tweens, in the order in which they were made.
class Tweens {
public:
    Tweens();
    ~Tweens();
    Tween start(Ref<TweenRun> run, float seconds);
    void killAllOf(const Shared& target);
    size_t running() const { return running_.size(); }

private:
    void step(float delta);
    std::vector<Ref<TweenRun>> running_;
};

template <class Value>
Value between(const Value& from, const Value& to, float progress) {
    if constexpr (std::is_same_v<Value, quat>)
        return glm::slerp(from, to, progress);
    else if constexpr (std::is_same_v<Value, Colour>)
        return {between(from.r, to.r, progress), between(from.g, to.g, progress), between(from.b, to.b, progress),
                between(from.a, to.a, progress)};
    else if constexpr (std::is_integral_v<Value>)
        return from + Value(double(to - from) * double(progress));
    else if constexpr (std::is_same_v<Value, double>)
        return from + (to - from) * double(progress);
    else
        return from + (to - from) * progress;
}

template <class Value, class Get, class Set>
class ValueTween final : public TweenRun {
public:
    ValueTween(Get get, Set set, Value to) : get_(std::move(get)), set_(std::move(set)), to_(to) {}

private:
    void begin() override { from_ = get_(); }
    void show(float progress) override { set_(progress == 1 ? to_ : between(from_, to_, progress)); }

    Get get_;
    Set set_;
    Value from_{}, to_;
};

/// Any value, given what reads and what writes it.
template <class Get, class Set>
Tween tween(Get get, Set set, std::remove_cvref_t<std::invoke_result_t<Get>> to, float seconds) {
    using Value = std::remove_cvref_t<std::invoke_result_t<Get>>;
    return the<Tweens>().start(make<ValueTween<Value, Get, Set>>(std::move(get), std::move(set), to), seconds);
}

/// A value of an object or component: tween(slider, &Slider::value, &Slider::setValue, 1, 0.5f).
template <class Target, class Get, class Set, class To>
Tween tween(const Target& target, Get get, Set set, To to, float seconds) {
    auto* thing = &*target;
    const auto read = [thing, get] { return std::invoke(get, *thing); };
    using Value = std::remove_cvref_t<decltype(read())>;
    const auto write = [thing, set](const Value& value) { std::invoke(set, *thing, value); };
    auto run = make<ValueTween<Value, decltype(read), decltype(write)>>(read, write, Value(to));
    run->target = Ref(thing).owner();
    return the<Tweens>().start(run, seconds);
}

}  // namespace engine
