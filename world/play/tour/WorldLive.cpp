// The world live, to which no button leads yet: its hall, and an evening on its map.
#include "events/gvg/top/ScreenGvgTop.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;
using namespace std::chrono_literals;

void visitHall(Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    screens.ChangeScreen(ScreenName::GvgTop);
    tour.visit({
        {"", "mMatchingView", "hall", 1},
        {"mButtonLiveReward", "DialogGvgLiveReward/imagebase", "rewards"},
        {"mButtonOK", "", ""},
        {"mEntryViwe/mButtonRanking", "DialogGvgRanking", "ranking"},
        {"mButtonOK", "", ""},
        {"mButtonLiveRecord", "DialogGvgGroupRecord", "record"},
        {"mButtonOK", "", ""},
    });
    auto& hall = *screens.GetScreen<ScreenGvgTop>(ScreenName::GvgTop);
    // A copy: its league and phase are altered and handed to the hall, so that the result and the
    // entry can be shown without waiting for those phases to come.
    GvgInfoParam info = DataPoolManager::GetInstance().getEntryGvgInfoParam();
    info.leagueType = VersusQueries::GVG_LEAGUE_TYPE::STAR;
    info.phaseState = VersusQueries::GVG_PHASE_STATE::RESULT;
    hall.UpdateView(info);
    tour.visit({{"", "mResultView", "hall_result"}});
    info.phaseState = VersusQueries::GVG_PHASE_STATE::NOT_START;
    hall.UpdateView(info);
    tour.visit({{"", "mNotEntryView", "entry"}});
    // Called without a state after the two made-up ones, before play leaves the hall by its
    // button.
    hall.UpdateView();
    tour.player.play(0.1);
}

// Today at that time, as if she came back to the game then.
void comeBackAt(Tour& tour, TimeSpan timeOfDay) {
    auto& pool = DataPoolManager::GetInstance();
    // The day's start plus the time of day in seconds: dividing by 1s turns 19h into 68400, and
    // 20h 30min into 73800.
    int64_t now = pool.getDayStart() + timeOfDay / 1s;
    // The server's clock moves first, then the client's, and only then is the return announced.
    // Whatever the game asks for on resuming thus meets the new time on both sides.
    tour.game.server.setClock(now);
    pool.SetDiffTime(now);
    tour.game.client.app.ui.platform.resumed.raise();
}

void play(Tour& tour) {
    tour.enterTown("guild");
    visitHall(tour);
    tour.visit({{"mButtonGoToLiveScreen", "ScreenGvgMap/imageIcon", ""}});
    // The map has been opened before the clock jumps, so that it is the map which resumes at this
    // hour.
    comeBackAt(tour, 19h);
    tour.visit({
        {"", "objPrepare", "placement", 1.5},
        {"buttonCell", "imageStand", "agent", 1},
        {"buttonBackFromAgent", "", ""},
        {"point/buttonBase", "DialogGvgPointDetail", "point"},
        {"buttonOk", "", ""},
        {"buttonChat", "cityChatGuild", ""},
    });
    comeBackAt(tour, 20h + 30min);
    tour.visit({
        {"", "ScreenGvgPerformancePhaseBegin", "live_begins"},
        {"", "objSkeletonBase/CharacterUnit", "combats", 3.1},
        {"", "", "combats_decided", 14},
        {"", "", "combats_over", 2.5},
        {"", "ScreenGvgPerformancePhaseFinished", "live_finished", 2.5},
        {"", "ScreenGvgPerformanceResult/buttonOutView", "result", 0.8},
        {"ScreenGvgPerformanceResult/buttonOutView", "", ""},
    });
}

const Tour::Entry kEntry("worldlive", play);

}  // namespace
}  // namespace world
