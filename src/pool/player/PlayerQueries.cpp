/*
 * Reads the pooled server records and the master tables to answer questions about the player, its
 * worlds, its linked accounts and items of every kind. The world choice builds up in steps: sorted
 * lists feed the default and the suggested world, and the suggestion takes the place of a kept id
 * that the server no longer lists. Icons start from the id alone: its range gives the type, and
 * the type decides which master table and which frame are used. The look-ups of a picture path, a
 * rarity or a name each go through that same icon.
 */
#include "pool/player/PlayerQueries.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/settings/SettingSaveData.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/ShopRecords.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr int32_t kJewelTicket = 40501;

// Ids of all tables share one space of numbers.
struct ItemRange {
    PlayerQueries::ITEMTYPE type;
    int32_t lowest, highest;
};
// Both ends belong to a range, and the first match wins. ITEMTYPE_ITEM has two entries, so 40501
// and 99900 are of the same type. Ids in the gaps, such as 11000 or 20000, match nothing and come
// out as ITEMTYPE_UNKNOWN.
constexpr ItemRange ITEMTYPE_PARAM_ALL[] = {
    {PlayerQueries::ITEMTYPE_AGENT, 10000, 10999},
    {PlayerQueries::ITEMTYPE_AGENT_PIECE, 11001, 11999},
    {PlayerQueries::ITEMTYPE_SKILL, 15001, 19999},
    {PlayerQueries::ITEMTYPE_EQUIP, 20001, 29999},
    {PlayerQueries::ITEMTYPE_EQUIP_PIECE, 30001, 39999},
    {PlayerQueries::ITEMTYPE_ITEM, 40001, 49999},
    {PlayerQueries::ITEMTYPE_BATTLE_ENEMY, 50001, 59999},
    {PlayerQueries::ITEMTYPE_MAP, 60001, 69999},
    {PlayerQueries::ITEMTYPE_JEWEL, 70001, 79999},
    {PlayerQueries::ITEMTYPE_ITEM, 99900, 99999},  // money
};

}  // namespace

// --- the player ---

std::string PlayerQueries::getPlayerName() const {
    // A new player hasn't chosen one yet, whatever the server has put there.
    return Connected<TutorialProgress>::get().isTutorialNewGameStart() ? "" : player().name;
}

int32_t PlayerQueries::getPlayerLevel() const {
    return player().level;
}
int32_t PlayerQueries::getPlayerVipLevel() const {
    return player().vip_level;
}
int32_t PlayerQueries::getPlayerVipExp() const {
    return player().vip_exp;
}
// The reference points into the player's record, so don't keep it beyond the life of that record.
const data::pcrec_flags& PlayerQueries::getPlayerFlags() const {
    return player().flags;
}
std::string PlayerQueries::getPlayerID() const {
    return player().uid;
}
std::string PlayerQueries::getPlayerMessage() const {
    return player().introduce;
}

int64_t PlayerQueries::getTotalPower() const {
    int64_t sum = 0;
    for (const auto& agent : pooled(&data::responsebody::agents)) {
        // A character without a total status adds nothing to the sum.
        if (auto status = all().getVessamorTotalStatus(agent->agent_id)) sum += status->totalPower;
    }
    return sum;
}

int32_t PlayerQueries::getVessamorCount() const {
    return static_cast<int32_t>(pooled(&data::responsebody::agents).size());
}

int32_t PlayerQueries::GetEstimateStageID() const {
    const auto& battle = getPoolResult().battle;
    // Both the battle record and its estimate may be absent; either case gives -1.
    return battle && battle->estimate ? battle->estimate->stage_id : -1;
}

int32_t PlayerQueries::getCurrentStageId() const {
    auto battle = all().getBattleData();
    // Unlike the estimate above, a missing battle gives 0 here, so the two results can't be tested
    // in the same way.
    return battle ? battle->stage_id : 0;
}

