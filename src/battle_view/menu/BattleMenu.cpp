/*
 * Drives the battle menu: its buttons, the tabs of log and forecast, the win rate, and the boss's
 * progress arrows. ChangeButtonInteractive() sets what can be pressed and seen in each type of
 * battle, while bossChallengeState governs the look of the boss button through
 * showBossChallenge(). A press for a boss or a fast quest opens a quest dialog if it is free and
 * the cost dialog if not. onStart() has to run first, as it ties the state and the buttons to
 * their handlers.
 */
#include "battle_view/menu/BattleMenu.h"

#include "battle/BattleManager.h"
#include "battle_view/menu/QuestDialogs.h"
#include "common/dialogs/PrismShortage.h"
#include "engine/ui/Fading.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "pool/story/TutorialQueries.h"
#include "records/master/MasterConstants.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

constexpr Color whiteColor{1, 1, 1, 1}, alphaColor{1, 1, 1, 0};
// Indexed by the same band as winrateBgSprite, from the best rate to the worst.
constexpr const char* winRateColor[] = {"98ff8d", "f4ae44", "f44444"};
constexpr const char* kFastQuest = "弾丸ライブ";
constexpr const char* kFastQuestTicket = "弾丸ライブチケット";

// What can't be seen isn't in the way of a finger.
void setAlpha(CanvasGroup& group, int alpha) {
    group.alpha = static_cast<float>(alpha);
    group.blocksTouches = alpha > 0;
}

// A second finger mustn't ask again while the first one's question is on its way.
bool isAskingCost() {
    // A question can come from a free quest's dialog or from the cost dialog, so both are looked
    // at.
    return QuestDialog::isUnderWay() ||
           !ScreenManager::Instance().CheckDisable(ScreenName::DialogSelectCostResource);
}

// A first time is explained over the dialog that is about to open.
Routine<> watchForSpotTutorial(void (TutorialQueries::*open)() const) {
    // The callers start this before they open their dialog, so it waits until the quest screen is
    // no longer in front. If no dialog comes, it goes on waiting for whatever screen is next in
    // front.
    co_await frames(1);
    co_await until(
        [] { return ScreenManager::Instance().CurrentFrontmostScreenId() != ScreenName::Quest; });
    (poolOf<TutorialQueries>().*open)();
}

Routine<> skipBattle() {
    co_await frames(1);
    co_await BattleManager::Instance().BattleskipEvent();
}

}  // namespace

void BattleMenu::onStart() {
    bossChallengeState.on(life(), [this](BossChallenge state) { showBossChallenge(state); });
    showTab(ButtonCategory::BattleLog);

    questButton->onClick(life(), pressQuest);
    bossBattleButton->onClick(life(), [this] { pressBoss(); });
    fastQuestButton->onClick(life(), [this] { pressFastQuest(); });
    skipButton->onClick(life(), [this] { pressSkip(); });
    backButton->onClick(life(),
                        [] { ScreenManager::Instance().ChangeScreen(ScreenName::CityHome); });
    logButton->onClick(life(), [this] {
        scrollbar.thumb->color = whiteColor;
        showTab(ButtonCategory::BattleLog);
    });
    predictedDisplayButton->onClick(life(), [this] {
        // The thumb is made transparent while the forecast is open, and the log's button turns it
        // white again.
        scrollbar.thumb->color = alphaColor;
        showTab(ButtonCategory::PredictedLog);
    });
}

// --- what each kind of battle allows ---

