/*
 * Directs the tutorial: it keeps the player's step, saves each advance on the server, and chooses
 * the screen, story or battle that follows. Wishes for the overlay go through open, show and
 * remove, which hold back the latest one while the overlay is still loading. The routines live in
 * bags that endRoutines clears on the way to the title, so that none of them acts afterwards.
 * SetTutorialStart or SetTutorialContinue has to set the step before the others ask for it.
 */
#include "story/tutorial/TutorialCityManager.h"

#include "base/addresses/AppDefine.h"
#include "base/device/Services.h"
#include "base/settings/SettingSaveData.h"
#include "battle/BattleManager.h"
#include "characters/camp/Camp.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/core/ViewChanges.h"
#include "pool/player/PlayerQueries.h"
#include "pool/story/TutorialQueries.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenEvents.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {

namespace {

// Without their replies the road doesn't go on, and the skip button is out of reach.
bool isNeeded(const std::string& method) {
    // Compared with the cause of a network error: if the player doesn't retry one of these, the
    // tutorial gives up and returns to the title.
    return method == NetworkManager::callGachaExecution.name ||
           method == NetworkManager::callGetHaveVessamorList.name || method == "battle/tutorial";
}

bool isOverlayLoading() {
    const ScreenManager& screens = ScreenManager::Instance();
    // Added but not yet enabled. An event sent now would be lost, since the overlay begins to
    // listen only in OnEnabledScreen.
    return !screens.CheckDisable(ScreenName::Tutorial) &&
           screens.GetScreenStatus(ScreenName::Tutorial) != ScreenManager::ENABLE;
}

// The town may still be fading in. When the error dialog's own button leads to the title, this ends
// on the way there.
Routine<> returnToTitle() {
    // Held until the routine ends, through both waits, so that no tap starts anything in between.
    InputLock lock;
    co_await frames(1);
    co_await until([] { return !SceneManager::Instance().CheckLoading(); });
    SceneManager::Instance().ReturnToTitle();
}

Routine<> later(double wait, std::function<void()> step) {
    // Even without a wait the step runs a frame later, not inside the caller.
    if (wait > 0) {
        co_await seconds(wait);
    } else {
        co_await frames(1);
    }
    step();
}

}  // namespace

void TutorialCityManager::onCreate() {
    SingletonComponent::onCreate();
    receive<ReturnToTitleEvent>(life(), [this](auto) { endRoutines(); });
    receive<DialogNetworkErrorResultEvent>(life(), [this](const auto& answer) {
        bool isRetried = answer.selectButton == DialogNetworkErrorResultEvent::SELECTBUTTON_RETRY;
        // Only when the tutorial is on, the player chose not to retry, and the call was a needed
        // one.
        if (mIsOn && !isRetried && isNeeded(answer.cause)) giveUp();
    });
}

// --- where she stands ---

int32_t TutorialCityManager::idOf(int32_t label) {
    return poolOf<TutorialQueries>().getTutorialSequenceByLabel(label);
}

void TutorialCityManager::SetTutorialStart() {
    mIsOn = true;
    tutorialSequence = 0;
}

void TutorialCityManager::SetTutorialContinue() {
    tutorialSequence = poolOf<TutorialQueries>().getTutorialSequenceID();
    // The tutorial is on as long as the saved step lies before END.
    mIsOn = tutorialSequence < idOf(Step::END);
    // Brings the device's own flag up to date for a player who has already finished, and writes it
    // only if it isn't set yet.
    if (!mIsOn && SettingSaveData::LoadTutorialFinished() == 0) {
        SettingSaveData::SaveTutorialFinished(1);
    }
}

void TutorialCityManager::ForgetPlayer() {
    // Must come before mIsOn is cleared: endRoutines looks at it to decide whether to drop the
    // overlay's waiting dialogs and let the battle's tweens play on.
    endRoutines();
    mIsOn = mHasEndedGacha = isFooterMenuOff = false;
    tutorialSequence = kBeforeLogin;
}

