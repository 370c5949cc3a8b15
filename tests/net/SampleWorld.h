/*
 * Runs the client and the sample world's server side by side, so that tests can drive both.
 * ServerFixture starts the server and points the client's settings at it; SampleWorld adds the
 * shell and a lockstep, which each new server has to join. Calls run as routines: result starts
 * one and lets the pilot wait until it is done, and logIn strings such calls together in the order
 * that a login takes.
 */
#pragma once

#include "base/addresses/AppDefine.h"
#include "base/settings/SettingSaveData.h"
#include "net/Call.h"
#include "net/singleRPCrequest.h"
#include "net/StartData.h"
#include "play/Lockstep.h"
#include "play/SampleGame.h"
#include "pool/DataPoolManager.h"
#include "server/GameServer.h"
#include "shell/ShellFixture.h"

// The sample world's game server, which the client finds at its start.
struct ServerFixture {
    ServerFixture() { startServer(); }
    void startServer() {
        server.reset();  // its folder is free then
        server = std::make_unique<world::GameServer>(players.path(), 0);
        server->skipTutorials();
        game::BuildSettings& settings = game::BuildSettings::get();
        // These addresses come from the server just made, so they are set again at each start.
        settings.versionServer = server->versionBase();
        settings.assetServer = server->versionBase() + "/asset/AssetBundles";
        game::singleRPCrequest::versionurl = game::AppDefine::getConnectionURL("1.1a");
    }

    TemporaryFolder players;
    std::unique_ptr<world::GameServer> server;
};

// The whole client beside it, with an empty first screen in place of the start-up. Workers,
// server and clocks keep in step with its frames.
struct SampleWorld : testing::Test, ServerFixture, ShellFixture {
    explicit SampleWorld(int width = 1920, int height = 1080) : ShellFixture(width, height) {
        world::readAllSpotPages();
        world::readWorldChat();
    }

    // Hides the inherited one, which the base constructor runs before lockstep exists. A restart
    // has to come through here, or the new server would not join.
    void startServer() {
        ServerFixture::startServer();
        lockstep.join(*server);
    }

    void stopServer() {
        // The lockstep is told first, while the server still exists.
        lockstep.leaveServer();
        server.reset();
    }

    using ShellFixture::waitFor;
    void waitFor(const std::string& what, const std::function<bool()>& condition,
                 double most = 10) {
        pilot.waitFor(what, condition, most);
    }
    template <class T>
    T result(engine::Routine<T> routine) {
        auto run = engine::start(bag, std::move(routine));
        waitFor("a routine", [&] { return run->isDone(); });
        return run->result().value();
    }

    long timesAsked(const std::string& method) const {
        return std::ranges::count(server->asked(), method);
    }
    void acceptError() { pilot.tap("DialogNetworkError/button_Type1_OK"); }

    // One of the ready-made players.
    void become(const std::string& player) {
        server->play(player);
        logIn();
    }
    // What the start-up does between the title and home.
    virtual void logIn() {
        using namespace game;
        ASSERT_TRUE(result(loadVersionJSONWWW()));
        ASSERT_TRUE(result(loadSDJSONWWW()));
        singleRPCrequest::ClearSession();
        ASSERT_TRUE(result(call(NetworkManager::callWorldList)));
        // World 0 counts as none chosen; the suggestion is then saved before the user is looked up
        // or created.
        if (pool.getWorldID() == 0) SettingSaveData::SaveWorldID(pool.suggestWorldID());
        Reply reply;
        if (!pool.checkLoginedWorld()) {
            reply = result(call(NetworkManager::callUserCreate));
            ASSERT_TRUE(reply);
            singleRPCrequest::ClearSession();
        }
        reply = result(call(NetworkManager::callLogin));
        ASSERT_TRUE(reply);
        singleRPCrequest::session_id = singleRPCrequest::uid = reply->ssid;
    }

    // Bases are built before members, so the server is already there when the lockstep takes it.
    world::Lockstep& lockstep = world::Lockstep::begin(ShellFixture::game, *server, {});
    using singleRPCrequest = game::singleRPCrequest;
    game::DataPoolManager& pool = ShellFixture::game.pool;
};
