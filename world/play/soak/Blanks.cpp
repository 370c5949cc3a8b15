// Nobody looks or listens while the random player plays, and decoding would take most of her time.
// So the linker puts these before the decoders (see CMakeLists.txt): sounds are silent and large
// pictures grey, each of its true length or size.
#include <SDL_image.h>
#include <sndfile.h>

#include <algorithm>

namespace {

constexpr int64_t kMostDecoded = 200 * 200;  // pixels: her last picture keeps frames and icons

thread_local sf_count_t gSamplesLeft = 0;  // of the sound that was opened last

}  // namespace

extern "C" {

decltype(IMG_Load_RW) __real_IMG_Load_RW;
decltype(sf_open_virtual) __real_sf_open_virtual;

SDL_Surface* __wrap_IMG_Load_RW(SDL_RWops* file, int closes) {
    constexpr int kPlaceOfSize = 16;
    if (IMG_isPNG(file)) {
        SDL_RWseek(file, kPlaceOfSize, RW_SEEK_SET);
        auto width = static_cast<int>(SDL_ReadBE32(file));
        auto height = static_cast<int>(SDL_ReadBE32(file));
        SDL_RWseek(file, 0, RW_SEEK_SET);
        if (int64_t{width} * height > kMostDecoded) {
            if (closes) SDL_RWclose(file);
            SDL_Surface* blank =
                SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
            SDL_FillRect(blank, nullptr, 0xc0c0c0c0);
            return blank;
        }
    }
    return __real_IMG_Load_RW(file, closes);
}

SNDFILE* __wrap_sf_open_virtual(SF_VIRTUAL_IO* io, int mode, SF_INFO* info, void* bytes) {
    SNDFILE* opened = __real_sf_open_virtual(io, mode, info, bytes);
    gSamplesLeft = info->frames * info->channels;
    return opened;
}

sf_count_t __wrap_sf_read_float(SNDFILE*, float* samples, sf_count_t most) {
    sf_count_t count = std::min(most, gSamplesLeft);
    std::fill_n(samples, count, 0.f);
    gSamplesLeft -= count;
    return count;
}
}
