// A look into the picture book and at all about a girl; then one is trained and one awakened.
#include "characters/training/DialogIkuseiItemChangeConsumeNumber.h"
#include "play/Tour.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

using namespace game;

// By way of the camp.
void openTraining(Tour& tour, const char* girl) {
    // The selection is shared data, not an argument of the screen, so it is set before the camp
    // opens.
    DataPoolManager::GetInstance().SelectedJineiVessamorId = girl;
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei);
    tour.visit({{"", "Button_Ikusei", "", 1}, {"Button_Ikusei", "mItemCells", "", 1}});
}

// Feeds one girl, follows her level-up, and goes back to the town so that the next call of
// openTraining starts afresh.
void train(Tour& tour) {
    openTraining(tour, "a10006");
    // Held for six seconds instead of tapped, and before the picture, so that "training" shows
    // what this has put in.
    tour.player.hold("mItemCells/mItemIcon", 6);
    tour.visit({
        {"", "", "training"},
        {"mButtonExecution", "mButtonSkip", "level_up_begins", 0.6},
        {"", "", "level_up", 2.8},
        {"mButtonOutView", "", ""},
        {"mButtonOutView", "", ""},
        {"mButtonClose", "", ""},
    });
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
    tour.visit({{"", "ScreenCityHome/mVessamorImage", "", 1}});
}

// Takes another girl, one at her limit, through an awakening: pieces, the show, the new skill and
// her story, which is skipped after its picture. The last look is at what the next awakening
// lacks.
void awaken(Tour& tour) {
    openTraining(tour, "a10001");
    tour.visit({
        {"", "", "at_the_limit"},
        {"mButtonKakusei", "", "awakening"},
        {"mButtonAwake", "mButtonYes", "universal_pieces"},
        {"mButtonYes", "imageStandAdditive1", "awakening_begins", 0.75},
        {"", "mButtonOutView", "awakened"},
        {"mButtonOutView", "", "new_skill", 1.8},
        {"mButtonOutView", "DialogMultipurpose", ""},
        {"button_Type1_OK", "", ""},
        {"button_Type4_Yes", "ScreenStoryPlayer", "her_story", 5},
        {"ScreenStoryPlayer/skip", "", "", 2},
        {"mButtonOutView", "mButtonAwake", "awakening_lacks"},
        {"mButtonClose", "", ""},
    });
}

// Opens her status and the picture book over the town, and closes both again, so that train finds
// no dialog in its way.
void lookAtHer(Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    screens.AddDialog(ScreenName::DialogVessamorStatus, std::string("a10009"));
    tour.visit({{"", "DialogVessamorStatus", "status"}, {"mButtonClose", "", ""}});
    screens.AddDialog(ScreenName::DialogVessamorPictureBook);
    tour.visit({
        {"", "mButtonGirl", "picture_book", 1},
        {"mButtonGirl", "DialogVessamorDetail/mVessamorImage", "detail_status", 1},
        {"mButtonSkill", "", "detail_skills"},
        {"mButtonProfile", "", "detail_profile"},
        {"mButtonVoice", "", "detail_voices"},
        {"mLockObject", "ScreenVoiceReleaseConditions", "locked_voice"},
    });
    // Closes the conditions of the locked voice and uncovers the girl's details, where
    // mButtonFullBody is.
    screens.OnBackKey();
    // After the full body the details are closed, and a locked entry is opened: the same dialog,
    // for a girl not yet met.
    tour.visit({
        {"mButtonFullBody", "", "full_body"},
        {"mButtonFullBodyViewClose", "", ""},
        {"DialogVessamorDetail/mButtonClose", "", ""},
        {"mImageLock", "DialogVessamorDetail/mVessamorImage", "not_yet_met", 1},
        {"DialogVessamorDetail/mButtonClose", "", ""},
        {"mButtonOK", "", ""},
    });
}

// These have no way that leads to them.
void visitByName(Tour& tour) {
    ScreenManager& screens = ScreenManager::Instance();
    screens.AddDialog(ScreenName::DialogActivityRatioRanking);
    tour.visit({{"", "mButtonOK", "ranking"}, {"mButtonOK", "", ""}});
    // The pointer is used unchecked, so the town entered in play must have this girl. The dialog
    // below gets the same id together with her present exp.
    int exp = DataPoolManager::GetInstance().getRoomVessamorData("a10005", false)->exp;
    screens.AddDialog(ScreenName::DialogIkuseiItemChangeConsumeNumber,
                      ArgumentDialogIkuseiItemChangeConsumeNumberParam{
                          40102, 0, 25, exp, 999999, 500, "a10005", {}});
    // One tap on mButtonAdd10 comes before the picture, so "how_many" shows a number already
    // raised.
    tour.visit({{"mButtonAdd10", "", "how_many"}, {"mButtonDecide", "", ""}});
    screens.ChangeScreen(ScreenName::Lesson);
    tour.visit({
        {"", "mButtonGousei", "ways_to_grow", 1},
        {"mButtonKakusei/mButtonBase", "mButtonGirl", "whom_to_awaken", 1},
    });
}

// lookAtHer, train and awaken clear up after themselves; visitByName comes last, as it ends on the
// lesson screen with a choice still open.
void play(Tour& tour) {
    tour.enterTown("growing");
    lookAtHer(tour);
    train(tour);
    awaken(tour);
    visitByName(tour);
}

const Tour::Entry kEntry("training", play);

}  // namespace
}  // namespace world
