/*
 * Runs the camp screen, where the player pages through characters and sees them in character,
 * building or jewel mode. The chosen id lives in DataPoolManager behind selectedId(), and the
 * status panel, badges and dialogs go by it. OnEnabledScreen hides the controls;
 * InitializedSceneObjects then loads the characters, settles the selection, binds the buttons and
 * enters the mode. From there onUpdate copies the pager's page into the selection, while the
 * selection dialog moves the pager through OnChangeSelectChara. Handlers made for one showing are
 * held in mFilling, which is cleared on leaving.
 */
#include "characters/camp/ScreenJinei.h"

#include "characters/camp/DialogVessamorKirikae.h"
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "characters/formation/HenseiDialogCloseEvent.h"
#include "characters/sort/CharacterSort.h"
#include "pool/core/PoolEvents.h"
#include "pool/DataPoolManager.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "startup/menu/ScreenFooter.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr float kChangeFade = 0.15f;  // seconds, out and in

// Returns a reference, so assigning to selectedId() writes the pool's own value. That value
// outlives a showing of the screen, which is how settleSelection can find whoever was looked at
// last.
std::string& selectedId() {
    return DataPoolManager::GetInstance().SelectedJineiVessamorId;
}

void setShown(std::initializer_list<Component*> widgets, bool isShown) {
    for (Component* widget : widgets) widget->object().setActive(isShown);
}

// Sorts its own copy, so mRoomCharaList keeps the order it was loaded in.
std::vector<data_RoomVessamorData> SortCharaList(std::vector<data_RoomVessamorData> charaList) {
    sortCharacters(charaList, TemporarilySaved::VessamorSortType, TemporarilySaved::SortOrder,
                   SortTie::DataId, std::identity{});
    return charaList;
}

}  // namespace

void ScreenJinei::Initialize() {
    JineiMode = MODE_NEEDINITIALIZE;
    mVessamorBaseObjectsList->mScreenScript = this;
}

void ScreenJinei::OnEnabledScreen() {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    TutorialCityManager::Instance().TutorialReady_Jinei();
    const auto* mode = argument<JINEI_MODE>();
    mStartMode = mode ? *mode : MODE_CHARA;
    hideControls();
    start(shown(), arrive());
}

int32_t ScreenJinei::PlayerLevel() const {
    return DataPoolManager::GetInstance().getPlayerLevel();
}

void ScreenJinei::OnDisableScreen() {
    // Takes away the button handlers, the receiver and the watcher that InitializedSceneObjects
    // sets up anew at the next showing.
    mFilling.clear();
    // A fade cut off by leaving would otherwise keep mIsForceCharaChange set, and onUpdate would
    // no longer take its alpha from the pager.
    endForcedChange();
    gridStar->clear();
}

// Follows the pager.
void ScreenJinei::onUpdate(const Tick&) {
    const VessamorBaseObjectsList& pager = *mVessamorBaseObjectsList;
    // Without pages there is no selected id to read, so the stored selection stays as it is.
    if (pager.getCellDataCount() == 0) return;
    // Swipes and forced jumps alike reach the selection and the status panel here, by comparing
    // ids at each update.
    if (pager.GetSelectedAgentId() != selectedId()) {
        OnScrollChangeSelectChara(pager.GetSelectedAgentId());
    }
    // During a forced change the tween owns the alpha; writing the pager's value as well would
    // undo the fade.
    if (!mIsForceCharaChange) mCanvasGroupForFadeAction->alpha = pager.GetFadeAlphaValue();
    // The mask is on at an alpha of 0.98 and off at 0.995. The margin keeps a value that rounds to
    // just under 1 from leaving it on.
    mScreenMaskObject->setActive(mCanvasGroupForFadeAction->alpha < 0.99f);
}

// --- filling ---

