#pragma once

#include <string>
#include <vector>

#include "common/icons/CityIconCellBase.h"
#include "records/replies/BattleRecords.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct BossResultGetItemCellData {
    std::string TextureNameBG, TextureNameICON;
    int32_t Count = 0;
    std::string item_id;
    int32_t ID = 0;            // its place among the rewards
    int32_t isChangeCoin = 0;  // it was sold at once
};

class BossResultGetItemCell : public QmrListViewCell<BossResultGetItemCellData> {
public:
    void UpdateContent(const BossResultGetItemCellData& itemData) override;
    const BossResultGetItemCellData& getCellData() const { return data; }

private:
    CityIconCellBase* itemIcon;
    Object* objAutoSelled;
    WIDGETS(itemIcon, objAutoSelled)

    BossResultGetItemCellData data;
};

// What a beaten boss has left.
class BossResultGetItemList : public QmrListView<BossResultGetItemCellData> {
public:
    void DataListUpdate(const std::vector<data::info_pass_item>& items);
    const std::vector<BossResultGetItemCellData>& GetDatas() const { return cellData; }
    void ActiveOffChildObject() { SetUpScroll({}); }

    void AutoScrollSetting(bool ison) { Controller().SetAutoScroll(ison ? 3 : 0, kScrollTime); }
    void LoopLisSetting(bool ison) { SetLoop(ison); }
    void OnScrollButton(float vec) {
        Controller().ScrollTo(Controller().getSelectindex(vec), kScrollTime);
    }

private:
    static constexpr float kScrollTime = 0.3f;
};

}  // namespace game
