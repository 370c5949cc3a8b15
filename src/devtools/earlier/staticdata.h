/*
 * Declares one record type for each master table through POOL_RECORD, with fields but no rows or
 * logic. A bare name is a field of the default kind; Text, Texts, Ints and Int64 around a name
 * choose another, and Many nests a list of another record's rows. A nested record has to be
 * declared above its owner, as weapon_evolution is above weapon. Other links between tables are
 * plain values, such as schedule_id in arena, so the types don't check that the row exists. The
 * same field name can differ in kind from table to table.
 */
#pragma once

#include "devtools/earlier/IDataPool.h"

// The rows of the earlier game's master tables.
namespace game::earlier::staticdata {

// --- cards, weapons and items ---

POOL_RECORD(chara, ID, a_skill, Ints(active_skill), attack_spd, attribute, awake_limit,
            buffResistance, card_exp, card_type, def_atk, def_def, def_hp, def_lvlimit, def_mag,
            def_res, def_spd, denominator, evolution_chara_id, Texts(evolution_item_id),
            Ints(evolution_item_num), evolution_limit, Ints(gacha_group), gold_chest_flg,
            Text(gra_id), job, l_skill, Ints(leader_skill), max_atk, max_def, max_hp, max_lvlimit,
            max_mag, max_res, max_spd, mix_only_flag, Texts(move_text), Texts(move_text_eng),
            Ints(multiplyer), Texts(name), Texts(name_eng), rarity, sell_money, sell_orb, sex,
            Text(skilltext), Text(skilltext_eng), Texts(start_text), Texts(start_text_eng),
            Text(text), Text(text_eng), Texts(title), Texts(title_eng), up_lvlimit, zukan);
POOL_RECORD(charatype, ID, correction_atk, correction_def, correction_hp, correction_spd,
            Text(name));
POOL_RECORD(expchara, ID, exp);
// item_id and item_num are separate lists and the record doesn't tie their lengths together, so
// code that pairs them by place has to allow for one being shorter.
POOL_RECORD(expplayer, ID, deck_num, exp, friend_max, Texts(item_id), Ints(item_num),
            screen_transition);
POOL_RECORD(tutorialcharaselect, ID, chara_id, flg, Text(speech), Text(speech_eng), Text(text),
            Text(text_eng));
POOL_RECORD(testdeck, ID, Ints(chara_id), Ints(chara_lv), preset_id, Text(preset_name));
// Has to stand above weapon, which nests it. It has no ID of its own, just weapon_id; material and
// num are lists, while money is one value for the row.
POOL_RECORD(weapon_evolution, Ints(material), money, Ints(num), weapon_id);
// Carries its evolution rows inside it, so they are reached through the weapon without a search by
// weapon_id. Its stats are a single def_ set, where chara has both def_ and max_.
POOL_RECORD(weapon, ID, def_atk, def_def, def_hp, def_mag, def_res, def_spd,
            Many(staticdata::weapon_evolution, evolution), gold_chest_flg, Text(gra_id), icon_id,
            job, lv, Text(name), Text(name_eng), rarity, repair_money, sell_money, Text(text),
            Text(text_eng), type, zukan);
// ID is a bare field here, but the item_id fields of other tables are declared as Text or Texts,
// so the two need converting before they can be compared. The delivery_item_id in order is bare,
// like this ID.
POOL_RECORD(item, ID, Ints(buff_recover), building_lv, building_type, convert_item_flg,
            convert_score, gold_chest_flg, Text(gra_id), knapsack, max_possessions, Text(name),
            Text(name_eng), order_lv, point, real_money, reward_fp, reward_money, reward_player_exp,
            sell_money, Text(text), Text(text_eng), type, zukan);
// The ID is a Text, unlike the one in item, so this table is keyed by text.
POOL_RECORD(item2endless, Text(ID), Ints(dungeon_id), Ints(floor));
POOL_RECORD(extension, ID, increase, level, Ints(material), money, Ints(num), type);

// --- battles ---

POOL_RECORD(battleAttackPattern, ID, attribute, denominator, job, multiplyer, Ints(pattern),
            Text(testMessage));
POOL_RECORD(battlegauge, ID, charge, pendulum, rate, rps, timer);
// The detail fields stand in character order, so detail10 and detail11 come after detail1 and
// before detail2. Go by the name, not by the place.
POOL_RECORD(buff, ID, detail1, detail10, detail11, detail2, detail3, detail4, detail5, detail6,
            detail7, detail8, detail9, Text(effect_id), Text(gra_id), Text(name), Text(name_eng),
            priority, Text(text), Text(text_eng), turn_count, type, value);
POOL_RECORD(buffResistance, ID, Ints(type));
// attribute, job and skill_view_type are lists here; enemy has a single attribute and job, and
// skillfix a single skill_view_type.
POOL_RECORD(skill, ID, apply_for, Ints(attribute), buff, buffAddPower, Ints(cattr), Ints(cjob),
            denominator, effect_type, effectturncount, isDirect, is_setup, Ints(job), multiplyer,
            param, randend, randstart, Ints(skill_view_type), target, use_cond, useconst,
            usemultiply, userandom, value, victim_type);
// skillgra, a list, and skllgra, a single value, are two different fields one letter apart.
POOL_RECORD(skillfix, ID, add_berserk_gauge, Ints(hpop), Ints(hprhs), leader_skill_flg, limitnum,
            se, skill_effect_gra_type, skill_view_type, Ints(skilleffect), Ints(skillgra),
            Text(skillname), Text(skillname_eng), skilltype, skllgra, Text(text), Text(text_eng),
            Ints(usehpthreashold), wait_turn_enemy_skill, waitturn, waitturn_arena);
POOL_RECORD(SkillEffectAsset, ID, attribute, effectID, enemy_effect_size, Text(prefabName), se);
// gra_size_ and gra_shadow_size_ each have a multiplyer and a denominator of their own, apart from
// the plain pair, so changing one pair leaves the others as they are.
POOL_RECORD(enemy, ID, a_skill, atk, attackturn, attribute, buffResistance, def, defeat_score,
            denominator, Texts(drop_chest_item), Text(dropitemid), gra_direction, Text(gra_id),
            gra_shadow_size_denominator, gra_shadow_size_multiplyer, gra_size_denominator,
            gra_size_multiplyer, hp, Ints(item_value), job, mag, multiplyer, Text(name),
            Text(name_eng), preemptive_skill, res, spd, start_attack_turn_randend,
            start_attack_turn_randstart, switch_enemy_id, switch_hp, value, winning_rate);
POOL_RECORD(enemytbl, ID, Ints(denominator), Ints(enemyid), fix_party_flg, Ints(multiplyer));

// --- dungeons ---

POOL_RECORD(dungeon, ID, attribute, badge_flg, bgm, boss_after_talk, boss_before_talk, boss_bgm,
            boss_denominator, boss_effect, boss_multiplyer, bosstblid, bossvalue,
            Text(ceiling_normal), Text(ceiling_prefab), Text(ceiling_texture), consumeap, debug_flg,
            denominator, dungeon_id, dungeon_type, Text(dungeonname), Text(dungeonname_eng),
            Ints(enemy_move), Ints(enemy_num), Ints(enemy_table), enemylevel, enemylevel_lower,
            event_clear_num, event_type, Text(floor_normal), Text(floor_prefab),
            Text(floor_texture), floor_type, getcharaexp, getmoney, getplayerexp,
            Ints(helper_chara_id), helper_update, invisible_flg, Text(item_id), limited,
            Text(mapid), Text(mapid2), Text(mapid3), Text(mapid4), Text(mapid5), mission_type,
            multiplyer, Ints(objectid), Text(pillar_normal), Text(pillar_prefab),
            Text(pillar_texture), player_lv, Ints(portals), price, Text(recommend_item_id), seq,
            seq_event, seq_need, stage, Text(stagename), Text(stagename_eng), start_talk,
            talk_loop_flg, Text(text), Text(text_eng), Ints(treasureid), type, Text(use_item),
            Text(wall_normal), Text(wall_prefab), Text(wall_texture));
POOL_RECORD(dungeonobject, ID, action_score, Ints(denominator), gimmick_type, keyitem, limit_num,
            Ints(multiplyer), Text(objectgra), objecttext_again, objecttext_check, objecttext_dryup,
            Ints(objecttext_result), Ints(phenomenon), Ints(phenomenon_value));
POOL_RECORD(dungeonObjectText, ID, Text(button_C), Text(button_C_color), Text(button_L),
            Text(button_L_color), Text(button_R), Text(button_R_color), Text(graID), Text(message),
            Text(message_eng), objectType, size, Text(title), Text(title_eng));
// Close to dungeon, but code for one doesn't fit the other: mapid is one list instead of five
// fields, portal is single where dungeon has the list portals, and there is enemy_num_rand but no
// enemy_num. recommend_item is a list and recommend_item_id a single text.
POOL_RECORD(endlessdungeon, ID, bgm, boss_after_talk, boss_before_talk, boss_bgm, boss_denominator,
            boss_effect, boss_multiplyer, bosstblid, bossvalue, Text(ceiling_normal),
            Text(ceiling_prefab), Text(ceiling_texture), chest_point_num, denominator,
            dungeon_group, dungeon_id, enemy_num_rand, enemy_point_num, enemy_score_correction,
            Ints(enemy_table), enemylevel, enemylevel_lower, floor, Text(floor_normal),
            Text(floor_prefab), floor_score, Text(floor_texture), floor_type, is_lucky,
            Texts(mapid), multiplyer, object_point_num, Ints(objectid), Text(pillar_normal),
            Text(pillar_prefab), Text(pillar_texture), portal, portal_breaker_table,
            portal_item_table, Texts(recommend_item), Text(recommend_item_id), start_talk,
            talk_loop_flg, Text(texture), Ints(treasureid), Text(wall_normal), Text(wall_prefab),
            Text(wall_texture));
// begin and end are Int64, so don't pass them through 32-bit variables. event_type is a list here
// and a single value in dungeon.
POOL_RECORD(eventdungeon, ID, Int64(begin), dungeon_id, Int64(end), Ints(event_type), Text(name),
            Text(name_eng));
POOL_RECORD(search, ID, Int64(begin), Int64(end), getcharaexp, getmoney, Text(gra_id), Text(name),
            Text(name_eng), priority, Ints(table), Ints(table_num), time);

// --- the arena ---

POOL_RECORD(arena, ID, arena_class, Ints(attribute), awake_max, group_player_num, Ints(job),
            line_player_num, Text(name), Text(name_eng), priority, Ints(rarity), schedule_id,
            Text(text), uniq_only);
// A row has room for one item, so several rewards for one arena_id take several rows; arena_reward
// holds lists instead.
POOL_RECORD(arenabattlereward, ID, arena_id, Text(item_id), item_num, rate);
POOL_RECORD(arenanpc, ID, Ints(deck), level, Text(name), Text(name_eng));
POOL_RECORD(arenapoint, ID, point, ranking, ranking_diff);
POOL_RECORD(arenapointreward, ID, arena_point, Text(item_id), item_num);
// This and the next two have identical fields but are distinct types, so a row of one can't be
// passed where another is expected.
POOL_RECORD(arenapoint_streak, ID, point);
POOL_RECORD(arenapoint_total, ID, point);
POOL_RECORD(arenapoint_win, ID, point);
POOL_RECORD(arena_reward, ID, arena_id, grade_min_rank, Texts(item_id), Ints(item_num));
// The times of an arena are here and not in its own row, which has just schedule_id. They are
// named start_time and end_time, not begin and end as in other tables.
POOL_RECORD(arena_schedule, ID, Int64(calc_time), Int64(end_time), Int64(start_time));

// --- the town ---

POOL_RECORD(building_material, id, num);
POOL_RECORD(building, ID, Texts(building_gra), canteen_limit, chara_id, chara_limit, finish_time,
            free_build, item_mix_time_rate, knapsack_limit, lv, lv_limit_flg,
            Many(staticdata::building_material, material), Text(name), Text(name_eng), player_lv,
            release_money, role, seal_flg, slot_num, Texts(text), Texts(text_eng), type,
            upgrade_type, warehouse_limit, weapon_limit);
POOL_RECORD(buildingupmessage, ID, Text(gra_id), Text(text), Text(text_eng), type);
// Has the same fields as building_material but is its own type, and has to stand above itemmix,
// which nests it. Its id is in lower case, unlike the ID of itemmix.
POOL_RECORD(itemmix_material, id, num);
POOL_RECORD(itemmix, ID, finish_time, Text(item_id), lv,
            Many(staticdata::itemmix_material, material), priority, type, weapon_mix_flg);
POOL_RECORD(order, ID, chara_id, delivery_item_id, delivery_kind, delivery_num_rand, Text(message),
            Text(message_eng), Text(message_result), Text(message_result_eng), Text(message_title),
            Text(message_title_eng), type);
POOL_RECORD(advertising, ID, acceptance_num, advertising_num, chartboost_rate, Texts(free_item_id),
            Ints(free_item_num), Texts(free_pay_item_id), Ints(free_pay_item_num),
            free_winning_rate, interval, Texts(pay_item_id), Ints(pay_item_num), present_num,
            tapjoy_rate, vungle_rate, winning_rate);

// --- shops and the gacha ---

POOL_RECORD(shop, ID, Int64(begin), Text(confirm_text), Text(confirm_text_eng), Int64(end),
            Text(item_id), Text(name), Text(name_eng), Text(ng_text), Text(ng_text_eng), num,
            Text(ok_text), Text(ok_text_eng), price, Ints(price_list));
POOL_RECORD(exchange, ID, Int64(begin), Int64(end), Text(item_id), limit_num, Text(name),
            Text(name_eng), num, orb_num, player_lv, priority, recommend_flg, type);
// bonus_item_num is a Text, while item_num in other tables is a bare field or Ints, so it has to
// be parsed before it can be used as a number. begin and end are Int64, but begin_from_tutorial
// and end_from_tutorial are of the default kind.
POOL_RECORD(crystal, ID, Int64(begin), begin_from_tutorial, Text(bonus_item_id),
            Text(bonus_item_num), Int64(end), end_from_tutorial, Text(gra_id), list, Text(name),
            Text(name_eng), Text(platform), Text(product_id), Text(product_id_eng), rate_cost,
            rate_free, rate_free_campaign, realprice, sale);
POOL_RECORD(chargelimit, ID, limit, Text(name), Text(name_eng));
// Fields ending in 1, 2 and 3 form three sets of bonus, bonus_num, price, table and table_num. The
// price is a single value in each set and the rest are lists.
POOL_RECORD(gacha, ID, Int64(begin), Texts(bonus1), Texts(bonus2), Texts(bonus3), Ints(bonus_num1),
            Ints(bonus_num2), Ints(bonus_num3), enable_flag, Int64(end), Texts(gra_id), group,
            Ints(item_type), limit_num, loop, mission_count, Text(name), Text(name_eng), price1,
            price2, price3, priority, Ints(table1), Ints(table2), Ints(table3), Ints(table_num1),
            Ints(table_num2), Ints(table_num3), type, Text(use_item));
POOL_RECORD(gachatable, ID, Texts(chara_id), Ints(level), Ints(rate));
POOL_RECORD(gachatable2, ID, Texts(chara_id), Ints(level), Ints(rate));

// --- rewards ---

POOL_RECORD(mission, ID, Text(achievement_a), Text(achievement_i), Text(achievement_i_eng),
            Int64(begin), daily, Int64(end), initial, Texts(item_id), Ints(item_num), Text(name),
            Text(name_eng), next, progress, progress_bool, rank, seq, story_clear_flg, target,
            Text(text), Text(text_eng), Text(type));
POOL_RECORD(loginbonus, ID, Int64(begin), chara_id, comeback_num, Int64(end), Texts(item_id),
            Ints(item_num), Text(name), Text(name_eng), next, Texts(text), Texts(text_eng), type);
// Holds the item's name in the row beside its item_id, so a new name in item doesn't change the
// one here.
POOL_RECORD(invite, ID, invite_num, Text(item_id), Text(item_name), Text(item_name_eng), item_num);
// Has two periods, begin to end and begin_eng to end_eng, where the other tables with a period
// have one.
POOL_RECORD(serial, ID, Text(banner_id), Int64(begin), Int64(begin_eng), Int64(end), Int64(end_eng),
            Texts(item_id), Ints(item_num), max_acceptable, Text(message), Text(message_eng),
            Text(name), Text(name_eng));

// --- texts and notices ---

POOL_RECORD(banner, ID, Int64(begin), Texts(display), enable_flag, Int64(end), Text(gra_id),
            Text(link), linkcondition, Text(memo), Text(name), Text(name_eng), priority, tag);
POOL_RECORD(clientText, ID, Text(message), Text(message_eng), Text(title), Text(title_eng));
POOL_RECORD(help, ID, Text(message), Text(message_eng), Text(subtitle), Text(subtitle_eng),
            Text(title), Text(title_eng));
POOL_RECORD(localNotification, ID, Text(text), Text(text_eng), Text(title), Text(title_eng), type,
            value, value2);
// Keyed by a Text ID, as result_code is; clientText and help have a bare ID.
POOL_RECORD(message, Text(ID), Text(text), Text(text_eng));
POOL_RECORD(news, ID, Int64(begin), Int64(end), priority, Text(text), Text(text_eng));
POOL_RECORD(ngword, ID, Text(ngWord), Text(ngWord_eng));
POOL_RECORD(result_code, Text(ID), Text(button), Text(message), Text(message_eng), Text(moveScreen),
            Text(name), Text(name_eng), Text(title), Text(title_eng));
POOL_RECORD(screendata, ID, Text(prefab_name), Text(screen_name));
// text_e is not text_eng, and title_e is not title_eng: both forms are separate fields of one row.
POOL_RECORD(tips, ID, chara_id, Text(gra_id), step_flg, Text(text), Text(text_e), Text(text_eng),
            Text(text_j), Text(title), Text(title_e), Text(title_eng), Text(title_j));

}  // namespace game::earlier::staticdata