void ScreenJinei::hideControls() {
    setShown({Button_VessamorDetail, Button_Vessamor, Button_Sisetu, Button_Jewel, Button_UI_Hensei,
              Button_UI_Kirikae, Button_Ikusei, Button_Awake, Button_AutoEquip, Button_AutoJewel,
              mVessamorBaseObjectsList, mButtonChangeNext, mButtonChangePrev},
             false);
    for (Object* part :
         {mStatusBaseObject, mJewelSlotNumObject, mJewelNotReleasedObject, mBackButtonDecoObject}) {
        part->setActive(false);
    }
    mArrowRAnimation->Stop();
    mArrowLAnimation->Stop();
    // The exchange returns the old value, so the placeholders below are written at the first
    // showing only. Later ones keep the last texts until UpdateCharaStatus replaces them.
    if (std::exchange(initialized, true)) return;
    Text_Status_Lv->setText("Lv.---");
    Text_Status_Name->setText("");
    for (Label* label : {Text_Status_TotalPower, Text_PieceOfHeartNum, Text_EquipedJewelNum}) {
        label->setText("-");
    }
    Text_JewelSlotNum->setText("/-");
}

void ScreenJinei::InitializedSceneObjects() {
    // Starting from an empty bag keeps a repeated call from binding the handlers twice.
    mFilling.clear();
    ScreenFooter::selectMenu(FooterEvent::JINEI);
    // The order matters from here: settleSelection searches the list loaded by this call, and
    // OnChangeMode builds the pager round the id that settleSelection leaves.
    updateRoomCharaList();
    settleSelection();
    bindButtons();
    OnChangeMode(mStartMode);
    if (mVessamorBaseObjectsList->getCellDataCount() > 0) {
        setShown({mButtonChangeNext, mButtonChangePrev}, true);
        mArrowRAnimation->Play(1);
        mArrowLAnimation->Play(-1);
    }
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    bool hasRisen = pool.isVessamorLevelUp() || !pool.rising.empty();
    start(shown(), hasRisen ? SendLevelUp() : waitSpotTutoriarlAsync());
    TutorialCityManager::Instance().TutorialStart_Jinei();
    holdPagerInTutorial();
    receive<HenseiDialogCloseEvent>(mFilling, [this](const auto&) { HenseiEndReceive(); });
    // Packs the values to watch into one tuple that can be compared as a whole. The captured pool
    // is the single DataPoolManager, not a local copy, so the lambda can be called after this
    // method has returned.
    auto shownNow = [&pool] {
        return std::tuple(pool.getStockFingerprint(), pool.getSoukoEquipCount(),
                          pool.getGameMoney(), pool.getPlayerLevel(), pool.getPlayerVipLevel());
    };
    follow(mFilling, shownNow, [this](const auto&) {
        // Jewels that could be better, and closed places for them.
        if (JineiMode == MODE_JEWEL) mVessamorBaseObjectsList->UpdateContents();
        showJewelLock();
        UpdateCharaStatus();
    });
}

void ScreenJinei::updateRoomCharaList() {
    mRoomCharaList = ownedCharacters(false);
}

// Who has something better to wear, where that is what the player has come for; else the centre of
// the everyday team. In her own mode, whoever was looked at last stays.
void ScreenJinei::settleSelection() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // Searched in the sorted order, so the first match is the one the player would meet first.
    auto ordered = SortCharaList(mRoomCharaList);
    // Takes the first character whose id fits and tells whether there was one. If nobody fits, the
    // selection is left alone.
    auto selectFirst = [&](auto fits) {
        auto found = std::ranges::find_if(ordered, fits, &data_RoomVessamorData::agentId);
        if (found != ordered.end()) selectedId() = found->agentId;
        return found != ordered.end();
    };
    // An id of "0" counts as nobody chosen yet, so even MODE_CHARA then goes on to look for
    // someone.
    if (mStartMode == MODE_CHARA && selectedId() != "0") return;
    // In MODE_CHARA both halves are false, so this search finds nobody and the centre decides.
    bool isFound = selectFirst([&](const std::string& id) {
        return (mStartMode == MODE_SISETU && pool.isHaveHighQualityBuilding(id)) ||
               (mStartMode == MODE_JEWEL && pool.isHaveHighQualityJewel(id));
    });
    if (isFound) return;
    std::string centre = pool.GetVessamorAgentId(HENSEI_TYPE::TYPE_HOUCHI);
    // With a centre set, only that id fits. Without one, MODE_CHARA accepts the first character in
    // order, while the other modes accept nobody and keep the selection they had.
    selectFirst([&](const std::string& id) {
        return centre.empty() ? mStartMode == MODE_CHARA : id == centre;
    });
}

