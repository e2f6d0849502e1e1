#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

namespace engine::log {

enum class Level { Info, Warning, Error };

void info(std::string_view message);
void warning(std::string_view message);
void error(std::string_view message);
/// The failure that is being handled, with where it was caught. Call inside a catch block.
void exception(std::string_view where);
void exception(std::string_view where, std::exception_ptr failure);

using Sink = std::function<void(Level, std::string_view)>;
/// Replaces where messages go (standard error at first) and answers the sink before it.
Sink setSink(Sink sink);

/// How many warnings and errors there were since the start; tests compare it.
int troubles();

}  // namespace engine::log
