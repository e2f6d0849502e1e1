/*
 * Runs posted calls in order on one thread, with the lock open during each; on destruction the
 * queue is emptied before the thread is joined.
 */
#include "engine/task/Worker.h"

namespace engine {

Worker::~Worker() {
    {
        std::lock_guard lock(lock_);
        ends_ = true;
    }
    wake_.notify_one();
    thread_.join();
}

void Worker::post(std::function<void()> call) {
    ++underway_;
    {
        std::lock_guard lock(lock_);
        calls_.push_back(std::move(call));
    }
    wake_.notify_one();
}

void Worker::work() {
    std::unique_lock lock(lock_);
    while (true) {
        wake_.wait(lock, [this] { return ends_ || !calls_.empty(); });
        // Woken with an empty queue means ends_ is set, so nothing posted is left undone.
        if (calls_.empty()) return;
        const auto call = std::move(calls_.front());
        calls_.pop_front();
        lock.unlock();
        call();
        --underway_;
        lock.lock();
    }
}

}  // namespace engine
