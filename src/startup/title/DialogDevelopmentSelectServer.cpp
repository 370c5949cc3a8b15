/*
 * Picks the address of the version file and hands over to whatever opened the dialog. The list is
 * read and its first address replaced at once; after a short wait the address is stored, the
 * argument is called and the screen removed.
 */
#include "startup/title/DialogDevelopmentSelectServer.h"

#include "base/addresses/AppDefine.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "net/singleRPCrequest.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogDevelopmentSelectServer::OnEnabledScreen() {
    constexpr const char* kConnectionVersion = "1.1a";
    constexpr double kWait = 0.1;
    // Whatever the list says, the first server is that of this build; so it can do without a list.
    std::vector<ServerParam> servers = getServerParams("Debug/serverlist").Items;
    // An empty list gets a blank entry, since front() needs one.
    if (servers.empty()) servers.emplace_back();
    servers.front().versionjsonurl = AppDefine::getConnectionURL(kConnectionVersion);
    // The server is copied into the callback, because the list is gone when the wait ends.
    after(shown(), kWait, [this, first = servers.front()] {
        // Stored before OnSelectedServer(), so that what follows finds the address in place.
        singleRPCrequest::versionurl = first.versionjsonurl;
        OnSelectedServer();
    });
}

DialogDevelopmentSelectServer::ServerParams DialogDevelopmentSelectServer::getServerParams(
    const std::string& path) {
    ServerParams servers;
    std::string problem = "it isn't there";
    auto text = App::get().resources.read(path + ".txt");
    // Without a text nothing is parsed, and the problem keeps its first words.
    if (!text || !parseJson(*text, servers, &problem)) logError(path, " can't be read: ", problem);
    return servers;
}

void DialogDevelopmentSelectServer::OnSelectedServer() {
    if (auto* then = argument<Then>(); then && *then) (*then)();
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