void TutorialCityManager::endRoutines() {
    for (Bag* bag : {&mRun, &mTimer, &mWishing, &disposableCheckAgentRelease}) bag->clear();
    if (!mIsOn) return;
    ScreenManager::Instance().DropStockDialogs(ScreenName::Tutorial);
    BattleManager::Instance().TweenPlayAll();
}

void TutorialCityManager::UpdateSequenceID() {
    if (!mIsOn) return;
    // The step never goes back here: with 1200 here and 1100 in the pool it stays 1200.
    tutorialSequence =
        std::max(tutorialSequence, poolOf<TutorialQueries>().getTutorialSequenceID());
}

bool TutorialCityManager::isTutorialBattle() const {
    // Both ends belong to it. It doesn't ask whether the tutorial is on, so callers that care
    // check mIsOn too.
    return idOf(Step::BATTLE1_1) <= tutorialSequence && tutorialSequence <= idOf(Step::BATTLE2END);
}

// --- the overlay ---

void TutorialCityManager::open(const ArgumentScreenTutorial& state) {
    // While the overlay loads it isn't added a second time; it gets this state as soon as it is
    // ready.
    if (keepForLater(state)) return;
    ScreenManager& screens = ScreenManager::Instance();
    // Taken down first, so that the overlay starts afresh with this state as its argument.
    screens.RemoveScreen(ScreenName::Tutorial);
    mWish = state;
    screens.AddDialog(ScreenName::Tutorial, state);
}

void TutorialCityManager::openIfOn(const ArgumentScreenTutorial& state) {
    if (mIsOn) open(state);
}

void TutorialCityManager::show(const ArgumentScreenTutorial& state) {
    ArgumentScreenTutorial wish = state;
    // A held wish replaces one that may never have been shown, so it takes over that one's colour.
    // If black is opened and a message follows during loading, the message still comes up on
    // black.
    if (!wish.isSetMaskColor && mWish) {
        wish.isSetMaskColor = mWish->isSetMaskColor;
        wish.MaskColor = mWish->MaskColor;
    }
    bool isRemoved = !mWish;
    // After remove there is no wish, and show doesn't make one, so it can't bring the overlay
    // back. An overlay that is ready gets the plain state, as its mask keeps its own colour.
    if (isRemoved || !keepForLater(std::move(wish))) publish(ScreenTutorialUpdateEvent{state});
}

void TutorialCityManager::remove() {
    // An overlay that is still loading is removed by grantWish once it is ready.
    if (!keepForLater(std::nullopt)) ScreenManager::Instance().RemoveScreen(ScreenName::Tutorial);
}

bool TutorialCityManager::keepForLater(std::optional<ArgumentScreenTutorial> wish) {
    // Ends the wait for the older wish, so that only the latest is granted.
    mWishing.clear();
    // Recorded whether or not the overlay is loading, since show reads from it what is up and in
    // which colour. True tells the caller that the rest happens later.
    mWish = std::move(wish);
    if (!isOverlayLoading()) return false;
    start(mWishing, grantWish());
    return true;
}

Routine<> TutorialCityManager::grantWish() {
    co_await until([] { return !isOverlayLoading(); });
    // Read only after the wait; no wish at this point means that the overlay was to be removed.
    if (mWish) {
        publish(ScreenTutorialUpdateEvent{*mWish});
    } else {
        ScreenManager::Instance().RemoveScreen(ScreenName::Tutorial);
    }
}

void TutorialCityManager::after(double wait, Next step) {
    // There is one timer: a new step takes the place of one that is still waiting.
    mTimer.clear();
    start(mTimer, later(wait, std::move(step)));
}

void TutorialCityManager::after(double wait, OverlayState::Step step) {
    after(wait, [this, step] { (this->*step)(); });
}

// --- saving, skipping and finishing ---

void TutorialCityManager::TutorialStepSave(int32_t step, Next NetComplete) {
    // While a save is under way another is dropped together with its continuation, so a double tap
    // can't advance twice.
    if (!isSavingStep()) mSaving = start(mRun, saveStep(step, std::move(NetComplete)));
}

Routine<> TutorialCityManager::saveStep(int32_t step, Next next) {
    Reply reply = co_await call(NetworkManager::callTutorialStepSave, step);
    // Without a reply the step isn't saved, and the game returns to the title instead of going on.
    reply ? next() : giveUp();
}

