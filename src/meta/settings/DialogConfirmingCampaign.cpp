/*
 * Hides all rows on opening, then fills as many as there are campaign texts. The texts stay in the
 * member, so the two seconds pass only while it is empty.
 */
#include "meta/settings/DialogConfirmingCampaign.h"

namespace game {

void DialogConfirmingCampaign::OnEnabledScreen() {
    closeWith({mButtonOk, mButtonClose});
    for (Object* row : campaignList) row->setActive(false);
    start(shown(), showCampaigns());
}

Routine<> DialogConfirmingCampaign::showCampaigns() {
    if (campaignText.empty()) {
        co_await seconds(2);
        campaignText = {"経験値999倍キャンペーン！毎週OPEN",
                        "ゆらべにの欠片獲得率999倍キャンペーン！　毎週月曜日"};
    }
    // The shorter of the two bounds the loop: with two texts and five rows, three rows stay
    // hidden.
    for (size_t i = 0; i < std::min(campaignText.size(), campaignList.size()); ++i) {
        campaignList[i]->setActive(true);
        campaignList[i]->find<Label>()->setText("<color=#ff0055>キャンペーン名</color>\n" +
                                                campaignText[i]);
    }
}

}  // namespace game