std::string PlayerQueries::getPlayerExp_string() const {
    // The level is widened before 1 is added, so that the sum can't overflow an int32_t.
    const data::SD_Explevel* next = getSDExpLevel(saturated(int64_t{getPlayerLevel()} + 1));
    // At the highest level there is no next row, and the text then shows "-". Otherwise it shows
    // what is still missing: with sumexp[0] at 1500 and 1200 gained so far, that is 300.
    bool isKnown = next && !next->sumexp.empty() && next->sumexp[0] > 0;
    return TextManager::instance().GetConbineText(
        "PLAYER_NEXTRANK_EXP_V",
        {isKnown ? TextManager::longToStringComma(int64_t{next->sumexp[0]} - player().exp) : "-"});
}

std::string PlayerQueries::getPlayerDetail_TotalPowerText(HENSEI_TYPE type) const {
    // Only raid and PvP show the power of their own team; other types show the player's overall
    // figure.
    if (type != TYPE_RAID && type != TYPE_PVP) return withCommas(player().allpower);
    const auto& teams = pooled(&data::responsebody::teams);
    // The value of the type serves as a position in the pooled teams, so the order of that list
    // has to agree with HENSEI_TYPE. A position past the end shows 0.
    auto place = static_cast<size_t>(type);
    return withCommas(place < teams.size() ? teams[place]->epower : 0);
}

// --- what it owns ---

int64_t PlayerQueries::getGameMoney() const {
    return player().coin_s;
}
int64_t PlayerQueries::getMaterial() const {
    return player().coin_m;
}

int64_t PlayerQueries::getRealMoneyCoin_Musyou() const {
    const auto& services = pooled(&data::responsebody::payservices);
    // Only the first payment service counts, here and for the bought coins; further entries aren't
    // added.
    return services.empty() ? 0 : services[0]->moneyfree;
}

int64_t PlayerQueries::getRealMoneyCoin_Yusyou() const {
    const auto& services = pooled(&data::responsebody::payservices);
    return services.empty() ? 0 : services[0]->moneypay;
}

int32_t PlayerQueries::getItemHaveNum(int32_t itemId) const {
    // This look-up wants the id as text, while the worlds below are found by a number.
    const auto& item = pooledRecord<&data::responsebody::items>(std::to_string(itemId));
    return item ? item->num : 0;
}

int64_t PlayerQueries::getJewelTicket() const {
    return getItemHaveNum(kJewelTicket);
}

// --- worlds ---

PlayerQueries::Worlds PlayerQueries::getWorldListAll() const {
    // The sort works on a local list, so the order in the pool stays as it is; the records
    // themselves are shared with it.
    Worlds worlds = pooled(&data::responsebody::worlds);
    // The negated key puts higher values of newer first, and the id breaks ties: (newer 0, id 1),
    // (newer 1, id 3), (newer 1, id 2) come out as ids 2, 3, 1. Widening to int64_t first keeps
    // the negation from overflowing.
    std::ranges::stable_sort(worlds, {},
                             [](const auto& w) { return std::pair(-int64_t{w->newer}, w->id); });
    return worlds;
}

PlayerQueries::Worlds PlayerQueries::getWorldListRecent() const {
    Worlds worlds = pooled(&data::responsebody::worlds);
    // A login time of 0 or less means that the world hasn't been played in; hasTownIn draws the
    // line at the same place.
    std::erase_if(worlds, [](const auto& world) { return world->logintime <= 0; });
    std::ranges::stable_sort(
        worlds, {}, [](const auto& w) { return std::pair(-int64_t{w->logintime}, w->id); });
    return worlds;
}

bool PlayerQueries::isNewWorld() const {
    const auto& worlds = pooled(&data::responsebody::worlds);
    // The latest login in any world is the mark to beat. With logins at 100 and 250, a world
    // flagged newer with uptime 300 counts as new, and one with 200 doesn't. Without any login the
    // mark stays 0, so a flagged world needs just a positive uptime.
    int32_t lastLogin = 0;
    for (const auto& world : worlds) lastLogin = std::max(lastLogin, world->logintime);
    return std::ranges::any_of(
        worlds, [&](const auto& world) { return world->newer != 0 && world->uptime > lastLogin; });
}

