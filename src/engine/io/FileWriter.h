#pragma once

#include <string>
#include <string_view>

namespace engine {

// Writes a file piece by piece under a temporary name; it takes its own name when it is whole, and
// leaves nothing behind when it isn't finished. Failures are logged.
class FileWriter {
public:
    static constexpr std::string_view kTemporaryPrefix = ".unfinished-";

    explicit FileWriter(std::string path);  // the folders it needs are made
    ~FileWriter();
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;

    bool write(std::string_view bytes);  // false from the first failure on

    // Flushing waits for the disk, so that even a power cut leaves the old content or the new one.
    enum class Flush { No, Yes };
    bool finish(Flush flush);

private:
    bool fail();
    void drop();

    std::string mPath, mTemporary;
    int mFile = -1;
};

}  // namespace engine
