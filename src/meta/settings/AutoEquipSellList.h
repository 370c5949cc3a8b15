#pragma once

#include <span>
#include <string>

#include "engine/ui/Label.h"
#include "pool/player/SettingQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// The player has tapped the switch of this entry.
struct GameSettingEvent {
    int32_t ID;
};

struct AutoEquipSellListCellData {
    std::string name;
    int32_t ID = 0;
    bool isSelected = false;
};

// The switch of one rarity. It only reports taps: whoever fills the list turns it.
class AutoEquipSellListCell : public QmrListViewCell<AutoEquipSellListCellData> {
public:
    void UpdateContent(const AutoEquipSellListCellData& entry) override;
    void OnSelect() const { publish(GameSettingEvent{ID}); }

private:
    CustomButton* btn_Select;
    Object* image_ON;
    Label *text_Name, *text_NameON;
    WIDGETS(btn_Select, image_ON, text_Name, text_NameON)

    int32_t ID = -1;
    Bag mTaps;
};

// The rarities of buildings that can be sold automatically.
class AutoEquipSellList : public QmrListView<AutoEquipSellListCellData> {
public:
    void DataListUpdateAll(std::span<const SettingQueries::AutoSellDataDummy> selectedflags);
};

}  // namespace game
