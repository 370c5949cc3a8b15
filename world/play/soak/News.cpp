/*
 * Checks that the player is told of what she has gained: ranks, VIP levels, ended boss battles and
 * a raid found in battle. Replies pass through note, which records what there is to tell, while
 * look reads the open dialogs and records what has been told. Then difference compares the two and
 * returns the first mismatch as a sentence, or an empty string. One look per frame is needed,
 * because open and quiet times are summed from tick lengths and a closing shows only against the
 * look before.
 */
#include "play/soak/News.h"

#include "engine/core/Log.h"
#include "engine/ui/Label.h"
#include "pool/DataPoolManager.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/purchase/TestStoreSheet.h"
#include "story/tutorial/TutorialCityManager.h"

namespace world {
namespace {

using namespace engine;
using game::ScreenManager;
namespace ScreenName = game::ScreenName;

constexpr double kSoon = 5;        // quiet seconds in which everything is told
constexpr double kKeyTakes = 0.2;  // until the game has heard it
constexpr double kSeen = 1;        // in which she has seen what then goes by itself

// Of a label such as "Rank 12"; 0: nothing stands there.
int number(game::ScreenBase& dialog, const char* label) {
    // The label must exist in the dialog. All its digits are joined, so "12/50" would read as
    // 1250.
    std::string digits = dialog.object().findByName(label)->get<Label>()->text();
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    return digits.empty() ? 0 : std::stoi(digits);
}

game::ScreenBase* opened(const char* id) {
    ScreenManager& screens = ScreenManager::Instance();
    return screens.GetOpenDialog(id) ? screens.GetScreenBase(id) : nullptr;
}

const game::DataPoolManager& pool() {
    return game::DataPoolManager::GetInstance();
}

}  // namespace

// Reads both numbers while the dialog is open and judges them only once it has gone. With 10 known
// and 2 waiting, a dialog from 10 to 12 leaves 12 known. If a reply adds 2 more meanwhile, 12 + 2
// waiting matches level 14, so it counts as told all the same. If neither condition holds, what
// was read is dropped and known stays.
void News::Levels::look(const char* dialog, const char* before, const char* after, int level,
                        int waiting) {
    if (game::ScreenBase* screen = opened(dialog)) {
        told = {number(*screen, before), number(*screen, after)};
    } else if (auto shown = std::exchange(told, std::nullopt);
               shown && (waiting < waited || shown->second + waiting == level)) {
        // It has taken away what she was told, though a reply may have brought as much again. Less
        // than nothing: a ready-made player has taken the place of who had gained it.
        if (known >= 0 && shown->first != known && wrong.empty())
            wrong = text("she knew of ", known, ", but was told of the way from ", shown->first,
                         " to ", shown->second);
        known = shown->second;
    }
    waited = waiting;
}

// Must run before look, which overwrites waited. If 2 levels waited and none do now, with no
// dialog read, known rises by 2.
void News::Levels::closeUnseen(int waiting) {
    if (!told && waiting < waited) known += waited - waiting;
}

std::string News::Levels::difference(const char* what, int level, int waiting) const {
    if (!wrong.empty()) return text("of her ", what, " ", wrong);
    // No sum is judged while the dialog is open, since known moves on only after it closes.
    if (told || known + waiting == level) return "";
    return text("she has ", what, " ", level, ", was told of ", known, ", and ", waiting, " wait");
}

void News::note(const std::string& method, const std::string& result) {
    if (!method.starts_with("battle/")) return;
    game::data::responsebody reply;
    parseJson(result, reply);
    if (!reply.battle || !reply.battle->end) return;
    const auto& battles = reply.battles_modified;
    // A start whose reply already holds the end counts as a boss battle without a look at the
    // list.
    const bool isSwept = method == "battle/start";
    if (isSwept || (battles && !battles->empty() && battles->front()->is_boss)) ++mBosses;
    if (reply.marshaling && reply.marshaling->raid && !reply.marshaling->raid->raid_id.empty()) {
        mFoundRaid = reply.marshaling->raid->raid_id;
        mRaidEnds = reply.marshaling->raid->end_time;
    }
}

void News::noteBackKey() {
    mBackKeyAt = Engine::get().unscaledTime();
}

void News::lookAtBosses() {
    ScreenManager& screens = ScreenManager::Instance();
    const std::string main = screens.GetCurrentScreenId();
    const bool isLedAway = std::exchange(mMainScreen, main) != main;
    if (opened(ScreenName::DialogResultBossChallenge)) {
        mResultOpen += Engine::get().tick().unscaled;
    } else if (double seconds = std::exchange(mResultOpen, 0); seconds > 0) {
        // A result that closes after 0.4 seconds counts if the main screen stayed the same, but
        // not if it changed in that frame.
        if (!isLedAway || seconds >= kSeen) ++mToldBosses;
    }
}

void News::look() {
    const std::string& player = pool().player().uid;
    const int rank = pool().getPlayerLevel(), ranks = pool().getNeedPlayerLevelUpView();
    const int vip = pool().getPlayerVipLevel(), vips = pool().UpVipLevelValue();
    if (player.empty() || player != mPlayer) {
        // What waits outlives a return to the title.
        *this = {};
        mPlayer = player;
        mRank.begin(rank, ranks);
        mVip.begin(vip, vips);
        // Results already in stock will be told too; uncounted, they would push the told ones
        // ahead and hide a later one that is missed.
        mBosses = static_cast<int>(std::ranges::count(ScreenManager::Instance().GetStockDialogs(),
                                                      ScreenName::DialogResultBossChallenge,
                                                      &ScreenManager::StockDialogData::screenid));
        return;
    }
    if (Engine::get().unscaledTime() < mBackKeyAt + kKeyTakes) {  // it may meet what opens just now
        mRank.closeUnseen(ranks);
        mVip.closeUnseen(vips);
    }
    mRank.look(ScreenName::LevelUp, "textRankPrevious", "textRankCurrent", rank, ranks);
    mVip.look(ScreenName::VipLevelUp, "mTextBeforeLevelValue", "mTextAfterLevelValue", vip, vips);
    lookAtBosses();
    if (auto* dialog = opened(ScreenName::RaidDiscovery)) {
        if (auto* raid = std::any_cast<game::data::raidrec>(&dialog->Argument))
            mToldRaid = raid->raid_id;
    }
    const ScreenManager& screens = ScreenManager::Instance();
    const bool isLeft = ranks != 0 || vips != 0 || pool().getNeedRaidDiscoveryView() ||
                        mToldBosses < mBosses || !screens.GetStockDialogs().empty();
    const bool isPaying = game::TestStoreSheet::Instance().object().findByName("TestStoreSheet");
    const bool isQuiet = screens.IsQuiet() && !isPaying &&
                         screens.CurrentFrontmostScreenId() == ScreenName::CityHome &&
                         !game::TutorialCityManager::Instance().isTutorial();
    // One frame that isn't quiet, or with nothing left, starts the count again.
    mUntold = isLeft && isQuiet ? mUntold + Engine::get().tick().unscaled : 0;
}

std::string News::difference() const {
    const int rank = pool().getPlayerLevel(), ranks = pool().getNeedPlayerLevelUpView();
    const int vip = pool().getPlayerVipLevel(), vips = pool().UpVipLevelValue();
    for (std::string wrong :
         {mRank.difference("rank", rank, ranks), mVip.difference("VIP level", vip, vips)}) {
        if (!wrong.empty()) return wrong;
    }
    // While the raid still waits for its dialog, only the quiet time below can report it; once it
    // has ended, it is no longer missed.
    if (!mFoundRaid.empty() && mFoundRaid != mToldRaid && !pool().getNeedRaidDiscoveryView() &&
        pool().getNowUnixTime() < mRaidEnds)
        return "she was never told of the raid " + mFoundRaid;
    if (mUntold > kSoon && mToldBosses < mBosses) return "she was never told how a boss has ended";
    return mUntold > kSoon ? "home doesn't tell her what waits" : "";
}

}  // namespace world
