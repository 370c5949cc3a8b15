/*
 * Logs in as the sample world's ready-made players and checks that the client's pool answers as
 * each player's state demands. Every login goes through the fixture's own become, which also loads
 * the home info and runs the general checks on girls, formations and stock, so the tests
 * themselves hold only what is particular to their player. Raids, presents, missions, guilds and
 * products are asked for with calls of their own before the pool is questioned about them.
 */
#include "net/SampleWorld.h"

#include <set>

#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"

using namespace game;
using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::Field;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

// Logs in as the sample world's ready-made players, and asks what they are made for.
struct ReadyPlayers : SampleWorld {
    // Hides the plain login of SampleWorld, so that no test here can skip the general checks. The
    // home info has to arrive before them.
    void become(const std::string& name) {
        server->play(name);
        logIn();
        ASSERT_TRUE(result(call(NetworkManager::callHomeInfo)));
        checkGirls();
        checkStock();
    }

    // Whoever it is: all that she has is named and shown, and within the limits of the game.
    void checkGirls() {
        EXPECT_FALSE(pool.getPlayerName().empty());
        EXPECT_GT(pool.player().allpower, 0);
        // Adds up the girls' power as the client reckons it; after the loop the sum must equal the
        // total that the server gave for the player.
        int64_t power = 0;
        for (const auto& agent : pool.getRoomVessamorDataList()) {
            SCOPED_TRACE(agent->agent_id);
            auto girl = pool.getRoomVessamorData(agent->agent_id, true);
            ASSERT_TRUE(girl);
            EXPECT_FALSE(girl->Name.empty() || girl->graID.empty());
            EXPECT_EQ(girl->status.totalPower, agent->epower);  // the server reckons the same
            power += girl->status.totalPower;
            EXPECT_LE(girl->level, pool.getVessamorLevelLimit());
            // Level and experience arrive separately, so the level that follows from the
            // experience must be the one shown.
            EXPECT_EQ(pool.getVessamorLevel(girl->exp, true), girl->level);
            EXPECT_LE(girl->awake, pool.getVessamorAwakeLimit(girl->dataId));
            EXPECT_LE(pool.getOccupiedJewelSlotNum(agent->agent_id), pool.getOpenedJewelSlotNum());
            for (const std::string& id : pool.getAgentEquipedIds(agent->agent_id)) {
                auto building = pool.getEquipBuildingData(id);
                // An empty id stands for a free place and must yield no building, while any other
                // id must yield one.
                EXPECT_EQ(building.has_value(), !id.empty());
                // A free place counts as level 0 here, which is within any player's level.
                EXPECT_LE(building ? building->level : 0, pool.getPlayerLevel());
            }
        }
        EXPECT_EQ(power, pool.player().allpower);
        for (HENSEI_TYPE type : {TYPE_HOUCHI, TYPE_RAID, TYPE_PVP}) {
            for (const data_HenseiSlotData& slot : pool.getHenseiSlotData()) {
                std::string agent = pool.getAgentIdByHenseiSlotId(type, slot.slotId);
                // A slot opens at its release level, that level included. An open slot must hold a
                // girl the player has, and a closed one must hold none: with a release level of
                // 10, a player of level 9 must get null and one of level 10 a record.
                bool isOpen = slot.slotReleaseLevel <= pool.getPlayerLevel();
                EXPECT_EQ(pool.getAgentrecData(agent) != nullptr, isOpen) << type << slot.slotId;
            }
        }
    }
    void checkStock() {
        EXPECT_LE(pool.getSoukoEquipCount(), pool.getSoukoEquipItemMaxCount());
        for (const auto& item : pool.pooled(&data::responsebody::items)) {
            // The type is worked out from the id alone and must agree with the type that the icon
            // data give for the same id.
            checkIcon(PlayerQueries::getSDItemDataTypeByID(std::stoi(item->item_id)),
                      std::stoi(item->item_id));
            EXPECT_GE(item->num, 0);
        }
        // Equipment is looked up by data_id, the number of its kind in the tables, and its type is
        // known beforehand.
        for (const auto& equip : pool.getEquipsAll())
            checkIcon(PlayerQueries::ITEMTYPE_EQUIP, equip->data_id);
    }
    void checkIcon(int type, int id) {
        ITEMICONDATA icon = pool.getItemIconDataByItemID(id);
        EXPECT_EQ(icon.type, type) << id;
        for (const std::string* text : {&icon.name, &icon.explain, &icon.icon_path,
                                        &icon.rarity_path, &icon.raritywaku_path}) {
            EXPECT_FALSE(text->empty()) << id;
        }
    }
    void checkRewards(const auto& rewards) {
        // The pattern has to match the whole name and is content with no digits at all, so an
        // empty name fails here just as "70201" does.
        for (const auto& reward : rewards) {
            // What the tables don't know goes by its number.
            EXPECT_THAT(pool.getItemIconDataByItemID(reward.item_id).name,
                        Not(testing::MatchesRegex("-?[0-9]*")));
            EXPECT_GT(reward.num, 0);
        }
    }
};

