#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Signal.h"

namespace engine {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// A field of a form; with a file name, a file.
struct FormPart {
    std::string name, content;
    std::string fileName = "", contentType = "";
};

struct HttpRequest {
    std::string method = "GET";
    std::string url;  // http or https
    HttpHeaders headers;
    std::string body;
    std::vector<FormPart> parts;  // posted as "multipart/form-data", in place of a body
    // Where the body of an answer goes instead of into memory. The file appears when it is whole;
    // an answer of another status than 2xx makes none, its body can be asked for.
    std::string file;

    // 0 stands for no limit.
    double timeLimit = 0;     // seconds until all of the answer is there
    double silenceLimit = 0;  // seconds in which not a byte goes either way
    uint64_t sizeLimit = 0;   // bytes of the answer's body, unpacked
};

// One request on its way, and then its answer. Whoever sent it holds it; when nobody does any more,
// it is aborted.
class HttpExchange : public std::enable_shared_from_this<HttpExchange> {
public:
    ~HttpExchange();
    HttpExchange(const HttpExchange&) = delete;
    HttpExchange& operator=(const HttpExchange&) = delete;

    bool isDone() const { return mIsDone; }
    // Why there is no whole answer; empty if there is one, whatever its status.
    const std::string& error() const { return mError; }
    bool hasFailed() const { return !mError.empty(); }
    // An open connection came about for it, so that a server may have done what was asked.
    bool mayHaveLeft() const { return mMayHaveLeft; }
    int status() const { return mStatus; }                   // 0 before the answer has begun
    const std::string& address() const { return mAddress; }  // that answers, after any redirects
    const std::string& body() const { return mBody; }        // unpacked, if it came as gzip

    const HttpHeaders& headers() const { return mHeaders; }  // of the answer, in their order
    // The answer's first header of that name, or null.
    const std::string* header(std::string_view name) const;       // in any letter case
    const std::string* exactHeader(std::string_view name) const;  // in just this one

    uint64_t received() const { return mReceived; }  // bytes of the body so far
    uint64_t expected() const { return mExpected; }  // 0 while unknown

    // Called from Http::poll() when it is done, exchanges in the order they ended; not after
    // abort().
    void onDone(Bag& bag, std::function<void()> call) { mDone.on(bag, std::move(call)); }
    void abort();
    void abortAsLate();  // the same, because the answer has taken too long

private:
    friend class Http;
    struct Transfer;  // what there is only until it is done
    HttpExchange() = default;
    void finish(std::string error);

    std::unique_ptr<Transfer> mTransfer;
    HttpHeaders mHeaders;
    std::string mAddress, mBody, mError;
    uint64_t mReceived = 0, mExpected = 0;
    int mStatus = 0;
    bool mIsDone = false, mMayHaveLeft = false;
    Signal<> mDone;
};

// Sends requests and takes in their answers on the main thread, a little each frame. Redirects are
// followed, from https only to https, and a POST stays one unless the status is 303. What isn't a
// GET or HEAD is never sent twice by itself. Answers that have a size limit and go into memory may
// come as gzip.
// A connection can die without a word. So after an answer that took too long or never came,
// whatever is sent goes over new ones.
class Http {
public:
    Http();
    ~Http();  // ends what is still on its way as failed
    Http(const Http&) = delete;
    Http& operator=(const Http&) = delete;

    std::shared_ptr<HttpExchange> send(HttpRequest request);
    void poll();  // once a frame
    // For the time between two frames: what comes in is taken in at once, instead of as much a
    // frame as the system holds back. What ends meanwhile is told by poll().
    void work(double seconds);
    bool isBusy() const { return !mRunning.empty(); }
    void renewConnections();  // for what is sent from now on

    // For whoever moves the frames by hand: from now on nothing goes either way but in step(), and
    // silence is measured by the seconds given to that.
    void goInSteps();
    // Sends so many of the requests that wait, one after another, and waits for each answer unless
    // the server says that it keeps the connection from that port waiting. poll() tells of them.
    void step(double seconds, size_t most, const std::function<bool(int port)>& isKeptWaiting);

private:
    double now() const;  // seconds
    void noteLimit(const std::string& address, const std::string& keepAlive);
    bool isClosed(int port) const;           // by the server: the connection with that port here
    std::vector<void*> connections() const;  // the present ones, then older ones in use
    void transport();
    void end(HttpExchange& exchange, std::string error);

    std::set<int> mSockets;  // of all connections so far; a closed one's may be anybody's by now
    std::shared_ptr<void> mConnections;  // for new requests; one on its way holds its own
    std::map<std::string, long>
        mLongestRest;  // by server: seconds after which one isn't used again
    std::vector<HttpExchange*> mRunning;
    std::vector<std::weak_ptr<HttpExchange>> mEnded;  // and not told yet
    std::optional<double> mStepped;                   // the time, once it goes in steps
    friend class HttpExchange;
};

}  // namespace engine
