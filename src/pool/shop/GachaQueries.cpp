/*
 * Keeps the open gachas in display order, and answers which login bonuses wait to be shown and
 * which character presents them with what picture, voice and text. The kind of a bonus is read
 * from the master row that its `cause` names. The waiting bonuses live in the pool's shared
 * result: ResetLoginBonus takes out one that has been shown, and keepLoginBonuses puts older ones
 * back after another login. Both end with poolChanged, because they edit that result in place.
 */
#include "pool/shop/GachaQueries.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/helpers/IEnumerableExtensions.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"

namespace game {
namespace {

using Trigger = loginbonus_trigger_type_DEF;
using Style = loginbonus_style_DEF;
using Detail = data::SD_Agent_detail;
// Index 6 is the seventh day: day 5 still gets the second text, day 6 and later ones get the
// third.
constexpr int32_t kSeventhDay = 6;

// The member pointer picks the text column, so one null check serves the different texts. An
// unknown character gives an empty text.
std::string lineOf(const PlayerQueries& pool, int32_t characterId,
                   std::string data::SD_Agent_detail::* line) {
    const data::SD_Agent_detail* row = pool.getSDAgentDetailData(characterId);
    return row ? row->*line : "";
}

}  // namespace

void GachaQueries::setSortedListGachaTitle(GachaTitles titles) {
    // Nulls must go first, because the sort reads `gra.order` through each pointer. OfferDates
    // relies on this too.
    std::erase(titles, nullptr);
    // Of equal ones, the server's last comes first.
    std::ranges::reverse(titles);
    // Highest order first. Stability keeps the reversal among equals: B(3), A(1), C(3) is reversed
    // to C, A, B and sorted to C, B, A.
    std::ranges::stable_sort(titles, std::ranges::greater(),
                             [](const auto& title) { return title->gra.order; });
    mGachaTitles = std::move(titles);
}

// --- login bonuses ---

GachaQueries::LoginBonus GachaQueries::findLoginBonus(
    bool (*isMeant)(const data::SD_Loginbonus&)) const {
    // The pool's order decides between two that match. A bonus whose master row is missing has no
    // known kind and is passed over.
    for (const LoginBonus& bonus : pooled(&data::responsebody::loginbonus_get)) {
        const auto* row = masterRow<&data::SD_root::loginbonus>(bonus->cause);
        if (row && isMeant(*row)) return bonus;
    }
    return nullptr;
}

GachaQueries::LoginBonus GachaQueries::getNormalLoginBonusData() const {
    return findLoginBonus([](const data::SD_Loginbonus& row) {
        // The trigger alone is not enough here, since the start dash bonus shares it and differs
        // only in style.
        return row.trigger_type == Trigger::NORMAL && row.style == Style::ENDLESS;
    });
}

GachaQueries::LoginBonus GachaQueries::getStartDashLoginBonusData() const {
    return findLoginBonus([](const data::SD_Loginbonus& row) {
        return row.trigger_type == Trigger::NORMAL && row.style == Style::ONCE;
    });
}

GachaQueries::LoginBonus GachaQueries::getComebackLoginBonusData() const {
    // The trigger alone tells this kind, whatever the style.
    return findLoginBonus(
        [](const data::SD_Loginbonus& row) { return row.trigger_type == Trigger::COMEBACK; });
}

GachaQueries::LoginBonus GachaQueries::getBirthdayLoginBonusData() const {
    return findLoginBonus(
        [](const data::SD_Loginbonus& row) { return row.trigger_type == Trigger::MMDD; });
}

void GachaQueries::ResetLoginBonus(int32_t id) {
    auto& bonuses = getPoolResult().loginbonus_get;
    // The list is optional, and without it nothing is erased. If several entries share the id,
    // they all go.
    if (bonuses) std::erase_if(*bonuses, [&](const auto& bonus) { return bonus->cause == id; });
    poolChanged();
}

void GachaQueries::keepLoginBonuses(const std::vector<LoginBonus>& unread) {
    // A kind is trigger and style for NORMAL, but trigger and 0 for the rest, which matches what
    // the getters tell apart. A waiting NORMAL bonus with ONCE survives a new one with ENDLESS,
    // while a waiting COMEBACK bonus gives way to a new COMEBACK bonus of any style.
    auto kindOf = [this](const LoginBonus& bonus) -> std::optional<std::pair<int32_t, int32_t>> {
        const auto* row = bonus ? masterRow<&data::SD_root::loginbonus>(bonus->cause) : nullptr;
        if (!row) return std::nullopt;
        return std::pair(row->trigger_type, row->trigger_type == Trigger::NORMAL ? row->style : 0);
    };
    auto& bonuses = *getPoolResult().loginbonus_get;
    // Copied before the loop, so that bonuses put back don't count as new: two waiting ones of the
    // same kind both stay.
    const std::vector<LoginBonus> fresh = bonuses;
    for (const LoginBonus& bonus : unread) {
        if (std::ranges::find(fresh, kindOf(bonus), kindOf) == fresh.end())
            bonuses.push_back(bonus);
    }
    poolChanged();
}

// --- who presents them ---

int32_t GachaQueries::ChoiceLoginBonusVessamorID() const {
    std::vector<int32_t> hosts;
    for (const data::SD_Agent_detail& row : getSDPoolAll().agent_detail) {
        if (row.loginbonus_usable_chara == 1) hosts.push_back(row.ID);
    }
    // With no candidates the random pick would have nothing to choose from, so 0 is returned
    // before it.
    return hosts.empty() ? 0 : IEnumerableExtensions::PickUpRandom(hosts);
}

std::string GachaQueries::getNormalLoginBonusChara(int32_t characterId) const {
    // Comeback and birthday bonuses get their picture through this method as well, so a change
    // here reaches them.
    return all().getDailyMissionVessamorGraPath(characterId);
}

std::string GachaQueries::getNormalLoginBonusCharaSerif(int32_t characterId) const {
    return lineOf(all(), characterId, &Detail::normal_loginbonus_serif1);
}

std::string GachaQueries::getComebackLoginBonusCharaSerif(int32_t characterId) const {
    return lineOf(all(), characterId, &Detail::comeback_loginbonus_serif1);
}

std::string GachaQueries::getNormalLoginBonusCharaSerif2(int32_t characterId, int32_t day) const {
    return lineOf(
        all(), characterId,
        day < kSeventhDay ? &Detail::normal_loginbonus_serif2 : &Detail::normal_loginbonus_serif3);
}

std::string GachaQueries::getComebackLoginBonusCharaSerif2(int32_t characterId, int32_t day) const {
    return lineOf(all(), characterId,
                  day < kSeventhDay ? &Detail::comeback_loginbonus_serif2
                                    : &Detail::comeback_loginbonus_serif3);
}

std::string GachaQueries::getNormalLoginBonusBG(const data::SD_Loginbonus& row) {
    return AppDefine::GetResourceURL_Background(row.bg_asset_id);
}

std::string GachaQueries::getBirthdayLoginBonusChara(const data::SD_Loginbonus& row) const {
    return getNormalLoginBonusChara(row.agent_id);
}

std::string GachaQueries::getBirthdayLoginBonusCharaName(const data::SD_Loginbonus& row) const {
    return all().getVessamorName(row.agent_id);
}

std::string GachaQueries::getBirthdayLoginBonusCharaVoice(const data::SD_Loginbonus& row) const {
    const data::SD_Agent_detail* detail = all().getSDAgentDetailData(row.agent_id);
    // The spoken line and the written one below use the same index, usable_years_old, so that they
    // match. Change both together.
    return detail ? valueAt(detail->birthday_loginbonus_voice, detail->usable_years_old) : "";
}

std::string GachaQueries::getBirthdayLoginBonusCharaSerif(const data::SD_Loginbonus& row) const {
    const data::SD_Agent_detail* detail = all().getSDAgentDetailData(row.agent_id);
    return detail ? valueAt(detail->birthday_loginbonusserif, detail->usable_years_old) : "";
}

}  // namespace game
