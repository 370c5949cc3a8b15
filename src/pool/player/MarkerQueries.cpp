/*
 * Decides which markers and warnings to show, from the server's notify_dots and from conditions
 * worked out over pooled records, master data and saved watch times. isHomeMarker joins nine
 * markers that each turn themselves off during the tutorial, so it needs no test of its own. Other
 * methods compare: team slots with characters who are free, or stocked buildings with the weakest
 * that team members wear. They only read, so an answer holds until the pool, the clock or the
 * settings change.
 */
#include "pool/player/MarkerQueries.h"

#include <algorithm>

#include "base/settings/SettingSaveData.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/QuestRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"

namespace game {
namespace {

constexpr int kShopDayStart = 4;  // o'clock

bool isTutorial() {
    return Connected<TutorialProgress>::get().isTutorial();
}

}  // namespace

bool MarkerQueries::getMarkerFlagByMarkerListID(int32_t id) const {
    // notify_dots lists the ids of the markers that are set, so an id that is missing there is
    // off.
    return std::ranges::count(player().notify_dots, id) > 0;
}

// --- home and the footer ---

bool MarkerQueries::isHomeMarker() const {
    return isPresentMarker() || isGachaMarker() || isPvpMarker() || isShopMarker() ||
           isMissionMarker() || isNoticeMarker() || isRaidMarker() || isFestivalMarker() ||
           isGuildMarker();
}

bool MarkerQueries::isPresentMarker() const {
    return !isTutorial() && getMarkerFlagByMarkerListID(markerlist_id_DEF::MAIL);
}
bool MarkerQueries::isGachaMarker() const {
    return !isTutorial() && getMarkerFlagByMarkerListID(markerlist_id_DEF::FREEGACHA);
}
bool MarkerQueries::isGuildMarker() const {
    return !isTutorial() && getMarkerFlagByMarkerListID(markerlist_id_DEF::ORGNEWCOMMER);
}
bool MarkerQueries::isPvpMarker() const {
    return !isTutorial() && all().isPvpJoinLevel() &&
           getMarkerFlagByMarkerListID(markerlist_id_DEF::PVPOPEN);
}
bool MarkerQueries::isMissionMarker() const {
    return !isTutorial() && (getMarkerFlagByMarkerListID(markerlist_id_DEF::MISSION) ||
                             getMarkerFlagByMarkerListID(markerlist_id_DEF::DAILYMISSION) ||
                             getMarkerFlagByMarkerListID(markerlist_id_DEF::DAILYREWARD));
}
bool MarkerQueries::isShopMarker() const {
    // Only these two tabs count. isMarkerShopTabButton answers true for other categories, so
    // asking about one of those here would keep the marker on.
    return !isTutorial() && (isMarkerShopTabButton(SHOP_CATEGORY::THIRTYDAYS) ||
                             isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
}
bool MarkerQueries::isNoticeMarker() const {
    // Equal times count as seen; only a later notice turns the marker on.
    return !isTutorial() && getLastInfoTime() > SettingSaveData::LoadNoticeWatchTime();
}

bool MarkerQueries::isMarkerShopTabButton(SHOP_CATEGORY category) const {
    // The shop's day starts at kShopDayStart instead of midnight, and each tab has a saved watch
    // time under its own key.
    auto isSeenToday = [&](const char* key) {
        return wasToday(SettingSaveData::LoadShopScreenWatchTime(key), kShopDayStart);
    };
    switch (category) {
        case SHOP_CATEGORY::THIRTYDAYS:
            return !isSeenToday(SettingSaveData::SAVE_KEY_THIRTYDAYSSHOP_WATCHTIME) &&
                   !all().isBoughtThirtyDaysPack();
        case SHOP_CATEGORY::ONE_ITEM: {
            if (isSeenToday(SettingSaveData::SAVE_KEY_ONEITEMSHOP_WATCHTIME)) return false;
            auto reload = all().getDataForReloadProducts();
            // Having no reload data counts as something to show, while a record whose item_id is
            // -1 turns the marker off.
            return !reload || reload->item_id != -1;
        }
        default:
            return true;
    }
}

bool MarkerQueries::isFestivalMarker() const {
    // These tests have to come first, because openevents is dereferenced right after them.
    if (isTutorial() || !all().isFestivalJoinLevel() || !all().isFestivalOpen()) return false;
    const data::SD_Thanksgiving& festival = getPoolResult().openevents->thanks;
    // Step 1 holds when the player has no usable entry for this festival. Entries with fewer than
    // two values are skipped, as vv[1] is read below.
    int32_t step = 1;
    for (const data::anyikvv& progress : player().flags.thanx) {
        if (progress.k != festival.ID || progress.vv.size() < 2) continue;
        // The next step follows vv[1]: a 2 there gives step 3 and so the price need_prism3. Adding
        // in int64_t keeps the highest int32_t from overflowing before saturated brings the sum
        // back.
        step = saturated(int64_t{progress.vv[1]} + 1);
        break;
    }
    const data::SD_Thanksgiving_gra& gra = festival.gra;
    const int32_t prices[] = {0,
                              gra.need_prism1,
                              gra.need_prism2,
                              gra.need_prism3,
                              gra.need_prism4,
                              gra.need_prism5,
                              gra.need_prism6};
    // The prices have the indexes 0 to 6. A vv[1] of 6 gives step 7, which is past the last price,
    // so no marker shows and the array isn't read outside its bounds.
    return step >= 0 && step < static_cast<int32_t>(std::size(prices)) &&
           all().getRealMoneyCoin() >= prices[step];
}

bool MarkerQueries::isBossChallenge() const {
    auto battle = all().getBattleData();
    const data::info_stage_list* stage = battle ? all().getStageData(battle->stage_id) : nullptr;
    // Without a current battle, or without data on its stage, the answer is false.
    return stage && stage->is_boss == 1 && stage->boss_cleared <= 0;
}

// --- growing stronger ---

bool MarkerQueries::isActiveIkuseiItemMarker() const {
    return all().isHaveAvailableCombineBuildingParts() || all().isHaveAvailableCombineJewel();
}

bool MarkerQueries::isActiveIkuseiVessamorMarker() const {
    return all().isHaveAvailableAwakeVessamor() || all().isHaveAvailableIkuseiVessamor();
}

bool MarkerQueries::CheckUpEquipHave() const {
    // While the pool result has no equips, nothing is compared and the answer is false.
    return getPoolResult().equips && all().isHaveHighQualityBuildingOrJewel();
}

bool MarkerQueries::isAvailableHensei(HENSEI_TYPE type) const {
    // It takes both an empty slot that the player's level has released and a character in no slot
    // of this type. A slot released at level 20 counts from level 20 on.
    bool hasRoom = std::ranges::any_of(all().getHenseiSlotData(), [&](const auto& slot) {
        return player().level >= slot.slotReleaseLevel &&
               all().getAgentIdByHenseiSlotId(type, slot.slotId).empty();
    });
    return hasRoom && std::ranges::any_of(pooled(&data::responsebody::agents), [&](const auto& a) {
               return all().getHenseiSlotId(type, a->agent_id) == NOT_SET_SLOT_ID;
           });
}

// --- raids ---

bool MarkerQueries::isRaidMarker() const {
    return !isTutorial() && all().isRaidBattleJoinLevel() && all().isRaidOpen() &&
           (RaidMarkerNojoin() || RaidMarkerJoined() || RaidMarkerFinished() ||
            RaidMarkerFormation());
}

// The two markers below share this: my_state is 0 for a raid not joined and 1 for a joined one.
// Null entries, raids that are over and entries without battles left don't count.
bool MarkerQueries::hasSortiesLeft(int32_t myState) const {
    return std::ranges::any_of(all().CurrentRaidInfo(), [&](const auto& entry) {
        return entry && entry->my_state == myState && entry->battle_count > 0 &&
               !all().isRaidOver(entry->raid);
    });
}

bool MarkerQueries::RaidMarkerNojoin() const {
    return hasSortiesLeft(0);
}

bool MarkerQueries::RaidMarkerJoined() const {
    return hasSortiesLeft(1);
}

bool MarkerQueries::RaidMarkerFinished() const {
    return std::ranges::any_of(all().CurrentRaidInfo(),
                               [](const auto& entry) { return entry && entry->raid.state == 2; });
}

bool MarkerQueries::RaidMarkerFormation() const {
    int filled = 0, open = 0;
    for (const data_HenseiSlotData& slot : all().getHenseiSlotData()) {
        std::string agent = all().getAgentIdByHenseiSlotId(TYPE_RAID, slot.slotId);
        // Adds 1 when the slot's character has a record in the pool. An id without a record leaves
        // the slot counted as not filled.
        filled += all().getAgentrecData(agent) != nullptr;
        open += slot.slotReleaseLevel < player().level;
    }
    // There must be a gap and somebody to fill it: with 3 filled of 5 open, 4 characters give true
    // and 3 give false.
    return filled < open && all().getVessamorCount() > filled;
}

// --- warnings ---

bool MarkerQueries::isHomeClaftWarning() const {
    if (Connected<TutorialProgress>::get().isTutorialClaft()) return true;
    Equip_CompareValuesAll minima = getEquipTotalPowerMin();
    // Ten or more such buildings in stock give the warning. The minima are taken over the
    // characters in a team, not over all that the player has.
    return getEquipUpperItemCount(&minima) > 9;
}

bool MarkerQueries::isHomeDailyMissionWarning() const {
    return Connected<TutorialProgress>::get().isTutorialMission() ||
           std::ranges::any_of(pooled(&data::responsebody::mission_progress), [&](const auto& one) {
               // Progress may name a mission without master data, hence the null test before
               // accumulate is read.
               const data::SD_Mission* mission = all().getSDMissionData(one->data_id);
               return one->state == 0 && mission &&
                      mission->accumulate == mission_accumulate_DEF::DONE_DAILYMISSION;
           });
}

bool MarkerQueries::isSoukoEquipFull() const {
    // Comes later than CheckEquipFullWarning: with room for 100, that one turns true at 95
    // buildings and this one at 100.
    return static_cast<int>(all().getSoukoEquipAll().size()) >= all().getSoukoEquipItemMaxCount();
}

Equip_CompareValuesAll MarkerQueries::getEquipTotalPowerMin() const {
    Equip_CompareValuesAll minima;
    for (const auto& agent : pooled(&data::responsebody::agents)) {
        if (!all().isAgentJoinTeam(*agent)) continue;
        // Cleared only once a team member is found, so minima taken from nobody can be told from
        // real ones.
        minima.isEmpty = false;
        minima.SetMin(all().checkAgentEquipsMin(*agent));
    }
    return minima;
}

// Counts the unworn buildings that CheckUpperByData doesn't put above the minima at the player's
// level. With null minima, all of them count.
int32_t MarkerQueries::getEquipUpperItemCount(const Equip_CompareValuesAll* minima) const {
    return static_cast<int32_t>(
        std::ranges::count_if(all().getSoukoEquipAll(), [&](const auto& equip) {
            const data::SD_Equip* row = all().getSDEquipData(equip->data_id);
            return !minima || !row || !minima->CheckUpperByData(*row, player().level);
        }));
}

uint32_t MarkerQueries::getLastInfoTime() const {
    return static_cast<uint32_t>(getPoolResult().last_info_time);
}

}  // namespace game
