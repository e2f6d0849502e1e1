/*
 * Computes digests with OpenSSL and writes bytes as hexadecimal text.
 */
#include "engine/text/Digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {

std::string hexText(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(bytes.size() * 2);
    // Without the casts, bytes from 0x80 up could be negative and index before the table. 0xE9
    // gives 14 and 9, so "e9".
    for (const char byte : bytes) text += {digits[uint8_t(byte) >> 4], digits[uint8_t(byte) & 15]};
    return text;
}

std::string digest(std::string_view bytes, Digest kind) {
    // In the order of the Digest enumerators, which serve as indexes.
    const EVP_MD* const algorithms[] = {EVP_md5(), EVP_sha256(), EVP_sha512()};
    char result[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(result), &size, algorithms[int(kind)],
                    nullptr))
        throw std::runtime_error("no digest could be made");
    return hexText({result, size});
}

}  // namespace engine
