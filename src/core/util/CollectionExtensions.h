/*
 * Small templates for looking up values in maps and for picking from or shuffling lists, with the
 * randomness taken from `engine::Random`.
 */
#pragma once
#include <stdexcept>
#include <utility>

#include "engine/base/Map.h"
#include "engine/number/Random.h"

namespace Runtime {

struct CollectionExtensions {
    template <class Key, class Value>
    static void Replace(const engine::Map<Key, Value>& map, const Key& key, Value value) {
        map[key] = std::move(value);
    }
    /// Changes nothing when the key is missing.
    template <class Key, class Value>
    static Value GetValueOrDefault(const engine::Map<Key, Value>& map, const Key& key) {
        const Value* value = map.find(key);
        return value ? *value : Value{};
    }
    // Throws on an empty list, which has no element to return. The result may be a reference into
    // the list, so it should not outlive it.
    template <class Container>
    static decltype(auto) GetRandomFromList(const Container& list) {
        if (list.size() == 0) throw std::out_of_range("a random element of an empty list");
        return list[size_t(engine::Random::range(0, int(list.size())))];
    }
    template <class Container>
    static void Shuffle(Container& list) {
        for (int n = int(list.size()); n > 1;) {
            // The draw uses the old `n` and the swap the lowered one: at 5 elements the bound is 5
            // and the slot filled is index 4. Lists of one or none are left alone.
            const int k = engine::Random::range(0, n--);
            std::swap(list[size_t(k)], list[size_t(n)]);
        }
    }
};

}  // namespace Runtime
