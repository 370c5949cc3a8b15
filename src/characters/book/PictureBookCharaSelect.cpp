/*
 * Builds the picture book's rows from the master table and draws them. DataListSet picks the
 * girls, and entryOf joins each master row with what the pool knows of the player's progress. A
 * cell then shows one such row, and a tap opens the details of the girl it shows.
 */
#include "characters/book/PictureBookCharaSelect.h"

#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

using Entry = PictureBookCharaSelectIconCellData;

Entry entryOf(const data::SD_Agent& row) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    Entry entry{row.ID, pool.getKakuseiPieceData(row.ID, 0).haveNum};
    // Stays 0 for a girl without a record. One with an awake count of 2 looks at step 3.
    int64_t nextStep = 0;
    if (pool.getAgentrecData(row.ID)) {
        entry.mBookIconStatus = Entry::RELEASED;
        entry.mAwakeCount = pool.getAwakenVessamor(row.ID);
        nextStep = int64_t{entry.mAwakeCount} + 1;
    }
    // Past the last step, the need keeps its default of 999. If the table had 6 entries, steps 0
    // to 5 would pass, and a girl awakened 5 times would ask for step 6 and be left out. The
    // 64-bit sum can't overflow.
    if (nextStep >= 0 && nextStep < std::ssize(row.awaken_piece_num))
        entry.mNeedPiecesNum = pool.GetAgentNextPieceNum(row.ID);
    return entry;
}

}  // namespace

void PictureBookCharaSelectIconCell::onStart() {
    // Bound once per cell. The handler reads mClickExecID only at the tap, so it follows whichever
    // girl the cell was given last.
    object().get<Button>()->onClick(life(), [this] {
        ScreenManager::Instance().AddDialog(ScreenName::DialogVessamorDetail,
                                            ArgumentDialogVessamorDetailParam::of(mClickExecID));
    });
}

void PictureBookCharaSelectIconCell::UpdateContent(const Entry& girl) {
    mClickExecID = girl.mDataId;
    bool isOwned = girl.mBookIconStatus == Entry::RELEASED;
    bool needsMore = girl.mAwakeCount < AGENT_AWAKE_MAX;
    mTextCurrentNum->setText(std::to_string(girl.mHavePiecesNum));
    mTextAwakenNeedNum->setText(std::to_string(girl.mNeedPiecesNum));
    mTextSlash->object().setActive(needsMore);
    mTextAwakenNeedNum->object().setActive(needsMore);
    // At the highest awake count the slash and the need are hidden, and the progress moves by 37
    // along x.
    rectTransformProgress->layout.position = {needsMore ? 0.f : 37.f, 0};

    mImageLock->setActive(!isOwned);
    gridStar->object().setActive(isOwned);
    gridStar->show(girl.mAwakeCount);
    float light = isOwned ? 1 : 0.5f;
    mVessamorImage->SetImageColor({light, light, light});
    mVessamorImage->UpdateContent(girl.mDataId, VessamorImageBase::ICON);
}

void PictureBookCharaSelect::DataListSet(const std::vector<BOOK_FILTER_TYPE>& filters) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // An empty filter list restricts nothing, and ALL_VESSAMOR outweighs the filters beside it.
    bool admitsAll = filters.empty() || std::ranges::count(filters, ALL_VESSAMOR) > 0;
    std::vector<Entry> entries;
    for (const data::SD_Agent& row : pool.getSDPoolAll().agent) {
        if (!pool.isListUpVessamorInPictureBook(row.ID)) continue;
        if (admitsAll || pool.getAgentrecData(row.ID)) entries.push_back(entryOf(row));
    }
    showFromTop(std::move(entries));
}

}  // namespace game
