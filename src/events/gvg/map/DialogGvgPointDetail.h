#pragma once

#include <vector>

#include "engine/timeline/Timeline.h"
#include "engine/ui/Scroll.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// A player who holds a point, with a place for each girl whom she has put there.
class GvgPlayerOnPointCtrl : public Component {
public:
    void Initialize(const std::string& playerName, const std::vector<int>& listAgentId);

private:
    Label* textPlayerName;
    Object* gridAgent;
    TemplateSlot* gvgAgentPartsTemplate;
    WIDGETS(textPlayerName, gridAgent, gvgAgentPartsTemplate)
};

// Whose a point is and who stands on it; all of it is a sample.
class DialogGvgPointDetail : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    PictureSlot* imageIcon;
    Label *textOwner, *textPointName, *textPutStatus, *textBuff, *textAgentCount, *textPlayerCount;
    CustomButton *buttonClose, *buttonOk, *buttonOutView;
    ScrollView* scrollPlayers;
    Object* objContent;
    TemplateSlot* gvgPlayerOnPointTemplate;
    WIDGETS(imageIcon, textOwner, textPointName, textPutStatus, textBuff, textAgentCount,
            textPlayerCount, buttonClose, buttonOk, buttonOutView, scrollPlayers, objContent,
            gvgPlayerOnPointTemplate)
};

}  // namespace game
