/*
 * Runs the team dialog: it fetches the teams, then sets up the pager, the arrows and the buttons,
 * whose handlers are therefore missing until the data is there. UpdatePage moves to a page and
 * adds up that team's power and gdp. Member changes, level changes and an accepted recommendation
 * all end in OnCompletedChangeMember, which refreshes list and totals on the same page.
 */
#include "characters/formation/DialogHensei.h"

#include "characters/formation/HenseiDialogCloseEvent.h"
#include "net/Call.h"
#include "pool/characters/FormationQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void DialogHensei::OnEnabledScreen() {
    TutorialCityManager::Instance().TutorialReady_Hensei();
    const auto* type = argument<HENSEI_TYPE>();
    mCurrentHenseiType = type ? *type : TYPE_HOUCHI;
    for (Label* label : {mTextTantoTitle, mTextTotalUnitPowerValue, mTextTotalUnitGDPValue})
        label->setText("-");
    mHenseiUnitViewList->object().setActive(false);
    for (ArrowAnimation* arrow : {mArrowLAnimation, mArrowRAnimation}) arrow->Stop();
    start(shown(), loadTeams());
}

Routine<> DialogHensei::loadTeams() {
    // If the teams can't be fetched, the dialog closes as by the back key.
    if (!co_await call(NetworkManager::callGetHenseiData)) co_return OnBackKey();
    setUpPages();
    TutorialCityManager::Instance().TutorialStart_Hensei();
}

void DialogHensei::setUpPages() {
    const auto& pages = mListAvailableHenseiPage;
    auto found = std::ranges::find(pages, mCurrentHenseiType);
    // TYPE_RAID sits at index 2, so it opens page 2; a type that isn't in the list opens page 0.
    // This also sets mCurrentHenseiPage, which the pager is given below.
    UpdatePage(found == pages.end() ? 0 : static_cast<int>(found - pages.begin()));

    HenseiUnitViewList& pager = *mHenseiUnitViewList;
    pager.object().setActive(true);
    pager.UpdateList(pages, mCurrentHenseiPage, true);
    pager.Controller().OnItemSelected([this](int page) { UpdatePage(page); });
    pager.OnCompletedChangeMember.on(shown(), [this] { OnCompletedChangeMember(); });
    // Ranks open slots.
    follow(
        shown(), [] { return poolOf<PlayerQueries>().getPlayerLevel(); },
        [this](auto) { OnCompletedChangeMember(); });

    mButtonClose->onFirstClick(shown(), [this] {
        TutorialCityManager::Instance().TutorialHenseiToJinei();
        OnBackKey();
    });
    mButtonNext->onClick(shown(), [&pager] { pager.OnScrollButton(1); });
    mButtonPrev->onClick(shown(), [&pager] { pager.OnScrollButton(-1); });
    mButtonOsusume->onClick(shown(), [this] { start(shown(), offerRecommendation()); });
    for (ArrowAnimation* arrow : {mArrowLAnimation, mArrowRAnimation}) arrow->Play(-1);
}

void DialogHensei::UpdatePage(int page) {
    // Pages 0 to 2 exist; others are ignored, since the number indexes both the type list and the
    // titles.
    if (page < 0 || page >= std::ssize(mListAvailableHenseiPage)) return;
    mCurrentHenseiPage = page;
    mCurrentHenseiType = mListAvailableHenseiPage[page];
    mTextTantoTitle->setText(TextManager::instance().Get(PAGE_TITLE_LABEL[page]));
    // For page 1 the marks go off, on, off.
    for (int i = 0; OnOffMarker * mark : mListPageMark) mark->setOnOff(i++ == page);

    int64_t power = 0, gdp = 0;
    for (const auto& slot : poolOf<FormationQueries>().getSlotVessamorData(mCurrentHenseiType)) {
        // A slot without a girl adds nothing, so an empty team totals 0.
        if (!slot.henseiData || !slot.henseiData->vessamorData) continue;
        power += slot.henseiData->vessamorData->status.totalPower;
        gdp += slot.henseiData->vessamorData->status.gdp;
    }
    mTextTotalUnitPowerValue->setText(TextManager::longToStringComma(power));
    mTextTotalUnitGDPValue->setText(TextManager::longToStringComma(gdp));
}

void DialogHensei::OnCompletedChangeMember() {
    mHenseiUnitViewList->UpdateList(mListAvailableHenseiPage, mCurrentHenseiPage, false);
    UpdatePage(mCurrentHenseiPage);
}

Routine<> DialogHensei::offerRecommendation() {
    TutorialCityManager::Instance().TutorialHenseiOsusumeConfirm();
    // While a page turns, the title is still that of the last one.
    HENSEI_TYPE team = mHenseiUnitViewList->selected()->mType;
    OsusumeHenseiConfirmDialogEventReceive(co_await ask("DIALOG_OSUSUMEHENSEICONFIRM"), team);
}

void DialogHensei::OsusumeHenseiConfirmDialogEventReceive(int select, HENSEI_TYPE team) {
    // 0 is the answer that leaves the team as it is.
    if (select == 0) return;
    TutorialCityManager::Instance().TutorialHenseiOsusumeConfirmOK();
    start(shown(), recommend(team));
}

Routine<> DialogHensei::recommend(HENSEI_TYPE team) {
    // The request counts teams one above HENSEI_TYPE, so a value of 0 is sent as 1. On failure
    // neither the refresh nor the tutorial's finish is reached.
    if (!co_await call(NetworkManager::callSetTeamMember, team + 1)) co_return;
    // The refresh is passed on as a callback, so whileThere ties it to this dialog in case it is
    // gone by then.
    TutorialCityManager::Instance().TutorialHenseiOsusumeFinish(
        whileThere(this, [this] { OnCompletedChangeMember(); }));
}

void DialogHensei::OnBackKey() {
    // Published before the removal, while the screen is still there.
    publish(HenseiDialogCloseEvent{});
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
