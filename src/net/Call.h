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

// The same method when she hasn't tapped for it: if it fails, she isn't told.
//     co_await unasked(NetworkManager::callChatNow)();
RpcMethod unasked(RpcMethod method);
// For one that forgets what it asks for before it is sent: she goes on using that meanwhile.
RpcMethod unaskedKeeping(RpcMethod method);
// Keeps her from touching anything until the answer, but no longer than for a moment.
Routine<Reply> lockedForAMoment(Routine<Reply> asking);

}  // namespace game
