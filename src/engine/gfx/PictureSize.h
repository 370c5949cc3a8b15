#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

// What a picture's file claims.
struct PictureSize {
    int64_t width = 0, height = 0;
    bool isPossible() const;  // for a texture
};

// Known before decoding, which would take the memory for any size. Nothing for what is neither a
// whole PNG nor a whole JPEG.
std::optional<PictureSize> sizeOfPicture(std::string_view bytes);

}  // namespace engine
