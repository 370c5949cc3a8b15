// Guilds from the outside and the inside, another player's card, and the block list.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

// Four tours of guilds and of players' cards: an applicant who searches and founds, a leader with
// requests and settings, a member list with an empty block list, and a block list with somebody on
// it. search leaves its result dialog open, so its caller has to wait for the outcome and close
// the dialog. Dialogs lie on top of each other here, and most are closed before the button beneath
// is tapped.
void search(Tour& tour, const char* id) {
    tour.visit({{"button_GuildSearch", "DialogCommonInputField", ""}, {"inputField", "", ""}});
    // The station before has tapped the field, which is where typed words go.
    tour.player.type(id);
    tour.player.tap("DialogCommonInputField/buttonOk");
}

// Looks at the request that waits, searches twice, then founds a guild of its own, whose list of
// requests is still empty.
void playJoining(Tour& tour) {
    tour.enterTown("applicant");
    tour.visit({
        {"ScreenCityHome/Btn_GuildOn", "JoinButton", "request_waits", 1},
        {"JoinButton", "", "suggestions"},
    });
    search(tour, "77");
    // The same dialog reports a miss and a find. It is closed here so that the second search can
    // reach button_GuildSearch again.
    tour.visit({{"", "mTextNotFound", "not_found"}, {"DialogGuildSearched/mButtonOk", "", ""}});
    search(tour, "3004");
    tour.visit({
        {"", "mGuildStatus", "found"},
        {"mButtonDetail", "DialogGuildDetail", "detail"},
        {"mButtonLeader", "DialogToInteract", "card"},
        {"DialogToInteract/button_OK", "", ""},
        {"DialogGuildDetail/mButtonOk", "", ""},
        {"DialogGuildSearched/mButtonOk", "", ""},
        {"button_GuildCreate", "DialogCommonInputField", ""},
        {"inputField", "", ""},
    });
    // The last station above has opened the founding dialog and tapped its field, so the name
    // lands there; the next station confirms it.
    tour.player.type("あおぞら商店街組合");
    tour.visit({
        {"DialogCommonInputField/buttonOk", "button_Type4_Yes", "founding"},
        {"button_Type4_Yes", "ViewBaseJoinAfter", "founded"},
        {"Button_SubmitList", "mTextEmpty", "no_requests"},
    });
}

// The requests and the applicant's details are closed from the top down before the settings open.
// The rule is left by its cancel button, and the tour ends with the introduction's field still
// open.
void playLeading(Tour& tour) {
    tour.enterTown("guild");
    tour.visit({
        {"ScreenCityHome/Btn_GuildOn", "ViewBaseJoinAfter", "members", 1},
        {"Button_SubmitList", "DialogGuildSubmitList", "requests"},
        {"DialogGuildSubmitList/DetailButton", "DialogGuildMemberDetail", "applicant"},
        {"DialogGuildMemberDetail/mButtonOk", "", ""},
        {"DialogGuildSubmitList/mButtonOk", "", ""},
        {"Button_Manage", "DialogGuildManage", "settings"},
        {"mButtonConfigCondition", "DialogGuildCondition", "rule"},
        {"DialogGuildCondition/mButtonCancel", "", ""},
        {"mButtonConfigInvite", "DialogCommonInputField", "introduction"},
    });
}

void playLongNames(Tour& tour) {
    tour.enterTown("sub_leader");
    tour.visit({
        {"ScreenCityHome/Btn_GuildOn", "ViewBaseJoinAfter", "members", 1},
        {"DetailButton", "DialogGuildMemberDetail", "leader"},
        {"DialogGuildMemberDetail/mButtonOk", "", ""},
        {"Button_Manage", "DialogGuildManage", "settings"},
        {"DialogGuildManage/mButtonOk", "", ""},
    });
    // Opened by its screen name, not by a tap, over the guild screen that is still there.
    ScreenManager::Instance().AddDialog(ScreenName::ScreenChatBlockList);
    tour.visit({{"", "ListNothingObject", "nobody_blocked"}});
}

// Whoever is on this list is blocked already, so button_ToBlock on the card lifts the block.
void playBlocking(Tour& tour) {
    tour.enterTown("chatty");
    ScreenManager::Instance().AddDialog(ScreenName::ScreenChatBlockList);
    tour.visit({
        {"", "btn_Kakunin", "list", 1},
        {"btn_Kakunin", "DialogToInteract", "card"},
        {"button_ToBlock", "DialogTextMessageCommon", "unblocked", 0.3},
    });
}

const Tour::Entry kJoining("guild_joining", playJoining), kLeading("guild_leading", playLeading),
    kLongNames("guild_long_names", playLongNames), kBlocking("blocking", playBlocking);

}  // namespace
}  // namespace world
