#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Property.h"
#include "pool/core/PoolCore.h"

namespace game {

// Tells the screens what a reply has changed: values that they follow, and events for their badges.
class ViewChanges : public virtual PoolCore {
public:
    Property<std::string> RP_PlayerName;
    Property<int32_t> RP_PlayerLevel;
    Property<int64_t> RP_GameMoney;
    Property<int64_t> RP_TotalPower;
    Property<int64_t> RP_RealMoneyCoin;
    Property<int32_t> RP_StageId;         // of the battle estimate; -1: there is none
    Property<int32_t> RP_CurrentStageId;  // of the endless battle; 0: none is known
    Property<int32_t> RP_VessamorCount;
    Property<int32_t> RP_BossDefeatCount;

    void setReactivePropertys();
    // Writes into the player's record what she has set herself: a server may agree to it without
    // another word.
    void amendPlayer(const std::function<void(data::pcrec&)>& amend);
    // After a reply, with what it brought; `refresh` publishes all badges whatever it was.
    void Check_ModifiedView(bool refresh, const data::responsebody* latestResponse = nullptr);

    void forgetPlayer() { guildIDTmp.clear(); }

private:
    std::string guildIDTmp;  // whose room the chat has entered
};

}  // namespace game
