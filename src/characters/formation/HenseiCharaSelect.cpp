/*
 * Fills the list of girls for one team slot and the large view of the chosen one. UpdateList turns
 * the pool's pairs of girl and slot into entries, sorts them, puts the removal entry in front and
 * hands them to the scroll list. A tap on an icon goes through ChangeSelectChara, which stores the
 * id and raises a signal but rebuilds nothing, so the marks follow with the next UpdateList.
 */
#include "characters/formation/HenseiCharaSelect.h"

#include "characters/sort/CharacterSort.h"
#include "pool/characters/FormationQueries.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

using enum HENSEI_CHARA_MEMBER_STATUS;

void markSlot(const std::array<Object*, 5>& marks, int slotId) {
    // Slots count from 1: slotId 3 turns on marks[2] alone, and an id outside 1 to 5, such as the
    // removal entry's 0, turns all five off.
    for (int slot = 1; Object * mark : marks) mark->setActive(slot++ == slotId);
}

}  // namespace

void HenseiCharaSelectIconCell::onStart() {
    mButton->onClick(life(), [this] {
        // A tap on the icon already chosen is dropped, so it raises no signal.
        if (mListScript && !mIsSelect) mListScript->ChangeSelectChara(mClickExecID);
    });
}

void HenseiCharaSelectIconCell::UpdateContent(const HenseiCharaSelectIconCellData& entry) {
    const auto& girl = entry.mVessamorData;
    mClickExecID = entry.mClickExecID;
    mIsSelect = entry.mIsSelect;
    mListScript = entry.mListscript;
    mMarkerRemove->setActive(!girl);
    mImageMarkerSelect->setActive(mIsSelect);
    markSlot(mHenseiMarkObject, entry.mSlotId);
    mMarkerSpecial->setActive(girl && girl->IsSpecialSkill(entry.mHenseiType));
    if (girl) {
        mVessamorImage->UpdateContent(girl->dataId, VessamorImageBase::ICON);
    } else {
        mVessamorImage->show("");
    }
}

void HenseiCharaSelectCell::SetSelectedVessamorData(const HenseiCharaSelectIconCellData* entry) {
    // The removal entry has no girl, so choosing it gives the same empty view as a null entry.
    bool isChosen = entry && entry->mVessamorData;
    mVessamorObject->setActive(isChosen);
    mHenseichuMarker->setActive(isChosen);
    mNotSelectedText->setActive(!isChosen);
    if (!isChosen) return mVessamorImage->show("");

    const data_RoomVessamorData& girl = *entry->mVessamorData;
    const TextManager& texts = TextManager::instance();
    mTextVessamorName->setText(girl.Name);
    mTextVessamorLevel->setText(texts.GetConbineText("VESSAMOR_LEVEL_V", {girl.level}));
    mTextAwakeStage->setText(texts.GetAwakeStageText(girl.awake));
    gridStar->show(girl.awake);
    markSlot(mHenseiMarkObject, entry->mSlotId);
    mSpecialMarker->setActive(girl.IsSpecialSkill(entry->mHenseiType));
    showStatusPieces(mListVessamorStatusPiece, girl.status);
    mVessamorImage->UpdateContent(girl.dataId, VessamorImageBase::WAIST_SHOT);
}

void HenseiCharaSelect::UpdateList(HENSEI_TYPE type, int slotId, VESSAMOR_SORT_TYPE sortType,
                                   SORT_ORDER sortOrder) {
    std::vector<Data> entries;
    for (auto& [girl, slot] : poolOf<FormationQueries>().getHenseiVessamorData(type)) {
        if (!girl) continue;
        auto status = slot == CENTER_SLOT_ID ? CENTER : slot == NOT_SET_SLOT_ID ? NONE : MEMBER;
        // Braced elements are evaluated from left to right, so both reads of girl->agentId are
        // done before girl is moved from. Keep the move behind them.
        entries.push_back({girl->agentId, girl->agentId == SelectedCharacterId, std::move(girl),
                           slot, type, status, this});
    }
    // The sort dereferences mVessamorData of its entries, so it has to run before the removal
    // entry, which has none, is added. Inserting that one later also keeps it first in any sort
    // order.
    SortHenseiCharaList(entries, sortType, sortOrder);
    // The center slot gets no removal entry, so this list offers no way to empty it.
    if (slotId != CENTER_SLOT_ID) {
        Data remove;
        remove.mClickExecID = REMOVE_SLOT_VESSAMOR_ID;
        remove.mListscript = this;
        entries.insert(entries.begin(), std::move(remove));
    }
    SetUpScroll(std::move(entries));
    mHenseiCharaSelectCell->SetSelectedVessamorData(selected());
}

void HenseiCharaSelect::SortHenseiCharaList(std::vector<Data>& girls, VESSAMOR_SORT_TYPE sortType,
                                            SORT_ORDER sortOrder) {
    sortCharacters(
        girls, sortType, sortOrder, SortTie::AgentIdText,
        [](const Data& entry) -> const data_RoomVessamorData& { return *entry.mVessamorData; });
}

void HenseiCharaSelect::ChangeSelectChara(const std::string& selectId) {
    // The id is stored before the signal is raised, so a listener that calls UpdateList at once
    // already gets the new choice marked.
    SelectedCharacterId = selectId;
    OnChangeSelectChara.raise(selectId);
}

const HenseiCharaSelect::Data* HenseiCharaSelect::selected() const {
    auto entry = std::ranges::find(cellData, SelectedCharacterId, &Data::mClickExecID);
    // The pointer leads into cellData, so it mustn't be kept beyond the next UpdateList.
    return entry == cellData.end() ? nullptr : &*entry;
}

HENSEI_CHARA_MEMBER_STATUS HenseiCharaSelect::getSelectCharaMemberStatus() const {
    const Data* entry = selected();
    // The removal entry keeps its default status and answers NONE, just like an id that isn't
    // listed.
    return entry ? entry->mCharaMemberStatus : NONE;
}

}  // namespace game
