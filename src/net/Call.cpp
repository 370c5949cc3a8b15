/*
 * Derives quieter variants of a server method from a copy, and runs a call under a lock of limited
 * length.
 */
#include "net/Call.h"

namespace game {

RpcMethod unasked(RpcMethod method) {
    method.mask = RpcMethod::Unasked;
    return method;
}

RpcMethod unaskedKeeping(RpcMethod method) {
    method.prepare = nullptr;
    return unasked(method);
}

Routine<Reply> lockedForAMoment(Routine<Reply> asking) {
    Bag bag;
    const auto run = start(bag, std::move(asking));
    {
        InputLock lock;
        co_await until([&] { return run->isDone(); }, NetworkManager::kPatience);
    }
    // The lock has ended with its scope, but a slow call is still awaited.
    co_await until([&] { return run->isDone(); });
    co_return run->result().value_or(nullptr);
}

}  // namespace game
