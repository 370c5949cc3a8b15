/*
 * Draws places in a ranking and the faces of the mayors who hold them. Both forms of
 * RankBadge::show go through draw, which chooses between crown or medal and plain plate, while
 * MayorFace keeps the uid it was given and hands it to openMayorCard on a tap.
 */
#include "events/widgets/RankingWidgets.h"

#include "base/addresses/AppDefine.h"
#include "net/NetworkManager.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void RankBadge::show(int rank) {
    constexpr int kHonoured = 3;
    // Rank 2 gives honour 2; rank 4, or 0, gives 0 and so the plain plate.
    draw(rank >= 1 && rank <= kHonoured ? rank : 0,
         TextManager::instance().getOr(hasMedals ? "PVP_RANIKINGUNIT" : "RAIDREWARD_RANK_USESCRIPT",
                                       "{0}", {rank}));
    // A badge may have shown a range before, and draw leaves that label alone.
    mTextRankRange->setText("");
}

void RankBadge::show(int first, int last) {
    // A range of one, such as 4 to 4, reads as a single place and can still earn a crown.
    if (first == last) return show(first);
    draw(0, "");
    mTextRankRange->setText(
        TextManager::instance().getOr("RAIDREWARD_RANKRANGE", "{0}\n-\n{1}", {first, last}));
}

void RankBadge::draw(int honour, const std::string& words) {
    constexpr float kBelowTheCrown = -61;
    // For honour 2 without medals the path ends in crown_l_02.png.
    mImage_Crown->show(!honour     ? ""
                       : hasMedals ? AppDefine::getResourceURL_PVP_RANK_MARKER(honour)
                                   : text("Assets/ToAssetBandle/ConvertResources/Images/Raid/",
                                          "crown_l_0", honour, ".png"));
    mPlate->setActive(!honour);
    mTextRank->setText(honour && hasMedals ? "" : words);  // a medal has its number on it
    mTextRank->object().layout.position.y = honour ? kBelowTheCrown : 0;
}

void openMayorCard(const std::string& uid) {
    if (uid != poolOf<PlayerQueries>().getPlayerID())
        NetworkManager::Instance().SendGetInteractUserData(uid);
}

void MayorFace::onStart() {
    buttonCard->onClick(life(), [this] { openMayorCard(mUid); });
}

void MayorFace::show(const std::string& uid, const std::string& iconPath) {
    mUid = uid;
    face->show(iconPath);
    // The same test as in openMayorCard, so the player's own face offers no button that would do
    // nothing.
    buttonCard->object().setActive(uid != poolOf<PlayerQueries>().getPlayerID());
}

void registerRankingWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<RankBadge>("RankBadge").attribute("medals", &RankBadge::hasMedals);
    layouts.registerWidget<MayorFace>("MayorFace");
    layouts.loadStyle("layouts/EventWidgets.xml");
}

}  // namespace game
