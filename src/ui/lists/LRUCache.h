#pragma once
#include <functional>
#include <list>
#include <unordered_map>

namespace Runtime {

template <class TKey, class TValue>
struct LRUCacheItem {
    TKey key;
    TValue value;
};

/// Keeps what was used last. What it drops to make room, or when it is cleared, goes to the drop action.
template <class TKey, class TValue>
class LRUCache {
public:
    using Items = std::list<LRUCacheItem<TKey, TValue>>;
    using DropAction = std::function<void(const TKey&, const TValue&)>;

    /// A negative capacity has no limit.
    LRUCache(DropAction destroyAction, int newCapacity) : onDestroy(std::move(destroyAction)), capacity(newCapacity) {}
    LRUCache(const LRUCache&) = delete;
    LRUCache& operator=(const LRUCache&) = delete;

    int Count() const { return int(lruList.size()); }
    const Items& Entries() const { return lruList; }  ///< the least recent first

    /// Makes it the most recent. An absent key answers the empty value.
    TValue Get(const TKey& key) {
        const auto found = cacheMap.find(key);
        if (found == cacheMap.end()) return {};
        lruList.splice(lruList.end(), lruList, found->second);
        return found->second->value;
    }
    /// Leaves the order as it is.
    bool TryGet(const TKey& key, TValue& value) const {
        const auto found = cacheMap.find(key);
        value = found == cacheMap.end() ? TValue() : found->second->value;
        return found != cacheMap.end();
    }
    /// A key that is there becomes the most recent and keeps its value; the offered one stays the caller's.
    void Add(const TKey& key, TValue value) {
        if (cacheMap.contains(key)) {
            Get(key);
            return;
        }
        cacheMap[key] = lruList.insert(lruList.end(), {key, std::move(value)});
        Trim();
    }
    /// Takes it out without the drop action.
    TValue Remove(const TKey& key) {
        const auto entry = cacheMap.extract(key);
        if (!entry) return {};
        TValue value = std::move(entry.mapped()->value);
        lruList.erase(entry.mapped());
        return value;
    }

    void SetCapacity(int newCapacity) {
        capacity = newCapacity;
        Trim();
    }
    void Clear() {
        while (Count() > 0) RemoveFirst();
    }

private:
    void Trim() {
        while (capacity >= 0 && Count() > capacity) RemoveFirst();
    }
    void RemoveFirst() {
        const TKey key = lruList.front().key;
        const TValue value = Remove(key);
        if (onDestroy) onDestroy(key, value);
    }

    DropAction onDestroy;
    int capacity;
    std::unordered_map<TKey, typename Items::iterator> cacheMap;
    Items lruList;
};

}  // namespace Runtime
