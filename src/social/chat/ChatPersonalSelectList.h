#pragma once

#include <string>
#include <vector>

#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

struct ChatPersonalSelectCellData {
    int Num = 0;
    std::string chatID;  // the room
    std::string name, latestMessage;
    std::string playerIconID;  // an asset id
    bool isMarker = false;     // it has unseen lines
};

// A partner, with the last thing that was said.
class ChatPersonalSelectCell : public QmrListViewCell<ChatPersonalSelectCellData> {
public:
    void UpdateContent(const ChatPersonalSelectCellData& itemData) override;

private:
    CustomButton* buttonPartner;
    Label *Text_Name, *Text_Message;
    VessamorImageBase* itemIcon;
    Object* img_marker;
    WIDGETS(buttonPartner, Text_Name, Text_Message, itemIcon, img_marker)
    Bag mTaps;
};

// With whom the player has personal chats: the unread ones first, then the latest.
class ChatPersonalSelectListScript : public QmrListView<ChatPersonalSelectCellData> {
public:
    Ref<Object> ListNothingObject, ScrollBarObject;

    void DataListUpdate(const std::vector<std::string>& namelist);
};

}  // namespace game
