/*
 * Declares the one large record that holds the client's state, and the two records through which
 * the master tables are read. The field lists drive everything: the macros turn each entry into a
 * member and into a description with its key, type and offset, and the mapper, the loader and the
 * dump work from those descriptions alone. Replies reach DATAPOOL through
 * jsonrpc_client::DataMapper, key by key. The master tables are first read into StaticDataTables
 * as plain arrays, then moved to the fields of the same names in DATAPOOL, where some of them are
 * containers by key.
 */
#pragma once

#include "devtools/earlier/PlayerRecords.h"

namespace game::earlier {

using kvm_chara_t = kvm<chara_t>;

namespace statickvm {
using kvm_chara = kvm<staticdata::chara>;
using kvm_enemy = kvm<staticdata::enemy>;
using kvm_item = kvm<staticdata::item>;
using kvm_weapon = kvm<staticdata::weapon>;
using kvm_buff = kvm<staticdata::buff>;
using kvm_itemmix = kvm<staticdata::itemmix>;
using kvm_buffResistance = kvm<staticdata::buffResistance>;
}  // namespace statickvm

// All that the earlier client knows. Every reply is merged into `root`, on the main thread.
struct DATAPOOL : Record<DATAPOOL> {
    // A reply changes only the fields whose keys it carries, so the values here may stem from many
    // replies. Before the first one, numbers are zero, texts are none, and arrays, records and
    // containers are null pointers, so code that reads them must test for that. As a static member
    // outside POOL_FIELDS, the root is no field of itself, and the dump does not run in circles.
    static DATAPOOL root;
    // This too stands outside POOL_FIELDS, so no reply can set it and the dump does not show it.
    static constexpr std::string_view protocol_version =
        "2154:b47f5409bd002a0606246e460a8f2bacd1a214bc";

    static void dump() {}
    // Writes a record and all below it to the log, a line for each value; secrets are masked.
    static void dumpchild(const IDataPool* parent, const std::string& rootname);

