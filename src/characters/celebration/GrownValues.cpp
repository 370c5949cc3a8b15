/*
 * Sets a character's values before and after growth side by side and marks the ones that have
 * risen.
 */
#include "characters/celebration/GrownValues.h"

#include "characters/widgets/StatusWidgets.h"
#include "shell/text/TextManager.h"

namespace game {

void GrownValues::show(const data_VessamorStatus& before, const data_VessamorStatus& after) {
    constexpr Color kEdge{1, 1, 1};  // what has stayed is dark, as the plate is
    for (size_t i = 0; i < kGdpFirst.size(); ++i) {
        int64_t was = valueOf(before, kGdpFirst[i]), is = valueOf(after, kGdpFirst[i]);
        mTextBeforeValues[i]->setText(TextManager::longToStringComma(was));
        mTextAfterValues[i]->setText(TextManager::longToStringComma(is));
        // Must be strictly greater: 120 to 135 gets the up colour and an invisible edge, while 120
        // to 120, or a fall, gets the other colour and a full white edge.
        mTextAfterValues[i]->setColor(was < is ? mColorUpParam : mColorNotUpParam);
        mTextAfterValues[i]->setOutlineColor(kEdge.withAlpha(was < is ? 0 : 1));
    }
}

void GrownValues::setActive(bool isActive) {
    for (Object* part : {objStatusL, objStatusR, objArrow}) part->setActive(isActive);
}

}  // namespace game
