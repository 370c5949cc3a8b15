/*
 * Replaces the global operator new and delete, counting the calls to new per thread and summing
 * the sizes of blocks that server threads asked for. The mark lies in the block itself, so a block
 * that another thread frees is still taken off the right total.
 */
#include "Allocations.h"

#include <malloc.h>
#include <sys/prctl.h>

#include <atomic>
#include <cstdlib>
#include <string_view>

thread_local size_t gAllocations = 0;

namespace {

std::atomic<size_t> gOfServers = 0;

bool isServersThread() {
    thread_local const bool isNamedSo = [] {
        char name[16] = "";
        prctl(PR_GET_NAME, name);
        return std::string_view(name).starts_with("world ");
    }();
    return isNamedSo;
}

}  // namespace

double heapOfServers() {
    return static_cast<double>(gOfServers) / 1e6;
}

// A block's last byte says whose it is.
void* operator new(size_t size) {
    ++gAllocations;
    // One byte more than asked for keeps the mark behind the caller's own bytes.
    auto* block = static_cast<char*>(std::malloc(size + 1));
    size_t length = malloc_usable_size(block);
    if ((block[length - 1] = isServersThread())) gOfServers += length;
    return block;
}
void operator delete(void* block) noexcept {
    if (!block) return;
    size_t length = malloc_usable_size(block);
    if (static_cast<char*>(block)[length - 1]) gOfServers -= length;
    std::free(block);
}
void operator delete(void* block, size_t) noexcept {
    operator delete(block);
}
