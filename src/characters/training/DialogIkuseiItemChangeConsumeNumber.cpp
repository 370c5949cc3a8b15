/*
 * Lets the player set how many of one item to use and previews the level and values that would
 * follow. The stepper holds the number, UpdateParameters works out the preview from it, and the
 * decision goes back to the opener through onChangeConsumeNumber. Nothing is spent here.
 */
#include "characters/training/DialogIkuseiItemChangeConsumeNumber.h"

#include "characters/training/Preview.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/characters/GrowthQueries.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogIkuseiItemChangeConsumeNumber::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogIkuseiItemChangeConsumeNumberParam>();
    // addExp must be above zero, because availableMaxNum divides by it.
    if (!given || given->addExp <= 0 ||
        !poolOf<CharacterQueries>().getRoomVessamorData(given->agentId, false))
        return nextFrame(shown(), [this] { close(); });
    mRequest = *given;

    closeWith({mButtonClose, mButtonCancel});
    mButtonDecide->onFirstClick(shown(), [this] { OnDecideConsumeNumber(); });
    // The limit is whichever is smaller, the number held or the number that is of use.
    mStepper->set(mRequest.currentNum, 0, std::min(mRequest.itemMaxNum, availableMaxNum()));
    mStepper->onChange(shown(), [this](int) { UpdateParameters(); });
    // Draws the preview for the number the dialog opens with.
    UpdateParameters();
    mImageItemIcon->show(poolOf<PlayerQueries>().getSDItemDataGraID(mRequest.itemId));
}

// As many as it takes to reach maxExp; the last one may go beyond.
int32_t DialogIkuseiItemChangeConsumeNumber::availableMaxNum() const {
    int64_t room = int64_t{mRequest.maxExp} - mRequest.currentExp;
    // The remainder adds one more item. With 2 chosen, 250 of 1000 reached and 100 from each, the
    // room is 750, so the limit is 2 + 7 + 1 = 10.
    int64_t most = mRequest.currentNum + room / mRequest.addExp + (room % mRequest.addExp > 0);
    return most < 0 ? mRequest.currentNum : saturated(most);
}

void DialogIkuseiItemChangeConsumeNumber::UpdateParameters() {
    auto girl = poolOf<CharacterQueries>().getRoomVessamorData(mRequest.agentId, false);
    if (!girl) return;
    // currentExp already includes the items chosen before, so the difference alone counts. Going
    // from 2 to 5 adds three items' worth; going down to 0 takes two away.
    int64_t more = int64_t{mStepper->number()} - mRequest.currentNum;
    auto after = poolOf<GrowthQueries>().getVessamorIkuseiAfterStatusData(
        girl->dataId, saturated(mRequest.currentExp + more * mRequest.addExp), girl->awake);

    LevelSpan span(after.level);
    if (!span.isEmpty()) mExpBar->setValue(span.share(after.exp));
    mTextToNextLevel->setText(
        TextManager::instance().GetConbineText("TO_NEXT_LEVEL_V", {span.next}));
    mTextRestExpValue->setText(withCommas(std::max<int64_t>(span.high - after.exp, 0)));

    Color color = previewColor(girl->level < after.level);
    mTextBeforeLevelValue->setText(levelText(girl->level));
    mTextAfterLevelValue->setText(levelText(after.level));
    mTextAfterLevelValue->setColor(color);
    for (size_t i = 0; i < mTextAfterValues.size(); ++i) {
        STATUS_ID id = kFarmFirst[i];
        mTextBeforeValues[i]->setText(withCommas(valueOf(girl->status, id)));
        // If the forecast has no status, her present values stand in.
        mTextAfterValues[i]->setText(withCommas(valueOf(after.status.value_or(girl->status), id)));
        mTextAfterValues[i]->setColor(color);
    }
}

void DialogIkuseiItemChangeConsumeNumber::OnDecideConsumeNumber() {
    // Reports the total number for the item, not the change.
    if (auto action = mRequest.onChangeConsumeNumber) action(mRequest.itemId, mStepper->number());
    close();
}

}  // namespace game
