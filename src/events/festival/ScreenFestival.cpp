/*
 * Shows the festival, where the coins she holds are measured against the target of the current
 * step, and hands out the gifts of a step. showFestival reads the festival and her progress from
 * the pool, and updateStep then redraws the counts and the stage. The member step starts at 1 and
 * ends at kSteps + 1, which means finished, so the step table and the players are indexed with
 * step - 1 only where hasStep() holds. receiveGifts calls the server, plays the show, opens the
 * gift dialog and then moves step on by one.
 */
#include "events/festival/ScreenFestival.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/formats/ExtensionString.h"
#include "battle_view/actors/CharacterUnit.h"
#include "battle_view/BattleTemplates.h"
#include "engine/sprites/ParticleSystem.h"
#include "meta/rewards/ArgumentDialogItemGet.h"
#include "net/Call.h"
#include "pool/core/PopUpQueue.h"
#include "pool/player/PermissionQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"
#include "startup/menu/ScreenFooter.h"

namespace game {
namespace {

using Numbers = data::SD_Thanksgiving_gra;
using enum SOUND_SE_NUM;

constexpr const char *kIdle = "12_0000_0010", *kLeap = "12_0000_0110";

// One row for each step, read as kStepTable[step - 1]. The member pointers pick that step's fields
// out of the festival's numbers: in step 3, target leads to need_prism3 and lots to lot_num3.
constexpr struct Step {
    int32_t Numbers::* target;
    int32_t Numbers::* lots;
    const char *skeleton, *animation;
    float lift;  // of the figure above its anchor
    SOUND_SE_NUM sound;
} kStepTable[ScreenFestival::kSteps] = {
    {&Numbers::need_prism1, &Numbers::lot_num1, "0001", kIdle, 0, FESTIVAL_STEP1},
    {&Numbers::need_prism2, &Numbers::lot_num2, "0019", "12_0000_0040", 0, FESTIVAL_STEP2},
    {&Numbers::need_prism3, &Numbers::lot_num3, "0015", "12_0000_0070", 0, FESTIVAL_STEP3},
    {&Numbers::need_prism4, &Numbers::lot_num4, "0016", "12_0000_0102", 0, FESTIVAL_STEP4},
    {&Numbers::need_prism5, &Numbers::lot_num5, "0011", kLeap, 40, FESTIVAL_STEP5},
    {&Numbers::need_prism6, &Numbers::lot_num6, "0002", "12_0000_0132", 60, FESTIVAL_STEP6},
};

// Gives the step she is working on. Without a record of this festival, or with one too short to
// hold a second number, that is step 1. Otherwise the second number is read as the steps done: 2
// gives step 3, and kSteps or more gives kSteps + 1, finished.
int stepReached(int32_t festival) {
    const auto& pc = poolOf<PoolCore>().getPoolResult().pc;
    if (!pc) return 1;
    auto progress = std::ranges::find(pc->flags.thanx, festival, &data::anyikvv::k);
    if (progress == pc->flags.thanx.end() || progress->vv.size() < 2) return 1;
    return std::min(progress->vv[1], ScreenFestival::kSteps) + 1;
}

// Each player needs a child named fireworks with a particle system on it.
ParticleSystem& fireworksOf(AEPlayer& player) {
    return *player.object().findByName("fireworks")->get<ParticleSystem>();
}

}  // namespace

void ScreenFestival::OnEnabledScreen() {
    imageBackground->show(AppDefine::GetResourceURL_Background("20_0001_night"));
    buttonBackHome->onClick(shown(), [this] { OnBackKey(); });
    buttonDetail->onClick(shown(), [] {
        ScreenManager::Instance().AddDialog(
            ScreenName::DialogWebView,
            ArgumentDialogCommonWebViewParam{AppDefine::VIEW_URL() + "gachaDetail/fes",
                                             "GACHA_DETAIL"});
    });
    buttonReceipt->onClick(shown(), [this] { start(shown(), receiveGifts()); });
    showFestival();
    // A live that she has booked is paid when it begins, and a purchase may arrive late.
    follow(
        shown(), [] { return poolOf<PlayerQueries>().getRealMoneyCoin(); },
        [this](int64_t) { showCounts(); });
}

void ScreenFestival::showFestival() {
    const auto& pool = poolOf<PermissionQueries>();
    // Has to come before goHome, since OnBackKey does nothing while the cover is on.
    coverAll(false);
    objPanelBody->setActive(pool.isFestivalOpen());
    if (!pool.isFestivalOpen()) {
        start(shown(), goHome());
        return;
    }
    thanks = pool.getPoolResult().openevents->thanks;
    textTerm->setText(TextManager::instance().getOr(
        "FESTIVAL_TERM", "Opening period : {0} - {1}",
        {TextManager::getTimeStampText(thanks.begin), TextManager::getTimeStampText(thanks.end)}));
    step = stepReached(thanks.ID);
    updateStep();
}

// Not during the show, or she would never see what she has got.
void ScreenFestival::OnBackKey() {
    if (!canvasGroupAfterEffect->isActiveSelf())
        ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

void ScreenFestival::OnDisableScreen() {
    // The screen may be hidden in the middle of the show, and the footer, which isn't its own,
    // would stay concealed.
    coverAll(false);
    skeletonRemove();
}

// Home is still there while this screen opens.
Routine<> ScreenFestival::goHome() {
    co_await frames(1);
    OnBackKey();
}

// Only home's news tell of the festival's end.
Routine<> ScreenFestival::fetchAgain() {
    if (co_await call(NetworkManager::callHomeInfo, 0)) showFestival();
}

void ScreenFestival::updateStep() {
    const bool isFinished = step > kSteps;
    textFinished->setActive(isFinished);
    objInfoBase->setActive(!isFinished);
    buttonDetail->object().setActive(!isFinished);
    buttonReceipt->object().setActive(hasStep());
    // Capped, because step is one past the last when all is done.
    textStepCount->setText(text(std::min(step, kSteps)));
    showCounts();
    showStage();
    coverAll(false);
}

// The cover is also the sign that the show is running: OnBackKey and receiveGifts go by whether it
// is active.
void ScreenFestival::coverAll(bool isShowOn) {
    canvasGroupAfterEffect->setActive(isShowOn);
    ScreenFooter::conceal(isShowOn);
}

void ScreenFestival::showCounts() {
    constexpr Color kBlack{0, 0, 0}, kGrey{0.5f, 0.5f, 0.5f};
    const int64_t held = poolOf<PlayerQueries>().getRealMoneyCoin();
    const int64_t target = hasStep() ? thanks.gra.*kStepTable[step - 1].target : 0;
    // With a target of 500 and 320 held, 180 remain; with 600 held it is 0 instead of -100.
    const int64_t remain = std::max<int64_t>(target - held, 0);
    // A finished festival has a target of 0, so nothing remains; without hasStep() it would count
    // as reached.
    const bool isReached = hasStep() && remain == 0;
    textHaveGemCount->setText(withCommas(held));
    textTargetGemCount->setText(hasStep() ? withCommas(target) : "-");
    textRemainGemCount->setText(hasStep() ? withCommas(remain) : "-");
    textRemainGemTitle->setActive(!isReached);
    textRemainGemCount->object().setActive(!isReached);
    textRemainGemClear->setActive(isReached);
    textInfo0->setText(infoLine(thanks.gra.info0));
    textInfo1->setText(infoLine(thanks.gra.info1));
    buttonReceipt->setInteractable(isReached);
    textReceipt->setColor(isReached ? kBlack : kGrey);
}

// "TEXT_ID-step_count-lot_num": a text, and what is put into it.
std::string ScreenFestival::infoLine(const std::string& line) const {
    const std::vector<std::string> pieces = ExtensionString::ToListWithSeparator(line, "-");
    // Without a step there are no lots to put in, and without a piece there is no text to look up.
    if (!hasStep() || pieces.empty()) return "";
    std::vector<TextValue> words;
    // Starts after the text's id. In step 2, "SOME_ID-step_count-lot_num" fills the text SOME_ID
    // with 2 and the value of lot_num2; other pieces go in as they are.
    for (const std::string& piece : std::span(pieces).subspan(1)) {
        words.emplace_back(piece == "step_count" ? text(step)
                           : piece == "lot_num"  ? text(thanks.gra.*kStepTable[step - 1].lots)
                                                 : piece);
    }
    return TextManager::instance().GetConbineText(pieces[0], words);
}

// --- the stage ---

void ScreenFestival::showStage() {
    // Clears away the last figure and resets every player, so nothing of an earlier step or show
    // is left when the current one is set up.
    skeletonRemove();
    for (AEPlayer* player : aePlayers) {
        player->Finish();
        fireworksOf(*player).stop();
        fireworksOf(*player).clear();
        player->object().setActive(false);
    }
    imageBoxBaseStep7->setActive(!hasStep());
    imageOver->setActive(!hasStep());
    if (!hasStep()) return;

    const Step& row = kStepTable[step - 1];
    AEPlayer& player = *aePlayers[step - 1];
    player.object().setActive(true);
    // Put at its first moment but not played: it stands still behind the figure's counts until
    // receiveGifts sets it going.
    player.Initialize();
    player.SetTime(0);
    // The picture of the figure is hung into this step's player. The lift is set afterwards, as a
    // local position is measured from the parent.
    rectTransformRawImageSkeleton->setParent(
        *player.object().findByName("objSkeletonPointInAfterEffect"));
    rectTransformRawImageSkeleton->setLocalPosition({0, row.lift});
    // This compares pointers, not texts. It works because the table row holds kLeap itself; the
    // same text written out there might not compare equal.
    start(mFigure, skeletonSetup(row.skeleton, row.animation, row.animation != kLeap));
}

// The strings are taken by value, so the routine has its own copies after each wait.
Routine<> ScreenFestival::skeletonSetup(std::string skeletonId, std::string animation,
                                        bool isLoop) {
    constexpr float kOutlineWidth = 0.04f;
    constexpr double kFromLeapToLeap = 1.2;
    Ref<CharacterUnit> objUnit =
        co_await instantiateBattleTemplate<CharacterUnit>("CharacterUnit", objSkeletonBase);
    // Without a unit the stage simply stays without a figure.
    if (!objUnit) co_return;
    co_await objUnit->Initialize(CharacterBase::Player);
    objUnit->SetActive(true);
    co_await objUnit->bringLook(skeletonId, skeletonId);
    objUnit->setOutline({0, 0, 0, 1}, kOutlineWidth);
    objUnit->SetSkeletonLod(CharacterUnit::SkeletonLod::Outline);
    if (isLoop) co_return objUnit->ChangeAnimation(0, animation, true);

    const std::vector<std::string> motions{animation, kIdle};
    const std::vector<bool> loops{false, false};
    // Leaps at once and again every 1.2 seconds, with the idle motion queued after each leap. The
    // loop has no end of its own; clearing mFigure stops it.
    for (;; co_await seconds(kFromLeapToLeap)) objUnit->ChangeAnimation(0, motions, loops);
}

void ScreenFestival::skeletonRemove() {
    // The routine is stopped before the figure is destroyed, or it could wake up and move one that
    // is gone.
    mFigure.clear();
    objSkeletonBase->destroyChildren();
}

// --- the gifts ---

Routine<> ScreenFestival::receiveGifts() {
    // Nothing to receive without a step, and no second round while the show is running.
    if (!hasStep() || canvasGroupAfterEffect->isActiveSelf()) co_return;
    auto hold = poolOf<PopUpQueue>().holdLevelUps();  // until she has taken the gifts
    Reply reply = co_await call(NetworkManager::callThanksGiving);
    // step stays as it was, so the same gifts can be asked for again.
    if (!reply) co_return;
    ArgumentDialogItemGet gifts{ImageGetType::FESTIVAL_RECEIPT, {}};
    // The reply may come without rewards; the dialog then gets an empty list.
    if (reply->anyreward_gets) {
        for (const auto& gift : *reply->anyreward_gets)
            gifts.ListItemGetParam.push_back({gift->item_id, gift->num});
    }

    AEPlayer& player = *aePlayers[step - 1];
    MySoundManagerScript::Instance().PlaySE(kStepTable[step - 1].sound);
    coverAll(true);
    player.OnLoopPlay();
    fireworksOf(player).play();
    // The dialog waits until the animation's time is over.
    co_await seconds(player.GetPlayTime());
    // The gifts can be captured by reference, as this routine waits here and keeps them alive. The
    // dialog gets the show's succeeded end as its OnQuit, which lets the routine go on.
    co_await playShow(ScreenName::DialogItemGet, [&](const ShowEnds& ends) {
        gifts.OnQuit = ends.succeeded;
        return gifts;
    });
    onQuit();
}

void ScreenFestival::onQuit() {
    // Counted on here without reading the pool again. After the last step this gives kSteps + 1,
    // and updateStep shows the festival as finished and takes the cover off.
    ++step;
    updateStep();
}

}  // namespace game
