#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "assets/connection/DownloadHooks.h"
#include "assets/lists/AssetBundleListStorage.h"
#include "engine/io/Archive.h"

namespace game {

// The downloaded bundles on this device. Each is kept by the address and the hash it had, so that a
// changed one is another file. Only whole ones get there, however a download ends.
class BundleCache {
public:
    explicit BundleCache(std::string folder);

    bool has(const std::string& url, const std::string& hash) const;
    bool clear();
    // Deletes all that have other addresses and hashes, but for those on their way.
    using Places = std::vector<std::pair<std::string, std::string>>;
    Routine<> keepOnly(Places places);

    // A bundle, or why it can't be had; then the code is that of the answer, 399 if it wasn't the
    // bundle that was meant.
    static constexpr int CODE_CRC_MISMATCHED = 399;
    struct Fetched {
        int code = 200;
        std::string reason;
        OrvantaStatus status;
        std::shared_ptr<const Archive> archive;
        bool hasBrokenOff = false;  // in silence, say, or there was no connection
    };
    // Downloads it if it isn't here, or no longer whole; hardly more bytes than its list says.
    // Big ones are looked through beside the main thread.
    Routine<Fetched> DownloadAssetBundle(DownloadHooks hooks, std::string url,
                                         AssetBundleInfoPtr info, double timeoutSec);

private:
    std::string pathOf(const std::string& url, const std::string& hash) const;

    std::string mFolder;
};

}  // namespace game
