#pragma once
#include <cstdint>

/// How often memory was asked for since the start.
uint64_t allocations();
