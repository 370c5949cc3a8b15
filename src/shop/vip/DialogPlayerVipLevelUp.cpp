/*
 * Shows the level before and after a VIP level-up, with sound and an animation. When the
 * animation's play time is over, the button that closes the dialog appears and a flash repeats
 * until the screen goes.
 */
#include "shop/vip/DialogPlayerVipLevelUp.h"

#include "pool/core/PopUpQueue.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPlayerVipLevelUp::OnEnabledScreen() {
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::VIPLEVELUP);
    const int* gained = argument<int>();
    mLevels = gained ? *gained : 0;
    // Those that have come since it was asked for are told after it.
    int64_t later = std::max(0, poolOf<PopUpQueue>().UpVipLevelValue() - mLevels);
    // At level 7 with 3 levels queued and mLevels 2, one came later: the dialog tells of 4 to 6.
    int64_t level = poolOf<PlayerQueries>().getPlayerVipLevel() - later;
    int64_t before = std::max<int64_t>(0, level - mLevels);
    mTextBeforeLevelValue->setText(TextManager::instance().GetConbineText("LEVEL_V", {before}));
    mTextAfterLevelValue->setText(TextManager::instance().GetConbineText("LEVEL_V", {level}));

    mButtonOutView->object().setActive(false);
    mButtonOutView->onClick(shown(), [this] { ChangeNextScene(); });
    aePlayerVipLevelUp->Initialize();
    aePlayerVipLevelUp->SetTime(0);
    aePlayerVipLevelUp->Play();
    // The back key doesn't wait for this and closes the dialog at once.
    after(shown(), aePlayerVipLevelUp->GetPlayTime(), [this] {
        mButtonOutView->object().setActive(true);
        start(shown(), TapAnimeLoop());
    });
}

Routine<> DialogPlayerVipLevelUp::TapAnimeLoop() {
    while (true) {
        co_await TapAnimeStart();
        co_await frames(1);
    }
}

Routine<> DialogPlayerVipLevelUp::TapAnimeStart() {
    co_await mFlashAnime->Play();
}

void DialogPlayerVipLevelUp::ChangeNextScene() {
    // Passes the number of levels told of, not the queue's present total, which may have grown.
    poolOf<PopUpQueue>().resetNeedPlayerVipLevelUpView(mLevels);
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
