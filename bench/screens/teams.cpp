// With 200 characters and 3,000 buildings: a turn of the teams' pages, and the pickers' lists.
#include "characters/buildings/DialogSelectBuilding.h"
#include "characters/formation/DialogHenseiVessamorKirikae.h"
#include "characters/formation/HenseiUnitViewList.h"
#include "characters/growth/DialogIkuseiVessamorKirikae.h"
#include "engine/core/Log.h"
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    App& app = tour.game.client.app;
    // Opens a dialog, waits until its list is there and plays one more second, so that the opening
    // doesn't run into the measurement that follows. The returned reference is good as long as the
    // dialog keeps that object.
    auto open = [&](const char* dialog, std::any argument, const char* list) -> Object& {
        ScreenManager::Instance().AddDialog(dialog, std::move(argument));
        tour.player.waitFor(list);
        tour.player.play(1);
        return *tour.player.find(list);
    };
    tour.game.server.makeAccountsLarge();
    tour.enterTown("growing");

    auto& pager = *open(ScreenName::DialogHensei, TYPE_HOUCHI, "mHenseiUnitViewList")
                       .get<HenseiUnitViewList>();
    // Turns a page in frames 0, 40, 80 and so on. The count starts again with each measurement, so
    // two seconds hold three turns and six seconds nine.
    auto turn = [&](int frame) {
        if (frame % 40 == 0) pager.OnScrollButton(1);
    };
    // Kept apart from the later turns, because handing over pictures for the first time would
    // distort their figure.
    measure("the first turns, in which the driver takes the pictures", app, 2, turn);
    measure("later turns", app, 6, turn);

    auto& girls = *open(ScreenName::DialogHenseiVessamorKirikae,
                        ArgumentDialogHenseiVessamorKirikaeParam{}, "mCharaSelectScript")
                       .get<HenseiCharaSelect>();
    // Chooses another member in each call, "a1", then "a2", so that the selection really changes
    // every time.
    measureCalls("the members to choose from",
                 [&](int i) { girls.ChangeSelectChara(text("a", i + 1)); });

    auto& buildings = *open(ScreenName::DialogSelectBuilding,
                            ArgumentDialogSelectBuildingParam{0, "a1", {}, {}}, "mListScript")
                           .get<EquipSelectBuildingList>();
    // Repeats the same slot and character, so each call fills the same list again.
    measureCalls("the buildings to choose from", [&](int) { buildings.UpdateList(0, "a1"); });

    // The returned list isn't needed here. Opening waits for a slot cell to appear, and the calls
    // below go to the dialog itself, which is fetched from the screen manager.
    open(ScreenName::DialogIkuseiVessamorKirikae,
         ArgumentDialogIkuseiVessamorKirikaeParam{IKUSEI_TYPE::KAKUSEI, {}}, "mIkuseiSlotCell");
    auto& picker = *ScreenManager::Instance().GetScreen<DialogIkuseiVessamorKirikae>(
        ScreenName::DialogIkuseiVessamorKirikae);
    measureCalls("the girls to awaken",
                 [&](int i) { picker.OnChangeSelectChara(text("a", i + 1)); });
}

const world::Tour::Entry kEntry("bench_teams", run);

}  // namespace