void BattleMenu::ChangeButtonInteractive(BattleStackData type) {
    using enum BattleStackData;
    // Leans on the order of BattleStackData: a value outside Normal to Tutorial changes nothing.
    if (type < Normal || type > Tutorial) return;
    bool isBeatenBoss = type == Boss && poolOf<StageQueries>().isBossFirstChallenge();
    // In the tutorial the boss button is the only one of these five left on, since pressBoss() is
    // what moves the story along.
    questButton->setInteractable(type != Tutorial);
    backButton->setInteractable(type != Tutorial);
    bossBattleButton->setInteractable(type == Normal || type == Tutorial || isBeatenBoss);
    fastQuestButton->setInteractable(type == Normal);
    skipButton->setInteractable(type != Normal && type != Tutorial);
    showBooking();
    if (type == Normal) mSkip.clear();  // it came after the end of the live that it was for
    // Each early return leaves the rest as the battle before had it: Tutorial touches none of the
    // groups, and Boss keeps the win rate and the tabs.
    if (type == Tutorial) return;

    setAlpha(*bossButtonGroup, type == Normal || type == Boss);
    setAlpha(*fastQuestGroup, type == Normal);
    showSkipButton(type != Normal);
    if (type == Boss) return;

    setAlpha(*winRateCanvasGroup, type == Normal);
    // A raid shows two lines, 1 | 4 = 5, and leaves the open tab and its button alone.
    if (type == Raid)
        return logOrFeature->ChangeActiveFeatureLogUI(BattleFeature::Level | BattleFeature::Exp);
    type == Normal ? logOrFeature->ChangeActiveFeatureLogUI(BattleFeature::All)
                   : showTab(ButtonCategory::BattleLog);
    // Has to follow showTab(), which switches this button on when it opens the log. Outside Normal
    // it must end up off.
    predictedDisplayButton->setInteractable(type == Normal);
}

// Changes only the colours. Whether the button can be pressed is set apart from this, in
// ChangeButtonInteractive() and pressSkip().
void BattleMenu::showSkipButton(bool isShown) {
    Color color = isShown ? whiteColor : alphaColor;
    skipButton->object().get<Image>()->color = color;
    skipButton->label()->setColor(color);
}

void BattleMenu::ChangeAlphaBG(int alpha) {
    for (CanvasGroup* group : {logScreenCanvas, bossButtonGroup, fastQuestGroup})
        setAlpha(*group, alpha);
}

void BattleMenu::ChangeTextColor(CustomButton& button) {
    if (Label* label = button.label()) label->setAlpha(button.isInteractable() ? 1 : 0);
}

// --- log, forecast and win rate ---

void BattleMenu::showTab(ButtonCategory category) {
    bool isLog = category == ButtonCategory::BattleLog;
    setAlpha(*logScreenCanvas, isLog);
    // The button of the open tab is off, so that only the other one can be chosen.
    logButton->setInteractable(!isLog);
    predictedDisplayButton->setInteractable(isLog);
    logOrFeature->ChangeActive(!isLog);
    // Filled as the panel opens; UpdateStageName() renews it after that.
    if (!isLog) logOrFeature->UpdateMessage();
    SetToggleMenu(category);
}

void BattleMenu::SetToggleMenu(ButtonCategory category) {
    // The value of the category is the number of its toggle, so the order of ButtonCategory
    // matters.
    toggleGroup->SetToggleOn(static_cast<int>(category));
}

void BattleMenu::UpdateStageName(int32_t winRate) {
    logOrFeature->UpdateMessage();  // the panel may be open, and this live may be elsewhere
    // A rate of 0 is shown as a dash, and the background keeps its last picture.
    if (winRate == 0) return winrateText->setText("-");
    // 100 and above is band 0, 71 to 99 is band 1 and the rest band 2: a rate of 85 takes
    // winrateBgSprite[1] and the colour f4ae44.
    size_t band = winRate >= 100 ? 0 : winRate >= 71 ? 1 : 2;
    winRateBg->sprite = winrateBgSprite[band];
    winrateText->setText(formatText(WINRATE_BASE, {winRateColor[band], winRate}));
}

// --- the boss's button and arrows ---

void BattleMenu::SetBossChallengeData(BossChallenge state) {
    // A new state reaches showBossChallenge() through the subscription made in onStart(). The same
    // state again only renews the booking sign.
    if (state != bossChallenge()) return bossChallengeState.set(state);
    showBooking();  // she may be booked again while she is being fought
}

