#pragma once

#include <string_view>

#include "net/RpcMethod.h"

namespace game {

// Everything that the game server can be asked for, with the arguments that the caller gives. Where
// none are named, there are none, or the method knows them itself.
class RpcCatalogue {
    static constexpr auto NoMask = RpcMethod::NoMask, WithMask = RpcMethod::WithMask,
                          Unasked = RpcMethod::Unasked;

    // What a method does before it is queued: gives its arguments, or forgets what is asked for
    // anew.
    template <int... kNumbers>
    static void fixed(RpcArguments& arguments) {
        arguments = {std::to_string(kNumbers)...};
    }
    static void nothing(RpcArguments& arguments) { arguments = {std::nullopt}; }
    static void world(RpcArguments& arguments);
    static void homeInfo(RpcArguments& arguments);
    static void forgetFriendships(RpcArguments& arguments);
    static void allPresents(RpcArguments& arguments);
    static void allMessages(RpcArguments& arguments);
    static void forgetGuilds(RpcArguments& arguments);
    static void forgetGuildRequest(RpcArguments& arguments);
    static void ownGuild(RpcArguments& arguments);

public:
    // clang-format off
    // --- account, home, profile and chat ---
    static constexpr RpcMethod
        callUserCreate{"city/create", WithMask, world},
        callLogin{"city/login", WithMask, world},
        callWorldList{"city/world", WithMask},
        callSNSJoin{"city/snsjoin", WithMask},  // "twitter:" or "line:" and the user's id there
        callSNSJoinDelete{"city/snsdisjoin", WithMask},  // the same
        callSNSTakeOver{"city/snslogin", WithMask},  // the same
        callHomeInfo{"home/info", WithMask, homeInfo},
        callTutorialStepSave{"city/tutorialstep", NoMask},  // step
        callTutorialAllSkip{"city/tutorialstep", NoMask, fixed<99999>},
        callChatGetInteractUser{"city/friendship_info", NoMask, forgetFriendships},  // players
        callInputCheck{"misc/input_check", WithMask},  // name
        callPlayerNameChange{"misc/name_change", WithMask},  // name
        callPlayerMessageChange{"misc/introduce_change", WithMask},  // message
        callChangeAutoSell{"misc/auto_sale_settings", WithMask},  // flags, as texts
        callChangeNotification{"misc/push_notification_settings", WithMask},
        callChatNow{"misc/chat_now", NoMask, fixed<0>},
        callChatBlockON{"chat/blacklist_add", NoMask},  // player
        callChatBlockOFF{"chat/blacklist_remove", NoMask};  // player

    // --- characters and teams ---
    static constexpr RpcMethod
        callGetHaveVessamorList{"agent/inventry", WithMask, fixed<0>},
        callSetFavorite{"agent/favorite", WithMask},  // character
        callExecutionVessamorIkusei{"agent/eatexp", WithMask},  // character, item and count of each
        callExecutionVessamorKakusei{"agent/awakening", WithMask},  // character
        callLevelUpdate{"agent/level_update", WithMask, fixed<0>},
        callAgentBindPieces{"agent/bind_pieces", NoMask},  // piece
        callSetEquipBuilding{"agent/attach", WithMask},  // character, slot, equipment
        callUnsetEquipBuilding{"agent/detach", WithMask},  // character, equipment
        callAutoEauip{"agent/attach_all", WithMask},  // character, equipment of 9 slots
        callGetHenseiData{"agent/teams", WithMask, fixed<0>},
        callSetHenseiMember{"agent/setteam", WithMask},  // team from 1, position, character
        callUnsetHenseiMember{"agent/unsetteam", WithMask},  // team, character
        callSetTeamMember{"agent/suggest", WithMask};  // team

