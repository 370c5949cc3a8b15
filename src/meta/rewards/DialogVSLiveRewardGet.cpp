/*
 * Shows the outcome, ranks and rate of one VersusResult, from the argument or else from the pool.
 * A rank that hasn't changed is replaced by NO_MOVE_RANK and gets no arrow. Both buttons and the
 * back key lead to OnBackKey(), which either changes to PvpTop or removes this screen.
 */
#include "meta/rewards/DialogVSLiveRewardGet.h"

#include "meta/rewards/VersusResultCloseEvent.h"
#include "pool/battles/VersusQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

std::string withoutTags(std::string text) {
    for (size_t open; (open = text.find('<')) != text.npos;) {
        // Each round erases one tag, so the search can start from the front again. A '<' that no
        // '>' follows stays as text and ends the loop.
        size_t close = text.find('>', open);
        if (close == text.npos) break;
        text.erase(open, close - open + 1);
    }
    return text;
}

}  // namespace

void DialogVSLiveRewardGet::OnEnabledScreen() {
    button_OutView->setInteractable(false);
    for (CustomButton* button : {button_Close, button_OK})
        button->onFirstClick(shown(), [this] { OnBackKey(); });
    const auto* given = argument<VersusResult>();
    const VersusResult result = given ? *given : poolOf<VersusQueries>().getPVPResult();
    image_Win->setActive(result.isWin);
    image_Lose->setActive(!result.isWin);
    showRank(result);
    text_Rate->setText(result.rate);
}

// The new rank brings its colour along; the label's own is white.
void DialogVSLiveRewardGet::showRank(const VersusResult& result) {
    // The tags must go before the comparison, or a coloured rank would differ from the same rank
    // without colour.
    bool hasMoved = result.rankBefore != withoutTags(result.rankAfter);
    text_RankBefore->setText(result.rankBefore);
    text_RankAfter->setText(hasMoved ? result.rankAfter : NO_MOVE_RANK);
    image_RankUpArrow->setActive(hasMoved && result.isRankUp);
    image_RankDownArrow->setActive(hasMoved && !result.isRankUp);
}

// A change of the screen would close what lies beneath, before she has read it.
void DialogVSLiveRewardGet::OnBackKey() {
    ScreenManager& screens = ScreenManager::Instance();
    // Both conditions must hold for the change of screen. Otherwise the event is published, after
    // this screen was removed.
    if (screens.GetCurrentScreenId() == ScreenName::Quest && !screens.HasDialogBeneath(ScreenID)) {
        screens.ChangeScreen(ScreenName::PvpTop);
    } else {
        screens.RemoveScreen(ScreenName::PvpRewardGet);
        publish(VersusResultCloseEvent());
    }
}

}  // namespace game
