#include "battle_view/menu/DialogSelectCostResource.h"

#include "battle_view/menu/QuestDialogs.h"
#include "common/dialogs/PrismShortage.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogSelectCostResource::OnEnabledScreen() {
    for (CustomButton* button : {okButton, closeButton})
        button->onFirstClick(shown(), [this] { RemoveScreen(ScreenID); });
    itemExcuteButton->onClick(shown(), [this] { pay(ExcuteType::ITEM); });
    prismExcuteButton->onClick(shown(), [this] { pay(ExcuteType::CRYSTAL); });
    show(argument<ScreenInformation>());
}

void DialogSelectCostResource::show(const ScreenInformation* information) {
    itemExcuteButton->setInteractable(information && information->ItemCount > 0);
    prismExcuteButton->setInteractable(information && information->ExcutEnableCount > 0);
    if (!information) {
        for (Label* label : {discription, itemButtonText, itemTitleName, leftCount})
            label->setText("");
        return;
    }
    discription->setText(formatText(DISCRIPTION, {information->FunctionName}));
    itemTitleName->setText(formatText(ITEM_TITLE, {information->ItemName, information->ItemCount}));
    itemButtonText->setText(information->ItemName);
    leftCount->setText(formatText(TODAY_LEFT_COUNT, {information->ExcutEnableCount}));
}

void DialogSelectCostResource::pay(ExcuteType type) {
    if (QuestDialog::isUnderWay() || !purchaseConfirmEventDisposable.isEmpty()) return;
    ScreenInformation information = *argument<ScreenInformation>();  // else the buttons are off
    if (type == ExcuteType::CRYSTAL &&
        DataPoolManager::GetInstance().getRealMoneyCoin() < information.PayingValue) {
        start(purchaseConfirmEventDisposable, askPrismShortage());
        return;
    }
    information.Excute = type;
    if (auto confirmation = GetDialogInstance(information))
        confirmation->CreateDialog(*this, information.Button.get(), type);
}

std::shared_ptr<QuestDialog> DialogSelectCostResource::GetDialogInstance(
    const ScreenInformation& information) {
    switch (information.Type) {
        case BattleType::Boss:
        case BattleType::BossShortcut:
            return std::make_shared<BossQuestDialog>(information);
        case BattleType::PvP:
            return std::make_shared<PvpQuestDialog>(information);
        case BattleType::FastQuest:
            return std::make_shared<FastQuestDialog>(information);
    }
    return nullptr;
}

void DialogSelectCostResource::RemoveScreen(const std::string& id) {
    ScreenManager::Instance().RemoveScreen(id);
}

}  // namespace game
