/*
 * Keeps the accounts of one login: what the server's answers have paid, what the dialog has told,
 * and what the pool still holds unread. notePaid adds to the first, look books a closed dialog's
 * figures under the second, and difference demands that paid equals told plus unread. look has to
 * follow the dialog from frame to frame, since it learns of a closing only by having seen it open
 * before.
 */
#include "play/soak/TimeAway.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/Label.h"
#include "pool/DataPoolManager.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/PlayerRecords.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace engine;
using game::ScreenManager;
constexpr const char* kDialog = game::ScreenName::LeftedResult;
constexpr double kSoon = 5;  // seconds in which home tells of them

std::string textOf(const char* label) {
    Object& dialog = ScreenManager::Instance().GetScreenBase(kDialog)->object();
    return dialog.findByName(label)->get<Label>()->text();
}

// Makes 1,234 into 1234 and stops at the first character behind the digits; text that doesn't
// begin with a number throws.
std::int64_t number(std::string text) {
    std::erase(text, ',');
    return std::stoll(text);
}

}  // namespace

TimeAway::Sum TimeAway::Sum::operator+(const Sum& more) const {
    return {lives + more.lives, experience + more.experience, gold + more.gold};
}

std::string TimeAway::Sum::words() const {
    return text(lives, " lives, ", experience, " experience, ", gold, " gold");
}

TimeAway::Sum TimeAway::unread() {
    const auto& pool = game::DataPoolManager::GetInstance();
    return {pool.getLeftedResultBattleCount(), pool.getLeftedResultGetEXP(),
            pool.getLeftedResultGetMoney()};
}

// Lives read like 12/3, which makes 15: the first call stops at the slash, and the second starts
// behind it. The label must have its slash, or the same number counts twice.
TimeAway::Sum TimeAway::shown() {
    std::string lives = textOf("Text_WinLose");
    return {number(lives) + number(lives.substr(lives.find('/') + 1)),
            number(textOf("Text_GetEXP")), number(textOf("Text_GetMoney"))};
}

void TimeAway::notePaid(const std::string& result) {
    game::data::responsebody reply;
    parseJson(result, reply);
    if (!reply.battle || !reply.battle->pass) return;
    const auto& [lives, log] = *reply.battle->pass;
    if (lives > 0) mPaid = mPaid + Sum{lives, log.all_exp, log.all_gold};
}

void TimeAway::look() {
    const auto& pool = game::DataPoolManager::GetInstance();
    if (pool.player().uid != mPlayer) {
        mPlayer = pool.player().uid;
        mPaid = unread();  // from before this login
        mTold = {};
    }
    ScreenManager& screens = ScreenManager::Instance();
    bool isOpen = screens.GetOpenDialog(kDialog);
    if (isOpen) {
        // The exchange lets each closing count only once. While the pool still holds something
        // unread, nothing is booked as told, for it would count twice, as told and as left.
        mShown = shown();
    } else if (auto read = std::exchange(mShown, std::nullopt); read && unread() == Sum{}) {
        // More may have come just before her finger closed it, and it still says so.
        mTold = mTold + (screens.GetScreenBase(kDialog) ? shown() : *read);
    }
    bool isAtHome = screens.CurrentFrontmostScreenId() == game::ScreenName::CityHome &&
                    !game::FadeManager::Instance().CheckMaskEnabled();
    // A single frame away from home, under a mask or with nothing unread sets this back to 0, so
    // it measures an unbroken wait.
    mUntold = isAtHome && !(unread() == Sum{}) ? mUntold + Engine::get().tick().unscaled : 0;
}

std::string TimeAway::difference() const {
    Sum left = unread();
    // With 15 lives paid, 12 told and 3 unread this holds; experience and gold have to match as
    // well.
    if (!(mPaid == mTold + left))
        return text("the server has paid ", mPaid.words(),
                    " for unseen lives, but she was told of ", mTold.words(),
                    ", and has yet to hear of ", left.words());
    return mUntold > kSoon ? "home doesn't tell her of " + left.words() : "";
}

}  // namespace world
