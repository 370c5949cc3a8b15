/*
 * Sends a call to the earlier server as a JSON POST and merges the gzip reply into the data pool.
 * A request with a callback is first stored in static fields, so that networkRetryForError can
 * send it again; send then copies the client into a worker, which blocks on the network. The
 * worker parses the reply and goes to the main thread to load the pool and tell the callback, in
 * that order. The request without a callback makes the same exchange on the caller's thread.
 */
#include "devtools/earlier/jsonrpc_client.h"

#include <chrono>
#include <condition_variable>
#include <future>
#include <thread>
#include <utility>

#include "base/helpers/QMThreadUtil.h"
#include "devtools/earlier/Fitting.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/io/Gzip.h"
#include "engine/net/BlockingExchange.h"
#include "engine/net/Url.h"

namespace game::earlier {
namespace {

using namespace std::chrono_literals;
using engine::Ref;

constexpr double kTimeLimit = 30;
constexpr auto kPauseBeforeRetry = 3s, kPauseAfterFailure = 1s;
constexpr size_t kLongestReply = 64 << 20;  // packed or not

// Taken while statics are initialised, so that must happen on the main thread, or onMainThread
// would take the wrong thread for it.
const std::thread::id kMainThread = std::this_thread::get_id();

// Waits until it has run. A worker that is told to stop goes on without.
void onMainThread(const std::function<void()>& action) {
    // Queueing the action from the main thread would make it wait for itself.
    if (std::this_thread::get_id() == kMainThread) return action();
    try {
        QMThreadUtil::MainThreadTask::Exec(action);
    } catch (const std::future_error&) {
    }
}

void pauseFor(std::chrono::seconds time, std::stop_token stop) {
    std::mutex mutex;
    std::unique_lock lock(mutex);
    // The predicate is never true, so the wait ends by time or by a stop, which cuts it short.
    std::condition_variable_any().wait_for(lock, stop, time, [] { return false; });
}

// False if the callback is gone or hasn't that interface. A hearer may destroy the next.
template <class Interface, class... Params>
bool sendMessage(Component* callback, void (Interface::*message)(Params...),
                 std::type_identity_t<Params>... arguments) {
    if (!dynamic_cast<Interface*>(callback)) return false;
    // Copied before the first call, since a hearer may also add or remove components while the
    // loop runs.
    std::vector<Ref<Component>> hearers;
    for (const auto& component : callback->object().components())
        hearers.push_back(component.get());
    for (const Ref<Component>& hearer : hearers) {
        try {
            if (auto* one = dynamic_cast<Interface*>(hearer.get())) (one->*message)(arguments...);
        } catch (...) {
            engine::logCaught("a callback of the earlier client");
        }
    }
    return true;
}

std::string addressOf(const Text& url, std::int64_t attempt) {
    constexpr std::string_view kPlain = "jsonrpc.php", kPacked = "jsonrpc_gz.php";
    std::string address = url.value_or("") + "?retry=" + std::to_string(attempt);
    // Steps past the inserted name. "x/jsonrpc.php?retry=0" becomes "x/jsonrpc_gz.php?retry=0"; an
    // address with the packed name doesn't contain the plain one and stays as it is.
    for (size_t at = 0; (at = address.find(kPlain, at)) != address.npos; at += kPacked.size()) {
        address.replace(at, kPlain.size(), kPacked);
    }
    auto parts = engine::parseUrl(address);
    if (!parts || (parts->scheme != "http" && parts->scheme != "https")) {
        throw std::runtime_error("jsonrpc_url is no HTTP address");
    }
    return address;
}

}  // namespace

// --- requests ---

std::int32_t jsonrpc_client::nextnumber() {
    std::lock_guard lock(sem);
    return ++currentnumber;
}

std::int32_t jsonrpc_client::tutorialstep() {
    return std::exchange(_tutorialstep, -1);
}

void jsonrpc_client::request(const std::string& server_method_name, JsonValue data1,
                             Component* callback, std::int32_t userRetryNum) {
    if (server_method_name.empty()) return;
    if (!jsonrpc_url) {
        if (sendMessage(callback, &IServerResponseErrorCallback::OnServerResponseError)) return;
        throw std::runtime_error("jsonrpc_url is null");
    }
    _userRetryNum = userRetryNum;
    // The number and the step are taken once and stored, so a later networkRetryForError repeats
    // the call with the same id, method, params and step.
    _retrynumber = nextnumber();
    _retrymethod = server_method_name;
    _retryparams = std::move(data1);
    _retrytutorialstep = tutorialstep();
    _retrycallback = callback;
    sendStored();
}

void jsonrpc_client::networkRetryForError(std::int32_t userRetryNum) {
    _userRetryNum = userRetryNum;
    sendStored();
}

void jsonrpc_client::sendStored() {
    JsonObject param{{"id", std::int64_t{_retrynumber}},
                     {"method", _retrymethod ? JsonValue(*_retrymethod) : JsonValue()}};
    if (_retrytutorialstep != -1) param.emplace_back("step", std::int64_t{_retrytutorialstep});
    param.emplace_back("params", _retryparams);
    jsonrpc_client(std::move(param), _retrycallback.get()).send();
}

void jsonrpc_client::request(const std::string& server_method_name, JsonValue data1) {
    if (server_method_name.empty() || !jsonrpc_url) return;
    // Unlike sendStored, this writes -1 as the step and leaves a pending tutorial step for the
    // next request with a callback.
    JsonObject param{{"id", std::int64_t{nextnumber()}},
                     {"method", server_method_name},
                     {"step", std::int64_t{-1}},
                     {"params", std::move(data1)}};
    jsonrpc_client(std::move(param)).requestimpl();
}

// --- one exchange ---

jsonrpc_client::jsonrpc_client(JsonObject param, Component* callback)
    : _param(std::move(param)), _origcallback(callback) {}

void jsonrpc_client::send() const {
    QMThreadUtil::QMThreadPumpBehaviour::Instance();  // workers need it
    // The copy lets the worker outlive the temporary in sendStored. Its address and retry number
    // were read from the statics when that was built, so later changes don't reach it.
    auto worker = QMThreadUtil::QMThread::CreateThread([client = *this](std::stop_token stop) {
        try {
            client.requestimpl(stop);
        } catch (...) {
            engine::logCaught("a request of the earlier client");
            client.raise_callback_error();
        }
    });
    if (!worker) raise_callback_error();
}

void jsonrpc_client::requestimpl(std::stop_token stop) const {
    Text reply = fetchReply(stop);
    if (!reply) pauseFor(kPauseAfterFailure, stop);
    if (!reply || reply->empty()) return raise_callback_error();
    const JsonValue parsed = parse(*reply);
    // Loading and telling share one turn on the main thread, so a hearer finds the new data. If
    // loading throws, completion isn't told.
    onMainThread([&] {
        loadDataPool(parsed["result"]);
        raise_callback_complete(*reply);
    });
}

Text jsonrpc_client::fetchReply(std::stop_token stop) const {
    engine::HttpRequest post{.method = "POST",
                             .headers = {{"Content-Type", "application/x-json"}},
                             .body = engine::writeJson(_param),
                             .timeLimit = kTimeLimit,
                             .sizeLimit = kLongestReply};
    const std::int64_t limit = std::int64_t{mRetryNum} + _AUTO_RETRY_NUM;
    // The limit is tested after a try, so there is at least one: from 0 with limit 0 it posts
    // once, with limit 3 it would post as 0, 1 and 2.
    for (std::int64_t attempt = mRetryNum;;) {
        post.url = addressOf(mUrl, attempt);
        auto answer = engine::exchangeBlocking(post, stop);
        if (!answer->hasFailed() && answer->status() / 100 == 2) {
            // What is declared as packed comes unpacked, unless it was packed twice.
            Text reply = engine::gunzip(answer->body(), kLongestReply);
            // A good status whose body doesn't unpack isn't tried again: the body is taken as it
            // stands if Content-Encoding is declared, and counts as a failure otherwise.
            return reply || !answer->header("Content-Encoding") ? reply : answer->body();
        }
        if (++attempt >= limit) return std::nullopt;
        raise_callback_retry();
        pauseFor(kPauseBeforeRetry, stop);
    }
}

void jsonrpc_client::raise_callback_retry() const {
    onMainThread([this] {
        sendMessage(_origcallback.get(), &IServerErrorRetryingCallback::OnServerErrorRetrying);
    });
}

void jsonrpc_client::raise_callback_error() const {
    onMainThread([this] {
        sendMessage(_origcallback.get(), &IServerResponseErrorCallback::OnServerResponseError);
    });
}

void jsonrpc_client::raise_callback_complete(const std::string& reply) const {
    onMainThread([&] {
        sendMessage(_origcallback.get(), &IServerResponseCallback::OnServerResponse, reply);
    });
}

}  // namespace game::earlier
