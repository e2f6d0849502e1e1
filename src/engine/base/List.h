#pragma once
#include <algorithm>
#include <deque>
#include <initializer_list>
#include <stdexcept>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

/// A shared, nullable list: copies of the handle see the same items, and "absent" differs from "empty".
/// Reading or changing an absent list throws; a default-made List is absent, `List<T>::make()` is empty.
template <class T>
class List {
public:
    // A vector of flags has no addressable items, hence the deque.
    using Items = std::conditional_t<std::is_same_v<T, bool>, std::deque<bool>, std::vector<T>>;

    List() = default;
    List(std::initializer_list<T> items) : body_(new Body) { body_->items.assign(items.begin(), items.end()); }
    static List make(Items items = {}) {
        List list;
        list.body_ = new Body;
        list.body_->items = std::move(items);
        return list;
    }

    explicit operator bool() const { return bool(body_); }
    Items& items() const { return body_->items; }
    Items* operator->() const { return &body_->items; }

    size_t size() const { return items().size(); }
    bool empty() const { return items().empty(); }
    auto begin() const { return items().begin(); }
    auto end() const { return items().end(); }
    T& operator[](size_t index) const {
        if (index >= size()) throw std::out_of_range("list index " + std::to_string(index));
        return items()[index];
    }
    void add(T item) const { items().push_back(std::move(item)); }
    void clear() const { items().clear(); }
    bool contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
    /// Removes the first equal item; false when there was none.
    bool remove(const T& item) const {
        auto found = std::find(begin(), end(), item);
        if (found == end()) return false;
        items().erase(found);
        return true;
    }

    /// Whether both handles hold the very same list.
    friend bool operator==(const List& a, const List& b) { return a.body_ == b.body_; }

private:
    struct Body : Shared {
        Items items;
    };
    Ref<Body> body_;
};

}  // namespace engine