void ScreenJinei::bindButtons() {
    // OnGotoHome, OnHenseiButton and OnClickedVessamorDetailButton are given without an object, so
    // they have to stay static members.
    const std::pair<CustomButton*, std::function<void()>> actions[] = {
        {Button_Vessamor, [this] { OnChangeMode(MODE_CHARA); }},
        {Button_Sisetu, [this] { OnChangeMode(MODE_SISETU); }},
        {Button_Buildings, [this] { OnChangeMode(MODE_SISETU); }},
        {Button_Jewel, [this] { OnChangeMode(MODE_JEWEL); }},
        {Button_Home, OnGotoHome},
        {Button_UI_Hensei, OnHenseiButton},
        {Button_DispStatus,
         [] {
             ScreenManager::Instance().AddDialog(ScreenName::DialogVessamorStatus, selectedId());
         }},
        {Button_UI_Kirikae, [this] { OpenVessamorKirikaeDialog(); }},
        {Button_VessamorDetail, OnClickedVessamorDetailButton},
        {mButtonChangeNext, [this] { OnClickedNextButton(); }},
        {mButtonChangePrev, [this] { OnClickedPrevButton(); }},
        {Button_AutoEquip, [this] { start(shown(), OnClickedAutoEquipButton()); }},
        {Button_AutoJewel, [this] { start(shown(), OnClickedAutoJewelButton()); }},
        {Button_Ikusei, [this] { OnClickedIkuseiButton(); }},
        {Button_Awake, [this] { OnClickedKakuseiButton(); }},
    };
    for (const auto& [button, action] : actions) button->onClick(mFilling, action);
}

void ScreenJinei::holdPagerInTutorial() {
    // The controller is a parameter and not a capture, because the coroutine copies its parameters
    // into its own frame. Captures would die with the lambda when this method returns, before the
    // awaited frame has passed.
    auto hold = [](QmrListViewScrollController* controller) -> Routine<> {
        co_await frames(1);
        controller->setEnabled(false);
    };
    QmrListViewScrollController& controller = mVessamorBaseObjectsList->Controller();
    if (TutorialCityManager::Instance().isTutorial()) {
        start(mFilling, hold(&controller));
    } else {
        // Needed after a tutorial, since hold() leaves the controller disabled.
        controller.setEnabled(true);
    }
}

// The check waits for closed() on the level-up dialog, so that a spot tutorial does not open over
// it.
Routine<> ScreenJinei::waitSpotTutoriarlAsync() {
    co_await frames(1);
    co_await closed(ScreenName::DialogVessamorLevelUp);
    DataPoolManager::GetInstance().checkAndOpenSpotTutorial_TimingJinei();
}

// --- what shows ---

void ScreenJinei::OnChangeMode(JINEI_MODE mode) {
    // Stored first, because showJewelLock and showBadges, further down, decide by JineiMode and
    // not by the argument.
    JineiMode = mode;
    bool isChara = mode == MODE_CHARA, isWear = mode == MODE_SISETU || mode == MODE_JEWEL;
    setShown({mVessamorBaseObjectsList, Button_VessamorDetail, Button_UI_Hensei, Button_UI_Kirikae},
             true);
    // Character mode offers the ways into the other two, which in turn offer only Button_Vessamor.
    // Going from buildings to jewels therefore leads through character mode.
    setShown({Button_Sisetu, Button_Buildings, Button_Jewel, Button_Ikusei, Button_Awake}, isChara);
    setShown({Button_Vessamor}, isWear);
    setShown({Button_AutoEquip}, mode == MODE_SISETU);
    setShown({Button_AutoJewel}, mode == MODE_JEWEL);
    if (mode == MODE_SISETU) TutorialCityManager::Instance().TutorialEquipSisetuBtn();
    // The selected id goes along so that the new pages can open on the same character.
    if (isChara || isWear) mVessamorBaseObjectsList->UpdateList(mode, selectedId());

    mStatusBaseObject->setActive(true);
    showJewelLock();
    UpdateCharaStatus();
}

// In MODE_CHARA exactly one of the two objects shows, depending on whether the player's level
// allows jewels; in the other modes neither does.
void ScreenJinei::showJewelLock() {
    bool isChara = JineiMode == MODE_CHARA;
    bool hasJewels = DataPoolManager::GetInstance().isJewelEquipLevel();
    mJewelSlotNumObject->setActive(isChara && hasJewels);
    mJewelNotReleasedObject->setActive(isChara && !hasJewels);
}

