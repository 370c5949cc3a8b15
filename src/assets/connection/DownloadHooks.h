#pragma once

#include <functional>
#include <memory>
#include <string>

#include "assets/connection/HTTPConnection.h"
#include "assets/framework/Routines.h"
#include "engine/records/Fields.h"

namespace game {

// Gives the headers to be sent to an address.
using RequestHeaderHook = std::function<HeaderMap(const std::string& url, HeaderMap headers)>;
// Sees every answer, good or not, and may refuse it by giving it a reason.
using ResponseHook = std::function<void(HttpOutcome&)>;

// What whoever downloads lists or bundles lets others have a say in. Either may be missing.
struct DownloadHooks {
    RequestHeaderHook requestHeader;
    ResponseHook response;

    HttpErrand errand(const char* idPrefix, const std::string& url, double timeoutSec) const {
        return {url, requestHeader ? requestHeader(url, {}) : HeaderMap(), timeoutSec,
                newConnectionId(idPrefix)};
    }
    void judge(HttpOutcome& outcome) const {
        constexpr int kFirstRefused = 299;
        if (response) {
            response(outcome);
        } else if (outcome.isGood() && outcome.code >= kFirstRefused) {
            outcome.reason = BackyardSettings::HTTP_CODE_ERROR_SUFFIX;
        }
    }
};

// A record from a server; or null, and why.
template <class Record>
struct Downloaded : HttpOutcome {
    std::shared_ptr<Record> record;
};

// Reads a good answer beside the main thread. One that holds no record fails with code 0.
template <class Record>
Routine<Downloaded<Record>> recordOf(HttpAnswer answer) {
    Downloaded<Record> got{answer, nullptr};
    if (!got.isGood()) co_return got;
    auto record = std::make_shared<Record>();
    auto parse = [record, text = std::move(answer.body)] {
        constexpr size_t kShortest = 3;  // "{}" tells nothing
        if (text.size() < kShortest) return std::string("it is empty");
        std::string problem;
        return parseJson(text, *record, &problem) ? "" : "it can't be read: " + problem;
    };
    got.reason = co_await aside(std::move(parse));
    if (got.isGood()) {
        got.record = record;
    } else {
        got.code = 0;
    }
    co_return got;
}

}  // namespace game
