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

bool PopUpQueue::MayOpenPopUp() const {
    return isLevelUpDue() || isVipLevelUpDue() || isRaidDiscoveryDue();
}

// An open pop-up is a dialog itself, so that none of the three opens over another.
bool PopUpQueue::mayOpenLevelUpOrRaid() const {
    ScreenManager& screens = ScreenManager::Instance();
    return !isPlayerLevelUpViewWait && !isHeld() && screens.isLevelUpOpen() &&
           screens.CheckDisable(ScreenName::DialogResultBossChallenge);
}

// A player who was sent back to the title has left the town with what was still to be shown there.
// A dialog that can't be loaded is tried again after the next reply: at once, the message about its
// failure would bring it back for ever.
bool PopUpQueue::mayTry(const char* id) const {
    return !mTried.contains(id) &&
           !ScreenManager::Instance().CheckSameLastScreen(ScreenName::Initialize);
}

void PopUpQueue::open(const char* id, std::any argument) {
    mTried.insert(id);
    ScreenManager::Instance().AddDialog(id, std::move(argument));
}

bool PopUpQueue::isLevelUpDue() const {
    return isNeedPlayerLevelUpView != 0 && mayOpenLevelUpOrRaid() && mayTry(ScreenName::LevelUp);
}

bool PopUpQueue::isVipLevelUpDue() const {
    ScreenManager& screens = ScreenManager::Instance();
    return IsNeedPlayerVipLevelUpView() && !IsPlayerVipLevelUpViewWait && !isHeld() &&
           screens.isVipLevelUpOpen() && screens.CheckDisable(ScreenName::VipLevelUp) &&
           mayTry(ScreenName::VipLevelUp);
}

bool PopUpQueue::isRaidDiscoveryDue() const {
    return getNeedRaidDiscoveryView() && mayOpenLevelUpOrRaid() &&
           mayTry(ScreenName::RaidDiscovery);
}

void PopUpQueue::PlayerLevelUpOpenWithCheck() {
    if (isLevelUpDue()) open(ScreenName::LevelUp);
}

void PopUpQueue::PlayerVipLevelUpOpenWithCheck() {
    if (isVipLevelUpDue()) open(ScreenName::VipLevelUp, mUpVipLevelValue);
}

void PopUpQueue::RaidDiscoveryOpenWithCheck() {
    if (isRaidDiscoveryDue()) open(ScreenName::RaidDiscovery, *RaidDiscoveryTempData);
}

// Levels add up until she has been told: the pop-ups reckon back from the present one.
void PopUpQueue::checkNeedLevelUp() {
    mTried.clear();
    const auto& pc = getPoolResult().pc;
    if (!pc) return;
    int32_t gained = std::exchange(pc->_was_levelup, 0);
    isNeedPlayerLevelUpView = saturated(int64_t{isNeedPlayerLevelUpView} + gained);
}

void PopUpQueue::checkNeedVipLevelUp() {
    const auto& pc = getPoolResult().pc;
    if (!pc) return;
    int32_t gained = std::exchange(pc->_was_viplevelup, 0);
    mUpVipLevelValue = saturated(int64_t{mUpVipLevelValue} + gained);
    bool isFirst = gained != 0 && pc->vip_level == gained;
    if (isFirst) all().callAdjustFirstVipLevel();
}

bool PopUpQueue::getNeedRaidDiscoveryView() const {
    return isNeedRaidDiscoveryView && RaidDiscoveryTempData &&
           !all().isRaidOver(*RaidDiscoveryTempData);
}

void PopUpQueue::checkRaidDiscovery(const data::raidrec& raid) {
    RaidDiscoveryTempData = std::make_shared<data::raidrec>(raid);
    isNeedRaidDiscoveryView = true;
    mTried.erase(ScreenName::RaidDiscovery);
}

void PopUpQueue::resetNeedPlayerLevelUpView(int levels) {
    isNeedPlayerLevelUpView =
        levels < isNeedPlayerLevelUpView ? isNeedPlayerLevelUpView - levels : 0;
}

void PopUpQueue::resetNeedPlayerVipLevelUpView(int levels) {
    mUpVipLevelValue = levels < mUpVipLevelValue ? mUpVipLevelValue - levels : 0;
}

void PopUpQueue::resetNeedRaidDiscoveryView(const data::raidrec* raid) {
    bool isNewer = raid && RaidDiscoveryTempData && RaidDiscoveryTempData->raid_id != raid->raid_id;
    if (!isNewer) RaidDiscoveryTempData = nullptr;
}

void PopUpQueue::forgetPlayer() {
    isNeedPlayerLevelUpView = 0;
    mUpVipLevelValue = 0;
    RaidDiscoveryTempData = nullptr;
}

}  // namespace game
