#pragma once
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/task/Cancel.h"
#include "engine/task/Task.h"

namespace engine {

namespace detail {

struct Channel;

struct Handler : Shared {
    Channel* channel = nullptr;  // none once disposed
    /// Answers no task when the handler doesn't wait.
    virtual Task<> call(const void* record) = 0;
};

template <class T>
inline constexpr bool isTask = false;
template <class T>
inline constexpr bool isTask<Task<T>> = true;

template <class Record, class Function>
struct HandlerOf final : Handler {
    Function function;
    explicit HandlerOf(Function f) : function(std::move(f)) {}

    decltype(auto) invoke(const Record& record) {
        if constexpr (std::is_invocable_v<Function&, const Record&>)
            return std::invoke(function, record);
        else
            return std::invoke(function);
    }
    Task<> call(const void* record) override {
        const Record& typed = *static_cast<const Record*>(record);
        if constexpr (isTask<decltype(invoke(typed))>) {
            return callAsync(this, typed);
        } else {
            invoke(typed);
            return {};
        }
    }
    // Holds the function's captures and the record until the routine ends.
    static Task<> callAsync(Ref<HandlerOf> self, Record record) { co_await self->invoke(record); }
};

uint32_t nextChannelType();

template <class Scope, class Record>
uint64_t channelKey(Scope scope) {
    static const uint32_t type = nextChannelType();
    if constexpr (std::is_enum_v<Scope>) return uint64_t(type) << 32 | uint32_t(scope);
    static_assert(std::is_enum_v<Scope> || std::is_empty_v<Scope>,
                  "a scope is an empty type or a value of an enumeration");
    return uint64_t(type) << 32;
}

}  // namespace detail

/// What subscribing answers. Letting it go changes nothing; keep it in Subscriptions for that.
class Subscription {
public:
    Subscription() = default;
    void dispose();  ///< removes the handler; twice is harmless

private:
    friend class Hub;
    explicit Subscription(Ref<detail::Handler> handler) : handler_(std::move(handler)) {}
    Ref<detail::Handler> handler_;
};

/// A subscriber's own subscriptions. They end with it, or at dispose().
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { dispose(); }

    void add(Subscription subscription) { all_.push_back(std::move(subscription)); }
    void operator+=(Subscription subscription) { add(std::move(subscription)); }
    void dispose();
    bool empty() const { return all_.empty(); }

private:
    std::vector<Subscription> all_;
};

/// Publish and subscribe. A channel is a scope together with a record type; a scope is an empty type or one value of
/// an enumeration. Handlers run in the order in which they subscribed, inside the publishing call.
///
///     subscriptions += hub.subscribe<StallSold>(DataScope{}, [this](const StallSold& sold) { … });
///     hub.publish(DataScope{}, StallSold{3});
class Hub {
public:
    Hub() = default;
    Hub(const Hub&) = delete;
    Hub& operator=(const Hub&) = delete;
    ~Hub() { dispose(); }

    /// The handler takes the record or nothing, and may be a routine that waits.
    template <class Record, class Scope, class Function>
    Subscription subscribe(Scope scope, Function handler) {
        return add(detail::channelKey<Scope, Record>(scope),
                   make<detail::HandlerOf<Record, Function>>(std::move(handler)));
    }

    /// Doesn't wait for routines; their failures are logged. A cancelled token: nobody is called.
    template <class Record, class Scope>
    void publish(Scope scope, const Record& record, const Token& token = {}) {
        if (!token.isCancelled()) deliver(detail::channelKey<Scope, Record>(scope), &record);
    }

    /// Ends with the last handler, and then reports the first failure.
    template <class Record, class Scope>
    Task<> publishAsync(Scope scope, const Record& record, Token token = {}) {
        return deliverAndWait(detail::channelKey<Scope, Record>(scope), &record, std::move(token));
    }

    /// Drops every subscription.
    void dispose();

private:
    Subscription add(uint64_t channel, Ref<detail::Handler> handler);
    void deliver(uint64_t channel, const void* record);
    Task<> deliverAndWait(uint64_t channel, const void* record, Token token);

    std::unordered_map<uint64_t, Ref<detail::Channel>> channels_;
};

}  // namespace engine