void TutorialCityManager::save(int32_t label, Next next) {
    TutorialStepSave(idOf(label), [this, label, next = std::move(next)] {
        // Moves on only after the server's reply and before next, which may already ask for the
        // new step.
        tutorialSequence = idOf(label);
        next();
    });
}

void TutorialCityManager::check(bool isDue, int32_t label, Next next) {
    // Outside the step nothing is saved or removed, and the caller's action runs at once.
    if (!isDue) return next();
    save(label, [this, next = std::move(next)] {
        // Removed before next, so that an overlay opened there isn't taken down again.
        remove();
        next();
    });
}

void TutorialCityManager::giveUp() {
    start(mRun, returnToTitle());
}

void TutorialCityManager::TutorialSkipAll() {
    start(mRun, skipAll());
}

Routine<> TutorialCityManager::skipAll() {
    Reply reply = co_await call(NetworkManager::callTutorialAllSkip);
    // If the skip fails, the battle that was paused for the question plays on and the tutorial
    // continues.
    reply ? leaveFinished() : resumeAfterSkipQuestion();
}

void TutorialCityManager::resumeAfterSkipQuestion() const {
    // After the boss battle the question paused nothing, so there is nothing to resume.
    if (!isTutorialBossBattleEnd()) BattleManager::Instance().TweenPlayAll();
}

void TutorialCityManager::OnTutorialFinish(int) {
    save(Step::END, [this] { leaveFinished(); });
}

void TutorialCityManager::leaveFinished() {
    // There may be no platform services, and then nothing is tracked.
    if (auto* services = platformServices()) {
        services->tracking.track({AppDefine::ADJUST_ID_TUTORIALEND()});
    }
    // Set before the title comes up, so that the flag is in place by then.
    SettingSaveData::SaveTutorialFinished(1);
    SceneManager::Instance().ReturnToTitle();
}

void TutorialCityManager::Finish() {
    // Takes the overlay down and switches the tutorial off, without saving a step or leaving the
    // screen.
    ScreenManager::Instance().RemoveParts(ScreenName::Tutorial);
    mIsOn = false;
}

// --- stories ---

void TutorialCityManager::AdventureStartBySequenceLabel(int32_t label) {
    if (isAt(Step::BATTLE1END)) {
        // The fade starts before the overlay goes and runs on beneath the story; playBossAfterFade
        // waits for its end.
        mFade = start(mRun, BattleManager::Instance().PlayTutorialFade());
        remove();
    }
    std::string scenario = poolOf<TutorialQueries>().getTutorialAdvIDByLabel(label);
    // A label without a story goes on as if the story had just ended.
    if (scenario.empty()) return OnEndScenario();
    ScreenManager::Instance().AddScreen(ScreenName::Adventure,
                                        StoryPlayParams{scenario, [this] { OnEndScenario(); }});
}

void TutorialCityManager::OnEndScenario() {
    // The callback carries no label, so what follows is chosen by the present step alone.
    if (isTutorialNameInputed() || isTutorialBossBattleEnd()) {
        MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
    }
    if (isTutorialNewGameStart()) {
        ScreenManager::Instance().AddDialog(ScreenName::NewPlayerNameChange);
    } else if (isTutorialNameInputed()) {
        show(OverlayState().blank().skipHidden());  // it was black since before the first story
    } else if (isAt(Step::BATTLE1END)) {
        start(mRun, playBossAfterFade());
    } else if (isTutorialBossBattleEnd()) {
        remove();
        // The screen changes only after the save, so that it opens at the GACHA step.
        save(Step::GACHA, [] { ScreenManager::Instance().ChangeScreen(ScreenName::Gacha); });
    }
}

// The fade fetches the boss's battle, and asks for it by the present step.
Routine<> TutorialCityManager::playBossAfterFade() {
    // Without a fade in this session there is nothing to wait for.
    co_await until([this] { return !mFade || mFade->isDone(); });
    co_await BattleManager::Instance().TutorialBossBattlePlay();
}

