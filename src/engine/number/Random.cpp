/*
 * Mixes a 64-bit counter into numbers and shapes these into ranges, discs and spheres, with one
 * shared instance seeded on first use; strong bytes come from OpenSSL instead. Each draw advances
 * the state, so the order and number of calls are part of what a seed reproduces.
 */
#include "engine/number/Random.h"

#include <openssl/rand.h>

#include <cmath>
#include <random>
#include <stdexcept>

namespace engine {

uint64_t SeededRandom::next() {  // splitmix64
    uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    return mixed ^ (mixed >> 31);
}

int SeededRandom::range(int from, int below) {
    if (below <= from) return from;
    const uint64_t span = uint64_t(int64_t(below) - from);
    // Scales the upper 32 bits to the span: for range(0, 10), an upper half of 0x80000000 gives 5.
    // Both factors stay below 2^32, so the product fits.
    return int(from + int64_t(((next() >> 32) * span) >> 32));
}

float SeededRandom::range(float from, float to) {
    constexpr uint32_t Highest = (1 << 24) - 1;  // what a float holds exactly
    // 24 bits divided by their highest value, so 1 itself can come out.
    const float part = float(next() >> 40) / float(Highest);
    return from * (1 - part) + to * part;
}

vec2 SeededRandom::insideUnitCircle() {
    // Points in the square's corners are drawn again, which keeps the disc evenly filled.
    while (true) {
        const float x = range(-1.f, 1.f), y = range(-1.f, 1.f);
        if (x * x + y * y <= 1) return {x, y};
    }
}

vec3 SeededRandom::onUnitSphere() {
    // Bands of equal height on a sphere have equal area, so an even height spreads the points
    // evenly.
    const float height = range(-1.f, 1.f), angle = range(0.f, 6.2831855f);
    const float radius = std::sqrt(1 - height * height);
    return {radius * std::cos(angle), radius * std::sin(angle), height};
}

SeededRandom& Random::source() {
    static SeededRandom shared = [] {
        std::random_device device;
        return SeededRandom(uint64_t(device()) << 32 | device());
    }();
    return shared;
}

std::vector<uint8_t> strongRandom(size_t count) {
    std::vector<uint8_t> bytes(count);
    if (RAND_bytes(bytes.data(), int(count)) != 1) throw std::runtime_error("the system gives no random bytes");
    return bytes;
}

uint32_t stableHash(std::string_view text) {  // FNV-1a
    uint32_t hash = 2166136261;
    for (const char c : text) hash = (hash ^ uint8_t(c)) * 16777619;
    return hash;
}

}  // namespace engine
