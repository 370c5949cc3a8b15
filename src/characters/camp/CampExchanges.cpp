// The camp's half that talks to the server: releases, the list of girls, level-ups, and what is put
// on automatically.
#include "characters/camp/ScreenJinei.h"
#include "characters/celebration/Celebrations.h"
#include "characters/widgets/BeforeStatus.h"
#include "net/Call.h"
#include "pool/characters/CompleteHearts.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/release/ArgumentScreenPerformanceReleaseParam.h"

namespace game {
namespace {

// The pool's own choices stay only if the server agrees, however the wait ends.
Routine<bool> confirm(PoolEdits edits, Routine<Reply> asking) {
    struct Undo {
        PoolEdits* edits;
        ~Undo() {
            if (edits) edits->undo();
        }
    } undo{&edits};
    Reply reply = co_await std::move(asking);
    if (reply) undo.edits = nullptr;
    co_return reply != nullptr;
}

}  // namespace

// --- arriving ---

Routine<> ScreenJinei::arrive() {
    agentReleaseFinished = false;
    agentReleaseFinished = co_await checkAgentRelease();
    co_await sendGetHaveVessamorList();
}

// Shows one girl after another coming to town. False when one has failed: the others wait for the
// next visit, unless the server has refused only her.
Routine<bool> ScreenJinei::checkAgentRelease() {
    const RpcMethod& method = NetworkManager::callAgentBindPieces;
    bool haveAllCome = true;
    for (int32_t piece : listReleaseAgentItemId()) {
        {
            InputLock lock;  // not over the show, which is tapped
            co_await frames(1);
        }
        bool isReleased =
            co_await playShow(ScreenName::PerformanceRelease, [&](const ShowEnds& ends) {
                return ArgumentScreenPerformanceReleaseParam{piece, ends.succeeded, ends.failed};
            });
        haveAllCome = haveAllCome && isReleased;
        if (!isReleased && NetworkManager::Instance().refusalOf(method) == 0) break;
    }
    co_return haveAllCome;
}

Routine<> ScreenJinei::sendGetHaveVessamorList() {
    bool isThere = co_await fetchOrLeave(NetworkManager::callGetHaveVessamorList);
    if (isThere) InitializedSceneObjects();
}

Routine<> ScreenJinei::sendGetEquipList() {
    bool isThere = co_await fetchOrLeave(NetworkManager::callEquipList);
    if (isThere) InitializedSceneObjects();
}

Routine<bool> ScreenJinei::fetchOrLeave(const RpcMethod& method) {
    Reply reply = co_await call(method);
    if (!reply && !SceneManager::Instance().CheckLoading()) OnBackKey();
    co_return reply != nullptr;
}

// Has the levels confirmed that battles have brought, and celebrates each.
Routine<> ScreenJinei::SendLevelUp() {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    for (const data_RoomVessamorData& girl : mRoomCharaList) {
        const auto& now = pool.getAgentrecData(girl.agentId);
        if (now && now->level < now->m_level) pool.rising.try_emplace(girl.agentId, now->level);
    }
    // Nobody has tapped for it. If it fails, the next visit asks again; if its answer is late, or
    // lost on the way, that celebrates what this one hasn't.
    const double asked = Engine::get().unscaledTime();
    co_await lockedForAMoment(unasked(NetworkManager::callLevelUpdate)());
    bool isLate = Engine::get().unscaledTime() - asked >= NetworkManager::kPatience;
    if (isLate) co_await until([] { return ScreenManager::Instance().IsQuiet(); });
    std::vector<std::pair<std::string, int32_t>> risen;  // who, and from which level
    for (const data_RoomVessamorData& girl : mRoomCharaList) {
        const auto& now = pool.getAgentrecData(girl.agentId);
        auto waiting = pool.rising.find(girl.agentId);
        const int32_t before = waiting == pool.rising.end() ? girl.level : waiting->second;
        if (!now || before >= now->level) continue;
        risen.emplace_back(girl.agentId, before);
    }
    if (risen.empty()) co_return;
    for (const auto& [agentId, level] : risen) co_await celebrateLevelUp(agentId, level);
    updateRoomCharaList();
    UpdateCharaStatus();
    co_await waitSpotTutoriarlAsync();
}

// --- putting on the best there is ---

Routine<> ScreenJinei::OnClickedAutoEquipButton() {
    bool isFitted = co_await fitAutomatically("DIALOG_AUTOEQUIP_CONFIRM", SendAutoEquip);
    if (isFitted) MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::EQUIP);
}

Routine<> ScreenJinei::OnClickedAutoJewelButton() {
    co_await fitAutomatically("DIALOG_AUTOJEWEL_CONFIRM", SendAutoJewel);
}

Routine<bool> ScreenJinei::fitAutomatically(const char* question,
                                            Routine<bool> (*send)(std::string)) {
    if (!mVessamorBaseObjectsList->selected()) co_return false;
    std::string agentId = mVessamorBaseObjectsList->GetSelectedAgentId();
    if (!co_await ask(question)) co_return false;
    auto before = captureBeforeStatus(agentId);
    bool isFitted = co_await send(agentId);
    if (!isFitted) co_return false;
    mVessamorBaseObjectsList->UpdateList(JineiMode, agentId);
    mVessamorBaseObjectsList->UpdateCharaStatus(before);
    co_return true;
}

Routine<bool> ScreenJinei::SendAutoEquip(std::string agentId) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    PoolEdits edits = pool.autoEquipBuilding(agentId);
    std::vector<std::string> worn = pool.getAgentEquipedIds(agentId);
    worn.resize(std::min<size_t>(worn.size(), DataPoolManager::EQUIP_SLOT_MAX_NUM));
    std::vector unknown(DataPoolManager::EQUIP_SLOT_MAX_NUM - worn.size(), std::nullopt);
    return confirm(std::move(edits), call(NetworkManager::callAutoEauip, agentId, worn, unknown));
}

Routine<bool> ScreenJinei::SendAutoJewel(std::string agentId) {
    DataPoolManager& pool = DataPoolManager::GetInstance();
    PoolEdits edits = pool.autoEquipJewel(agentId);
    std::vector<int32_t> jewels;
    for (const data_SlotEquipedJewelData& slot : pool.getSlotEquipedJewelDataList(agentId)) {
        if (slot.jewelId > 0) jewels.push_back(slot.jewelId);
    }
    return confirm(std::move(edits), call(NetworkManager::callAutoJewel, agentId, jewels));
}

}  // namespace game