    // --- jewels, equipment and warehouse ---
    static constexpr RpcMethod
        callAutoJewel{"jewel/attachbulk", WithMask},  // character, jewels as texts
        callJewelCombine{"jewel/mix", WithMask},  // jewel, level after, count used
        callJewelAttach{"jewel/attach", WithMask},  // character, slot, jewel as text
        callJewelDetach{"jewel/detach", WithMask},  // character, slot
        callCombineParts{"equip/combine_parts", WithMask},  // a piece for each combine
        callEquipOmikujiExcute{"molding/molding", WithMask},  // equipment
        callGetEquipOmikujiMolding{"molding/molding", WithMask},
        callGetEquipOmikujiList{"molding/molding_equips", WithMask, fixed<0>},
        callEquipList{"depot/equip_list", WithMask, fixed<0>},
        callItemList{"depot/item_list", WithMask, fixed<0>},
        callPieceList{"depot/piece_list", WithMask, fixed<0>},
        callItemSell{"depot/item_sell", WithMask},  // item, count
        callItemsSell{"depot/items_sell", WithMask},  // pieces as texts, each its count
        callEquipExtension{"depot/extension", WithMask},
        callItemConsumed{"Depot/item_use", WithMask};

    // --- battles ---
    static constexpr RpcMethod
        callGetStageList{"battle/stage_list", WithMask, fixed<0>},
        callGetStageListNoMask{"battle/stage_list", NoMask, fixed<0>},
        callBattlePass{"battle/pass", Unasked, fixed<0, 0>},
        callFastQuest{"battle/pass", WithMask},  // kind, its value
        callAddBossbattle{"battle/add_bossbattle", WithMask},  // 1 or 0, crystals or ticket, count
        callBossSoutou{"battle/start", NoMask},  // stage, item count, 1
        callRaidBattleStart{"battle/raid_start", NoMask},
        callRaidBattleEnd{"battle/raid_end", NoMask};

    // --- events ---
    static constexpr RpcMethod
        callPvpInfoList{"pvp/pvp_top", WithMask, fixed<0>},
        callPvpInfoListNoMask{"pvp/pvp_top", NoMask, fixed<0>},
        callPvpReserveBattle{"pvp/pvp_preparation", NoMask},
        callPvpShopList{"pvp/get_pvp_point_exchange_items", NoMask, fixed<0>},
        callPvpShopPurchaseProduct{"pvp/pvp_point_exchange", NoMask},  // player, item, 1
        callRaidBossInfoList{"raid/info_all", WithMask},
        callRaidBossInfoUpdate{"raid/info", WithMask},
        callRaidMarshaling{"raid/marshaling", NoMask},  // raid
        callRaidBossGetReward{"raid/reward_receipt", WithMask},  // raid
        callRaidAssist{"raid/assist", WithMask},  // 0; or raid, kind; or kind
        callRaidInsert{"__raid/insert", NoMask, fixed<201>},
        callGetGvgState{"gvg/state", WithMask, fixed<0>},
        callGvgTopview{"gvg/topview", WithMask, nothing},
        callGvgSpotview{"gvg/spotview", WithMask, fixed<4>},
        callGvgUnionEntry{"gvg/union_entry", WithMask},
        callGvgAgentPut{"gvg/agent_put", WithMask},
        callGvgsvSeasonStart{"gvgsv/season_start", WithMask},
        callGvgsvSeasonMatchmake{"gvgsv/season_matchmake", WithMask},
        callGvgsvNextChapter{"gvgsv/next_chapter", WithMask},
        callThanksGiving{"thanks/giving", NoMask};

    // --- shops and gacha ---
    static constexpr RpcMethod
        callGetAllProductList{"shop/get_all_list", NoMask, fixed<0>},
        callPurchaseProduct{"shop/in_app_purchase", NoMask},  // receipt; or 0
        callBuyShopItem{"shop/buy_item", WithMask},  // product, item paid, price, count
        callUpdateProducts{"shop/bzr_refresh", WithMask},  // item paid, price
        callMaterialExchange{"shop/buy_for_material", WithMask},  // product, price, count
        callGachaCurrent{"gacha/current", NoMask},
        callGachaExecution{"gacha/lot_gacha", NoMask};  // gacha, draws, item paid, price

