#include "equipment/combining/CombinedJewelPanel.h"

#include "pool/DataPoolManager.h"
#include "records/master/MasterItems.h"

namespace game {

const data::SD_Item* CombinedJewelPanel::show(int32_t id) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const data::SD_Item* jewel = pool.getSDItemData(id);
    if (!jewel) return nullptr;
    mTextJewelName->setText(jewel->name);
    showAllBonuses(pool.getJewelParamList(id), mEquipStatusList);
    mIcon->UpdateContent(std::to_string(id), pool.getItemHaveNum(id),
                         CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    return jewel;
}

}  // namespace game
