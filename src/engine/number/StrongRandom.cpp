/*
 * Draws bytes from the operating system and spells them as letters and digits or as a version 4
 * GUID; a failed draw throws.
 */
#include "engine/number/StrongRandom.h"

#include <sys/random.h>

#include <stdexcept>

#include "engine/text/Digest.h"

namespace engine {

std::string strongBytes(size_t count) {
    std::string bytes(count, '\0');
    if (getentropy(bytes.data(), count) != 0) throw std::runtime_error("the system gives no random numbers");
    return bytes;
}

std::string randomId(size_t length) {
    static constexpr char letters[] = "abcdefghijklmnopqrstuvwxyz0123456789";
    std::string id;
    // Bytes of 252 and more are dropped, so one batch may not be enough.
    while (id.size() < length)
        for (const char byte : strongBytes(64))
            if (uint8_t(byte) < 252 && id.size() < length) id += letters[uint8_t(byte) % 36];  // 252 = 7 × 36
    return id;
}

std::string newGuid() {
    std::string bytes = strongBytes(16);
    bytes[6] = char((bytes[6] & 0x0f) | 0x40);  // "random", as others expect to see it
    bytes[8] = char((bytes[8] & 0x3f) | 0x80);
    std::string guid = hexText(bytes);
    // From back to front, so that a dash doesn't shift the places still to come.
    for (const size_t at : {20, 16, 12, 8}) guid.insert(at, 1, '-');
    return guid;
}

}  // namespace engine
