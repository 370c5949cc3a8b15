#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string gzip(std::string_view bytes);
// Nothing if it isn't whole gzip data, or would give more than `limit` bytes.
std::optional<std::string> gunzip(std::string_view packed, size_t limit);

}  // namespace engine
