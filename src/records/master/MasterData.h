/*
 * Gathers the tables into one root record, so that a single type, SD_root, leads to the
 * description of the whole data. FIELDS names the tables, and recordType<SD_root> gives the
 * description. The extern declaration at the end keeps sources that include this header from
 * instantiating the template themselves; they rely on the instantiation in MasterData.cpp, so that
 * file has to be part of the link. The declaration names SD_root and therefore stands after it.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "records/master/MasterBattles.h"
#include "records/master/MasterCharacters.h"
#include "records/master/MasterGuidance.h"
#include "records/master/MasterItems.h"
#include "records/master/MasterShops.h"

namespace game::data {

// The master data, which the client reads whole at every start and never changes. Rows that belong
// to rows of another table stand in a table of their own as well.
struct SD_root {
    // The tables are lists, not maps: the position of a row is not its ID. With rows of ID 1, 2
    // and 5, ID 5 is at position 2, so a lookup has to search or build an index, and has to handle
    // an ID that isn't there.
    std::vector<SD_CampaignData> campaigndata;
    std::vector<SD_Shop_category> shop_category;
    std::vector<SD_Shop_coin> shop_coin;
    std::vector<SD_Shop_coin_product> shop_coin_product;
    std::vector<SD_Shop_product> shop_product;
    std::vector<SD_Shop_product_rules> shop_product_rules;
    std::vector<SD_Shop_product_product> shop_product_product;
    std::vector<SD_Agent> agent;
    // The same type as the rows in SD_Agent::awaken, but here without the character they belong
    // to, as the row has no ID. To find the values of one character go through agent. The vectors
    // hold values, so the two places are separate objects, not views of one another.
    std::vector<SD_Agent_awaken> agent_awaken;
    std::vector<SD_Agent_detail> agent_detail;
    std::vector<SD_Agent_detail_unique_voice> agent_detail_unique_voice;
    std::vector<SD_Area> area;
    std::vector<SD_Battle_enemy> battle_enemy;
    std::vector<SD_Battle_enemy_skill> battle_enemy_skill;
    std::vector<SD_Bonus_chargedays> bonus_chargedays;
    std::vector<SD_Bonus_chargedays_reward> bonus_chargedays_reward;
    std::vector<SD_Bonus_daychargenums> bonus_daychargenums;
    std::vector<SD_Bonus_daychargenums_reward> bonus_daychargenums_reward;
    std::vector<SD_Bossbattle> bossbattle;
    std::vector<SD_Bulletlive> bulletlive;
    std::vector<SD_Chapter> chapter;
    std::vector<SD_Continent> continent;
    std::vector<SD_Dailyreward> dailyreward;
    std::vector<SD_Dailyreward_days> dailyreward_days;
    std::vector<SD_Equip> equip;
    std::vector<SD_Errorcode> errorcode;
    // An error holds its opt directly, so the way from a code to its dialog is errorcode, then
    // opt. A row of this table doesn't name its error.
    std::vector<SD_Errorcode_opt> errorcode_opt;
    std::vector<SD_Event_skill> event_skill;
    std::vector<SD_Explevel> explevel;
    std::vector<SD_Firstitems> firstitems;
    std::vector<SD_Firstitems_opt> firstitems_opt;
    std::vector<SD_Flagitem> flagitem;
    std::vector<SD_Flagitem_opt> flagitem_opt;
    std::vector<SD_Flagitem_opt_dailyget> flagitem_opt_dailyget;
    std::vector<SD_Googleplay_achivement> googleplay_achivement;
    std::vector<SD_Gvg> gvg;
    std::vector<SD_Gvg_reward> gvg_reward;
    std::vector<SD_Gvg_reward_reward> gvg_reward_reward;
    std::vector<SD_Item> item;
    std::vector<SD_Item_find> item_find;
    std::vector<SD_Item_nested> item_nested;
    std::vector<SD_Levelpresent> levelpresent;
    // Shares its type with mission_reward, because SD_Mission_reward is an alias. Passing one
    // table where the other is meant compiles without a word.
    std::vector<SD_Levelpresent_reward> levelpresent_reward;
    std::vector<SD_Loginbonus> loginbonus;
    // ItemCount under another name, as is dailyreward_days, so the compiler can't tell these two
    // apart either.
    std::vector<SD_Loginbonus_days> loginbonus_days;
    std::vector<SD_Map> map;
    std::vector<SD_Map_open> map_open;
    std::vector<SD_Map_boss> map_boss;
    std::vector<SD_Map_enemy> map_enemy;
    std::vector<SD_Map_boss_enemy> map_boss_enemy;
    std::vector<SD_Markerlist> markerlist;
    std::vector<SD_Marqueelist> marqueelist;
    std::vector<SD_Material_exchange> material_exchange;
    std::vector<SD_Material_exchange_xrate> material_exchange_xrate;
    std::vector<SD_Material_exchange_product> material_exchange_product;
    std::vector<SD_Mission> mission;
    std::vector<SD_Mission_reward> mission_reward;
    std::vector<SD_Moldinglot> moldinglot;
    std::vector<SD_Moldinglotequips> moldinglotequips;
    std::vector<SD_Permission> permission;
    // A rule has a level and flags but not the feature it opens; only the SD_Permission around it
    // has that. Use permission to ask whether a feature is open.
    std::vector<SD_Permission_rule> permission_rule;
    std::vector<SD_Presentspec> presentspec;
    std::vector<SD_Pvp_exchange> pvp_exchange;
    std::vector<SD_Pvp_exchange_product> pvp_exchange_product;
    std::vector<SD_Pvp_point> pvp_point;
    std::vector<SD_Pvpbattle> pvpbattle;
    std::vector<SD_Raid_achieve_discover> raid_achieve_discover;
    std::vector<SD_Raid_achieve_ranking> raid_achieve_ranking;
    std::vector<SD_Raid_boss> raid_boss;
    std::vector<SD_Raid_boss_enemy> raid_boss_enemy;
    std::vector<SD_Raid_campaign> raid_campaign;
    std::vector<SD_Roulette_catalog_1> roulette_catalog_1;
    std::vector<SD_Roulette_root> roulette_root;
    std::vector<SD_Scenario> scenario;
    std::vector<SD_Skill> skill;
    std::vector<SD_Thanksgiving> thanksgiving;
    std::vector<SD_Thanksgiving_gra> thanksgiving_gra;
    std::vector<SD_Tutorial_sequence> tutorial_sequence;
    std::vector<SD_Tutorial_sequence_battle> tutorial_sequence_battle;
    // A serve holds its opts and a list of gets, and each of those holds an opt. This table keeps
    // the tree; the three after it are flat and carry no number of the serve, so they can't be
    // joined back to it.
    std::vector<SD_Tutorial_serve> tutorial_serve;
    std::vector<SD_Tutorial_serve_opts> tutorial_serve_opts;
    std::vector<SD_Tutorial_serve_gets> tutorial_serve_gets;
    std::vector<SD_Tutorial_serve_gets_opt> tutorial_serve_gets_opt;
    std::vector<SD_Tutorial_spot> tutorial_spot;
    std::vector<SD_Vipflag> vipflag;
    std::vector<SD_Vipflag_dailyget> vipflag_dailyget;
    std::vector<SD_Vipflag_onlevelup> vipflag_onlevelup;
    std::vector<SD_Viptext> viptext;
    std::vector<SD_Voice> voice;
    // Neither this table nor the next says which voice a condition belongs to, and both have the
    // same row type. Judging a voice from here would mix the conditions of different voices; take
    // the lists inside the rows of voice.
    std::vector<SD_Voice_play_conditions> voice_play_conditions;
    std::vector<SD_Voice_release_conditions> voice_release_conditions;
    // Bare numbers, not rows with an ID. It is a list and may be empty, and reading the first
    // element of an empty vector is undefined, so check its size first.
    std::vector<std::int32_t> dataversion;
    // Same names and order as the members above. A table declared there but left out here still
    // compiles, yet the macro doesn't know of it. After a change, MasterData.cpp has to be rebuilt
    // with the sources that use the struct, or they would disagree on its layout.
    FIELDS(campaigndata, shop_category, shop_coin, shop_coin_product, shop_product,
           shop_product_rules, shop_product_product, agent, agent_awaken, agent_detail,
           agent_detail_unique_voice, area, battle_enemy, battle_enemy_skill, bonus_chargedays,
           bonus_chargedays_reward, bonus_daychargenums, bonus_daychargenums_reward, bossbattle,
           bulletlive, chapter, continent, dailyreward, dailyreward_days, equip, errorcode,
           errorcode_opt, event_skill, explevel, firstitems, firstitems_opt, flagitem, flagitem_opt,
           flagitem_opt_dailyget, googleplay_achivement, gvg, gvg_reward, gvg_reward_reward, item,
           item_find, item_nested, levelpresent, levelpresent_reward, loginbonus, loginbonus_days,
           map, map_open, map_boss, map_enemy, map_boss_enemy, markerlist, marqueelist,
           material_exchange, material_exchange_xrate, material_exchange_product, mission,
           mission_reward, moldinglot, moldinglotequips, permission, permission_rule, presentspec,
           pvp_exchange, pvp_exchange_product, pvp_point, pvpbattle, raid_achieve_discover,
           raid_achieve_ranking, raid_boss, raid_boss_enemy, raid_campaign, roulette_catalog_1,
           roulette_root, scenario, skill, thanksgiving, thanksgiving_gra, tutorial_sequence,
           tutorial_sequence_battle, tutorial_serve, tutorial_serve_opts, tutorial_serve_gets,
           tutorial_serve_gets_opt, tutorial_spot, vipflag, vipflag_dailyget, vipflag_onlevelup,
           viptext, voice, voice_play_conditions, voice_release_conditions, dataversion)
};

}  // namespace game::data

// MasterData.cpp has it: compiling it takes seconds.
extern template const engine::records::RecordType&
engine::records::recordType<game::data::SD_root>();
