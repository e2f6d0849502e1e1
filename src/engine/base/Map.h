#pragma once
#include <initializer_list>
#include <list>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "engine/base/Ref.h"

namespace engine {

/// A shared, nullable map that keeps the order in which keys were first put in; saved files rely on it.
/// Absent and empty are two states, as with List. Addresses of values stay valid until the key is removed.
template <class Key, class Value>
class Map {
public:
    using Entry = std::pair<const Key, Value>;
    using Entries = std::list<Entry>;

    Map() = default;
    Map(std::initializer_list<Entry> entries) : body_(new Body) {
        for (const Entry& entry : entries) (*this)[entry.first] = entry.second;
    }
    static Map make() {
        Map map;
        map.body_ = new Body;
        return map;
    }

    explicit operator bool() const { return bool(body_); }
    size_t size() const { return body_->entries.size(); }
    bool empty() const { return body_->entries.empty(); }
    auto begin() const { return body_->entries.begin(); }
    auto end() const { return body_->entries.end(); }

    /// The value of a key, or none.
    Value* find(const Key& key) const {
        auto found = body_->index.find(key);
        return found == body_->index.end() ? nullptr : &found->second->second;
    }
    bool contains(const Key& key) const { return body_->index.contains(key); }
    /// The value of a key; a new key gets a zero value at the end.
    Value& operator[](const Key& key) const {
        if (Value* value = find(key)) return *value;
        body_->entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple());
        body_->index.emplace(key, std::prev(body_->entries.end()));
        return body_->entries.back().second;
    }
    /// The value of a key that must be there.
    Value& at(const Key& key) const {
        if (Value* value = find(key)) return *value;
        throw std::out_of_range("no such key in a map");
    }
    bool remove(const Key& key) const {
        auto found = body_->index.find(key);
        if (found == body_->index.end()) return false;
        body_->entries.erase(found->second);
        body_->index.erase(found);
        return true;
    }
    void clear() const {
        body_->index.clear();
        body_->entries.clear();
    }

    friend bool operator==(const Map& a, const Map& b) { return a.body_ == b.body_; }

private:
    struct Body : Shared {
        Entries entries;
        std::unordered_map<Key, typename Entries::iterator> index;
    };
    Ref<Body> body_;
};

}  // namespace engine
