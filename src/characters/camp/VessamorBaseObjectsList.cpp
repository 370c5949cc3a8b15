/*
 * Fills the camp's pages and keeps the screen in step with them. UpdateList makes page data from
 * the sorted characters, and each cell hands its agent's id on to the widgets for equipment and
 * jewels. A change in those widgets runs back through the cell and the list to the screen. Cells
 * reach the list by the raw pointer in their data, so they need their content before any such
 * change.
 */
#include "characters/camp/VessamorBaseObjectsList.h"

#include "characters/camp/ScreenJinei.h"
#include "characters/sort/CharacterSort.h"

namespace game {

// --- a page ---

void VessamorBaseObjectsCell::onStart() {
    EquipScript->onChanged =
        JewelScript->onChanged = [this](const auto& before) { UpdateCharaStatus(before); };
    mBody->tapped.on(life(), [](const Touch&) { ScreenJinei::OnVessamorBodyTouch(); });
}

void VessamorBaseObjectsCell::UpdateContent(const VessamorBaseObjectsCellData& itemData) {
    mCellData = itemData;
    // The order counts: arrangeFor calls ChangeMode on EquipScript, which is initialised first,
    // and each Reload follows the id that it is to load.
    EquipScript->Initialize();
    arrangeFor(itemData.mMode);
    EquipScript->SetAgentId(itemData.mAgentId);
    EquipScript->Reload();
    JewelScript->SetAgentId(itemData.mAgentId);
    JewelScript->Reload();
    mVessamorImage->UpdateContent(itemData.mDataId, VessamorImageBase::WAIST_SHOT);
}

// Only who is looked at has her other faces loaded: each is as large as she is.
void VessamorBaseObjectsCell::UpdatePosition(Vec2 pos) {
    QmrListViewCell::UpdatePosition(pos);
    float width = mCellData.mListscript->CellInterval.x;
    // With an interval of 800 the middle is 400, and she is enabled strictly between 300 and 500;
    // at 300 exactly she is off.
    mLiving->setEnabled(std::abs(pos.x - width / 2) < width / 8);
}

void VessamorBaseObjectsCell::arrangeFor(JINEI_MODE mode) {
    using Rest = RoomCharaToEquipAnimation;
    if (mode < MODE_CHARA || mode > MODE_JEWEL) return;
    bool isChara = mode == MODE_CHARA;
    CharaBase->setActive(isChara);
    EquipBase->setActive(mode != MODE_JEWEL);
    JewelBase->setActive(mode == MODE_JEWEL);
    // The town is hidden now, so its place and scale can wait until another mode sets them.
    if (mode == MODE_JEWEL) return;
    EquipBase->layout.position = isChara ? Rest::CharaModeEquipPos : Rest::EquipModeEquipPos;
    EquipBase->scale = isChara ? Rest::CharaModeEquipScale : Rest::EquipModeEquipScale;
    EquipScript->ChangeMode(mode);
}

void VessamorBaseObjectsCell::UpdateCharaStatus(const std::optional<data_VessamorStatus>& before) {
    VessamorBaseObjectsList& list = *mCellData.mListscript;
    // The pages are renewed with her as the selected one before the screen is told, since the next
    // call reads the selection. UpdateList copies the id, as renewing the pages can overwrite
    // mCellData.
    list.UpdateList(mCellData.mMode, mCellData.mAgentId);
    list.UpdateCharaStatus(before);
}

// --- all pages ---

void VessamorBaseObjectsList::UpdateList(JINEI_MODE mode, std::string selectedId,
                                         const std::string& nextId) {
    std::vector<VessamorBaseObjectsCellData> pages;
    for (const data_RoomVessamorData& view : sortedCharacters(SortTie::DataId)) {
        // With "7" selected and "9" next, those two pass and keep their sorted order, so "9" may
        // come first.
        if (nextId != "-1" && view.agentId != selectedId && view.agentId != nextId) continue;
        pages.push_back({view.agentId, view.dataId, mode, this});
    }
    showPages(std::move(pages), selectedId);
}

void VessamorBaseObjectsList::UpdateCharaStatus(const std::optional<data_VessamorStatus>& before) {
    mScreenScript->OnScrollChangeSelectChara(GetSelectedAgentId());
    if (before) mScreenScript->PlayVessamorStatusChangeAnime(before);
}

void VessamorBaseObjectsList::ForceChangeSelectAgent(int vec) {
    int page = Controller().getSelectindex(static_cast<float>(vec));
    Controller().ResetCurrentScrollPosition(static_cast<float>(page));
}

void VessamorBaseObjectsList::FadeListObject(float startValue, float endValue, float duration) {
    fadeAnew(mTweenerFade, mCanvasGroupListObject(), startValue, endValue, duration);
}

void VessamorBaseObjectsList::stopFade() {
    // The fade has to go first, or it could write its own alpha over the 1 set below.
    mTweenerFade.clear();
    mCanvasGroupListObject().alpha = 1;
}

float VessamorBaseObjectsList::GetFadeAlphaValue() const {
    constexpr float kFadeWay = 0.3f;  // of a page
    float position = Controller().currentScrollPosition();
    // At position 2.15 the distance to page 2 is 0.15, which gives 0.5. From 2.3 to 2.7 the result
    // is 0, and max keeps it from going negative.
    return std::max(0.f, 1 - std::abs(position - std::nearbyint(position)) / kFadeWay);
}

}  // namespace game
