#include "engine/gfx/Bitmap.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>

#include "engine/core/Log.h"
#include "engine/gfx/PictureSize.h"
#include "engine/io/Files.h"

namespace engine {
namespace {

constexpr int kLongestSide = 8192;
constexpr int64_t kMostPixels = 32 << 20;
constexpr int kMostScans = 100;  // each goes over the whole JPEG; progressive ones have some ten
constexpr int kMostTexts = 20;   // of a PNG: each may unpack to 8 MB

uint32_t number(std::string_view bytes, size_t at, int length) {
    uint32_t value = 0;
    for (int i = 0; i < length; ++i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
    return value;
}

// The length after the marker begins with a zero. Without that, it also occurs by chance in what
// phones append to a photo.
bool hasTooManyScans(std::string_view jpeg) {
    constexpr std::string_view kScan("\xff\xda\0", 3);
    int count = 0;
    for (size_t at = 0; (at = jpeg.find(kScan, at)) != jpeg.npos; at += kScan.size()) {
        if (++count > kMostScans) return true;
    }
    return false;
}

// The decoder for JPEG fills what a cut file lacks with grey, so its end must be there.
std::optional<PictureSize> jpegSize(std::string_view bytes) {
    PictureSize size;
    for (size_t at = 2; at + 9 < bytes.size();) {
        uint32_t marker = number(bytes, at, 2);
        // Those without a length have no place here. They would hide another size, or another kind
        // of picture, from this, but not from the decoder.
        if (marker <= 0xff01 || (marker >= 0xffd0 && marker <= 0xffd9)) return {};
        if (marker == 0xffff) {  // padding
            ++at;
            continue;
        }
        uint32_t length = number(bytes, at + 2, 2);
        if (length < 2) return {};
        bool isFrame = marker >= 0xffc0 && marker <= 0xffcf && marker != 0xffc4 &&
                       marker != 0xffc8 && marker != 0xffcc;
        if (isFrame) size = {number(bytes, at + 7, 2), number(bytes, at + 5, 2)};
        if (marker == 0xffda) {
            if (bytes.find("\xff\xd9", at + 2 + length) == bytes.npos) return {};
            if (hasTooManyScans(bytes.substr(at))) return {};
            return size;
        }
        at += 2 + length;
    }
    return {};
}

// Both pairs of bytes at once, each rounded exactly.
uint32_t premultiplied(uint32_t pixel) {
    uint32_t alpha = pixel >> 24;
    uint32_t redBlue = (pixel & 0xff00ff) * alpha + 0x800080;
    uint32_t green = (pixel >> 8 & 0xff) * alpha + 0x80;
    redBlue = (redBlue + (redBlue >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
    green = (green + (green >> 8)) & 0xff00;
    return redBlue | green | alpha << 24;
}

// The decoder for PNG isn't told where the file ends, and works through any length that a chunk
// claims. Texts and colour profiles may be packed, and it unpacks all that come before the pixels.
bool areChunksWhole(std::string_view png) {
    constexpr size_t kSignature = 8, kFrame = 12;  // of a chunk: its length, name and checksum
    int texts = 0;
    for (size_t at = kSignature; at + kFrame <= png.size(); at += kFrame + number(png, at, 4)) {
        std::string_view name = png.substr(at + 4, 4);
        if (name == "IEND") return true;
        if ((name == "zTXt" || name == "iTXt" || name == "iCCP") && ++texts > kMostTexts)
            return false;
    }
    return false;
}

uint32_t straight(uint32_t pixel) {
    uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255) return pixel;
    auto part = [&](int shift) {
        return std::min(255u, ((pixel >> shift & 0xff) * 255 + alpha / 2) / alpha) << shift;
    };
    return part(0) | part(8) | part(16) | alpha << 24;
}

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// The decoder of Debian 12 gives a grey PNG with a colour that stands for "clear" as pairs of grey
// and alpha, which is all or nothing, and calls that a format with colours.
Bitmap fromPairs(const SDL_Surface& pairs) {
    Bitmap bitmap(pairs.w, pairs.h);
    for (int y = 0; y < pairs.h; ++y) {
        auto pair = static_cast<const uint8_t*>(pairs.pixels) + y * pairs.pitch;
        for (int x = 0; x < pairs.w; ++x, pair += 2)
            if (pair[1]) bitmap.at(x, y) = 0xff000000 | pair[0] * 0x010101u;
    }
    return bitmap;
}

size_t append(SDL_RWops* stream, const void* bytes, size_t size, size_t count) {
    static_cast<std::string*>(stream->hidden.unknown.data1)
        ->append(static_cast<const char*>(bytes), size * count);
    return count;
}

}  // namespace

bool PictureSize::isPossible() const {
    return width >= 1 && height >= 1 && width <= kLongestSide && height <= kLongestSide &&
           width * height <= kMostPixels;
}

std::optional<PictureSize> sizeOfPicture(std::string_view bytes) {
    // A chunk that the decoder doesn't know might stand before the one with the size.
    constexpr std::string_view kPng("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);
    if (bytes.starts_with(kPng) && bytes.size() >= 24) {
        return PictureSize{number(bytes, 16, 4), number(bytes, 20, 4)};
    }
    if (bytes.starts_with("\xff\xd8")) return jpegSize(bytes);
    return {};
}

std::optional<Bitmap> decodePicture(std::string_view bytes, std::string& error) {
    auto fail = [&](std::string reason) {
        error = std::move(reason);
        return std::nullopt;
    };
    std::optional<PictureSize> size = sizeOfPicture(bytes);
    if (!size) return fail("neither a whole PNG nor a whole JPEG picture");
    if (!size->isPossible()) {
        return fail(text("a picture of ", size->width, " x ", size->height, " pixels"));
    }
    [[maybe_unused]] static const int isReady =
        IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // for all threads
    if (bytes.starts_with("\x89PNG") && !areChunksWhole(bytes))
        return fail("damaged: it has no end, or too many texts");
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
    if (read && read->format->BytesPerPixel == 2) return fromPairs(*read);
    // Only a palette, or a colour that stands for "clear", needs a copy in between.
    if (read && (read->format->palette || SDL_HasColorKey(read.get()))) {
        read.reset(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
    }
    if (!read) return fail(text("damaged: ", SDL_GetError()));
    // A JPEG in printing colours comes raw, under the name of another format: red, green and blue
    // are still to be darkened by the last byte, as if that were their alpha.
    const bool hasAlpha = SDL_ISPIXELFORMAT_ALPHA(read->format->format);
    const bool isForPrint = hasAlpha && bytes.starts_with("\xff\xd8");
    Bitmap bitmap(read->w, read->h);
    if (SDL_ConvertPixels(read->w, read->h,
                          isForPrint ? SDL_PIXELFORMAT_RGBA32 : read->format->format, read->pixels,
                          read->pitch, SDL_PIXELFORMAT_RGBA32, bitmap.pixels.data(),
                          bitmap.width * 4) != 0) {
        return fail(text("damaged: ", SDL_GetError()));
    }

    uint32_t common = ~0u;
    if (hasAlpha) {
        for (uint32_t& pixel : bitmap.pixels) {
            uint32_t color = premultiplied(pixel);
            pixel = isForPrint ? color | 0xff000000 : color;
            common &= pixel;
        }
    }
    bitmap.isOpaque = common >> 24 == 255;
    return bitmap;
}

std::string encodePng(const Bitmap& bitmap) {
    std::vector<uint32_t> pixels(bitmap.pixels.size());
    std::transform(bitmap.pixels.begin(), bitmap.pixels.end(), pixels.begin(), straight);
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
        pixels.data(), bitmap.width, bitmap.height, 32, bitmap.width * 4, SDL_PIXELFORMAT_RGBA32));
    std::string bytes;
    SDL_RWops* stream = SDL_AllocRW();
    stream->type = SDL_RWOPS_UNKNOWN;
    stream->hidden.unknown.data1 = &bytes;
    stream->size = [](SDL_RWops*) -> Sint64 { return -1; };
    stream->seek = [](SDL_RWops*, Sint64, int) -> Sint64 { return -1; };
    stream->read = [](SDL_RWops*, void*, size_t, size_t) -> size_t { return 0; };
    stream->write = append;
    stream->close = [](SDL_RWops* self) {
        SDL_FreeRW(self);
        return 0;
    };
    if (!surface || IMG_SavePNG_RW(surface.get(), stream, 1)) {
        logError("a picture can't be encoded: ", IMG_GetError());
        return {};
    }
    return bytes;
}

bool savePng(const Bitmap& bitmap, const std::string& path) {
    std::string bytes = encodePng(bitmap);
    return !bytes.empty() && files::write(path, bytes);
}

}  // namespace engine
