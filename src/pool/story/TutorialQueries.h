#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>

#include "pool/core/PoolCore.h"
#include "records/master/MasterConstants.h"

namespace game {
namespace data {
struct SD_Tutorial_sequence;
struct SD_Tutorial_sequence_battle;
struct SD_Tutorial_spot;
}  // namespace data

// The steps of the tutorial, and the explanations that come at their moment.
class TutorialQueries : public virtual PoolCore {
public:
    // --- steps, by their tutorial_sequence_label_DEF; null, 0 or empty when there is none ---
    int getTutorialSequenceID() const;  // how far the player has come
    const data::SD_Tutorial_sequence* getTutorialSequenceDataByLabel(int32_t label) const;
    int32_t getTutorialSequenceByLabel(int32_t label) const;
    std::string getTutorialAdvIDByLabel(int32_t label) const;
    std::string getTutorialMessageIconPath(int32_t characterId) const;  // else a default one

    // --- steps within a battle, by the step that it is for ---
    int32_t GetBattleSequenceLabel(int32_t sequence) const;  // -1 when there is none
    const std::vector<data::SD_Tutorial_sequence_battle>& GetTutorialBattleSequenceDatas() const;
    const data::SD_Tutorial_sequence_battle* GetTutorialBattleSequence(int32_t sequence,
                                                                       int32_t phase) const;

    // --- explanations, by their tutorial_spot_label_DEF: each is read once ---
    const data::SD_Tutorial_spot* GetTutorialSpotDataByLabel(int32_t label) const;
    static int getPageCount(const data::SD_Tutorial_spot* spot);
    static std::string getPageImagePath(const data::SD_Tutorial_spot* spot, int page);
    // Not read yet, and its moment has come.
    bool checkSpotTutorialOpenNeed(int32_t label) const;
    // By the number in its row, which is the stage of the battle, a VIP level or a player level
    // that has been reached, or a stage whose boss has been beaten. False without a row.
    bool CheckSpotTutorialCheckParam_BossChallenge(int32_t label) const;
    bool CheckSpotTutorialCheckParam_Vip(int32_t label) const;
    bool CheckSpotTutorialCheckParam_PlayerLevel(int32_t label) const;
    bool CheckSpotTutorialCheckParam_BossCleared(int32_t label) const;

    // Screens call these when the moment may have come. Some tell whether one has opened.
    void checkAndOpenSpotTutorial_TimingHome() const {
        openSpotTutorials({Spot::FORMATION4, Spot::GROUP_RELEASE, Spot::FIRST_PURCHASE});
    }
    void checkAndOpenSpotTutorial_TimingJinei() const {
        openSpotTutorials({Spot::VESSAMOR_EQUIP, Spot::HENSEI, Spot::JUWELEQUIP});
    }
    void checkAndOpenSpotTutorial_TimingBossChallenge() const {
        openSpotTutorials({Spot::SKILL, Spot::PASSIVESKILL, Spot::BATTLE_STATUS});
    }
    void checkAndOpenSpotTutorial_TimingVIP() const { openSpotTutorials({Spot::VIP}); }
    void checkAndOpenSpotTutorial_MISSION() const { openSpotTutorials({Spot::MISSION01}); }
    void checkAndOpenSpotTutorial_MISSION_DAILYREWARD() const {
        openSpotTutorials({Spot::MISSION02});
    }
    bool checkAndOpenSpotTutorial_TimingVessamorLevelUp() const {
        return openSpotTutorials({Spot::STATUS});
    }
    void checkAndOpenSpotTutorial_TimingAwake() const { openSpotTutorials({Spot::AWAKE}); }
    void checkAndOpenSpotTutorial_SHOP_MONTHLY() const { openSpotTutorials({Spot::SHOP_MONTHLY}); }
    void checkAndOpenSpotTutorial_SHOP_EXPANSION() const {
        openSpotTutorials({Spot::SHOP_EXPANSION});
    }
    void checkAndOpenSpotTutorial_Shop_MaterialRelease() const {
        openSpotTutorials({Spot::MATERIAL_SHOP_RELEASE});
    }
    void checkAndOpenSpotTutorial_Shop_MonthlyNext() const {
        openSpotTutorials({Spot::MONTHLY_NEXT});
    }
    void checkAndOpenSpotTutorial_PARTSSELL() const {
        openSpotTutorials({Spot::MATERIAL_EXCHANGE});
    }
    void checkAndOpenSpotTutorial_QUEST_FASTER() const { openSpotTutorials({Spot::FASTER_LIVE}); }
    void checkAndOpenSpotTutorial_TimingPVP() const { openSpotTutorials({Spot::VSLIVE}); }
    void checkAndOpenSpotTutorial_WorldLive() const { openSpotTutorials({Spot::WORLDLIVE}); }
    void checkAndOpenSpotTutorial_Raid() const { openSpotTutorials({Spot::RAID}); }
    bool checkAndOpenSpotTutorial_TimingRankUp() const { return false; }  // there is none for it
    static void OpenSpotTutorial_Direct_AboutThisGame();                  // whether read or not

private:
    using Spot = tutorial_spot_label_DEF;
    // Those that are due, one by one; false if none is.
    bool openSpotTutorials(std::initializer_list<int32_t> labels) const;
    bool isMoment(int32_t label) const;
};

}  // namespace game
