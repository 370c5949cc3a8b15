/*
 * Shows the raids in three tabs beside the team of five, and keeps both current while the screen
 * is up. OnEnabledScreen wires the buttons, draws the team from the pool at once and asks the
 * server for the raids; refresh then either leaves the screen or fills the chosen tab. From there
 * on followers compare snapshots of the pool and redraw the part that has changed, while others
 * ask for news when a sortie ends or a raid runs out. The buttons, followers and requests are tied
 * to shown().
 */
#include "events/raid/ScreenRaidTop.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "battle/BattleManager.h"
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/RaidRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// --- what the screen shows, to be compared ---

auto team() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    std::vector<std::pair<int32_t, int64_t>> members;
    // A slot without a girl counts as id 0 with power 0, so emptying a place changes the snapshot
    // too. The order of the slots is kept, so two girls trading places is also a change.
    for (const auto& slot : pool.getSlotVessamorData(TYPE_RAID)) {
        const auto girl = slot.henseiData ? slot.henseiData->vessamorData : std::nullopt;
        members.emplace_back(girl ? girl->dataId : 0, girl ? girl->status.totalPower : 0);
    }
    // The marker belongs to the snapshot because UpdateHenseiView draws it along with the team.
    return std::pair(members, pool.RaidMarkerFormation());
}

auto raids() {
    // Holds copies of the records, not pointers, so that a record altered in place still differs
    // from the earlier snapshot.
    std::vector<data::info> listed;
    for (const auto& raid : DataPoolManager::GetInstance().CurrentRaidInfo())
        listed.push_back(*raid);
    return listed;
}

// What has become of them, only the server knows.
bool haveRaidsRunOut() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // A raid counts only while its state is 0 although the pool calls it over. Once an answer
    // gives it another state, the result can fall back to false, and the next raid to run out is a
    // change again.
    return std::ranges::any_of(pool.CurrentRaidInfo(), [&](const auto& entry) {
        return entry->raid.state == 0 && pool.isRaidOver(entry->raid);
    });
}

bool isEventOver(const data::responsebody& reply) {
    // Reads info_all unchecked, so callers must test it first. The end second itself is already
    // over: with an end time of 1000, 999 is still open and 1000 is not.
    return DataPoolManager::GetInstance().getNowUnixTime() >= reply.info_all->event_end_time;
}

}  // namespace

void RaidTopMemberPartsCtrl::onStart() {
    buttonDetail->onClick(life(), [this] {
        // Looks the girl up at the tap, not when the place was filled, so the dialog gets what the
        // pool holds now; if it holds nothing, the id is 0.
        const auto& girl = DataPoolManager::GetInstance().getAgentrecData(mDataId);
        ScreenManager::Instance().AddDialog(
            ScreenName::DialogVessamorDetail,
            ArgumentDialogVessamorDetailParam{girl ? girl->data_id : 0, girl});
    });
}

void RaidTopMemberPartsCtrl::UpdateContent(const data_RoomVessamorData& data) {
    mDataId = data.dataId;
    ImageIcon->show(
        DataPoolManager::GetInstance().getItemIconDataByItemID(text(mDataId)).icon_path);
    ImageSpecial->setActive(data.IsSpecialSkill(TYPE_RAID));
    TextLevel->setText(TextManager::getLevelWithTitle(data.level));
    ObjBase->setActive(true);
    ImageNothing->setActive(false);
}

void RaidTopMemberPartsCtrl::showNobody() {
    ObjBase->setActive(false);
    ImageNothing->setActive(true);
}

ScreenRaidTop* ScreenRaidTop::ifShown() {
    auto* top = ScreenManager::Instance().GetScreen<ScreenRaidTop>(ScreenName::RaidBattleTop);
    // The manager may hold the screen while it is inactive, so finding it is not enough.
    return top && top->object().isActive() ? top : nullptr;
}

void ScreenRaidTop::Initialize() {
    selectTab = RaidQueries::RAIDTOP_TAB_NOJOIN;
    togglegroup->Initialize(selectTab);
    // The centre goes to the front so that index i here means slot i of the team. UpdateHenseiView
    // reaches up to index 4 with at(), which throws if the layout gives fewer than five places in
    // all.
    listRaidTopMemberPartsCtrl = objContentMembers->findAll<RaidTopMemberPartsCtrl>();
    listRaidTopMemberPartsCtrl.insert(listRaidTopMemberPartsCtrl.begin(), ctrlCenter);
    for (RaidTopMemberPartsCtrl* member : listRaidTopMemberPartsCtrl) member->showNobody();
}