TEST_F(ReadyPlayers, FillTheirWarehouse) {
    become("nearly_full");
    // Five free places lie within the range of the warning, yet the warehouse is not full.
    EXPECT_EQ(pool.getSoukoEquipItemMaxCount() - pool.getSoukoEquipCount(), 5);
    EXPECT_TRUE(pool.CheckEquipFullWarning());
    EXPECT_FALSE(pool.isSoukoEquipFull());
    EXPECT_TRUE(pool.isHomeClaftWarning());
    EXPECT_THAT(pool.getMarquieMessageList(), Not(IsEmpty()));

    // The second login goes into the same pool, so whatever the first player left behind would
    // show up here.
    become("full");
    EXPECT_TRUE(pool.isSoukoEquipFull());
    EXPECT_EQ(pool.getPlayerVipLevel(), 0);  // nothing is left of who she was
}

TEST_F(ReadyPlayers, HaveMuchToGrowWith) {
    become("growing");
    EXPECT_TRUE(pool.isAvailableAwake("a10001"));
    EXPECT_FALSE(pool.isAvailableAwake("a10004"));
    EXPECT_TRUE(pool.isAvailableIkusei("a10002"));
    EXPECT_TRUE(pool.isActiveIkuseiVessamorMarker());
    // The list is meant for what she can use, so an item with a count of 0 has no place in it.
    EXPECT_THAT(pool.getIkuseiItemAll(),
                Each(Field(&data_VessamorIkuseiItem::haveNum, testing::Gt(0))));
    EXPECT_EQ(pool.getItemHaveNum(70201), 5);
    EXPECT_TRUE(pool.isHaveAvailableCombineJewel());
    EXPECT_TRUE(pool.isHaveAvailableCombineBuildingParts());
    EXPECT_TRUE(pool.isHaveHighQualityBuilding("a10001"));
    EXPECT_TRUE(pool.isHaveHighQualityJewel("a10002"));
    EXPECT_TRUE(pool.CheckUpEquipHave());
}

TEST_F(ReadyPlayers, MeetRaids) {
    become("raids");
    ASSERT_TRUE(pool.isRaidOpen());
    ASSERT_TRUE(result(call(NetworkManager::callRaidBossInfoList)));
    // Compared with the pool's own clock, not the machine's, since the pool decides by it whether
    // the event runs.
    EXPECT_GT(pool.getPoolResult().info_all->event_end_time, pool.getNowUnixTime());
    EXPECT_THAT(pool.getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_NOJOIN), SizeIs(2));
    EXPECT_THAT(pool.getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_JOIN), SizeIs(1));
    auto finished = pool.getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_FINISHED);
    using Raid = RaidQueries::RaidBossInfoParam;
    // The order counts too: the raid that was won comes before the one that ran out of time.
    EXPECT_THAT(finished, ElementsAre(Field(&Raid::State, RaidQueries::RaidState::Dead),
                                      Field(&Raid::State, RaidQueries::RaidState::TimeOver)));
    for (const Raid& raid : pool.getRaidBossInfoListWithFilter(RaidQueries::RAIDTOP_TAB_INIT)) {
        // A bare dash would mean that the boss has no proper name.
        EXPECT_NE(raid.name, "-");
        EXPECT_FALSE(raid.findPlayerName.empty() || pool.getVessamorName(raid.CharaId).empty());
    }
    // Each of the three tabs has something to show, so each marker must be lit by itself, and the
    // common one with them.
    EXPECT_TRUE(pool.RaidMarkerNojoin() && pool.RaidMarkerJoined() && pool.RaidMarkerFinished());
    EXPECT_TRUE(pool.isRaidMarker());
}

