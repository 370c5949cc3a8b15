// The debug panel and the issue reporter: an error becomes a ticket; a raid and a VIP level.
#include "devtools/DevelopmentTools.h"
#include "engine/ui/Label.h"
#include "play/Tour.h"

namespace world {
namespace {

// Finds a ticket by its text and renames the label's parent, so that a path can lead the tap to
// it. The list must be showing already, and the text must match in full.
void tapTicket(Tour& tour, const std::string& message) {
    for (auto* label : tour.player.find("mTickets")->findAll<engine::Label>(true)) {
        if (label->text() == message) label->object().parent()->name = "wanted";
    }
    tour.player.tap("mTickets/wanted");
}

void play(Tour& tour) {
    SamplePlayer& pilot = tour.player;
    tour.enterTown("guild");
    tour.visit({
        {"", "Trigger", "marks"},
        {"mPanelMark", "mPanel", "panel"},
        {"errorType/less", "", ""},
        {"SendError", "", "failed_action"},
    });
    // Together with the step before, this sends four errors, at -1, 0, +1 and +2 taps from the
    // type shown first. The last two taps on less make it three each way.
    for (const char* button : {"errorType/more", "SendError", "errorType/more", "SendError",
                               "errorType/more", "SendError", "errorType/less", "errorType/less",
                               "mPanelClose", "Trigger", "Trigger", "Trigger"}) {
        pilot.tap(button);
    }
    tour.visit({{"", "", "log_list", 1.5}});

    tapTicket(tour, "Error");
    pilot.tap("mSubject");
    // The words go to the field that was tapped just before.
    pilot.type("ホームでエラーが出ました");
    tour.visit({
        {"mParam1", "DropDownList", "ticket"},
        {"option3", "", ""},
        {"_ssPreviewToggle", "mEnlarged", "screenshot"},
        {"mLargeView", "", ""},
        {"mTicketPost", "mResultOk", "posted"},
        {"mResultOk", "", ""},
        {"mLogClear", "mNoTickets", "cleared"},
        {"mLogClose", "", ""},
        {"mPanelMark", "", ""},
        {"RaidInsert", "", ""},
        {"VipLevelUp", "", ""},
        {"mPanelClose", "DialogPlayerVipLevelUp", "vip", 3},
    });
    // Taps until the dialog is gone, with a second of play after each tap. The limit of ten keeps
    // a dialog that stays from holding the tour here forever.
    for (int taps = 0; taps < 10 && pilot.find("DialogPlayerVipLevelUp"); ++taps) {
        pilot.tapAt({20, 540});
        pilot.play(1);
    }
    tour.visit({{"Btn_RaidOn", "bosslist/image_BossFace", "raid", 1}});
}

// Nothing here calls play by name: it is handed over when this object is constructed. The tools go
// with it, since the tour taps their panel.
const Tour::Entry kEntry("reporter", play, game::installTools);

}  // namespace
}  // namespace world