void ScreenRaidTop::OnEnabledScreen() {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    btn_Update->onClick(shown(), [this] { SendRaidInfoAll(); });
    btn_Back->onClick(shown(), [this] { OnBackKey(); });
    btn_Hensei->onClick(shown(), OpenRaidHenseiChange);
    for (auto [button, tab] : {std::pair(btn_Tab_NoJoin, RaidQueries::RAIDTOP_TAB_NOJOIN),
                               {btn_Tab_Join, RaidQueries::RAIDTOP_TAB_JOIN},
                               {btn_Tab_Finished, RaidQueries::RAIDTOP_TAB_FINISHED}}) {
        button->onClick(shown(), [this, tab] { ChangeTabScreen(tab); });
    }
    imageBanner->show(AppDefine::GetResourceURL_RaidBossBannerGraphic());
    // The team needs only the pool and is drawn at once; the raids wait for the server's answer.
    UpdateHenseiView();
    SendRaidInfoAll();
    follow(shown(), team, [this](const auto&) { UpdateHenseiView(); });
    follow(shown(), raids,
           [this](const auto&) { refillInPlace(*bosslist, [this] { UpdateTabScreen(); }); });
    // Only the end of the event is dealt with here, since changed raids reach the list through the
    // follower above. An answer may lack info_all, so that is tested first.
    keepFresh(*this, NetworkManager::callRaidBossInfoList, [this](const Reply& reply) {
        if (reply->info_all && isEventOver(*reply)) start(shown(), leave("DIALOG_RAID_EXPIRED"));
    });
    follow(
        shown(), [] { return BattleManager::Instance().endedSorties; },
        [](int) { wantNews(NetworkManager::callRaidBossInfoList); });
    // Only the turn to true asks the server; falling back to false needs nothing.
    follow(shown(), haveRaidsRunOut, [](bool haveRunOut) {
        if (haveRunOut) wantNews(NetworkManager::callRaidBossInfoList);
    });
}

void ScreenRaidTop::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

// --- the raids ---

void ScreenRaidTop::SendRaidInfoAll() {
    start(shown(), refresh());
}

Routine<> ScreenRaidTop::refresh() {
    // The order of the tests matters, as isEventOver reads info_all. Without a reply the player
    // goes back with no dialog from here; the other two cases name their reason first.
    Reply reply = co_await call(NetworkManager::callRaidBossInfoList);
    if (!reply) co_return OnBackKey();
    if (!reply->info_all) co_return co_await leave("DIALOG_RAID_NO_ANSWER");
    if (isEventOver(*reply)) co_return co_await leave("DIALOG_RAID_EXPIRED");
    UpdateTabScreen();
    DataPoolManager::GetInstance().checkAndOpenSpotTutorial_Raid();
}

Routine<> ScreenRaidTop::leave(const char* reason) {
    // Waits until the dialog is done, and goes back whatever was answered.
    co_await ask(reason);
    OnBackKey();
}

void ScreenRaidTop::UpdateTabScreen() {
    updateMarker();
    // Passing the tab already chosen refills it, so fresh data does not throw the player back to
    // the first tab.
    ChangeTabScreen(selectTab);
}

void ScreenRaidTop::ChangeTabScreen(RAIDTOP_TAB tab) {
    selectTab = tab;
    // The list must be set first, because the note for an empty tab is decided by the cells that
    // this leaves.
    bosslist->DataListSet(tab);
    objRaidNotFound->setActive(bosslist->cellData.empty());
}

void ScreenRaidTop::updateMarker() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    imageMarkerRaidNojoin->setActive(pool.RaidMarkerNojoin());
    imageMarkerRaidJoined->setActive(pool.RaidMarkerJoined());
    imageMarkerRaidFinished->setActive(pool.RaidMarkerFinished());
}

// --- the team ---

void ScreenRaidTop::UpdateHenseiView() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    auto slots = pool.getSlotVessamorData(TYPE_RAID);
    int64_t power = 0;
    for (size_t i = 0; i < MEMBERCOUNTMAX; ++i) {
        const auto& member = slots[i].henseiData;
        // Null both for a slot without henseiData and for one whose henseiData has no girl.
        const auto* girl = member && member->vessamorData ? &*member->vessamorData : nullptr;
        // Added before agentId is looked at, so the total covers each girl in the five slots, also
        // one whose place is not filled below.
        if (girl) power += girl->status.totalPower;
        if (girl && girl->agentId != "-1") {
            // A vacant centre is passed over and keeps what it last showed, which at first is the
            // empty look from Initialize.
            listRaidTopMemberPartsCtrl.at(i)->UpdateContent(*girl);
        } else if (i > 0) {
            listRaidTopMemberPartsCtrl.at(i)->showNobody();
        }
    }
    text_TotalPower->setText(TextManager::longToStringComma(power));
    imageMarkerFormation->setActive(pool.RaidMarkerFormation());
}

void ScreenRaidTop::OpenRaidHenseiChange() {
    // Hands over the same TYPE_RAID under which the team is read here; a changed team comes back
    // through the follower, not through a result of the dialog.
    ScreenManager::Instance().AddDialog(ScreenName::DialogHensei, TYPE_RAID);
}

}  // namespace game
