#pragma once

#include <malloc.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <vector>

// Megabytes that the process has asked for and not given back. The software driver keeps its
// textures there, too.
inline double heapInUse() {
    struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// While it lives, the heap is like a new process's: what earlier games have freed is back with the
// system, and the holes that they left aren't offered to the next.
class FreshHeap {
public:
    FreshHeap() {
        malloc_trim(0);
        for (size_t size = mallinfo2().arena; mallinfo2().arena == size;)
            mPlugs.push_back(std::malloc(kPlug));
    }
    ~FreshHeap() {
        for (void* plug : mPlugs) std::free(plug);
    }
    FreshHeap(const FreshHeap&) = delete;
    FreshHeap& operator=(const FreshHeap&) = delete;

    double plugged() const { return static_cast<double>(mPlugs.size() * kPlug) / 1e6; }

private:
    static constexpr size_t kPlug = 1 << 20;
    std::vector<void*> mPlugs;
};

// Megabytes of the machine's memory that it takes, with its code and what the allocator holds back.
inline double resident() {
    double all = 0, pages = 0;
    std::ifstream("/proc/self/statm") >> all >> pages;
    return pages * static_cast<double>(getpagesize()) / 1e6;
}
