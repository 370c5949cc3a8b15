/*
 * Keeps a copy of the record it was opened with, paints itself from it, and hands a press on
 * either pay button to the confirmation that fits the type of live. The counts are read anew at
 * each painting and once more at a press, so that nobody pays by old ones. The confirmation gets
 * its own copy with the chosen payment and closes this dialog by its screen name when the live has
 * been started.
 */
#include "battle_view/menu/DialogSelectCostResource.h"

#include "battle_view/menu/QuestDialogs.h"
#include "common/dialogs/PrismShortage.h"
#include "pool/battles/StageQueries.h"
#include "pool/battles/VersusQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"

namespace game {
namespace {

// Boss and BossShortcut share the last return, as both are paid with the boss ticket.
int32_t ticketFor(BattleType type) {
    if (type == BattleType::PvP) return poolOf<VersusQueries>().getPvpChallengeTicketItemId();
    if (type == BattleType::FastQuest) return FastQuestDialog::kTicketItemId;
    return poolOf<StageQueries>().getBossChallengeTicketItemId();
}

}  // namespace

void DialogSelectCostResource::OnEnabledScreen() {
    closeWith({okButton, closeButton});
    itemExcuteButton->onClick(shown(), [this] { pay(ExcuteType::ITEM); });
    prismExcuteButton->onClick(shown(), [this] { pay(ExcuteType::CRYSTAL); });
    // Without an argument mLive stays empty: the dialog opens with blank labels and both pay
    // buttons off, and nothing is followed.
    const auto* given = argument<ScreenInformation>();
    mLive = given ? std::optional(*given) : std::nullopt;
    show();
    if (!mLive) return;
    // The live behind may bring tickets, or use something up.
    follow(
        shown(),
        [this] {
            // These two counts decide which of the pay buttons can be pressed, so they are what is
            // watched.
            readCost(*mLive);
            return std::pair(mLive->ItemCount, mLive->ExcutEnableCount);
        },
        [this](const auto&) { show(); });
}

void DialogSelectCostResource::show() {
    if (mLive) readCost(*mLive);
    itemExcuteButton->setInteractable(mLive && mLive->ItemCount > 0);
    prismExcuteButton->setInteractable(mLive && mLive->ExcutEnableCount > 0);
    if (!mLive) {
        for (Label* label : {discription, itemButtonText, itemTitleName, leftCount})
            label->setText("");
        return;
    }
    itemIcon->show(
        poolOf<PlayerQueries>().getItemIconDataByItemID(ticketFor(mLive->Type)).icon_path);
    discription->setText(formatText(DISCRIPTION, {mLive->FunctionName}));
    itemTitleName->setText(formatText(ITEM_TITLE, {mLive->ItemName, mLive->ItemCount}));
    itemButtonText->setText(mLive->ItemName);
    leftCount->setText(formatText(TODAY_LEFT_COUNT, {mLive->ExcutEnableCount}));
}

void DialogSelectCostResource::pay(ExcuteType type) {
    // The first test covers a question or action of any quest dialog, the second the shortage
    // question that this dialog has opened itself.
    if (QuestDialog::isUnderWay() || !purchaseConfirmEventDisposable.isEmpty()) return;
    // This sets the buttons by the present counts, so the test below can refuse a press that came
    // too late. It also refuses when there is no record, which is why mLive may be read after it.
    show();
    if (!(type == ExcuteType::ITEM ? itemExcuteButton : prismExcuteButton)->isInteractable())
        return;
    // The choice of payment goes into a copy, so mLive stays as it was for another press.
    ScreenInformation information = *mLive;
    // Having exactly the price is enough: at a price of 100, 99 prisms bring the shortage question
    // and 100 go on. A ticket needs no such test, as its button is off at a count of 0.
    if (type == ExcuteType::CRYSTAL &&
        poolOf<PlayerQueries>().getRealMoneyCoin() < information.PayingValue) {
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
    // A type without a confirmation gives null, and pay then ends without a question.
    return nullptr;
}

void DialogSelectCostResource::RemoveScreen(const std::string& id) {
    ScreenManager::Instance().RemoveScreen(id);
}

}  // namespace game