void BattleMenu::showBossChallenge(BossChallenge state) {
    // The state's number is the index, so bossProgressArrowData needs an entry for each
    // BossChallenge value, in the same order.
    const BossProgressArrowData& pictures = bossProgressArrowData.at(static_cast<size_t>(state));
    // The looks are copied, changed and set back, so that only the normal picture is replaced.
    Button::Looks looks = bossBattleButton->looks();
    looks.normal = pictures.bossButton;
    bossBattleButton->setLooks(std::move(looks));
    bossProgressBG->sprite = pictures.bossProgressArrowBG;
    for (Image* arrow : bossProgressArrow) {
        if (arrow->object().isActiveSelf()) arrow->sprite = pictures.bossProgressArrow;
    }
    showBooking();

    // The endless waves have to stop before the backgrounds are cleared, or they would go on
    // painting them. Of all states only Possible starts them again.
    bossButtonTween.kill();
    bossButtonBG_1->color = bossButtonBG_2->color = alphaColor;
    if (state == BossChallenge::Possible) pulse();
}

// The state lasts through her battle; the sign only while she is still to come.
void BattleMenu::showBooking() {
    bossBooked->setActive(bossChallenge() == BossChallenge::Reserved &&
                          BattleManager::Instance().IsReserveBoss());
}

void BattleMenu::pulse() {
    Sequence waves;
    // All four tweens are inserted at 0 and so run side by side: within one second the images grow
    // to 1.2 and 1.5 times their size while they fade out.
    for (auto [image, size] : {std::pair(bossButtonBG_1, 1.2f), {bossButtonBG_2, 1.5f}}) {
        waves.insert(0, tween(image->object(), {size, size, 1}, 1, &Object::scale))
            .insert(0, fadeTo(*image, 0, 1).ease(Ease::OutCubic));
    }
    // showBossChallenge() has left both images transparent, so they need their colour and size
    // back before the waves can be seen.
    auto light = [this] {
        for (Image* image : {bossButtonBG_1, bossButtonBG_2}) {
            image->color = whiteColor;
            image->object().scale = {1, 1, 1};
        }
    };
    bossButtonTween =
        play(life(), waves.ease(Ease::InOutQuad).delay(0.2).loops(kEndless).onStart(light));
}

void BattleMenu::ChangeArrowActive(int limitCount) {
    // It is the arrow's parent that is switched. A limitCount of 3 shows arrows 0 to 2, and one of
    // kArrows or more shows them all.
    for (int i = 0; i < kArrows; ++i)
        bossProgressArrow[i]->object().parent()->setActive(i < limitCount);
}

void BattleMenu::ChangeBossProgressBar(int number, float alpha, float time) {
    // A number outside 0 to kArrows - 1 is ignored, as is an arrow that is switched off.
    if (number < 0 || number >= kArrows) return;
    Image& arrow = *bossProgressArrow[number];
    if (!arrow.object().isActiveSelf()) return;
    // The arrow's last fade is stopped first, or two of them would pull at the same alpha.
    mArrowFades[number].kill();
    mArrowFades[number] = play(life(), fadeTo(arrow, alpha, time).unscaled());
}

// --- the buttons ---

void BattleMenu::pressBoss() {
    // The cases go by rank: a booked boss needs no second press, the tutorial's normal battle
    // jumps to BATTLE1END, and any other tutorial step or a message in the way swallows the press.
    // Only then is the stage itself looked at.
    if (bossChallenge() == BossChallenge::Reserved) return;
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    if (tutorial.isTutorialProgressNormalBattle()) {
        tutorial.UpdateSequenceIDDirectByLabel(tutorial_sequence_label_DEF::BATTLE1END);
        return tutorial.AdventureStartBySequenceLabel(tutorial_sequence_label_DEF::BATTLE1END);
    }
    if (tutorial.isTutorial() ||
        !ScreenManager::Instance().CheckDisable(ScreenName::TextMessageCommon))
        return;
    const auto& player = poolOf<PlayerQueries>();
    const data::info_stage_list* stage =
        poolOf<StageQueries>().getStageData(player.getCurrentStageId());
    // A stage that the pool doesn't know is treated like one whose boss isn't there yet: both lead
    // to the message below.
    if (stage && stage->is_boss != 0)
        return BossBattleButtonEvent(player.getCurrentStageId(), false);
    BattleManager::TextMessageScreen("BOSS_WIN_COUNT_NOT_ENOUGH_TIMES", "");
}

