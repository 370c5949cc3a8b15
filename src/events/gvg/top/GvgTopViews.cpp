/*
 * Fills the views of the event's top screen: the one for before the event, and the one for during
 * it, which switches between a pairing and a result. Buttons are wired in onStart, while the
 * update methods redraw from a GvgInfoParam or from the VersusQueries pool. A completed entry goes
 * back to the screen through mScreenScript, and the screen then updates its views anew.
 */
#include "events/gvg/top/GvgTopViews.h"

#include "events/gvg/top/ScreenGvgTop.h"
#include "net/Call.h"
#include "pool/player/BannerQueries.h"
#include "pool/player/GuildQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shell/web/DialogCommonWebView.h"

namespace game {
namespace {

using League = VersusQueries::GVG_LEAGUE_TYPE;
using Phase = VersusQueries::GVG_PHASE_STATE;

std::string textOf(const std::string& id, const std::vector<TextValue>& words = {}) {
    return TextManager::instance().GetConbineText(id, words);
}

// The lambda keeps the bare pointer and not a copy of the text, so the characters behind it must
// last as long as the button can be tapped. The same holds for opens.
void leadsTo(CustomButton* button, const char* screen) {
    button->onClick(button->life(), [screen] { ScreenManager::Instance().ChangeScreen(screen); });
}

void opens(CustomButton* button, const char* dialog) {
    button->onClick(button->life(), [dialog] { ScreenManager::Instance().AddDialog(dialog); });
}

}  // namespace

// --- before the event ---

void GvgNotEntryViewScript::onStart() {
    mButtonHelp->onClick(life(), [] {
        std::string url = poolOf<BannerQueries>().GetHelpUrl("help_world_live", "tips_world_live");
        ScreenManager::Instance().AddDialog(ScreenName::DialogWebView,
                                            ArgumentDialogCommonWebViewParam{url, "HELP"});
    });
    mButtonEntry->onClick(life(), [this] { start(life(), OpenGvgEntryDialog()); });
    leadsTo(mButtonSearch, ScreenName::Guild);
}

void GvgNotEntryViewScript::UpdateView(const GvgInfoParam& info) {
    // The dates are kept as members because OpenGvgEntryDialog shows them again once the entry is
    // through.
    mBeginDateText = TextManager::getTimeStampText_Day(info.begin);
    mEndDateText = TextManager::getTimeStampText_Day(info.end);
    mTextWorldliveEntryPeriodDate->setText(textOf("START_END", {mBeginDateText, mEndDateText}));

    auto& pool = poolOf<GuildQueries>();
    bool hasGuild = pool.MyGuildData() != nullptr;
    bool hasEntered = info.entryState == VersusQueries::GVG_ENTRY_STATE::ALREADY_ENTRY;
    // Entering needs a guild, no entry yet and a role other than plain member. hasGuild is tested
    // first, so the position isn't asked for without a guild.
    bool mayEnter = hasGuild && !hasEntered &&
                    pool.getMyGuildData_MyPosition() != GuildQueries::GuildRole::Member;
    // The order of the tests matters: without a guild the other reasons don't apply, and an
    // entered group is told so whatever the player's role. A plain member of a group not yet
    // entered falls through to NOTENTRY_BECAUSE_NOTGROUPLEADER.
    const char* explanation = !hasGuild    ? "NOTENTRY_BECAUSE_NOTGROUPMEMBER"
                              : hasEntered ? "ALREADY_ENTRY_EXPLANATORY"
                              : mayEnter   ? "ENTRY_TO_WORLDLIVE"
                                           : "NOTENTRY_BECAUSE_NOTGROUPLEADER";
    const char* caption = !hasGuild ? "" : hasEntered ? "ALREADY_ENTRY" : "ENTRY_TO_WORLDLIVE";
    const TextManager& texts = TextManager::instance();
    if (texts.isGet(explanation)) mTextExplanatoryText->setText(texts.Get(explanation));
    if (texts.isGet(caption)) mButtonEntry->setText(texts.Get(caption));
    mButtonEntry->setInteractable(mayEnter);
    mButtonSearch->object().setActive(!hasGuild);
    mImageExplanatory->setActive(!mayEnter);
}

// Asks, sends the entry, then shows the dates. A refusal or an empty reply ends it with the view
// unchanged; the screen is updated only after the closing dialog has returned true.
Routine<> GvgNotEntryViewScript::OpenGvgEntryDialog() {
    if (!co_await ask("DIALOG_GVG_ENTRY_CONFIRM")) co_return;
    Reply reply = co_await call(NetworkManager::callEntryGvg, 0);
    if (!reply) co_return;
    bool isSeen = co_await ask("DIALOG_GVG_ENTRY_COMPLETE", {mBeginDateText, mEndDateText});
    if (isSeen) mScreenScript->OnCompletedGvgEntry();
}

// --- the groups and their result ---

void GvgGroupInfoScript::onStart() {
    leadsTo(mButtonGoToGroup, ScreenName::Guild);
    opens(mButtonLiveRecord, ScreenName::DialogGvgGroupRecord);
    opens(mButtonGroupDetail, ScreenName::Dialog);
}

void GvgGroupInfoScript::UpdateInfo(const VersusQueries::GvgGroupInfoParam& param) {
    mTextGroupName->setText(param.name);
    mTextNumberOfPeople->setText(std::to_string(param.num));
    // An NPC group is shown as NOT_ENTRY even if its last league is set.
    bool tookPart = !param.isNpc && param.lastLeague != League::NONE;
    mTextLastTimeLeague->setText(
        tookPart ? TextManager::instance().getGvgLeagueNameText(static_cast<int>(param.lastLeague))
                 : "");
    mTextLastTimeRank->setText(tookPart ? textOf("LAST_LEAGUE_RANK_V", {param.lastRank})
                                        : textOf("NOT_ENTRY"));
    // Rank 0 means none: it puts the NO_RANK text into the sentence, where rank 3 puts "3".
    std::string rank = param.currentRank ? std::to_string(param.currentRank) : textOf("NO_RANK");
    mTextCurrentBlockRank->setText(textOf("CURRENT_BLOCK_RANK_V", {rank}));
    // Both sides share this script, so isOwn decides which buttons show: two for the own group,
    // the detail button alone for the enemy.
    mButtonGoToGroup->object().setActive(param.isOwn);
    mButtonLiveRecord->object().setActive(param.isOwn);
    mButtonGroupDetail->object().setActive(!param.isOwn);
}

void GvgMatchingViewScript::UpdateGroupInfo() {
    auto [own, enemy] = poolOf<VersusQueries>().getGvgGroupInfo();
    mOwnGroupInfo->UpdateInfo(own);
    mEnemyGroupInfo->UpdateInfo(enemy);
}

void GvgResultViewScript::onStart() {
    opens(mButtonLiveRecord, ScreenName::DialogGvgGroupRecord);
}

void GvgResultViewScript::UpdateResultInfo() {
    UpdateResultInfo(poolOf<VersusQueries>().getGvgBattleResult());
}

void GvgResultViewScript::UpdateResultInfo(VersusQueries::GVG_BATTLE_RESULT result) {
    // Indexed by the bool isWon: false is 0, DEFEAT, and true is 1, VICTORY, so the order of the
    // two labels is fixed.
    constexpr const char* RESULT_TEXT_LABEL[] = {"DEFEAT", "VICTORY"};
    auto [own, enemy] = poolOf<VersusQueries>().getGvgGroupInfo();
    bool isWon = result == VersusQueries::GVG_BATTLE_RESULT::WIN;
    mWinObject->setActive(isWon);
    mLoseObject->setActive(!isWon);
    mTextTodayResult->setText(textOf("WORLDLIVE_TODAY_RESULT_V",
                                     {own.name, enemy.name, textOf(RESULT_TEXT_LABEL[isWon])}));
    mTextCurrentBlockRank->setText(textOf("CURRENT_BLOCK_RANK_V", {own.currentRank}));
}

// --- during the event ---

void GvgEntryViewScript::onStart() {
    opens(mButtonLiveReward, ScreenName::DialogGvgLiveReward);
    // The league is read when the button is tapped, so the dialog gets that of the last
    // UpdateView.
    mButtonRanking->onClick(life(), [this] {
        ScreenManager::Instance().AddDialog(ScreenName::DialogGvgRanking, mGvgInfoParam.leagueType);
    });
    leadsTo(mButtonGoToLiveScreen, ScreenName::GvgMap);
}

void GvgEntryViewScript::UpdateView(const GvgInfoParam& info) {
    mTextWorldLiveName->setText(info.name);
    mTextPeriodDate->setText(
        textOf("WORLDLIVE_ENTRY_PERIOD_V", {TextManager::getTimeStampText_Day(info.begin),
                                            TextManager::getTimeStampText_Day(info.end)}));
    mChallengeLeagueLogo->setActive(info.leagueType == League::CHALLENGE);
    mStarLeagueLogo->setActive(info.leagueType == League::STAR);
    mTextDay->setText(textOf("WORLDLIVE_DAY_V", {info.day}));
    UpdatePhaseInfo(info.phaseState, info.situation, info.round);

    bool isOver = info.phaseState == Phase::RESULT;
    // One of the two views is active at a time, and only that one is filled from the pool.
    mResultView->object().setActive(isOver);
    mMatchingView->object().setActive(!isOver);
    isOver ? mResultView->UpdateResultInfo() : mMatchingView->UpdateGroupInfo();
    mGvgInfoParam = info;
}

// Shows the message and marker of one phase. A phase the table lacks, such as NOT_START, ends with
// an empty message and no marker lit.
void GvgEntryViewScript::UpdatePhaseInfo(Phase phase, VersusQueries::GVG_BATTLE_SITUATION situation,
                                         int round) {
    // Indexed by the value of GVG_BATTLE_SITUATION, so the labels must stand in that enum's order
    // and cover its values.
    constexpr const char* SITUATION_TEXT_LABEL[] = {"BALANCE", "LEAD", "BEHIND"};
    const std::tuple<Phase, const char*, Object*> PHASE_MESSAGE_LABEL[] = {
        {Phase::MATCHING, "MATCHING_PHASE_MESSAGE", mPhaseMatchingObject},
        {Phase::STANDBY, "STANDBY_PHASE_MESSAGE", mPhaseStandbyObject},
        {Phase::READY, "READY_PHASE_MESSAGE", mPhaseIntervalObject},
        {Phase::BATTLE, "LIVEBATTLE_NOW_MESSAGE_V", mPhaseLivebattleObject},
        {Phase::INTERVAL_STANDBY, "INTERVAL_STANDBY_MESSAGE_V", mPhaseLivebattleObject},
        {Phase::INTERVAL_READY, "READY_LIVE_MESSAGE_V", mPhaseLivebattleObject},
        {Phase::RESULT, "FINISH_WORLDLIVE_MESSAGE", mPhaseBattleEndObject},
    };
    mTextMessage->setText("");
    Object* current = nullptr;
    for (auto [each, message, marker] : PHASE_MESSAGE_LABEL) {
        // Markers go dark here and the chosen one is lit after the loop, because three rows share
        // mPhaseLivebattleObject: lit in the BATTLE row, it would be put out again by the
        // INTERVAL_STANDBY row.
        marker->setActive(false);
        if (each != phase) continue;
        current = marker;
        mTextMessage->setText(
            textOf(message, {round, SITUATION_TEXT_LABEL[static_cast<size_t>(situation)]}));
    }
    if (current) current->setActive(true);
    mButtonGoToLiveScreen->setInteractable(phase != Phase::RESULT);
}

}  // namespace game
