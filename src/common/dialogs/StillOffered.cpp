#include "common/dialogs/StillOffered.h"

#include "net/NetworkManager.h"
#include "pool/core/Neighbours.h"
#include "pool/shop/OfferDates.h"
#include "shell/dialogs/Ask.h"

namespace game {

Routine<bool> isStillOffered(RpcMethod source) {
    return isStillOffered(NetworkManager::Instance().answeredAt(source));
}

Routine<bool> isStillOffered(int64_t since) {
    // The tutorial's prices stay, and nothing may come between its steps.
    bool isTutorial = Connected<TutorialProgress>::get().isTutorial();
    if (isTutorial || !poolOf<OfferDates>().haveOffersChangedSince(since)) co_return true;
    co_await ask("DIALOG_OFFERCHANGED");
    co_return false;
}

}  // namespace game
