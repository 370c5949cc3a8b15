#pragma once

#include <cstdint>
#include <string>

namespace world {

// Makes a zip archive, the same bytes from the same files.
class Zip {
public:
    void add(const std::string& name, const std::string& bytes, bool isPacked);
    std::string finish();

private:
    void put(std::string& to, uint64_t value, int bytes);

    std::string mContent, mDirectory;
    uint16_t mCount = 0;
};

}  // namespace world
