/*
 * Runs the start-up as a chain of coroutines, each of which does one step and returns the next,
 * until one returns nothing. The usual path goes from sound and logos through the version file,
 * the player's first choices, the bundle list and the downloads to the master data, the worlds and
 * the title. Steps share the measured download size, the older bundle lists and the flag for
 * loaded sounds and texts. A failure that can't be bridged loads the start scene again; the static
 * members outlive that, so the logos aren't repeated.
 */
#include "startup/title/ScreenInitialize.h"

#include <algorithm>

#include "assets/framework/Orvanta.h"
#include "assets/loading/AssetManager.h"
#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/device/MakeUUID.h"
#include "base/device/Services.h"
#include "base/settings/LocalFolders.h"
#include "base/settings/SettingSaveData.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Ui.h"
#include "net/NetworkManager.h"
#include "net/singleRPCrequest.h"
#include "net/StartData.h"
#include "pool/player/PlayerQueries.h"
#include "shell/animation/WindowAnimations.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "startup/services/CrashSampling.h"
#include "startup/services/FireBaseSDKManager.h"
#include "startup/title/DialogDevelopmentSelectServer.h"
#include "startup/title/DialogWayToStartChoice.h"

namespace game {
namespace {

MySoundManagerScript& sounds() {
    return MySoundManagerScript::Instance();
}

// Opens a dialog and gives what it has to say; nothing when it went away without a word.
template <class Event>
Routine<std::optional<Event>> wordOf(std::string dialog, bool (*isItsOwn)(const Event&) = nullptr) {
    // The handler writes to this variable by reference, so it is declared before the bag and
    // outlives it. Only the first fitting event counts; later ones are ignored.
    std::optional<Event> word;
    Bag listening;
    receive<Event>(listening, [&](const Event& event) {
        if (!word && (!isItsOwn || isItsOwn(event))) word = event;
    });
    // A question whether to quit comes first, or it would lie beneath and show again at the end.
    co_await closed(ScreenName::DialogMultipurpose);
    ScreenManager& screens = ScreenManager::Instance();
    screens.AddDialog(dialog);
    co_await until([&] { return word || screens.CheckDisable(dialog); });
    // A switch of scenes takes it away, and ends this as well. To ask for another switch now would
    // take away the next scene's dialog, and so on for ever.
    if (!word) co_await until([] { return !SceneManager::Instance().CheckLoading(); });
    co_return word;
}

// What this player needs: a new one, only what the first steps show.
PreloadList preloadList() {
    // The world isn't checked here, since the world list is fetched only after the downloads.
    if (ScreenInitialize::checkNewGame(false)) return AssetManager::TutorialPreloadList();
    return PreloadList::of("fullPreloadList", Orvanta::AssetBundle_AssetBundleLists());
}

// A newer version may have replaced bundles that are refused. It is where the present one was.
Routine<> takeOverNewestList() {
    constexpr double kTimeLimit = 10;
    std::string address =
        Orvanta::manifestEntry("all_asset").listDownloadUrl + AppDefine::LATEST_ABLIST_DLPLATFORM;
    auto [list, result] = co_await Orvanta::get().fetchList(std::move(address), kTimeLimit);
    // If the list can't be fetched nothing changes, and the caller's next attempt works with the
    // present one.
    if (list) co_await Orvanta::takeOver(list);
}

}  // namespace

// A stored id is the whole test, so a player who has just taken over a town counts as created as
// soon as the id is saved.
bool ScreenInitialize::isCreatedUser() {
    return !MakeUUID::LoadUniqueID().empty();
}

// With false only the device's id decides. With true, a player with an id but no login in the
// chosen world counts as new as well, which needs the world list in the pool.
bool ScreenInitialize::checkNewGame(bool isWorldChecked) {
    return !isCreatedUser() || (isWorldChecked && !poolOf<PlayerQueries>().checkLoginedWorld());
}

bool ScreenInitialize::isNeedRuleAgreeMent() {
    return !SettingSaveData::LoadRuleAgreement();
}

std::string ScreenInitialize::getApplicationVersion() {
    std::string version = AppDefine::getApplicationVersion();
    // "1.2.0" becomes "ver.1.2.0"; an empty version stays empty instead of leaving a bare prefix.
    return version.empty() ? "" : "ver." + version;
}

// --- the way through the steps ---

void ScreenInitialize::Initialize() {
    mFadeIn = &mFade->object().add<MakerLogFadeInAnimation>();
    mFadeOut = &mFade->object().add<MakerLogFadeOutAnimation>();
    // Both animations drive the same canvas group, so they must not run at the same time; the
    // steps await one before the other.
    mFadeIn->windowalpha = mFadeOut->windowalpha = mFade;
    // The six pictures, "title0" to "title5", begin to load here, behind the logos;
    // sendGetBaseJson waits for them before it shows the title.
    for (size_t i = 0; i < mPicture.size(); ++i) {
        mPicture[i]->show(AppDefine::getResourceURL_MainVisual("title" + std::to_string(i)));
    }
}

void ScreenInitialize::OnEnabledScreen() {
    mTextVersion->setText(getApplicationVersion());
    // Every part is hidden first, and each step then shows its own.
    for (Object* part : {mLogo[0], mLogo[1], mAttention, mTitle, mTitleLoading, mTitleButtons,
                         mLoadingGauge, &mButtonDownload->object(), &mTextVersion->object()}) {
        part->setActive(false);
    }
    mFade->alpha = 1;
    ResolutionManager::Instance().Reset();
    start(shown(), begin());
}

Routine<> ScreenInitialize::begin() {
    bool canBegin = co_await FireBaseSDKManager::Init();
    if (!canBegin) {
        co_await ask("DIALOG_ERROR_UPDATE_GOOGLEPLAYSERVICE");
        Ui::get().platform.wantsToQuit = true;
        co_return;
    }
    // The steps don't start here but when the dialog calls this back.
    DialogDevelopmentSelectServer::Then then = [this] {
        start(shown(), StepInitialize(INITSOUND));
    };
    ScreenManager::Instance().AddDialog(ScreenName::DialogDevelopmentSelectServer, then);
}

// Runs the steps one after another. The table is indexed by the value of INITSTEP, so both must
// keep the same order: TITLEFORDL is 8 and picks GameStartForDL. The empty entry at RESOURCEDL
// ends the loop just as a missing next step does. A value added to the enum needs an entry here,
// or the index runs past the end.
Routine<> ScreenInitialize::StepInitialize(INITSTEP first) {
    using Step = Routine<Next> (ScreenInitialize::*)();
    constexpr Step kSteps[] = {
        &ScreenInitialize::SoundInit,
        &ScreenInitialize::showFirstLogo,
        &ScreenInitialize::showSecondLogo,
        &ScreenInitialize::showAttention,
        &ScreenInitialize::chooseWayToStart,
        &ScreenInitialize::agreeToRules,
        &ScreenInitialize::sendGetBaseJson,
        &ScreenInitialize::readBundleList,
        &ScreenInitialize::GameStartForDL,
        &ScreenInitialize::downloadBundles,
        nullptr,
        &ScreenInitialize::DataLoading,
        &ScreenInitialize::sendGetWorldList,
        &ScreenInitialize::showTitle,
    };
    for (Next step = first; step && kSteps[*step];) step = co_await (this->*kSteps[*step])();
}

// Returning no step ends the running loop, so that the old chain doesn't go on while the scene is
// being replaced.
ScreenInitialize::Next ScreenInitialize::backToStart() {
    SceneManager::Instance().SetScene(SceneName::INITIALIZE);
    return std::nullopt;
}

// --- before anything can be chosen ---

Routine<> ScreenInitialize::appear(Object& page) {
    page.setActive(true);
    co_await mFadeIn->Play();
}

// The page is switched off only once the fade has ended, or it would vanish in plain sight.
Routine<> ScreenInitialize::vanish(Object& page) {
    co_await mFadeOut->Play();
    page.setActive(false);
}

Routine<ScreenInitialize::Next> ScreenInitialize::SoundInit() {
    // Started without being awaited, so that loading goes on while the logos are shown;
    // showAttention is where it is waited for.
    start(shown(), MakerLogoBackGroundLoad());
    mTitleLoading->setActive(true);  // after an update, sounds and texts may have to be downloaded
    co_await sounds().ChoiceTitleCallAgent();
    mTitleLoading->setActive(false);
    // On the first visit gPassedStep is INITSOUND and the logos follow. Once the attention page
    // has been shown it is CHECKMAINTENANCE, and later visits go straight there.
    co_return gPassedStep < CHECKMAINTENANCE ? MAKERLOGO : CHECKMAINTENANCE;
}

Routine<> ScreenInitialize::MakerLogoBackGroundLoad() {
    // Cleared first, so that the attention page can't pass on the result of an earlier load.
    mIsLoaded = false;
    co_await sounds().ReloadAudioClipDic();
    co_await until([] { return TextManager::instance().isLocalizeFileLoaded(); });
    mIsLoaded = true;
}

Routine<ScreenInitialize::Next> ScreenInitialize::showFirstLogo() {
    co_await showLogo(*mLogo[0], [] { sounds().PlayVoiceCompanyCall1(); });
    co_return MAKERLOGO2;
}

Routine<ScreenInitialize::Next> ScreenInitialize::showSecondLogo() {
    co_await showLogo(*mLogo[1], [] { sounds().PlayVoiceCompanyCall2(); });
    co_return ATTENTION;
}

// The voice comes after the fade, when the logo can be seen, and the two seconds count from the
// call.
Routine<> ScreenInitialize::showLogo(Object& logo, void (*call)()) {
    co_await appear(logo);
    call();
    co_await seconds(2);
    co_await vanish(logo);
}

Routine<ScreenInitialize::Next> ScreenInitialize::showAttention() {
    co_await appear(*mAttention);
    mTitleLoading->setActive(true);
    // The page stays for as long as loading takes, and a second more, so a slow device shows it
    // longer.
    co_await until([this] { return mIsLoaded; });
    mTitleLoading->setActive(false);
    co_await seconds(1);
    co_await vanish(*mAttention);
    // Set only when the page has gone: a visit that ends before this shows the logos again.
    gPassedStep = CHECKMAINTENANCE;
    co_return CHECKMAINTENANCE;
}

Routine<ScreenInitialize::Next> ScreenInitialize::sendGetBaseJson() {
    mTitleLoading->setActive(true);
    // The title appears only when no picture is loading any more, so it doesn't fill up piece by
    // piece before the player's eyes.
    co_await until([this] {
        return std::ranges::none_of(mPicture, [](auto* picture) { return picture->isLoading(); });
    });
    co_await appear(*mTitle);
    // Kept before any newer list is fetched; readBundleList puts it back when that download fails.
    mOlderLists = Orvanta::Manifest_LoadRuntimeManifest();
    bool isThere = co_await loadVersionJSONWWW();
    if (!isThere) co_return backToStart();
    startCrashReportsIfSampled();
    co_return SNSRENKEI;
}

// --- what a new player chooses ---

Routine<ScreenInitialize::Next> ScreenInitialize::chooseWayToStart() {
    // A device with an id has nothing to choose, but the agreement may still be open, so it goes
    // there and not past it.
    if (isCreatedUser()) co_return RULEAGREEMENT;
    using LocalPreferenceKeys::kIsDeviceIdLost;
    if (localPreferences().has(kIsDeviceIdLost)) {
        co_await ask("DIALOG_TOWNFORGOTTEN");
        // Removed after the message has been answered; if the program ends while it is open, the
        // player is told at the next start.
        localPreferences().remove(kIsDeviceIdLost);
    }
    auto way = co_await wordOf<DialogWayToStartChoiceEvent>("DialogWayToStartChoice");
    if (!way) co_return backToStart();
    gHasChosenWay = true;
    if (way->choiceSNS == DialogWayToStartChoiceEvent::CHOICESNS_NONE) co_return RULEAGREEMENT;
    // The start button removes its dialog itself, but after a take-over it is still open.
    ScreenManager::Instance().RemoveScreen("DialogWayToStartChoice");
    // This path skips agreeToRules, so the agreement is saved here along with the id. With the id
    // alone, the next start would ask for the rules.
    localPreferences().together([] {
        MakeUUID::SaveUniqueID(singleRPCrequest::hwuuid);
        SettingSaveData::SaveRuleAgreement(true);
    });
    co_return MAINVISUALDL;
}

// Her town has moved to another device, and may come back.
Routine<ScreenInitialize::Next> ScreenInitialize::chooseWayAgain() {
    auto way = co_await wordOf<DialogWayToStartChoiceEvent>("DialogWayToStartChoice");
    if (!way) co_return backToStart();
    gHasChosenWay = true;
    if (way->choiceSNS == DialogWayToStartChoiceEvent::CHOICESNS_NONE) co_return TITLE;
    ScreenManager::Instance().RemoveScreen("DialogWayToStartChoice");
    // With 0 stored, fetchWorlds saves the world that the pool suggests once the new list is
    // there.
    SettingSaveData::SaveWorldID(0);  // it may be in another one
    co_return WORLDCHECK;
}

Routine<ScreenInitialize::Next> ScreenInitialize::agreeToRules() {
    if (!isNeedRuleAgreeMent()) co_return MAINVISUALDL;
    if (auto* services = platformServices()) {
        services->tracking.track({AppDefine::ADJUST_ID_NEWGAME()});
    }
    // Locked while the agreement is open, so that the back key doesn't bring up the question
    // whether to quit.
    isBackKeyLock = true;
    // Message boxes answer with the same event, and with the number of their request.
    auto isAboutRules = [](const DialogMultipurposeResultEvent& event) {
        return event.request == 0;
    };
    auto answer =
        co_await wordOf<DialogMultipurposeResultEvent>("DialogRuleAgreement", isAboutRules);
    // Refusing and a dialog that went away are treated alike. Nothing has been saved, so the rules
    // are asked for again after the restart.
    if (!answer || answer->selectButton == 0) co_return backToStart();
    isBackKeyLock = false;
    SettingSaveData::SaveRuleAgreement(true);
    co_return MAINVISUALDL;
}

// --- downloads ---

Routine<ScreenInitialize::Next> ScreenInitialize::readBundleList() {
    constexpr double kTimeLimit = 10;
    std::string address = AppDefine::LATEST_ABLIST_DLURL();
    mTitleLoading->setActive(true);
    ListDownload list =
        co_await Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(address, kTimeLimit);
    if (!list.isGood()) {
        bool hasCome = list.error == ListDownloadError::FailedToStoreDownloadedAssetBundleList;
        bool isRetry = co_await NetworkManager::Instance().wantsDownloadAgain(address, hasCome);
        // Returning its own step runs this one again from the beginning, with a new download of
        // the list.
        if (isRetry) co_return MAINVISUALDL;
        // The older list will do, if there is one, with its bundles where they were.
        co_await until([] {
            return Orvanta::Debug_AssetBundle_FeatureState() !=
                   AssetBundlesFeatureState::ListDownoading;
        });
        // The older list has to be in place before the feature is initialised, as that is what it
        // is to start with. Without a usable one the start-up begins again.
        Orvanta::Manifest_UpdateRuntimeManifest(mOlderLists);
        Orvanta::get().InitializeAssetBundleFeature();
        if (!Orvanta::AssetBundle_IsAssetBundleFeatureReady()) co_return backToStart();
    }
    // The answer is false, so this first pass only fills resourceDLWeight and fetches nothing. The
    // download itself follows in downloadBundles, after a tap.
    AssetBundlePreloader::Ask onlyMeasure = [this](std::vector<std::string> bundles) {
        return measure(std::move(bundles));
    };
    PreloadList bundles = preloadList();
    co_await Orvanta::AssetBundle_PreloadByList(bundles, onlyMeasure, {}, 1);
    if (resourceDLWeight > 0) co_return TITLEFORDL;
    // Without a download the sounds and texts still have to be read again, as the list may have
    // changed.
    co_await DownloadFinishedSetting();
    co_return SDLOAD;
}

Routine<bool> ScreenInitialize::measure(std::vector<std::string> bundles) {
    resourceDLWeight = Orvanta::AssetBundle_GetAssetBundlesWeight(bundles);
    co_return false;
}

// The title is shown before the download, and the tap keeps the question about its size from
// coming up unasked.
Routine<ScreenInitialize::Next> ScreenInitialize::GameStartForDL() {
    enterTitle();
    co_await waitForTap();
    co_return RESOURCEDLCONFIRM;
}

Routine<ScreenInitialize::Next> ScreenInitialize::downloadBundles() {
    size_t wanted = 0;
    AssetBundlePreloader::Ask question = [this, &wanted](std::vector<std::string> bundles) {
        // The number asked for is kept to compare with the failures: 40 of 40 means that none has
        // come, 3 of 40 that the rest can be used.
        wanted = bundles.size();
        return confirm(std::move(bundles));
    };
    AssetBundlePreloader::Progress progress = [this](double fraction) { showProgress(fraction); };
    PreloadList bundles = preloadList();
    Preload preload = co_await Orvanta::AssetBundle_PreloadByList(bundles, question, progress, 1);
    // This is where a No in confirm ends up.
    if (preload.isCancelled) co_return backToStart();
    if (!preload.isGood()) {
        NetworkManager& network = NetworkManager::Instance();
        bool isRetry = co_await network.OpenDataDLErrorDialog(preload.reason, true);
        mLoadingGauge->setActive(false);
        const bool hasNoneCome = preload.failures.size() == wanted;
        if (isRetry) {
            // A newer version begins anew, so not as long as some of this one come.
            auto isRefused = [](const auto& failure) { return !failure.second.hasBrokenOff; };
            if (hasNoneCome && std::ranges::any_of(preload.failures, isRefused))
                co_await takeOverNewestList();
            // A retry goes through the whole step again, so the size is measured anew and the
            // player is asked once more.
            co_return RESOURCEDLCONFIRM;
        }
        // She has been told, and waits no second time for it. Others haven't been tried, but where
        // none has come, they wouldn't either.
        AssetBundleLoader& loader = Orvanta::get().loader();
        for (const auto& [bundle, why] : preload.failures) {
            // After a partial failure only bundles that the loader itself marks as failed are
            // given up; the others may still be fetched later.
            if (!hasNoneCome && !loader.hasFailed(bundle)) continue;
            loader.leaveAlone(bundle, why);
            loader.tellOf(bundle);
        }
    }
    // What has come is used; where a bundle is missing, what ships inside the program stands in.
    if (preload.isGood()) DataLoader::Clear();  // it also keeps that a girl had no figure
    co_await DownloadFinishedSetting();
    co_return SDLOAD;
}

// Decides whether the download begins: true lets it run, false cancels it. With nothing to fetch
// it agrees without a question and leaves the gauge hidden.
Routine<bool> ScreenInitialize::confirm(std::vector<std::string> bundles) {
    constexpr double kMiB = 1024 * 1024;
    co_await measure(std::move(bundles));
    if (resourceDLWeight <= 0) co_return true;
    // Only now: while servers disagree about the newest list, a start begins with the older one,
    // and would delete what it fetches again as soon as it hears of the newer.
    co_await Orvanta::AssetBundle_DeleteUnlistedStorageCache();
    // The weight is in bytes, the text in MiB: 1572864 becomes 1.5, written with two decimals.
    std::string size = TextValue(static_cast<double>(resourceDLWeight) / kMiB).in("F2");
    int answer = co_await ask(isCreatedUser() ? "DIALOG_DATAUPDATE" : "DIALOG_DATADOWNLOAD",
                              {size, LocalFolders::freeMegabytes()});
    if (answer != DialogMultipurposeResultEvent::SELECTBUTTON_YES) co_return false;
    // Set back before the gauge is shown, or a retry would open with the figures of the last
    // attempt.
    mTextProgress->setText("0%");
    mGauge->setValue(0);
    mTitleLoading->setActive(true);
    mLoadingGauge->setActive(true);
    co_return true;
}

void ScreenInitialize::showProgress(double fraction) {
    // A list may claim any size.
    double all = std::min<double>(static_cast<double>(resourceDLWeight) / 1024, INT32_MAX);
    mTextProgress->setText(TextManager::getTextLoadingProgress(static_cast<int>(all * fraction),
                                                               static_cast<int>(all)));
    mGauge->setValue(static_cast<float>(fraction));
}

// Both ways to the master data pass through here, with or without a download. Sounds and texts are
// read again one after the other, and the gauge goes only when both are ready. The version saved
// at the end is a constant, so it tells that this point was reached, not which resources are
// there.
Routine<> ScreenInitialize::DownloadFinishedSetting() {
    constexpr int DUMMYRESOURCEVERSION = 1;
    AssetManager::SaveINResourceVersion();
    co_await sounds().ReloadAudioClipDic();
    TextManager& texts = TextManager::instance();
    texts.ReloadLocalizeText();
    co_await until([&] { return texts.isLocalizeFileLoaded(); });
    mLoadingGauge->setActive(false);
    SettingSaveData::SaveResourceDLVersion(DUMMYRESOURCEVERSION);
}

Routine<ScreenInitialize::Next> ScreenInitialize::DataLoading() {
    mTitleLoading->setActive(true);
    bool isThere = co_await loadSDJSONWWW();
    // Without the master data there is no way on to the worlds, so the start-up begins again.
    co_return isThere ? WORLDCHECK : backToStart();
}

// --- back key ---

void ScreenInitialize::OnBackKey() {
    if (!isBackKeyLock) start(shown(), leave());
}

Routine<> ScreenInitialize::leave() {
    // While this question is open, wordOf holds back a dialog that it is about to add.
    bool isSure = co_await ask("DIALOG_APPEXIT");
    if (isSure) Ui::get().platform.wantsToQuit = true;
}

}  // namespace game
