#include "engine/base/Heap.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>

namespace {

struct Room {
    void* start = nullptr;
    size_t size = 0;
};

// Drawing without a graphics card frees megabytes after each frame and wants them again in the next, and a start asks
// for a hundred. Memory that is new to the process costs a fault for every 4 kB, which took up to half of the start.
// So the heap keeps what is freed, and its room, of which only what is used counts, is given out in large pages.
const Room room = [] {
    constexpr int Size = 128 << 20, LargestBlock = 32 << 20, LargePage = 2 << 20;
    mallopt(M_MMAP_THRESHOLD, LargestBlock);
    mallopt(M_TRIM_THRESHOLD, Size);
    mallopt(M_TOP_PAD, Size);
    const auto end = [] { return reinterpret_cast<uintptr_t>(sbrk(0)); };
    const uintptr_t before = end();
    void* volatile block = std::malloc(LargePage);  // makes the heap grow by all of its room
    std::free(block);
    mallopt(M_TOP_PAD, LargePage);
    const uintptr_t low = (before + LargePage - 1) / LargePage * LargePage;
    if (low >= end()) return Room();
    const Room made{reinterpret_cast<void*>(low), end() - low};
    madvise(made.start, made.size, MADV_HUGEPAGE);
    return made;
}();

}  // namespace

void engine::returnFreeMemory() {
    if (room.size) madvise(room.start, room.size, MADV_NOHUGEPAGE);  // else the system soon fills the gaps again
    malloc_trim(0);
}
