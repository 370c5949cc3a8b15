#include "battle_view/menu/QuestDialogs.h"

#include <algorithm>

#include "battle/BattleManager.h"
#include "battle_view/menu/BattleMenu.h"
#include "common/dialogs/StillOffered.h"
#include "net/Call.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

// How the server is told that a boss or a VS live is paid: by a ticket, or by a right or prisms.
int32_t paymentOf(ExcuteType type) {
    return type == ExcuteType::ITEM ? 2 : 1;
}

}  // namespace

void QuestDialog::CreateDialog(Component& behaviour, Button* button, ExcuteType type) {
    if (isUnderWay()) return;
    mOwner = &behaviour;
    mPrice = AgreedPrice::of(screenInformation, type);
    Callback callback = [this, type](int kind, int value) {
        start(mOwner->life(), action(shared_from_this(), type, kind, value));
    };
    if (type == ExcuteType::ITEM) ExcuteUseItemFunction(button, type, callback);
    if (type == ExcuteType::CRYSTAL) ExcutePayingFunction(button, type, callback);
    if (type == ExcuteType::FREE) ExcuteFreeFunction(button, type, callback);
}

// Question and action keep it alive, so they can't lie in a bag of its own.
void QuestDialog::CreateMultiDialog(const std::string& DialogName, Button* owner, ExcuteType type,
                                    Callback callback, std::vector<std::string> replacements) {
    sCurrent = weak_from_this();
    start(mOwner->life(), question(shared_from_this(), DialogName, owner, type, std::move(callback),
                                   std::move(replacements)));
}

Routine<> QuestDialog::question(Self self, std::string dialog, Ref<Button> button, ExcuteType type,
                                Callback callback, std::vector<std::string> replacements) {
    Self kept = std::move(self);  // a parameter would outlast the routine's end
    const BattleType live = kept->screenInformation.Type;
    const bool isPaid = type != ExcuteType::FREE;
    // One that is free by now has no price to ask about.
    if (isPaid && isFreeNow(live) && !co_await isStillPaid(live)) co_return;
    int answer = co_await ask(std::move(dialog), std::move(replacements));
    if (answer == YES && isPaid && !co_await isStillPaid(live)) co_return;
    kept->DialogEventReceive(answer, button.get(), type, callback);
}

Routine<> QuestDialog::action(Self self, ExcuteType type, int kind, int value) {
    Self kept = std::move(self);
    co_await kept->act(type, kind, value);
}

// A new day brings free lives, of which the cost dialog doesn't know.
Routine<bool> QuestDialog::isStillPaid(BattleType live) {
    const bool isVersus = live == BattleType::PvP;
    const NetworkManager& network = NetworkManager::Instance();
    const int64_t offered =
        std::max(network.answeredAt(NetworkManager::callLogin),
                 network.answeredAt(isVersus ? NetworkManager::callPvpInfoList
                                             : NetworkManager::callGetStageList));
    if (co_await isStillOffered(isFreeNow(live) ? 0 : offered)) co_return true;
    closeCostDialog();
    if (isVersus)
        ScreenManager::Instance().FetchAnew();
    else
        co_await call(NetworkManager::callGetStageList);
    co_return false;
}

void QuestDialog::closeCostDialog() {
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogSelectCostResource);
}

// --- bosses ---

Routine<> BossQuestDialog::act(ExcuteType, int, int value) {
    const std::vector<std::any>& params = screenInformation.OtherParams;
    const int32_t* given = params.size() == 1 ? std::any_cast<int32_t>(&params[0]) : nullptr;
    int32_t stageId = given ? *given : 0;
    if (screenInformation.Type == BattleType::BossShortcut) {
        closeCostDialog();
        BattleManager::Instance().StratBossSoutou(stageId, value, mPrice);
    } else if (mPrice.holds()) {
        ReserveBossBattle(stageId, mPrice);
    }
    co_return;
}

void BossQuestDialog::ReserveBossBattle(int32_t stageId, AgreedPrice price) {
    if (stageId == 0) stageId = poolOf<PlayerQueries>().getCurrentStageId();
    BattleManager& battle = BattleManager::Instance();
    battle.SetRequestID(Stage_Id, stageId);
    battle.SetRequestID(Is_Boss, paymentOf(price.payment));
    battle.SetBattleTypeStack(BattleStackData::Boss, std::move(price));
    BattleManager::SetBossChallenge(BossChallenge::Reserved);
    closeCostDialog();
    BattleMenu::ChangeChallengeText(stageId);
}

// --- bullet lives ---

void FastQuestDialog::DialogEventReceive(int selectButton, Button*, ExcuteType type,
                                         const Callback& callback) {
    if (selectButton != YES) return;
    type == ExcuteType::ITEM ? callback(1, kTicketItemId) : callback(2, 0);
}

Routine<> FastQuestDialog::act(ExcuteType, int kind, int value) {
    if (co_await StartNetworkTransfar(kind, value, mPrice))
        poolOf<StageQueries>().showLeftedResult();
}

Routine<bool> FastQuestDialog::StartNetworkTransfar(int kind, int value, AgreedPrice price) {
    if (!co_await call(NetworkManager::callFastQuest, kind, value, atPrice(price))) co_return false;
    closeCostDialog();
    co_return true;
}

// --- VS lives ---

// Only now is it said how it is paid: a match that is booked already mustn't change by a no.
Routine<> PvpQuestDialog::act(ExcuteType type, int, int) {
    if (!co_await underLock(sendVSLiveStartAsync(mPrice))) co_return;
    BattleManager::Instance().BuyType = paymentOf(type);
    ForceScreenchangeAfterPvp(mPrice);
}

// The server knows one opponent at a time: a live that begins meanwhile would lose its own.
Routine<bool> PvpQuestDialog::sendVSLiveStartAsync(AgreedPrice price) {
    BattleManager& battle = BattleManager::Instance();
    co_await until([&battle] { return !battle.IsBeginning(BattleStackData::PvP); });
    auto hold = battle.holdNext();
    if (!co_await NetworkManager::callPvpReserveBattle(atPrice(price))) co_return false;
    co_await frames(1);
    co_return true;
}

void PvpQuestDialog::ForceScreenchangeAfterPvp(AgreedPrice price) {
    if (!InputLock::isHeld()) FadeManager::Instance().ScreenBaseMaskEnable(false);
    BattleManager::Instance().SetBattleTypeStack(BattleStackData::PvP, std::move(price));
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
    closeCostDialog();
}

}  // namespace game