void TutorialCityManager::TutorialNameInputComplete() {
    // The name can be confirmed outside this step as well, and then the tutorial must not move.
    if (!isTutorialNewGameStart()) return;
    save(Step::HOME1, [this] {
        // It was empty until this step.
        poolOf<ViewChanges>().RP_PlayerName.set(poolOf<PlayerQueries>().getPlayerName());
        AdventureStartBySequenceLabel(Step::HOME1);
    });
}

// --- beginning anew at a saved step ---

void TutorialCityManager::StartFirstScenario() {
    if (!isTutorialNameInputed()) return;
    MySoundManagerScript::Instance().StopBGM();
    // Put up before the story, so that home doesn't show through; it does nothing unless a new
    // game begins.
    TutorialReady_FirstAdv();
    AdventureStartBySequenceLabel(isTutorialNewGameStart() ? Step::NAMEINPUT : Step::HOME1);
}

bool TutorialCityManager::ContinueAfterHomeInfo() {
    // Each pair is a condition and the way back in. The first that holds is taken, so the order
    // counts if two should hold at once.
    const std::pair<bool, OverlayState::Step> ways[] = {
        {isTutorialGacha() || isTutorialGachaEnd(), &Director::TutorialForHomeInfoCompleteGacha},
        {isTutorialFormation() || isTutorialFormationEnd(),
         &Director::TutorialForHomeInfoCompleteJinei},
        {isTutorialClaftEnd(), &Director::TutorialForHomeInfoCompleteOmikuji},
        {isTutorialEquip() || isTutorialEquipEnd(), &Director::TutorialForHomeInfoCompleteSisetu},
        {mIsOn && isTutorialBattle(), &Director::TutorialForHomeInfoCompleteBattle},
    };
    auto way = std::ranges::find(ways, true, [](const auto& one) { return one.first; });
    // False tells the caller that no step needs a way of its own.
    if (way == std::end(ways)) return false;
    // The player's home data has to be there before a screen is built from it. True means only
    // that the fetch has begun.
    SendTutorialForHomeInfo([this, step = way->second] { (this->*step)(); });
    return true;
}

void TutorialCityManager::SendTutorialForHomeInfo(Next OnComplete) {
    start(mRun, fetchHome(std::move(OnComplete)));
}

Routine<> TutorialCityManager::fetchHome(Next next) {
    Reply reply = co_await call(NetworkManager::callHomeInfo, 0);
    reply ? next() : giveUp();
}

void TutorialCityManager::TutorialForHomeInfoCompleteGacha() {
    ScreenManager::Instance().SetScreen(ScreenName::Gacha);
}

void TutorialCityManager::TutorialForHomeInfoCompleteJinei() {
    ScreenManager::Instance().SetScreen(ScreenName::Jinei);
}

void TutorialCityManager::TutorialForHomeInfoCompleteOmikuji() {
    ScreenManager::Instance().SetScreen(ScreenName::CityHome);
    // The dialog lies on top of the home screen, which therefore has to be set first.
    ScreenManager::Instance().AddDialog(ScreenName::EquipOmikuji);
}

void TutorialCityManager::TutorialForHomeInfoCompleteSisetu() {
    // The same screen as for the formation, opened in another mode.
    ScreenManager::Instance().SetScreen(ScreenName::Jinei, MODE_SISETU);
}

void TutorialCityManager::TutorialForHomeInfoCompleteBattle() {
    ResolutionManager::Instance().SetFrame(true);
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::BATTLE_1);
    start(mRun, resumeBattle());
}

Routine<> TutorialCityManager::resumeBattle() {
    ScreenManager& screens = ScreenManager::Instance();
    // The battle's state has to be restored before the camera turns to it and the battle starts.
    co_await BattleManager::Instance().IntermediateBattleTutorial();
    CameraManager::Instance().ChangeBattleCamera();
    // This road makes no screen change, so the quest screen is entered by hand as the last one.
    screens.SetLastScreen(std::make_shared<ScreenManager::ScreenStatus>(ScreenManager::ScreenStatus{
        ScreenName::Quest, ScreenManager::ALWAYS, screens.GetScreenBase(ScreenName::Quest)}));
    co_await BattleManager::Instance().StartTutorialBattle();
}

}  // namespace game
