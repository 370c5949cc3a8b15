/*
 * Builds and shows the list of owned girls for training or awakening. DataListSet works out each
 * entry's marks for choice, limit and possible awakening, sorts the entries and hands them to the
 * scroll list; the cells and the large view just display them. A tap calls ChangeSelectChara,
 * whose owner has to store the id and list again, as nothing here changes the choice. The lookups
 * search the listed entries, so DataListSet comes first.
 */
#include "characters/growth/IkuseiCharaSelect.h"

#include "characters/sort/CharacterSort.h"
#include "pool/characters/GrowthQueries.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/widgets/CustomButton.h"

namespace game {

using Entry = IkuseiCharaSelectIconCellData;

void IkuseiCharaSelectIconCell::onStart() {
    object().get<Button>()->onClick(life(), [this] {
        // The chosen girl and those at their limit ignore taps, without a sound.
        if (!mTakesTaps) return;
        MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_S);
        mListScript->ChangeSelectChara(std::string(mClickExecID));  // the cell is filled anew
    });
}

void IkuseiCharaSelectIconCell::UpdateContent(const Entry& entry) {
    const data_RoomVessamorData& girl = entry.mVessamorData;
    mClickExecID = girl.agentId;
    mListScript = entry.mListscript;
    mTakesTaps = !entry.mIsSelect && !entry.mIsAtLimit;
    mImageMarkerSelect->setActive(entry.mIsSelect);
    mImageMemberMarker->object().setActive(girl.isJoinTeam);
    mImageSpecialMarker->object().setActive(girl.specialSkill);
    mAttentionMarker->setActive(entry.mIsAwakeAvailable);
    // At most one of the two limit texts shows, depending on the kind of growth.
    mIkuseiLimitText->setActive(entry.mIsAtLimit && entry.mIkuseiType == IKUSEI_TYPE::IKUSEI);
    mKakuseiLimitText->setActive(entry.mIsAtLimit && entry.mIkuseiType == IKUSEI_TYPE::KAKUSEI);

    // Set at each fill, for bright girls too, since a cell that showed a girl at her limit would
    // otherwise stay at half brightness.
    float light = entry.mIsAtLimit ? 0.5f : 1;
    for (Image* image : {&mVessamorImage->image(), mImageMemberMarker, mImageSpecialMarker})
        image->tint = {light, light, light};
    mVessamorImage->UpdateContent(girl.dataId, VessamorImageBase::ICON);
}

void IkuseiSlotCell::SetSelectedVessamorData(const Entry* entry) {
    mVessamorObject->setActive(entry);
    mSelectingMarker->setActive(entry);
    mNotSelectedText->setActive(!entry);
    if (!entry) return mVessamorImage->ClearContent();

    const data_RoomVessamorData& girl = entry->mVessamorData;
    const TextManager& texts = TextManager::instance();
    mTextVessamorLevel->setText(texts.GetConbineText("LV_USESCRIPT", {girl.level}));
    mTextAwakeStage->setText(texts.GetAwakeStageText(girl.awake));
    mHenseiMarker->setActive(girl.isJoinTeam);
    mSpecialMarker->setActive(girl.specialSkill);
    showStatusPieces(mListVessamorStatusPiece, girl.status);
    mVessamorImage->UpdateContent(girl.dataId, VessamorImageBase::WAIST_SHOT);
}

void IkuseiCharaSelect::DataListSet(VESSAMOR_SORT_TYPE type, SORT_ORDER order, bool isFirst) {
    const auto& pool = poolOf<GrowthQueries>();
    bool isAwakening = IkuseiType == IKUSEI_TYPE::KAKUSEI;
    std::vector<Entry> entries;
    for (data_RoomVessamorData& girl : ownedCharacters(true)) {
        // Copied because girl is moved into the entry first, while the comparison and the pool's
        // queries after it still need the id.
        std::string id = girl.agentId;
        entries.push_back(
            {std::move(girl), IkuseiType, id == SelectedCharacterId,
             isAwakening ? pool.isVessamorAwakeLimit(id) : pool.isVessamorIkuseiLimit(id),
             isAwakening && pool.isAvailableAwake(id), this});
    }
    SortIkuseiCharaList(entries, type, order, isFirst);
    SetUpScroll(std::move(entries));
}

void IkuseiCharaSelect::SortIkuseiCharaList(std::vector<Entry>& list, VESSAMOR_SORT_TYPE type,
                                            SORT_ORDER order, bool isFirst) {
    sortCharacters(list, type, order, SortTie::AgentIdText, &Entry::mVessamorData);
    // Being stable and run after the sort, this keeps the sorted order within both groups: A, B,
    // C, D with B and D ready becomes B, D, A, C. For training no entry is ready, so nothing
    // moves.
    if (isFirst) std::ranges::stable_partition(list, &Entry::mIsAwakeAvailable);
}

const Entry* IkuseiCharaSelect::GetIkuseiVessamorData(const std::string& agentId) const {
    auto found = std::ranges::find_if(
        cellData, [&](const Entry& entry) { return entry.mVessamorData.agentId == agentId; });
    // Null for an id that isn't listed. The pointer leads into cellData and mustn't be kept beyond
    // the next DataListSet.
    return found == cellData.end() ? nullptr : &*found;
}

std::string IkuseiCharaSelect::GetDefaultSelectingCharacterId() const {
    // Goes by the listed order, so sort type, order and isFirst all influence the default. If the
    // first two girls are at their limit and the third isn't, the third is taken.
    auto found = std::ranges::find(cellData, false, &Entry::mIsAtLimit);
    return found == cellData.end() ? DEFAULT_CHARACTER_ID : found->mVessamorData.agentId;
}

}  // namespace game
