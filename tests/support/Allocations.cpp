/*
 * Replaces the plain global new and delete by malloc and free and counts each request, across all
 * threads.
 */
#include "support/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace {
std::atomic<size_t> count = 0;
}

size_t allocations() { return count; }

#if !__has_feature(address_sanitizer)
void* operator new(size_t size) {
    ++count;
    // malloc(0) may answer null, which would pass for a lack of memory, so one byte is requested.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void* operator new[](size_t size) { return operator new(size); }
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete[](void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
void operator delete[](void* memory, size_t) noexcept { std::free(memory); }
#endif
