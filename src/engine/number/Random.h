#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// A source of chance that gives the same numbers for the same seed on every machine and in every version: all
/// players of one table must see the same rivals.
class SeededRandom {
public:
    explicit SeededRandom(uint64_t seed) : state_(seed) {}

    int range(int from, int below);     ///< from `from` up to, not including, `below`; `from` when they are equal
    float range(float from, float to);  ///< both ends are possible
    float value() { return range(0.f, 1.f); }
    vec2 insideUnitCircle();
    vec3 onUnitSphere();

private:
    uint64_t next();
    uint64_t state_;
};

/// The shared source for everything that players can't foresee. It starts from the system's own randomness; only tests
/// seed it.
class Random {
public:
    static int range(int from, int below) { return source().range(from, below); }
    static float range(float from, float to) { return source().range(from, to); }
    static float value() { return source().value(); }
    static vec2 insideUnitCircle() { return source().insideUnitCircle(); }
    static vec3 onUnitSphere() { return source().onUnitSphere(); }
    static void seed(uint64_t seed) { source() = SeededRandom(seed); }

private:
    static SeededRandom& source();
};

/// Bytes that nobody can guess, for secrets.
std::vector<uint8_t> strongRandom(size_t count);

/// A seed from a text, the same everywhere.
uint32_t stableHash(std::string_view text);

}  // namespace engine
