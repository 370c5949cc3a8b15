/*
 * Fills the dialog of a point with sample texts and four sample players, whose cards grow with the
 * number of their girls. The list is emptied and built anew at each opening.
 */
#include "events/gvg/map/DialogGvgPointDetail.h"

#include <numeric>

#include "events/gvg/map/GvgBoard.h"
#include "shell/text/TextManager.h"

namespace game {

void GvgPlayerOnPointCtrl::Initialize(const std::string& playerName,
                                      const std::vector<int>& listAgentId) {
    constexpr size_t kInARow = 8, kRowHeight = 176, kAround = 108 + 4;
    // Besides leaving the card untouched, this keeps the unsigned size() - 1 below from wrapping
    // round.
    if (listAgentId.empty()) return;
    textPlayerName->setText(playerName);
    for (size_t i = 0; i < listAgentId.size(); ++i)
        gvgAgentPartsTemplate->kept->instantiate(*gridAgent);
    // Rounds up: 8 girls need one row and 9 need two. For 12 the height is 2 * 176 + 112 = 464.
    size_t rows = (listAgentId.size() - 1) / kInARow + 1;
    object().setHeight(static_cast<float>(rows * kRowHeight + kAround));
}

void DialogGvgPointDetail::OnEnabledScreen() {
    imageIcon->show(GvgMapPointCtrl::pictureOf(GvgMapPointType::Castle));
    textOwner->setText(TextManager::instance().getOr("GVG_MAP_FIELD_L", ""));
    textPointName->setText("拠点名");
    textPutStatus->setText(TextManager::instance().getOr("GVG_MAP_PUT_ENABLE", ""));
    textBuff->setText("+20%");
    textAgentCount->setText("100 / 100");
    textPlayerCount->setText("50");
    closeWith({buttonClose, buttonOk}, buttonOutView);

    objContent->destroyChildren();
    for (size_t player = 0; player < 4; ++player) {
        // Gives 4, 12, 20 and 28 girls, thus one to four rows.
        std::vector<int> agents(4 + 8 * player);
        std::iota(agents.begin(), agents.end(), 10001);
        gvgPlayerOnPointTemplate->kept->instantiate<GvgPlayerOnPointCtrl>(*objContent)
            .Initialize("Player" + std::to_string(player), agents);
    }
    // Stopped first, so that a scroll still running can't move the list from its top again.
    scrollPlayers->stop();
    objContent->layout.position.y = 0;
}

}  // namespace game
