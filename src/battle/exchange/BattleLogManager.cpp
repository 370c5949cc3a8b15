#include "battle/exchange/BattleLogManager.h"

#include "story/tutorial/TutorialCityManager.h"

namespace game {

Routine<bool> BattleLogManager::GetBattleLogAsync(BattleStackData type, RequestArray request) {
    Reply reply = co_await ChangeTransfarMessage(type, BattleTransfarBase::Start, request);
    if (!IsNotNullResponce(reply) || !reply->battle->start) co_return false;
    currentbattlelog.Initialize_BattleStart(*reply->battle);
    co_return true;
}

Routine<bool> BattleLogManager::GetTutorialBattleLogAsync() {
    bool isSecond = TutorialCityManager::Instance().isTutorialNormalBattleEnd();
    return GetBattleLogAsync(BattleStackData::Tutorial, {isSecond});
}

Routine<bool> BattleLogManager::GetButtleResultResponse(BattleStackData type,
                                                        RequestArray request) {
    Reply reply = co_await ChangeTransfarMessage(type, BattleTransfarBase::End, request);
    if (IsNotNullResponce(reply)) currentbattlelog.Initialize_BattleEnd(*reply);
    co_return reply != nullptr;  // a VS live's result stands elsewhere in it
}

}  // namespace game
