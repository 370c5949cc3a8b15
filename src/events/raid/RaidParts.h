#pragma once

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "events/widgets/RankingWidgets.h"
#include "pool/battles/RaidQueries.h"
#include "shell/widgets/PictureSlot.h"

// What the screens of raids share.
namespace game {

// What the dialog "DialogRaidRewardConfirmList" lists.
struct ArgumentDialogRaidRewardConfirmList {
    std::vector<RaidQueries::RaidReward> ListRaidReward;
};

// A boss's picture, with what stands around it; neither shows until it is there.
void showBoss(PictureSlot& face, Object& frame, int32_t charaId);
// Green, yellow or red by how full a boss's gauge is.
void UpdateGaugeColor(Image& imageFill, float value);

struct RaidCurrentRankingPartsParam {
    int32_t Ranking = 0;  // from 1
    std::string LikeMusume;
    int32_t Power = 0, Level = 0;
    std::string Uid, Name;
};

// One of the three who have done most in a raid.
class RaidCurrentRankingPartsCtrl : public Component {
public:
    void Setup(const RaidCurrentRankingPartsParam& param);

private:
    PictureSlot *image_CrownBase, *image_Crown;
    MayorFace* image_Face;
    Label *text_Power, *text_Crown, *text_Level, *text_Name;
    WIDGETS(image_CrownBase, image_Crown, image_Face, text_Power, text_Crown, text_Level, text_Name)
};

}  // namespace game
