/*
 * Builds the detail dialog's argument from a master id: the player's own record if there is one,
 * else a made-up record whose agent id is the master id written out, so 1001 gives "1001".
 */
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"

#include "characters/widgets/StarRow.h"
#include "pool/characters/CharacterQueries.h"
#include "records/replies/CharacterRecords.h"

namespace game {

ArgumentDialogVessamorDetailParam ArgumentDialogVessamorDetailParam::of(int32_t dataId) {
    if (auto owned = poolOf<CharacterQueries>().getAgentrecData(dataId)) return {dataId, owned};
    auto stranger = std::make_shared<data::agentrec>();
    stranger->data_id = dataId;
    stranger->agent_id = std::to_string(dataId);
    stranger->awaken = AGENT_AWAKE_MAX;
    return {dataId, stranger};
}

}  // namespace game
