/*
 * Registers the mission widgets with the layout loader under the names that layouts use, then
 * loads their style file.
 */
#include "meta/missions/MissionWidgets.h"

#include "meta/missions/DialogDailyMissionReward.h"
#include "meta/missions/DialogMissionCampaign.h"
#include "meta/missions/MissionList.h"
#include "shell/lists/ListWidgets.h"

namespace game {

void registerMissionWidgets(LayoutLoader& layouts) {
    using Row = MissionContentCellData;
    // The attribute "type" picks the tab whose missions the list asks the pool for; a list without
    // it keeps the default, MAIN.
    registerList<MissionContentListScript, MissionContentCell>(layouts, "MissionContentListScript")
        .choice("type", &MissionContentListScript::mListMissionType,
                {{"daily", Row::DAILY}, {"main", Row::MAIN}, {"event", Row::EVENT}});
    layouts.registerWidget<MissionView>("MissionView");
    layouts.registerExtra<CellShelf>().attribute("holds", &CellShelf::cell);
    // Extends LoginBonusCellBase, which is why the login bonus widgets have to be registered
    // earlier.
    layouts.registerWidget<DailyRewardCell>("DailyRewardCell").extends<LoginBonusCellBase>();
    layouts.registerWidget<MissionActiveDegreeReward>("MissionActiveDegreeReward");
    layouts.registerWidget<MissionCampaignRewardItemPartsCell>(
        "MissionCampaignRewardItemPartsCell");
    layouts.loadStyle("layouts/MissionWidgets.xml");
}

}  // namespace game
