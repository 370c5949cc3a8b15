#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>
#include <vector>

// Whole files by their path. What fails is logged with its reason here, so that callers only need
// to answer it; a file that isn't there is no failure of reading. Callable from any thread.
namespace engine::files {

std::optional<std::string> read(const std::string& path);  // nothing: absent or unreadable
// The same, which says why instead of logging it; without a problem, there is no such file. What
// must not be lost is read by way of KeptFile.h.
std::optional<std::string> read(const std::string& path, std::error_code& problem);
// The same piece by piece, for files too large to hold; false where read() gives nothing.
bool scan(const std::string& path, const std::function<void(std::string_view)>& piece);
// The folders it needs are made. Readers see the old content or the new one, never a part, whatever
// happens meanwhile; only the user of this device may read it.
bool write(const std::string& path, std::string_view bytes);

std::optional<uint64_t> size(const std::string& path);  // of a file
bool remove(const std::string& path);  // a folder with all that is in it; true if nothing is left
bool makeFolder(const std::string& path);
// The names in a folder, sorted; not the unfinished ones.
std::vector<std::string> list(const std::string& folder);
std::optional<uint64_t> freeSpace(const std::string& folder);

// Removes what writes and downloads left unfinished in a folder and below it when the program was
// ended. For the start, before anything is written there.
void removeUnfinished(const std::string& folder);

// Whether a relative path names something below the folder it starts from: no "..", no root, no
// U+0000. (Folder also looks where links lead.)
bool staysInside(std::string_view path);

}  // namespace engine::files