    // --- presents and missions ---
    static constexpr RpcMethod
        callPresentGetList{"presentbox/list", WithMask, fixed<0>},
        callPresentReceiveOne{"presentbox/receipts", WithMask},  // present
        callPresentListReceiveAll{"presentbox/receipts", WithMask, allPresents},
        callMessageListReceiveAll{"presentbox/receipts", WithMask, allMessages},
        callGetMissionList{"mission/enumerate", WithMask, fixed<0>},
        callMissionRewardReceiveOne{"mission/get", WithMask},  // mission
        callMissionRewardReceiveAll{"mission/get", WithMask},  // missions
        callMissionActiveDegreeRewardReceiveOne{"mission/get", WithMask},  // reward
        callMissionActiveDegreeRewardReceiveAll{"mission/get", WithMask},
        callMissionGetDailyReward{"mission/get_dailyreward", WithMask};

    // --- guilds ---
    static constexpr RpcMethod
        callGetGuildHome{"union/home", NoMask, forgetGuilds},
        callGetGuildDetail{"union/detail", NoMask, forgetGuilds},  // guild
        callGetGuildSuggest{"union/suggest", NoMask},
        callGuildJoinRequest{"union/approach", NoMask, forgetGuildRequest},  // guild
        callGuildJoinRequestCancel{"union/backdown", NoMask},  // guild
        callGuildLeave{"union/leave", NoMask, ownGuild},
        callGuildCreate{"unionadm/create", NoMask},  // name
        callGetGuildMembers{"unionadm/members", NoMask},  // guild
        callGetGuildSubmitList{"unionadm/requests", NoMask},  // guild
        callSetGuildRule{"unionadm/set_rule", NoMask},  // guild, 0, mode
        callGetGuildInviteComment{"unionadm/set_introduction", NoMask},  // guild, text
        callGuildAccept{"unionadm/accept", NoMask},  // guild, player
        callGuildReject{"unionadm/reject", NoMask},  // guild, player
        callGuildPromoteSub{"unionadm/promote_sub", NoMask},  // guild, player, role
        callGuildKick{"unionadm/kick", NoMask};  // guild, player

    // --- without a method of their own; each gives the list of equipment ---
    static constexpr const char* DUMMYCALLAPI = "depot/equip_list";
    static constexpr RpcMethod
        callHogeHogeLoadScene{DUMMYCALLAPI, WithMask},
        callPurchaseChallengeRights{DUMMYCALLAPI, WithMask},
        callConsumeChallengeTickets{DUMMYCALLAPI, WithMask},
        callCharaGet{DUMMYCALLAPI, WithMask},
        callGetCharaInfo{DUMMYCALLAPI, WithMask},
        callMenberAdd{DUMMYCALLAPI, WithMask},
        callMenberRemove{DUMMYCALLAPI, WithMask},
        callPaidStoneConsumed{DUMMYCALLAPI, WithMask},
        callRaidBossSyutugeki{DUMMYCALLAPI, WithMask},
        callRaidBossSupportRequestReady{DUMMYCALLAPI, WithMask},
        callRaidBossResult{DUMMYCALLAPI, WithMask},
        callEntryGvg{DUMMYCALLAPI, WithMask},
        callGetLeftBattleResult{DUMMYCALLAPI, WithMask},
        callGetBaseJson{DUMMYCALLAPI, WithMask},
        callEquipMakeChangeFree{DUMMYCALLAPI, NoMask},
        callEquipMakeChange{DUMMYCALLAPI, NoMask},
        callEquipMakeFree{DUMMYCALLAPI, NoMask},
        callEquipMake{DUMMYCALLAPI, NoMask},
        callGetGuildLoginReward{DUMMYCALLAPI, NoMask},
        callCampaignInformation{DUMMYCALLAPI, NoMask};
    // clang-format on

    // Whether it changes nothing, so that its order among others doesn't matter.
    static bool onlyTells(std::string_view method);
};

}  // namespace game
