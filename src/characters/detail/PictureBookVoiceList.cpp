/*
 * Lists a girl's voice lines and reacts to taps on them. DataListSet fetches the lines, pairs each
 * with her id and sorts them; a cell keeps a copy of the line it shows, so that a later tap knows
 * what to play or explain.
 */
#include "characters/detail/PictureBookVoiceList.h"

#include "characters/detail/ScreenVoiceReleaseConditions.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void PictureBookVoiceCell::onStart() {
    object().get<Button>()->onClick(life(), [this] { tapped(); });
}

void PictureBookVoiceCell::UpdateContent(const PictureBookVoiceCellData& line) {
    mCellData = line;
    mTextVoiceTitle->setText(line.mDataVoice.title);
    mLockObject->setActive(!line.mDataVoice.isReleased);
}

// A locked line without conditions does nothing when tapped, since there is nothing to tell.
void PictureBookVoiceCell::tapped() const {
    const auto& [girl, voice] = mCellData;
    if (voice.isReleased) {
        MySoundManagerScript::Instance().PlayVoiceByVoiceNumAndCharaID(girl, voice.voiceId);
    } else if (!voice.conditions.empty()) {
        ScreenManager::Instance().AddDialog(
            ScreenName::VoiceReleaseConditions,
            ScreenVoiceReleaseConditionsParam{voice.title, voice.conditions});
    }
}

void PictureBookVoiceList::DataListSet(int32_t charaId) {
    std::vector<PictureBookVoiceCellData> lines;
    for (auto& voice : poolOf<VoiceQueries>().getVessamorPictureBookVoiceDataList(charaId))
        lines.push_back({charaId, std::move(voice)});
    // Lines with the same voiceId keep the order in which they came.
    std::ranges::stable_sort(lines, {}, [](const auto& line) { return line.mDataVoice.voiceId; });
    showFromTop(std::move(lines));
}

}  // namespace game
