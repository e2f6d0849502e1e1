#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>

namespace {

// Drawing without a graphics card frees megabytes after each frame and wants them again in the next, and a start asks
// for a hundred. Memory that is new to the process costs a fault for every 4 kB, which took up to half of the start.
// So the heap keeps what is freed, and its room, of which only what is used counts, is given out in large pages.
[[maybe_unused]] const bool isHeapReady = [] {
    constexpr int Room = 256 << 20, LargestBlock = 32 << 20, LargePage = 2 << 20;
    mallopt(M_MMAP_THRESHOLD, LargestBlock);
    mallopt(M_TRIM_THRESHOLD, Room);
    mallopt(M_TOP_PAD, Room);
    const auto end = [] { return reinterpret_cast<uintptr_t>(sbrk(0)); };
    const uintptr_t before = end();
    void* volatile block = std::malloc(LargePage);  // makes the heap grow by all of its room
    std::free(block);
    mallopt(M_TOP_PAD, LargePage);
    const uintptr_t low = (before + LargePage - 1) / LargePage * LargePage;
    return low < end() && madvise(reinterpret_cast<void*>(low), end() - low, MADV_HUGEPAGE) == 0;
}();

}  // namespace
