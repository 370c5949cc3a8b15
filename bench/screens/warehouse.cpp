// On a large account: scrolling and rebuilding the warehouse and the lottery's grid.
#include "equipment/molding/ScreenEquipOmikuji.h"
#include "equipment/warehouse/ScreenCitySouko.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    ScreenManager& screens = ScreenManager::Instance();
    // Finds a list by its name and moves it by a quarter in each frame, which takes it to about
    // 300 in 20 seconds. The list has to exist already, which is why each use follows a wait for
    // its screen.
    auto scroll = [&](const char* what, const char* name) {
        auto& list = *tour.player.find(name)->get<QmrListViewBase>();
        measure(what, app, 20, [&](int frame) {
            list.Controller().UpdatePosition(static_cast<float>(frame) * 0.25f);
        });
    };
    tour.game.server.makeAccountsLarge();
    tour.enterTown("crafter");
    tour.player.play(5);  // the live has been loaded by then
    screens.ChangeScreen(ScreenName::Souko);
    tour.player.waitFor("ScrollViewEquip/imagebase");
    scroll("scrolling the warehouse", "ScrollViewEquip");
    measureCalls("refreshing it", [&](int) {
        // Reported before each refresh, so that the warehouse has to work from a changed pool
        // every time.
        DataPoolManager::GetInstance().poolChanged();
        screens.GetScreen<ScreenCitySouko>(ScreenName::Souko)->SoukoChangeEventReceive();
    });

    tour.player.tap("Btn_EquipCraft");
    tour.player.waitFor("ScreenEquipOmikuji/imagebase");
    scroll("scrolling the lottery", "ScreenEquipOmikuji/listScript");
    auto& material = *tour.player.find("ScreenEquipOmikuji/listScript")->get<OmikujiItemList>();
    // The id is copied out of the first cell before the frames run, so it doesn't depend on what
    // choosing does to the list. at() throws if the list is empty.
    measure("choosing one in every frame", app, 2,
            [id = material.cellData.at(0).equip_id](int frame) {
                // Sends true in odd frames and false in even ones, so each frame changes the
                // choice and none repeats the one before.
                publish(OmikujiChooseOnOffEvent{frame % 2 == 1, id});
            });
    measureCalls("rebuilding its grid", [&](int) {
        // Measures the whole reload alone, without the frames that the choosing above includes.
        screens.GetScreen<ScreenEquipOmikuji>(ScreenName::EquipOmikuji)->ReloadList();
    });
}

const world::Tour::Entry kEntry("bench_warehouse", run);

}  // namespace
