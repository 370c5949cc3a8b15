#include "social/SocialFeature.h"

#include "shell/Feature.h"
#include "social/chat/ChatManager.h"
#include "social/guild/Guilds.h"
#include "social/Screens.h"

namespace game {

void installSocial(const Feature& feature) {
    feature.managers.add<ChatManager>();
    feature.layouts.loadStyle("layouts/PlayerWidgets.xml");
    registerList<ChatBlockListScript, ChatBlockCell>(feature.layouts, "ChatBlockListScript");
    SCREEN(DialogToInteract);
    SCREEN(ScreenChatBlockList);
    installGuilds(feature);
}

}  // namespace game
