#pragma once

#include "net/NetworkManager.h"
#include "shell/display/InputLock.h"

namespace game {

// How a screen calls the server: locked until the reply is there, or null.
//     Reply reply = co_await call(NetworkManager::callPlayerNameChange, name);
//     if (reply) close();
template <class... Values>
Routine<Reply> call(const RpcMethod& method, const Values&... values) {
    return underLock(method(values...));
}

}  // namespace game