int32_t PlayerQueries::chooseDefaultWorldID() const {
    Worlds worlds = getWorldListAll();
    // The list is sorted already, so this finds the new world with the highest newer value, and
    // the lowest id among equals. If none is flagged, the first of the list has the lowest id; an
    // empty list gives 0.
    auto isNew = std::ranges::find_if(worlds, [](const auto& world) { return world->newer != 0; });
    if (isNew != worlds.end()) return (*isNew)->id;
    return worlds.empty() ? 0 : worlds[0]->id;
}

int32_t PlayerQueries::suggestWorldID() const {
    Worlds played = getWorldListRecent();
    // A player who has played nowhere yet has no recent world, which is when the default steps in.
    return played.empty() ? chooseDefaultWorldID() : played.front()->id;
}

int32_t PlayerQueries::getWorldID() const {
    const int32_t kept = SettingSaveData::LoadWorldID();
    if (!player().uid.empty()) return kept;  // where she is
    // An id counts as gone only if one was kept and the server has sent a list that lacks it. With
    // 5 kept and worlds 2 and 3 listed, the suggestion is returned; with an empty list, 5 stays,
    // since that proves nothing. The setting isn't overwritten, so 5 is used again once it is
    // listed.
    bool isGone = kept != 0 && !pooled(&data::responsebody::worlds).empty() &&
                  !pooledRecord<&data::responsebody::worlds, &data::worldspec::id>(kept);
    return isGone ? suggestWorldID() : kept;
}

std::string PlayerQueries::getWorldName() const {
    const auto& world =
        pooledRecord<&data::responsebody::worlds, &data::worldspec::id>(getWorldID());
    return world ? world->name : "";
}

bool PlayerQueries::hasTownIn(int32_t worldId) const {
    const auto& world = pooledRecord<&data::responsebody::worlds, &data::worldspec::id>(worldId);
    return world && world->logintime > 0;
}

std::string PlayerQueries::getWorldTapGuideText() const {
    // The order of the tests matters: somebody who has never played gets the new-game text even
    // when isNewWorld would be true as well.
    return TextManager::instance().Get(getWorldListRecent().empty() ? "WORLDTAPGUIDE_NEWGAME"
                                       : isNewWorld()               ? "WORLDTAPGUIDE_NEWWORLD"
                                                                    : "WORLDTAPGUIDE_NORMAL");
}

// --- linked accounts ---

std::string PlayerQueries::getJoinedAccount(const char* network) const {
    // Goes through all slots and returns the first account that contains the header, whole and
    // with the header still on it. The empty text at the end is what isJoinedTwitter and
    // isJoinedLine take as not linked.
    for (const auto& slot : pooled(&data::responsebody::gamedata)) {
        for (const std::string& account : slot->hwsns) {
            if (account.find(network) != std::string::npos) return account;
        }
    }
    return "";
}

// --- rows of the master data ---