void ScreenJinei::UpdateCharaStatus() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    auto girl = pool.getRoomVessamorData(selectedId(), true);
    // If the pool has nobody under the selected id, the panel keeps what it showed before.
    if (!girl) return;
    Text_Status_Name->setText(girl->Name);
    Text_Status_Lv->setText(std::to_string(girl->level));
    Text_Status_TotalPower->setText(TextManager::longToStringComma(girl->status.totalPower));
    showStatusPieces(mListVessamorStatusPiece, girl->status);
    gridStar->show(girl->awake, pool.getVessamorAwakeLimit(girl->dataId));
    Text_PieceOfHeartNum->setText(std::to_string(girl->piece));
    // Two labels make up one reading: with 3 jewels worn and 8 open slots they show "3" and "/8".
    Text_EquipedJewelNum->setText(std::to_string(pool.getOccupiedJewelSlotNum(girl->agentId)));
    Text_JewelSlotNum->setText("/" + std::to_string(pool.getOpenedJewelSlotNum()));
    Text_JewelNotReleased->setText(TextManager::instance().GetConbineText(
        "LEVEL_RELEASE_V2", {pool.getJewelEquipableLevel()}));
    showBadges(girl->agentId);
    mVessamorIcon->UpdateContent(girl->dataId, VessamorImageBase::ICON);
}

void ScreenJinei::showBadges(const std::string& agentId) {
    using enum HENSEI_TYPE;
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    bool hasBuilding = pool.isHaveHighQualityBuilding(agentId);
    bool hasJewel = pool.isHaveHighQualityJewel(agentId);
    bool canTrain = pool.isAvailableIkusei(agentId), canAwaken = pool.isAvailableAwake(agentId);
    mSisetuButtonDecoObject->setActive(hasBuilding);
    mJewelButtonDecoObject->setActive(hasJewel);
    mIkuseiButtonDecoObject->setActive(canTrain);
    mAwakeButtonDecoObject->setActive(canAwaken);
    // These three questions concern the whole collection and not agentId, so the badge can be lit
    // while the character on show has nothing to do.
    mKirikaeButtonDecoObject->setActive(pool.isHaveHighQualityBuildingOrJewel() ||
                                        pool.isHaveAvailableAwakeVessamor() ||
                                        pool.isHaveAvailableIkuseiVessamor());
    mHenseiButtonDecoObject->setActive(pool.isAvailableHensei(TYPE_HOUCHI) ||
                                       pool.isAvailableHensei(TYPE_PVP) ||
                                       pool.isAvailableHensei(TYPE_RAID));
    // The way back tells of all that can't be done in the present mode.
    bool canGrow = canTrain || canAwaken;
    // In MODE_SISETU a better building alone leaves this dark, since it can be put on right here;
    // a better jewel or possible training lights it.
    mBackButtonDecoObject->setActive((JineiMode == MODE_SISETU && (canGrow || hasJewel)) ||
                                     (JineiMode == MODE_JEWEL && (canGrow || hasBuilding)));

    // With 3 of 5 open slots taken there is room for a spare jewel. At 5 of 5 the automatic button
    // depends on hasJewel alone.
    bool hasJewelRoom = pool.getOccupiedJewelSlotNum(agentId) < pool.getOpenedJewelSlotNum();
    // There are two reasons to allow the button: something better than what is worn, or an empty
    // slot together with a building free to fill it.
    Button_AutoEquip->setInteractable(hasBuilding || (pool.isExistEmptyEquipSlot(agentId) &&
                                                      pool.isHaveAvailableEquipBuilding()));
    Button_AutoJewel->setInteractable(hasJewel ||
                                      (hasJewelRoom && pool.isHaveAvailableEquipJewel()));
}

