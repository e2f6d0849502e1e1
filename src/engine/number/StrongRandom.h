#pragma once
#include <string>

namespace engine {

/// At most 256 bytes that nobody can foresee, from the operating system.
std::string strongBytes(size_t count);
/// Lower-case letters and digits that nobody can foresee.
std::string randomId(size_t length);
/// "123e4567-e89b-42d3-a456-426614174000"
std::string newGuid();

}  // namespace engine
