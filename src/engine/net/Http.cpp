#include "engine/net/Http.h"

#include <curl/curl.h>
#include <netinet/in.h>
#include <poll.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <optional>
#include <stdexcept>
#include <thread>

#include "engine/core/Log.h"
#include "engine/io/FileWriter.h"
#include "engine/net/Url.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// Seconds. Most servers that don't say when they close a resting connection do so after 60 or 75.
constexpr long kUsualRest = 55;

bool isSameName(std::string_view a, std::string_view b) {
    auto small = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [&](char x, char y) { return small(x) == small(y); });
}

std::string_view trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \t\r\n");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first);
}

std::string serverOf(const Url& url) {
    return text(url.scheme, "://", url.host, ":", url.port);
}

// The transport escapes quotes and line breaks in the names.
curl_mime* makeForm(CURL* easy, const std::vector<FormPart>& parts) {
    curl_mime* form = curl_mime_init(easy);
    for (const FormPart& given : parts) {
        curl_mimepart* part = curl_mime_addpart(form);
        curl_mime_name(part, given.name.c_str());
        curl_mime_data(part, given.content.data(), given.content.size());
        if (!given.fileName.empty()) curl_mime_filename(part, given.fileName.c_str());
        if (!given.contentType.empty()) curl_mime_type(part, given.contentType.c_str());
    }
    return form;
}

}  // namespace

struct HttpExchange::Transfer {
    Transfer(HttpExchange& exchange, Http& http, HttpRequest request);
    ~Transfer();

    // What the transport calls while it works.
    static int onOpen(void* self, curl_socket_t socket, curlsocktype);
    static int onSend(void* self, char*, char*, int, int);
    static size_t onHeader(char* bytes, size_t, size_t size, void* self);
    static size_t onBody(char* bytes, size_t, size_t size, void* self);
    bool keep(std::string_view piece);

    void begin();
    bool isSilentFor(double seconds);
    std::string finishFile();

    HttpExchange& exchange;
    Http& http;
    const HttpRequest request;
    // A little can unpack to any amount, so there must be a limit. Files are packed already.
    const bool unpacks = request.sizeLimit > 0 && request.file.empty();
    CURL* const easy = curl_easy_init();
    curl_slist* headers = nullptr;
    curl_mime* form = nullptr;
    char reason[CURL_ERROR_SIZE] = "";  // the transport's
    std::string refusal;                // ours, which goes before it
    std::optional<FileWriter> file;
    bool isSent = false;            // and not answered yet
    uint64_t heard = 0, moved = 0;  // bytes: received, and gone either way when last looked at
    double movedAt = http.now();
    std::shared_ptr<void> connections;  // among which it has one, once it has begun
    int port = 0;                       // of this end of its connection
    std::optional<CURLcode> result;     // the transport is through with it
};

HttpExchange::Transfer::Transfer(HttpExchange& exchange, Http& http, HttpRequest sent)
    : exchange(exchange), http(http), request(std::move(sent)) {
    http.mRunning.push_back(&exchange);

    // An own Expect would make large bodies wait for a go-ahead that few servers send.
    headers = curl_slist_append(headers, "Expect:");
    headers = curl_slist_append(headers, "Connection: keep-alive");  // some tell then for how long
    for (const auto& [name, value] : request.headers) {
        // A line break would begin another header.
        if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
            refusal = "broken header " + name;
        }
        headers = curl_slist_append(headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
    }
    auto url = parseUrl(request.url);
    if (!url) refusal = "broken address";  // not shown: it may hold a token
    if (!refusal.empty()) return;          // the next poll() tells

    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
    set(CURLOPT_PRIVATE, &exchange);
    set(CURLOPT_ERRORBUFFER, reason);
    set(CURLOPT_URL, request.url.c_str());
    set(CURLOPT_HTTPHEADER, headers);
    set(CURLOPT_USERAGENT, kUserAgent);
    if (unpacks) set(CURLOPT_ACCEPT_ENCODING, "gzip");
    if (request.method == "HEAD") {
        set(CURLOPT_NOBODY, 1L);
    } else if (!request.parts.empty()) {
        set(CURLOPT_MIMEPOST, form = makeForm(easy, request.parts));
    } else if (request.method != "GET" || !request.body.empty()) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        set(CURLOPT_POSTFIELDS, request.body.data());
        if (request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }

    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // Under HTTP/2 all share a connection, and what hangs on a dead one would hold up the others.
    // Kept apart there, even a GET is lost if the server closes a resting one at that moment.
    set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
    set(CURLOPT_REDIR_PROTOCOLS_STR, url->scheme == "https" ? "https" : "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_POSTREDIR, CURL_REDIR_POST_301 | CURL_REDIR_POST_302);
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    set(CURLOPT_SSL_VERIFYHOST, 2L);
    // The file with all authorities is enough. Where a folder is named, too, the transport reads
    // that file anew for each connection, and the frame waits.
    set(CURLOPT_CAPATH, static_cast<char*>(nullptr));
    if (url->isThisDevice()) set(CURLOPT_NOPROXY, "*");
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeLimit * 1000));
    const auto rest = http.mLongestRest.find(serverOf(*url));
    set(CURLOPT_MAXAGE_CONN, rest == http.mLongestRest.end() ? kUsualRest : rest->second);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // else aborting waits for a name look-up to end

    set(CURLOPT_SOCKOPTFUNCTION, &onOpen);
    set(CURLOPT_SOCKOPTDATA, this);
    set(CURLOPT_PREREQFUNCTION, &onSend);
    set(CURLOPT_PREREQDATA, this);
    set(CURLOPT_HEADERFUNCTION, &onHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, &onBody);
    set(CURLOPT_WRITEDATA, this);
    if (!http.mStepped) begin();
}