void ScreenJinei::PlayVessamorStatusChangeAnime(const std::optional<data_VessamorStatus>& before) {
    // Stopped before the check below, so that an earlier change does not play on when there is
    // nothing to compare.
    for (ChangeStatusAnimation* change : mListChangeVessamorStatusAnim) change->Stop();
    auto now = DataPoolManager::GetInstance().getVessamorTotalStatus(selectedId());
    if (!now || !before) return;
    // The order has to match mListChangeVessamorStatusAnim, which the loop walks by the same
    // index, and that list may hold at most five entries. A total power of 1200 before and 1350
    // now gives 150; a loss gives a negative number.
    const int64_t differences[] = {now->totalPower - before->totalPower, now->gdp - before->gdp,
                                   now->farm - before->farm, now->indu - before->indu,
                                   now->comm - before->comm};
    for (size_t i = 0; i < mListChangeVessamorStatusAnim.size(); ++i) {
        mListChangeVessamorStatusAnim[i]->SetValue(differences[i]);
        mListChangeVessamorStatusAnim[i]->Play();
    }
}

Routine<> ScreenJinei::CharaToEquipStart() {
    // With no animation set the routine ends at once, so it can be awaited either way.
    if (CharaToEquipAnimation) co_await (*CharaToEquipAnimation)->Play();
}

Routine<> ScreenJinei::EquipToCharaStart() {
    if (EquipToCharaAnimation) co_await (*EquipToCharaAnimation)->Play();
}

// --- who shows ---

void ScreenJinei::OnScrollChangeSelectChara(const std::string& agentId) {
    // The pager is not moved here, because the id comes from the page it already stands on.
    selectedId() = agentId;
    UpdateCharaStatus();
}

// By the pager's own order: training may have changed what a fresh one would be.
void ScreenJinei::OnChangeSelectChara(const std::string& agentId) {
    int page = mVessamorBaseObjectsList->indexOf(agentId);
    // A negative index means the pager has no page for this id, and nothing moves.
    if (page < 0) return;
    // The pager is moved by a difference: from page 5 to page 2 the step is -3.
    int step = page - mVessamorBaseObjectsList->Controller().getSelectindex(0);
    // Ends a change still under way, so that two routines never move the pager and the alpha at
    // once.
    endForcedChange();
    // While the training dialog is up, the pager jumps at once, without the fade.
    if (ScreenManager::Instance().GetScreenBase(ScreenName::DialogVessamorIkuseiExecution)) {
        mVessamorBaseObjectsList->ForceChangeSelectAgent(step);
    } else {
        start(mForceCharaChangeEventDisposable, ForceChangeSelectChara(step));
    }
}

Routine<> ScreenJinei::ForceChangeSelectChara(int vec) {
    // Starts the fades of the pager and the panel together and returns a wait of the same length,
    // so awaiting it resumes when both are due to end.
    auto fade = [this](float from, float to) {
        mVessamorBaseObjectsList->FadeListObject(from, to, kChangeFade);
        FadeObjects(from, to, kChangeFade);
        return seconds(kChangeFade);
    };
    mIsForceCharaChange = true;
    co_await fade(1, 0);
    // The jump comes at alpha 0, where it can't be seen. The frame after it gives onUpdate time to
    // take over the new id and fill the panel before the fade in.
    mVessamorBaseObjectsList->ForceChangeSelectAgent(vec);
    co_await frames(1);
    co_await fade(0, 1);
    mIsForceCharaChange = false;
}

void ScreenJinei::FadeObjects(float startValue, float endValue, float duration) {
    fadeAnew(mTweenerFade, *mCanvasGroupForFadeAction, startValue, endValue, duration);
}

// Brings back the resting state wherever a change stood. The routine is dropped first, so that it
// can't start another fade after the alpha is set to 1.
void ScreenJinei::endForcedChange() {
    mForceCharaChangeEventDisposable.clear();
    // A routine dropped halfway never reaches its own last line, so the flag has to be reset here
    // too.
    mIsForceCharaChange = false;
    mTweenerFade.clear();
    mCanvasGroupForFadeAction->alpha = 1;
    mVessamorBaseObjectsList->stopFade();
}

void ScreenJinei::OnChangeSortOrder() {
    mVessamorBaseObjectsList->UpdateList(JineiMode, selectedId());
}

