// With 3,000 buildings in store: scrolling and rebuilding the warehouse and the lottery's grid.
#include "equipment/molding/ScreenEquipOmikuji.h"
#include "equipment/warehouse/ScreenCitySouko.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

std::string withFullStore(const world::GameServer::Arguments&, std::string) {
    std::string buildings;
    for (int i = 0; i < 3000; ++i) {
        buildings += text(i ? "," : "", R"({"equip_id":"e)", i, R"(","data_id":)",
                          20101 + i % 18 * 100 + i % 7, R"(,"attach_to":[""]})");
    }
    return text(R"({"equips_modified":[)", buildings, "]}");
}

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    ScreenManager& screens = ScreenManager::Instance();
    auto scroll = [&](const char* what, const char* name) {
        auto& list = *tour.player.find(name)->get<QmrListViewBase>();
        measure(what, app, 20, [&](int frame) {
            list.Controller().UpdatePosition(static_cast<float>(frame) * 0.25f);
        });
    };
    tour.enterTown("crafter");
    tour.player.play(5);  // the live has been loaded by then
    for (const char* method : {"depot/equip_list", "molding/molding_equips"})
        tour.game.server.rewrite(method, withFullStore);
    screens.ChangeScreen(ScreenName::Souko);
    tour.player.tap("button_Type4_No");
    scroll("scrolling the warehouse", "ScrollViewEquip");
    measureCalls("refreshing it", [&](int) {
        DataPoolManager::GetInstance().poolChanged();
        screens.GetScreen<ScreenCitySouko>(ScreenName::Souko)->SoukoChangeEventReceive();
    });

    tour.player.tap("Btn_EquipCraft");
    tour.player.waitFor("ScreenEquipOmikuji/imagebase");
    scroll("scrolling the lottery", "ScreenEquipOmikuji/listScript");
    measure("choosing one in every frame", app, 2, [](int frame) {
        publish(OmikujiChooseOnOffEvent{frame % 2 == 1, "e0"});
    });
    measureCalls("rebuilding its grid", [&](int) {
        screens.GetScreen<ScreenEquipOmikuji>(ScreenName::EquipOmikuji)->ReloadList();
    });
}

const world::Tour::Entry kEntry("bench_warehouse", run);

}  // namespace
