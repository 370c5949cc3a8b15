#pragma once

#include <functional>

#include "net/NetworkManager.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// How a screen follows what only the server knows, for as long as it is shown:
//
//     keepFresh(*this, NetworkManager::callPvpInfoList, [this](const Reply&) { showAnew(); });
//     follow(shown(), question, [](int) { wantNews(NetworkManager::callPvpInfoList); });
//
// Nobody has tapped for that, so it takes nobody's touch: nothing is locked, and a failure isn't
// told. It is tried again when news is wanted anew, or after a minute; where the server was silent,
// only then. However many want it, it is asked once.
// What has come is shown in a quiet moment, so that nothing changes under her finger; until then
// its prices count as old ones.
void keepFresh(ScreenBase& screen, const RpcMethod& method, std::function<void(const Reply&)> show);
// The same for what takes several calls, all `unasked`. It gives false if one has failed.
void keepFresh(ScreenBase& screen, const RpcMethod& method, std::function<Routine<bool>()> fetch);

// What the server has last answered to that is old: the screen that keeps it fresh asks anew.
void wantNews(const RpcMethod& method);

// Does it as soon as she has the screen before her, with nothing going on.
Routine<> whenQuiet(ScreenBase* screen, std::function<void()> act);

}  // namespace game
