/*
 * Runs one release from its opening to its removal. Opening resets the scene and starts
 * transitionIn, which asks the server to bind the pieces; a reply starts the timeline, while a
 * failure goes straight to OnQuit. OnPerformanceEnd then opens the girl's scenario or, if there is
 * none, quits after a pause. Both ways out meet in transitionOut, which calls the param's success
 * or failure callback and removes the screen. AutoRelease uses those callbacks to chain one show
 * to the next through a static queue.
 */
#include "story/release/ScreenPerformanceRelease.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "net/Call.h"
#include "pool/characters/CompleteHearts.h"
#include "pool/player/PlayerQueries.h"
#include "pool/story/StoryQueries.h"
#include "records/master/MasterData.h"
#include "shell/animation/TimelineUtil.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shop/gacha/ScreenGacha.h"
#include "story/release/ScreenPerformancePiece.h"
#include "story/release/ShowMaterials.h"
#include "story/scenario/ScreenStoryPlayer.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr int32_t kGirlsFrom = 10000, kFirstGirl = 10001;
constexpr Vec2 kAboveTheView{39, 2509};
constexpr const char* kClip = "Clip";

const data::SD_Item* itemRow(int32_t id) {
    return poolOf<PlayerQueries>().getSDItemData(id);
}

ScreenGacha* gacha() {
    return ScreenManager::Instance().GetScreen<ScreenGacha>(ScreenName::Gacha);
}

// One that is loaded but closed has nothing to do with this release.
ScreenPerformancePiece* shownPieceShow() {
    auto* show =
        ScreenManager::Instance().GetScreen<ScreenPerformancePiece>(ScreenName::PerformancePiece);
    return show && show->object().isActive() ? show : nullptr;
}

}  // namespace

void ScreenPerformanceRelease::Initialize() {
    buttonOutView->onClick(life(), [this] { skip(); });
    for (auto* mask : {mImageMaskIn, mImageMaskOut})
        mask->TimeTransition = ScreenGacha::TRANSITION_TIME;
    auto light = makeEmissionMaterial();
    light->set("_Color", Color{});
    mImageStandFlash->image().material = std::move(light);
}

void ScreenPerformanceRelease::OnEnabledScreen() {
    MySoundManagerScript::Instance().StopBGM();
    // Both must be cleared for each show: with performance_end still true, OnPerformanceEnd would
    // return early and the screen would never leave.
    skiped = performance_end = false;
    ResolutionManager::Instance().SetFrame(true);
    // Also when it goes with its scene.
    shown().onEnd([] {
        // The managers may already be gone when the scene is torn down, so each is checked before
        // use. The lambda captures nothing of this screen for the same reason.
        if (ResolutionManager::HasInstance()) ResolutionManager::Instance().SetFrame(false);
        // A piece show that goes on after it keeps its light.
        const bool goesOn = ScreenManager::HasInstance() && shownPieceShow();
        if (CameraManager::HasInstance()) CameraManager::Instance().SetBloom2(goesOn);
    });
    // Without an argument a default one replaces the param, so no item or callback of an earlier
    // show is left in it.
    const auto* given = argument<ArgumentScreenPerformanceReleaseParam>();
    param = given ? *given : ArgumentScreenPerformanceReleaseParam();
    resetScene();
    showGirl();
    uiTraceFrame->TraceStart();
    start(shown(), transitionIn());
    closePieceShow();
}

void ScreenPerformanceRelease::OnDisableScreen() {
    endAnimation();
    performanceReleasePanMask->Kill();
    for (PictureSlot* slot : {mImageStand, mImageStandReleased, mImageStandFlash}) slot->show("");
}

void ScreenPerformanceRelease::resetScene() {
    for (Object* hidden : {mRelease, mImageBg, mImageBgForPan, &mImageStand->object(),
                           &mImageStandReleased->object()}) {
        hidden->setActive(false);
    }
    mImageMaskBase->setActive(true);
    mImageMaskOut->cover();
    // skip() leaves this picture at alpha 0, so a later show has to bring it back.
    mImageStand->image().setAlpha(1);
    mImageStand->object().layout.position = kAboveTheView;
    spriteRendererBg->object().setActive(true);
    fillWindow(shown(), {&spriteRendererBg->object(), mImageBg, lines}, kShowFills);
    // No tap is taken until the server has answered; onAgentBindPiecesReceiveComplete turns the
    // button on.
    OutViewDisable();
    performanceReleasePanMask->park();
}

