#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// A line of a character in the picture book.
struct data_VessamorPictureBookVoiceData {
    int32_t voiceId = 0;
    std::string title;
    std::string conditions;  // what unlocks it, a line each
    bool isReleased = false;
};

// What characters say, and the picture book that lists it. Every character has the same lines.
class VoiceQueries : public virtual PoolCore {
public:
    // --- the line for a moment; 0 when there is none ---
    int32_t getAgentLevelUpVoiceId(int32_t level) const;
    int32_t getAgentAwakenVoiceId(int32_t awaken) const;
    int32_t getAgentAwakenReleasedVoiceId(int32_t awaken) const;  // that this awakening unlocks

    // Some lines have a title of their own for each character.
    std::string getVoiceTitle(int32_t agentDataId, int32_t voiceId) const;

    // --- the picture book ---
    bool isListUpVessamorInPictureBook(int32_t dataId) const;  // not before the day she comes
    int32_t getPictureBookVessamorNum() const;
    // Nothing for a character that the player doesn't have.
    std::vector<data_VessamorPictureBookVoiceData> getVessamorPictureBookVoiceDataList(
        int32_t dataId) const;
    bool isReleasedPictureBookVoice(int32_t dataId, int32_t voiceId) const;
    std::string getVoiceReleasedConditionTexts(int32_t dataId, int32_t voiceId) const;
};

}  // namespace game
