/*
 * Declares the column of gacha banners: a list view and the cell type it holds. A cell's data
 * carries a pointer back to the list, while the list finds its cells by searching its own object
 * tree. The list also keeps the chosen index, the number of cells and two arrow buttons that stand
 * outside it.
 */
#pragma once

#include "engine/anim/Tween.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"
#include "shop/gacha/GachaOffer.h"

namespace game {

// Declared ahead because the cell data points at the list, whose own definition needs the cell
// types first.
class GachaCategoryListScript;

struct GachaCategoryCellData {
    GACHA_CATEGORY CategoryType = GACHA_CATEGORY::NONE;  // by its position alone
    int CategoryId = 0;
    int32_t GraImageTitle = 0;
    std::string Name;
    GachaCategoryListScript* ListScript = nullptr;
};

// The banner of one gacha; the chosen one stands out to the side.
class GachaCategoryCell : public QmrListViewCell<GachaCategoryCellData> {
public:
    static constexpr float INIT_X = 191, MOVE_DISTANCE = 48;

    void onStart() override;
    void UpdateContent(const GachaCategoryCellData& data) override;
    void UpdateMarker();
    void BannerPositionInit();
    void BannerPositionMove(bool initialize);

private:
    CustomButton* mButtonCategory;
    PictureSlot* mImageBanner;
    Object* mImageMarker;
    Label* mTextName;
    WIDGETS(mButtonCategory, mImageBanner, mImageMarker, mTextName)

    GachaCategoryListScript* listScript = nullptr;
    RunningTween seq;
    bool selected = false;
};

// The open gachas, one banner each.
class GachaCategoryListScript : public QmrListView<GachaCategoryCellData> {
public:
    static constexpr int CELL_INTERVAL_Y = 144, CELL_VIEW_SIZE_Y = 744;
    Ref<CustomButton> mImageListUp, mImageListDown;  // beside it, so that it doesn't cut them off

    void onStart() override;
    void UpdateList(int current_index);
    void ChangeIndex(int index, bool initialize);
    void InitializeBannerPosition();
    void UpdateMarker(int index);
    void OnScrollButton(int vec);
    void IsEnableArrow(bool isEnabled);
    int IndexCurrent() const { return index_current; }

private:
    // Five cells take 5 * 144 = 720 and fit in the 744 of the view; a sixth makes 864, and the
    // list scrolls.
    bool scrolls() const { return cell_count * CELL_INTERVAL_Y > CELL_VIEW_SIZE_Y; }
    void showArrows();
    // Searches anew at each call, so a pointer from it shouldn't be kept beyond the life of its
    // cell.
    std::vector<GachaCategoryCell*> banners() const {
        return object().findAll<GachaCategoryCell>();
    }

    int index_current = -1, cell_count = 0;
    bool mHasArrows = false;
};

}  // namespace game
