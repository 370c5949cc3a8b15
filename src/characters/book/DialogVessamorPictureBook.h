/*
 * Declares a dialog around one filtered list, with a progress text and the count of a single item
 * beside it. The private methods are split by what sets them off: fetch by opening, countPieces by
 * opening and by changes in the stock, filter by the reply, a tab or the stock.
 */
#pragma once

#include "characters/book/PictureBookCharaSelect.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The collection: every girl there is, and how far the player has come with each.
class DialogVessamorPictureBook : public ClosableDialog {
public:
    static constexpr int32_t MASTER_PIECE_ITEM_ID = 40101;

    void OnEnabledScreen() override;

private:
    Routine<> fetch();
    void countPieces();
    // Takes text instead of numbers, so that dashes can stand there until the reply comes.
    void showProgress(const std::string& owned, const std::string& listed);
    void colorTabs(BOOK_FILTER_TYPE chosen);
    void filter(BOOK_FILTER_TYPE type);

    CustomButton *mButtonClose, *mButtonOK, *mButtonAllVessamor, *mButtonOnlyReleased;
    CustomToggleGroup* mToggleGroup;
    Label *mTextReleaseProgress, *mTextMasterPieceCount;
    PictureSlot* mMasterPieceIcon;
    Object* mNotExistTextObject;
    PictureBookCharaSelect* mCharaSelectScript;
    WIDGETS(mButtonClose, mButtonOK, mButtonAllVessamor, mButtonOnlyReleased, mToggleGroup,
            mTextReleaseProgress, mTextMasterPieceCount, mMasterPieceIcon, mNotExistTextObject,
            mCharaSelectScript)
};

}  // namespace game
