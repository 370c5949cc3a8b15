/*
 * Fills the dialog whenever it is enabled, going from the argument to the present, and from the
 * present to the character who wrote it and her picture.
 */
#include "common/dialogs/DialogMessage.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextTable.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterCharacters.h"
#include "records/replies/RewardRecords.h"

namespace game {

void DialogMessage::OnEnabledScreen() {
    closeWith({Btn_OutViewClose, closeButton, button_OK});
    auto* wanted = argument<DialogMessageParam>();
    auto present =
        wanted ? poolOf<PresentQueries>().GetPresentMessageDataByID(wanted->presentID, wanted->tab)
               : nullptr;
    auto* agent =
        present ? poolOf<PlayerQueries>().getSDAgentData(present->char_message_agent_id) : nullptr;
    // If the argument, present or character is missing, empty strings are set, so that no earlier
    // message stays.
    mImageVessamor->show(
        agent ? AppDefine::GetResourceURL_VessamorStandByAssetID(agent->stand_gra_asset_id) : "");
    messageText->setText(present ? withLineFeeds(present->char_message) : "");
    scrollRect->toTop();
}

}  // namespace game
