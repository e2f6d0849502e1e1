/*
 * Replaces the global operator new to count allocations for the whole program and runs the
 * benchmarks; freeing does not lower the count.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

#include "Allocations.h"

static uint64_t allocationCount = 0;

uint64_t allocations() { return allocationCount; }

void* operator new(size_t size) {
    ++allocationCount;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

BENCHMARK_MAIN();
