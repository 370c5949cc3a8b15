#pragma once

#include <gmock/gmock.h>

#include <ctime>
#include <iomanip>
#include <sstream>

#include "base/settings/LocalFolders.h"
#include "base/settings/SettingSaveData.h"
#include "engine/io/TemporaryFolder.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"
#include "shop/purchase/PurchaseManager.h"
#include "social/chat/ChatManager.h"
#include "story/tutorial/TutorialCityManager.h"

// A player's state without a window and a network: the server's replies and the master data are
// given as JSON, and so is the time in Tokyo.
struct PoolFixture : testing::Test {
    PoolFixture() {
        game::LocalFolders::set(folder.path());
        pool.deviceClock = [this] { return std::chrono::system_clock::from_time_t(now); };
        auto& fades = engine.root().add<game::FadeManager>();
        fades.screenmask = &engine.root().add("screenmask").add<engine::CanvasGroup>();
        game::Connected<game::TutorialGuide>::connect(bag, tutorial);
        game::Connected<game::TutorialProgress>::connect(bag, tutorial);
        game::Connected<game::ChatClient>::connect(bag, chat);
        game::Connected<game::StoreOffer>::connect(bag, store);
        // Pop-ups would need a window.
        pool.setPlayerLevelUpViewWait(true);
        screens.LockVipLevelUp = true;
    }

    // What a reply holds in its "result", to any call or to that method.
    void reply(const std::string& result, const std::string& method = "") {
        reply(pool, result, method);
    }
    static void reply(game::DataPoolManager& pool, const std::string& result,
                      const std::string& method = "") {
        std::string text = R"({"method": ")" + method + R"(", "result": )" + result + "}", error;
        game::data::tinyresponse latest;
        if (!engine::parseJson(text, latest, &error)) throw std::invalid_argument(error);
        pool.SetDataPool(text, latest);
    }
    // The tables named in it; all others are empty.
    void master(const std::string& tables) {
        auto read = std::make_shared<game::data::SD_root>();
        std::string error;
        if (!engine::parseJson(tables, *read, &error)) throw std::invalid_argument(error);
        pool.SetSDPool(std::move(read));
    }
    // "2024-05-01 12:00:00"
    static int64_t unixTime(const std::string& here) {
        std::istringstream words(here);
        std::tm time{};
        words >> std::get_time(&time, "%Y-%m-%d %H:%M:%S");
        time.tm_isdst = -1;
        return std::mktime(&time);
    }
    // Their marker lights home's until they have been seen.
    void visitShops() const {
        using Settings = game::SettingSaveData;
        for (const char* shop : {Settings::SAVE_KEY_ONEITEMSHOP_WATCHTIME,
                                 Settings::SAVE_KEY_THIRTYDAYSSHOP_WATCHTIME}) {
            Settings::SaveShopScreenWatchTime(shop, static_cast<int>(now));
        }
    }
    // Everything that the pool has announced of one kind, as it comes.
    template <class Event>
    std::vector<Event>& heard() {
        auto events = std::make_shared<std::vector<Event>>();
        game::receive<Event>(bag, [events](const Event& event) { events->push_back(event); });
        return *events;
    }

private:
    const bool mIsInTokyo = [] {
        setenv("TZ", "Asia/Tokyo", 1);
        tzset();
        return true;
    }();

public:
    TemporaryFolder folder;
    engine::Engine engine;
    game::TutorialCityManager& tutorial = engine.root().add<game::TutorialCityManager>();
    game::ChatManager& chat = engine.root().add<game::ChatManager>();
    game::PurchaseManager& store = engine.root().add<game::PurchaseManager>();
    game::ScreenManager& screens = engine.root().add<game::ScreenManager>();
    int64_t now = unixTime("2024-05-01 12:00:00");
    game::DataPoolManager pool;
    engine::Bag bag;
};