    // The member name is also the key on the wire, so renaming a member cuts it off from its data
    // unless Renamed or RenamedMany keeps the old key, as for `friend_`, whose key is a C++
    // keyword. The order here is the order of the dump. The choice between One of a kvm type and
    // Many changes how a reply is merged: `chara` finds its records by key and keeps those that a
    // reply leaves out, while `weapon` goes by position and is made anew when the length differs.
    POOL_FIELDS(
        Text(appver), Text(dataver), Text(sid), Text(uid), Text(name), Text(help_url), One(pc, pc),
        Many(present_t, present), Many(present_log_t, present_log), One(transfer_t, transfer),
        Many(news_t, news), Many(ticker_t, ticker), Many(banner_t, banner),
        Many(mission_t, mission), Many(item_t, mission_items), One(friend_bonus_t, friend_bonus),
        Many(login_bonus_t, login_bonus), One(tuple_stringa_inta, invite_bonus), Many(deck_t, deck),
        Many(deck_t, arenadeck), current_time, One(kvm_chara_t, chara),
        Many(quest_available_t, quest_available), Many(quest_helper_t, quest_helper),
        One(enemy_t, dungeon_boss), Many(enemy_t, dungeon_enemy), Many(object_t, dungeon_object),
        Ints(item), Many(weapon_t, weapon), One(tuple_inta_inta, quest_history),
        One(tuple_stringa_inta, result_items), One(tuple_stringa_inta, event_result_items),
        One(quest_map_t, quest_map), One(mission_t, endless_mission),
        Many(staticdata::search, search_available), One(search_state_t, search_state),
        Many(staticdata::serial, serial_available), serial_accepted, One(gacha_info_t, gacha_info),
        One(gacha_lineup_t, gacha_lineup), One(gacha_result_t, gacha_result), Many(shop_t, shop),
        Many(staticdata::extension, extension), Text(card_flag), Text(weapon_flag),
        Text(material_flag), Many(staticdata::exchange, exchange),
        Many(staticdata::exchange, exchange_infinity), Many(quest_helper_t, friend_request),
        RenamedMany(quest_helper_t, friend_, "friend"), One(arena, arena),
        Many(arena_battle_list_t, arena_battle_list), One(arena_result, arena_result),
        One(btl_request_data_t, btl_request_data), Text(uuid), Many(charge_t, charge),
        Many(charge_t, charge_newbie), Many(quest_helper_t, friend_find), Text(message),
        One(quest_state_t, quest_state), One(mugen_lobby_t, mugen_lobby),
        Many(mugen_player_t, mugen_friend), Many(mugen_player_t, mugen_recent),
        Ints(mission_availables), Many(achievement_t, achievement),
        One(achievement_t, leaderboard_endless), Text(itunes_store_url),
        Text(google_play_store_url), migrate_to_global, Ints(hourly_dungeon_times),
        Ints(hourly_dungeon_end_times), arena_begin_time, arena_end_time, smartbeat_active,
        Ints(chara_deleted), One(map_obj, quest_open_object), quest_continue_id,
        One(receipt_t, receipt), Many(town_building_t, town_building),
        Many(town_object_t, town_object), Many(town_object_t, town_ad_list),
        One(town_ads_t, town_ads), Many(town_order_t, town_order), town_order_acceptable,
        One(dungeon_progress_t, dungeon_progress), Text(tutorial_scenario), tutorial_scenario_id,
        One(mypage_t, mypage), One(endless_rank_t, endless_rank), endless_current_rank,
        One(mission_t, eternal_mission), present_increase, quest_ongoing, Many(item_t, mix_accept),
        Text(result_code), One(statickvm::kvm_chara, sd_chara), Many(staticdata::gacha, sd_gacha),
        One(statickvm::kvm_enemy, sd_enemy), Many(staticdata::expchara, sd_expchara),
        One(statickvm::kvm_item, sd_item), Many(staticdata::result_code, sd_result_code),
        Many(staticdata::skill, sd_skill), Many(staticdata::skillfix, sd_skillfix),
        One(statickvm::kvm_weapon, sd_weapon), Many(staticdata::dungeon, sd_dungeon),
        Many(staticdata::expplayer, sd_expplayer), Many(staticdata::shop, sd_shop),
        Many(staticdata::localNotification, sd_localNotification),
        Many(staticdata::battlegauge, sd_battlegauge),
        Many(staticdata::dungeonObjectText, sd_dungeonobject_text),
        Many(staticdata::SkillEffectAsset, sd_SkillEffectPrefab), One(statickvm::kvm_buff, sd_buff),
        One(statickvm::kvm_itemmix, sd_itemmix), Many(staticdata::building, sd_building),
        Many(staticdata::buildingupmessage, sd_buildingupmessage),
        Many(staticdata::crystal, sd_crystal),
        Many(staticdata::tutorialcharaselect, sd_tutorialcharaselect),
        Many(staticdata::clientText, sd_clientText), Many(staticdata::tips, sd_tips),
        Many(staticdata::charatype, sd_charatype),
        Many(staticdata::battleAttackPattern, sd_battleAttackPattern),
        Many(staticdata::item2endless, sd_item2endless), Many(staticdata::mission, sd_mission),
        Many(staticdata::exchange, sd_exchange),
        One(statickvm::kvm_buffResistance, sd_buffResistance), One(transfer_info_t, transfer_info))
};

// The document of all master tables, as jsonrpc_client::loadStaticData reads it.
POOL_RECORD(StaticDataTables, Text(dataver), Many(staticdata::chara, sd_chara),
            Many(staticdata::gacha, sd_gacha), Many(staticdata::enemy, sd_enemy),
            Many(staticdata::expchara, sd_expchara), Many(staticdata::item, sd_item),
            Many(staticdata::result_code, sd_result_code), Many(staticdata::skill, sd_skill),
            Many(staticdata::skillfix, sd_skillfix), Many(staticdata::weapon, sd_weapon),
            Many(staticdata::dungeon, sd_dungeon), Many(staticdata::expplayer, sd_expplayer),
            Many(staticdata::shop, sd_shop),
            Many(staticdata::localNotification, sd_localNotification),
            Many(staticdata::battlegauge, sd_battlegauge),
            Many(staticdata::dungeonObjectText, sd_dungeonobject_text),
            Many(staticdata::SkillEffectAsset, sd_SkillEffectPrefab),
            Many(staticdata::buff, sd_buff), Many(staticdata::itemmix, sd_itemmix),
            Many(staticdata::building, sd_building),
            Many(staticdata::buildingupmessage, sd_buildingupmessage),
            Many(staticdata::crystal, sd_crystal),
            Many(staticdata::tutorialcharaselect, sd_tutorialcharaselect),
            Many(staticdata::clientText, sd_clientText), Many(staticdata::tips, sd_tips),
            Many(staticdata::charatype, sd_charatype),
            Many(staticdata::battleAttackPattern, sd_battleAttackPattern),
            Many(staticdata::item2endless, sd_item2endless), Many(staticdata::mission, sd_mission),
            Many(staticdata::exchange, sd_exchange),
            Many(staticdata::buffResistance, sd_buffResistance));
// The outermost object, of the form {"result": {"dataver": "7", "sd_item": [...]}}; other keys
// beside `result` are ignored. A missing or null `result` leaves the pointer null, which
// loadStaticData refuses. A table added to StaticDataTables needs a field of the same name in
// DATAPOOL: Many of the same record, or One of a kvm of it.
POOL_RECORD(DecodeStaticData, One(StaticDataTables, result));

}  // namespace game::earlier
