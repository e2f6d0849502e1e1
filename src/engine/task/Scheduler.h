#pragma once
#include <functional>
#include <mutex>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace engine {

/// Resumes what waits for time, frames or conditions: one waiter after the other, in the order in which they
/// began to wait, each condition being tested right before its own waiter goes on.
class Scheduler {
public:
    /// One wait; it lives in the frame of the waiting coroutine.
    struct Wait {
        Token token;
        TaskState* coroutine = nullptr;
        std::exception_ptr failure;  // of the condition
        uint64_t frame = 0;          // in which the wait began
        bool fromNextFrame = false;  // the frame in which it began doesn't count

        virtual ~Wait() = default;
        /// Called once a task step. Time of the frame in seconds.
        virtual bool isOver(float delta, float unscaledDelta) = 0;

        bool await_ready() const { return token.isCancelled(); }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> caller);
        void await_resume() const {
            token.throwIfCancelled();
            if (failure) std::rethrow_exception(failure);
            if (coroutine) coroutine->throwIfStopped();
        }
    };

    ~Scheduler();
    /// Waits for time and frames count from the frame after the one in which they began.
    void beginFrame() { ++frame_; }
    void step(float delta, float unscaledDelta);
    void add(Wait& wait) {
        wait.frame = frame_;
        waits_.push_back(&wait);
    }
    size_t waiting() const { return waits_.size(); }

    /// From any thread: runs the call on the main thread, in the next frame's notice step, first in, first out.
    void post(std::function<void()> call);
    void runPosted();

private:
    uint64_t frame_ = 0;
    std::vector<Wait*> waits_;
    std::vector<std::function<void()>> posted_;
    std::mutex postedLock_;
};

namespace detail {

struct DelayWait final : Scheduler::Wait {
    float seconds;
    float waited = 0;
    bool unscaled;
    DelayWait(float length, Token t, bool real) : seconds(length), unscaled(real) {
        token = std::move(t);
        fromNextFrame = true;
    }
    bool isOver(float delta, float unscaledDelta) override {
        waited += unscaled ? unscaledDelta : delta;
        return waited >= seconds;
    }
};

struct FrameWait final : Scheduler::Wait {
    int left;
    FrameWait(int frames, Token t) : left(frames) {
        token = std::move(t);
        fromNextFrame = true;
    }
    bool isOver(float, float) override { return --left <= 0; }
};

template <class Condition>
struct ConditionWait final : Scheduler::Wait {
    Condition condition;
    ConditionWait(Condition c, Token t) : condition(std::move(c)) { token = std::move(t); }
    bool isOver(float, float) override { return condition(); }
};

}  // namespace detail

inline auto delay(float seconds, Token token = {}) { return detail::DelayWait(seconds, std::move(token), false); }
inline auto unscaledDelay(float seconds, Token token = {}) {
    return detail::DelayWait(seconds, std::move(token), true);
}
inline auto nextFrame(Token token = {}) { return detail::FrameWait(1, std::move(token)); }
inline auto frames(int count, Token token = {}) { return detail::FrameWait(count, std::move(token)); }
/// First tested in the next task step, then once a frame.
template <class Condition>
auto waitUntil(Condition&& condition, Token token = {}) {
    using Kept = std::remove_cvref_t<Condition>;
    // Compilers of today destroy such a temporary twice inside a co_await expression.
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Kept>,
                  "this condition captures more than numbers and pointers: give it a name on the line before");
    return detail::ConditionWait<Kept>(std::forward<Condition>(condition), std::move(token));
}

/// Ends with the last task; fails as soon as one fails, while the others run on.
Task<> whenAll(std::vector<Task<>> tasks);
/// The index of the first task that ends, however it ends; the other runs on.
Task<int> whenAny(Task<> first, Task<> second);

template <class T>
Task<std::vector<T>> whenAll(std::vector<Task<T>> tasks) {
    std::vector<Task<>> ends;
    for (Task<T>& task : tasks) ends.push_back([](Task<T> one) -> Task<> { co_await one; }(task));
    co_await whenAll(std::move(ends));
    std::vector<T> results;
    for (Task<T>& task : tasks) results.push_back(task.result());
    co_return results;
}

Scheduler& scheduler();

template <class Promise>
void Scheduler::Wait::await_suspend(std::coroutine_handle<Promise> caller) {
    coroutine = &caller.promise();
    scheduler().add(*this);
}

}  // namespace engine
