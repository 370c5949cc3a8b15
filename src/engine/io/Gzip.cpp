/*
 * Packs and unpacks gzip data in memory with zlib. Each function sets up a stream, leaves its
 * release to an Ending, and lets pump() call deflate or inflate until the stream's end. The input
 * is handed over at once, and the output is gathered in pieces.
 */
#include "engine/io/Gzip.h"

#define ZLIB_CONST
#include <zlib.h>

#include <limits>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

constexpr int kGzipWindow = MAX_WBITS + 16;  // how zlib is asked for gzip's frame
constexpr int kMemoryLevel = 8;

using Ending = std::unique_ptr<z_stream, int (*)(z_stream*)>;

// Steps through all of `from`; nothing unless that reaches the stream's end within the limit.
std::optional<std::string> pump(z_stream& stream, int (*step)(z_stream*, int), int flush,
                                std::string_view from, size_t limit) {
    // zlib counts its input in a uInt; the cast below would cut a greater length.
    if (from.size() > std::numeric_limits<uInt>::max()) return std::nullopt;
    stream.next_in = reinterpret_cast<const Bytef*>(from.data());
    stream.avail_in = static_cast<uInt>(from.size());
    std::string made;
    char piece[16384];
    for (int result = Z_OK; result != Z_STREAM_END;) {
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        result = step(&stream, flush);
        made.append(piece, sizeof piece - stream.avail_out);
        // Input that breaks off ends here as well: when inflate() can get no further, it returns
        // Z_BUF_ERROR. The limit is checked after each piece, so at most 16 KiB are gathered
        // beyond it.
        if ((result != Z_OK && result != Z_STREAM_END) || made.size() > limit) return std::nullopt;
    }
    return made;
}

}  // namespace

std::string gzip(std::string_view bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kGzipWindow, kMemoryLevel,
                     Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::bad_alloc();
    }
    // Comes after the check, as only a stream that was set up may be ended. From here on it is
    // released on every way out.
    Ending ending(&stream, deflateEnd);
    // Z_FINISH from the first call on, as all input is there; deflate() returns Z_OK for as long
    // as it needs more room.
    auto packed = pump(stream, deflate, Z_FINISH, bytes, std::string::npos);
    if (!packed) throw std::length_error("too much to pack at once");
    return std::move(*packed);
}

std::optional<std::string> gunzip(std::string_view packed, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, kGzipWindow) != Z_OK) throw std::bad_alloc();
    Ending ending(&stream, inflateEnd);
    return pump(stream, inflate, Z_NO_FLUSH, packed, limit);
}

}  // namespace engine
