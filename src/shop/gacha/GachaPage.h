#pragma once

#include <memory>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"
#include "shop/gacha/GachaOffer.h"

namespace game {

class CharacterUnit;

// The button for one draw or for ten: its price, its discount, and the bonus above it.
class GachaDrawButton : public CustomButton {
public:
    data::gacha_consume_t* consume = nullptr;  // what it pays with; part of the page's title

    void reset();  // hidden, without cost or bonus
    void offer(std::vector<data::gacha_consume_t>& costs, int32_t listPrice);
    void showCost(const data::gacha_consume_t& cost, int32_t listPrice);
    void showBonus(const std::string& picture, int32_t count);
    bool hasBonus() const { return imageBonus->isActiveSelf(); }
    bool isFree() const { return consume && consume->item_id == GachaSource::Free; }

private:
    void updateGachaBaseIcon(int32_t item_id);

    Label *mTextGemCount, *mTextOff, *mTextBonusCount;
    PictureSlot *mImageAStoneIcon, *imageBonusPiece;
    Object *objTextFree, *mImageMarker, *mImageOff, *imageBonus, *mBonusPlate;
    WIDGETS(mTextGemCount, mTextOff, mTextBonusCount, mImageAStoneIcon, imageBonusPiece,
            objTextFree, mImageMarker, mImageOff, imageBonus, mBonusPlate)
};

// The page of one gacha: its pictures, the featured girl, its counters and the two buttons.
class GachaPage : public Component {
public:
    using Title = std::shared_ptr<data::response_gacha_title>;
    static constexpr float SKELETON_OUTLINE_WIDTH = 0.04f;

    GachaDrawButton *mButtonGacha_x1, *mButtonGacha_x10;

    void clear();  // nothing of the last title shows
    void show(Title title);
    void showTutorialPrice();  // when there is no title
    void UpdateConsume();
    const Title& title() const { return mTitle; }  // null while it is clear
    void dropFigure();

private:
    void reset();  // all but its pictures
    void showLimit();
    int32_t featuredHeart() const;
    void showFigure();
    void showBonus();
    void showPieceCounter();
    void showStep(const data::gacharec* record);  // null: not drawn yet
    Routine<> skeletonSetup(int32_t main_drop_id);

    PictureSlot *mImageStand, *mImageEquip, *mImageLogo, *mImageExplain, *mImageTalk, *mImageStep;
    Label *mTextGachaLimit, *mTextWarranty, *mTextStep, *mTextPieceTitle, *mTextPieceCount,
        *mTextBonusRemain_x1;
    Object *mRectTransformWarranty, *objImageHeart, *objRawImageSkeleton, *objSkeletonGacha;
    PictureSlot* mImageBg;
    WIDGETS(mButtonGacha_x1, mButtonGacha_x10, mImageBg, mImageStand, mImageEquip, mImageLogo,
            mImageExplain, mImageTalk, mImageStep, mTextGachaLimit, mTextWarranty, mTextStep,
            mTextPieceTitle, mTextPieceCount, mTextBonusRemain_x1, mRectTransformWarranty,
            objImageHeart, objRawImageSkeleton, objSkeletonGacha)

    Title mTitle;
    int32_t loaded_skeleton_main_drop_id = -1;
    Bag disposableSkeleton;
};

// The icon of a way of paying.
std::string gachaCostIcon(int32_t item_id);

}  // namespace game