const data::SD_Item* PlayerQueries::getSDItemData(int32_t id) const {
    return masterRow<&data::SD_root::item>(id);
}
const data::SD_Item* PlayerQueries::getSDItemData(const std::string& id) const {
    return getSDItemData(toNumber(id));
}
const data::SD_Agent* PlayerQueries::getSDAgentData(int32_t dataId) const {
    return masterRow<&data::SD_root::agent>(dataId);
}
const data::SD_Agent_detail* PlayerQueries::getSDAgentDetailData(int32_t dataId) const {
    return masterRow<&data::SD_root::agent_detail>(dataId);
}
const data::SD_Skill* PlayerQueries::getSDSkill(int32_t skillId) const {
    return masterRow<&data::SD_root::skill>(skillId);
}
// Found by its level column and not by a row id; likewise boss battles go by count and VIP flags
// by viplevel.
const data::SD_Explevel* PlayerQueries::getSDExpLevel(int32_t level) const {
    return masterRow<&data::SD_root::explevel, &data::SD_Explevel::level>(level);
}
const data::SD_Shop_product* PlayerQueries::getSDShopProduct(int32_t productId) const {
    return masterRow<&data::SD_root::shop_product>(productId);
}
const data::SD_Bossbattle* PlayerQueries::getSDBossBattle(int32_t count) const {
    return masterRow<&data::SD_root::bossbattle, &data::SD_Bossbattle::count>(count);
}
const data::SD_Vipflag* PlayerQueries::getSDVipFlagData(int32_t vipLevel) const {
    return masterRow<&data::SD_root::vipflag, &data::SD_Vipflag::viplevel>(vipLevel);
}
const data::SD_Mission* PlayerQueries::getSDMissionData(int32_t dataId) const {
    return masterRow<&data::SD_root::mission>(dataId);
}

// --- items of every kind ---

PlayerQueries::ITEMTYPE PlayerQueries::getSDItemDataTypeByID(int32_t itemId) {
    for (const ItemRange& range : ITEMTYPE_PARAM_ALL) {
        if (range.lowest <= itemId && itemId <= range.highest) return range.type;
    }
    return ITEMTYPE_UNKNOWN;
}

namespace {

// Packs of premium currency are listed first of all rewards, packs of game money last.
int32_t priorityOf(const data::SD_Item& item) {
    if (item.usage == item_usage_DEF::MUSUMEEXP) return 2;
    if (item.usage != item_usage_DEF::NESTED) return 1;
    // Amounts are added up over the contents, so an entry with num 0 has no influence on the
    // priority.
    int64_t prism = 0, notGold = 0;
    for (const data::SD_Item_nested& content : item.nested) {
        using Type = item_type_DEF;
        bool isPrism = content.item_type == Type::PRISM || content.item_type == Type::PRISMFREE ||
                       content.item_type == Type::PRISMPAY;
        if (isPrism) prism += content.num;
        if (content.item_type != Type::GOLD) notGold += content.num;
    }
    // Has to come before the test for gold: a pack of 1000 GOLD and 1 PRISM gets 3, although it
    // starts with gold.
    if (prism >= 1) return 3;
    // Needs gold in first place and something else beside it: 1000 GOLD followed by 5 of another
    // type gives 0, while the same contents in reverse order give 1.
    bool startsWithGold = !item.nested.empty() && item.nested[0].item_type == item_type_DEF::GOLD;
    return startsWithGold && notGold >= 1 ? 0 : 1;
}

// Fills in only what all item rows have in common; frame, rank and piece count are left to the
// caller, since they differ by type.
void describe(ITEMICONDATA& icon, const data::SD_Item& item) {
    icon.name = item.name;
    icon.explain = item.explain;
    icon.icon_path = AppDefine::getResourceURL_ITEMICON(item.icon_asset_id);
}

// The rarity picks both pictures, so it is stored together with them to keep the three in step.
void frameAsEquip(ITEMICONDATA& icon, int32_t rarity) {
    icon.rarity = rarity;
    icon.rarity_path = AppDefine::getResourceURL_RARITYBG_Equip(rarity);
    icon.raritywaku_path = AppDefine::getResourceURL_RARITYWAKU_Equip(rarity);
}

void frameAsItem(ITEMICONDATA& icon) {
    icon.rarity_path = AppDefine::getResourceURL_RARITYBG_Item();
    icon.raritywaku_path = AppDefine::getResourceURL_RARITYWAKU_Item();
}

}  // namespace

