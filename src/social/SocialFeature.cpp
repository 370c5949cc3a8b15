/*
 * Registers the social features' widgets, lists and screens: first the style of the shared player
 * widgets, then the chat, the block list and the guilds.
 */
#include "social/SocialFeature.h"

#include "shell/Feature.h"
#include "social/chat/ChatFeature.h"
#include "social/guild/Guilds.h"
#include "social/Screens.h"

namespace game {

void installSocial(const Feature& feature) {
    feature.layouts.loadStyle("layouts/PlayerWidgets.xml");
    installChat(feature);
    registerList<ChatBlockListScript, ChatBlockCell>(feature.layouts, "ChatBlockListScript");
    SCREEN(DialogToInteract);
    SCREEN(ScreenChatBlockList);
    installGuilds(feature);
}

}  // namespace game
