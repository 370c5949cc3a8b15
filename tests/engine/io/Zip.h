#pragma once

#include <zlib.h>

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// The bytes of a zip file with these entries (path, content), stored as they are.
inline std::string zipOf(const std::vector<std::pair<std::string, std::string>>& entries) {
    auto number = [](uint32_t value, int size) {
        std::string bytes;
        for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> 8 * i);
        return bytes;
    };
    std::string files, directory;
    for (const auto& [path, content] : entries) {
        auto size = static_cast<uint32_t>(content.size());
        auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(content.data()), content.size());
        // Version, flags, method, time, date, checksum, both sizes, lengths of the name and the
        // rest.
        std::string about = number(20, 2) + number(0, 2) + number(0, 2) + number(0, 2) +
                            number(0x21, 2) + number(static_cast<uint32_t>(sum), 4) +
                            number(size, 4) + number(size, 4) +
                            number(static_cast<uint32_t>(path.size()), 2) + number(0, 2);
        directory += "PK\1\2" + number(20, 2) + about + number(0, 2) + number(0, 2) + number(0, 2) +
                     number(0, 4) + number(static_cast<uint32_t>(files.size()), 4) + path;
        files += "PK\3\4" + about + path + content;
    }
    auto count = number(static_cast<uint32_t>(entries.size()), 2);
    return files + directory + "PK\5\6" + number(0, 4) + count + count +
           number(static_cast<uint32_t>(directory.size()), 4) +
           number(static_cast<uint32_t>(files.size()), 4) + number(0, 2);
}
