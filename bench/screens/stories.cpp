// What stories cost: the frames of one while its text appears, and filling the lists of story
// select for 200 girls with five scenes each.
#include "battle/BattleManager.h"
#include "engine/core/Log.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/scenario/ScreenStorySelect.h"
#include "story/scenario/StoryPlayParams.h"

using namespace game;

namespace {

void giveManyGirls(DataPoolManager& pool) {
    // Works on a copy, so the master data in use stays as it is until SetSDPool() swaps in the
    // finished one.
    auto master = std::make_shared<data::SD_root>(pool.getSDPoolAll());
    std::string records;
    for (int32_t id = 12001; id <= 12200; ++id) {
        // Every new girl is a copy of the first with an ID of her own, so the table must not be
        // empty. push_back() may take an element of the same vector, even if it has to grow.
        master->agent.push_back(master->agent.front());
        master->agent.back().ID = id;
        for (int32_t scene = 0; scene < 5; ++scene) {
            // Girl 12001 gets the scenes 120010 to 120014. Ten numbers per girl keep the ids
            // apart, as there are fewer than ten scenes each.
            master->scenario.push_back({id * 10 + scene, 1, 0, id, 0, text("思い出", scene), "",
                                        StoryQueries::AWAKENED, scene, text(scene)});
        }
        records += text(records.empty() ? "" : ",", R"({"agent_id":"a)", id, R"(","data_id":)", id,
                        R"(,"level":50,"awaken":2})");
    }
    // The master data goes first, so that the girls in the reply refer to ids that are already
    // there.
    pool.SetSDPool(master);
    std::string reply = R"({"result":{"agents_modified":[)" + records + "]}}";
    data::tinyresponse latest;
    parseJson(reply, latest);
    pool.SetDataPool(reply, latest);
}

void run(world::Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    tour.skipsMainStory.clear();
    tour.enterTown("reader");
    screens.ChangeScreen(ScreenName::StorySelect);
    tour.player.waitFor("image_MainBack");
    // Keeps the cost of the live out of the frames measured below.
    BattleManager::Instance().Stop();
    screens.AddScreen(ScreenName::Adventure, StoryPlayParams{"main_2"});
    // Each round waits until the page before is complete, taps it away and measures the 1.5
    // seconds from that tap on. The first page is therefore just waited for, and eight pages are
    // measured.
    for (int page = 2; page <= 9; ++page) {
        tour.player.waitFor("iconbr");
        tour.player.tap("tapArea");
        measure(text("page ", page, " while it appears").c_str(), tour.game.client.app, 1.5);
    }
    screens.RemoveScreen(ScreenName::Adventure);

    giveManyGirls(DataPoolManager::GetInstance());
    auto& select = *screens.GetScreen<ScreenStorySelect>(ScreenName::StorySelect);
    measureCalls("the list of girls", [&](int) { select.SetMode1(1); });
    std::printf("  %d of them\n", select.object().find<StoryCharaSelectList>()->getCellDataCount());
    // 12200 is the last girl made above, so she has exactly the five scenes given to her there.
    measureCalls("one girl's memories", [&](int) { select.ChapterSelectEventReceive(12200); });
}

const world::Tour::Entry kEntry("bench_stories", run);

}  // namespace
