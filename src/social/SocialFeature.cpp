#include "social/SocialFeature.h"

#include "shell/Feature.h"
#include "social/chat/ChatManager.h"

namespace game {

void installSocial(const Feature& feature) {
    feature.managers.add<ChatManager>();
}

}  // namespace game
