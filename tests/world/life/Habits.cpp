/*
 * Turns the player's recurring errands into chains of taps and waits. The taps go through tap()
 * and tapIfItShows() of Newcomer, which hold the pool against the server after each one, while
 * direct calls of fingers() leave that to the next wait. Most errands first go home or open a
 * menu, and the waits clear away whatever pops up in between. Success is read from the pool or the
 * live rather than from the screen where it can be.
 */
#include "world/life/Habits.h"

#include <algorithm>

#include "play/TutorialPilot.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/ScreenName.h"
#include "shop/goods/ShopProducts.h"

namespace world {

using namespace game;

void Habits::playTheTutorial() {
    using Sight = TutorialPilot::Sight;
    for (const char* button : kWayIn) tap({button});
    TutorialPilot pilot(fingers());
    bool isSentOff = false;
    // The flag is set anew at every sight, so it holds only while Finish is the latest one.
    pilot.onSight = [&](Sight sight) {
        if (sight == Sight::CutOut) checkTheBooks();
        isSentOff = sight == Sight::Finish;
    };
    pilot.playUntil([&] { return isSentOff; });
    waitFor("mButtonDownload");
    passTheTitle();
}

void Habits::comeBackAfter(std::chrono::hours time) {
    closeTheGame(time);
    startTheGame();
    passTheTitle();
}

void Habits::passTheTitle() {
    // While the town isn't seen, waitFor() also answers the bonuses and results that greet her, so
    // only the buttons of the way in are looked for here. The town may be seen beneath a dialogue,
    // and goHome() then clears what still lies on top.
    waitFor("the town", [&] {
        auto way = std::ranges::find_if(kWayIn, [&](const char* name) { return reaches(name); });
        if (way != std::end(kWayIn)) fingers().tap(*way);
        return sees(ScreenName::CityHome);
    });
    goHome();
}

void Habits::logInAgain() {
    constexpr const char* kToTitle = "DialogNetworkError/button_Type3_ToTitle";
    // answer() knows only the retry buttons of this dialogue, so the way to the title has to be
    // tapped here.
    waitFor(kToTitle);
    fingers().tap(kToTitle);
    waitFor("the title", [] { return front() == ScreenName::Initialize; });
    passTheTitle();
}

// --- lives ---

void Habits::goToTheLive() {
    if (front() != ScreenName::Quest) goTo(Live);
    // The type alone isn't enough: the live must also have begun, or the callers would act during
    // the change between two lives.
    waitFor("an everyday live", [] {
        return live().GetCurrentType() == BattleManager::Normal && live().IsBattleStart();
    });
}

void Habits::bookTheBoss() {
    constexpr double kSomeLives = 1500;  // seconds
    goToTheLive();
    // There may be no data for the current stage, so the pointer is tested before it is asked
    // about a boss.
    auto isReached = [&] {
        const auto* stage = pool().getStageData(pool().getCurrentStageId());
        return stage && stage->is_boss && live().IsBattleStart();
    };
    waitFor("enough wins for the boss", isReached, kSomeLives);
    tap({"bossBattleButton", kYes});
}

// Call this with a boss already booked. The two waits belong together: without the first, the
// second would be met at once by the everyday live that is still running.
bool Habits::seeTheBossThrough() {
    int32_t stage = pool().getCurrentStageId();
    waitFor("the boss", [] { return live().isAgainstBoss(); });
    waitFor("the next live", [] { return !live().isAgainstBoss() && live().IsBattleStart(); });
    settle();
    // A win moves the stage number up and a defeat doesn't, so the number from before the fight is
    // the measure.
    return pool().getCurrentStageId() > stage;
}

bool Habits::challengeTheBoss() {
    bookTheBoss();
    return seeTheBossThrough();
}

void Habits::takeTheBulletLive() {
    goToTheLive();
    tap({"fastQuestButton", kYes, "DialogLeftedResult/Button_OK"});
    settle();
}

void Habits::danceAgainstARival() {
    goHome();
    tap({"Btn_PvpOn", "btn_LiveStart", kYes});
    // waitFor() asks its condition before it answers anything, so the reward screen is noticed
    // before answer() can close it.
    waitFor("the result", [] { return front() == ScreenName::PvpRewardGet; });
    tap({"DialogVSLiveRewardGet/button_Close"});
}

void Habits::danceAtTheRaid() {
    goHome();
    tap({"Btn_RaidOn"});
    settle();
    if (!sees("bosslist/button_Syutugeki")) tap({"btn_Tab_Join"});
    tap({"bosslist/button_Syutugeki", "DialogRaidSyutugekiReady/button_Syutugeki", kYes});
    // The live before the sortie isn't a raid either. Without this wait the next one would be over
    // before the raid began.
    waitFor("the sortie", [] { return live().GetCurrentType() == BattleManager::Raid; });
    waitFor("its end", [] { return live().GetCurrentType() != BattleManager::Raid; });
}

// --- the town ---

void Habits::joinTheBeginnersGuild() {
    goHome();
    tap({"Btn_GuildOn", "button_GuildSearch"});
    // How many questions follow the search isn't fixed, so the loop below says yes or OK until
    // neither shows.
    write("inputField", "3003");
    tap({"DialogCommonInputField/buttonOk", "mButtonJoin"});
    while (tapIfItShows(kYes) || tapIfItShows(kOk)) settle();
    waitFor("her guild", [&] { return pool().getMyGuildData_Name() == "はじめての街づくり"; });
}

void Habits::collectRewards() {
    goHome();
    tap({"Btn_Mission"});
    for (const char* tab : {"mButtonDailyMission", "mButtonMainMission", "mButtonEventMission"}) {
        // A tab that is missing or can't be pressed is passed over, as there is nothing to collect
        // on it.
        if (!tapIfItShows(tab)) continue;
        while (tapIfItShows("mButtonAllReceive")) settle();  // one may lead to the next
    }
    goHome();
    tap({"Btn_Present"});
    tapIfItShows("buttonIkkatuUketori");
    tap({"ScreenPresent/buttonOKButton"});
}

// Stops with the capsules still closed to her tap. The wait looks for the button before answer()
// gets to press it, which leaves a caller free to let time pass here.
void Habits::beginToDraw(const char* button) {
    if (front() != ScreenName::Gacha) goTo(Gacha);
    tap({button});
    if (sees(kYes)) tap({kYes});
    waitFor("the capsules", [&] { return sees("mButtonPerformanceTap"); });
}

void Habits::draw(const char* button) {
    beginToDraw(button);
    // Nothing here taps the capsules: answer() does so for the gacha screen at each look until the
    // details can be reached.
    waitFor("mButtonGachaDetail");
}

void Habits::buyAtTheBazaar() {
    settle();
    const auto& list = *fingers().find("mOneItemShopView")->find<ShopProductList>();
    // Each look tries the cards of the present page. A card counts only if its button can really
    // be touched and its data says that it is available; otherwise she turns the page and gives it
    // a second to arrive. If nothing ever fits, the wait runs out and the test fails.
    waitFor("something that she can afford", [&] {
        for (const auto* card : list.object().findAll<ShopProductCell>(true)) {
            auto button = placeOf(card->object().findByName("mButtonBuy"));
            if (!button ||
                list.cellData.at(card->DataIndex).mBuyStatus != ShopProductCellData::AVAILABLE)
                continue;
            fingers().tapAt(*button);
            return true;
        }
        fingers().tap("mOneItemShopView/mButtonNext");
        fingers().play(1);
        return false;
    });
    tap({kYes});
    tapIfItShows(kOk);
}

void Habits::meltSpareBuildings() {
    goTo(Warehouse);
    if (!tapIfItShows(kYes)) tap({"Btn_EquipCraft"});  // a full one offers it by itself
    tap({"Button_Execute", "ScreenEquipOmikujiResult/btn_Close"});
    tapIfItShows("ScreenEquipOmikuji/btn_Close");
}

// --- the camp ---

size_t Habits::girls() const {
    return pool().pooled(&data::responsebody::agents).size();
}

// The teams are formed first because only girls in a team are looked after below. Stepping on once
// per girl, before looking, brings each page up one time and ends at the page where she began.
void Habits::lookAfterTheGirls() {
    goTo(Camp);
    formTheTeams();
    for (size_t page = 0; page < girls(); ++page) {
        tap({"mButtonChangeNext"});
        settle();
        if (!pool().isAgentJoinTeam(*pool().getAgentrecData(pool().SelectedJineiVessamorId)))
            continue;
        if (sees("mAwakeButtonDecoObject")) {
            tap({"Button_Awake", "mButtonAwake"});
            // An awakening ends in the same dialogues as a training, so both are left the same
            // way.
            leaveTheTraining();
        }
        if (sees("mIkuseiButtonDecoObject")) train();
        fitOut("Button_Sisetu", "Button_AutoEquip");
        if (pool().isJewelEquipLevel()) fitOut("Button_Jewel", "Button_AutoJewel");
    }
}

void Habits::formTheTeams() {
    constexpr int kTeams = 3;
    tap({"Button_UI_Hensei"});
    // The recommendation and the step to the next team are both optional, so a team without them
    // doesn't stop the round.
    for (int team = 0; team < kTeams; ++team) {
        if (tapIfItShows("mButtonOsusume")) tap({kYes});
        tapIfItShows("DialogHensei/mButtonNext");
    }
    tap({"DialogHensei/mButtonClose"});
}

// Returns to the girl's main view at the end, so that calls can follow one another and the next
// page can be turned. The question is confirmed only if the button was there to raise it.
void Habits::fitOut(const char* mode, const char* withTheBest) {
    tap({mode});
    if (tapIfItShows(withTheBest)) tap({kYes});
    tap({"Button_Vessamor"});
}

void Habits::train() {
    tap({"Button_Ikusei"});
    // hold() goes straight to the fingers and doesn't wait by itself, unlike tap(), so the cells
    // must be there first.
    waitFor("mItemCells/mItemIcon");
    fingers().hold("mItemCells/mItemIcon", 2);
    tap({"mButtonExecution"});
    leaveTheTraining();
}

// She says yes to all that follows: hearts in place of pieces, the girl's new story.
void Habits::leaveTheTraining() {
    while (tapIfItShows("mButtonYes") || tapIfItShows(kOk) || tapIfItShows(kYes)) settle();
    tap({"DialogVessamorIkuseiExecution/mButtonClose"});
}

}  // namespace world
