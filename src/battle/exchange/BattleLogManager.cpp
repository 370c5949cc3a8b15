#include "battle/exchange/BattleLogManager.h"

#include "net/NetworkManager.h"
#include "records/replies/PvpRecords.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

Routine<bool> BattleLogManager::GetBattleLogAsync(BattleStackData type, RequestArray request) {
    // As it was booked: she may book another while her record is fetched.
    const auto booked = BattleTransfarBase::of(type, BattleTransfarBase::Start, request);
    const bool isVersus = type == BattleStackData::PvP;
    // She has agreed to a price, and only her record need tell that it has changed.
    if (isVersus && mIsVersusPriceOld && !co_await NetworkManager::callPvpInfoListNoMask())
        co_return false;
    Reply reply = co_await booked.Send();
    if (isVersus) mIsVersusPriceOld = !reply || !reply->pvp_tops;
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
