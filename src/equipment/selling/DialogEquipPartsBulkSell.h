/*
 * Declares the filter dialog for parts, along with the argument that says whether it sells or
 * combines. The enumerators number the buttons, and that number is at once a button's place in its
 * widget array, its bit in the flags and its index in the table of values. These orders have to be
 * changed together.
 */
#pragma once

#include "equipment/warehouse/StockDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

enum class EquipPartsBulkType { Sell, Combine };

struct ArgumentDialogEquipPartsBulkParam {
    EquipPartsBulkType BulkType = EquipPartsBulkType::Sell;
    std::function<void()> onCompletedPartsBulk = {};  // after a sale
};

// Chooses parts by rarity and rank, to sell or to combine all of them. No choice means all.
class DialogEquipPartsBulkSell : public StockDialog {
public:
    // MAX isn't a button but the count of them, and sizes both the widget array and the table.
    struct RARITY_BUTTON {
        enum { SR, SSR, UR, LG, MAX };
    };
    struct RANK_BUTTON {
        enum { RANK_1, RANK_20, RANK_40, RANK_60, RANK_80, RANK_100, MAX };
    };
    // Indexed by RARITY_BUTTON: UR is button 2, so its bit is 4 and its value 7.
    static constexpr std::array<int32_t, RARITY_BUTTON::MAX> RARITY_BUTTON_RARITY_NUM{5, 6, 7, 8};
    // Indexed by RANK_BUTTON: RANK_40 is button 2 and gives 40.
    static constexpr std::array<int32_t, RANK_BUTTON::MAX> RANK_BUTTON_RANK_NUM{1,  20, 40,
                                                                                60, 80, 100};

    void OnEnabledScreen() override;
    void OnClickedRarityButton(size_t rarity);
    void OnClickedRankButton(size_t rank);
    void OnClickedDecideButton();
    void OnClickedCancelButton() { close(); }

private:
    void InitializedButtons();
    void UpdateButtons();

    CustomButton* mButtonDecide;
    Label* mTextTitle;
    Object *mSignSell, *mSignCombine;
    std::array<CustomButton*, RARITY_BUTTON::MAX> mRarityButtons;
    std::array<CustomButton*, RANK_BUTTON::MAX> mRankButtons;
    WIDGETS(mButtonDecide, mTextTitle, mSignSell, mSignCombine, mRarityButtons, mRankButtons)

    int mRarityFlags = 0, mRankFlags = 0;  // a bit for each button
    // A copy of the argument, still needed when the player decides.
    ArgumentDialogEquipPartsBulkParam mParam;
};

}  // namespace game
