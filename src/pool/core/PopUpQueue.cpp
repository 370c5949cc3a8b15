#include "pool/core/PopUpQueue.h"

#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void PopUpQueue::StackPopUpOpenWithCheck() {
    PlayerLevelUpOpenWithCheck();
    PlayerVipLevelUpOpenWithCheck();
    RaidDiscoveryOpenWithCheck();
}

// An open pop-up is a dialog itself, so that none of the three opens over another.
bool PopUpQueue::mayOpenLevelUpOrRaid() const {
    ScreenManager& screens = ScreenManager::Instance();
    bool isHeld = isPlayerLevelUpViewWait || mHolds.use_count() > 1;
    return !isHeld && screens.isLevelUpOpen() &&
           screens.CheckDisable(ScreenName::DialogResultBossChallenge);
}

// A player who was sent back to the title has left the town with what was still to be shown there.
// A dialog that can't be loaded is tried again after the next reply: at once, the message about its
// failure would bring it back for ever.
void PopUpQueue::open(const char* id, std::any argument) {
    if (ScreenManager::Instance().CheckSameLastScreen(ScreenName::Initialize)) return;
    if (mTried.insert(id).second) ScreenManager::Instance().AddDialog(id, std::move(argument));
}

void PopUpQueue::PlayerLevelUpOpenWithCheck() {
    if (isNeedPlayerLevelUpView != 0 && mayOpenLevelUpOrRaid()) {
        open(ScreenName::LevelUp);
    }
}

void PopUpQueue::PlayerVipLevelUpOpenWithCheck() {
    ScreenManager& screens = ScreenManager::Instance();
    if (IsNeedPlayerVipLevelUpView() && !IsPlayerVipLevelUpViewWait && screens.isVipLevelUpOpen() &&
        screens.CheckDisable(ScreenName::VipLevelUp)) {
        open(ScreenName::VipLevelUp, mUpVipLevelValue);
    }
}

void PopUpQueue::RaidDiscoveryOpenWithCheck() {
    if (getNeedRaidDiscoveryView() && mayOpenLevelUpOrRaid()) {
        open(ScreenName::RaidDiscovery, *RaidDiscoveryTempData);
    }
}

void PopUpQueue::checkNeedLevelUp() {
    mTried.clear();
    const auto& pc = getPoolResult().pc;
    if (pc && isNeedPlayerLevelUpView == 0) {
        isNeedPlayerLevelUpView = std::exchange(pc->_was_levelup, 0);
    }
}

void PopUpQueue::checkNeedVipLevelUp() {
    const auto& pc = getPoolResult().pc;
    if (!pc) return;
    // They add up: the dialog reckons back from her present level, after any number of purchases.
    int32_t gained = std::exchange(pc->_was_viplevelup, 0);
    mUpVipLevelValue = saturated(int64_t{mUpVipLevelValue} + gained);
    bool isFirst = gained != 0 && pc->vip_level == gained;
    if (isFirst) all().callAdjustFirstVipLevel();
}

void PopUpQueue::checkRaidDiscovery(const data::raidrec& raid) {
    RaidDiscoveryTempData = std::make_shared<data::raidrec>(raid);
    isNeedRaidDiscoveryView = true;
    mTried.erase(ScreenName::RaidDiscovery);
}

void PopUpQueue::resetNeedPlayerLevelUpView() {
    isNeedPlayerLevelUpView = 0;
    if (const auto& pc = getPoolResult().pc) pc->_was_levelup = 0;
}

void PopUpQueue::resetNeedPlayerVipLevelUpView() {
    mUpVipLevelValue = 0;
    if (const auto& pc = getPoolResult().pc) pc->_was_viplevelup = 0;
}

void PopUpQueue::forgetPlayer() {
    isNeedPlayerLevelUpView = 0;
    mUpVipLevelValue = 0;
    RaidDiscoveryTempData = nullptr;
}

}  // namespace game
