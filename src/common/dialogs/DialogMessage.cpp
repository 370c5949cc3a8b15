#include "common/dialogs/DialogMessage.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextTable.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterCharacters.h"
#include "records/replies/RewardRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogMessage::OnEnabledScreen() {
    for (CustomButton* button : {Btn_OutViewClose, closeButton, button_OK}) {
        button->onFirstClick(shown(), [this] { OnBackKey(); });
    }
    auto* wanted = argument<DialogMessageParam>();
    auto present =
        wanted ? poolOf<PresentQueries>().GetPresentMessageDataByID(wanted->presentID, wanted->tab)
               : nullptr;
    auto* agent =
        present ? poolOf<PlayerQueries>().getSDAgentData(present->char_message_agent_id) : nullptr;
    mImageVessamor->show(
        agent ? AppDefine::GetResourceURL_VessamorStandByAssetID(agent->stand_gra_asset_id) : "");
    messageText->setText(present ? withLineFeeds(present->char_message) : "");
    scrollRect->toTop();
}

void DialogMessage::OnBackKey() {
    ScreenManager::Instance().RemoveScreen(ScreenName::PresentMessageDetail);
}

}  // namespace game
