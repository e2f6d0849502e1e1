/*
 * Runs cooperative tasks: ends or drops them, wakes what awaits them, and steps the waits for time
 * or conditions. A coroutine that awaits another puts a Waiter from its own frame into that task's
 * list, and complete() settles the status before it resumes the list. The scheduler looks at each
 * wait once a step and resumes the coroutine when the wait is over, has thrown or was stopped.
 * Only the posted calls are behind a lock; reference counts and lists are plain, so tasks belong
 * to one thread.
 */
#include "engine/task/Task.h"

#include "engine/base/Log.h"
#include "engine/base/The.h"
#include "engine/task/Scheduler.h"

namespace engine {

TaskState::~TaskState() { releaseOwner(); }

void TaskState::holdOwner(const Shared& owner) {
    if (!owner.isHeld()) return;  // not made with make(): its owner sees to it
    owner_ = const_cast<Shared*>(&owner);
    owner.countRoutine(1);
}

void TaskState::releaseOwner() {
    if (owner_.raw()) owner_.raw()->countRoutine(-1);
    owner_ = nullptr;
}

void TaskState::stopWith(Token life, Token replaced) {
    stops_ = true;
    life_ = std::move(life);
    replaced_ = std::move(replaced);
}

void TaskState::release() {
    // The count starts at 1 for the running task itself, so the frame outlives its last handle
    // until complete() or drop() gives that one back.
    if (--references_ == 0) destroy();
}

void TaskState::addWaiter(Waiter& waiter) {
    (last_ ? last_->next : first_) = &waiter;
    last_ = &waiter;
}

void TaskState::rethrow() const {
    if (status_ == TaskStatus::Running) throw std::logic_error("the result of a running task was asked for");
    if (failure_) std::rethrow_exception(failure_);
}

void TaskState::fail(std::exception_ptr failure) { failure_ = std::move(failure); }

void TaskState::logFailure() {
    logsFailure_ = true;
    if (status_ == TaskStatus::Failed) log::exception("a task failed", failure_);
}

std::coroutine_handle<> TaskState::complete() {
    status_ = TaskStatus::Completed;
    if (failure_) {
        try {
            std::rethrow_exception(failure_);
        } catch (const Cancelled&) {
            // A Cancelled counts as a normal end when only the replacing token was cancelled:
            // without the failure, awaiters get no exception. If life_ is cancelled as well, the
            // task is Cancelled.
            if (replaced_.isCancelled() && !life_.isCancelled())
                failure_ = nullptr;
            else
                status_ = TaskStatus::Cancelled;
        } catch (...) {
            status_ = TaskStatus::Failed;
        }
    }
    if (status_ == TaskStatus::Failed && logsFailure_) log::exception("a task failed", failure_);

    Waiter* waiter = std::exchange(first_, nullptr);
    last_ = nullptr;
    releaseOwner();  // which may keep this task as a member
    release();       // from here on `this` may be gone; a waiter holds a reference of its own
    while (waiter && waiter->next) {
        // The link lies in the waiter's frame, which may be gone after the resume.
        Waiter* next = waiter->next;
        waiter->coroutine->resume();
        waiter = next;
    }
    // The last waiter is handed back, so that final_suspend can switch to it without deepening the
    // stack.
    return waiter ? waiter->coroutine->handle_ : std::noop_coroutine();
}

void TaskState::drop() {
    Waiter* waiter = std::exchange(first_, nullptr);
    last_ = nullptr;
    while (waiter) {
        Waiter* next = waiter->next;
        waiter->coroutine->drop();
        waiter = next;
    }
    release();
}

Scheduler& scheduler() { return the<Scheduler>(); }

Scheduler::~Scheduler() {
    // The order matters little, but a dropped frame may hold the last reference to another waiting one.
    while (!waits_.empty()) {
        Wait* wait = waits_.back();
        waits_.pop_back();
        if (wait) wait->coroutine->drop();
    }
}

void Scheduler::step(float delta, float unscaledDelta) {
    const size_t count = waits_.size();  // what begins to wait during this step is first looked at in the next
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        Wait* wait = waits_[i];
        // While its coroutine runs, the list holds no pointer to this wait; the destructor skips
        // empty slots.
        waits_[i] = nullptr;
        bool over = wait->token.isCancelled() || wait->coroutine->isStopped();
        if (!over && !(wait->fromNextFrame && wait->frame == frame_)) {
            try {
                over = wait->isOver(delta, unscaledDelta);
            } catch (...) {
                wait->failure = std::current_exception();
                over = true;
            }
        }
        if (over)
            wait->coroutine->resume();
        else
            waits_[kept++] = wait;
    }
    // With 5 waits at the start, 2 kept and 1 added meanwhile, entries 2 to 4 go and the new one
    // moves to index 2.
    waits_.erase(waits_.begin() + kept, waits_.begin() + count);
}

void Scheduler::post(std::function<void()> call) {
    std::lock_guard lock(postedLock_);
    posted_.push_back(std::move(call));
}

void Scheduler::runPosted() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(postedLock_);
        // The calls run without the lock, so one may post another; that one waits for the next
        // runPosted().
        calls.swap(posted_);
    }
    for (auto& call : calls) {
        try {
            call();
        } catch (...) {
            log::exception("a posted call failed");
        }
    }
}

Task<> whenAll(std::vector<Task<>> tasks) {
    struct Count : Shared {
        size_t left = 0;
        Completion<> end;
    };
    auto count = make<Count>();
    count->left = tasks.size();
    // Without tasks nothing would count down to zero.
    if (tasks.empty()) count->end.finish();
    for (Task<>& task : tasks) {
        run([](Task<> one, Ref<Count> all) -> Task<> {
            try {
                co_await one;
            } catch (...) {
                // The first failure ends the whole at once; later calls of fail() and finish()
                // change nothing, and the other tasks go on.
                all->end.fail(std::current_exception());
            }
            if (--all->left == 0) all->end.finish();
        }(task, count));
    }
    return count->end.task();
}

Task<int> whenAny(Task<> first, Task<> second) {
    auto end = std::make_shared<Completion<int>>();
    auto watch = [](Task<> task, int index, std::shared_ptr<Completion<int>> both) -> Task<> {
        try {
            co_await task;
        } catch (...) {
        }
        both->finish(index);
    };
    run(watch(std::move(first), 0, end));
    run(watch(std::move(second), 1, end));
    return end->task();
}

}  // namespace engine
