#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <future>
#include <memory>
#include <thread>

#include "engine/task/Scheduler.h"

namespace engine {

/// A thread that does one thing after the other, in the order in which they were asked for. The answers arrive on the
/// main thread. Calls must hold values only: references are counted on the main thread.
class Worker {
public:
    Worker() : thread_([this] { work(); }) {}
    ~Worker();  ///< after everything that was asked for is done

    /// A single call on a thread of its own.
    template <class Call>
    static std::future<void> beside(Call call) {
        auto end = std::async(std::launch::async, [call = std::move(call)] {
            const Ending ending;
            call();
        });
        ++underway_;
        return end;
    }

    /// How many of all these calls have not ended. Tests, whose frames are quicker than any disk, look at it.
    static int underway() { return underway_; }

    template <class Call, class Result = std::invoke_result_t<Call>>
    Task<Result> run(Call call) {
        struct Job {
            std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> result;
            std::exception_ptr failure;
            std::atomic<bool> done = false;
        };
        auto job = std::make_shared<Job>();
        post([job, call = std::move(call)] {
            try {
                if constexpr (std::is_void_v<Result>)
                    call();
                else
                    job->result.emplace(call());
            } catch (...) {
                job->failure = std::current_exception();
            }
            job->done = true;
        });
        const std::atomic<bool>* done = &job->done;
        co_await waitUntil([done] { return done->load(); });
        if (job->failure) std::rethrow_exception(job->failure);
        if constexpr (!std::is_void_v<Result>) co_return std::move(*job->result);
    }

private:
    struct Ending {
        ~Ending() { --underway_; }
    };

    void post(std::function<void()> call);
    void work();

    static inline std::atomic<int> underway_ = 0;
    std::mutex lock_;
    std::condition_variable wake_;
    std::deque<std::function<void()>> calls_;
    bool ends_ = false;
    std::thread thread_;
};

}  // namespace engine
