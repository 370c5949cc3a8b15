#pragma once

#include <memory>
#include <optional>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/dialogs/ScreenInformation.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

class QuestDialog;

// Lets the player pay for a live with its ticket or with prisms. Its argument is a
// ScreenInformation.
class DialogSelectCostResource : public ClosableDialog {
public:
    static constexpr const char* DISCRIPTION =
        "{0}を実行するために\n消費するアイテムを選択できます。";
    static constexpr const char* ITEM_TITLE = "{0} {1}";
    static constexpr const char* TODAY_LEFT_COUNT = "プリズムによる実行、本日残り{0}回可能";

    void OnEnabledScreen() override;
    void OnDisableScreen() override { purchaseConfirmEventDisposable.clear(); }

    static void RemoveScreen(const std::string& id);
    // The confirmation that goes with a record's type, or null.
    static std::shared_ptr<QuestDialog> GetDialogInstance(const ScreenInformation& information);

private:
    void show();
    void pay(ExcuteType type);

    CustomButton *okButton, *closeButton, *itemExcuteButton, *prismExcuteButton;
    Label *discription, *itemButtonText, *itemTitleName, *leftCount;
    PictureSlot* itemIcon;
    WIDGETS(okButton, closeButton, itemExcuteButton, prismExcuteButton, discription, itemButtonText,
            itemTitleName, leftCount, itemIcon)
    std::optional<ScreenInformation> mLive;
    Bag purchaseConfirmEventDisposable;
};

}  // namespace game
