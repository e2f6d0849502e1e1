/*
 * Moves values over time, one step per frame. Tweens::start lists a run and stamps it with the
 * frame; step calls advance on the runs listed when it begins, and advance lets move show the
 * value for the elapsed time. A kill just changes the status, and the next advance turns that into
 * end, which drops the callbacks and settles whoever waits. The list holds a reference, so a tween
 * goes on without its handle.
 */
#include "engine/tween/Tween.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/frame/FrameLoop.h"

namespace engine {

void TweenRun::kill() {
    if (isRunning()) status_ = TaskStatus::Cancelled;  // awaiting tasks learn it in the next step
}

Task<> TweenRun::task() {
    // A run that has already completed or been killed settles it here; otherwise a waiter that
    // came after end() would wait for ever.
    if (!awaited_) {
        awaited_ = std::make_unique<Completion<>>();
        if (status_ == TaskStatus::Completed) awaited_->finish();
        if (status_ == TaskStatus::Cancelled) awaited_->cancel();
    }
    return awaited_->task();
}

bool TweenRun::advance(float delta) {
    try {
        if (token.isCancelled() || (target.raw() && !target)) kill();
        // A killed run skips move(), so no further value is shown.
        if (!isRunning() || !move(frame_ == frameTime().number ? 0 : delta)) end(status_);
    } catch (const Cancelled&) {
        end(TaskStatus::Cancelled);
    } catch (...) {
        log::exception("a tween failed");
        end(TaskStatus::Cancelled);
    }
    return isRunning();
}

bool TweenRun::move(float delta) {
    elapsed_ += delta;
    if (elapsed_ < delay) return true;
    if (!std::exchange(begun_, true)) begin();
    const float time = elapsed_ - delay;
    // The last value is exact and bypasses the easing: 1, or 0 when an even number of rounds back
    // and forth ends at the start. With seconds 0 this is reached in the first step after the
    // delay.
    if (loops > 0 && time >= seconds * float(loops)) {
        show(backAndForth && loops % 2 == 0 ? 0 : 1);
        if (onStep) onStep();
        // onStep may have killed the run, which must not turn into a completion.
        if (isRunning()) status_ = TaskStatus::Completed;
        return false;
    }
    const float round = seconds > 0 ? std::floor(time / seconds) : 0;
    // An endless one must not count itself into rough numbers.
    if (loops == 0 && round >= 2) elapsed_ -= seconds * 2 * std::floor(round / 2);
    // With seconds 0.5 and time 0.7, round is 1 and part 0.4; back and forth, the odd round runs
    // in reverse and gives 0.6. The line above takes off whole pairs of rounds, so odd stays odd.
    float part = seconds > 0 ? time / seconds - round : 1;
    if (backAndForth && int64_t(round) % 2 == 1) part = 1 - part;
    show(curve.empty() ? ease(easing, part) : curve.evaluate(part));
    if (onStep) onStep();
    return isRunning();
}

void TweenRun::end(TaskStatus status) {
    status_ = status;
    // Letting go of the callbacks may release the last other reference, and awaited_ is still
    // needed below.
    const Ref<TweenRun> self(this);
    // The callbacks may hold what holds this tween.
    const auto completed = std::exchange(onComplete, nullptr);
    onStep = nullptr;
    if (status == TaskStatus::Completed && completed) {
        try {
            completed();
        } catch (const Cancelled&) {
        } catch (...) {
            log::exception("the end of a tween failed");
        }
    }
    if (!awaited_) return;
    status == TaskStatus::Completed ? awaited_->finish() : awaited_->cancel();
}

Tween& Tween::easing(Easing easing) {
    run_->easing = easing;
    return *this;
}
Tween& Tween::easing(Curve curve) {
    run_->curve = std::move(curve);
    return *this;
}
Tween& Tween::delay(float seconds) {
    run_->delay = seconds;
    return *this;
}
Tween& Tween::backAndForth() { return loops(0, true); }
Tween& Tween::loops(int count, bool backAndForth) {
    run_->loops = count;
    run_->backAndForth = backAndForth;
    return *this;
}
Tween& Tween::token(Token token) {
    run_->token = std::move(token);
    return *this;
}
Tween& Tween::onStep(std::function<void()> call) {
    run_->onStep = std::move(call);
    return *this;
}
Tween& Tween::onComplete(std::function<void()> call) {
    run_->onComplete = std::move(call);
    return *this;
}
void Tween::kill() {
    if (run_) run_->kill();
}

Tweens::Tweens() {
    the<FrameLoop>().add(Phase::Tween, [this] { step(frameTime().delta); });
}

Tweens::~Tweens() {
    // Whoever keeps a tween is often held by its callbacks in turn, or is a routine that waits for it.
    for (const Ref<TweenRun>& run : std::exchange(running_, {})) {
        run.raw()->onStep = run.raw()->onComplete = nullptr;
        run.raw()->awaited_ = nullptr;
    }
}

Tween Tweens::start(Ref<TweenRun> run, float seconds) {
    run->seconds = seconds;
    run->frame_ = frameTime().number;
    running_.push_back(run);
    return Tween(std::move(run));
}

void Tweens::killAllOf(const Shared& target) {
    for (const Ref<TweenRun>& run : running_)
        if (run.raw() && run->target.raw() == &target) run->kill();
}

void Tweens::step(float delta) {
    const size_t count = running_.size();  // what a callback starts moves from the next frame on
    size_t kept = 0;
    // By index, because a callback may start a tween and so move the vector's storage. Survivors
    // close up in order: if the second of 4 ends while a fifth is added, kept is 3 and just index
    // 3 is erased.
    for (size_t i = 0; i < count; ++i) {
        Ref<TweenRun> run = std::move(running_[i]);
        if (run->advance(delta)) running_[kept++] = std::move(run);
    }
    running_.erase(running_.begin() + long(kept), running_.begin() + long(count));
}

}  // namespace engine
