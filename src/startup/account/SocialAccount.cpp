/*
 * Logs in through the platform's services and turns the result into an account whose ID begins
 * with the network, as in "line:" and the user's ID. callAbout() lends its token to a single call.
 */
#include "startup/account/SocialAccount.h"

#include "base/device/Services.h"
#include "engine/core/Log.h"
#include "net/Call.h"
#include "net/singleRPCrequest.h"
#include "shell/dialogs/Ask.h"

namespace game {

Routine<std::optional<SocialAccount>> logInTo(RENEKITYPE network) {
    std::string name = network == RENEKITYPE_TWITTER ? "twitter" : "line";
    auto* services = platformServices();
    SocialLoginResult login;
    if (services) login = co_await services->socialLogin.logIn(name);
    // A user ID of "0" counts as no account, just like an empty one.
    bool hasAccount =
        login.outcome == Outcome::Done && !login.userId.empty() && login.userId != "0";
    if (hasAccount) co_return SocialAccount{name + ":" + login.userId, login.accessToken};
    if (login.outcome == Outcome::Failed) {
        logError("[Error ] : Login faild code =", login.errorCode, " msg =", login.error);
    }
    co_await ask("DIALOG_ACCOUNTRENKEI_FAILED");
    co_return std::nullopt;
}

Routine<Reply> callAbout(SocialAccount account, const RpcMethod& method) {
    // Clears the token when the routine ends, even if it is dropped while waiting, so it does not
    // stay behind for later calls.
    struct Proof {
        explicit Proof(const std::string& token) { singleRPCrequest::accessToken = token; }
        ~Proof() { singleRPCrequest::accessToken.clear(); }
    } proof(account.accessToken);
    Reply reply = co_await call(method, account.id);
    co_return reply;
}

}  // namespace game
