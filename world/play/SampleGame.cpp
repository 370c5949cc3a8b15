/*
 * Builds a client that talks to a sample server, either one of its own or one that another process
 * runs, and plays it through a pilot. The order of construction matters: server, then the
 * addresses in the build settings, then the client, then the lockstep that needs both. Build
 * settings and some login state belong to the process, so games that follow each other in one
 * process share them. The pilot's steps wait for widgets to show before they tap.
 */
#include "play/SampleGame.h"

#include <algorithm>
#include <filesystem>
#include <span>

#include "base/settings/BuildSettings.h"
#include "base/settings/SettingSaveData.h"
#include "engine/core/Digits.h"
#include "engine/io/Files.h"
#include "engine/net/Url.h"
#include "net/singleRPCrequest.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "server/core/PortTaken.h"
#include "server/hosts/SocialNetworks.h"
#include "server/hosts/StoreKey.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/widgets/PictureSlot.h"
#include "social/chat/ChatManager.h"
#include "startup/title/ScreenInitialize.h"
#include "story/scenario/ScreenStoryPlayer.h"

namespace world {
namespace {

// The client knows its downloads by their addresses, so the server takes its last port again. Its
// first is below those that the system gives to connections, or one of them might have it
// meanwhile.
GameServer serverFor(const SampleGame::Options& options) {
    constexpr size_t kLowest = 20000, kMost = 12000;
    std::string folder = options.folder + "/server";
    // With a port asked for there is no second choice: PortTaken goes on to the caller.
    if (options.port != 0) return GameServer(folder, options.port);
    // The folder's name picks a first port from 20000 to 31999, so that different folders seldom
    // meet: a hash of 25003 gives 21003. The port noted in the folder goes before it.
    const size_t first = kLowest + std::hash<std::string>()(folder) % kMost;
    std::string last =
        engine::files::read(options.folder + "/port").value_or(std::to_string(first));
    try {
        // A note that isn't a port number gives 0, which lets the system choose.
        return GameServer(folder, engine::parseWhole<uint16_t>(last).value_or(0));
    } catch (const PortTaken&) {
        return GameServer(folder, 0);
    }
}

// All pictures of girls down to the waist are drawn alike.
std::optional<engine::Rect> faceOfGirl(const engine::Object& object) {
    auto* slot = object.get<game::PictureSlot>();
    if (!slot || slot->path().find("/Chara/l/10_") == std::string::npos) return std::nullopt;
    // It starts at 0.28 and is 0.44 wide, so its middle lies at 0.5.
    return engine::Rect{0.28f, 0.28f, 0.44f, 0.22f};
}

}  // namespace

SampleDevice::Addresses::Addresses(const std::string& server) {
    game::BuildSettings& settings = game::BuildSettings::get();
    for (std::string* address : {&settings.gameServer, &settings.versionServer,
                                 &settings.viewServer, &settings.assetServer, &settings.legalPage,
                                 &settings.authentication.boot, &settings.authentication.refresh}) {
        // Everything before the path is replaced and the path stays. In an "https" address the
        // mark is at 5, so the search for the slash starts at 8, past the mark's own slashes. A
        // setting needs a path, for without one substr() throws. Doing it again for another server
        // works, since the host is replaced whatever it was.
        size_t host = address->find("://"), path = address->find('/', host + 3);
        *address = server + address->substr(path);
    }
}

std::optional<SampleDevice::World> SampleDevice::findWorld(const std::string& address) {
    engine::Http http;
    auto asked = http.send({.url = address + GameServer::kFolderPath, .timeLimit = 10});
    // Nothing else drives this client, so the loop itself works and polls until the request is
    // done or its time is up.
    for (; !asked->isDone(); http.poll()) http.work(0.01);
    // Another program may answer whatever it is asked.
    std::error_code ignored;
    // The answer has to name a folder that exists on this machine, because the device reads the
    // world's files there. The error code keeps a nonsense path from throwing.
    if (asked->hasFailed() || asked->status() != 200 ||
        !std::filesystem::is_directory(asked->body(), ignored))
        return std::nullopt;
    return World{address, asked->body()};
}

SampleDevice::SampleDevice(const World& world, const game::Boot::Options& options)
    : mAddresses(world.address), client(options) {
    // Tokens and receipts are made from the world's own folder, the one its server uses, so both
    // sides work from the same files.
    client.services.socialLogin.issueToken =
        std::bind_front(&SocialNetworks::issueToken, SocialNetworks(world.folder));
    client.services.store.sign = StoreKey(world.folder);
}

SampleGame::SampleGame(const Options& options)
    : OwnWorld{serverFor(options)},
      SampleDevice({server.address(), options.folder + "/server"},
                   {options.folder + "/client", options.width, options.height, options.isVisible,
                    options.tools}),
      lockstep(options.isVisible ? nullptr : &Lockstep::begin(client, server, options.steps)) {
    server.skipTutorials(!options.isVisible);
    if (options.tools) {
        server.serveDevelopment();
        // The test scenes can be reached before the version file has named it.
        game::BuildSettings::get().chatServer = server.chatAddress();
    }
    // Written from the address the server really got, which may differ from the port it tried
    // first. The next game in this folder reads it.
    if (options.port == 0)
        engine::files::write(options.folder + "/port", engine::parseUrl(server.address())->port);
}

// To be called between two games in one process, before the next client starts, or that one would
// begin with the login state of the last.
void SampleGame::forgetEarlierGames() {
    game::ScreenInitialize::gPassedStep = game::ScreenInitialize::INITSOUND;
    game::ScreenInitialize::gHasChosenWay = false;
    game::singleRPCrequest::hwuuid.clear();
    game::singleRPCrequest::uid = "-";
    game::singleRPCrequest::session_id.clear();
}

void readAllSpotPages() {
    game::localPreferences().together([] {
        for (int label = 1; label <= game::tutorial_spot_label_DEF::ABOUT_THIS_GAME; ++label)
            game::SettingSaveData::SaveSpotTutorialReaded(label, 1);
    });
}

void readWorldChat() {
    // No line can be later than the greatest time.
    game::ChatManager::SaveLatestTimeAtRoom("world", INT64_MAX);
}

// It never ends by itself and looks once a frame. The cast gives null for an argument of another
// type, and scenes whose id doesn't begin with "main_" play on.
engine::Routine<> skipMainStory() {
    using namespace game;
    for (const std::string id = ScreenName::Adventure;; co_await frames(1)) {
        auto* story = ScreenManager::Instance().GetScreen<ScreenStoryPlayer>(id);
        auto* asked = story ? std::any_cast<StoryPlayParams>(&story->Argument) : nullptr;
        if (asked && asked->scenarioid.starts_with("main_")) story->Skip();
    }
}

SamplePlayer::SamplePlayer(SampleDevice& device) : Pilot(device.client.app.window) {
    findFace = faceOfGirl;
}

void SamplePlayer::waitFor(const std::string& what, const std::function<bool()>& condition) {
    constexpr double kMost = 600;
    // Named with its class, as in tap(), to reach the pilot's own and not call itself.
    Pilot::waitFor(what, condition, kMost);
}

void SamplePlayer::waitFor(const std::string& name) {
    waitFor(name, [&] { return find(name); });
}

void SamplePlayer::tap(const std::string& name) {
    waitFor(name);
    Pilot::tap(name);
}

void SamplePlayer::reachTitle() {
    // What she has chosen in an earlier run isn't asked again.
    std::span<const char* const> way = kWayIn;
    // Each round waits until any button still ahead shows and loading is over, then taps the front
    // one if it is there and drops it in any case. If the download shows first, three rounds pass
    // without a tap and the fourth taps it. The last button is left for logIn().
    for (; way.size() > 1; way = way.subspan(1)) {
        waitFor("the way into town", [&] {
            return std::ranges::any_of(way, [&](const char* button) { return find(button); }) &&
                   !game::SceneManager::Instance().CheckLoading();
        });
        if (find(way.front())) tap(way.front());
    }
    waitFor(way.back());
}

void SamplePlayer::logIn() {
    reachTitle();
    tap(std::span(kWayIn).back());
    // Both are needed: the title has to be gone and the loading over before she can act in town.
    waitFor("the town", [&] {
        return !find(game::ScreenName::Initialize) &&
               !game::SceneManager::Instance().CheckLoading();
    });
}

void SamplePlayer::comeHome() {
    waitFor("ScreenCityHome/mVessamorImage");
    const game::DataPoolManager& pool = game::DataPoolManager::GetInstance();
    auto isBonusLeft = [&] {
        return pool.isStartDashLoginBonusOpen() || pool.isComebackLoginBonusOpen() ||
               pool.isBirthdayLoginBonusOpen() || pool.isNormalLoginBonusOpen();
    };
    // Without a bonus there is no notice to wait for, and the tap below would wait in vain.
    if (!isBonusLeft()) return;
    while (isBonusLeft()) tap("buttonOutView");
    tap("DialogCommonWebview/buttonClose");
    waitFor("the notice to go", [&] { return !find("DialogCommonWebview"); });
}

}  // namespace world
