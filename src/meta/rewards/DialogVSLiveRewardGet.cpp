#include "meta/rewards/DialogVSLiveRewardGet.h"

#include "meta/rewards/VersusResultCloseEvent.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

std::string withoutTags(std::string text) {
    for (size_t open; (open = text.find('<')) != text.npos;) {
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
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    image_Win->setActive(pool.isPVPResultWin());
    image_Lose->setActive(!pool.isPVPResultWin());
    showRank();
    text_Rate->setText(pool.getPVPResultRate());
}

// The new rank brings its colour along; the label's own is white.
void DialogVSLiveRewardGet::showRank() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    std::string before = pool.getPVPResultRankBefore(), after = pool.getPVPResultRankAfter();
    bool hasMoved = before != withoutTags(after);
    text_RankBefore->setText(before);
    text_RankAfter->setText(hasMoved ? after : NO_MOVE_RANK);
    image_RankUpArrow->setActive(hasMoved && pool.isPVPResultRankUp());
    image_RankDownArrow->setActive(hasMoved && !pool.isPVPResultRankUp());
}

void DialogVSLiveRewardGet::OnBackKey() {
    ScreenManager& screens = ScreenManager::Instance();
    if (screens.GetCurrentScreenId() == ScreenName::Quest) {
        screens.ChangeScreen(ScreenName::PvpTop);
    } else {
        screens.RemoveScreen(ScreenName::PvpRewardGet);
        publish(VersusResultCloseEvent());
    }
}

}  // namespace game