// One page towards the next girl, and all pages anew when that is over.
void ScreenJinei::AutoScrollVessamorBaseObjectList(int /*index*/) {
    QmrListViewScrollController& controller = mVessamorBaseObjectsList->Controller();
    // Set before the scroll begins, so that its end is not missed.
    controller.OnItemSelected([this](int at) { OnFinishedAutoScrollVessamorBaseObjectList(at); });
    auto ordered = SortCharaList(mRoomCharaList);
    auto placeOf = [&](const std::string& id) {
        return std::ranges::find(ordered, id, &data_RoomVessamorData::agentId);
    };
    auto next = placeOf(mSelectedNextVessamorId);
    // The target is page 1 if the next character sorts after the selected one or isn't in the
    // list, else page 0. The clamp limits the move to one page: from index 0 to page 1 it is 1,
    // and from index 4 to page 1 the -3 becomes -1.
    int page = next == ordered.end() || placeOf(selectedId()) < next ? 1 : 0;
    mVessamorBaseObjectsList->ScrollAgent(std::clamp(page - controller.getSelectindex(0), -1, 1));
}

void ScreenJinei::OnFinishedAutoScrollVessamorBaseObjectList(int /*index*/) {
    // Taken off before the rebuild, so that neither the new pages nor a later swipe leads back
    // here.
    mVessamorBaseObjectsList->Controller().OnItemSelected({});
    OnChangeSortOrder();
}

// --- the ways out ---

void ScreenJinei::OnVessamorBodyTouch() {
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::TAP_L);
}

void ScreenJinei::OpenVessamorKirikaeDialog() {
    // The dialog keeps these callbacks, and the camp may be gone when it calls them. Each
    // therefore holds a Ref and tests it first.
    Ref<ScreenJinei> camp = this;
    auto selected = [camp](const std::string& agentId) {
        if (camp) camp->OnChangeSelectChara(agentId);
    };
    auto sorted = [camp] {
        if (camp) camp->OnChangeSortOrder();
    };
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogVessamorKirikae,
        ArgumentDialogVessamorKirikaeParam{selectedId(), selected, sorted});
}

void ScreenJinei::OnClickedVessamorDetailButton() {
    const auto& record = DataPoolManager::GetInstance().getAgentrecData(selectedId());
    // Without a record there is nothing to show, so no dialog opens.
    if (!record) return;
    ScreenManager::Instance().AddDialog(ScreenName::DialogVessamorDetail,
                                        ArgumentDialogVessamorDetailParam{record->data_id, record});
}

void ScreenJinei::OnHenseiButton() {
    TutorialCityManager::Instance().TutorialJineiToHensei();
    // Opens on TYPE_HOUCHI, the same team whose centre settleSelection falls back on.
    ScreenManager::Instance().AddDialog(ScreenName::DialogHensei, HENSEI_TYPE::TYPE_HOUCHI);
}

void ScreenJinei::HenseiEndReceive() {
    OnChangeSortOrder();
    // Called directly, because onUpdate refills the panel only when the selected id changes, and
    // here it may well stay the same.
    UpdateCharaStatus();
}

void ScreenJinei::OpenIkuseiDialog(IKUSEI_TYPE type) {
    // Copies the pages as the pager holds them instead of sorting again, so the dialog gets the
    // same order as the camp behind it.
    std::vector<ArgumentDialogVessamorIkuseiExecutionParam::Page> pages;
    for (const auto& page : mVessamorBaseObjectsList->GetCellData()) {
        pages.push_back({page.mAgentId, page.mDataId});
    }
    auto closed = whileThere(this, [this] {
        // An inactive camp skips the refresh; InitializedSceneObjects loads the characters again
        // at the next showing.
        if (object().isActive()) onClosedIkuseiDialog();
    });
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogVessamorIkuseiExecution,
        ArgumentDialogVessamorIkuseiExecutionParam{selectedId(), std::move(pages), type, closed});
}

void ScreenJinei::onClosedIkuseiDialog() {
    // mRoomCharaList is a copy, so it has to be fetched again to hold the new levels. The pager is
    // not rebuilt here, so its pages keep their places.
    updateRoomCharaList();
    UpdateCharaStatus();
    if (DataPoolManager::GetInstance().isVessamorLevelUp()) start(shown(), SendLevelUp());
}

void ScreenJinei::OnGotoHome() {
    // Leaving is handed to the tutorial manager, with OnGotoHome2 as the step that changes the
    // screen.
    TutorialCityManager::Instance().TutorialJineiToHome(OnGotoHome2);
}

void ScreenJinei::OnGotoHome2() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

}  // namespace game
