/*
 * Makes the guild feature known to the shell through the layout loader it is handed. Each list is
 * registered with the cell type that fills its rows and under its own class name. The style sheet
 * and the screens follow, the guild screen first and then the dialogs that it and its lists open.
 */
#include "social/guild/Guilds.h"

#include "shell/Feature.h"
#include "social/guild/DialogGuildCondition.h"
#include "social/guild/DialogGuildDetail.h"
#include "social/guild/DialogGuildManage.h"
#include "social/guild/DialogGuildMemberDetail.h"
#include "social/guild/DialogGuildSearched.h"
#include "social/guild/DialogGuildSubmitList.h"
#include "social/guild/ScreenGuild.h"

namespace game {

void installGuilds(const Feature& feature) {
    LayoutLoader& layouts = feature.layouts;
    registerList<RecommendedGuildListScript, RecommendedGuildCell>(layouts,
                                                                   "RecommendedGuildListScript");
    registerList<GuildMemberListScript, GuildMemberCell>(layouts, "GuildMemberListScript");
    registerList<GuildSubmitListScript, GuildSubmitListCell>(layouts, "GuildSubmitListScript");
    layouts.loadStyle("layouts/GuildWidgets.xml");
    SCREEN(ScreenGuild);
    SCREEN(DialogGuildManage);
    SCREEN(DialogGuildCondition);
    SCREEN(DialogGuildSubmitList);
    SCREEN(DialogGuildMemberDetail);
    SCREEN(DialogGuildSearched);
    SCREEN(DialogGuildDetail);
}

}  // namespace game
