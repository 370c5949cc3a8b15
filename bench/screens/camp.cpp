// What the camp costs on a large account: memory after a look at every girl, the
// frames of a page turn and the rebuilding of its lists, in training too.
#include "characters/camp/JineiCharaSelect.h"
#include "characters/camp/ScreenJinei.h"
#include "characters/growth/DialogIkuseiVessamorKirikae.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "FrameCost.h"
#include "Memory.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "server/accounts/LargeAccount.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

// Frames that hand a picture to the driver are told apart: here that is a software one.
void turnPages(auto& screen, App& app) {
    BatchPainter painter;
    std::vector<double> own, withPictures;
    auto slots = screen.object().template findAll<PictureSlot>();
    // At 60 frames a second these 2,400 frames are 40 seconds of play, with a page turned every 40
    // frames, 60 times in all.
    for (int frame = 0; frame < 40 * 60; ++frame) {
        if (frame % 40 == 0) app.ui.paint(nullptr);  // the driver lets go of old pictures
        // Asked before the frame runs, because a picture that arrives during the frame would no
        // longer count as loading after it. The clock starts below, so neither this search nor the
        // real painting above is part of the cost.
        bool isLoading = std::ranges::any_of(slots, &PictureSlot::isLoading);
        double start = threadTime();
        if (frame % 40 == 0) screen.OnClickedNextButton();
        app.engine.frame(1 / 60.0);
        paintWithoutDriver(app, painter);
        (isLoading ? withPictures : own).push_back(threadTime() - start);
    }
    for (auto [what, costs] : {std::pair("a frame of a page turn", own),
                               std::pair("one in which pictures arrive", withPictures)}) {
        // Sorting turns positions into ranks. Of 2,000 costs, the one at 1,000 is printed as the
        // typical one and the one at 1,980 as the bound for 99 of 100.
        std::ranges::sort(costs);
        std::printf("%s (%zu): %.2f ms, 99 of 100 under %.2f ms, the longest %.2f ms\n", what,
                    costs.size(), costs[costs.size() / 2], costs[costs.size() * 99 / 100],
                    costs.back());
    }
}

void printMemory(const char* when) {
    std::printf("%s: %.1f MB in use, the sample servers and the driver included\n", when,
                heapInUse());
}

void train(world::Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    std::printf("in training:\n");
    screens.ChangeScreen(ScreenName::Lesson);
    tour.visit({{"mButtonKakusei/mButtonBase", "mButtonGirl", ""}});
    // Fetched after the visit, since the reference needs the picker to exist.
    auto& picker =
        *screens.GetScreen<DialogIkuseiVessamorKirikae>(ScreenName::DialogIkuseiVessamorKirikae);
    measureCalls("rebuilding the picker", [&](int) {
        // Reported in every pass, so that each rebuild follows a change of the pool instead of
        // repeating itself with nothing new.
        DataPoolManager::GetInstance().poolChanged();
        picker.OnChangeSelectChara("a10001");
    });
    tour.visit({{"mButtonDecide", "mButtonAwake", ""}});
    tour.player.play(1);
    // The training dialog goes through the same measurement as the camp. turnPages() is a template
    // and asks of a screen just object() and OnClickedNextButton().
    turnPages(*screens.GetScreen<DialogVessamorIkuseiExecution>(
                  ScreenName::DialogVessamorIkuseiExecution),
              tour.game.client.app);
}

void run(world::Tour& tour) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    ScreenManager& screens = ScreenManager::Instance();
    // Comes before the town is entered, so that the account is already large when the game loads
    // it.
    tour.game.server.makeAccountsLarge();
    tour.enterTown("growing");
    tour.player.play(5);  // the live has been loaded by then
    // Lets the driver drop old pictures first, as they would otherwise count as memory in use.
    tour.game.client.app.ui.paint(nullptr);
    printMemory("at home");
    screens.ChangeScreen(ScreenName::Jinei);
    tour.player.waitFor("Button_Ikusei");
    auto& camp = *screens.GetScreen<ScreenJinei>(ScreenName::Jinei);

    // One click for each girl brings all of them up once. The 0.7 seconds leave a turn 42 frames,
    // and painting after each keeps the driver from piling up pictures that are no longer shown.
    for (int i = 0; i < world::LargeAccount::kGirls; ++i) {
        camp.OnClickedNextButton();
        tour.player.play(0.7);
        tour.game.client.app.ui.paint(nullptr);
    }
    printMemory("after a look at every girl");

    measureCalls("rebuilding the pages after a change", [&](int) {
        pool.poolChanged();
        camp.OnChangeSortOrder();
    });
    camp.UpdateCharaStatus();
    turnPages(camp, tour.game.client.app);
    tour.player.tap("Button_UI_Kirikae");
    tour.player.waitFor("mCharaSelectScript");
    auto& faces = *tour.player.find("mCharaSelectScript")->get<JineiCharaSelect>();
    measureCalls("rebuilding the list of faces",
                 [&](int) { faces.UpdateList(TYPE_ORDER_TOTALPOWER, SORT_ORDER_DESCENDING); });
    // Stays last, because it changes to another screen, while camp and faces belong to the one it
    // leaves.
    train(tour);
}

// main() picks the entries whose names start with "bench_" and takes the rest as the name for the
// command line, here "camp".
const world::Tour::Entry kEntry("bench_camp", run);

}  // namespace
