#pragma once
#include <coroutine>
#include <exception>
#include <optional>
#include <utility>
#include <vector>

#include "engine/base/Error.h"
#include "engine/base/Ref.h"
#include "engine/task/Cancel.h"

namespace engine {

enum class TaskStatus : uint8_t { Running, Completed, Failed, Cancelled };

/// What a running or ended task and its awaiters share. Use Task.
class TaskState {
public:
    /// One coroutine that waits for this task; it lives in that coroutine's frame.
    struct Waiter {
        TaskState* coroutine = nullptr;
        Waiter* next = nullptr;
    };

    void retain() { ++references_; }
    void release();
    void addWaiter(Waiter& waiter);
    void resume() { handle_.resume(); }
    /// Lets a task go that will never end, together with all that wait for it. For the application's end.
    void drop();
    void logFailure();  ///< now, or when it fails

    TaskStatus status() const { return status_; }
    std::exception_ptr failure() const { return failure_; }
    void rethrow() const;

    /// From now on it stops after any wait once one of the two is cancelled: as cancelled for `life`; as completed
    /// when it was merely `replaced`, for then another one does its work.
    void stopWith(Token life, Token replaced);
    bool stopsWithAnything() const { return stops_; }
    bool isStopped() const { return stops_ && (life_.isCancelled() || replaced_.isCancelled()); }
    void throwIfStopped() const {
        if (isStopped()) throw Cancelled();
    }
    const Shared* owner() const { return owner_.raw(); }  ///< of a member routine that runs

protected:
    explicit TaskState(std::coroutine_handle<> handle = {}) : handle_(handle) {}
    virtual ~TaskState();
    void holdOwner(const Shared& owner);    ///< until the task ends
    void fail(std::exception_ptr failure);  ///< remembers it; complete() follows
    /// Ends the task. Resumes all waiters but the last, which is answered for the caller to resume.
    std::coroutine_handle<> complete();

private:
    virtual void destroy() = 0;
    void releaseOwner();

    Ref<Shared> owner_;
    Token life_, replaced_;
    std::coroutine_handle<> handle_;
    std::exception_ptr failure_;
    Waiter* first_ = nullptr;
    Waiter* last_ = nullptr;
    int references_ = 1;  // the running task's own
    TaskStatus status_ = TaskStatus::Running;
    bool logsFailure_ = false;
    bool stops_ = false;
};

template <class T>
class TaskResult : public TaskState {
protected:
    using TaskState::TaskState;

public:
    template <class U>
    void return_value(U&& value) {
        value_.emplace(std::forward<U>(value));
    }
    T result() const {
        rethrow();
        return *value_;
    }

private:
    std::optional<T> value_;
};

template <>
class TaskResult<void> : public TaskState {
protected:
    using TaskState::TaskState;

public:
    void return_void() {}
    void result() const { rethrow(); }
};

/// A cooperative routine on the main thread. Its body runs at once, inside the call, up to its first real wait.
///
///     Task<int> Price(std::string id) { co_await delay(1); co_return 5; }
///
/// In a co_await expression make no temporary closure and no temporary {…} of a plain struct that holds texts or
/// references (`co_await f({name})`): some compilers destroy it twice. Give it a name on the line before.
///
/// The handle may be copied, awaited several times, also after the end, or looked at each frame. Whoever doesn't
/// wait calls `run(task)`. Take arguments by value. A member routine of something Shared keeps that alive until it
/// ends. A task made of nothing has ended: where there is nothing to wait for, `return {};` will do.
template <class T = void>
class [[nodiscard]] Task {
public:
    class promise_type;

    Task() = default;
    explicit Task(TaskResult<T>* state) : state_(state) { state_->retain(); }
    Task(const Task& other) : state_(other.state_) {
        if (state_) state_->retain();
    }
    Task(Task&& other) noexcept : state_(std::exchange(other.state_, nullptr)) {}
    Task& operator=(Task other) noexcept {
        std::swap(state_, other.state_);
        return *this;
    }
    ~Task() {
        if (state_) state_->release();
    }

    explicit operator bool() const { return state_ != nullptr; }
    TaskStatus status() const { return state_ ? state_->status() : TaskStatus::Completed; }
    bool isDone() const { return status() != TaskStatus::Running; }
    /// Of a task that has ended; throws its failure, or Cancelled.
    T result() const { return state_ ? state_->result() : T(); }
    TaskResult<T>* state() const { return state_; }

