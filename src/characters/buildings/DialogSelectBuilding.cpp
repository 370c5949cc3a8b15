/*
 * Lets the player choose a building for one slot or empty it. OnEnabledScreen copies the argument
 * into members, shows what is worn now and lists the choices. A choice goes to attach, the remove
 * button to detach, and both wait for the server. Success ends in reportChange, which calls back
 * and closes; failure only closes.
 */
#include "characters/buildings/DialogSelectBuilding.h"

#include "characters/widgets/BeforeStatus.h"
#include "net/Call.h"
#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void DialogSelectBuilding::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogSelectBuildingParam>();
    if (!param) return close();
    mSlotId = param->slotId;
    mAgentId = param->agentId;
    mOnChangeEquip = param->onChangeEquip;
    // Captured before any exchange, so the callback gets her values from before the change.
    mBeforeStatus = captureBeforeStatus(mAgentId);

    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    showCurrent(param->CurrentEquipParam);
    mListScript->Controller().setEnabled(!tutorial.isTutorial());
    mListScript->UpdateList(mSlotId, mAgentId);
    // Looks at the rows that UpdateList has just set, so it can't come earlier.
    SetNoneValidEquipList(mListScript->cellData.empty());

    mListScript->OnSelectedBuilding.on(shown(), [this](std::string id) { OnSelectedBuilding(id); });
    closeWith({mButtonClose, mButtonOK});
    mButtonRemove->onClick(shown(), [this] { start(shown(), detach()); });
    tutorial.TutorialEquipSelectStart();
}

void DialogSelectBuilding::showCurrent(
    const std::optional<ArgumentDialogBuildingDetailParam>& current) {
    const auto& pool = poolOf<WarehouseQueries>();
    // What the caller passes goes before the pool, even if its id is empty, which means an empty
    // slot.
    if (current) {
        mBuildingId = current->buildingId;
    } else {
        mBuildingId = valueAt(pool.getAgentEquipedIds(mAgentId), mSlotId);
    }
    std::optional<data_EquipBuildingData> building;
    // With an empty id, building stays unset: the text for an empty slot shows and the remove
    // button can't be pressed.
    if (!mBuildingId.empty()) {
        building = current && current->isNoHaveDetail
                       ? pool.getEquipBuildingDataByItemID(current->noHaveItemId)
                       : pool.getEquipBuildingData(mBuildingId);
    }
    textCurrentEquipNone->object().setActive(!building);
    canvasGroupCurrentEquipInfo->object().setActive(building.has_value());
    mButtonRemove->setInteractable(building.has_value());
    if (!building) return;
    using Row = EquipSelectBuildingCellData;
    // A building found by item id can have another id than the one in the slot; it is then shown
    // as CAN_EQUIP.
    equipSelectBuildCell_Current->UpdateContent(
        {*building, building->buildingId == mBuildingId ? Row::EQUIPED : Row::CAN_EQUIP});
}

void DialogSelectBuilding::OnSelectedBuilding(const std::string& buildingId) {
    start(shown(), attach(buildingId));
}

// Taken by value, because the routine keeps running after its caller has returned, and a reference
// could outlive the string.
Routine<> DialogSelectBuilding::attach(std::string buildingId) {
    Reply reply =
        co_await call(NetworkManager::callSetEquipBuilding, mAgentId, mSlotId, buildingId);
    if (!reply) co_return close();
    // On success the tutorial gets the rest as a callback, bound to this dialog by whileThere, so
    // reporting and closing are left to it.
    TutorialCityManager::Instance().TutorialEquipSelectBtn(
        whileThere(this, [this] { reportChange(); }));
}

Routine<> DialogSelectBuilding::detach() {
    Reply reply = co_await call(NetworkManager::callUnsetEquipBuilding, mAgentId, mBuildingId);
    reply ? reportChange() : close();
}

void DialogSelectBuilding::reportChange() {
    if (mOnChangeEquip) mOnChangeEquip(mBeforeStatus);
    close();
}

}  // namespace game
