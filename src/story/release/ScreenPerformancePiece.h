#pragma once

#include <deque>

#include "engine/sprites/ParticleSystem.h"
#include "engine/sprites/SpriteRenderer.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"
#include "story/release/ArgumentScreenPerformancePieceParam.h"

namespace game {

// Drops the pieces of a draw into each girl's heart bottle, and has her released when it is full.
class ScreenPerformancePiece : public ScreenBase {
public:
    void Initialize() override;
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

    void screenSetting();  // shows the entry whose turn it is, or quits
    bool IsLastIndex(int value) const;
    void OnQuit();

private:
    void fitEmitter();
    void sortSprites();
    bool readEntry();
    void resetScene();
    void skip();
    void showNext();

    // --- the heart ---
    int64_t piecesInHeart() const { return piece_current - piece_extra_bottle; }
    int percentOf(int64_t pieces) const;
    bool isCountedSingly() const;
    void updatePieceCount();
    void refreshHeart();
    void emptyHeart();
    Routine<> loadTextureByResourcesAtPieces(int percentage, bool non_fade);
    void placeFloor(float height, int level);
    std::array<SpriteRenderer*, 10> heartStages() const;

    // --- the performance ---
    Routine<> performancePiece(int32_t itemId, int gained);
    Routine<> countupWithWait();
    void pulse(float power, double time, int loop, double time_col, Ease ease);
    Routine<> performanceBind(int32_t itemId);
    void agentRelease(int32_t itemId);
    void stopLights();
    void tintScene(Color background, Color shadows);
    void setEmission(Color color);
    Tween glow(Color color, double time);

    PictureSlot* imageStand;
    Image* imageWhiteOut;
    Label* textPieceCount;
    CustomButton *buttonClose, *buttonOutView;
    Object *mCountSign, *objFloor, *objEffectPieceEmit, *transformEffectPieceEmitBase;
    std::vector<Object*> objExtraBottles;
    SpriteRenderer *spriteRendererHeart_1, *spriteRendererHeart_2, *spriteRendererHeart_3,
        *spriteRendererHeart_4, *spriteRendererHeart_5, *spriteRendererHeart_20,
        *spriteRendererHeart_40, *spriteRendererHeart_60, *spriteRendererHeart_80,
        *spriteRendererHeart_100, *spriteRendererHeartFade, *spriteRendererHeartEmission;
    SpriteRenderer *spriteRendererBg, *spriteRendererShadow, *spriteRendererHeartBgCoreEmit,
        *spriteRendererHeartFrame, *spriteRendererHeartFrameEmit, *spriteRendererHeartEffect;
    std::vector<SpriteRenderer*> spriteRendererExtraBottleShadows;
    ParticleSystem *particleSystemPiece, *particleSystemPulse, *particleSystemLit,
        *particleSystemLine, *particleSystemLineRadiation, *particleSystemLineBurst,
        *particleSystemAir, *particleSystemCounted;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    WIDGETS(mCountSign, imageStand, imageWhiteOut, textPieceCount, buttonClose, buttonOutView,
            objFloor, objEffectPieceEmit, transformEffectPieceEmitBase, objExtraBottles,
            spriteRendererHeart_1, spriteRendererHeart_2, spriteRendererHeart_3,
            spriteRendererHeart_4, spriteRendererHeart_5, spriteRendererHeart_20,
            spriteRendererHeart_40, spriteRendererHeart_60, spriteRendererHeart_80,
            spriteRendererHeart_100, spriteRendererHeartFade, spriteRendererHeartEmission,
            spriteRendererBg, spriteRendererShadow, spriteRendererHeartBgCoreEmit,
            spriteRendererHeartFrame, spriteRendererHeartFrameEmit, spriteRendererHeartEffect,
            spriteRendererExtraBottleShadows, particleSystemPiece, particleSystemPulse,
            particleSystemLit, particleSystemLine, particleSystemLineRadiation,
            particleSystemLineBurst, particleSystemAir, particleSystemCounted, imageBlinkCtrlTap)
    std::shared_ptr<Material> materialPiecesEmission;

    ArgumentScreenPerformancePieceParam param;
    int index = 0;
    int64_t piece_current = 0, piece_max = 0;
    int64_t piece_extra_bottle = 0;  // held by the small bottles, one for each stage she has passed
    bool max_over = false;           // this entry completes a girl who isn't there yet
    bool awake_full = false;         // she has passed all stages
    std::string mStandPicture;

    // The heart's stages to come: a count of the first pieces, and then a percentage.
    std::deque<int> listReservePercentage;
    bool loading_pieces = false;  // one of them is fading in
    int percentage_floor = 0;
    Bag disposableUpdate, disposableOutView, disposablePerformance, mRefresh;
};

}  // namespace game