    struct Awaiter : TaskState::Waiter {
        Task task;
        explicit Awaiter(Task awaited) : task(std::move(awaited)) {}
        bool await_ready() const { return false; }  // the caller may have been stopped by a task that didn't wait
        template <class Promise>
        bool await_suspend(std::coroutine_handle<Promise> caller) {
            this->coroutine = &caller.promise();
            if (task.isDone()) return false;
            task.state_->addWaiter(*this);
            return true;
        }
        T await_resume() const {
            if (task.status() != TaskStatus::Failed) this->coroutine->throwIfStopped();
            return task.result();
        }
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

private:
    TaskResult<T>* state_ = nullptr;
};

template <class T>
class Task<T>::promise_type final : public TaskResult<T> {
public:
    promise_type() : TaskResult<T>(std::coroutine_handle<promise_type>::from_promise(*this)) {}
    /// The first argument of a member routine is its object.
    template <class Self, class... Rest>
    explicit promise_type(Self& self, Rest&...) : promise_type() {
        using Object = std::remove_cvref_t<Self>;  // some compilers deduce a reference type here
        if constexpr (std::is_base_of_v<Shared, Object>) this->holdOwner(self);
    }

    Task get_return_object() { return Task(this); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept {
        struct End {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept {
                return self.promise().complete();
            }
            void await_resume() noexcept {}
        };
        return End{};
    }
    void unhandled_exception() { this->fail(std::current_exception()); }

private:
    void destroy() override { std::coroutine_handle<promise_type>::from_promise(*this).destroy(); }
};

/// `co_await StopWith(token)` doesn't wait. It makes the routine stop after any later wait once the token is cancelled,
/// also after a wait that takes no token. What the routine has called goes on.
class [[nodiscard]] StopWith {
public:
    explicit StopWith(Token life, Token replaced = {}) : life_(std::move(life)), replaced_(std::move(replaced)) {}

    bool await_ready() const { return false; }
    bool await_suspend(std::coroutine_handle<Task<>::promise_type> caller) {
        caller.promise().stopWith(life_, replaced_);
        return false;
    }
    Token await_resume() const {
        life_.throwIfCancelled();
        return replaced_;
    }

private:
    Token life_, replaced_;
};

/// Lets only the newest run of a routine go on: `co_await _redraws.begin();` is its first line. Older runs stop after
/// whatever they wait for, and whoever awaits them goes on. Answers a token that the next run cancels.
class Runs {
public:
    StopWith begin(Token life = {}) {
        stop();
        newest_ = {};
        return StopWith(std::move(life), newest_.token());
    }
    void stop() { newest_.cancel(); }

private:
    CancelSource newest_;
};

/// A task that is ended by hand: turns callbacks into tasks. When it goes without an end, so does what waits
/// for it.
template <class T = void>
class Completion {
public:
    Completion() : state_(new State), task_(state_) {}
    ~Completion() {
        if (!task_.isDone()) state_->drop();
    }
    Completion(const Completion&) = delete;
    Completion& operator=(const Completion&) = delete;

    Task<T> task() const { return task_; }
    template <class... Value>
    void finish(Value&&... value) {
        if (task_.isDone()) return;
        if constexpr (sizeof...(Value) > 0) state_->return_value(std::forward<Value>(value)...);
        Task<T> held = task_;  // a waiter may let this object go
        state_->end();
    }
    void fail(std::exception_ptr failure) {
        if (task_.isDone()) return;
        Task<T> held = task_;
        state_->fail(failure);
        state_->end();
    }
    void cancel() { fail(std::make_exception_ptr(Cancelled())); }

private:
    struct State final : TaskResult<T> {
        using TaskState::fail;
        void end() { this->complete().resume(); }
        void destroy() override { delete this; }
    };
    State* state_;
    Task<T> task_;
};

/// Lets a task go on by itself: a failure goes to the error log, a cancellation nowhere.
template <class T>
void run(Task<T> task) {
    if (task) task.state()->logFailure();
}

/// Starts a routine written as a lambda and keeps what it captured until it ends. A captured `this` is a mere
/// pointer: for that, see the next one.
template <class Routine>
    requires std::is_invocable_v<Routine>
void run(Routine routine) {
    run([](Routine held) -> Task<> { co_await held(); }(std::move(routine)));
}

namespace detail {
template <class Routine>
Task<> runFor(Shared&, Routine held) {
    co_await held();
}
}  // namespace detail

/// `run(this, [this]() -> Task<> { … })` keeps the owner alive too, as a member routine does.
template <class Routine>
void run(Shared* owner, Routine routine) {
    run(detail::runFor(*owner, std::move(routine)));
}

}  // namespace engine
