#pragma once

#include "pool/battles/RaidQueries.h"
#include "pool/battles/StageQueries.h"
#include "pool/battles/VersusQueries.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/characters/FormationQueries.h"
#include "pool/characters/GrowthQueries.h"
#include "pool/characters/VoiceQueries.h"
#include "pool/core/PopUpQueue.h"
#include "pool/core/ViewChanges.h"
#include "pool/equipment/EquipComparison.h"
#include "pool/equipment/JewelQueries.h"
#include "pool/equipment/MoldingQueries.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/BannerQueries.h"
#include "pool/player/GuildQueries.h"
#include "pool/player/MarkerQueries.h"
#include "pool/player/PermissionQueries.h"
#include "pool/player/PlayerQueries.h"
#include "pool/player/ServiceReports.h"
#include "pool/player/SettingQueries.h"
#include "pool/rewards/MissionQueries.h"
#include "pool/rewards/PresentQueries.h"
#include "pool/samples/SampleQueries.h"
#include "pool/shop/GachaQueries.h"
#include "pool/shop/OfferDates.h"
#include "pool/shop/ShopQueries.h"
#include "pool/shop/VipQueries.h"
#include "pool/story/StoryQueries.h"
#include "pool/story/TutorialQueries.h"

namespace game {

// A class for each feature, so that everybody finds its questions and many can work on them.
template <class... Features>
class PoolOf : public Features... {
public:
    void forgetPlayer() { (Features::forgetPlayer(), ...); }

protected:
    static void answer(DataPoolManager* pool);  // from now on, to poolOf<...>()
};

// What the player has, and every question a screen asks about it. It lives as long as the game; the
// server's replies change it, and nothing else but the few calls that say so.
class DataPoolManager final
    : public PoolOf<PlayerQueries, PermissionQueries, MarkerQueries, SettingQueries, BannerQueries,
                    CharacterQueries, FormationQueries, GrowthQueries, VoiceQueries, StoryQueries,
                    WarehouseQueries, EquipComparison, JewelQueries, MoldingQueries, StageQueries,
                    RaidQueries, VersusQueries, PresentQueries, MissionQueries, ShopQueries,
                    VipQueries, GachaQueries, OfferDates, GuildQueries, TutorialQueries, PopUpQueue,
                    ViewChanges, ServiceReports, SampleQueries> {
public:
    // The one made last; throws when there is none. Tests of screens make their own.
    static DataPoolManager& GetInstance() { return poolOf<DataPoolManager>(); }
    DataPoolManager();
    ~DataPoolManager();
    DataPoolManager(const DataPoolManager&) = delete;
    DataPoolManager& operator=(const DataPoolManager&) = delete;

    // Lays a good reply of the game server over what is there, and tells everybody. It comes as
    // text and, for what it brought by itself, as a record that names the call's own method.
    void SetDataPool(std::string_view responseText, const data::tinyresponse& latestResponse);
    void clearPlayerData();  // the player has left for the title

    DataPoolManager& all() override { return *this; }
    const DataPoolManager& all() const override { return *this; }

    using CharacterQueries::getTotalPower;
    using PlayerQueries::getTotalPower;

private:
    void startOver();  // for another player

    // Whose state this is, by her id and world; kept when `pc` is cleared.
    std::pair<std::string, int32_t> mLastPlayer;
    DataPoolManager* mOuter;
    Bag instanceObj;  // the pool's own subscriptions
};

}  // namespace game
