#pragma once

#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "engine/io/TemporaryFolder.h"
#include "engine/pilot/Pilot.h"
#include "net/AppDefine.h"
#include "net/Call.h"
#include "net/singleRPCrequest.h"
#include "net/StartData.h"
#include "pool/DataPoolManager.h"
#include "server/GameServer.h"
#include "shell/Boot.h"
#include "shell/FadeManager.h"
#include "shell/ScreenManager.h"
#include "shell/SettingSaveData.h"

// The whole client, without a visible window, and the sample world's game server.
struct SampleWorld : testing::Test {
    SampleWorld() {
        BuildSettings::get().versionServer = server->versionBase();
        singleRPCrequest::versionurl = game::AppDefine::getConnectionURL("1.1a");
        pilot.waitFor("the title", [&] { return pilot.find("ScreenInitialize/mButtonHelp"); });
        pilot.play(2);  // the fade
    }

    // Lets the server work: the game's clock hardly moves, so that it never finds the server slow.
    void waitFor(const std::string& what, const std::function<bool()>& condition) {
        pilot.frameTime = 0.001;
        pilot.waitFor(what, [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return condition();
        });
        pilot.frameTime = 1 / 30.0;
    }
    template <class T>
    T result(engine::Routine<T> routine) {
        auto run = engine::start(bag, std::move(routine));
        waitFor("a routine", [&] { return run->isDone(); });
        return run->result().value();
    }

    // What the start-up does between the title and home.
    void logIn() {
        using namespace game;
        ASSERT_TRUE(result(loadVersionJSONWWW()));
        ASSERT_TRUE(result(loadSDJSONWWW()));
        singleRPCrequest::ClearSession();
        ASSERT_TRUE(result(call(NetworkManager::callWorldList)));
        SettingSaveData::SaveWorldID(pool.chooseDefaultWorldID());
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

    using BuildSettings = game::BuildSettings;
    using singleRPCrequest = game::singleRPCrequest;

    TemporaryFolder folder;
    std::unique_ptr<world::GameServer> server =
        std::make_unique<world::GameServer>(folder.path() + "/server", 0);
    game::Boot client{{folder.path() + "/client", 1920, 1080, false}};
    engine::Pilot pilot{client.app.window};
    game::DataPoolManager& pool = client.pool;
    engine::Bag bag;  // of the screen that calls
};
