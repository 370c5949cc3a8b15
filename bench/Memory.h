#pragma once

#include <malloc.h>
#include <unistd.h>

#include <fstream>

// Megabytes that the process has asked for and not given back. The software driver keeps its
// textures there, too.
inline double heapInUse() {
    struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// Megabytes of the machine's memory that it takes, with its code and what the allocator holds back.
inline double resident() {
    double all = 0, pages = 0;
    std::ifstream("/proc/self/statm") >> all >> pages;
    return pages * static_cast<double>(getpagesize()) / 1e6;
}
