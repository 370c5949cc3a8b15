// On a large account: scrolling through 100 raids, whose times run.
#include "engine/core/Log.h"
#include "events/raid/RaidBossInfoList.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    tour.game.server.makeAccountsLarge();
    tour.enterTown("raids");
    tour.player.play(5);  // the live has been loaded by then
    // Taken from the game's clock and copied into the reply's function, so the end times lie ahead
    // of the time the screens reckon with.
    int64_t now = DataPoolManager::GetInstance().getNowUnixTime();
    tour.game.server.rewrite("raid/info_all", [now](const auto&, std::string) {
        std::string raids;
        for (int i = 0; i < 100; ++i) {
            // Raid 10, for example, has boss 211, damage 3,970 and ends 1,210 seconds after now.
            // Even the last one stays below its 40,000 points with 39,303 damage, and it ends
            // 6,639 seconds after now, before the event does at 9,000.
            raids += text(i ? "," : "", R"({"name":"市長)", i,
                          R"(","battle_count":3,"assist_with":)", i % 3, R"(,"raid":{"raid_id":")",
                          i, R"(","boss_id":")", i % 2 ? 201 : 211, R"(","max_hp":40000,"damage":)",
                          i * 397, R"(,"end_time":)", now + 600 + i * 61, "}}");
        }
        return text(R"({"info_all":{"event_end_time":)", now + 9000, R"(,"info":[)", raids, "]}}");
    });
    tour.visit({{"Btn_RaidOn", "bosslist/image_BossFace", "", 1}});
    auto& list = tour.player.find("bosslist")->get<RaidBossInfoListScript>()->Controller();
    // Moves by a quarter in each frame, so the 360 frames of six seconds end just short of 90.
    measure("scrolling 100 raids", tour.game.client.app, 6,
            [&](int frame) { list.UpdatePosition(static_cast<float>(frame) / 4); });
}

const world::Tour::Entry kEntry("bench_raids", run);

}  // namespace
