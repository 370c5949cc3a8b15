/*
 * Fills a scrolling list with icons of the owned characters and reports taps on them. UpdateList
 * sorts the characters and turns each into cell data that points back to the list. A tap goes
 * through that pointer to ChangeSelectChara, which stores the id and calls onSelected. The
 * selection mark moves when UpdateList runs again, so the owner has to call it from onSelected.
 */
#include "characters/camp/JineiCharaSelect.h"

#include "characters/sort/CharacterSort.h"
#include "pool/core/PoolEvents.h"
#include "pool/DataPoolManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

void CharaSelectIconCell::onStart() {
    mCustomButton->onClick(life(), [this] { OnPointerClick(); });
    // An inactive cell can skip the event, because UpdateContent works the badge out anew when it
    // fills the cell with a character.
    receive<SoukoChangeEvent>(life(), [this](const SoukoChangeEvent&) {
        if (object().isActive()) SoukoChangeEventReceive();
    });
}

void CharaSelectIconCell::UpdateContent(const CharaSelectIconCellData& itemData) {
    mData = itemData;
    mImageMarkerSelect->setActive(mData.mIsSelect);
    mImageMarkerCenter->setActive(mData.mCharaMemberStatus == Data::CENTER);
    mImageMarkerMember->setActive(mData.mCharaMemberStatus == Data::MEMBER);
    if (mData.mClickExecID == "-1") return mVessamorImage->ClearContent();
    mVessamorImage->UpdateContent(mData.mDataId, VessamorImageBase::ICON);
    mTextName->setText(mData.mName);
    mTextLevel->setText(TextManager::getLevelWithTitle(mData.mCharacterLevel));
    mMarkerSpecial->setActive(mData.mIsActiveSpecialSkill);
    SoukoChangeEventReceive();
}

void CharaSelectIconCell::SoukoChangeEventReceive() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const std::string& id = mData.mClickExecID;
    mMarkerEquip->setActive(pool.isHaveHighQualityBuilding(id) || pool.isHaveHighQualityJewel(id) ||
                            pool.isAvailableAwake(id) || pool.isAvailableIkusei(id));
}

void CharaSelectIconCell::OnPointerClick() {
    // Tapping the icon already chosen does nothing, not even the sound.
    if (mData.mIsSelect) return;
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_S);
    mData.mListscript->ChangeSelectChara(mData.mClickExecID);
}

void JineiCharaSelect::UpdateList(VESSAMOR_SORT_TYPE sortType, SORT_ORDER sortOrder) {
    auto views = ownedCharacters(true);
    // Ties go by data id, as in the camp's own SortCharaList, so both are sorted by the same rule.
    sortCharacters(views, sortType, sortOrder, SortTie::DataId, std::identity{});
    std::vector<Data> icons;
    for (const data_RoomVessamorData& view : views) {
        icons.push_back({.mClickExecID = view.agentId,
                         .mIsSelect = view.agentId == SelectedCharacterId,
                         .mName = view.Name,
                         .mCharacterLevel = view.level,
                         .mDataId = view.dataId,
                         .mIsActiveSpecialSkill = view.specialSkill != nullptr,
                         .mCharaMemberStatus = view.isJoinTeam ? Data::MEMBER : Data::NONE,
                         .mListscript = this});
    }
    SetUpScroll(std::move(icons));
}

// By value, because the cell passes its own mClickExecID, which a rebuild set off by onSelected
// may overwrite.
void JineiCharaSelect::ChangeSelectChara(std::string selectId) {
    SelectedCharacterId = selectId;
    onSelected(selectId);
}

}  // namespace game