void BattleMenu::BossBattleButtonEvent(int32_t stageId, bool isShortcut) {
    if (isAskingCost()) return;
    start(life(),
          watchForSpotTutorial(&TutorialQueries::checkAndOpenSpotTutorial_TimingBossChallenge));
    const auto& pool = poolOf<StageQueries>();
    ScreenInformation information;
    information.Type = isShortcut ? BattleType::BossShortcut : BattleType::Boss;
    information.Excute = ExcuteType::FREE;
    information.FunctionName =
        TextManager::instance().Get(isShortcut ? "BULK_BOSS_CHALLENGE" : "BOSS_CHALLENGE");
    information.ExcutEnableCount = pool.getBossChallengeFreeRightsNum();
    information.PayingItem = 1;
    information.Button = bossBattleButton;
    // An id of 0 stands for no particular stage, and OtherParams is then left unset.
    if (stageId != 0) information.OtherParams = {stageId};
    // One free right is enough for the dialog without a price. Otherwise the same information gets
    // the ticket's name and the cost, and goes to the cost dialog.
    if (information.ExcutEnableCount >= 1) {
        return std::make_shared<BossQuestDialog>(information)
            ->CreateDialog(*this, bossBattleButton, ExcuteType::FREE);
    }
    information.ItemName = pool.getBossChallengeTicketItemName();
    readCost(information);
    ScreenManager::Instance().AddDialog(ScreenName::DialogSelectCostResource, information);
}

void BattleMenu::ChangeChallengeText(int32_t stageId) {
    BattleManager::TextMessageScreen("BOSS_RESERVE_MESSAGE",
                                     poolOf<StageQueries>().getBossName(stageId));
}

void BattleMenu::pressFastQuest() {
    if (isAskingCost()) return;
    start(life(), watchForSpotTutorial(&TutorialQueries::checkAndOpenSpotTutorial_QUEST_FASTER));
    const auto& pool = poolOf<StageQueries>();
    usePayingStone = pool.GetUsePayingStone();
    ScreenInformation information;
    information.Type = BattleType::FastQuest;
    information.FunctionName = kFastQuest;
    information.PayingItem = 1;
    information.Button = fastQuestButton;
    // The price decides the way: 0 opens the free dialog with the number of runs left, and
    // anything else goes to the cost dialog with the ticket's name.
    if (usePayingStone == 0) {
        information.Excute = ExcuteType::FREE;
        information.ExcutEnableCount = pool.GetLeftFreeFastQuestExcuteCount();
        return std::make_shared<FastQuestDialog>(information)
            ->CreateDialog(*this, fastQuestButton, ExcuteType::FREE);
    }
    information.Excute = ExcuteType::CRYSTAL;
    information.ItemName = kFastQuestTicket;
    readCost(information);
    ScreenManager::Instance().AddDialog(ScreenName::DialogSelectCostResource, information);
}

void BattleMenu::pressSkip() {
    std::optional<int32_t> required = poolOf<StageQueries>().getVipLevelForAvailableBulkChallenge();
    // Without a required level there is nothing to offer, and the press does nothing.
    if (!required) return;
    if (*required <= poolOf<PlayerQueries>().getPlayerVipLevel()) {
        // Switched off at once, so that a second press can't start a second skip.
        // ChangeButtonInteractive() switches it on again for a battle that can be skipped.
        skipButton->setInteractable(false);
        start(mSkip, skipBattle());
    } else if (DialogMultipurposeEventdisposable.isEmpty()) {
        // What holds the running offer is also its lock: until it is empty again, another press
        // opens no second dialog.
        start(DialogMultipurposeEventdisposable, offerCharge(DIALOG_SKIP_FUNCTION, {*required}));
    }
}

void BattleMenu::pressQuest() {
    // ScreenBattleStageSelect::OnEnabledScreen() reads this argument as an int32_t, so its type
    // has to stay the same on both sides.
    int32_t areaId = poolOf<StageQueries>().getCurrentAreaId();
    ScreenManager::Instance().ChangeScreen(ScreenName::BattleStageSelect, areaId);
}

void BattleMenu::OnClickOpenDialog(const std::string& screenId) {
    ScreenManager::Instance().AddDialog(screenId);
}

}  // namespace game
