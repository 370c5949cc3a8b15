#pragma once

#include <functional>
#include <vector>

#include "characters/widgets/StarRow.h"
#include "engine/layout/Bind.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/RewardRecords.h"
#include "shell/animation/AEPlayer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/widgets/CustomButton.h"
#include "shop/gacha/GachaTracks.h"

namespace game {

// What stands in the slot of one result.
class GachaLotContent : public Component {
public:
    Object *ObjCover, *ObjPieceFrame;
    Label* mTextName;
    WIDGETS(ObjCover, ObjPieceFrame, mTextName)
};

// The draw as the player sees it: five seconds of stage, then the capsules open.
class GachaPerformance : public Component {
public:
    static constexpr double DELAY_LIT1 = 0.2, DELAY_LIT2 = 0.6, OPEN_DELAY = 0,
                            OPEN_INTERVAL = 0.18, PERFORMANCE_REDUCED_TIME = 3;  // seconds

    TemplatePtr lotContentTemplate, iconCellTemplate, litTemplate, pieceEffectTemplate;
    Ref<Image> imageCover_2;  // if there is one, all capsules look like it
    Ref<CanvasGroup> page;    // what lies beneath; it isn't drawn while the sky hides it

    // Both are the screen's: all results show; and she has tapped to go on.
    std::function<void()> onFinished, onTapped;

    void prepare();  // once
    void perform(bool isSingle, const std::vector<data::anyreward>& gets);
    void onLateUpdate(const Tick&) override;
    void onDisable() override;

private:
    // The effects of one slot.
    struct Effects {
        AEPlayer *lit, *zoom, *close, *open;
    };
    // The stage and the reveal for one draw, or for ten.
    struct Scene {
        AEPlayer *aePlayerGachaFix, *aePlayerGacha2;
        std::vector<Object*> imageLotContent, objLitTarget, objPieceEffectZoomTarget,
            objPieceEffectCloseTarget, objPieceEffectOpenTarget;
        WIDGETS(aePlayerGachaFix, aePlayerGacha2, imageLotContent, objLitTarget,
                objPieceEffectZoomTarget, objPieceEffectCloseTarget, objPieceEffectOpenTarget)
        std::vector<Effects> effects;
    };

    void dressCovers();
    void fillSlots(const std::vector<data::anyreward>& gets);
    GachaLotContent& makeContent(Object& slot);
    void presentPrize(const ITEMICONDATA& result, int rarity);
    void playStage();
    void reveal();
    void skip();
    void loopOnPieces(AEPlayer* Effects::* kind);
    void LotPerformanceFinished();
    static void playSeItemOpen(const ITEMICONDATA& result);

    Scene x1, x10;
    Timeline* mTimeline;
    GachaLotPerformanceToFine* mSky;
    GachaLotPerformanceStretch* rtPanelGridLotContent_x10;
    CustomButton *mButtonPerformanceTap, *mButtonPerformanceSkip;
    ImageBlinkCtrl* imageBlinkCtrlPerformanceTap;
    Object* mImageMaskOverIcon;
    Image *mAura, *mAuraGlow;
    ParticleSystem* mAuraSparks;
    StarRow* mAuraStars;
    Label* mPrizeExplain;
    WIDGETS(x1, x10, mTimeline, mSky, rtPanelGridLotContent_x10, mButtonPerformanceTap,
            mButtonPerformanceSkip, imageBlinkCtrlPerformanceTap, mImageMaskOverIcon, mAura,
            mAuraGlow, mAuraSparks, mAuraStars, mPrizeExplain)

    Scene* mScene = &x1;
    std::vector<ITEMICONDATA> listIconData;  // of the filled slots
    bool lot_performance_finished = false;
    Bag disposablePerformanceSkip, disposablePieceEffect;
};

}  // namespace game
