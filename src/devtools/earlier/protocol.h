/*
 * Turns typed calls into the earlier server's methods: an operation packs its arguments into JSON
 * and hands them, with a fixed method name and the callback, to invoke of request_0. Params travel
 * by position, so the order inside list() and the choice between a bare value and a list of one
 * are part of the contract with the server. Nothing is returned to the caller: by jsonrpc_client's
 * rules a reply is merged into DATAPOOL::root before the callback hears of success. The structs
 * add no state of their own and just group the operations.
 */
#pragma once

#include "devtools/earlier/request_0.h"

// One operation for each method of the earlier server. Outcomes go to `callback`; see
// jsonrpc_client.h.
namespace game::earlier::protocol {

// Fights against other players, and the rankings.
struct arena : request_0 {
    // Operations without an argument leave the params to invoke, unlike user::getUserData, which
    // passes an empty list outright.
    static void getInfo(Component* callback) { invoke("Arena/getInfo", callback); }
    // Arenas go by number, like ID in arena_t, whereas battle takes a Text id such as
    // arena_battle_list_t carries; the two kinds of id don't mix.
    static void joinArena(std::int32_t arenaID, Component* callback) {
        invoke("Arena/join", callback, arenaID);
    }
    static void rejoinArena(Component* callback) { invoke("Arena/rejoin", callback); }
    static void getBattleList(Component* callback) { invoke("Arena/getBattleList", callback); }
    static void battle(const Text& pcID, Component* callback) {
        invoke("Arena/battle", callback, pcID);
    }
    static void shuffleBattleList(Component* callback) {
        invoke("Arena/shuffleBattleList", callback);
    }
    static void ranking(Component* callback) { invoke("Arena/ranking", callback); }
    static void mugenRanking(Component* callback) { invoke("Quest/endlessRanking", callback); }
};

// Cards and decks.
struct chara : request_0 {
    // Deck 3 with cards 10 and 11, leader 10 and friend 0 becomes [3, [10, 11], 10, 0]. The cards
    // stay one nested list, so the places after them don't shift with their number.
    static void setDeck(std::int32_t deck_id, const Ints& card_seq, std::int32_t leader,
                        std::int32_t friend_, Component* callback) {
        invoke("Card/setDeck", callback, list(deck_id, card_seq, leader, friend_));
    }
    static void setArenaDeck(std::int32_t deck_id, const Ints& card_seq, std::int32_t leader,
                             Component* callback) {
        // The server still gets four values. The last place, which setDeck fills from friend_, is
        // always 5 here, so callers can't choose it.
        invoke("Card/setArenaDeck", callback, list(deck_id, card_seq, leader, 5));
    }
    static void mixChara(std::int32_t baseChara, const Ints& matChara, Component* callback) {
        invoke("Card/mixCard", callback, list(baseChara, matChara));
    }
    static void useItem(std::int32_t charaID, const Text& item_id, std::int32_t num,
                        Component* callback) {
        // The item goes as text with an "it" prefix: "5" becomes "it5", and a null id just "it".
        // Pass the id without the prefix, or it is doubled.
        invoke("Card/useItem", callback, list(charaID, "it" + item_id.value_or(""), num));
    }
    // The outer list has one element, the list of cards: 4 and 6 give [[4, 6]]. Without list() the
    // ids themselves would become the params. weapon::sell and weapon::repair have the same shape.
    static void sellChara(const Ints& charaList, Component* callback) {
        invoke("Card/sell", callback, list(charaList));
    }
    static void setFavoite(std::int32_t chara, std::int32_t favorite, Component* callback) {
        invoke("Card/setFavorite", callback, list(chara, favorite));
    }
    static void setEvolution(std::int32_t charaID, Component* callback) {
        invoke("Card/evolution", callback, charaID);
    }
};

// Receipts of the store.
struct charge : request_0 {
    static void saveReceiptIOS2(const Text& /*receipt*/, Component*) {}  // sends nothing
    static void saveReceiptAndroid(const Text& purchaseJson, const Text& signature,
                                   Component* callback) {
        // Both go as text. A signature holds just for the exact characters that were signed, so
        // the JSON mustn't be parsed and written anew on the way.
        invoke("Charge/saveReceiptAndroid", callback, list(purchaseJson, signature));
    }
    static void reflectReceipt(Component* callback) {
        invoke("Charge/reflectReceiptAndroid", callback);
    }
};

// What is bought for orbs.
struct exchange : request_0 {
    static void getIndex(Component* callback) { invoke("Exchange/index", callback); }
    // This is a purchase, not a query, whatever its name suggests: the id goes to Exchange/buy.
    static void getItem(std::int32_t id, Component* callback) {
        invoke("Exchange/buy", callback, id);
    }
};

// Friends and invitations.
struct friend_ : request_0 {
    // Players go by a Text id in this group, except in find, which takes a name, and
    // entryInviteCode, which takes a code.
    static void sendRequest(const Text& pcID, Component* callback) {
        invoke("Friend/sendRequest", callback, pcID);
    }
    static void getRequestList(Component* callback) { invoke("Friend/listRequest", callback); }
    static void removeRequest(const Text& pcID, Component* callback) {
        invoke("Friend/removeRequest", callback, pcID);
    }
    static void acceptRequest(const Text& pcID, Component* callback) {
        invoke("Friend/acceptRequest", callback, pcID);
    }
    static void getListFriend(Component* callback) { invoke("Friend/listFriend", callback); }
    static void removeFriend(const Text& pcID, Component* callback) {
        invoke("Friend/removeFriend", callback, pcID);
    }
    static void entryInviteCode(const Text& inviteCode, Component* callback) {
        invoke("Friend/inviteCode", callback, inviteCode);
    }
    static void find(const Text& name, Component* callback) {
        invoke("Friend/find", callback, name);
    }
};

// Draws.
struct gacha : request_0 {
    static void getGachaList(Component* callback) { invoke("Gacha/index", callback); }
    // num is sent even when it is 1: gacha 12 then gives [12, 1].
    static void execGacha(std::int32_t gachaID, std::int32_t num, Component* callback) {
        invoke("Gacha/exec", callback, list(gachaID, num));
    }
    static void getGachatLineUp(std::int32_t gachaID, Component* callback) {
        invoke("Gacha/lineup", callback, gachaID);
    }
    static void resetBoxGacha(std::int32_t gachaID, Component* callback) {
        invoke("Gacha/resetBox", callback, gachaID);
    }
};

// Materials.
struct item : request_0 {
    // The material is a plain number here, not the "it" text that chara::useItem builds.
    static void sell(std::int32_t material_id, std::int32_t sell_num, Component* callback) {
        invoke("Material/sell", callback, list(material_id, sell_num));
    }
};

// Missions and their rewards.
struct mission : request_0 {
    static void MissionIndex(Component* callback) { invoke("Mission/index", callback); }
    // Takes the type of a mission; mission_t has a type but no id of its own.
    static void MissionAccept(std::int32_t missionType, Component* callback) {
        invoke("Mission/accept", callback, missionType);
    }
};

// The present box.
struct present : request_0 {
    static void getList(Component* callback) { invoke("Present/index", callback); }
    // The id is 64 bits wide like the one in present_t; a narrower parameter would cut large ids.
    // It goes in a list of one, whereas single numbers elsewhere in these structs go bare.
    static void getPresent(std::int64_t id, Component* callback) {
        invoke("Present/accept", callback, list(id));
    }
    static void getPresentAll(Component* callback) { invoke("Present/acceptAll", callback); }
};

// Codes that give something.
struct serial : request_0 {
    static void getSerialList(Component* callback) { invoke("Serial/index", callback); }
    // The callback comes first here, not last as in the other operations; the params are still the
    // id and then the code.
    static void execSerial(Component* callback, std::int32_t serialID, const Text& serialCode) {
        invoke("Serial/accept", callback, list(serialID, serialCode));
    }
};

// What is bought for crystals, and the crystals themselves.
struct shop : request_0 {
    static void getProductList(std::int32_t ageType, Component* callback) {
        invoke("Charge/getProductListAndroid", callback, ageType);
    }
    static void recoveryAP(std::int32_t buy_today, Component* callback) {
        // The leading 1 is fixed, so buy_today 2 gives [1, 2]. recoveryBP has a method of its own
        // and sends buy_today bare.
        invoke("Shop/buy", callback, list(1, buy_today));
    }
    static void recoveryBP(std::int32_t buy_today, Component* callback) {
        invoke("Shop/buyBP", callback, buy_today);
    }
    static void GetShopList(Component* callback) { invoke("Shop/listPrice", callback); }
};

// Master tables and scenarios.
struct staticdata : request_0 {
    // The tables go as one nested list, so "a" and "b" give [["a", "b"]]. The overload for a
    // single name sends it bare, which isn't the same as a list of one.
    static void enumerate(const Texts& table_names, Component* callback) {
        invoke("SD/enumerate", callback, list(table_names));
    }
    static void enumerate(const Text& table_name, Component* callback) {
        invoke("SD/enumerate", callback, table_name);
    }
    // user::GetChacterSelectData calls the same server method with a list of ids, so a change to
    // its reply touches both.
    static void tutorial(Component* callback) { invoke("SD/tutorial", callback); }
    static void tutorialScenario(std::int32_t id, Component* callback) {
        invoke("SD/getScenario", callback, id);
    }
};

// Buildings, their work, orders and advertisements.
struct town : request_0 {
    static void Index(Component* callback) { invoke("Town/index", callback); }
    static void BuyMaterial(const Ints& itemIDList, const Ints& itemCountList,
                            Component* callback) {
        JsonList data = pairs(itemIDList, itemCountList);
        // The length is always the sum of both lists, so 1 id and 3 counts give 4 elements, with
        // null in the places that pairs() didn't fill.
        data.resize(itemIDList.size() + itemCountList.size());  // null for surplus counts
        invoke("Town/buyMaterial", callback, std::move(data));
    }
    static void BuildStart(std::int32_t buildingType, std::int32_t needcrystals,
                           Component* callback) {
        invoke("Town/buildStart", callback, list(buildingType, needcrystals));
    }
    static void BuildInstant(std::int32_t buildingType, std::int32_t crystal, Component* callback) {
        invoke("Town/buildInstant", callback, list(buildingType, crystal));
    }
    static void MixStart(std::int32_t itemMixID, Component* callback) {
        invoke("Town/mixStart", callback, itemMixID);
    }
    // This isn't MixStart with a default: it calls another method, and its params are a list even
    // when num is 1.
    static void MixStartNum(std::int32_t itemMixID, std::int32_t num, Component* callback) {
        invoke("Town/mixStartNum", callback, list(itemMixID, num));
    }
    static void BuyAndMixStart(std::int32_t itemMixID, const Ints& itemIdList,
                               const Ints& itemCountList, Component* callback) {
        // The pairs stay one nested value behind the mix id, and they aren't padded with null as
        // in BuyMaterial.
        invoke("Town/buyAndMixStart", callback, list(itemMixID, pairs(itemIdList, itemCountList)));
    }
    static void MixInstant(std::int32_t buildingType, Component* callback) {
        invoke("Town/mixInstant", callback, buildingType);
    }
    static void MixAccept(std::int32_t buildingType, Component* callback) {
        invoke("Town/mixAccept", callback, buildingType);
    }
    static void OrderAccept(std::int32_t id, Component* callback) {
        invoke("Town/orderAccept", callback, id);
    }
    static void OrderDelete(std::int32_t id, Component* callback) {
        invoke("Town/orderDelete", callback, id);
    }
    static void OrderReload(std::int32_t id, Component* callback) {
        invoke("Town/orderReload", callback, id);
    }
    // The refresh time stands between building and index: building 2, time 500 and index 0 give
    // [2, 500, 0]. BuyShopInfinityItem has no time, so its index moves up to second place.
    static void BuyShopItem(std::int32_t buildingType, std::int32_t refreshtime,
                            std::int32_t shoplistindex, Component* callback) {
        invoke("Town/storePurchase", callback, list(buildingType, refreshtime, shoplistindex));
    }
    static void BuyShopInfinityItem(std::int32_t buildingType, std::int32_t shoplistindex,
                                    Component* callback) {
        invoke("Town/storePurchaseInfinity", callback, list(buildingType, shoplistindex));
    }
    static void skipAds(Component* callback) { invoke("Town/skipAds", callback); }
    static void acceptAds(Component* callback) { invoke("Town/acceptAds", callback); }
    static void getAds(Component* callback) { invoke("Town/getAds", callback); }
    static void acceptAdsReward(std::int32_t id, Component* callback) {
        invoke("Town/movieCallback", callback, id);
    }
};

// Taking a player to another device.
struct transfer : request_0 {
    static void index(Component* callback) { invoke("Transfer/index", callback); }
    static void update(Component* callback) { invoke("Transfer/update", callback); }
    // Saving and loading send the same bare id; the method name alone decides the direction and
    // the platform.
    static void BackupGameCenterID(const Text& gamecenterid, Component* callback) {
        invoke("Transfer/saveApple", callback, gamecenterid);
    }
    static void GetUUIDfromGameCenterID(const Text& gamecenterid, Component* callback) {
        invoke("Transfer/loadFromApple", callback, gamecenterid);
    }
    static void BackupGooglePlayID(const Text& googleplayid, Component* callback) {
        invoke("Transfer/saveGoogle", callback, googleplayid);
    }
    static void GetUUIDfromGooglePlayID(const Text& googleplayid, Component* callback) {
        invoke("Transfer/loadFromGoogle", callback, googleplayid);
    }
};

// Login, and the player herself.
struct user : request_0 {
    static void CheckMaintenance(const Text& uuid, Component* callback) {
        invoke("Login/checkMaintenance", callback, uuid);
    }
    static void GetChacterSelectData(const Ints& characterlist, Component* callback) {
        invoke("SD/tutorial", callback, list(characterlist));
    }
    // The overloads call different methods: this one sends 0 to Login/login, the one with a uuid
    // sends it to Login/createSession. Choosing the overload thus chooses the method.
    static void login(Component* callback) { invoke("Login/login", callback, 0); }
    static void login(const Text& uuid, Component* callback) {
        invoke("Login/createSession", callback, uuid);
    }
    static void createEmptyUser(const Text& uuid, const Text& name, const Text& code,
                                std::int32_t chara_id, Component* callback) {
        // The character goes as text, so 12 becomes "12"; SetLeader sends its chara_id as a
        // number.
        invoke("Login/create", callback, list(uuid, name, code, std::to_string(chara_id)));
    }
    static void SetLeader(std::int32_t chara_id, Component* callback) {
        invoke("Login/setLeader", callback, chara_id);
    }
    static void getUserData(Component* callback) { invoke("Top/index", callback, list()); }
    static void registerPushAndroid(const Text& registerId, Component* callback) {
        // Without an id nothing is sent, and the callback hears neither success nor error, so a
        // caller mustn't wait for one.
        if (registerId) invoke("Top/registerPushAndroid", callback, registerId);
    }
    static void registerPushIOS(const Text& deviceToken, Component* callback) {
        if (deviceToken) invoke("Top/registerPushIOS", callback, deviceToken);
    }
    static void setname(const Text& name, Component* callback) {
        invoke("not implemented", callback, name);
    }
    static void townmap(Component* callback) { invoke("user/townmap", callback); }
    // Sends the step as the params of a request of its own, while a step set by
    // jsonrpc_client::tutorialstep travels beside the params of another request.
    static void seveTutorial(std::int32_t step, Component* callback) {
        invoke("Top/saveTutorial", callback, step);
    }
    static void loadTutorial(Component* callback) { invoke("Top/loadTutorial", callback); }
    static void bonus(Component* callback) { invoke("Top/bonus", callback); }
    // The order is that of transfer_t, code before password. Both are texts, so a swap would still
    // compile.
    static void modelchange(const Text& code, const Text& pass, Component* callback) {
        invoke("Login/transfer", callback, list(code, pass));
    }
    static void ChangeName(const Text& newname, Component* callback) {
        invoke("Login/changeName", callback, newname);
    }
    static void SendSNS(const Text& snslabel, Component* callback) {
        invoke("Top/step", callback, snslabel);
    }
    static void GetLocalNotificationInfor(Component* callback) {
        invoke("Top/getLocalNotification", callback);
    }
};

// The player's own tables.
struct userdata : request_0 {
    static void enumerate(const Texts& table_names, Component* callback) {
        invoke("login/userdata", callback, list(table_names));
    }
};

// Weapons.
struct weapon : request_0 {
    // The weapons stay a nested list behind the character, so character 7 with no weapons gives
    // [7, []].
    static void equip(std::int32_t charaID, const Ints& weaponIDList, Component* callback) {
        invoke("Weapon/equip", callback, list(charaID, weaponIDList));
    }
    static void sell(const Ints& weaponList, Component* callback) {
        invoke("Weapon/sell", callback, list(weaponList));
    }
    static void evolution(std::int32_t weapon_id, std::int32_t evolNum, Component* callback) {
        invoke("Weapon/evolution", callback, list(weapon_id, evolNum));
    }
    // The flag is a number, as in chara::setFavoite; a bool would be written as true or false in
    // JSON.
    static void setFavorite(std::int32_t weapon_id, std::int32_t favorite, Component* callback) {
        invoke("Weapon/setFavorite", callback, list(weapon_id, favorite));
    }
    static void repair(const Ints& weaponList, Component* callback) {
        invoke("Weapon/repair", callback, list(weaponList));
    }
    static void unequipAll(Component* callback) { invoke("Weapon/unequipAll", callback); }
};

}  // namespace game::earlier::protocol
