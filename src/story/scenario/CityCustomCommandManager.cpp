/*
 * Turns scenario rows into commands that drive the game's sound manager. CreateCustomCommand picks
 * the command by id, the command keeps its label from the row, and DoCommand looks that label up
 * when it runs.
 */
#include "story/scenario/CityCustomCommandManager.h"

#include "shell/sound/MySoundManagerScript.h"
#include "shell/sound/SoundNames.h"

namespace game {

void AdvCommandCityBgm::DoCommand(AdvEngine&) {
    if (auto music = EnumUtils::FindByName<SOUND_BGM_NUM>(bgmlabel))
        MySoundManagerScript::Instance().PlayBGM(*music);
}

void AdvCommandCitySe::DoCommand(AdvEngine&) {
    if (auto effect = EnumUtils::FindByName<SOUND_SE_NUM>(selabel))
        MySoundManagerScript::Instance().PlaySE(*effect);
}

void AdvCommandCityStopBgm::DoCommand(AdvEngine&) {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::HOME);
}

// An id that matches none of these leaves command as the caller passed it.
void CityCustomCommandManager::CreateCustomCommand(const std::string& id, const ScenarioRow& row,
                                                   AdvCommandPtr& command) {
    if (id == "CityBgm") command = std::make_unique<AdvCommandCityBgm>(row);
    if (id == "CityStopBgm") command = std::make_unique<AdvCommandCityStopBgm>();
    if (id == "CitySe") command = std::make_unique<AdvCommandCitySe>(row);
}

}  // namespace game
