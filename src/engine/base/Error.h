#pragma once
#include <stdexcept>
#include <string>

namespace engine {

/// A mistake in what the program was given: a switch, a file, a template. Shown as one line.
class InputError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What a cancelled wait throws. No std::exception on purpose: it passes through every handler that logs or
/// swallows failures, and whoever starts a task without waiting for it drops it silently.
struct Cancelled {};

/// An empty reference was used.
class NullReference : public std::logic_error {
public:
    using std::logic_error::logic_error;
};

}  // namespace engine
