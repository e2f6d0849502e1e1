#pragma once

namespace engine {

/// The whole of main(): a mistake in what the program was given ends it with one line and the exit code 2.
int runApplication(int count, const char* const* arguments);

}  // namespace engine
