/*
 * Files a test issue with an attachment over the tracker's JSON interface. postIssue first uploads
 * the bytes, takes the token from the answer, puts it into the issue and then posts that. Tracker
 * builds the requests and reads the replies, masking the key in what reply() logs or throws. A
 * failure at one step throws and so keeps the later ones from running.
 */
#include "devtools/web/RedmineAPI.h"

#include <boost/algorithm/string/replace.hpp>
#include <stdexcept>

#include "base/addresses/Arrival.h"
#include "devtools/ToolSettings.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr double kPatience = 30;
constexpr const char* kBytes = "application/octet-stream";

// The field names are the keys of the JSON, so renaming one changes what the tracker is sent.
struct Uploads {
    std::string token, filename, content_type;
    FIELDS(token, filename, content_type)
};
struct Ticket {
    std::string subject;
    std::int32_t project_id = 0, tracker_id = 0, status_id = 0, priority_id = 0;
    std::string description;
    std::vector<Uploads> uploads;
    FIELDS(subject, project_id, tracker_id, status_id, priority_id, description, uploads)
};
// Gives the outer level the tracker expects: {"issue": {...}}.
struct RequestData {
    Ticket issue;
    FIELDS(issue)
};
struct UploadResponseToken {
    std::string token;
    FIELDS(token)
};
// Matches an answer of the form {"upload": {"token": "..."}}.
struct UploadResponse {
    UploadResponseToken upload;
    FIELDS(upload)
};

// The tracker, whose key is in every address and so may be in whatever it answers.
struct Tracker {
    std::string address, key;

    std::shared_ptr<HttpExchange> post(const char* path, const char* type, std::string body) const {
        return App::get().http.send({.method = "POST",
                                     .url = text(address, path, "?key=", key),
                                     .headers = {{"Content-Type", type}},
                                     .body = std::move(body)});
    }
    std::string withoutKey(const std::string& told) const {
        return boost::replace_all_copy(told, key, "***");
    }
    // Logs the reply and gives it; throws if there is none.
    Routine<std::string> reply(std::shared_ptr<HttpExchange> exchange) const {
        if (!co_await arrival(exchange, kPatience, Patience::WhileSilent))
            throw std::runtime_error("the tracker doesn't answer");
        // An empty reason means success. The reply is masked for the log but returned as it came,
        // since the caller parses it.
        if (std::string why = failureOf(*exchange); !why.empty())
            throw std::runtime_error(withoutKey("the tracker: " + why + " " + exchange->body()));
        logInfo(withoutKey(exchange->body()));
        co_return exchange->body();
    }
};

}  // namespace

Routine<> RedmineAPI::postIssue() {
    ToolSettings settings = ToolSettings::load();
    Tracker tracker{toolAddress(settings.tracker), settings.trackerKey};
    // In the order of Ticket's fields: project 6, tracker 8, status 12, priority 2. The uploads
    // stay empty until there is a token.
    RequestData request{{"aaaabbbb", 6, 8, 12, 2, "詳細", {}}};
    logInfo("reqeust; ", writeJson(request));

    // Already sent here; the reply is awaited further down.
    auto upload = tracker.post("uploads.json", kBytes, "添付のテスト");
    logInfo("url: ", tracker.address, "issues.json?key=");
    UploadResponse uploaded;
    // An answer that can't be parsed and one without a token both stop here, before an issue is
    // filed.
    if (!parseJson(co_await tracker.reply(upload), uploaded) || uploaded.upload.token.empty())
        throw std::runtime_error("the tracker has given no token");

    request.issue.uploads = {{uploaded.upload.token, "toriaezu.dat", kBytes}};
    // The reply's text isn't needed, but waiting for it logs it and lets a refusal throw.
    co_await tracker.reply(tracker.post("issues.json", "application/json", writeJson(request)));
}

}  // namespace game