void HttpExchange::Transfer::begin() {
    connections = http.mConnections;
    curl_multi_add_handle(connections.get(), easy);
}

HttpExchange::Transfer::~Transfer() {
    std::erase(http.mRunning, &exchange);
    curl_multi_remove_handle(connections.get(), easy);
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
    curl_mime_free(form);
}

int HttpExchange::Transfer::onOpen(void* self, curl_socket_t socket, curlsocktype) {
    static_cast<Transfer*>(self)->http.mSockets.insert(socket);
    return CURL_SOCKOPT_OK;
}

// The transport sends a request again when a connection it had kept open closes without an answer.
// The server may have done by then what was asked, and must not do it twice. But what goes to one
// that the server has closed before reaches nobody.
int HttpExchange::Transfer::onSend(void* self, char*, char*, int, int port) {
    auto& transfer = *static_cast<Transfer*>(self);
    transfer.port = port;
    const std::string& method = transfer.request.method;
    if (transfer.isSent && method != "GET" && method != "HEAD") {
        transfer.refusal = "the server closed the connection without an answer";
        return CURL_PREREQFUNC_ABORT;
    }
    // The connection has been chosen by now: this is for when the request is sent again.
    curl_easy_setopt(transfer.easy, CURLOPT_FRESH_CONNECT, 1L);
    if (transfer.http.isClosed(port)) {
        // After a redirect that isn't heeded, and others that rest may be closed as well.
        curl_easy_setopt(transfer.easy, CURLOPT_MAXAGE_CONN, 1L);
        return CURL_PREREQFUNC_OK;
    }
    transfer.isSent = transfer.exchange.mMayHaveLeft = true;
    return CURL_PREREQFUNC_OK;
}

