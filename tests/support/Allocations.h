#pragma once
#include <cstddef>

/// How often memory was asked for since the start. Always 0 in the build with sanitizers, which watch over it instead.
size_t allocations();
