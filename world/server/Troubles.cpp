/*
 * Keeps a list of ordered troubles and gives an answer at most one of them. choose() must run
 * first, as it sets the present trouble that refuse() and spoil() act on. refuse() throws the
 * game's own errors, while spoil() changes the body, status, way or delay of the HTTP answer.
 */
#include "server/Troubles.h"

#include <fnmatch.h>

#include <map>

#include "server/core/HttpServer.h"
#include "server/GameServer.h"
#include "server/Methods.h"

namespace world {

const std::vector<GameServer::Trouble>& GameServer::troubles() {
    static const std::vector<Trouble> all = {
        {"ok", "an error that can only be accepted"},
        {"retry", "an error with retry and close"},
        {"title", "an error that leads to the title"},
        {"retry_title", "an error with retry and title"},
        {"unknown", "an error that the server can't explain"},
        {"silent_error", "an error without a message"},
        {"maintenance", "the server is closed for maintenance"},
        {"version", "there is a new version of the client"},
        {"garbage", "an answer that is no JSON"},
        {"page", "an error page, which happens to be JSON"},
        {"damaged", "a bundle comes with a wrong bit"},
        {"dropped", "the connection is closed without an answer"},
        {"lost", "the call is carried out, and then the connection is closed"},
        {"late", "the answer takes 10 seconds"},
        {"never", "there is no answer"},
        {"chat_dropped", "the chat closes all its connections, at once"},
        {"chat_refused", "the chat refuses a connection"},
    };
    return all;
}

void Troubles::choose(const std::string& asked, bool isDownload) {
    mPresent.clear();
    for (auto next = mOrdered.begin(); next != mOrdered.end(); ++next) {
        bool isMeant = next->where.empty()
                           ? isDownload == (next->trouble == "damaged")
                           : fnmatch(next->where.c_str(), asked.c_str(), 0) == 0 ||
                                 (isDownload && next->where == GameServer::kAnyDownload);
        if (!isMeant) continue;
        mPresent = next->trouble;
        mLasts = next->times == GameServer::kForGood;
        // With 2 times left the order stays with 1; with 1 left it goes. erase() makes the
        // iterator unusable, which is harmless only because the loop is left right after. Orders
        // for good aren't counted down.
        if (!mLasts && --next->times == 0) mOrdered.erase(next);
        return;
    }
}

bool Troubles::spoil(HttpAnswer& answer) const {
    using Way = HttpAnswer::Way;
    if (mPresent == "garbage") {
        answer.body = "<html>It works!</html>";
    } else if (mPresent == "page") {
        answer.status = 503;
        answer.body = "{}";
    } else if (mPresent == "dropped") {
        answer.way = Way::Dropped;
    } else if (mPresent == "never") {
        answer.way = Way::NeverSent;
    } else {
        // These two still need an answer to be made, hence the false: "lost" closes the connection
        // just as "dropped" does, but only "dropped" reports that nothing is left to do.
        if (mPresent == "late") answer.delay = std::chrono::seconds(10);
        if (mPresent == "lost") answer.way = Way::Dropped;
        return false;
    }
    return true;
}

void Troubles::refuse() const {
    using enum Refusal::Dialog;
    static const std::map<std::string, Refusal> refusals = {
        {"ok", {1, "ただいま準備中です。", Ok}},
        {"retry", {2, "混み合っています。", RetryOrClose}},
        {"title", {3, "もう一度ログインしてください。", ToTitle}},
        {"retry_title", {4, "混み合っています。", RetryOrTitle}},
        {"unknown", {5, "Unknown error", Ok}},
        {"silent_error", {-1, "stack trace", Ok}},
        {"maintenance", {80000}},
        {"version", {99999}},
    };
    // A trouble that isn't in the map, or none at all, passes without a throw. The last two
    // entries carry only a code, so their message stays empty and their dialog is Ok.
    if (auto ordered = refusals.find(mPresent); ordered != refusals.end()) throw ordered->second;
}

}  // namespace world
