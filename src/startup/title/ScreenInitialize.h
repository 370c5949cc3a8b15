#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "assets/lists/AppManifestStore.h"
#include "engine/ui/Slider.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

class MakerLogFadeInAnimation;
class MakerLogFadeOutAnimation;

// Leads from the first frame to the title, and from there into the game: the makers' logos, the
// version file, the first choices of a new player, the downloads, the master data, the worlds.
class ScreenInitialize : public ScreenBase {
public:
    // A first start takes them in this order, but CHECKMAINTENANCE right after ATTENTION.
    enum INITSTEP {
        INITSOUND,
        MAKERLOGO,
        MAKERLOGO2,
        ATTENTION,
        SNSRENKEI,
        RULEAGREEMENT,
        CHECKMAINTENANCE,
        MAINVISUALDL,
        TITLEFORDL,
        RESOURCEDLCONFIRM,
        RESOURCEDL,  // leads nowhere: the step before it downloads, too
        SDLOAD,
        WORLDCHECK,
        TITLE,
    };
    // How far the player has come since the program began: the logos are shown once.
    static inline INITSTEP gPassedStep = INITSOUND;
    // Since then, too, she has chosen whether to begin anew or to take over a town.
    static inline bool gHasChosenWay = false;

    void Initialize() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;

    static bool isCreatedUser();                    // this device has a player
    static bool checkNewGame(bool isWorldChecked);  // it has none, or none in the chosen world
    static bool isNeedRuleAgreeMent();
    static std::string getApplicationVersion();  // as the title shows it

    void Login();

private:
    // The step that follows; none when this visit of the start-up is over.
    using Next = std::optional<INITSTEP>;

    Routine<> begin();
    Routine<> StepInitialize(INITSTEP step);

    Routine<Next> SoundInit();
    Routine<Next> showFirstLogo();
    Routine<Next> showSecondLogo();
    Routine<Next> showAttention();
    Routine<Next> sendGetBaseJson();
    Routine<Next> chooseWayToStart();
    Routine<Next> chooseWayAgain();
    Routine<Next> agreeToRules();
    Routine<Next> readBundleList();
    Routine<Next> GameStartForDL();
    Routine<Next> downloadBundles();
    Routine<Next> DataLoading();
    Routine<Next> sendGetWorldList();
    Routine<Next> showTitle();

    Routine<> MakerLogoBackGroundLoad();
    Routine<> appear(Object& page);
    Routine<> vanish(Object& page);
    Routine<> showLogo(Object& logo, void (*call)());
    Routine<bool> measure(std::vector<std::string> bundles);
    Routine<bool> confirm(std::vector<std::string> bundles);
    void showProgress(double fraction);
    Routine<> DownloadFinishedSetting();
    Next backToStart();

    void enterTitle();
    Routine<> waitForTap();
    void OnWorldSelectDecideEventReceive();
    void UpdateButton();
    void UpdateGPGButtonStatus();
    Routine<> GPGLogin();
    Routine<> LoginAsync();
    static void OnLoginComplete(bool isNewGame);
    Routine<> leave();

    CanvasGroup* mFade;  // covers everything between two pages
    std::array<Object*, 2> mLogo;
    Object *mAttention, *mTitle, *mTitleLoading, *mTitleButtons, *mLoadingGauge;
    std::array<PictureSlot*, 6> mPicture;
    Slider* mGauge;
    CustomButton *mButtonDownload, *mButtonStart, *mButtonWorld, *mButtonMenu, *mButtonSignIn,
        *mButtonSignOut;
    Label *mTextProgress, *mTextVersion, *mTextWorld, *mTextTapGuide;
    WIDGETS(mFade, mLogo, mAttention, mTitle, mTitleLoading, mTitleButtons, mLoadingGauge, mPicture,
            mGauge, mButtonDownload, mButtonStart, mButtonWorld, mButtonMenu, mButtonSignIn,
            mButtonSignOut, mTextProgress, mTextVersion, mTextWorld, mTextTapGuide)

    MakerLogFadeInAnimation* mFadeIn = nullptr;
    MakerLogFadeOutAnimation* mFadeOut = nullptr;
    bool isBackKeyLock = false;
    bool mIsLoaded = false;             // what the logos hide: sounds and texts
    int64_t resourceDLWeight = 0;       // bytes to be downloaded
    RuntimeManifestObject mOlderLists;  // those in use when she came here
};

}  // namespace game
