/*
 * Builds a zip archive in memory. Each added file goes with its header into one string, and its
 * directory record into another; finish() joins the two and closes them with the end record. The
 * files stay in the order in which they were added.
 */
#include "bundles/Zip.h"

#include <zlib.h>

#include <stdexcept>

namespace world {
namespace {

// As it stands in an archive: deflated, without the library's own frame.
std::string pack(const std::string& bytes) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8,
                     Z_DEFAULT_STRATEGY) != Z_OK) {
        throw std::runtime_error("nothing can be packed");
    }
    // The bound is large enough for a single call of deflate to finish the stream; the string is
    // cut to the real length afterwards.
    std::string packed(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

}  // namespace

void Zip::put(std::string& to, uint64_t value, int bytes) {
    // The lowest byte goes first: 0x0102 in 2 bytes becomes 02 01.
    for (int i = 0; i < bytes; ++i, value >>= 8) to += static_cast<char>(value);
}

void Zip::add(const std::string& name, const std::string& bytes, bool isPacked) {
    constexpr int kVersion = 20, kUtf8Names = 1 << 11, kFirstDay = 0x21;
    std::string kept = isPacked ? pack(bytes) : bytes;
    std::string about;
    put(about, kVersion, 2);
    put(about, kUtf8Names, 2);
    put(about, isPacked ? Z_DEFLATED : 0, 2);
    put(about, 0, 2);
    put(about, kFirstDay, 2);
    // The checksum is of the unpacked bytes, even when the packed ones are kept.
    put(about, crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()), 4);
    put(about, kept.size(), 4);
    put(about, bytes.size(), 4);
    put(about, name.size(), 2);
    put(about, 0, 2);

    mDirectory += "PK\1\2";
    put(mDirectory, kVersion, 2);
    // Both headers share these fields, so they can't disagree.
    mDirectory += about;
    put(mDirectory, 0, 10);  // no comment, first disk, no attributes
    // This is where the file's own header will begin, so it must be taken before mContent grows.
    put(mDirectory, mContent.size(), 4);
    mDirectory += name;
    mContent += "PK\3\4" + about + name + kept;
    ++mCount;
}

std::string Zip::finish() {
    std::string archive = mContent + mDirectory + "PK\5\6";
    put(archive, 0, 4);
    put(archive, mCount, 2);
    put(archive, mCount, 2);
    put(archive, mDirectory.size(), 4);
    put(archive, mContent.size(), 4);
    put(archive, 0, 2);
    return archive;
}

}  // namespace world