ITEMICONDATA PlayerQueries::getItemIconDataByItemID(int32_t itemId) const {
    ITEMICONDATA icon;
    icon.ID = itemId;
    icon.type = getSDItemDataTypeByID(itemId);
    // The number serves as the name until a row supplies a better one, so an id without a row
    // still shows something.
    icon.name = std::to_string(itemId);
    // Looked up whatever the type is, and null for ids without an item row; the cases that use it
    // test it first.
    const data::SD_Item* item = getSDItemData(itemId);
    switch (icon.type) {
        // The temporary face is one of six, chosen by the id so that it stays the same on each
        // call: for 10008, 10007 % 10000 is 7, 7 % 6 is 1, and adding 1 gives face 2.
        case ITEMTYPE_AGENT:
        case ITEMTYPE_AGENT_PIECE:
            // Some face, until the real one is known.
            icon.icon_path =
                AppDefine::getResourceURL_CHARAICON(text("0", (itemId - 1) % 10000 % 6 + 1));
            icon.rarity_path = AppDefine::getResourceURL_RARITYBG_Agent();
            icon.raritywaku_path = AppDefine::getResourceURL_RARITYWAKU_Agent();
            if (icon.type == ITEMTYPE_AGENT_PIECE) {
                // Character pieces take a fixed count, while equipment pieces further down take
                // theirs from the row.
                icon.piece_num = 120;
                // Runs after the face was set, and so replaces it with the row's own picture.
                if (item) describe(icon, *item);
            } else if (const data::SD_Agent* agent = getSDAgentData(itemId)) {
                icon.icon_path =
                    AppDefine::GetResourceURL_VessamorIconByAssetID(agent->icon_asset_id);
            }
            break;
        case ITEMTYPE_SKILL:
            if (const data::SD_Skill* skill = getSDSkill(itemId)) {
                icon.icon_path = AppDefine::getResourceURL_SKILLICON(skill->gra_id);
                icon.name = skill->name;
                icon.explain = skill->name + "の説明テスト";
            }
            break;
        case ITEMTYPE_EQUIP:
            if (const data::SD_Equip* equip = all().getSDEquipData(itemId)) {
                icon.name = equip->name;
                icon.explain = equip->explain;
                icon.icon_path = AppDefine::getResourceURL_ITEMICON(equip->icon128_asset_id);
                icon.rank = equip->equip_rank;
                frameAsEquip(icon, equip->rarity);
            }
            break;
        case ITEMTYPE_EQUIP_PIECE:
            if (!item) break;
            describe(icon, *item);
            frameAsEquip(icon, item->rarity);
            icon.rank = item->equip_rank;
            icon.piece_num = item->piece_num;
            break;
        case ITEMTYPE_ITEM:
            if (!item) break;
            describe(icon, *item);
            frameAsItem(icon);
            // Other types keep the default of 1, which lists them after premium packs (3) and
            // MUSUMEEXP items (2), but before packs that get 0.
            icon.priority = priorityOf(*item);
            break;
        case ITEMTYPE_JEWEL:
            if (!item) break;
            describe(icon, *item);
            frameAsItem(icon);
            // A jewel has its level shown where equipment shows its rank.
            icon.rank = item->lvl;
            break;
        default:  // neither enemies nor places have an icon here
            break;
    }
    return icon;
}

ITEMICONDATA PlayerQueries::getItemIconDataByItemID(const std::string& itemId) const {
    return getItemIconDataByItemID(toNumber(itemId));
}

// Builds the whole icon to return one field, as the next two do. A caller that needs several
// fields should get the icon once instead.
std::string PlayerQueries::getSDItemDataGraID(int32_t itemId) const {
    return getItemIconDataByItemID(itemId).icon_path;
}
int32_t PlayerQueries::getSDItemDataRarity(int32_t itemId) const {
    // Only equipment and its pieces set a rarity; anything else gives 0.
    return getItemIconDataByItemID(itemId).rarity;
}
std::string PlayerQueries::getSDItemDataName(int32_t itemId) const {
    return getItemIconDataByItemID(itemId).name;
}

}  // namespace game
