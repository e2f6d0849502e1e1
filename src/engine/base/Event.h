#pragma once
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

void reportListenerFailure();  // logs the exception being handled

/// Listeners that are called in the order they were added. A call walks a snapshot: one added meanwhile waits
/// for the next call, one removed meanwhile still runs. One that throws is logged and the next one runs.
template <class... Arguments>
class Event {
public:
    using Listener = std::function<void(Arguments...)>;

    int add(Listener listener) {
        auto copy = listeners_ ? std::make_shared<List>(*listeners_) : std::make_shared<List>();
        copy->emplace_back(++lastId_, std::move(listener));
        listeners_ = std::move(copy);
        return lastId_;
    }
    /// A routine would outlive its captures, and nobody would hear of its failure. Write
    /// `add([this] { run(Member()); })`.
    template <class Routine>
        requires requires { typename std::invoke_result_t<Routine&, Arguments...>::promise_type; }
    int add(Routine) = delete;
    void remove(int id) {
        if (!listeners_) return;
        auto copy = std::make_shared<List>(*listeners_);
        std::erase_if(*copy, [id](const auto& entry) { return entry.first == id; });
        listeners_ = std::move(copy);
    }
    void removeAll() { listeners_ = nullptr; }
    bool empty() const { return !listeners_ || listeners_->empty(); }

    void operator()(Arguments... arguments) const {
        const auto snapshot = listeners_;
        if (!snapshot) return;
        for (const auto& [id, listener] : *snapshot) {
            try {
                listener(arguments...);
            } catch (...) {
                reportListenerFailure();
            }
        }
    }

private:
    using List = std::vector<std::pair<int, Listener>>;
    std::shared_ptr<const List> listeners_;
    int lastId_ = 0;
};

}  // namespace engine
