#pragma once

#include <vector>

#include "pool/battles/VersusQueries.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct GvgRankingCellData {
    VersusQueries::GVG_LEAGUE_TYPE mLeagueType{};
    std::string mGroupId, mGroupName;
    int mRank = 0, mWinCount = 0;
};

// One group of the block, on the band in which it rises or falls.
class GvgRankingCell : public Component {
public:
    void UpdateContent(const GvgRankingCellData& itemData);

private:
    Object *mUpZoneBgObject, *mDownZoneBgObject;
    Label *mTextRank, *mTextGroupName, *mTextWinCount;
    WIDGETS(mUpZoneBgObject, mDownZoneBgObject, mTextRank, mTextGroupName, mTextWinCount)
};

// The block's groups by rank, in as many cells as the layout has.
class GvgRankingListScript : public Component {
public:
    void UpdateList(VersusQueries::GVG_LEAGUE_TYPE type);

private:
    std::vector<GvgRankingCell*> mGvgRankingCells;
    Object *mUpZoneObject, *mDownZoneObject;
    WIDGETS(mGvgRankingCells, mUpZoneObject, mDownZoneObject)
};

// The standings of the player's block. Its argument is the GVG_LEAGUE_TYPE.
class DialogGvgRanking : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *mButtonClose, *mButtonOK;
    Label* mTextLeagueName;
    GvgRankingListScript* mListScript;
    WIDGETS(mButtonClose, mButtonOK, mTextLeagueName, mListScript)
};

}  // namespace game
