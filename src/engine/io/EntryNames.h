#pragma once

#include <cstddef>
#include <string>

namespace engine {

// The archive library refuses every name with a backslash or a colon. So in the memory from which
// it reads a zip file, other characters stand for them.
void disguiseNames(char* zip, size_t size);
std::string disguised(std::string name);
std::string undisguised(std::string name);

}  // namespace engine
