#include "Allocations.h"

#include <cstdlib>

thread_local size_t gAllocations = 0;

void* operator new(size_t size) {
    ++gAllocations;
    return std::malloc(size);
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
