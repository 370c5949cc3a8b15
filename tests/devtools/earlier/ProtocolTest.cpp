/*
 * Checks what the request functions in the namespaces of game::earlier put into a request. A table
 * pairs calls with the method name and the JSON data expected of them; one test runs down it,
 * makes each call on behalf of the world's caller and parses the body of the latest request. A
 * second test covers calls that must leave no request behind, which it tells from the running
 * request number. The fixture is a plain alias of the shared world, so the tests add no state of
 * their own.
 */
#include "devtools/earlier/EarlierWorld.h"

namespace game::earlier::protocol {
namespace {

using EarlierProtocol = EarlierWorld;

// A row of the table. It stays an aggregate so that rows can be written as bare brace lists, and a
// row that stops after the method name expects a request without data.
struct Operation {
    // A plain function pointer, so the lambda stored here cannot capture anything: the component
    // comes in as the argument and the other values are constants written in the row.
    void (*send)(Component*);
    const char* method;
    // Compact JSON text, compared character for character, so a number and a quoted number differ:
    // createEmptyUser must turn 4 into "4". Null means that no data is sent at all, which is not
    // the same as "[]", the empty list that getUserData must send.
    const char* data = nullptr;
};
// The call has to name its component c, after the parameter here. Braced lists with commas still
// pass as one macro argument because they stand inside the call's own parentheses.
#define SEND(call) [](Component* c) { call; }

// Names and data are spelt out because they do not follow from the call: shop::getProductList goes
// to Charge/getProductListAndroid, useItem puts "it" before "b", and setArenaDeck ends with a 5
// that the row does not pass. The town purchases interleave their two lists, so {11, 12} and {21,
// 22} give [11,21,12,22]. Near the end stand the uneven lists: one entry against three gives
// [1,10,null,null], as many places as both lists have together, while BuyAndMixStart simply drops
// the spare entry.
const Operation kOperations[] = {
    {SEND(arena::getInfo(c)), "Arena/getInfo"},
    {SEND(arena::joinArena(1, c)), "Arena/join", "[1]"},
    {SEND(arena::rejoinArena(c)), "Arena/rejoin"},
    {SEND(arena::getBattleList(c)), "Arena/getBattleList"},
    {SEND(arena::battle("a", c)), "Arena/battle", R"(["a"])"},
    {SEND(arena::shuffleBattleList(c)), "Arena/shuffleBattleList"},
    {SEND(arena::ranking(c)), "Arena/ranking"},
    {SEND(arena::mugenRanking(c)), "Quest/endlessRanking"},
    {SEND(chara::setDeck(1, {21, 22}, 3, 4, c)), "Card/setDeck", "[1,21,22,3,4]"},
    {SEND(chara::setArenaDeck(1, {21, 22}, 3, c)), "Card/setArenaDeck", "[1,21,22,3,5]"},
    {SEND(chara::mixChara(1, {21, 22}, c)), "Card/mixCard", "[1,21,22]"},
    {SEND(chara::useItem(1, "b", 3, c)), "Card/useItem", R"([1,"itb",3])"},
    {SEND(chara::sellChara({11, 12}, c)), "Card/sell", "[11,12]"},
    {SEND(chara::setFavoite(1, 2, c)), "Card/setFavorite", "[1,2]"},
    {SEND(chara::setEvolution(1, c)), "Card/evolution", "[1]"},
    {SEND(charge::saveReceiptAndroid("a", "b", c)), "Charge/saveReceiptAndroid", R"(["a","b"])"},
    {SEND(charge::reflectReceipt(c)), "Charge/reflectReceiptAndroid"},
    {SEND(exchange::getIndex(c)), "Exchange/index"},
    {SEND(exchange::getItem(1, c)), "Exchange/buy", "[1]"},
    {SEND(friend_::sendRequest("a", c)), "Friend/sendRequest", R"(["a"])"},
    {SEND(friend_::getRequestList(c)), "Friend/listRequest"},
    {SEND(friend_::removeRequest("a", c)), "Friend/removeRequest", R"(["a"])"},
    {SEND(friend_::acceptRequest("a", c)), "Friend/acceptRequest", R"(["a"])"},
    {SEND(friend_::getListFriend(c)), "Friend/listFriend"},
    {SEND(friend_::removeFriend("a", c)), "Friend/removeFriend", R"(["a"])"},
    {SEND(friend_::entryInviteCode("a", c)), "Friend/inviteCode", R"(["a"])"},
    {SEND(friend_::find("a", c)), "Friend/find", R"(["a"])"},
    {SEND(gacha::getGachaList(c)), "Gacha/index"},
    {SEND(gacha::execGacha(1, 2, c)), "Gacha/exec", "[1,2]"},
    {SEND(gacha::getGachatLineUp(1, c)), "Gacha/lineup", "[1]"},
    {SEND(gacha::resetBoxGacha(1, c)), "Gacha/resetBox", "[1]"},
    {SEND(item::sell(1, 2, c)), "Material/sell", "[1,2]"},
    {SEND(mission::MissionIndex(c)), "Mission/index"},
    {SEND(mission::MissionAccept(1, c)), "Mission/accept", "[1]"},
    {SEND(present::getList(c)), "Present/index"},
    {SEND(present::getPresent(5000000001, c)), "Present/accept", "[5000000001]"},
    {SEND(present::getPresentAll(c)), "Present/acceptAll"},
    {SEND(serial::getSerialList(c)), "Serial/index"},
    {SEND(serial::execSerial(c, 1, "b")), "Serial/accept", R"([1,"b"])"},
    {SEND(shop::getProductList(1, c)), "Charge/getProductListAndroid", "[1]"},
    {SEND(shop::recoveryAP(7, c)), "Shop/buy", "[1,7]"},
    {SEND(shop::recoveryBP(1, c)), "Shop/buyBP", "[1]"},
    {SEND(shop::GetShopList(c)), "Shop/listPrice"},
    {SEND(staticdata::enumerate(Texts{"a", "b"}, c)), "SD/enumerate", R"(["a","b"])"},
    {SEND(staticdata::enumerate("a", c)), "SD/enumerate", R"(["a"])"},
    {SEND(staticdata::tutorial(c)), "SD/tutorial"},
    {SEND(staticdata::tutorialScenario(1, c)), "SD/getScenario", "[1]"},
    {SEND(town::Index(c)), "Town/index"},
    {SEND(town::BuyMaterial({11, 12}, {21, 22}, c)), "Town/buyMaterial", "[11,21,12,22]"},
    {SEND(town::BuildStart(1, 2, c)), "Town/buildStart", "[1,2]"},
    {SEND(town::BuildInstant(1, 2, c)), "Town/buildInstant", "[1,2]"},
    {SEND(town::MixStart(1, c)), "Town/mixStart", "[1]"},
    {SEND(town::MixStartNum(1, 2, c)), "Town/mixStartNum", "[1,2]"},
    {SEND(town::BuyAndMixStart(1, {21, 22}, {31, 32}, c)), "Town/buyAndMixStart",
     "[1,21,31,22,32]"},
    {SEND(town::MixInstant(1, c)), "Town/mixInstant", "[1]"},
    {SEND(town::MixAccept(1, c)), "Town/mixAccept", "[1]"},
    {SEND(town::OrderAccept(1, c)), "Town/orderAccept", "[1]"},
    {SEND(town::OrderDelete(1, c)), "Town/orderDelete", "[1]"},
    {SEND(town::OrderReload(1, c)), "Town/orderReload", "[1]"},
    {SEND(town::BuyShopItem(1, 2, 3, c)), "Town/storePurchase", "[1,2,3]"},
    {SEND(town::BuyShopInfinityItem(1, 2, c)), "Town/storePurchaseInfinity", "[1,2]"},
    {SEND(town::skipAds(c)), "Town/skipAds"},
    {SEND(town::acceptAds(c)), "Town/acceptAds"},
    {SEND(town::getAds(c)), "Town/getAds"},
    {SEND(town::acceptAdsReward(1, c)), "Town/movieCallback", "[1]"},
    {SEND(transfer::index(c)), "Transfer/index"},
    {SEND(transfer::update(c)), "Transfer/update"},
    {SEND(transfer::BackupGameCenterID("a", c)), "Transfer/saveApple", R"(["a"])"},
    {SEND(transfer::GetUUIDfromGameCenterID("a", c)), "Transfer/loadFromApple", R"(["a"])"},
    {SEND(transfer::BackupGooglePlayID("a", c)), "Transfer/saveGoogle", R"(["a"])"},
    {SEND(transfer::GetUUIDfromGooglePlayID("a", c)), "Transfer/loadFromGoogle", R"(["a"])"},
    {SEND(user::CheckMaintenance("a", c)), "Login/checkMaintenance", R"(["a"])"},
    {SEND(user::GetChacterSelectData({11, 12}, c)), "SD/tutorial", "[11,12]"},
    {SEND(user::login(c)), "Login/login", "[0]"},
    {SEND(user::login("a", c)), "Login/createSession", R"(["a"])"},
    {SEND(user::createEmptyUser("a", "b", "c", 4, c)), "Login/create", R"(["a","b","c","4"])"},
    {SEND(user::SetLeader(1, c)), "Login/setLeader", "[1]"},
    {SEND(user::getUserData(c)), "Top/index", "[]"},
    {SEND(user::registerPushAndroid("a", c)), "Top/registerPushAndroid", R"(["a"])"},
    {SEND(user::registerPushIOS("a", c)), "Top/registerPushIOS", R"(["a"])"},
    {SEND(user::setname("a", c)), "not implemented", R"(["a"])"},
    {SEND(user::townmap(c)), "user/townmap"},
    {SEND(user::seveTutorial(1, c)), "Top/saveTutorial", "[1]"},
    {SEND(user::loadTutorial(c)), "Top/loadTutorial"},
    {SEND(user::bonus(c)), "Top/bonus"},
    {SEND(user::modelchange("a", "b", c)), "Login/transfer", R"(["a","b"])"},
    {SEND(user::ChangeName("a", c)), "Login/changeName", R"(["a"])"},
    {SEND(user::SendSNS("a", c)), "Top/step", R"(["a"])"},
    {SEND(user::GetLocalNotificationInfor(c)), "Top/getLocalNotification"},
    {SEND(userdata::enumerate(Texts{"a", "b"}, c)), "login/userdata", R"(["a","b"])"},
    {SEND(weapon::equip(1, {21, 22}, c)), "Weapon/equip", "[1,21,22]"},
    {SEND(weapon::sell({11, 12}, c)), "Weapon/sell", "[11,12]"},
    {SEND(weapon::evolution(1, 2, c)), "Weapon/evolution", "[1,2]"},
    {SEND(weapon::setFavorite(1, 2, c)), "Weapon/setFavorite", "[1,2]"},
    {SEND(weapon::repair({11, 12}, c)), "Weapon/repair", "[11,12]"},
    {SEND(weapon::unequipAll(c)), "Weapon/unequipAll"},
    {SEND(town::BuyMaterial({1}, {10, 20, 30}, c)), "Town/buyMaterial", "[1,10,null,null]"},
    {SEND(town::BuyAndMixStart(5, {1}, {10, 20}, c)), "Town/buyAndMixStart", "[5,1,10]"},
    {SEND(user::ChangeName(std::nullopt, c)), "Login/changeName", "[null]"},
};

TEST_F(EarlierProtocol, EveryOperationSendsItsMethodAndData) {
    for (const auto& [send, method, data] : kOperations) {
        send(caller);
        // Fatal, because without a new request sent().back() would be the row before, or nothing
        // at all.
        ASSERT_EQ(outcome(), kReply) << method;
        const JsonValue call = parse(sent().back().body);
        EXPECT_EQ(as<std::string>(call["method"]), method);
        const JsonList& params = as<JsonList>(call["params"]);
        // Five values precede the data in these requests, so a row with data has six and one
        // without has five. This is fatal too, since params[5] is read next and must exist.
        ASSERT_EQ(params.size(), data ? 6u : 5u) << method;
        // Writing the value back to text compares nested lists, nulls and large numbers in one go;
        // 5000000001 proves that a present's number is not cut to 32 bits.
        if (data) EXPECT_EQ(engine::writeJson(params[5]), data) << method;
    }
}

// saveReceiptIOS2 stays silent although it is given a value, the push registrations because theirs
// is missing; with "a" they do send, as the table shows. A missing name is different again:
// ChangeName sends it as [null].
TEST_F(EarlierProtocol, SomeSendNothing) {
    // Asking for the number uses it up, so the second asking gives before + 1 if nothing in
    // between took one.
    std::int32_t before = request_0::nextnumber();
    charge::saveReceiptIOS2("a", caller);
    user::registerPushAndroid(std::nullopt, caller);
    user::registerPushIOS(std::nullopt, caller);
    // Here the first list is the longer one, which throws; a longer second list is accepted and
    // has its rows in the table.
    EXPECT_THROW(town::BuyMaterial({1, 2}, {10}, caller), std::out_of_range);
    EXPECT_THROW(town::BuyAndMixStart(5, {1, 2}, {10}, caller), std::out_of_range);
    // Asked after the throwing calls as well, so it also shows that they gave up before taking a
    // number. A single request in between would make it before + 2.
    EXPECT_EQ(request_0::nextnumber(), before + 1);
}

}  // namespace
}  // namespace game::earlier::protocol
