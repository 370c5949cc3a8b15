/*
 * Ties the building slots of one character to their buttons and cells. Initialize binds the
 * buttons, and ChangeMode decides whether they can be pressed. SetAgentId has to come before
 * Reload, which puts that character's buildings into the cells. A press opens the selection
 * dialog, and a change made there comes back through OnChangeEquipBuilding to onChanged.
 */
#include "characters/camp/JineiEquipManager.h"

#include "characters/buildings/ArgumentDialogSelectBuildingParam.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void JineiEquipManager::Initialize() {
    // Drops the earlier handlers, so that a second call does not bind a slot twice.
    mButtonDisposable.clear();
    for (EquipBuildingSlotButton* slot : mEquipButtonList) {
        slot->ButtonEquipSlot().setEnabled(false);
        // A slot the tutorial rules out gets no handler, so pressing it does nothing even after
        // ChangeMode has enabled its button.
        if (!TutorialCityManager::Instance().CheckEnableEquipButton(slot->EquipSlotId())) continue;
        slot->ButtonEquipSlot().onClick(mButtonDisposable, [this, slot] { OpenDialog(*slot); });
    }
}

void JineiEquipManager::Reload() {
    if (mAgentId == "-1") return;
    const auto& pool = poolOf<WarehouseQueries>();
    for (const auto& [slotId, buildingId] : pool.getSlotEquipedBuildingDataList(mAgentId)) {
        // The slot id is the index into the cells, from 0 to EQUIP_SLOT_MAX_NUM - 1; at() throws
        // on anything else.
        mEquipBuildingList.at(static_cast<size_t>(slotId))
            ->SetBuildingData(pool.getEquipBuildingData(buildingId), mAgentId, slotId);
    }
}

void JineiEquipManager::ChangeMode(JINEI_MODE mode) {
    if (mode != MODE_CHARA && mode != MODE_SISETU) return;
    for (EquipBuildingSlotButton* slot : mEquipButtonList) {
        slot->ButtonEquipSlot().setEnabled(mode == MODE_SISETU);
        slot->ChangeMode(mode);
    }
    for (EquipBuildingCell* cell : mEquipBuildingList) cell->ChangeMode(mode);
}

void JineiEquipManager::OpenDialog(const EquipBuildingSlotButton& slotButton) {
    int32_t slotId = slotButton.EquipSlotId();
    auto current = poolOf<WarehouseQueries>().getSlotEquipedBuildingData(mAgentId, slotId);
    TutorialCityManager::Instance().TutorialEquipSisetuSelectBtn();
    // The same callback goes to the selection dialog and into the detail parameters it carries, so
    // a change from either ends in OnChangeEquipBuilding.
    OnWearChanged changed =
        whileThere(this, [this](const auto& before) { OnChangeEquipBuilding(before); });
    ArgumentDialogBuildingDetailParam present{.buildingId = current ? current->buildingId : "",
                                              .agentId = mAgentId,
                                              .slotId = slotId,
                                              .onChangeEquip = changed};
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogSelectBuilding,
        ArgumentDialogSelectBuildingParam{slotId, mAgentId, changed, present});
}

void JineiEquipManager::OnChangeEquipBuilding(const std::optional<data_VessamorStatus>& before) {
    onChanged(before);
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::EQUIP);
}

}  // namespace game