void ScreenPerformanceRelease::showGirl() {
    const data::SD_Item* item = itemRow(ItemID());
    // An unknown item only leaves the pictures unset here. sendAgentBindPieces meets the same case
    // later and turns it into a failure.
    if (!item) return;
    // The asset id keeps the last four digits: agent_for 10023 % 10000 is 23, padded to "0023",
    // which gives "10_0023" and then "10_0023_0201" for the full picture.
    const std::string id = text("10_", TextValue(item->agent_for % kGirlsFrom).in("D4"));
    mImageStand->show(AppDefine::GetResourceURL_VessamorFullByAssetID(id + "_0201"));
    for (PictureSlot* slot : {mImageStandReleased, mImageStandFlash}) {
        slot->show(AppDefine::GetResourceURL_VessamorStandByAssetID(id + "_0101"));
    }
    const data::SD_Agent* girl = poolOf<PlayerQueries>().getSDAgentData(item->agent_for);
    mTextName->setText(girl ? girl->name : "");
}

// A piece show that has nothing more to show goes once this one covers it.
void ScreenPerformanceRelease::closePieceShow() {
    ScreenPerformancePiece* pieces = shownPieceShow();
    // PieceIndex is the entry this release came from. If the piece show has further entries, it
    // stays open beneath and goes on afterwards.
    if (!pieces || !pieces->IsLastIndex(param.PieceIndex)) return;
    after(shown(), 1, [] {
        // Looked up again instead of captured, because the piece show may have closed during the
        // wait.
        if (ScreenPerformancePiece* still = shownPieceShow()) still->OnQuit();
        ScreenManager::Instance().RemoveScreen(ScreenName::PerformancePiece);
    });
}

Routine<> ScreenPerformanceRelease::transitionIn() {
    // What is white already would hide the fade.
    mBackdrop->alpha = 0;
    mImageMaskIn->Execute();
    // The request goes out only after the mask has had its full time and a little more, so even a
    // quick reply can't start the timeline during the fade.
    co_await seconds(ScreenGacha::TRANSITION_TIME + 0.6);
    mBackdrop->alpha = 1;
    if (co_await sendAgentBindPieces()) {
        onAgentBindPiecesReceiveComplete();
    } else {
        OnQuit(true);
    }
}

Routine<bool> ScreenPerformanceRelease::sendAgentBindPieces() {
    // An unknown item fails here without a call to the server.
    if (!itemRow(ItemID())) {
        logError("nobody can be released by the unknown item ", ItemID());
        co_return false;
    }
    Reply reply = co_await call(NetworkManager::callAgentBindPieces, ItemID());
    co_return reply != nullptr;
}

void ScreenPerformanceRelease::onAgentBindPiecesReceiveComplete() {
    if (ScreenGacha* draws = gacha(); draws && draws->object().isActive()) draws->UpdateConsume();
    mRelease->setActive(true);
    mImageMaskIn->Init();
    // The tracks need their objects and templates before play() below, and mRelease is already
    // active by then.
    bindTracks();
    objCtrlScale->Initialize();
    objCtrlColorAdditive->Initialize();
    CameraManager::Instance().SetBloom2(true);
    CameraManager::Instance().SetBloom2Iteration(1);
    mTimelineDirector->play();
    imageBlinkCtrlTap->BlinkPlay();
    // Skipping becomes possible only now, with the pieces already bound, so a tap cuts the show
    // short but never the release itself.
    buttonOutView->object().setActive(true);
}

void ScreenPerformanceRelease::bindTracks() {
    const struct {
        const char* name;
        Object* source;
        TemplateSlot* effect = nullptr;
    } tracks[] = {
        {"ControlTrack_MaskIn", &mImageMaskIn->object()},
        {"ControlTrack_MaskOut", &mImageMaskOut->object()},
        {"ControlTrack_Effect_Firework", objEffectRelease, psFireworksTemplate},
        {"ControlTrack_Effect_Shake", objEffectRelease, psShakeTemplate},
        {"ControlTrack_Effect_Thunder", objEffectRelease, psThunderTemplate},
        {"ControlTrack_Effect_Flow", objEffectRelease, psFlowTemplate},
        {"ControlTrack_Effect_Lively", objEffectRelease, psLivelyTemplate},
        {"ControlTrack_Effect_Burst", objEffectRelease, psBurstTemplate},
        {"ControlTrack_Effect_Lit", objEffectReleaseFront, psLitTemplate},
        {"ControlTrack_Scale", &objCtrlScale->object()},
        {"ControlTrack_Color_Additive", &objCtrlColorAdditive->object()},
        {"ControlTrack_Voice", objCtrlVoice},
        {"ControlTrack_Initialize", objCtrlInitialize},
        {"ControlTrack_End", objReleaseEnd},
        {"ControlTrack_Move_0", objCtrlMove0},
        {"ControlTrack_Move_1", objCtrlMove1},
        {"ControlTrack_Move_2", objCtrlMove2},
    };
    // Each row points the clip of one named track at an object of this screen. Rows with a
    // template also hand it to that clip; the others leave effect null.
    for (const auto& [name, source, effect] : tracks) {
        TimelineUtil::ChangeSourceObject(*mTimelineDirector, *source, name, kClip);
        if (effect) TimelineUtil::ChangeTemplate(*mTimelineDirector, effect->kept, name, kClip);
    }
}

