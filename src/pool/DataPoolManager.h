#pragma once

#include "pool/BannerQueries.h"
#include "pool/CharacterQueries.h"
#include "pool/EquipComparison.h"
#include "pool/FormationQueries.h"
#include "pool/GachaQueries.h"
#include "pool/GrowthQueries.h"
#include "pool/GuildQueries.h"
#include "pool/JewelQueries.h"
#include "pool/MarkerQueries.h"
#include "pool/MissionQueries.h"
#include "pool/MoldingQueries.h"
#include "pool/PermissionQueries.h"
#include "pool/PlayerQueries.h"
#include "pool/PopUpQueue.h"
#include "pool/PresentQueries.h"
#include "pool/RaidQueries.h"
#include "pool/ServiceReports.h"
#include "pool/SettingQueries.h"
#include "pool/ShopQueries.h"
#include "pool/StageQueries.h"
#include "pool/StoryQueries.h"
#include "pool/TutorialQueries.h"
#include "pool/VersusQueries.h"
#include "pool/ViewChanges.h"
#include "pool/VipQueries.h"
#include "pool/VoiceQueries.h"
#include "pool/WarehouseQueries.h"

namespace game {

// A class for each feature, so that everybody finds its questions and many can work on them.
template <class... Features>
class PoolOf : public Features... {
public:
    void forgetPlayer() { (Features::forgetPlayer(), ...); }
};

// What the player has, and every question a screen asks about it. It lives as long as the game; the
// server's replies change it, and nothing else but the few calls that say so.
class DataPoolManager final
    : public PoolOf<PlayerQueries, PermissionQueries, MarkerQueries, SettingQueries, BannerQueries,
                    CharacterQueries, FormationQueries, GrowthQueries, VoiceQueries, StoryQueries,
                    WarehouseQueries, EquipComparison, JewelQueries, MoldingQueries, StageQueries,
                    RaidQueries, VersusQueries, PresentQueries, MissionQueries, ShopQueries,
                    VipQueries, GachaQueries, GuildQueries, TutorialQueries, PopUpQueue,
                    ViewChanges, ServiceReports> {
public:
    // The one made last; throws when there is none. Tests of screens make their own.
    static DataPoolManager& Instance();
    DataPoolManager();
    ~DataPoolManager();
    DataPoolManager(const DataPoolManager&) = delete;
    DataPoolManager& operator=(const DataPoolManager&) = delete;

    // Lays a good reply of the game server over what is there, and tells everybody. It comes as
    // text and, for what it brought by itself, as a record.
    void SetDataPool(std::string_view responseText, const data::tinyresponse& latestResponse);
    void clearPlayerData();  // the player has left for the title

    DataPoolManager& all() override { return *this; }
    const DataPoolManager& all() const override { return *this; }

    using CharacterQueries::getTotalPower;
    using PlayerQueries::getTotalPower;

private:
    void startOver();  // for another player

    std::string mLastPlayer;  // whose state this is; kept when `pc` is cleared
    DataPoolManager* mOuter;
    Bag instanceObj;  // the pool's own subscriptions
};

}  // namespace game
