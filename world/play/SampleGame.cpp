#include "play/SampleGame.h"

#include <chrono>
#include <thread>

#include "base/settings/BuildSettings.h"
#include "server/hosts/SocialNetworks.h"

namespace world {

SampleGame::Addresses::Addresses(const std::string& server) {
    game::BuildSettings& settings = game::BuildSettings::get();
    for (std::string* address : {&settings.gameServer, &settings.versionServer,
                                 &settings.viewServer, &settings.assetServer, &settings.legalPage,
                                 &settings.authentication.boot, &settings.authentication.refresh}) {
        size_t host = address->find("://"), path = address->find('/', host + 3);
        *address = server + address->substr(path);
    }
}

SampleGame::SampleGame(const Options& options)
    : server(options.folder + "/server", options.port),
      mAddresses(server.address()),
      client({options.folder + "/client", options.width, options.height, options.isVisible}) {
    client.services.socialLogin.issueToken = SocialNetworks::issueToken;
}

SamplePlayer::SamplePlayer(SampleGame& game) : Pilot(game.client.app.window), mGame(game) {}

void SamplePlayer::waitFor(const std::string& what, const std::function<bool()>& condition) {
    constexpr double kFrame = 1 / 30.0, kWhileWaiting = 0.001, kMost = 600;
    auto isSo = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the other threads
        frameTime = mGame.client.app.http.isBusy() ? kWhileWaiting : kFrame;
        return condition();
    };
    Pilot::waitFor(what, isSo, kMost);
    frameTime = kFrame;
}

void SamplePlayer::waitFor(const std::string& name) {
    waitFor(name, [&] { return find(name); });
}

void SamplePlayer::tap(const std::string& name) {
    waitFor(name);
    Pilot::tap(name);
}

}  // namespace world
