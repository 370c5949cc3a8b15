#pragma once

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/battles/RaidQueries.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// A raid's boss: her picture, her gauge, the time left and who has found her.
class RaidBossInfoPartsForSyutugekiReady : public Component {
public:
    // The raid has just been found: its times are seconds, and its whole term shows.
    bool IsDiscovery = false;
    Ref<CustomButton> buttonLiveStart;  // usable while a sortie is possible

    void UpdateContent(const RaidQueries::RaidBossInfoParam& boss);

private:
    void showTime();
    void showAttention();
    void allowStart(bool isAllowed);

    RaidQueries::RaidBossInfoParam info;
    Bag disposableTimeDecrement;

    Object *image_Boss, *image_AttentionBaseSelf, *image_AttentionBaseGroup;
    PictureSlot* image_BossFace;
    Image* image_HpCurrent;
    Label *text_BossLevel, *text_RemainTime, *text_HP, *text_HPMax, *text_FindPlayerName,
        *text_ShareArea;
    std::optional<Label*> text_Attention;
    WIDGETS(image_Boss, image_AttentionBaseSelf, image_AttentionBaseGroup, image_BossFace,
            image_HpCurrent, text_BossLevel, text_RemainTime, text_HP, text_HPMax,
            text_FindPlayerName, text_ShareArea, text_Attention)
};

}  // namespace game
