#include "social/SocialFeature.h"

#include "shell/Feature.h"
#include "social/chat/ChatManager.h"
#include "social/Screens.h"

namespace game {

void installSocial(const Feature& feature) {
    feature.managers.add<ChatManager>();
    feature.layouts.loadStyle("layouts/PlayerWidgets.xml");
}

}  // namespace game
