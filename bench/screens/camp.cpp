// What the camp costs: memory after a look at every girl there is; then, with 200 characters and
// 3,000 buildings, the frames of a page turn and the rebuilding of its lists, in training too.
#include <malloc.h>

#include "characters/camp/JineiCharaSelect.h"
#include "characters/camp/ScreenJinei.h"
#include "characters/growth/DialogIkuseiVessamorKirikae.h"
#include "characters/training/DialogVessamorIkuseiExecution.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

constexpr int kGirls = 30;

// Adds to the pool alone: copies of what the player has, under other ids.
void grow(DataPoolManager& pool, size_t characters, size_t buildings) {
    data::responsebody more;
    auto& agents = more.agents.emplace(pool.getRoomVessamorDataList());
    auto& equips = more.equips.emplace(pool.getEquipsAll());
    auto copyOf = [&](const std::string& id, const std::string& wearer) {
        auto copy =
            std::make_shared<data::equiprec>(*pool.pooledRecord<&data::responsebody::equips>(id));
        copy->equip_id = text("e", equips.size());
        copy->attach_to = {wearer};
        return equips.emplace_back(copy)->equip_id;
    };
    while (agents.size() < characters) {
        auto girl = std::make_shared<data::agentrec>(*agents[agents.size() % 8]);
        girl->agent_id = text("g", agents.size());
        girl->data_id = 10001 + static_cast<int>(agents.size()) % kGirls;
        for (std::string& id : girl->equip_ids) {
            if (!id.empty()) id = copyOf(id, girl->agent_id);
        }
        agents.push_back(girl);
    }
    auto spare = pool.getSoukoEquipAll();
    while (equips.size() < buildings) copyOf(spare[equips.size() % spare.size()]->equip_id, "");
    pool.getPoolResult().agents = agents;
    pool.getPoolResult().equips = equips;
    pool.poolChanged();
}

// Frames that hand a picture to the driver are told apart: here that is a software one.
void turnPages(auto& screen, App& app) {
    BatchPainter painter;
    std::vector<double> own, withPictures;
    auto slots = screen.object().template findAll<PictureSlot>();
    for (int frame = 0; frame < 40 * 60; ++frame) {
        if (frame % 40 == 0) app.ui.paint(nullptr);  // the driver lets go of old pictures
        bool isLoading = std::ranges::any_of(slots, &PictureSlot::isLoading);
        double start = threadTime();
        if (frame % 40 == 0) screen.OnClickedNextButton();
        app.engine.frame(1 / 60.0);
        painter.clear();
        app.ui.stage.paint(painter, [&](const Camera* camera) {
            painter.begin(camera->view(app.ui.stage.screen));
        });
        (isLoading ? withPictures : own).push_back(threadTime() - start);
    }
    for (auto [what, costs] : {std::pair("a frame of a page turn", own),
                               std::pair("one in which pictures arrive", withPictures)}) {
        std::ranges::sort(costs);
        std::printf("%s (%zu): %.2f ms, 99 of 100 under %.2f ms, the longest %.2f ms\n", what,
                    costs.size(), costs[costs.size() / 2], costs[costs.size() * 99 / 100],
                    costs.back());
    }
}

void printMemory(const char* when) {
    std::printf("%s: %.1f MB in use, the sample servers and the driver included\n", when,
                static_cast<double>(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6);
}

void train(world::Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    std::printf("in training:\n");
    screens.ChangeScreen(ScreenName::Lesson);
    tour.visit({{"mButtonKakusei/mButtonBase", "mButtonGirl", ""}});
    auto& picker =
        *screens.GetScreen<DialogIkuseiVessamorKirikae>(ScreenName::DialogIkuseiVessamorKirikae);
    measureCalls("rebuilding the picker", [&](int) {
        DataPoolManager::GetInstance().poolChanged();
        picker.OnChangeSelectChara("a10001");
    });
    tour.visit({{"mButtonDecide", "mButtonAwake", ""}});
    tour.player.play(1);
    turnPages(*screens.GetScreen<DialogVessamorIkuseiExecution>(
                  ScreenName::DialogVessamorIkuseiExecution),
              tour.game.client.app);
}

void run(world::Tour& tour) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    ScreenManager& screens = ScreenManager::Instance();
    tour.enterTown("growing");
    tour.player.play(5);  // the live has been loaded by then
    tour.game.client.app.ui.paint(nullptr);
    printMemory("at home");
    screens.ChangeScreen(ScreenName::Jinei);
    tour.player.waitFor("Button_Ikusei");
    auto& camp = *screens.GetScreen<ScreenJinei>(ScreenName::Jinei);

    grow(pool, 8 + kGirls, 0);
    camp.OnChangeSortOrder();
    for (int i = 0; i < 8 + kGirls; ++i) {
        camp.OnClickedNextButton();
        tour.player.play(0.7);
        tour.game.client.app.ui.paint(nullptr);
    }
    printMemory("after a look at every girl");

    grow(pool, 200, 3000);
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
    train(tour);
}

const world::Tour::Entry kEntry("bench_camp", run);

}  // namespace
