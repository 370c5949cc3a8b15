/*
 * Carries one reply of the server as plain data, in which an error travels beside the result;
 * FIELDS names the members in their declared order.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "records/master/MasterGuidance.h"
#include "records/replies/ResponseBody.h"

namespace game::data {

struct jsonerror {
    std::int32_t code = 0;  // 0: no error
    std::string message;
    SD_Errorcode_opt opt;
    FIELDS(code, message, opt)
};

// A reply of the game server.
struct tinyresponse {
    std::string jsonrpc;
    jsonerror error;
    std::string method;
    std::int32_t id = 0;
    // Null until a result is put in.
    std::shared_ptr<responsebody> result;
    FIELDS(jsonrpc, error, method, id, result)
};

}  // namespace game::data
