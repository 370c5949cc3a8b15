// With 200 characters and 3,000 buildings: a turn of the teams' pages, and the pickers' lists.
#include "characters/buildings/DialogSelectBuilding.h"
#include "characters/formation/DialogHenseiVessamorKirikae.h"
#include "characters/formation/HenseiUnitViewList.h"
#include "engine/gfx/BatchPainter.h"
#include "engine/io/TemporaryFolder.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "ThreadTime.h"

using namespace game;

namespace {

// The player's list of teams brings them along.
std::string withLargeAccount(const world::GameServer::Arguments&, std::string result) {
    // Character i holds the nine buildings from 9i to 9i + 8, so the 200 of them take up e0 to
    // e1799.
    std::string girls, buildings;
    for (int i = 0; i < 200; ++i) {
        girls += text(i ? "," : "", R"({"agent_id":"b)", i, R"(","data_id":)", 10001 + i % 20,
                      R"(,"level":)", 1 + i % 30, R"(,"equip_ids":[)");
        for (int slot = 0; slot < 9; ++slot)
            girls += text(slot ? "," : "", "\"e", i * 9 + slot, '"');
        girls += "]}";
    }
    for (int i = 0; i < 3000; ++i) {
        // The holder named here must match the characters' own lists: building 21 names b2, as 21
        // / 9 = 2, and its data_id is 20101 + 300 + 1 = 20402. From 1800 on the holder's name is
        // empty.
        buildings += text(i ? "," : "", R"({"equip_id":"e)", i, R"(","data_id":)",
                          20101 + i % 18 * 100 + i % 4, R"(,"attach_to":[")",
                          i < 1800 ? text("b", i / 9) : "", "\"]}");
    }
    // Position 1 is just behind the reply's opening brace; the comma at the end parts the new
    // members from those already there.
    return result.insert(
        1, text(R"("agents_modified":[)", girls, R"(],"equips_modified":[)", buildings, "],"));
}

void measure(const char* what, int times, const std::function<void(int)>& doing) {
    std::vector<double> costs;
    for (int i = 0; i < times; ++i) {
        double start = threadTime();
        doing(i);
        costs.push_back(threadTime() - start);
    }
    std::ranges::sort(costs);
    // Of an even number of runs this takes the upper of the two middle ones, so the 61st of 120
    // sorted costs. There must be at least one run.
    std::printf("%s: %.2f ms, the longest %.2f ms\n", what, costs[costs.size() / 2], costs.back());
}

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    // Waits for the list before looking it up, because the result is dereferenced at once.
    auto open = [&](const char* dialog, std::any argument, const char* list) -> Object& {
        ScreenManager::Instance().AddDialog(dialog, std::move(argument));
        tour.player.waitFor(list);
        tour.player.play(1);
        return *tour.player.find(list);
    };
    tour.enterTown("growing");
    tour.game.server.rewrite("agent/teams", withLargeAccount);

    auto& pager = *open(ScreenName::DialogHensei, TYPE_HOUCHI, "mHenseiUnitViewList")
                       .get<HenseiUnitViewList>();
    BatchPainter painter;
    // Frames count from 0 in each measurement, so the pager turns at 0, 40 and 80 of the first
    // 120, and nine times in the later 360.
    auto turn = [&](int frame) {
        if (frame % 40 == 0) pager.OnScrollButton(1);
        app.engine.frame(1 / 60.0);
        painter.clear();
        app.ui.stage.paint(painter, [&](const Camera* camera) {
            painter.begin(camera->view(app.ui.stage.screen));
        });
    };
    // Has to come before the later turns, or those would bear the cost of taking the pictures in.
    measure("a frame of the first turns, in which the driver takes the pictures", 120, turn);
    measure("a frame of later turns", 360, turn);

    auto& girls = *open(ScreenName::DialogHenseiVessamorKirikae,
                        ArgumentDialogHenseiVessamorKirikaeParam{}, "mCharaSelectScript")
                       .get<HenseiCharaSelect>();
    // Asks for b0 to b49 one after the other, so no two runs in a row choose the same member.
    measure("the members to choose from", 50,
            [&](int i) { girls.ChangeSelectChara(text("b", i)); });

    auto& buildings = *open(ScreenName::DialogSelectBuilding,
                            ArgumentDialogSelectBuildingParam{0, "b0", {}, {}}, "mListScript")
                           .get<EquipSelectBuildingList>();
    measure("the buildings to choose from", 50, [&](int) { buildings.UpdateList(0, "b0"); });
}

const world::Tour::Entry kEntry("bench", run);

}  // namespace

int main() {
    TemporaryFolder folder;
    world::Tour::play("bench", world::kShapes[0], folder.path(), folder / "pictures");
}
