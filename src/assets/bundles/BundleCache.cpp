/*
 * Keeps bundles as files in one folder, named by address and hash. A request is answered from the
 * disk if the file's sum is right. Otherwise the bundle is downloaded under a temporary name,
 * checked, and renamed to its final one. So has() needs no more than a look at the name, and
 * damage that comes later is found when the file is opened.
 */
#include "assets/bundles/BundleCache.h"

#include <algorithm>
#include <cstdio>
#include <unordered_set>

#include "assets/framework/Routines.h"
#include "base/device/Ciphers.h"
#include "engine/core/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/io/FileWriter.h"

namespace game {
namespace {

// Opens a file if it is the whole bundle. The hash is only the content's name.
std::shared_ptr<const Archive> openWhole(const std::string& path, const AssetBundleInfo& info) {
    if (crc32OfFile(path) != info.crc) return nullptr;
    return Archive::open(path);
}

Routine<std::shared_ptr<const Archive>> check(std::string path, AssetBundleInfoPtr info) {
    constexpr int64_t kQuick = 1 << 17;  // takes less than the way to another thread and back
    // The limit is 131072 bytes: by the list's size, a bundle of 100000 is checked right here, and
    // one of 200000 beside the main thread.
    if (info->size <= kQuick) co_return openWhole(path, *info);
    auto work = [path, info] { return openWhole(path, *info); };
    co_return co_await aside(std::move(work));
}

}  // namespace

BundleCache::BundleCache(std::string folder) : mFolder(std::move(folder)) {
    // This has to come before the first download, or it would take the file of one under way.
    files::removeUnfinished(mFolder);
}

std::string BundleCache::pathOf(const std::string& url, const std::string& hash) const {
    return mFolder + "/" + fileNameOf(url, hash);
}

bool BundleCache::has(const std::string& url, const std::string& hash) const {
    return files::size(pathOf(url, hash)).has_value();
}

bool BundleCache::clear() {
    return files::remove(mFolder);
}

// Beside the main thread, for a slow disk may take a second.
Routine<> BundleCache::keepOnly(Places places) {
    std::unordered_set<std::string> kept;
    for (const auto& [url, hash] : places) kept.insert(fileNameOf(url, hash));
    std::vector<std::string> others = files::list(mFolder);
    std::erase_if(others, [&](const std::string& file) { return kept.contains(file); });
    if (others.empty()) co_return;
    // The work has its own copies of the folder and the names, and touches just what was listed: a
    // bundle that arrives meanwhile stays.
    auto work = [folder = mFolder, others] {
        for (const std::string& file : others) files::remove(folder + "/" + file);
    };
    co_await aside(std::move(work));
}

Routine<BundleCache::Fetched> BundleCache::DownloadAssetBundle(DownloadHooks hooks, std::string url,
                                                               AssetBundleInfoPtr info,
                                                               double timeoutSec) {
    const std::string path = pathOf(url, info->hash);
    Fetched fetched;
    if (has(url, info->hash)) {
        fetched.archive = co_await check(path, info);
        if (fetched.archive) co_return fetched;
        if (has(url, info->hash)) {  // and was not cleared meanwhile
            logWarning("the bundle ", info->bundleName, " is damaged, and is downloaded again");
            // Removed before the download, so that has() doesn't go on answering for it if that
            // fails.
            files::remove(path);
        }
    }

    // On a full disk it is tried again each minute, and would be fetched in vain each time.
    files::makeFolder(mFolder);
    auto room = files::freeSpace(mFolder);
    // If the free space can't be told, the download is tried. cmp_less compares the values rightly
    // even if one type is signed and the other isn't.
    if (room && std::cmp_less(*room, info->size)) {
        fetched = {0, "there is no room for " + info->bundleName, {}, nullptr};
        co_return fetched;
    }
    // In the same folder, so that the renaming stays within one file system.
    const std::string arrived =
        text(mFolder, "/", FileWriter::kTemporaryPrefix, fileNameOf(url, info->hash));
    const std::string what = "failed to load assetBundle. downloaded bundle:" + info->bundleName;
    constexpr uint64_t kSlack = 1 << 20;
    // A listed size of 5000000 allows 6048576 bytes, and a negative one counts as 0.
    const auto mostBytes = static_cast<uint64_t>(std::max<int64_t>(info->size, 0)) + kSlack;
    HttpAnswer answer = co_await HTTPConnection::send(
        "GET", hooks.errand(AssetBundlesSettings::ASSETBUNDLES_DOWNLOAD_PREFIX, url, timeoutSec),
        "",
        {.late = "timeout to download bundle:" + info->bundleName,
         .refused = what + " was not downloaded.",
         .file = arrived,
         .sizeLimit = mostBytes});
    hooks.judge(answer);
    fetched.code = answer.code;
    fetched.reason = answer.reason;
    fetched.status = answer.status;
    if (!answer.isGood()) {
        const HttpExchange* exchange = answer.exchange.get();
        // A transfer stopped for exceeding the limit has received more than mostBytes, and so
        // isn't taken for a line that broke; nor is a plain refusal.
        fetched.hasBrokenOff =
            !exchange || (exchange->hasFailed() && exchange->received() <= mostBytes);
        files::remove(arrived);
        co_return fetched;
    }
    fetched.archive = co_await check(arrived, info);
    if (!fetched.archive) {
        // This replaces the HTTP code, and the loader tells a damaged bundle from a failed
        // download by it.
        fetched.code = CODE_CRC_MISMATCHED;
        fetched.reason = what + ", requested crc was not matched.";
        files::remove(arrived);
    } else if (std::rename(arrived.c_str(), path.c_str()) != 0) {
        fetched = {0, "cannot write " + path, {}, nullptr};
        files::remove(arrived);
    }
    co_return fetched;
}

}  // namespace game