void ScreenPerformanceRelease::OutViewDisable() {
    buttonOutView->object().setActive(false);
    imageBlinkCtrlTap->BlinkStop();
}

void ScreenPerformanceRelease::skip() {
    // Set before the timeline stops, so whatever reacts to the stop already reads Skiped() as
    // true.
    skiped = true;
    mTimelineDirector->stop();
    // This waits for the next frame, so OnPerformanceEnd below runs before the mask covers and the
    // picture vanishes.
    nextFrame(shown(), [this] {
        performanceReleasePanMask->Kill();
        mImageMaskIn->cover();
        mImageStand->image().setAlpha(0);
    });
    OnPerformanceEnd();
}

// Runs up to three times in one show: from OnPerformanceEnd, transitionOut and OnDisableScreen.
// Every step sets a fixed state, so keep it repeatable.
void ScreenPerformanceRelease::endAnimation() {
    OutViewDisable();
    uiTraceFrame->TraceStop();
    spriteRendererBg->object().setActive(false);
}

void ScreenPerformanceRelease::OnPerformanceEnd() {
    endAnimation();
    CameraManager::Instance().SetBloom2(false);
    // Only the first call gets past this line, so a second one can't open the scenario twice or
    // quit twice. The clean-up above is repeated each time.
    if (std::exchange(performance_end, true)) return;

    ScreenManager& screens = ScreenManager::Instance();
    // With a scenario already in front, no other is put on top of it.
    if (screens.CurrentFrontmostScreenId() == ScreenName::Adventure) return OnQuit(false);
    const data::SD_Item* item = itemRow(ItemID());
    // A missing item or an agent_for below 1 falls back to girl 10001.
    const int32_t girl = item && item->agent_for >= 1 ? item->agent_for : kFirstGirl;
    if (const auto* meeting = poolOf<StoryQueries>().getScenarioData_VessamorReleased(girl)) {
        auto onEnd = whileThere(this, [this] { onEndScenario(); });
        screens.AddScreen(ScreenName::Adventure, StoryPlayParams{meeting->adventure_id, onEnd});
    } else {
        after(shown(), 1, [this] { OnQuit(false); });
    }
}

void ScreenPerformanceRelease::onEndScenario() {
    // A change of the main screen takes both away.
    if (object().isActive() && performance_end) OnQuit(false);
}

void ScreenPerformanceRelease::OnQuit(bool fail) {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME, 0.9f, true);
    start(shown(), transitionOut(fail));
}

Routine<> ScreenPerformanceRelease::transitionOut(bool fail) {
    // Read once and kept over the waits below, so the two tutorial steps are either both done or
    // both left out.
    const bool endsTutorialDraw = gacha() && gacha()->TutorialStartGachaFinished;
    if (endsTutorialDraw) gacha()->CanvasGroupPerformanceEnable(false);
    // Exactly one of the two is chosen, and an empty one is passed over. It runs before the fade,
    // while this screen is still open.
    if (auto action = fail ? param.OnFailed : param.OnSucceeded) action();
    co_await seconds(0.5);
    endAnimation();  // after a failure, its background is still there
    mImageMaskOut->Execute();
    mImageMaskIn->Init();
    mRelease->setActive(false);
    co_await seconds(mImageMaskOut->TimeTransition);
    mImageBg->setActive(false);
    if (endsTutorialDraw) TutorialCityManager::Instance().TutorialEnd_Gacha();
    // Comes last because this routine is bound to shown(), so nothing after the removal should be
    // relied on.
    ScreenManager::Instance().RemoveScreen(ScreenName::PerformanceRelease);
}

Routine<> ScreenPerformanceRelease::AutoRelease(std::function<void()> onCompleted) {
    // Entries left from an earlier run are dropped, so two runs never mix.
    queueItemIdForAutoRelease.clear();
    if (!poolOf<PoolCore>().getPoolResult().items) co_return;
    for (int32_t piece : listReleaseAgentItemId()) queueItemIdForAutoRelease.push_back(piece);
    dequeueAutoRelease();
    // The queue empties when its last entry is taken, not when that show ends. With two pieces,
    // the call above takes the first, and the first show's callback takes the second and lets this
    // go on. With none, it goes on at once.
    co_await until([] { return queueItemIdForAutoRelease.empty(); });
    if (onCompleted) onCompleted();
}

void ScreenPerformanceRelease::dequeueAutoRelease() {
    if (queueItemIdForAutoRelease.empty()) return;
    const int32_t itemId = queueItemIdForAutoRelease.front();
    // Taken out before the dialog opens, so the callback finds the next entry at the front.
    queueItemIdForAutoRelease.pop_front();
    // The same function serves as both callbacks, so a failed release doesn't hold up those behind
    // it.
    ScreenManager::Instance().AddDialog(
        ScreenName::PerformanceRelease,
        ArgumentScreenPerformanceReleaseParam{itemId, dequeueAutoRelease, dequeueAutoRelease});
}

}  // namespace game
