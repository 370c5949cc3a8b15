/*
 * Opens the collection in two steps: OnEnabledScreen sets up a waiting state, with dashes for
 * progress and the list hidden, then fetch asks the server and fills both from the data pool.
 * Later taps on a tab and changes in the stock refill the list through filter, which keeps tabs,
 * rows and the text for an empty list in step.
 */
#include "characters/book/DialogVessamorPictureBook.h"

#include "net/Call.h"
#include "pool/DataPoolManager.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/widgets/TabLabels.h"

namespace game {

void DialogVessamorPictureBook::OnEnabledScreen() {
    closeWith({mButtonClose, mButtonOK});
    mButtonAllVessamor->onClick(shown(), [this] { filter(ALL_VESSAMOR); });
    mButtonOnlyReleased->onClick(shown(), [this] { filter(ONLY_RELEASED); });
    mToggleGroup->Initialize(ALL_VESSAMOR);
    colorTabs(ALL_VESSAMOR);
    mCharaSelectScript->object().setActive(false);
    mNotExistTextObject->setActive(false);
    showProgress("-", "-");

    const DataPoolManager& pool = DataPoolManager::GetInstance();
    mMasterPieceIcon->show(pool.getSDItemDataGraID(MASTER_PIECE_ITEM_ID));
    countPieces();
    // The fingerprint stands for the whole stock, so one watched value is enough to renew both the
    // count and the rows.
    follow(
        shown(), [&pool] { return pool.getStockFingerprint(); },
        [this](auto) {
            countPieces();
            // Asked at the time of the change, since the player may have switched tabs. The
            // toggle's number is the filter itself: 0 is ALL_VESSAMOR, 1 is ONLY_RELEASED.
            auto chosen = static_cast<BOOK_FILTER_TYPE>(mToggleGroup->GetToggleOn());
            refillInPlace(*mCharaSelectScript, [this, chosen] { filter(chosen); });
        });
    start(shown(), fetch());
}

void DialogVessamorPictureBook::countPieces() {
    mTextMasterPieceCount->setText(
        std::to_string(DataPoolManager::GetInstance().getItemHaveNum(MASTER_PIECE_ITEM_ID)));
}

Routine<> DialogVessamorPictureBook::fetch() {
    Reply reply = co_await call(NetworkManager::callGetHaveVessamorList);
    if (!reply) co_return close();
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    showProgress(std::to_string(pool.getReleasedAgentsNum()),
                 std::to_string(pool.getPictureBookVessamorNum()));
    mCharaSelectScript->object().setActive(true);
    filter(ALL_VESSAMOR);
}

void DialogVessamorPictureBook::showProgress(const std::string& owned, const std::string& listed) {
    mTextReleaseProgress->setText(
        TextManager::instance().GetConbineText("LIST_RELEASE_PROGRESS_V", {owned, listed}));
}

void DialogVessamorPictureBook::colorTabs(BOOK_FILTER_TYPE chosen) {
    colorTabLabels({mButtonAllVessamor, mButtonOnlyReleased}, chosen);
}

void DialogVessamorPictureBook::filter(BOOK_FILTER_TYPE type) {
    colorTabs(type);
    mCharaSelectScript->UpdateList({type});
    // Has to follow UpdateList; before it, cellData would still hold the rows of the previous
    // filter.
    mNotExistTextObject->setActive(mCharaSelectScript->cellData.empty());
}

}  // namespace game
