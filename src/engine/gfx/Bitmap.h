#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A picture in memory: rows from the top, each pixel a Color::packed whose colour has been
// multiplied with its alpha, as everything that is drawn.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;
    bool isOpaque = false;  // known to have no pixel that shows what is behind

    Bitmap() = default;
    Bitmap(int width, int height, uint32_t fill = 0)
        : width(width), height(height), pixels(static_cast<size_t>(width) * height, fill) {}
    // Counted from the upper left corner.
    uint32_t& at(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    uint32_t at(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
};

// Reads a PNG, JPEG or other usual picture; callable from any thread. What is damaged, or larger
// than a texture may be, gives nothing and says why.
std::optional<Bitmap> decodePicture(std::string_view bytes, std::string& error);

std::string encodePng(const Bitmap& bitmap);
// False, and a line in the log, when the file can't be written.
bool savePng(const Bitmap& bitmap, const std::string& path);

}  // namespace engine
