/*
 * Declares the records into which the earlier server's JSON replies are mapped. A POOL_RECORD
 * names a type and its fields, jsonrpc_client's mapper fills them by that description, and the
 * results hang below DATAPOOL::root. A bare name is a 32-bit integer, flags and times included;
 * One is a single nested record, Many a list of them, and the other wrappers give texts, 64-bit
 * numbers and plain lists. A record must stand below those it holds. A reply member that doesn't
 * fit leaves its field as it was, so a wrong type here can show as an old or default value.
 */
#pragma once

#include "devtools/earlier/staticdata.h"

// What the earlier server tells of a player and her session.
namespace game::earlier {

// --- pairs of arrays: a value belongs to the id of the same index ---

POOL_RECORD(tuple_inta_inta, Ints(ids), Ints(values));
// The index links the two lists: ids "a" and "b" with values 3 and 1 give "b" the 1. They are
// separate fields, so their lengths can differ, and a reader has to stay within both.
POOL_RECORD(tuple_stringa_inta, Texts(ids), Ints(values));

// --- the player and what she has ---

POOL_RECORD(pc, Text(name), ap_time, bp_time, ap_max, ap_excess, real_money_point,
            real_money_point_free, real_money_point_cost, coin, shop_point, infinity_point, level,
            exp, mission_reward, chara_num_max, weapon_num_max, material_num_max, friend_num_max,
            storage_num_max, current_deck, friendship_point, friend_request_num, arena_id,
            arena_lose, arena_point, arena_rank, arena_win, arena_streak_win, arena_total_win,
            last_arena_id, last_arena_point, last_arena_rank, arena_ticket_max, arena_ticket_num,
            shuffle_ticket_max, shuffle_ticket_num, arena_left_battle, arena_combo_time, progress,
            tutorial, tutorial2, Text(invite_code), visitors_num, next_streak_num,
            next_streak_point, next_loginbonus_time, combo_bonus_rate, current_combo);
POOL_RECORD(mypage_t, friend_request, present_received, mission_available, login_bonus_available,
            present_min_expire, mission_guide_flag);
POOL_RECORD(transfer_t, Text(code), Text(password));
POOL_RECORD(transfer_info_t, Text(id), Text(name), level, last_login_time, Text(uuid));
POOL_RECORD(item_t, Text(item_id), num);
POOL_RECORD(chara_t, id, chara_id, level, exp, awake, Ints(equip), hp, atk, def, mag, res, spd, fav,
            type, m_hp, m_atk, m_def, m_spd, immutable);
POOL_RECORD(weapon_t, id, weapon_id, fav, broken);
// `friend` is a C++ keyword, so the member is friend_ and the reply's name is given beside it.
// protocol::chara::setDeck sends a deck's four values in this same order.
POOL_RECORD(deck_t, deck_id, Ints(deck), leader, Renamed(friend_, "friend"));

// --- rewards and notices ---

POOL_RECORD(mission_t, type, progress, achieved, One(staticdata::mission, data), hidden);
POOL_RECORD(achievement_t, Text(a), Text(i));
POOL_RECORD(friend_bonus_t, friend_num, guest_num, point);
POOL_RECORD(login_bonus_t, Text(today), Text(tomorrow), One(item_t, item), Many(item_t, sheet),
            item_index, type, chara_id);
// The id is Int64 because a bare field would hold just 32 bits; protocol::present::getPresent
// takes it back in the same width.
POOL_RECORD(present_t, Int64(id), create_time, expire_time, Text(item_id), item_num, chara_type,
            Text(message));
POOL_RECORD(present_log_t, create_time, Text(item_id), item_num, Text(message));
POOL_RECORD(news_t, id, begin, end, Text(text));
POOL_RECORD(ticker_t, id, begin, end, Text(text), Text(display));
POOL_RECORD(banner_t, id, begin, end, Text(name), Text(link), linkcondition, Text(gra_id),
            Text(screen_id), screen_tab, screen_group);

// --- battles ---

POOL_RECORD(rnd_seed_t, Ints(seeds));
POOL_RECORD(btl_char_t, char_id, attribute, type, hp, maxhp, atk, def, mag, res, spd, Ints(skill),
            awake, level, buff_resistance);
// `type_t` is a field here, not a type. The three opt_item lists are separate fields, so nothing
// in the record keeps their lengths equal.
POOL_RECORD(btl_formation_t, type_t, Ints(slot), Texts(opt_item_id), Ints(opt_item_num),
            Ints(opt_item_seq));
POOL_RECORD(btl_data_t, req_type, One(rnd_seed_t, rnd_seed), Many(btl_char_t, btl_chars),
            One(btl_formation_t, player_form), One(btl_formation_t, enemy_form));
POOL_RECORD(btl_request_data_t, One(btl_data_t, btl_data), Many(staticdata::skill, skill_list),
            Many(staticdata::skillfix, skillfix_list));

// --- dungeons ---

POOL_RECORD(map_obj, id, type, value, Text(item_id), item_num, item_seq, text, action_score,
            object_id);
POOL_RECORD(map_export_attribute_t, x, y, Many(map_obj, objects), Text(gra), text_check, text_again,
            text_dryup, gimmick_type, keyitem);
POOL_RECORD(treasure_t, One(item_t, item), treasuretype, objectgra);
// Carries characters, one player formation and a list of enemy formations, so it repeats parts of
// btl_data_t without containing one; btl_data_t has a single enemy formation. Stored items and
// weapons come as records, stored characters as plain texts.
POOL_RECORD(quest_map_t, One(rnd_seed_t, rnd_seed), width, height, Text(texture), portal_offset,
            Many(map_export_attribute_t, map_attr), Many(map_obj, portal_bonus),
            Many(btl_char_t, players), Many(btl_char_t, enemies), One(btl_formation_t, player_form),
            Many(btl_formation_t, enemy_form), battle_result_id, event_type,
            Many(item_t, storage_items), Many(weapon_t, storage_weapons), Texts(storage_charas),
            floor, Text(scenario_start), Text(scenario_boss_before), Text(scenario_boss_after),
            boss_effect, Text(ceiling_prefab), Text(ceiling_texture), Text(ceiling_normal),
            Text(floor_prefab), Text(floor_texture), Text(floor_normal), Text(wall_prefab),
            Text(wall_texture), Text(wall_normal), Text(pillar_prefab), Text(pillar_texture),
            Text(pillar_normal), floor_type, floor_score, enemy_score_correction, next_is_portal,
            is_last, bgm, boss_bgm, is_lucky);
POOL_RECORD(quest_state_t, hp, Ints(skill_num));
POOL_RECORD(quest_available_t, id, status, begin, end, event_type, event_end, portal,
            last_play_floor);
POOL_RECORD(quest_helper_t, Text(id), level, Text(name), time, One(chara_t, chara), Ints(equip),
            state, point);
POOL_RECORD(dungeon_progress_t, friend_ranking, new_score, new_floor, floor, score, score_sum);
POOL_RECORD(enemy_t, Ints(id), Ints(drop));
// `item_id` is a number here, whereas item_t, present_t and map_obj have it as text, so the two
// can't be compared directly.
POOL_RECORD(object_t, type, effect, item_id, item_num);
POOL_RECORD(search_state_t, id, begin, end);

// --- the arena ---

POOL_RECORD(arena_reward_t, grade_min_rank, Texts(item_id), Ints(item_num));
// pointup_chara_rate is a list, while paramup_rate and pointup_rate are single numbers.
POOL_RECORD(arena_t, ID, Text(name), start_time, end_time, is_joined, Ints(grade_min_rank),
            Many(arena_reward_t, reward_disp_list), Many(arena_reward_t, total_reward_disp_list),
            Ints(paramup_job), Ints(paramup_attr), Ints(paramup_type), paramup_rate, Ints(pointup),
            pointup_rate, Ints(pointup_chara), Ints(pointup_chara_rate), Text(gra_id),
            coin_item_id);
// This row also serves the rankings, both those in arena and the five lists of endless_rank_t, so
// a field changed here changes them too.
POOL_RECORD(arena_battle_list_t, Text(id), level, Text(name), One(chara_t, chara), arena_rank,
            is_win, is_battled, point, total_atk, total_hp, score, rank_before);
// next and before are whole arena_t records of their own, not positions in list. protocol::arena
// is a different type, the one that sends the requests.
POOL_RECORD(arena, Many(arena_t, list), countdown_mode, countdown_time,
            Many(arena_battle_list_t, ranking_top), Many(arena_battle_list_t, ranking_self),
            One(arena_t, next), One(arena_t, before));
POOL_RECORD(arena_result, Ints(base_point), Ints(base_pointup), streak_win_bonus, total_win_bonus,
            win_bonus, combo_bonus_rate, total_point, Texts(reward_item_id), Ints(reward_item_num),
            Texts(point_reward_item_id), Ints(point_reward_item_num), Ints(point_reward_point),
            chain_bonus, total_win_bonus_num, streak_win_bonus_num, current_combo);

// --- the endless tower ---

POOL_RECORD(mugen_floor_t, floor, Texts(item));
POOL_RECORD(mugen_lobby_t, Many(mugen_floor_t, available_floors), floor, score);
POOL_RECORD(mugen_player_t, Text(id), One(chara_t, leader_chara), Text(name), floor, score, level,
            Text(message));
POOL_RECORD(endless_rank_t, Many(arena_battle_list_t, score_rank),
            Many(arena_battle_list_t, floor_rank), Many(arena_battle_list_t, treasure_rank),
            Many(arena_battle_list_t, total_score_rank), Many(arena_battle_list_t, kill_rank));

// --- the gacha ---

POOL_RECORD(box_gacha_t, Ints(special_ids), Ints(special_nums), Ints(special_rest),
            Ints(rarity_nums), Ints(rarity_rest));
POOL_RECORD(stepup_t, current_step, Text(message));
// gra_id is a list of numbers here but a text in gacha_group_t, arena_t and banner_t.
POOL_RECORD(gacha_t, ID, group, begin, end, Text(name), type, price, Text(use_item), Ints(gra_id));
POOL_RECORD(gacha_group_t, Many(gacha_t, list), One(box_gacha_t, box), One(stepup_t, stepup), type,
            Text(gra_id), Text(message));
POOL_RECORD(gacha_info_t, Many(gacha_group_t, groups), sns_available);
// It has no fields, so nothing of a reply can be stored in it.
POOL_RECORD(gacha_report_t);
// rate is text, unlike the numeric rates in arena_t and town_ads_t, so it must be converted before
// any calculation.
POOL_RECORD(gacha_lineup_rarity_t, rarity, Texts(items), Text(rate));
POOL_RECORD(gacha_lineup_t, ID, Many(gacha_lineup_rarity_t, list));
POOL_RECORD(gacha_result_t, ID, Text(type), Texts(items), Ints(chara_id), Ints(new_items),
            Text(use_item), use_num, One(tuple_stringa_inta, bonus));

// --- shops ---

POOL_RECORD(shop_t, ID, price, num, buy_today, Text(item_id), Text(name), begin, end, Text(ng_text),
            Text(ok_text), Text(confirm_text));
// data is a whole row of the crystal table, not an id into it; mission_t holds its row the same
// way.
POOL_RECORD(charge_t, One(staticdata::crystal, data), available);
POOL_RECORD(receipt_t, Text(transaction_id), Text(product_id), end_status);

// --- the town ---

POOL_RECORD(mix_t, id, num);
// The two line-ups are bought from differently: protocol::town::BuyShopItem sends a refresh time
// with the index, BuyShopInfinityItem sends the index without one.
POOL_RECORD(town_building_t, id, next_id, type, level, open_time, Many(mix_t, mix), mix_begin,
            Many(item_t, store_lineup), Many(item_t, infinity_lineup), store_refresh_time);
POOL_RECORD(town_object_t, id, ad_flag, used_flag, Text(item_id), item_num);
POOL_RECORD(town_ads_t, vungle_rate, tapjoy_rate, chartboost_rate, interval_time, update_time);
// protocol::town accepts, deletes and reloads an order by its id; data_id is a separate number.
POOL_RECORD(town_order_t, id, Many(item_t, need_items), reward_exp, reward_money, reward_fp,
            Text(message), Text(message_title), reload, type, Text(message_result), chara_id,
            data_id);

}  // namespace game::earlier
