#pragma once

#include <cstdint>
#include <string>

#include "base/addresses/PageAddresses.h"
#include "net/RpcMethod.h"
#include "records/replies/TinyResponse.h"

namespace game {

// What has come of a call. Where there is no answer, the server may have carried it out all the
// same, unless no request can have left.
struct RpcOutcome : data::tinyresponse {
    bool mayHaveLeft = false;
};

// A call to the game server, and what all calls share: the addresses that the version file names,
// and who is calling.
class singleRPCrequest : public PageAddresses {
public:
    // --- addresses ---
    static inline std::string versionurl;  // of the version file itself
    static std::string& url();  // of the game server; a built-in one until the file is read
    static inline std::string sddataurl;  // of the master data
    static inline std::string smartbeat;  // a setting of the crash reports

    // --- who is calling ---
    static inline std::string hwuuid;  // this device's id, while the player is known by it
    static inline std::string uid = "-";
    static inline std::string session_id;  // from the login on
    // Back to this device's id, which is made if there is none yet, and no session.
    static void ClearSession();
    static void ClearSession(const std::string& deviceId);
    // What a social network has given for the calls that are about an account there. It is sent in
    // their header, and only where nobody can listen.
    static inline std::string accessToken;

    singleRPCrequest(const std::string& name, RpcArguments arguments, std::string key);
    const std::string& serializejson() const { return mBody; }
    static const std::string& build_url() { return url(); }

    // Sends it; twice more if the server doesn't know why it failed. A good answer is in the pool
    // when it is given; anything else is an error that says which kind of dialog suits it.
    Routine<RpcOutcome> start();

    // Kinds of the error dialog for what no server reports.
    static constexpr std::int32_t kTimedOut = 7, kNoConnection = 8, kNoDownload = 11, kNoRoom = 12;
    static data::jsonerror failure(std::int32_t kind, std::string message);

private:
    static inline std::int32_t count = 1;  // the next call's id

    std::string mMethod, mBody, mProof, mKey;
};

// Where a request begins; only the queue of NetworkManager asks for one.
struct gamerpcext {
    // All tries of one call share `key`, by which a server can tell that it has done it already.
    static Routine<RpcOutcome> RequestRPC(std::string name, RpcArguments arguments,
                                          std::string key);
};

}  // namespace game
