#pragma once

#include <string>

#include "engine/layout/Bind.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"

// What the rankings of all events are made of. Their templates stand in EventWidgets.xml.
namespace game {

// A place in a ranking. The first three have a crown above the number, or a medal in its place.
//     <Box use="CrownedRank" id="mRank"/>    <Box use="MedalRank" id="mRank"/>
class RankBadge : public Component {
public:
    bool hasMedals = false;

    void show(int rank);
    void show(int first, int last);  // all from one to the other

private:
    void draw(int honour, const std::string& words);  // honour: 1 to 3, or 0 for none

    PictureSlot* mImage_Crown;
    Object* mPlate;
    Label *mTextRank, *mTextRankRange;
    WIDGETS(mImage_Crown, mPlate, mTextRank, mTextRankRange)
};

// A tap on a mayor: opens her card, unless she is the player.
void openMayorCard(const std::string& uid);

// A mayor's favourite, which can be tapped for her card: <Box use="MayorFace" id="mFace"/>
class MayorFace : public Component {
public:
    void show(const std::string& uid, const std::string& iconPath);  // no path: no face
    void onStart() override;

private:
    std::string mUid;

    PictureSlot* face;
    CustomButton* buttonCard;
    WIDGETS(face, buttonCard)
};

void registerRankingWidgets(LayoutLoader& layouts);

}  // namespace game
