#pragma once

#include "engine/app/App.h"
#include "net/SampleWorld.h"
#include "shell/screens/SceneManager.h"

// A player who has logged in and comes home. The world's pictures lie ready, as after all
// downloads.
struct HomeWorld : SampleWorld {
    explicit HomeWorld(int width = 1920, int height = 1080) : SampleWorld(width, height) {
        ShellFixture::game.app.resources.addFolder(world::GameServer::dataFolder() + "/assets");
        logIn();
    }

    // Her login bonuses are put aside, or they would stand between her and home.
    void logIn() override {
        SampleWorld::logIn();
        bonuses = std::exchange(pool.getPoolResult().loginbonus_get, {});
        pool.poolChanged();
    }
    void bringBonuses() {
        pool.getPoolResult().loginbonus_get = bonuses;
        pool.poolChanged();
    }
    game::data::Records<game::data::loginbonus_items> bonuses;

    void enterTown() {
        game::SceneManager::Instance().SetScene(game::SceneName::MAIN);
        waitFor("home", [&] { return hasArrived(); });
    }
    // She shows, everything answers, and nothing lies over it.
    bool hasArrived() const {
        return shows("ScreenCityHome/mVessamorImage") &&
               shows("ScreenCityHome/RotationBannerBase") && isInFront(game::ScreenName::CityHome);
    }
    bool isInFront(const char* id) const {
        return screens.CurrentFrontmostScreenId() == id && !fades.CheckMaskEnabled();
    }

    // Pictures stay in build/.../home.
    void picture(const std::string& name) { pictureIn("home", name); }
};