size_t HttpExchange::Transfer::onHeader(char* bytes, size_t, size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    HttpExchange& exchange = transfer.exchange;
    std::string_view line(bytes, size);
    transfer.isSent = false;
    transfer.heard += size;
    if (line.starts_with("HTTP/")) {
        exchange.mHeaders.clear();  // those of a redirect
    } else if (size_t colon = line.find(':'); colon != line.npos) {
        exchange.mHeaders.emplace_back(trim(line.substr(0, colon)), trim(line.substr(colon + 1)));
    } else if (trim(line).empty()) {
        long status = 0;
        curl_off_t length = 0;
        curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(transfer.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        char* address = nullptr;
        curl_easy_getinfo(transfer.easy, CURLINFO_EFFECTIVE_URL, &address);
        exchange.mAddress = address ? address : transfer.request.url;
        exchange.mStatus = static_cast<int>(status);
        if (auto* kept = exchange.header("Keep-Alive"))
            transfer.http.noteLimit(exchange.mAddress, *kept);
        bool isPacked = transfer.unpacks && exchange.header("Content-Encoding");
        exchange.mExpected = isPacked ? 0 : static_cast<uint64_t>(std::max<curl_off_t>(length, 0));
    }
    return size;
}

size_t HttpExchange::Transfer::onBody(char* bytes, size_t, size_t size, void* self) {
    return static_cast<Transfer*>(self)->keep({bytes, size}) ? size : CURL_WRITEFUNC_ERROR;
}

bool HttpExchange::Transfer::keep(std::string_view piece) {
    heard += piece.size();
    exchange.mReceived += piece.size();
    if (request.sizeLimit && exchange.mReceived > request.sizeLimit) {
        refusal = text("the answer is longer than ", request.sizeLimit, " bytes");
        return false;
    }
    if (request.file.empty() || exchange.mStatus / 100 != 2) {
        exchange.mBody += piece;
        return true;
    }
    if (!file) file.emplace(request.file);
    if (file->write(piece)) return true;
    refusal = "cannot write " + request.file;
    return false;
}

// It doesn't wait for the disk: a download is checked before it is used, and can be had again.
std::string HttpExchange::Transfer::finishFile() {
    if (request.file.empty() || exchange.mStatus / 100 != 2) return "";
    if (!file) file.emplace(request.file);
    return file->finish(FileWriter::Flush::No) ? "" : "cannot write " + request.file;
}

bool HttpExchange::Transfer::isSilentFor(double seconds) {
    curl_off_t sent = 0;
    curl_easy_getinfo(easy, CURLINFO_SIZE_UPLOAD_T, &sent);
    uint64_t total = heard + static_cast<uint64_t>(sent);
    double now = http.now();
    if (std::exchange(moved, total) != total) movedAt = now;
    return now - movedAt > seconds;
}

HttpExchange::~HttpExchange() {
    mTransfer.reset();  // while what it writes to is still there
}

const std::string* HttpExchange::header(std::string_view name) const {
    auto found = std::ranges::find_if(mHeaders, [&](auto& h) { return isSameName(h.first, name); });
    return found == mHeaders.end() ? nullptr : &found->second;
}

const std::string* HttpExchange::exactHeader(std::string_view name) const {
    auto found = std::ranges::find(mHeaders, name, &HttpHeaders::value_type::first);
    return found == mHeaders.end() ? nullptr : &found->second;
}

void HttpExchange::abort() {
    if (!mIsDone) finish("aborted");
}

void HttpExchange::abortAsLate() {
    if (mIsDone) return;
    mTransfer->http.renewConnections();
    abort();
}

void HttpExchange::finish(std::string error) {
    mTransfer.reset();
    mError = std::move(error);
    mIsDone = true;
}

Http::Http() {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (started != CURLE_OK) logError("the network doesn't start: ", curl_easy_strerror(started));
    // Writing to a connection that has just closed must fail, not end the program.
    std::signal(SIGPIPE, SIG_IGN);
    renewConnections();
}

Http::~Http() {
    while (!mRunning.empty()) mRunning.back()->finish("the network has been shut down");
}

std::shared_ptr<HttpExchange> Http::send(HttpRequest request) {
    std::shared_ptr<HttpExchange> exchange(new HttpExchange);
    exchange->mTransfer =
        std::make_unique<HttpExchange::Transfer>(*exchange, *this, std::move(request));
    return exchange;
}

double Http::now() const {
    return mStepped.value_or(
        std::chrono::duration<double>(Clock::now().time_since_epoch()).count());
}

// The transport could be told to leave older connections out, but keeps to one that is in use, or
// comes back to it after a redirect.
void Http::renewConnections() {
    mConnections = {curl_multi_init(), curl_multi_cleanup};
}

// What is sent while the server closes a resting connection is lost, so none is used close to that.
void Http::noteLimit(const std::string& address, const std::string& keepAlive) {
    const auto server = parseUrl(address);
    const size_t at = keepAlive.find("timeout=");
    long seconds = 0;
    if (server && at != keepAlive.npos &&
        std::sscanf(keepAlive.c_str() + at, "timeout=%ld", &seconds) == 1)
        mLongestRest[serverOf(*server)] = std::clamp(seconds, 3L, 120L) - 2;
}

// Some versions of the transport don't see it under TLS, whose farewell lies unread before the end.
bool Http::isClosed(int port) const {
    bool isClosed = false;
    for (int socket : mSockets) {
        sockaddr_in6 end{};  // IPv4 has the port in the same place
        socklen_t size = sizeof end;
        if (getsockname(socket, reinterpret_cast<sockaddr*>(&end), &size) != 0 ||
            ntohs(end.sin6_port) != port)
            continue;
        pollfd state{socket, POLLRDHUP, 0};
        // Connections to two servers may have the same port; then none is given up that is open.
        if (::poll(&state, 1, 0) != 1) return false;
        isClosed = true;
    }
    return isClosed;
}

std::vector<void*> Http::connections() const {
    std::vector all{mConnections.get()};
    for (const HttpExchange* exchange : mRunning) {
        void* own = exchange->mTransfer->connections.get();
        if (own && std::ranges::find(all, own) == all.end()) all.push_back(own);
    }
    return all;
}

void Http::transport() {
    constexpr std::chrono::milliseconds kLongest(2);  // for a frame waits for it
    int count = 0;
    for (void* connections : connections()) {
        // Some versions of the transport take in only a little at once, and say if there is more.
        long wait = -1;
        auto end = Clock::now() + kLongest;
        do {
            curl_multi_perform(connections, &count);
            curl_multi_timeout(connections, &wait);
        } while (wait == 0 && Clock::now() < end);
        while (CURLMsg* news = curl_multi_info_read(connections, &count)) {
            if (news->msg != CURLMSG_DONE) continue;
            HttpExchange* exchange = nullptr;
            curl_easy_getinfo(news->easy_handle, CURLINFO_PRIVATE, &exchange);
            exchange->mTransfer->result = news->data.result;
            mEnded.push_back(exchange->weak_from_this());
        }
    }
}

void Http::poll() {
    if (mRunning.empty()) return;
    if (!mStepped) transport();
    for (const auto& ended : std::exchange(mEnded, {})) {
        auto exchange = ended.lock();
        if (!exchange || exchange->isDone()) continue;
        HttpExchange::Transfer& transfer = *exchange->mTransfer;
        CURLcode result = *transfer.result;
        if (result == CURLE_OPERATION_TIMEDOUT || transfer.isSent) renewConnections();
        if (result == CURLE_OK) {
            end(*exchange, transfer.finishFile());
        } else if (!transfer.refusal.empty()) {
            end(*exchange, transfer.refusal);
        } else {
            end(*exchange, *transfer.reason ? transfer.reason : curl_easy_strerror(result));
        }
    }
    // What ended without the transport's doing. Receivers may change the list.
    std::vector<std::shared_ptr<HttpExchange>> stuck;
    for (HttpExchange* exchange : mRunning) {
        HttpExchange::Transfer& transfer = *exchange->mTransfer;
        double limit = transfer.request.silenceLimit;
        if (limit > 0 && transfer.isSilentFor(limit)) {
            transfer.refusal = text("no answer for ", limit, " seconds");
            renewConnections();
        }
        if (!transfer.refusal.empty()) stuck.push_back(exchange->shared_from_this());
    }
    for (const auto& exchange : stuck) {
        if (!exchange->isDone()) end(*exchange, exchange->mTransfer->refusal);
    }
}

void Http::goInSteps() {
    mStepped = now();
}

void Http::step(double seconds, size_t most, const std::function<bool(int)>& isKeptWaiting) {
    constexpr std::chrono::minutes kPatience(5);  // then the machine isn't merely slow
    mStepped = now() + seconds;
    for (HttpExchange* exchange : mRunning) {
        HttpExchange::Transfer& transfer = *exchange->mTransfer;
        if (!transfer.connections) {
            if (most == 0 || !transfer.refusal.empty()) continue;
            --most;
            transfer.begin();
        }
        auto isSettled = [&] { return transfer.result || isKeptWaiting(transfer.port); };
        for (auto end = Clock::now() + kPatience; !isSettled();) {
            if (Clock::now() > end)
                throw std::runtime_error("a server neither answers nor says so");
            curl_multi_poll(transfer.connections.get(), nullptr, 0, 1, nullptr);
            transport();
        }
    }
    // Answers that were let go together are told in the order of their requests.
    mEnded.clear();
    for (HttpExchange* exchange : mRunning) {
        if (exchange->mTransfer->result) mEnded.push_back(exchange->weak_from_this());
    }
}

void Http::work(double seconds) {
    auto end = Clock::now() +
               std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    int count = 0;
    for (;;) {
        auto left = std::chrono::floor<std::chrono::milliseconds>(end - Clock::now());
        if (left.count() <= 0) break;
        // It wakes for the present ones alone; older ones go on once a frame.
        curl_multi_poll(mConnections.get(), nullptr, 0, static_cast<int>(left.count()), nullptr);
        for (void* connections : connections()) curl_multi_perform(connections, &count);
    }
    std::this_thread::sleep_until(end);
}

void Http::end(HttpExchange& exchange, std::string error) {
    auto held = exchange.shared_from_this();  // a receiver may let it go
    exchange.finish(std::move(error));
    exchange.mDone.raise();
}

}  // namespace engine
