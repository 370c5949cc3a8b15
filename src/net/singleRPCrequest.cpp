#include "net/singleRPCrequest.h"

#include <ctime>
#include <iomanip>
#include <locale>
#include <sstream>

#include "base/addresses/AppDefine.h"
#include "base/addresses/Arrival.h"
#include "base/device/MakeUUID.h"
#include "engine/app/App.h"
#include "engine/net/Url.h"
#include "engine/records/JsonValue.h"
#include "net/JsonAnswer.h"
#include "net/RpcCatalogue.h"
#include "pool/core/ReplyMerge.h"
#include "pool/DataPoolManager.h"
#include "records/replies/GuildRecords.h"

namespace game {
namespace {

constexpr double kTimeLimit = 10;
constexpr int kResends = 2;

std::weak_ptr<bool> gTelling;  // there while a call that only tells is under way: the latest
int gChanges = 0;              // so many answers have come of those that may change something

struct tinyrequest {
    std::string jsonrpc = "2.0", method;
    std::int32_t id = 0;
    std::string ssid, uid;
    std::vector<std::string> appdata;
    std::optional<std::vector<std::int32_t>> dataversion;
    RpcArguments::vector params;
    FIELDS(jsonrpc, method, id, ssid, uid, appdata, dataversion, params)
};

struct AsWritten {
    JsonValue jsonrpc, error, result, params;
    FIELDS(jsonrpc, error, result, params)
};

bool isNothing(const JsonValue& value) {
    return value == nullptr || value == JsonList() || value == JsonObject();
}

// Records pass over what they can't read, which would make a failure a success. So would the
// objects that gateways answer with: only the game server's have an error or a result. It may have
// nothing to tell, but what has arguments is the request, thrown back.
bool readReply(const std::string& text, data::tinyresponse& reply) {
    AsWritten written;
    if (!parseAnswer(text, written)) return false;
    // So some servers write that there is none.
    if (written.error == JsonValue(false) || written.error == JsonValue(std::string()))
        written.error = nullptr;
    std::optional<data::jsonerror> error;
    std::optional<std::int32_t> code;
    if (!parseJson(writeJson(written.error), error) ||
        !parseJson(writeJson(written.error["code"]), code))
        return false;
    bool isEmptySuccess = isNothing(written.result) && written.jsonrpc != nullptr &&
                          written.params == nullptr && (code == 0 || isNothing(written.error));
    if (code.value_or(0) == 0 && !std::get_if<JsonObject>(&written.result) && !isEmptySuccess)
        return false;
    if (!parseJson(text, reply)) return false;
    if (!reply.result) reply.result = std::make_shared<data::responsebody>();
    responsepool_tool_1::dropNulls(*reply.result);
    return true;
}

// So that who reads the reply needn't know what its silence means.
void spellOutNoGuild(data::responsebody& reply) {
    if (!reply.union_) reply.union_ = std::make_shared<data::responses_union>();
    if (!reply.union_->our) reply.union_->our.emplace();
}

// "Wed, 01 May 2024 03:00:00 GMT", in Unix seconds.
std::optional<std::int64_t> readDate(const std::string* header) {
    if (!header) return {};
    std::istringstream words(*header);
    words.imbue(std::locale::classic());
    std::tm date{};
    if (!(words >> std::get_time(&date, "%a, %d %b %Y %H:%M:%S"))) return {};
    return timegm(&date);
}

}  // namespace

std::string& singleRPCrequest::url() {
    static std::string address = AppDefine::RPCURL();
    return address;
}

void singleRPCrequest::ClearSession() {
    ClearSession(MakeUUID::GetUniqueID(false));
}
void singleRPCrequest::ClearSession(const std::string& deviceId) {
    hwuuid = uid = deviceId;
    session_id.clear();
}

data::jsonerror singleRPCrequest::failure(std::int32_t kind, std::string message) {
    data::jsonerror error;
    error.code = error.opt.dialog_type = kind;
    error.message = std::move(message);
    return error;
}

singleRPCrequest::singleRPCrequest(const std::string& name, RpcArguments arguments, std::string key)
    : mMethod(name), mKey(std::move(key)) {
    tinyrequest request;
    request.method = name;
    request.id = count++;
    request.ssid = session_id;
    request.uid = uid;
    request.appdata = {AppDefine::getApplicationVersion(), "android"};
    request.dataversion = DataPoolManager::GetInstance().getSDDataVersion();
    request.params = std::move(arguments);
    mBody = writeJson(request);
    if (name == "city/snsjoin" || name == "city/snslogin") mProof = accessToken;
}

Routine<RpcOutcome> singleRPCrequest::start() {
    const bool onlyTells = RpcCatalogue::onlyTells(mMethod);
    for (int resent = 0;; ++resent) {
        std::shared_ptr<bool> telling;
        if (onlyTells) gTelling = telling = std::make_shared<bool>();
        HttpRequest request;
        request.method = "POST";
        request.url = build_url();
        request.body = serializejson();
        // Else it goes as a form, which some frameworks can't read and some firewalls refuse.
        request.headers.emplace_back("Content-Type", "application/json");
        // What a server remembers to have told may be older than a change since.
        request.headers.emplace_back("Idempotency-Key",
                                     onlyTells ? text(mKey, '-', gChanges) : mKey);
        request.sizeLimit = kLongestInMemory;
        auto server = parseUrl(request.url);
        bool isConfidential = server && (server->scheme == "https" || server->isThisDevice());
        if (!mProof.empty() && isConfidential) {
            request.headers.emplace_back("Authorization", "Bearer " + mProof);
        }
        auto exchange = App::get().http.send(std::move(request));
        bool isInTime = co_await arrival(exchange, kTimeLimit, Patience::InAll);

        RpcOutcome reply;
        reply.mayHaveLeft = resent > 0 || exchange->mayHaveLeft();
        std::string problem = isInTime ? failureOf(*exchange) : "";
        bool isRead = isInTime && problem.empty() && readReply(exchange->body(), reply);
        if (!isInTime) {
            reply.error = failure(kTimedOut, "");
        } else if (!isRead) {
            reply.error = failure(kNoConnection, problem.empty() ? "jsonparsed is null" : problem);
        } else if (reply.error.code == 0) {
            // What has passed a change may have been told before it, and goes first.
            const bool isPassed = !onlyTells && !gTelling.expired();
            if (isPassed) co_await until([passing = gTelling] { return passing.expired(); });
            if (!onlyTells) ++gChanges;
            reply.method = mMethod;
            if (responsepool_tool_1::tellsOfHerGuild(mMethod)) spellOutNoGuild(*reply.result);
            DataPoolManager& pool = DataPoolManager::GetInstance();
            pool.SetDataPool(exchange->body(), reply);
            telling.reset();
            co_await frames(1);
            auto now = readDate(exchange->header("Date"));
            if (now && !isPassed) pool.SetDiffTime(*now);  // that of one that has waited is past
            co_return reply;
        } else if (reply.error.message.starts_with("Unknown") && resent < kResends) {
            co_await frames(1);
            continue;
        } else if (reply.error.code == -1) {
            reply.error = failure(kNoConnection, "");
        }
        co_return reply;
    }
}

Routine<RpcOutcome> gamerpcext::RequestRPC(std::string name, RpcArguments arguments,
                                           std::string key) {
    singleRPCrequest request(name, std::move(arguments), std::move(key));
    co_return co_await request.start();
}

}  // namespace game
