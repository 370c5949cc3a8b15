#pragma once

#include <any>
#include <climits>
#include <memory>
#include <set>
#include <string>

#include "pool/core/PoolCore.h"

namespace game {

// Three pop-ups that wait until the screens allow them, and come one at a time: a level-up of the
// player, one of the VIP level, and the discovery of a raid boss. Each counts as open for as long
// as its dialog is.
class PopUpQueue : public virtual PoolCore {
public:
    bool HasPopUp() const {
        return isNeedPlayerLevelUpView != 0 || mUpVipLevelValue != 0 || getNeedRaidDiscoveryView();
    }
    bool MayOpenPopUp() const;  // nothing on the screen, and nobody, holds it back
    // Opens the next one that is due. PopUpWatch calls it in a quiet moment.
    void StackPopUpOpenWithCheck();
    void PlayerLevelUpOpenWithCheck();
    void PlayerVipLevelUpOpenWithCheck();
    void RaidDiscoveryOpenWithCheck();

    // Takes over what the server has marked.
    void checkNeedLevelUp();
    void checkNeedVipLevelUp();
    void checkRaidDiscovery(const data::raidrec& raid);

    int getNeedPlayerLevelUpView() const { return isNeedPlayerLevelUpView; }  // levels gained
    void setNeedPlayerLevelUpView(int levels) { isNeedPlayerLevelUpView = levels; }
    bool IsNeedPlayerVipLevelUpView() const { return mUpVipLevelValue != 0; }
    int UpVipLevelValue() const { return mUpVipLevelValue; }
    bool getNeedRaidDiscoveryView() const;  // a raid that is over isn't told of any more
    // Of the raid that was discovered last.
    void setNeedRaidDiscoveryView(bool isNeeded) { isNeedRaidDiscoveryView = isNeeded; }
    // For the dialogs to call when they close: so many levels, or this raid, have been seen. What
    // has come meanwhile still waits. Without a number or a raid, all have been.
    void resetNeedPlayerLevelUpView(int levels = INT_MAX);
    void resetNeedPlayerVipLevelUpView(int levels = INT_MAX);
    void resetNeedRaidDiscoveryView(const data::raidrec* raid = nullptr);

    // While home asks the server for its news, level-ups and raids wait.
    void setPlayerLevelUpViewWait(bool isWaiting) { isPlayerLevelUpViewWait = isWaiting; }
    bool getPlayerLevelUpViewWait() const { return isPlayerLevelUpViewWait; }
    bool IsPlayerVipLevelUpViewWait = false;  // the same for VIP levels
    // For anybody else: all three wait for as long as a copy of this is kept.
    [[nodiscard]] std::shared_ptr<const void> holdLevelUps() const { return mHolds; }

    void forgetPlayer();

private:
    bool isLevelUpDue() const;
    bool isVipLevelUpDue() const;
    bool isRaidDiscoveryDue() const;
    bool isHeld() const { return mHolds.use_count() > 1; }
    bool mayOpenLevelUpOrRaid() const;
    bool mayTry(const char* id) const;
    void open(const char* id, std::any argument = {});

    int isNeedPlayerLevelUpView = 0;  // levels gained and not yet shown
    bool isPlayerLevelUpViewWait = false;
    const std::shared_ptr<const void> mHolds = std::make_shared<bool>();
    bool isNeedRaidDiscoveryView = false;
    int mUpVipLevelValue = 0;  // VIP levels gained and not yet shown
    std::shared_ptr<const data::raidrec> RaidDiscoveryTempData;
    std::set<std::string, std::less<>> mTried;  // since the latest reply
};

}  // namespace game
