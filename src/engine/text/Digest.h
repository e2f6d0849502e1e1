#pragma once
#include <string>
#include <string_view>

namespace engine {

enum class Digest { Md5, Sha256, Sha512 };

/// The digest of the bytes in lower-case hexadecimal digits.
std::string digest(std::string_view bytes, Digest kind = Digest::Sha256);
/// Two lower-case hexadecimal digits a byte.
std::string hexText(std::string_view bytes);

}  // namespace engine
