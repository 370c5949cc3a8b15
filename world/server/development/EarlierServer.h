#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "server/core/HttpServer.h"

namespace world {

// The server of the earlier game, as far as it takes to try that client: a login, some tables, the
// present box and cards. Its players are its own, and last as long as it runs.
class EarlierServer {
public:
    // Whether it is a POST to "jsonrpc_gz.php" or "rpcjson.php", in whichever folder.
    static bool isAsked(const HttpRequest& request);
    static std::string methodOf(const HttpRequest& request);  // empty if it names none

    void answer(const HttpRequest& request, std::int64_t now, HttpAnswer& answer);

private:
    struct Call;
    struct Adventurer {
        std::string uid, sid;
        std::optional<std::int64_t> openedBy;  // the sequence number of the session's login
        boost::json::object pc;
        boost::json::array cards, presents, log;
        std::map<std::int64_t, boost::json::object> given;  // this session's, by sequence number
    };

    boost::json::object resultOf(const Call& call);
    boost::json::object create(const Call& call);
    boost::json::object createSession(const Call& call);
    static boost::json::object resultFor(Adventurer& player, const Call& call);
    static boost::json::object accept(Adventurer& player, const Call& call);
    static boost::json::object setFavorite(Adventurer& player, const Call& call);

    std::map<std::string, Adventurer> mPlayers;  // by uid
    std::map<std::string, std::string> mUids;    // by the device's uuid
};

}  // namespace world
