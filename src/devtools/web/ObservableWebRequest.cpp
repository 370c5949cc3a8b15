/*
 * Sends HTTP requests and turns their answers into text, bytes, pictures or asset bundles. The
 * public operations only build a request, with getOf or postOf, and pass it to one of the Fetch
 * routines. These wait in exchange, which looks at the transfer once a frame and reports progress;
 * Fetch then demands status 200, and the text, byte and picture routines build on it. Bundles take
 * a path of their own through a file in the cache folder, where a copy with an edition is looked
 * for before anything is sent.
 */
#include "devtools/web/ObservableWebRequest.h"

#include <strings.h>

#include <algorithm>

#include "base/settings/LocalFolders.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/io/Digest.h"
#include "engine/io/Files.h"
#include "engine/net/Url.h"

namespace game::Lib {
namespace {

using Web = ObservableWebRequest;

// Counted in frames, so the time it spans follows the frame rate: at 30 a second it is just over
// 60 seconds.
constexpr int kStalledFrames = 1801;  // a minute
constexpr const char* kUrlEncoded = "application/x-www-form-urlencoded";

std::string joined(const std::string& error, const std::string& text) {
    return text.empty() ? error : error + " " + text;
}

HttpRequest getOf(const Web::Url& url) {
    return {.url = url.address, .silenceLimit = url.silenceLimit};
}

// The caller's own content type wins.
HttpRequest postOf(const Web::Url& url, std::string body, const char* type, HttpHeaders headers) {
    auto isType = [](auto& header) { return !strcasecmp(header.first.c_str(), "Content-Type"); };
    // Header names are compared without regard to case, as HTTP has it, so a caller's
    // "content-type" isn't doubled. A null type adds no header.
    if (type && std::ranges::none_of(headers, isType)) headers.emplace_back("Content-Type", type);
    return {.method = "POST",
            .url = url.address,
            .headers = std::move(headers),
            .body = std::move(body),
            .silenceLimit = url.silenceLimit};
}

HttpRequest postOf(const Web::Url& url, const std::string& text, const HttpHeaders& headers) {
    // The text is escaped as a whole; separate fields belong in a Form, which escapes each name
    // and value by itself.
    return postOf(url, percentEscaped(text), kUrlEncoded, headers);
}

HttpRequest postOf(const Web::Url& url, const Web::Form& form, const HttpHeaders& headers) {
    // One part with a file name is enough to send the whole form as parts. The body then stays
    // empty, and the null type leaves the content type to the sender unless the caller has given
    // one.
    if (std::ranges::any_of(form.parts, [](auto& part) { return !part.fileName.empty(); })) {
        HttpRequest request = postOf(url, "", nullptr, headers);
        request.parts = form.parts;
        return request;
    }
    std::string body;
    for (const FormPart& part : form.parts) {
        // Parts a = 1 and b = 2 become "a=1&b=2". Even a part without name and content adds "=",
        // so the body is empty only before the first.
        if (!body.empty()) body += '&';
        body += percentEscaped(part.name) + "=" + percentEscaped(part.content);
    }
    return postOf(url, std::move(body), kUrlEncoded, headers);
}

// A finished request counts as 1 even if its size was never announced; until then an unknown size
// gives 0, which also avoids dividing by it. 150 of 200 bytes give 0.75, and more bytes than
// expected are held at 1.
float progressOf(const HttpExchange& request) {
    if (request.isDone() && !request.hasFailed()) return 1;
    if (request.expected() == 0) return 0;
    return std::min(1.f, static_cast<float>(request.received()) / request.expected());
}

// Gives the request back once it is done, failed or not; judging it is left to the caller. The
// stall count is kept only where there is a reporter.
Routine<Web::Request> exchange(HttpRequest request, Web::Progress progress, bool watchesForStall) {
    Web::Request sent = App::get().http.send(std::move(request));
    uint64_t seen = 0;
    for (int stalled = 0; !sent->isDone(); co_await frames(1)) {
        // This still passes through the loop's co_await, so it waits a frame and doesn't spin.
        if (!progress) continue;
        progress(progressOf(*sent));
        // Compares the bytes of the last look with those of now and keeps the new number: 500 and
        // 500 add a frame, 500 and 620 start again from 0. As seen begins at 0, frames before the
        // first byte count as well.
        stalled = std::exchange(seen, sent->received()) == sent->received() ? stalled + 1 : 0;
        if (watchesForStall && stalled >= kStalledFrames)
            throw std::runtime_error("the download has stalled");
    }
    // The loop ends without reporting the finished state, so the closing 1 comes from here; after
    // a failure it is the share reached.
    if (progress) progress(progressOf(*sent));
    co_return sent;
}

// Gives null for a missing or empty file. One with the wrong CRC, or that doesn't open as an
// archive, is also deleted, so that a bad copy isn't found again next time.
Web::Bundle openBundle(const std::string& file, uint32_t crc) {
    if (!files::size(file)) return nullptr;
    Web::Bundle bundle = crc == 0 || crc32OfFile(file) == crc ? Archive::open(file) : nullptr;
    if (!bundle) files::remove(file);
    return bundle;
}

}  // namespace

// The base is built before the fields, and these in their order of declaration. So the message
// reads text before Text takes it, and the other fields read request before WebRequest takes it;
// moving a field in the class can break this.
HttpRequestErrorException::HttpRequestErrorException(std::shared_ptr<const HttpExchange> request,
                                                     std::string text)
    : runtime_error(joined(
          request->hasFailed() ? request->error() : engine::text("HTTP status ", request->status()),
          text)),
      RawErrorMessage(request->error()),
      HasResponse(request->received() > 0),
      Text(std::move(text)),
      StatusCode(request->status()),
      ResponseHeaders(request->headers()),
      WebRequest(std::move(request)) {}

std::string HttpRequestErrorException::ToString() const {
    // Uses the transport's error only, so unlike what() it doesn't name the HTTP status.
    return joined(RawErrorMessage, Text);
}

// --- the operations ---

Routine<Web::Request> Web::GetWebRequest(const Url& url, Progress progress) {
    return Fetch(getOf(url), progress);
}
Routine<std::string> Web::Get(const Url& url, Progress progress) {
    return FetchText(getOf(url), progress);
}
Routine<SpritePtr> Web::GetTexture(const Url& url, Progress progress) {
    return FetchTexture(getOf(url), progress);
}

Routine<std::string> Web::Post(const Url& url, const std::string& text, Progress progress) {
    return Post(url, text, {}, progress);
}
Routine<std::string> Web::Post(const Url& url, const std::string& text, const HttpHeaders& headers,
                               Progress progress) {
    return FetchText(postOf(url, text, headers), progress);
}
Routine<std::string> Web::Post(const Url& url, const Form& form, Progress progress) {
    return Post(url, form, {}, progress);
}
Routine<std::string> Web::Post(const Url& url, const Form& form, const HttpHeaders& headers,
                               Progress progress) {
    return FetchText(postOf(url, form, headers), progress);
}
Routine<Web::Data> Web::Post(const Url& url, const Data& bytes, const HttpHeaders& headers,
                             Progress progress) {
    // The string is only a container for the bytes; built from a range, it keeps zeros among them.
    std::string body(bytes.begin(), bytes.end());
    return FetchByte(postOf(url, std::move(body), "application/octet-stream", headers), progress);
}
Routine<Web::Data> Web::PostBytes(const Url& url, const std::string& text,
                                  const HttpHeaders& headers, Progress progress) {
    return FetchByte(postOf(url, text, headers), progress);
}
Routine<Web::Request> Web::PostWebRequest(const Url& url, const std::string& text,
                                          Progress progress) {
    return PostWebRequest(url, text, {}, progress);
}
Routine<Web::Request> Web::PostWebRequest(const Url& url, const std::string& text,
                                          const HttpHeaders& headers, Progress progress) {
    return Fetch(postOf(url, text, headers), progress);
}
Routine<Web::Request> Web::PostWebRequest(const Url& url, const Form& form, Progress progress) {
    return Fetch(postOf(url, form, {}), progress);
}

Routine<Web::Bundle> Web::GetAssetBundle(const Url& url, Progress progress) {
    return GetAssetBundle(url, 0, progress);
}
Routine<Web::Bundle> Web::GetAssetBundle(const Url& url, uint32_t crc, Progress progress) {
    // The empty edition marks a bundle that is dropped after use.
    return FetchAssetBundle(getOf(url), "", crc, progress);
}
Routine<Web::Bundle> Web::GetAssetBundle(const Url& url, uint32_t version, uint32_t crc,
                                         Progress progress) {
    // A version is a hash with only its last number set, so version 7 and the hash {0, 0, 0, 7}
    // share one kept file, of edition "0-0-0-7".
    return GetAssetBundle(url, Hash128{0, 0, 0, version}, crc, progress);
}
Routine<Web::Bundle> Web::GetAssetBundle(const Url& url, const Hash128& hash, uint32_t crc,
                                         Progress progress) {
    std::string edition = text(hash[0], "-", hash[1], "-", hash[2], "-", hash[3]);
    return FetchAssetBundle(getOf(url), edition, crc, progress);
}

// --- their routines ---

Routine<Web::Request> Web::Fetch(HttpRequest request, Progress progress) {
    Request done = co_await exchange(std::move(request), progress, false);
    if (done->hasFailed() || done->status() != 200)
        throw HttpRequestErrorException(done, done->body());
    co_return done;
}

Routine<std::string> Web::FetchText(HttpRequest request, Progress progress) {
    co_return (co_await Fetch(std::move(request), progress))->body();
}

Routine<Web::Data> Web::FetchByte(HttpRequest request, Progress progress) {
    std::string body = co_await FetchText(std::move(request), progress);
    co_return Data(body.begin(), body.end());
}

Routine<SpritePtr> Web::FetchTexture(HttpRequest request, Progress progress) {
    std::string body = co_await FetchText(std::move(request), progress);
    co_return App::get().pictures.decodeNow("a downloaded picture", body);
}

Routine<Web::Bundle> Web::FetchAssetBundle(HttpRequest request, std::string edition, uint32_t crc,
                                           Progress progress) {
    // Numbers the downloads that aren't kept, so that two of the same address at one time write to
    // "once1" and "once2" and not to one file.
    static int downloads = 0;
    std::string folder = LocalFolders::cache() + "/tool_bundles/";
    files::makeFolder(folder);
    Bag afterwards;
    // The name joins a hash of the address with the edition, so a new version gets a new file and
    // doesn't meet the old one.
    std::string file = text(folder, std::hash<std::string>()(request.url), "_", edition);
    if (edition.empty()) {
        file += text("once", ++downloads);
        // The bag ends with the routine, whether that returns, throws or is given up, and the file
        // goes with it.
        afterwards.onEnd([file] { files::remove(file); });
    } else if (Bundle kept = openBundle(file, crc)) {
        if (progress) progress(1);
        co_return kept;
    }
    request.file = file;
    Request done = co_await exchange(std::move(request), progress, true);
    // Unlike in Fetch, the status isn't tested: whatever has come is judged by openBundle, which
    // gives null if it is no bundle or has another CRC.
    if (done->hasFailed())
        throw HttpRequestErrorException(done, text("responseCode : ", done->status()));
    co_return openBundle(file, crc);
}

}  // namespace game::Lib
