/*
 * Swaps the backslash and the colon for the control characters 1 and 2, and back, by one table for
 * both directions. disguiseNames() changes a zip's directory in place, one byte for one, so that
 * no length or offset moves. A path to look up in it then has to go through disguised(), and a
 * listed one through undisguised().
 */
#include "engine/io/EntryNames.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace engine {
namespace {

constexpr std::pair<char, char> kDisguises[] = {{'\\', '\1'}, {':', '\2'}};

// Little-endian, as zip stores its numbers: the bytes 34 12 give 0x1234, since the last one is
// taken first.
size_t numberAt(const char* place, int bytes) {
    size_t number = 0;
    while (bytes-- > 0) number = number << 8 | static_cast<unsigned char>(place[bytes]);
    return number;
}

}  // namespace

// Through the directory at the end of the file, as far as that is whole.
void disguiseNames(char* zip, size_t size) {
    constexpr size_t kEntry = 46, kEnd = 22;  // without the names and the like
    size_t end = std::string_view(zip, size).rfind("PK\5\6");
    if (end == std::string_view::npos || size - end < kEnd) return;
    size_t left = numberAt(zip + end + 12, 4);
    if (left > end) return;
    for (char* entry = zip + end - left; left >= kEntry;) {
        size_t name = numberAt(entry + 28, 2);
        size_t length = kEntry + name + numberAt(entry + 30, 2) + numberAt(entry + 32, 2);
        // Comes before the replacing: an entry that claims more than is left ends the walk, so
        // nothing beyond the directory is changed.
        if (!std::string_view(entry, left).starts_with("PK\1\2") || length > left) return;
        for (auto [from, to] : kDisguises)
            std::replace(entry + kEntry, entry + kEntry + name, from, to);
        entry += length;
        left -= length;
    }
}

std::string disguised(std::string name) {
    for (auto [from, to] : kDisguises) std::ranges::replace(name, from, to);
    return name;
}

std::string undisguised(std::string name) {
    for (auto [from, to] : kDisguises) std::ranges::replace(name, to, from);
    return name;
}

}  // namespace engine
