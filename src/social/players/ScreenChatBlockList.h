#pragma once

#include <string>

#include "common/icons/VessamorImageBase.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {

// The player has blocked somebody, or no longer does.
struct ScreenChatBlockListUpdateEvent {};

struct ChatBlockCellData {
    std::string uID, name, message, rank;
    std::string vessamorID;  // of her favourite, with a letter before it
};

// A blocked player. Its button opens her card.
class ChatBlockCell : public QmrListViewCell<ChatBlockCellData> {
public:
    void onStart() override;
    void UpdateContent(const ChatBlockCellData& data) override;

private:
    Label *Text_Name, *Text_Message, *Text_Rank;
    VessamorImageBase* Image_Icon;
    CustomButton* btn_Kakunin;
    WIDGETS(Text_Name, Text_Message, Text_Rank, Image_Icon, btn_Kakunin)
    std::string uID;
};

// The blocked players whose profiles are in the pool.
class ChatBlockListScript : public QmrListView<ChatBlockCellData> {
public:
    void DataListUpdate();
    int getListCount() const { return getCellDataCount(); }

private:
    Object *ListNothingObject, *ScrollBarObject;
    Label* mTextNothing;
    WIDGETS(ListNothingObject, ScrollBarObject, mTextNothing)
};

// Whom the player has blocked in the chat.
class ScreenChatBlockList : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> fill();
    void UpdteView();

    CustomButton *buttonOut, *buttonOK;
    Label* text_ListCount;
    ChatBlockListScript* listScript_Block;
    WIDGETS(buttonOut, buttonOK, text_ListCount, listScript_Block)
};

}  // namespace game