TEST_F(ReadyPlayers, AreRewarded) {
    become("rewards");
    EXPECT_TRUE(pool.isNormalLoginBonusOpen() && pool.isStartDashLoginBonusOpen() &&
                pool.isComebackLoginBonusOpen());
    EXPECT_TRUE(pool.isPresentMarker() && pool.isMissionMarker());

    ASSERT_TRUE(result(call(NetworkManager::callPresentGetList)));
    using Present = std::shared_ptr<data::present>;
    // Only the presence of both states matters, not their number or order: two presents to receive
    // and one expired would do as well as one of each.
    std::multiset<int> states;
    for (const Present& present : pool.getPresentBox_PresentListALL()) {
        states.insert(pool.getPresentBox_UketoriStatus(*present));
    }
    EXPECT_THAT(states,
                AllOf(Contains(PresentQueries::CANRECEIVE), Contains(PresentQueries::EXPIRED)));
    EXPECT_TRUE(pool.isCanReceivePresentList() && pool.isCanReceiveMessageList());
    EXPECT_THAT(pool.getPresentBox_RirekiListALL(), SizeIs(2));
    for (const auto* list :
         {&pool.getPresentBox_PresentListALL(), &pool.getPresentBox_MessageListALL(),
          &pool.getPresentBox_RirekiListALL()}) {
        for (const Present& present : *list) {
            EXPECT_FALSE(present->message.empty());
            // The present holds a single reward, so it is wrapped in an array of one for the loop
            // in checkRewards.
            checkRewards(std::array{present->itemrec});
        }
    }

    ASSERT_TRUE(result(call(NetworkManager::callGetMissionList)));
    for (int tab : {mission_tab_DEF::DAILY, mission_tab_DEF::EVERY, mission_tab_DEF::EVENT}) {
        auto missions = pool.getMissionDataList(tab);
        // Ends the test on an empty tab, because the next line reads the first mission. That one
        // must be achieved, so finished missions with a waiting reward stand at the top.
        ASSERT_FALSE(missions.empty()) << tab;
        EXPECT_EQ(missions[0].state, MissionQueries::ACHIEVEMENT);
        EXPECT_THAT(pool.getMissionRewardReceiveAllIds(tab), Not(IsEmpty()));
        for (const auto& mission : missions) {
            EXPECT_FALSE(mission.name.empty() || mission.detail.empty() ||
                         mission.rewardName.empty());
            EXPECT_LE(mission.progressCurrent, mission.progressMax);
        }
    }
    EXPECT_EQ(pool.getDailyMissionProgressData()->state, MissionQueries::ACHIEVEMENT);
    auto calendar = pool.getDailyRewardAllData();
    EXPECT_FALSE(calendar.pickUpVessamorName.empty() || calendar.timeexplain.empty());
    // Index 3 is the fourth day's reward, the one to be had now. A shorter calendar would throw
    // here.
    EXPECT_EQ(calendar.rewards.at(3).isGot, MissionQueries::GETNOW);
}

