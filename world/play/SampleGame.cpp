#include "play/SampleGame.h"

#include "base/settings/BuildSettings.h"
#include "base/settings/SettingSaveData.h"
#include "net/singleRPCrequest.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "server/hosts/SocialNetworks.h"
#include "server/hosts/StoreKey.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "startup/title/ScreenInitialize.h"
#include "story/scenario/ScreenStoryPlayer.h"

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
      client({options.folder + "/client", options.width, options.height, options.isVisible}),
      lockstep(options.isVisible ? nullptr : &Lockstep::begin(client, server, options.steps)) {
    client.services.socialLogin.issueToken = SocialNetworks::issueToken;
    client.services.store.sign = StoreKey(options.folder + "/server");
}

void SampleGame::forgetEarlierGames() {
    game::ScreenInitialize::gPassedStep = game::ScreenInitialize::INITSOUND;
    game::singleRPCrequest::hwuuid.clear();
    game::singleRPCrequest::uid = "-";
    game::singleRPCrequest::session_id.clear();
}

void readAllSpotPages() {
    for (int label = 1; label <= game::tutorial_spot_label_DEF::ABOUT_THIS_GAME; ++label)
        game::SettingSaveData::SaveSpotTutorialReaded(label, 1);
}

engine::Routine<> skipMainStory() {
    using namespace game;
    for (;; co_await frames(1)) {
        auto* story = ScreenManager::Instance().GetScreen<ScreenStoryPlayer>(ScreenName::Adventure);
        auto* asked = story ? std::any_cast<StoryPlayParams>(&story->Argument) : nullptr;
        if (asked && asked->scenarioid.starts_with("main_")) story->Skip();
    }
}

SamplePlayer::SamplePlayer(SampleGame& game) : Pilot(game.client.app.window) {}

void SamplePlayer::waitFor(const std::string& what, const std::function<bool()>& condition) {
    constexpr double kMost = 600;
    Pilot::waitFor(what, condition, kMost);
}

void SamplePlayer::waitFor(const std::string& name) {
    waitFor(name, [&] { return find(name); });
}

void SamplePlayer::tap(const std::string& name) {
    waitFor(name);
    Pilot::tap(name);
}

void SamplePlayer::comeHome() {
    waitFor("ScreenCityHome/mVessamorImage");
    const game::DataPoolManager& pool = game::DataPoolManager::GetInstance();
    auto isBonusLeft = [&] {
        return pool.isStartDashLoginBonusOpen() || pool.isComebackLoginBonusOpen() ||
               pool.isBirthdayLoginBonusOpen() || pool.isNormalLoginBonusOpen();
    };
    if (!isBonusLeft()) return;
    while (isBonusLeft()) tap("buttonOutView");
    tap("DialogCommonWebview/buttonClose");
    waitFor("the notice to go", [&] { return !find("DialogCommonWebview"); });
}

}  // namespace world
