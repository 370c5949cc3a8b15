#pragma once

#include <string>

#include "common/icons/CityIconCellBase.h"
#include "net/RpcMethod.h"
#include "pool/rewards/PresentQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// A row of the present box has called the server.
struct ScreenPresentRefreshViewEvent {};

// A row on any of the three tabs.
struct PresentCellData {
    PresentQueries::PRESENTSTATUS status{};       // of presents and messages
    PresentQueries::RIREKISTATUS rirekiStatus{};  // in the history
    std::string message, itemname;
    int32_t itemID = 0, itemCount = 0;
    int64_t timestamp = 0;  // the deadline
    std::string presentID;
};

// The rows of one tab.
class PresentListScript : public QmrListView<PresentCellData> {
public:
    void UpdateList(const PresentQueries::Presents& presents);  // and goes to its top

private:
    Object* nothingViewObject;
    WIDGETS(nothingViewObject)
};

// What the rows that show their item have in common.
class PresentItemCell : public QmrListViewCell<PresentCellData> {
public:
    void UpdateContent(const PresentCellData& present) override;

private:
    Label *text_Message, *text_ItemName, *text_kigen;
    CityIconCellBase* icon_housyu;
    WIDGETS(text_Message, text_ItemName, text_kigen, icon_housyu)
};

// A present that waits.
class PresentUketoriCell : public PresentItemCell {
public:
    void UpdateContent(const PresentCellData& present) override;

private:
    static Routine<> sendUketori(std::string presentID);

    Object *uketoriOKBG, *kigengireBG;
    CustomButton* uketoriButton;
    WIDGETS(uketoriOKBG, kigengireBG, uketoriButton)
    Bag mTaps;
};

// A girl's letter, which doesn't tell what is in it.
class PresentMessageCell : public QmrListViewCell<PresentCellData> {
public:
    void UpdateContent(const PresentCellData& present) override;

private:
    static Routine<> sendUketori(std::string presentID);

    Label* text_Message;
    Object *kaihuBG, *kigengireBG;
    CustomButton* kaihubutton;
    WIDGETS(text_Message, kaihuBG, kigengireBG, kaihubutton)
    Bag mTaps;
};

// What was received before. A letter can be read again.
class PresentRirekiCell : public PresentItemCell {
public:
    void UpdateContent(const PresentCellData& present) override;

private:
    static void OpenDetailDialog(const std::string& presentID);

    Object* rirekiMessageBG;
    CustomButton* kakuninButton;
    WIDGETS(rirekiMessageBG, kakuninButton)
    Bag mTaps;
};

// Tells what a good reply to a receipt has brought, or that something had to stay in the box.
void showReceipt(const data::responsebody& reply, bool isAll);

}  // namespace game