TEST_F(ReadyPlayers, LeadGuilds) {
    become("guild");
    EXPECT_TRUE(pool.isGuildMarker());
    ASSERT_TRUE(result(call(NetworkManager::callGetGuildHome)));
    ASSERT_TRUE(pool.getGuildJoined());
    EXPECT_EQ(pool.getMyGuildData_MyPosition(), GuildQueries::GuildRole::Leader);
    EXPECT_FALSE(pool.MyGuildData()->name.empty() || pool.MyGuildData()->introduction.empty());
    // The number of members according to the guild's home, kept to compare with the member list.
    size_t members = pool.MyGuildData()->members._.size();
    for (const RpcMethod* method :
         {&NetworkManager::callGetGuildMembers, &NetworkManager::callGetGuildSubmitList}) {
        ASSERT_TRUE(result(call(*method, pool.getGuildId())));
        // Both calls leave their people in this same field, so it must be read before the next
        // call replaces them.
        const auto& people = pool.getPoolResult().union_->members;
        // The exchange hands out the old count and puts 2 in its place: the first round compares
        // the member list with the guild's home, the second expects two applicants.
        EXPECT_EQ(people.size(), std::exchange(members, 2));
        for (const auto& person : people) {
            EXPECT_FALSE(person->name.empty());
            // The leading letter is cut off to get the number used in the tables, so "a10001"
            // becomes 10001.
            EXPECT_TRUE(pool.getSDAgentData(std::stoi(person->like_musume.substr(1))));
        }
    }
}

TEST_F(ReadyPlayers, AreCustomers) {
    become("customer");
    ASSERT_TRUE(result(call(NetworkManager::callGetAllProductList)));
    using Mode = ShopQueries::SaleMode;
    auto packs = pool.getPackItemShopProducts(Mode::Normal, false);
    using Pack = ShopQueries::data_ItemPackShopProductData;
    auto products = pool.getChargeProducts(Mode::Normal, false);
    // What is sold out stays in the list with that state, whereas a pack whose sale has ended is
    // left out altogether.
    EXPECT_THAT(products, Contains(Field(&ShopQueries::data_ChargeProductData::mState,
                                         ShopQueries::SOLD_OUT)));
    // Both conditions must hold for the same pack: number 2, with one left in stock.
    EXPECT_THAT(packs, Contains(AllOf(Field(&Pack::mId, 2), Field(&Pack::mStockNum, 1))));
    EXPECT_THAT(packs, Each(Field(&Pack::mId, Not(6))));  // that sale is over
    EXPECT_THAT(pool.getPrismChargeProducts(Mode::Sale, false), SizeIs(5));
    for (const auto& product : products) {
        // A product carries either a pack or a prism charge. Without a pack the other pointer is
        // followed, so it must be set.
        const auto& items = product.mItemPackData ? product.mItemPackData->mItemIds
                                                  : product.mPrismChargeData->mItemIds;
        EXPECT_FALSE(product.mProductName.empty() || items.empty());
    }
    EXPECT_THAT(pool.getOneItemShopProducts(), SizeIs(8));  // six, and two for her VIP level
    EXPECT_EQ(pool.getDataForReloadProducts()->item_id, -2);
    EXPECT_THAT(pool.getJewelShopProducts(), Not(IsEmpty()));
    for (int tab : {material_exchange_tab_DEF::HEART, material_exchange_tab_DEF::ITEM}) {
        EXPECT_THAT(pool.getMaterialExchangeShopProducts(tab), Not(IsEmpty()));
    }
    EXPECT_EQ(pool.getRemainingExchangeCount(13), 3);  // at the next price
    EXPECT_TRUE(pool.isBoughtThirtyDaysPack());

    EXPECT_EQ(pool.getPlayerVipLevel(), 5);
    EXPECT_GT(pool.getNeedMoneyForNextVipLevelUp(), 0);
    EXPECT_FALSE(pool.getVipFeatureMessage(5).empty());
    using Kind = VipQueries::CHARGE_PRIVILEGE_TYPE;
    for (Kind kind : {Kind::ALLDAY, Kind::EVERYDAY}) {
        auto rewards = pool.getChargePrivilegeRewardDataList(kind);
        // The lines below read up to index 2, so at least three rewards are needed.
        ASSERT_GE(rewards.size(), 3u);
        // The border between granted and open rewards lies right here: the second has its status
        // set and the third does not.
        EXPECT_TRUE(rewards[1].mStatus && !rewards[2].mStatus);
    }
}

}  // namespace
