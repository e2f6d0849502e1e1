/*
 * Keeps handlers in channels and passes published records to them. Hub::add finds or makes the
 * channel of a key and gives the handler a plain pointer to it, through which
 * Subscription::dispose takes the handler out again. Both ways of delivering go through
 * Channel::walk, which lets handlers subscribe and dispose while it runs.
 */
#include "engine/bus/Hub.h"

#include <algorithm>

#include "engine/base/Log.h"

namespace engine {
namespace detail {

struct Channel final : Shared {
    std::vector<Ref<Handler>> handlers;  // empty places are disposed ones, closed up after the outermost walk
    int walks = 0;
    bool hasGaps = false;

    void remove(Handler& handler) {
        handler.channel = nullptr;
        auto found = std::find_if(handlers.begin(), handlers.end(), [&](const auto& h) { return h.raw() == &handler; });
        if (walks == 0) {
            handlers.erase(found);
        } else {
            *found = nullptr;
            hasGaps = true;
        }
    }

    /// Calls the visitor for each handler that was there at the start and still is when its turn comes.
    template <class Visit>
    void walk(Visit visit) {
        // A handler may dispose the hub, which lets go of this channel in the middle of the walk.
        const Ref<Channel> held(this);
        ++walks;
        // Handlers added meanwhile lie past this count and wait for the next walk. Removal only
        // blanks a place, so when the first of three disposes the second, the third stays at index
        // 2.
        const size_t count = handlers.size();
        for (size_t i = 0; i < count; ++i)
            if (const Ref<Handler> handler = handlers[i]) visit(*handler);
        if (--walks == 0 && hasGaps) {
            std::erase_if(handlers, [](const auto& h) { return !h.raw(); });
            hasGaps = false;
        }
    }
};

uint32_t nextChannelType() {
    static uint32_t last = 0;
    return ++last;
}

}  // namespace detail

void Subscription::dispose() {
    const Ref<detail::Handler> handler = std::exchange(handler_, nullptr);
    if (handler && handler->channel) handler->channel->remove(*handler);
}

void Subscriptions::dispose() {
    for (Subscription& subscription : std::exchange(all_, {})) subscription.dispose();
}

Subscription Hub::add(uint64_t key, Ref<detail::Handler> handler) {
    Ref<detail::Channel>& channel = channels_[key];
    if (!channel) channel = make<detail::Channel>();
    // Not counted: the channel already holds the handler, and a Ref back would keep both alive for
    // good.
    handler->channel = channel.raw();
    channel->handlers.push_back(handler);
    return Subscription(std::move(handler));
}

void Hub::deliver(uint64_t key, const void* record) {
    const auto found = channels_.find(key);
    if (found == channels_.end()) return;
    found->second->walk([&](detail::Handler& handler) {
        try {
            run(handler.call(record));
        } catch (...) {
            log::exception("a message handler failed");
        }
    });
}

Task<> Hub::deliverAndWait(uint64_t key, const void* record, Token token) {
    token.throwIfCancelled();
    const auto found = channels_.find(key);
    if (found == channels_.end()) co_return;

    std::exception_ptr failure;
    // Call it inside a catch block. Of three failures the first is kept for the caller and two are
    // logged.
    auto note = [&failure] {
        if (failure)
            log::exception("a message handler failed");
        else
            failure = std::current_exception();
    };
    std::vector<Task<>> tasks;
    found->second->walk([&](detail::Handler& handler) {
        try {
            if (Task<> task = handler.call(record)) tasks.push_back(std::move(task));
        } catch (...) {
            note();
        }
    });
    for (const Task<>& task : tasks) {
        try {
            co_await task;
        } catch (...) {
            note();
        }
    }
    if (failure) std::rethrow_exception(failure);
    token.throwIfCancelled();
}

void Hub::dispose() {
    // Loops over a copy, because remove erases from the channel's own list when no walk is on.
    for (auto& [key, channel] : std::exchange(channels_, {}))
        for (const Ref<detail::Handler>& handler : std::vector(channel->handlers))
            if (handler) channel->remove(*handler);
}

}  // namespace engine
