/*
 * Drawing helpers shared by the raid screens: a boss's picture in its frame, the colour of an HP
 * gauge, and a panel for one of the ranking's leaders. They keep no state of their own, and set
 * pictures and texts to empty where there is nobody to show.
 */
#include "events/raid/RaidParts.h"

#include "base/addresses/AppDefine.h"
#include "common/icons/FavouriteIcon.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"

namespace game {

void showBoss(PictureSlot& face, Object& frame, int32_t charaId) {
    const data::SD_Agent* girl = poolOf<PlayerQueries>().getSDAgentData(charaId);
    // Hidden until the picture reports back, so no empty frame is seen; without data for the
    // character it stays hidden. The callback holds a reference, so the frame must live until
    // then.
    frame.setActive(false);
    face.show(
        girl ? AppDefine::GetResourceURL_VessamorStandByAssetID(text("10_", girl->skin_id, "_0101"))
             : "",
        [&frame, girl] { frame.setActive(girl != nullptr); });
}

void UpdateGaugeColor(Image& imageFill, float value) {
    // Both limits belong to the lower colour: 0.3 is red, 0.5 yellow, and 0.51 green.
    imageFill.color = value <= 0.3f   ? Color{1, 0, 0}
                      : value <= 0.5f ? Color{1, 0.92f, 0.016f}
                                      : Color{0, 1, 0};
}

void RaidCurrentRankingPartsCtrl::Setup(const RaidCurrentRankingPartsParam& param) {
    static constexpr std::pair<const char*, Color> kCrowns[] = {
        {"1st", {1, 233 / 255.f, 0}},
        {"2nd", {217 / 255.f, 217 / 255.f, 217 / 255.f}},
        {"3rd", {241 / 255.f, 129 / 255.f, 0}}};
    // Guards the table below, which is read at Ranking - 1. Ranks 1 to 3 have a crown; 0 or 4 gets
    // empty pictures and no title.
    bool isCrowned = param.Ranking >= 1 && param.Ranking <= std::ssize(kCrowns);
    auto picture = [&](const char* name) {
        // The rank ends the file name: `crown_0` with rank 2 gives crown_02.png.
        return isCrowned ? text("Assets/ToAssetBandle/ConvertResources/Images/Raid/", name,
                                param.Ranking, ".png")
                         : "";
    };
    image_Face->show(param.Uid, isCrowned ? GetIconAssetPath(param.LikeMusume) : "");
    image_Crown->show(picture("crown_0"));
    image_CrownBase->show(picture("crown_base_0"));
    text_Crown->setText(isCrowned ? kCrowns[param.Ranking - 1].first : "");
    if (isCrowned) text_Crown->setColor(kCrowns[param.Ranking - 1].second);
    // Shown without its sign, and widened first so that even the lowest value can be turned round.
    text_Power->setText(TextManager::longToStringComma(std::abs(int64_t{param.Power})));
    text_Level->setText(std::to_string(param.Level));
    text_Name->setText(param.Name);
}

}  // namespace game
